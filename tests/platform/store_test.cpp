#include "platform/store/store.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sqlite3.h>
#include <stdlib.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <functional>
#include <memory>

#include "platform/log.h"

namespace fs = std::filesystem;
using platform::Log;
using platform::Store;

namespace {

/// A folder of its own for each test, gone afterwards.
class StoreTest : public testing::Test {
protected:
    void SetUp() override {
        std::string name = (fs::temp_directory_path() / "storeXXXXXX").string();
        ASSERT_TRUE(mkdtemp(name.data()));
        folder = name;
        file = folder / "deep" / "progress.db";
        log.printFrom = Log::Level::error;
    }
    void TearDown() override { fs::remove_all(folder); }

    /// Runs `deed` in a process of its own that is killed without warning right after it.
    template <class Deed>
    void inKilledProcess(const Deed& deed) {
        const pid_t child = fork();
        if (child == 0) {
            Log childLog;
            Store* store = new Store(childLog, file);
            deed(*store);
            kill(getpid(), SIGKILL);
        }
        int status = 0;
        waitpid(child, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status));
    }

    /// What `question` answers in a process of its own, to which `limits` does something that can't be taken back.
    template <class Limits, class Question>
    bool inLimitedProcess(const Limits& limits, const Question& question) {
        const pid_t child = fork();
        if (child == 0) {
            limits();
            Log childLog;
            childLog.printFrom = log.printFrom;
            Store store(childLog, file);
            _exit(question(store) ? 0 : 1);
        }
        int status = 0;
        waitpid(child, &status, 0);
        return WIFEXITED(status) && WEXITSTATUS(status) == 0;
    }

    /// As on a full disk, no file grows beyond `size` while what is returned lives.
    static std::shared_ptr<void> limitFiles(rlim_t size) {
        signal(SIGXFSZ, SIG_IGN);
        rlimit before;
        getrlimit(RLIMIT_FSIZE, &before);
        const rlimit limit{size, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
        return {nullptr, [before](void*) { setrlimit(RLIMIT_FSIZE, &before); }};
    }

    Log log;
    fs::path folder, file;
};

}  // namespace

TEST_F(StoreTest, KeepsEveryTypeAcrossAKillRightAfterTheWrite) {
    inKilledProcess([](Store& store) {
        store.set("money", 250);
        store.set("volume", 0.25f);
        store.set("name", "Bob | \xC3\xA9");
        store.set("gone", 1);
        store.remove("gone");
        Store::Group group(store);
        store.set("inner", 7);
        { Store::Group nested(store); }
        store.set("unfinished", 8);
        kill(getpid(), SIGKILL);
    });
    const Store store(log, file);
    EXPECT_EQ(store.getInt("money"), 250);
    EXPECT_EQ(store.getFloat("volume"), 0.25f);
    EXPECT_EQ(store.getText("name"), "Bob | \xC3\xA9");
    EXPECT_FALSE(store.has("gone"));
    EXPECT_FALSE(store.has("inner")) << "a group survives whole or not at all";
    EXPECT_FALSE(store.has("unfinished"));
}

TEST_F(StoreTest, GroupedWritesAndClearingReachTheFile) {
    {
        Store store(log, file);
        store.set("old", 1);
        store.clear();
        Store::Group group(store);
        for (int i = 0; i < 400; ++i) store.set("opponent" + std::to_string(i), i);
        EXPECT_EQ(store.getInt("opponent399"), 399) << "readable before the group ends";
    }
    const Store store(log, file);
    EXPECT_FALSE(store.has("old"));
    EXPECT_EQ(store.getInt("opponent399"), 399);
}

TEST_F(StoreTest, MissingKeysAndOtherTypesReadAsNothing) {
    Store store(log);
    store.set("text", "12");
    EXPECT_EQ(store.getInt("text"), 0);
    EXPECT_EQ(store.getInt("missing"), 0);
    EXPECT_EQ(store.getInt("missing", 3), 3);
    EXPECT_EQ(store.getText("missing"), "");
    EXPECT_TRUE(store.getTexts("missing").empty());
    store.set("text", 12);
    EXPECT_EQ(store.getInt("text"), 12) << "a key takes the type of its last value";
}

TEST_F(StoreTest, GoesBackToAnOlderCopyOfADamagedFile) {
    const auto overwrite = [&](size_t place, const std::string& bytes) {
        std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(place) << bytes;
    };
    const std::function<void()> damages[] = {
        [&] {
            std::ofstream(file) << "not a database at all, but long enough to look like one" << std::string(5000, 'x');
        },
        [&] { std::ofstream(file) << "SQLite format 3" << std::string(5000, 'x'); },
        [&] { overwrite(4096, std::string(60, 'x')); },
        [&] {
            sqlite3* database = nullptr;
            sqlite3_open(file.c_str(), &database);
            sqlite3_exec(database, "ALTER TABLE progress RENAME TO other", nullptr, nullptr, nullptr);
            sqlite3_close(database);
        },
    };
    int broken = 0;
    for (const auto& damage : damages) {
        SCOPED_TRACE(broken);
        Store(log, file).set("money", 5);
        {
            Store store(log, file);
            EXPECT_FALSE(store.hasLostProgress());
            store.set("money", 9);
        }
        damage();
        {
            const Store store(log, file);
            EXPECT_TRUE(store.hasLostProgress());
            EXPECT_EQ(store.getInt("money"), 5) << "as it was when the last game began";
        }
        EXPECT_TRUE(fs::exists(file.string() + ".broken" + std::to_string(++broken)));
        EXPECT_FALSE(Store(log, file).hasLostProgress()) << "told once";
    }
}

TEST_F(StoreTest, BeginsAnewWhereTheCopyIsDamagedToo) {
    { Store(log, file).set("money", 5); }
    { const Store takesACopy(log, file); }
    for (const fs::path& damaged : {file, fs::path(file.string() + ".older")}) {
        ASSERT_TRUE(fs::exists(damaged));
        std::ofstream(damaged) << std::string(5000, 'x');
    }
    {
        Store store(log, file);
        EXPECT_TRUE(store.hasLostProgress());
        EXPECT_EQ(store.getInt("money"), 0);
        store.set("money", 9);
    }
    EXPECT_EQ(Store(log, file).getInt("money"), 9);
}

TEST_F(StoreTest, IsForItsOwnerAlone) {
    { Store(log, file).set("networkKey", "secret"); }
    fs::permissions(file, fs::perms{0644});  // as older games left it
    Store store(log, file);
    store.set("networkKey", "secret too");
    for (const auto& entry : fs::directory_iterator(file.parent_path()))
        EXPECT_EQ(entry.status().permissions(), fs::perms{0600}) << entry.path();
}

TEST_F(StoreTest, PlaysOnWithoutAPlaceToWrite) {
    std::ofstream(folder / "deep") << "a file where the folder should be";
    Store store(log, file);
    store.set("money", 5);
    EXPECT_EQ(store.getInt("money"), 5);
    EXPECT_TRUE(store.losesProgress());
    EXPECT_TRUE(log.contains("not be stored"));
}

TEST_F(StoreTest, ReadsWhatItCannotWriteAndSaysSo) {
    const auto writeProtected = [&] {
        if (getuid() == 0 && setuid(65534) != 0) _exit(2);  // nobody: no protection holds root back
    };
    const auto diskIsFull = [] {
        signal(SIGXFSZ, SIG_IGN);
        const rlimit nothing{0, 0};
        setrlimit(RLIMIT_FSIZE, &nothing);
    };
    const auto readsOn = [](Store& store) {
        const bool hasRead = store.getInt("money") == 250;
        store.add("money", 5);
        return hasRead && store.getInt("money") == 255 && store.losesProgress();
    };
    const auto protect = [&](fs::perms forFolder, fs::perms forFiles) {
        for (const auto& entry : fs::directory_iterator(file.parent_path())) fs::permissions(entry, forFiles);
        fs::permissions(file.parent_path(), forFolder);
    };
    constexpr fs::perms mayRead{0444}, mayEnter{0555}, mayWrite{0755};
    fs::permissions(folder, mayWrite);
    for (bool wasKilled : {false, true}) {
        if (wasKilled)
            inKilledProcess([](Store& store) { store.set("name", "Bob"); });
        else
            Store(log, file).set("money", 250);
        protect(mayEnter, mayRead);
        EXPECT_TRUE(inLimitedProcess(writeProtected, readsOn)) << wasKilled;
        protect(mayWrite, fs::perms{0644});
        EXPECT_TRUE(inLimitedProcess(diskIsFull, readsOn)) << wasKilled;
    }
    const Store store(log, file);
    EXPECT_EQ(store.getInt("money"), 250);
    EXPECT_FALSE(store.losesProgress());
}

/// Whatever kept progress from being written, and however it gets on: nothing is lost, torn or booked twice.
TEST_F(StoreTest, StoresLaterWhatCouldNotBeWritten) {
    const auto fullDisk = [&] { return limitFiles(0); };
    const auto heldByAnother = [&]() -> std::shared_ptr<void> {
        sqlite3* database = nullptr;
        sqlite3_open(file.c_str(), &database);
        sqlite3_exec(database, "BEGIN IMMEDIATE", nullptr, nullptr, nullptr);
        return {database, [](void* held) { sqlite3_close(static_cast<sqlite3*>(held)); }};
    };
    const std::function<std::shared_ptr<void>()> obstacles[] = {fullDisk, heldByAnother};
    const std::function<void(Store&)> waysOn[] = {
        [](Store& store) { store.set("next", 1); }, [](Store& store) { const Store::Group again(store); },
        [](Store&) {},  // the game ends
    };
    for (const auto& obstacle : obstacles)
        for (const auto& goOn : waysOn) {
            SCOPED_TRACE(std::to_string(&obstacle - obstacles) + " " + std::to_string(&goOn - waysOn));
            {
                Store store(log, file), other(log, file);
                store.clear();
                store.set("money", 700);
                store.set("card", 1);
                store.set("stars", 3);
                auto inTheWay = obstacle();
                {
                    const Store::Group together(store);
                    store.add("money", -25);
                    store.set("vehicle", 1);
                    store.remove("card");
                }
                store.add("money", 1);
                store.add("stars", 1);
                EXPECT_TRUE(store.losesProgress());
                EXPECT_EQ(store.getInt("money"), 676);
                inTheWay.reset();
                other.add("money", 30);
                other.set("card", 2);
                goOn(store);
            }
            const Store store(log, file);
            EXPECT_FALSE(store.losesProgress());
            EXPECT_EQ(store.getInt("money"), 706);
            EXPECT_EQ(store.getInt("stars"), 4);
            EXPECT_EQ(store.getInt("vehicle"), 1);
            EXPECT_FALSE(store.has("card"));
        }
}

TEST_F(StoreTest, MakesDoWithTheRoomThatItHasOnAFullDisk) {
    Store store(log, file);
    for (int i = 0; i < 20; ++i) store.set("money", i);
    const auto full = limitFiles(fs::file_size(file.string() + "-wal"));
    for (int i = 0; i < 50; ++i) store.add("money", 1);
    EXPECT_TRUE(log.contains("not be stored"));
    EXPECT_FALSE(store.losesProgress());
}

TEST_F(StoreTest, StoresLaterWhatBeganWithoutAPlaceToWrite) {
    std::ofstream(folder / "deep") << "a file where the folder should be";
    {
        Store store(log, file);
        store.add("money", 5);
        fs::remove(folder / "deep");
        { const Store::Group again(store); }
        EXPECT_FALSE(store.losesProgress());
    }
    auto full = limitFiles(0);
    Store store(log, file);
    store.add("money", 2);
    EXPECT_TRUE(store.losesProgress());
    EXPECT_EQ(store.getInt("money"), 7);
    full.reset();
    store.add("money", 1);
    EXPECT_FALSE(store.losesProgress());
    EXPECT_EQ(Store(log, file).getInt("money"), 8);
}

TEST_F(StoreTest, TwoGamesAddUp) {
    Store one(log, file), other(log, file);
    one.add("money", 100);
    other.add("money", 20);
    one.add("money", 3);
    EXPECT_EQ(one.getInt("money"), 123);
    EXPECT_EQ(Store(log, file).getInt("money"), 123);
    one.set("name", "Bob");
    one.add("name", 1);
    EXPECT_EQ(one.getInt("name"), 1) << "a text counts as nothing";
}

TEST_F(StoreTest, AGroupKnowsWhatTheOtherGameHasTaken) {
    Store one(log, file), other(log, file);
    const auto takeCard = [](Store& store) {
        const Store::Group together(store);
        if (store.getInt("cards") == 0) return false;
        store.set("cards", store.getInt("cards") - 1);
        return true;
    };
    one.set("cards", 2);
    EXPECT_TRUE(takeCard(other));
    EXPECT_TRUE(takeCard(one));
    EXPECT_FALSE(takeCard(other));
    EXPECT_EQ(Store(log, file).getInt("cards"), 0);
}

TEST_F(StoreTest, TextLists) {
    Store store(log);
    const std::vector<std::string> friendEntry{"12345678", "Bob", "3", "active"};
    EXPECT_TRUE(store.setTexts("friend", friendEntry));
    EXPECT_EQ(store.getText("friend"), "AwgDAQY=|12345678Bob3active");
    EXPECT_EQ(store.getTexts("friend"), friendEntry);

    const std::vector<std::vector<std::string>> lists{
        {}, {""}, {"a|b", "", "\xE6\x97\xA5\xE6\x9C\xAC", "="}, {std::string(255, 'z')}};
    for (const auto& list : lists) {
        EXPECT_TRUE(store.setTexts("list", list));
        EXPECT_EQ(store.getTexts("list"), list);
    }
    EXPECT_FALSE(store.setTexts("list", {std::string(256, 'z')}));
    EXPECT_EQ(store.getTexts("list"), lists.back()) << "the old list stays";

    for (const char* corrupt :
         {"", "AwgDAQY=", "AwgDAQY=|short", "AwgDAQY=|12345678Bob3active and more", "????|", "|"}) {
        store.set("list", corrupt);
        EXPECT_TRUE(store.getTexts("list").empty()) << corrupt;
    }
}
