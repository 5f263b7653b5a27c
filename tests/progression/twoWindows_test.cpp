/*
 * Runs two engines on one progress file and one server in memory, as two windows of the same
 * player. Both load the game before either is used, so each may hold values that the other has
 * since changed. The tests act in turn in both and then open the file with a store of their own,
 * which shows what was really written and not what one window remembers.
 */
#include <gtest/gtest.h>

#include "content/content.h"
#include "core/keys.h"
#include "core/onlinePart.h"
#include "core/quests.h"
#include "online/dontDestroyV2.h"
#include "online/friendList.h"
#include "online/networkManagerRooms.h"
#include "ownFolder.h"
#include "platform/engine.h"
#include "run/gameManager.h"
#include "server/memoryHost.h"
#include "ui/gameGUI.h"

using namespace game;

namespace {

/// Both are open from the player's first start on; what he has done in either stays, whichever he used last.
class TwoWindows : public testing::Test {
protected:
    // The order of these members matters: they are built from top to bottom and destroyed the
    // other way round, so the host, the folder and the path exist before the engines and outlive
    // them.
    MemoryHost host;
    const OwnFolder folder;
    const std::filesystem::path file = folder.path / "progress.db";
    platform::Engine one{file}, other{file};

    void SetUp() override {
        for (platform::Engine* window : {&one, &other}) {
            window->log.printFrom = platform::Log::Level::error;
            // The carrier is set before the scene loads, so that whatever goes online there
            // already meets the host in memory.
            window->network.useCarrier(host);
            content::addContent(*window);
            window->scene.load("gameScene");
            window->frame(0.02f);
            window->frame(0.02f);
        }
    }
};

}  // namespace

TEST_F(TwoWindows, KeepTheBestOfBoth) {
    const auto screen = [](platform::Engine& window) { return window.scene.find<gameGUI>("mainGui"); };
    const auto endRun = [&](platform::Engine& window, int score) {
        screen(window)->scoreAmount = score;
        window.scene.find<gameManager>("gameManager")->gameOver(RunEnd::done);
    };
    // The lower score comes last and from a window that began without a record. It must not
    // replace the 62 or count as a record itself, but both runs add to the points scored: 62 + 12
    // = 74.
    endRun(one, 62);
    endRun(other, 12);
    screen(one)->toggleTopDown();
    for (int press = 0; press < 2; ++press) screen(other)->toggleAngleView();

    const platform::Store store(one.log, file);
    for (const char* record : {"bestScore", "dailyScore"}) EXPECT_EQ(store.getInt(record), 62) << record;
    EXPECT_EQ(store.getInt(keys::sideQuestProgress(sideQuests::pointsFromRecords)), 62);
    EXPECT_EQ(store.getInt(keys::sideQuestProgress(sideQuests::pointsScored)), 74);
    // Both windows saw a first start, yet the gift for it is paid once.
    EXPECT_EQ(store.getInt(keys::money), 100) << "one welcome";
    EXPECT_EQ(store.getInt("topDown") + store.getInt("angleView"), 1) << "one fixed view";
}

TEST_F(TwoWindows, AreOnePlayerOnline) {
    const auto lobby = [](platform::Engine& window) { return onlinePart<networkManagerRooms>(window.scene); };
    const auto open = [](platform::Engine& window) {
        window.scene.find<dontDestroyV2>("networkManager")->connectToMultiplayer();
    };
    open(one);
    lobby(one)->changeNickname("max");
    open(other);
    EXPECT_EQ(other.store.getText("guestName"), "max");
    // The other window already knows the player as max. What it writes from here on must not bring
    // the old name back.
    lobby(one)->changeNickname("moritz");
    // Each window adds a friend of its own; the list in the file has to hold both, not just that
    // of the last writer.
    friendList::keep(one.store, {"10000001", "ann", "0", "active"});
    friendList::keep(other.store, {"10000002", "bob", "0", "active"});
    lobby(other)->rankChanged();

    const platform::Store store(one.log, file);
    EXPECT_EQ(store.getText("userID"), one.network.userID);
    EXPECT_EQ(one.network.identity().stored(), other.network.identity().stored());
    EXPECT_EQ(store.getText("guestName"), "moritz");
    EXPECT_EQ(friendList::all(store).size(), 2u);
}
