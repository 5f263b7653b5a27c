/*
 * Plays one session against a real SQLite store, takes nine rewards in turn and notes the stored
 * values after each as an allowed state. The database and its write-ahead log are copied while the
 * game still runs. The log is then cut after each committed write in turn, and every cut is opened
 * as a new store, as if the process had died there. From the first cut that matches an allowed
 * state onwards, each later one has to match one too.
 */
#include <gtest/gtest.h>

#include <cstring>
#include <fstream>
#include <set>

#include "content/content.h"
#include "core/keys.h"
#include "core/onlinePart.h"
#include "online/networkManagerRooms.h"
#include "ownFolder.h"
#include "platform/engine.h"
#include "platform/log.h"
#include "progression/battlePassManager.h"
#include "progression/questManager.h"
#include "progression/setupQuestScript.h"
#include "ui/presentReveal.h"
#include "ui/rewardOffers.h"

namespace fs = std::filesystem;
using namespace game;

namespace {

std::string contentOf(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
}

void writeTo(const fs::path& file, std::string_view content) {
    std::ofstream(file, std::ios::binary).write(content.data(), static_cast<std::streamsize>(content.size()));
}

// Reads four bytes as a big-endian number, the order SQLite uses in its log headers: 00 00 10 00
// gives 4096. The cast to uint8_t keeps a byte above 127 from being sign-extended over the higher
// bits.
uint32_t numberAt(const std::string& bytes, size_t place) {
    uint32_t number = 0;
    for (size_t i = 0; i < 4; ++i) number = number << 8 | static_cast<uint8_t>(bytes[place + i]);
    return number;
}

/// The lengths of SQLite's log after each write: what a game leaves behind that is killed right then.
std::vector<size_t> endsOfWrites(const std::string& log) {
    constexpr size_t logHeader = 32, frameHeader = 24, salt = 8;
    std::vector<size_t> ends;
    // The page size stands at byte 8 of the log's header. With pages of 4096 bytes a frame takes
    // 4120, so the first one ends at 32 + 4120 = 4152.
    const size_t frame = frameHeader + numberAt(log, 8);
    for (size_t at = logHeader; at + frame <= log.size(); at += frame) {
        if (std::memcmp(&log[at + salt], &log[16], 8) != 0) break;  // left over from an older log
        // Only the last frame of a transaction holds a nonzero database size here. SQLite ignores
        // frames after the last commit, so cuts inside a transaction would add no new state.
        if (numberAt(log, at + 4) != 0) ends.push_back(at + frame);
    }
    return ends;
}

/// All that taking a reward changes, in one line.
std::string rewardsIn(const platform::Store& store) {
    std::string all;
    for (const char* key :
         {"money", "mainQuestClaimed1", "lockMystery5", "checkMysteryVeh5", "sideQuestLevel1", "firstFree",
          "firstFreeHour", "freeGiftTaken", "mpRank", "claimedFree0", "claimedPro0", "commonUpgrade", "rareUpgrade",
          "epicUpgrade", "legendaryUpgrade", "spinTimes", "scoreList0"})
        all += std::string(key) + " " + std::to_string(store.getInt(key)) + ", ";
    return all + store.getText("compString") + store.getText("sysString") + store.getText("sysStringHour");
}

}  // namespace

/// Whatever moment the process is killed at, a reward is either taken and paid, or neither.
TEST(KilledGame, LosesNoRewardAndPaysNoneTwice) {
    const OwnFolder folder;
    const fs::path file = folder.path / "progress.db", left = folder.path / "left.db";

    // Filled once before the first reward and once after each, so a state with only part of a
    // reward's changes is not in it.
    std::set<std::string> allowed;
    {
        platform::Engine engine(file);
        engine.log.printFrom = platform::Log::Level::error;
        content::addContent(engine);
        for (const char* known : {"tutCompleted", "bonus-0", "firstMap", "mainQuestProgress1"})
            engine.store.set(known, 1);
        for (const auto& [key, value] :
             {std::pair{"money", 100}, {"sideQuestProgress1", 1000}, {"freeRubyAmount", 30}, {"gamesPlayed", 5}})
            engine.store.set(key, value);
        const auto pass = [&](float time) {
            for (; time > 0; time -= 1.0f / 60) engine.frame(1.0f / 60);
        };
        engine.scene.load("gameScene");
        pass(2);
        engine.device.setClock(engine.device.now() + std::chrono::hours(21));  // the competition is over
        allowed.insert(rewardsIn(engine.store));

        auto& quests = *engine.scene.find<questManager>("questManager");
        auto& lobby = onlinePart<networkManagerRooms>(engine.scene)->object();  // closed, as one plays alone
        auto& seasonPass = *lobby.findTagged("seasonPass", true)->get<battlePassManager>();
        auto& present = *engine.scene.find<presentReveal>("presentReveal");
        const std::function<void()> rewards[] = {
            [&] { quests.questDoneMain(1); },
            [&] { quests.questDone(1); },
            [&] { quests.questDone(dailyGiftCard); },
            [&] { quests.questDone(hourlyGiftCard); },
            [&] { quests.claimLeaderboard(0); },
            [&] { engine.scene.find<rewardOffers>("mainGui")->openGift(); },
            [&] { seasonPass.openReward(0, false, 0); },
            [&] { seasonPass.openReward(3, true, 0); },
            [&] { seasonPass.openReward(3, true, -1); },
        };
        for (const auto& bring : rewards) {
            bring();
            // The reference points into the array, so the subtraction gives the index of the
            // reward that failed.
            ASSERT_TRUE(present.isThere()) << &bring - rewards;
            present.open();
            pass(5);
            present.dismiss();  // one waits until the player has seen enough
            // insert reports false for a state already seen, so a reward that changes none of the
            // listed values fails here.
            EXPECT_TRUE(allowed.insert(rewardsIn(engine.store)).second) << &bring - rewards << " brings nothing";
        }
        // Copied before the engine goes out of scope, because SQLite merges the log into the
        // database and deletes it when the last connection closes cleanly.
        fs::copy_file(file, left);
        fs::copy_file(file.string() + "-wal", left.string() + "-wal");
    }
    const std::string begin = contentOf(left), log = contentOf(left.string() + "-wal");
    const std::vector<size_t> ends = endsOfWrites(log);
    ASSERT_GT(ends.size(), 20u);
    bool hasBegun = false;
    for (const size_t end : ends) {
        // Both files are written anew for each cut, since opening and closing the store may change
        // them. The shared-memory file is an index of the previous log; SQLite rebuilds it from
        // the new one.
        writeTo(left, begin);
        writeTo(left.string() + "-wal", std::string_view(log).substr(0, end));
        fs::remove(left.string() + "-shm");
        platform::Log quiet;
        const platform::Store store(quiet, left);
        const bool isKnown = allowed.contains(rewardsIn(store));
        hasBegun |= isKnown;
        // The earliest cuts hold only part of the setup and match nothing, which is allowed until
        // the first match.
        EXPECT_TRUE(isKnown || !hasBegun) << "half a reward: " << rewardsIn(store);
    }
    // Without this the loop would also pass if no cut ever matched.
    EXPECT_TRUE(hasBegun);
}
