#include "platform/store/store.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sqlite3.h>
#include <stdlib.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>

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

TEST_F(StoreTest, KeepsABrokenFileAsideAndStartsAnew) {
    { Store(log, file).set("money", 5); }
    for (const char* content : {"not a database at all, but long enough to look like one", "SQLite format 3"}) {
        std::ofstream(file) << content << std::string(5000, 'x');
        {
            Store store(log, file);
            EXPECT_EQ(store.getInt("money"), 0);
            store.set("money", 9);
        }
        EXPECT_EQ(Store(log, file).getInt("money"), 9);
    }
    EXPECT_TRUE(log.contains("broken"));
    EXPECT_EQ(fs::file_size(file.string() + ".broken1"), 5055u);
    EXPECT_TRUE(fs::exists(file.string() + ".broken2"));
}

TEST_F(StoreTest, TellsThatThePlayerBeginsAnew) {
    {
        Store store(log, file);
        store.set("money", 5);
        EXPECT_FALSE(store.hasLostProgress()) << "he is new";
    }
    sqlite3* database = nullptr;
    sqlite3_open(file.c_str(), &database);
    EXPECT_EQ(sqlite3_exec(database, "ALTER TABLE progress RENAME TO other", nullptr, nullptr, nullptr), SQLITE_OK);
    sqlite3_close(database);
    EXPECT_TRUE(Store(log, file).hasLostProgress());
    EXPECT_TRUE(fs::exists(file.string() + ".broken1"));
    EXPECT_FALSE(Store(log, file).hasLostProgress()) << "told once";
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
