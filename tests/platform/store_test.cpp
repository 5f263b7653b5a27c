/*
 * Checks that Store keeps a player's values in an SQLite file through kills, full disks, locks,
 * damaged or vanished files, and other games that write to the same file. Most tests open a Store,
 * get in its way, and then open a fresh Store on the same path to see what really reached the
 * file. losesProgress() tells that something can't be written at present, hasLostProgress() that
 * this game had to go back to older or no data. Kills and limits that can't be undone happen in
 * forked processes, while the parent judges by their exit status.
 */
#include "platform/store/store.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sqlite3.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <functional>
#include <limits>
#include <memory>
#include <tuple>

#include "ownFolder.h"
#include "platform/log.h"

namespace fs = std::filesystem;
using platform::Log;
using platform::Store;

namespace {

class StoreTest : public testing::Test {
protected:
    StoreTest() { log.printFrom = Log::Level::error; }

    /// Runs `deed` in a process of its own that is killed without warning right after it.
    template <class Deed>
    void inKilledProcess(const Deed& deed) {
        const pid_t child = fork();
        if (child == 0) {
            Log childLog;
            // Never deleted, and SIGKILL runs no destructors, so the file stays as the last write
            // has left it.
            Store* store = new Store(childLog, file);
            deed(*store);
            kill(getpid(), SIGKILL);
        }
        int status = 0;
        waitpid(child, &status, 0);
        // Fails if the child ended in any other way than by a signal. A deed may also kill the
        // process itself, earlier than the line above would.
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
            // Ends the child without running destructors, neither that of the store nor those of
            // its copy of the fixture, and without going on with the other tests.
            _exit(question(store) ? 0 : 1);
        }
        int status = 0;
        waitpid(child, &status, 0);
        return WIFEXITED(status) && WEXITSTATUS(status) == 0;
    }

    /// As on a full disk, no file grows beyond `size` while what is returned lives.
    static std::shared_ptr<void> limitFiles(rlim_t size) {
        // By default this signal ends the process; once it is ignored, a write beyond the limit
        // fails with an error instead.
        signal(SIGXFSZ, SIG_IGN);
        rlimit before;
        getrlimit(RLIMIT_FSIZE, &before);
        // Only the soft limit is lowered. Under an unchanged hard limit a process may raise it
        // again without special rights.
        const rlimit limit{size, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
        // The pointer is null, but a shared_ptr calls its deleter all the same when the last owner
        // goes. The result must therefore be kept in a variable, or the limit ends at once.
        return {nullptr, [before](void*) { setrlimit(RLIMIT_FSIZE, &before); }};
    }

    /// What another program reads first when it does this to a file.
    static std::string byHand(const fs::path& file, const std::string& deed) {
        // Called for each row, so of several rows the last one stays; a deed without rows gives an
        // empty string. The first column must not be NULL. Returning 0 lets SQLite go on.
        const auto read = [](void* first, int, char** values, char**) {
            return *static_cast<std::string*>(first) = values[0], 0;
        };
        sqlite3* database = nullptr;
        std::string first;
        sqlite3_open(file.c_str(), &database);
        sqlite3_exec(database, deed.c_str(), read, &first, nullptr);
        sqlite3_close(database);
        return first;
    }

    /// Another program holds the file; not even a reader is let in where it is `greedy`.
    std::shared_ptr<void> hold(bool greedy = false) const {
        sqlite3* database = nullptr;
        sqlite3_open(file.c_str(), &database);
        // An immediate transaction keeps out other writers but lets readers in. With a write-ahead
        // log even an exclusive one does that, so the locking mode has to be set as well.
        const char* way = greedy ? "PRAGMA locking_mode=EXCLUSIVE; BEGIN EXCLUSIVE" : "BEGIN IMMEDIATE";
        sqlite3_exec(database, way, nullptr, nullptr, nullptr);
        // Closing the connection rolls back its open transaction, which frees the file.
        return {database, [](void* held) { sqlite3_close(static_cast<sqlite3*>(held)); }};
    }

    Log log;
    // Must come before `folder` and `file`, which are made from it. Nothing here creates "deep"; a
    // Store has to, and some tests put a file in its place.
    const OwnFolder own;
    const fs::path folder = own.path, file = folder / "deep" / "progress.db";
};

}  // namespace

TEST_F(StoreTest, KeepsEveryTypeAcrossAKillRightAfterTheWrite) {
    inKilledProcess([](Store& store) {
        store.set("money", 250);
        store.set("name", "Bob | \xC3\xA9");
        store.set("gone", 1);
        store.remove("gone");
        // The kill below comes while this group is open. The nested group does end before, but
        // must not write the outer one's values by that.
        Store::Group group(store);
        store.set("inner", 7);
        { Store::Group nested(store); }
        store.set("unfinished", 8);
        kill(getpid(), SIGKILL);
    });
    const Store store(log, file);
    EXPECT_EQ(store.getInt("money"), 250);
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
        // Declared after the store, so it ends first and its 400 values are written before the
        // store closes.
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
    // A text that merely begins with digits isn't a number: it reads as 0, not as 12.
    store.set("text", "12 coins");
    EXPECT_EQ(store.getInt("text"), 0);
    EXPECT_EQ(store.getInt("missing"), 0);
    EXPECT_EQ(store.getInt("missing", 3), 3);
    EXPECT_EQ(store.getText("missing"), "");
    EXPECT_TRUE(store.getTexts("missing").empty());
    store.set("text", 12);
    EXPECT_EQ(store.getInt("text"), 12) << "a key takes the type of its last value";
}

TEST_F(StoreTest, GoesBackToAnOlderCopyOfADamagedFile) {
    // Opened for reading and writing, the file isn't cut, so only the given bytes change.
    const auto overwrite = [&](size_t place, const std::string& bytes) {
        std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(place) << bytes;
    };
    const std::function<void()> damages[] = {
        [&] {
            std::ofstream(file) << "not a database at all, but long enough to look like one" << std::string(5000, 'x');
        },
        [&] { std::ofstream(file) << "SQLite format 3" << std::string(5000, 'x'); },
        [&] { overwrite(4096, std::string(60, 'x')); },
        [&] { overwrite(18, "\x03"); },  // "it can only be read"
        [&] { overwrite(47, "\x05"); },  // "it is from a later time"
        [&] { fs::resize_file(file, 0); },
        [&] { fs::remove(file); },
        [&] { byHand(file, "ALTER TABLE progress RENAME TO other"); },
        [&] { byHand(file, "ALTER TABLE progress RENAME COLUMN value TO valuf"); },  // a single bit
    };
    int broken = 0;
    for (bool isFull : {false, true})
        for (const auto& damage : damages) {
            SCOPED_TRACE(std::to_string(&damage - damages) + (isFull ? " on a full disk" : ""));
            Store(log, file).set("money", 5);
            {
                // The older copy stems from before this game's 9, so after the damage the count
                // goes on from 5.
                Store store(log, file);
                EXPECT_FALSE(store.hasLostProgress());
                store.set("money", 9);
            }
            damage();
            {
                // At a limit of 0 bytes no file can grow, so the store has to play on with what it
                // could read. Once the limit is gone, add() must succeed and leave 5 + 1 = 6 in
                // the file.
                auto full = isFull ? limitFiles(0) : nullptr;
                Store store(log, file);
                EXPECT_GE(store.getInt("money"), 5);
                EXPECT_EQ(store.losesProgress(), isFull);
                full.reset();
                store.add("money", 1);
                EXPECT_EQ(store.getInt("money"), 6) << "one more than when the last game began";
                EXPECT_TRUE(store.hasLostProgress());
            }
            // Nine kinds of damage, with and without a full disk, put aside .broken1 to .broken18;
            // no number is used twice.
            EXPECT_TRUE(fs::exists(file.string() + ".broken" + std::to_string(++broken)));
            const Store store(log, file);
            EXPECT_EQ(store.getInt("money"), 6);
            EXPECT_FALSE(store.hasLostProgress()) << "told once";
        }
}

/// What one has put aside, and put in its place, no other takes for damaged, and none goes on with what lies aside.
TEST_F(StoreTest, GamesGoBackToOneCopyTogether) {
    { Store(log, file).set("money", 5); }
    Store open(log, file);
    for (int round = 0; round < 5; ++round) {
        std::ofstream(file) << std::string(5000, 'x');
        // Serves as a starting signal: the children block in read() until nobody holds the writing
        // end any longer.
        int line[2];
        ASSERT_EQ(pipe(line), 0);
        for (int game = 0; game < 4; ++game) {
            // The parent goes on forking; a child falls through and leaves by _exit(), so it never
            // forks itself.
            if (fork() != 0) continue;
            // A child that kept its copy of the writing end would wait for itself forever.
            close(line[1]);
            char go;
            const bool isEnd = read(line[0], &go, 1) == 0;  // for all in the same moment
            Log childLog;
            childLog.printFrom = log.printFrom;
            Store store(childLog, file);
            store.add("money", 1);
            _exit(isEnd && !store.losesProgress() ? 0 : 1);
        }
        close(line[0]);
        close(line[1]);
        // wait() fails once no child is left, which ends the loop. A status of 0 means a normal
        // exit with code 0.
        for (int status = 0; wait(&status) > 0;) EXPECT_EQ(status, 0);
        open.add("money", 1);
        // Four children and `open` add 1 each, so a round brings 5: from the first 5 to 10 after
        // round 0 and 30 after round 4. Going back to the copy must not cost any of them.
        EXPECT_EQ(Store(log, file).getInt("money"), 5 * (round + 2)) << "round " << round;
    }
}

TEST_F(StoreTest, BeginsAnewWhereTheCopyIsDamagedToo) {
    { Store(log, file).set("money", 5); }
    { const Store takesACopy(log, file); }
    // Opening the file a second time has made the ".older" copy, as the assertion confirms. With
    // both damaged the store begins empty, but must still be able to write.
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

/// Somebody edits a value, or an older game stores its own, with a sum of all values.
TEST_F(StoreTest, TakesWhatOtherProgramsHaveWritten) {
    { Store(log, file).set("money", 5); }
    { Store(log, file).add("money", 1); }
    // Both files get the same value, so 5201 alone wouldn't tell which one was read; that
    // hasLostProgress() is false shows that the edited file itself was accepted.
    for (const fs::path& edited : {fs::path(file.string() + ".older"), file})
        byHand(edited, "UPDATE progress SET value = 5201; PRAGMA user_version = 7");
    Store store(log, file);
    EXPECT_EQ(store.getInt("money"), 5201);
    EXPECT_FALSE(store.hasLostProgress());
    store.add("money", 1);
    EXPECT_EQ(byHand(file, "PRAGMA user_version"), "0") << "the older game would throw all of it away";
}

/// What is typed into a tool may become a text, or more than a whole number holds.
TEST_F(StoreTest, ReadsNumbersHoweverTheyWereEntered) {
    constexpr int most = std::numeric_limits<int>::max();
    // Each entry as typed, what it reads as, and what it is after adding 1. Beyond the range of
    // int the value stops at the largest one: 3000000000 reads as 2147483647, and adding 1 leaves
    // it there.
    const std::tuple<const char*, int, int> entries[] = {
        {"'5201'", 5201, 5202}, {"5201.0", 5201, 5202}, {"2147483647", most, most}, {"3000000000", most, most}};
    for (const auto& [entry, read, oneMore] : entries) {
        SCOPED_TRACE(entry);
        Store(log, file).set("money", 5);
        byHand(file, "UPDATE progress SET value = " + std::string(entry));
        Store store(log, file), other(log, file);
        EXPECT_EQ(store.getInt("money"), read);
        store.add("money", 1);
        EXPECT_EQ(store.getInt("money"), oneMore);
        EXPECT_EQ(Store(log, file).getInt("money"), oneMore);
    }
}

/// Deleted by hand, or on a disk that goes and comes.
TEST_F(StoreTest, WritesAllAnewWhereTheFileHasGone) {
    const fs::path folderOfFile = file.parent_path(), away = folder / "away";
    {
        Store store(log, file);
        store.set("money", 5000);
        store.set("name", "Bob");
    }
    {
        auto full = limitFiles(0);
        Store store(log, file);
        full.reset();
        Store other(log, file);
        // The stores' open handles follow the moved file, so writing on through them would end up
        // in `away`. Both must notice that the path is gone and write to a new file there: 5000 +
        // 10 + 20 = 5030.
        fs::rename(folderOfFile, away);
        store.add("money", 10);
        other.add("money", 20);
        EXPECT_EQ(Store(log, file).getInt("money"), 5030);
        fs::remove(file);
        store.add("money", 1);
        EXPECT_FALSE(store.hasLostProgress());
        // No write follows in this block, so only the closing of the stores can bring the 5031
        // back to the disk.
        fs::remove_all(folderOfFile);
    }
    Store store(log, file);
    EXPECT_EQ(store.getInt("money"), 5031) << "written at the end of the game";
    EXPECT_EQ(store.getText("name"), "Bob");
    fs::remove_all(folderOfFile);
    // The file that comes back still has the 5000 from the beginning. What the open store knows
    // must win over it: 5031 + 1 = 5032.
    fs::rename(away, folderOfFile);
    store.add("money", 1);
    EXPECT_EQ(Store(log, file).getInt("money"), 5032);
}

/// The number of a vehicle and the rarity of another one would name one that nobody has.
TEST_F(StoreTest, KeepsWhatWasChosenWhereAnOlderFileComesBack) {
    {
        Store store(log, file);
        store.set("rarity", 3);
        store.set("number", 2);
        store.set("mute", 1);
    }
    // Opening puts the state with 3, 2 and "mute" aside as the older copy. After that copy has
    // come back, the later choices must be laid over it together, the removal included; otherwise
    // a rarity of 3 could meet the number 15.
    Store store(log, file);
    store.set("rarity", 0);
    store.set("number", 15);
    store.remove("mute");
    fs::remove(file);  // the older copy takes its place
    store.add("money", 1);
    EXPECT_EQ(store.getInt("rarity"), 0);
    EXPECT_EQ(store.getInt("number"), 15);
    EXPECT_FALSE(store.has("mute"));
}

TEST_F(StoreTest, IsForItsOwnerAlone) {
    { Store(log, file).set("networkKey", "secret"); }
    fs::permissions(file, fs::perms{0644});  // as older games left it
    Store store(log, file);
    store.set("networkKey", "secret too");
    // Looks at all that lies beside the file too, as copies of it hold the same values.
    for (const auto& entry : fs::directory_iterator(file.parent_path()))
        EXPECT_EQ(entry.status().permissions(), fs::perms{0600}) << entry.path();
}

TEST_F(StoreTest, PlaysOnWithoutAPlaceToWrite) {
    // With a file of that name the folder can't be made, so the values live in memory only.
    std::ofstream(folder / "deep") << "a file where the folder should be";
    Store store(log, file);
    store.set("money", 5);
    EXPECT_EQ(store.getInt("money"), 5);
    EXPECT_TRUE(store.losesProgress());
    EXPECT_TRUE(log.contains("not be stored"));
}

TEST_F(StoreTest, ReadsWhatItCannotWriteAndSaysSo) {
    const auto writeProtected = [&] {
        // Giving up root can't be taken back, which is why it happens in a child. If it fails, the
        // exit code 2 makes inLimitedProcess() answer false.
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
        // The new sum of 255 must be readable although it can't be stored.
        return hasRead && store.getInt("money") == 255 && store.losesProgress();
    };
    const auto protect = [&](fs::perms forFolder, fs::perms forFiles) {
        for (const auto& entry : fs::directory_iterator(file.parent_path())) fs::permissions(entry, forFiles);
        fs::permissions(file.parent_path(), forFolder);
    };
    constexpr fs::perms mayRead{0444}, mayEnter{0555}, mayWrite{0755};
    // The child may run as another user, who must be able to pass through this folder to get to
    // the file.
    fs::permissions(folder, mayWrite);
    for (bool wasKilled : {false, true}) {
        // The second round leaves the file as a killed game does, never closed by its store.
        if (wasKilled)
            inKilledProcess([](Store& store) { store.set("name", "Bob"); });
        else
            Store(log, file).set("money", 250);
        protect(mayEnter, mayRead);
        EXPECT_TRUE(inLimitedProcess(writeProtected, readsOn)) << wasKilled;
        protect(mayWrite, fs::perms{0644});
        EXPECT_TRUE(inLimitedProcess(diskIsFull, readsOn)) << wasKilled;
    }
    // Neither child may have left its 255 in the file, and with the rights given back nothing
    // stands in the way of writing.
    const Store store(log, file);
    EXPECT_EQ(store.getInt("money"), 250);
    EXPECT_FALSE(store.losesProgress());
}

/// Whatever kept progress from being written, and however it gets on: nothing is lost, torn or booked twice.
TEST_F(StoreTest, StoresLaterWhatCouldNotBeWritten) {
    const auto fullDisk = [&] { return limitFiles(0); };
    const auto heldByAnother = [&] { return hold(); };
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
                // All six combinations share one file, so each begins by emptying it.
                store.clear();
                store.set("money", 700);
                store.set("card", 1);
                store.set("stars", 3);
                // Both stores are open before the obstacle appears, so it hits their writing and
                // not their opening.
                auto inTheWay = obstacle();
                {
                    // What fails here fails as a group, and must later be written as a whole:
                    // price, vehicle and used card.
                    const Store::Group together(store);
                    store.add("money", -25);
                    store.set("vehicle", 1);
                    store.remove("card");
                }
                store.add("money", 1);
                store.add("stars", 1);
                EXPECT_TRUE(store.raise("record", 50));
                EXPECT_TRUE(store.raise("lowRecord", 50));
                EXPECT_TRUE(store.losesProgress());
                EXPECT_EQ(store.getInt("money"), 676);
                // The other game writes first once the way is free, so the pending changes meet
                // values that have changed meanwhile.
                inTheWay.reset();
                other.add("money", 30);
                other.raise("record", 60);
                other.raise("lowRecord", 40);
                other.set("card", 2);
                goOn(store);
            }
            const Store store(log, file);
            EXPECT_FALSE(store.losesProgress());
            // Sums are carried over as differences: 700 - 25 + 1 + 30 = 706. Of the records the
            // higher one stays, 60 and 50, whichever game set it, and the card stays removed, as
            // the removal is written last.
            EXPECT_EQ(store.getInt("money"), 706);
            EXPECT_EQ(store.getInt("stars"), 4);
            EXPECT_EQ(store.getInt("record"), 60);
            EXPECT_EQ(store.getInt("lowRecord"), 50);
            EXPECT_EQ(store.getInt("vehicle"), 1);
            EXPECT_FALSE(store.has("card"));
        }
}

TEST_F(StoreTest, MakesDoWithTheRoomThatItHasOnAFullDisk) {
    Store store(log, file);
    for (int i = 0; i < 20; ++i) store.set("money", i);
    // SQLite's write-ahead log may be written within its present size but not grow. The message in
    // the log shows that a write did fail on the way, and losesProgress() that in the end all of
    // it found room.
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
        // With the obstacle gone, even an empty group is occasion enough to write what is pending.
        fs::remove(folder / "deep");
        { const Store::Group again(store); }
        EXPECT_FALSE(store.losesProgress());
    }
    auto full = limitFiles(0);
    Store store(log, file);
    store.add("money", 2);
    EXPECT_TRUE(store.losesProgress());
    // The 5 from the first game is read from the file and the 2 is only in memory. The next add()
    // that succeeds must store both: 5 + 2 + 1 = 8.
    EXPECT_EQ(store.getInt("money"), 7);
    full.reset();
    store.add("money", 1);
    EXPECT_FALSE(store.losesProgress());
    EXPECT_EQ(Store(log, file).getInt("money"), 8);
}

TEST_F(StoreTest, WaitsOnceForAFileThatIsHeldFromTheStart) {
    { Store(log, file).set("money", 5); }
    // Shuts out readers as well, so the 5 has to be found although the file itself can't be read.
    const auto held = hold(true);
    const auto timeOf = [](const auto& deed) {
        const auto begin = std::chrono::steady_clock::now();
        deed();
        return std::chrono::steady_clock::now() - begin;
    };
    // An optional, so that the construction can be timed inside a lambda while the store lives on
    // after it.
    std::optional<Store> store;
    const auto opening = timeOf([&] { store.emplace(log, file); });
    EXPECT_EQ(store->getInt("money"), 5);
    EXPECT_TRUE(store->losesProgress());
    // Opening may wait for the lock, but later attempts must not wait as long again, or the game
    // would halt at each write.
    for (int second = 0; second < 3; ++second)
        EXPECT_LT(timeOf([&] { const Store::Group again(*store); }), opening / 2);
}

/// A beginner's game, as it is played meanwhile, doesn't take the place of what the player has.
TEST_F(StoreTest, NothingReplacesWhatCouldNotBeRead) {
    {
        Store store(log, file);
        store.set("money", 250);
        store.set("rubies", 347);
    }
    const fs::path folderOfFile = file.parent_path(), away = folder / "away";
    fs::rename(folderOfFile, away);  // its disk comes later
    std::ofstream(folderOfFile) << "a file where the folder should be";
    {
        Store store(log, file);
        store.set("rubies", 1);
        store.set("lesson", 1);
        store.add("money", 5);
        fs::remove(folderOfFile);
        // The store writes on closing, right after the real file is back. An existing value stays
        // against one set without knowing it (347, not 1), a new key is taken over, and a sum is
        // added: 250 + 5 = 255.
        fs::rename(away, folderOfFile);
    }
    const Store store(log, file);
    EXPECT_EQ(store.getInt("rubies"), 347);
    EXPECT_EQ(store.getInt("lesson"), 1);
    EXPECT_EQ(store.getInt("money"), 255);
}

TEST_F(StoreTest, OfTwoRecordsTheHigherStays) {
    Store one(log, file), other(log, file);
    EXPECT_TRUE(one.raise("record", 5002));
    // This store was opened before the 5002 was written, so it must compare with the file and not
    // with what it read at the start.
    EXPECT_FALSE(other.raise("record", 302));
    EXPECT_EQ(Store(log, file).getInt("record"), 5002);
}

TEST_F(StoreTest, TwoGamesAddUp) {
    Store one(log, file), other(log, file);
    one.add("money", 100);
    other.add("money", 20);
    one.add("money", 3);
    // After its own add() the first store also knows the 20 of the other one: 100 + 20 + 3 = 123.
    EXPECT_EQ(one.getInt("money"), 123);
    EXPECT_EQ(Store(log, file).getInt("money"), 123);
    one.set("name", "Bob");
    one.add("name", 1);
    EXPECT_EQ(one.getInt("name"), 1) << "a text counts as nothing";
}

TEST_F(StoreTest, OfTwoChoicesTheLastStays) {
    Store one(log, file), other(log, file);
    one.set("name", "Bob");
    other.set("name", "Ann");
    other.set("card", 1);
    // This store has never set or seen the card, yet the removal must reach the file.
    one.remove("card");
    // The same value that this store wrote before. It must be written again and not skipped as
    // unchanged, since the other game has put "Ann" there.
    one.set("name", "Bob");
    const Store store(log, file);
    EXPECT_EQ(store.getText("name"), "Bob");
    EXPECT_FALSE(store.has("card"));
}

TEST_F(StoreTest, AGroupKnowsWhatTheOtherGameHasTaken) {
    Store one(log, file), other(log, file);
    const auto takeCard = [](Store& store) {
        // Opened before the count is read, so reading and taking belong together and no card is
        // taken twice. Two cards serve two calls, and the third finds 0 and changes nothing.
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
    // The texts follow the bar without anything between them, so the part before it must be enough
    // to take them apart again.
    EXPECT_EQ(store.getText("friend"), "AwgDAQY=|12345678Bob3active");
    EXPECT_EQ(store.getTexts("friend"), friendEntry);

    // No text at all and a single empty one must stay different, and a bar within a text must not
    // be taken for the one that ends the heading. The last list holds the longest text allowed,
    // 255 bytes.
    const std::vector<std::vector<std::string>> lists{
        {}, {""}, {"a|b", "", "\xE6\x97\xA5\xE6\x9C\xAC", "="}, {std::string(255, 'z')}};
    for (const auto& list : lists) {
        EXPECT_TRUE(store.setTexts("list", list));
        EXPECT_EQ(store.getTexts("list"), list);
    }
    // One text of 256 bytes makes the whole call fail, and nothing is written.
    EXPECT_FALSE(store.setTexts("list", {std::string(256, 'z')}));
    EXPECT_EQ(store.getTexts("list"), lists.back()) << "the old list stays";

    for (const char* corrupt :
         {"", "AwgDAQY=", "AwgDAQY=|short", "AwgDAQY=|12345678Bob3active and more", "????|", "|"}) {
        // Stored as plain text, past the checks of setTexts(). Whether the texts are too short or
        // too long for their heading, the answer is an empty list and never a part of one.
        store.set("list", corrupt);
        EXPECT_TRUE(store.getTexts("list").empty()) << corrupt;
    }
}
