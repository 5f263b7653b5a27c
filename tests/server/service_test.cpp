/*
 * Checks the rules that a service keeps towards its guests: who gets in under which number, how
 * rooms are filled and closed, who may touch which object, and how much one guest may ask for.
 * Visitors speak the wire protocol to the service of a MemoryHost: they greet or enter, say their
 * requests and read the answers with hear(), which also files other notices in heard. host.pass()
 * lets seconds go by.
 */
#include "server/service.h"

#include <gtest/gtest.h>

#include <fstream>

#include "ownFolder.h"
#include "server/visitor.h"

using namespace server;
using platform::Bytes;
using platform::Identity;

TEST(Service, LetsInWhoProvesHisNumber) {
    MemoryHost host;
    const Identity ann, bob;
    struct Case {
        const char* what;
        wire::Hello hello;
        const Identity& signer;
        std::optional<wire::Refusal> refusal;
    };
    // The rows share one host and build on each other. The first gives 10000001 to ann, so the
    // third turns bob away. A passing number is bound just while its visitor is there: ann has
    // 00000002 in the fourth row and bob may have it in the fifth. 10000002 is refused as a
    // passing number though nobody holds it, for it could be somebody's for good.
    const Case cases[] = {
        {"first sight", {.userID = "10000001"}, ann, {}},
        {"again", {.userID = "10000001"}, ann, {}},
        {"somebody else", {.userID = "10000001"}, bob, wire::Refusal::notYours},
        {"a number for once", {.userID = "00000002", .isPassing = true}, ann, {}},
        {"which is free afterwards", {.userID = "00000002", .isPassing = true}, bob, {}},
        {"one that can be somebody's", {.userID = "10000002", .isPassing = true}, bob, wire::Refusal::notYours},
        {"no number", {.userID = "1000000x"}, bob, wire::Refusal::notYours},
        {"a version within another", {.gameVersion = "1/2", .userID = "10000003"}, bob, wire::Refusal::notYours},
        {"another protocol", {.protocol = 0, .userID = "10000003"}, bob, wire::Refusal::version},
        {"another world", {.world = wire::worldVersion + 1, .userID = "10000003"}, bob, wire::Refusal::version},
    };
    for (const Case& c : cases) {
        Visitor visitor{host};
        visitor.greet(c.hello, c.signer);
        const auto refused = visitor.hear<wire::Refused>();
        EXPECT_EQ(refused.has_value(), c.refusal.has_value()) << c.what;
        if (refused && c.refusal) {
            EXPECT_EQ(refused->why, *c.refusal) << c.what;
        }
        EXPECT_EQ(visitor.hear<wire::Welcome>().has_value(), !c.refusal) << c.what;
        EXPECT_EQ(visitor.line->state() == platform::Line::State::ended, c.refusal.has_value()) << c.what;
    }
    Visitor forger{host}, elsewhere{host};
    forger.hear<wire::Time>(), elsewhere.hear<wire::Time>();
    wire::Hello hello{.userID = "10000001", .key = ann.key()};
    // Number and key are ann's and fit together, and she did sign, but for another line. Just the
    // name of the line in the signed text differs, so the refusal can come from nothing else.
    hello.signature = ann.sign(wire::toSign(elsewhere.line->name(), hello));
    forger.say(hello);
    EXPECT_TRUE(forger.hear<wire::Refused>()) << "whoever she calls can't call others in her name";
}

TEST(Service, RemembersWhoseANumberIsWhenItStartsAnew) {
    const OwnFolder folder;
    const std::string file = folder.path / "numbers";
    const Identity ann, bob;
    const auto letsIn = [](MemoryHost& host, int number, const Identity& player) {
        Visitor visitor{host};
        visitor.greet({.userID = std::to_string(number)}, player);
        return visitor.hear<wire::Welcome>().has_value();
    };
    {
        MemoryHost host(file);
        EXPECT_THROW(Directory{file}, std::runtime_error) << "two hosts would not know of each other's players";
        for (int number = 10'000'001; number <= 10'000'100; ++number) EXPECT_TRUE(letsIn(host, number, ann));
        // The limit on what is remembered counts for a caller, not for the host as a whole: after
        // the restart 10000200 from this second caller is still ann's, while 10000100 from the
        // first goes to bob.
        host.caller = 2;
        EXPECT_TRUE(letsIn(host, 10'000'200, ann));
    }
    // A record cut off in the middle must not spoil the file: the numbers before it are still
    // known, 10000201 counts as free, and what is written after it can be read at the next start,
    // where ann is refused that number.
    std::ofstream(file, std::ios::app) << "\n10000201 0123";  // the machine has fallen
    {
        MemoryHost host(file);
        EXPECT_FALSE(letsIn(host, 10'000'001, bob));
        EXPECT_TRUE(letsIn(host, 10'000'001, ann));
        EXPECT_FALSE(letsIn(host, 10'000'200, bob));
        EXPECT_TRUE(letsIn(host, 10'000'100, bob)) << "nobody can take them all";
        EXPECT_TRUE(letsIn(host, 10'000'201, bob));
    }
    MemoryHost host(file);
    EXPECT_FALSE(letsIn(host, 10'000'201, ann));
}

TEST(Service, HasEachNumberOnlineOnce) {
    MemoryHost host;
    const Identity ann;
    Visitor first{host};
    first.greet({.userID = "10000001"}, ann);
    ASSERT_TRUE(first.hear<wire::Welcome>());

    Visitor second{host};
    second.greet({.userID = "10000001"}, ann);
    // Half a second later the first says something, which shows that it is alive, so the second is
    // refused. Below nothing more comes from it, and after 3 s the newcomer takes its place and
    // the old line ends.
    host.pass(0.5);
    first.say(wire::AskTime{});
    const auto refused = second.hear<wire::Refused>();
    ASSERT_TRUE(refused) << "the first still plays";
    EXPECT_EQ(refused->why, wire::Refusal::inUse);

    Visitor back{host};  // after a crash: nothing more comes from the first
    back.greet({.userID = "10000001"}, ann);
    EXPECT_FALSE(back.hear<wire::Welcome>());
    host.pass(3);
    EXPECT_TRUE(back.hear<wire::Welcome>());
    first.hear<wire::Time>();
    EXPECT_EQ(first.line->state(), platform::Line::State::ended);
}

TEST(Service, APlaceBelongsToTheKeyThatCameFirst) {
    MemoryHost host;
    const Identity ann, bob;
    const auto come = [&](wire::Door door, const Identity& player) {
        auto visitor = std::make_unique<Visitor>(Visitor{host});
        visitor->greet({.door = door, .userID = "00000001", .isPassing = true}, player);
        return visitor;
    };
    const auto first = come(wire::Door::rooms, ann);
    ASSERT_TRUE(first->hear<wire::Welcome>());
    host.pass(4);  // her game builds a world, and says nothing
    // Silence for 4 s does not open the place to another key. Bob is turned away at the chat too,
    // where nobody stands under this number yet, for the key counts at both doors.
    for (const wire::Door door : {wire::Door::rooms, wire::Door::chat}) {
        const auto refused = come(door, bob)->hear<wire::Refused>();
        ASSERT_TRUE(refused);
        EXPECT_EQ(refused->why, wire::Refusal::notYours);
    }
    EXPECT_TRUE(come(wire::Door::chat, ann)->hear<wire::Welcome>());
    EXPECT_TRUE(come(wire::Door::rooms, ann)->hear<wire::Welcome>()) << "back after a crash";
}

TEST(Service, OffersOnlyRoomsThatAGameCanEnter) {
    MemoryHost host;
    Visitor stranger{host}, player{host};
    for (Visitor* visitor : {&stranger, &player})
        visitor->greet({.userID = visitor == &player ? "10000001" : "10000002"});
    // Empty, no digits, a sign, a trailing space and too many digits: none of these names makes a
    // room, whether by CreateRoom or by JoinAny.
    for (const char* name : {"", "nowhere", "-7", "7 ", "12345678901"}) {
        stranger.say(wire::CreateRoom{.room = name, .party = {}});
        stranger.say(wire::JoinAny{.party = {}, .newRoom = name});
        EXPECT_FALSE(stranger.hear<wire::Joined>()) << name;
    }
    player.say(wire::JoinAny{.party = {}, .newRoom = "1999999"});
    EXPECT_TRUE(player.hear<wire::Joined>());
}

TEST(Service, MakesRoomsAsLargeAsTheSettingsSay) {
    MemoryHost host;
    // Sizes run from 2 to 16. 1 is raised to 2 and 99 cut to 16; a negative number, a string, a
    // missing entry and settings that are no object or empty give 16 as well.
    const std::pair<const char*, int> cases[] = {{R"({"mproomsize": 8})", 8},
                                                 {R"({"mproomsize": 1})", 2},
                                                 {R"({"mproomsize": 99})", 16},
                                                 {R"({"mproomsize": -3})", 16},
                                                 {R"({"mproomsize": "8"})", 16},
                                                 {"{}", 16},
                                                 {"8", 16},
                                                 {"", 16}};
    for (const auto& [settings, size] : cases)
        EXPECT_EQ(Service(host, host.directory, host.log, {"eu", "", settings}).roomSize, size) << settings;
}

TEST(Service, HearsNoMoreThanAnHonestGameSays) {
    MemoryHost host;
    Visitor talker{host}, witness{host};
    talker.enter("10000001");
    witness.enter("10000002");
    int heard = 0;
    // Fifteen names of 300 letters and fifteen of 10 come in turn. The long ones must not be
    // passed on, not even shortened, and of the short ones a limit lets 10 to 12 through.
    for (int i = 0; i < 30; ++i) {
        talker.say(wire::Introduce{std::string(i % 2 ? 10 : 300, 'x'), {}});
        const auto changed = witness.hear<wire::PlayerChanged>();
        heard += changed.has_value();
        EXPECT_TRUE(!changed || changed->player.name.size() == 10);
    }
    EXPECT_GE(heard, 10);
    EXPECT_LE(heard, 12);
}

TEST(Service, KeepsPlacesForCompanionsWhoAreOnlineAndOnlyForAWhile) {
    MemoryHost host;
    host.service.roomSize = 2;
    Visitor leader{host}, friendOfHis{host}, stranger{host};
    friendOfHis.greet({.userID = "10000002"});
    stranger.greet({.userID = "10000003"});
    ASSERT_TRUE(friendOfHis.hear<wire::Welcome>() && stranger.hear<wire::Welcome>());
    leader.greet({.userID = "10000001"});
    // Of the four names 20000000 and 20000001 are not online, so expected keeps the other two in
    // their order. The friend has to be welcomed before this line, or he would be left out as
    // well.
    leader.say(wire::JoinAny{.party = {"10000001", "20000000", "10000002", "20000001"}, .newRoom = "7"});
    const auto joined = leader.hear<wire::Joined>();
    ASSERT_TRUE(joined);
    EXPECT_EQ(joined->rules.expected, (std::vector<std::string>{"10000001", "10000002"}));

    stranger.say(wire::JoinNamed{"7"});
    EXPECT_TRUE(stranger.hear<wire::NotJoined>()) << "the last place is the friend's";
    // The room has two places, one taken and one kept. After 15 s new rules are announced, and the
    // stranger, who names no room of his own, gets the place that was kept.
    host.pass(15);
    ASSERT_TRUE(leader.hear<wire::NewRules>());
    stranger.say(wire::JoinAny{.party = {}, .newRoom = {}});
    EXPECT_TRUE(stranger.hear<wire::Joined>()) << "he has had time to come";
}

TEST(Service, IdleCompanionsKeepNobodyApart) {
    MemoryHost host;
    std::vector<std::unique_ptr<Visitor>> visitors;
    const auto come = [&](int number) {
        visitors.push_back(std::make_unique<Visitor>(Visitor{host}));
        visitors.back()->greet({.userID = std::to_string(number)});
        return visitors.back().get();
    };
    std::vector<std::string> companions;
    // Fourteen companions who are online but join nothing. With one player and one stranger they
    // make 16, as many as the largest room holds.
    for (int number = 20'000'000; number < 20'000'014; ++number) {
        come(number);
        companions.push_back(std::to_string(number));
    }
    int strangers = 30'000'000;
    std::set<std::string> rooms;
    for (int player = 0; player < 8; ++player) {
        Visitor* newcomer = come(10'000'000 + player);
        newcomer->say(wire::JoinAny{.party = {}, .newRoom = std::to_string(player)});
        const auto joined = newcomer->hear<wire::Joined>();
        ASSERT_TRUE(joined);
        rooms.insert(joined->room);
        for (int second = 0; second < 5; ++second) {
            // The list starts at 14 names in each round and loses one per stranger: 14, 13, 12,
            // 11. The strangers leave at once and try to leave kept places behind, so that the
            // next player finds no room and opens another. Unhindered, eight players could end up
            // in eight rooms.
            wire::JoinAny withCompanions{.party = companions, .newRoom = {}};
            for (int filled = 1; filled < 5; ++filled) {
                Visitor* stranger = come(strangers++);
                stranger->say(withCompanions);
                stranger->say(wire::LeaveRoom{});
                withCompanions.party.pop_back();  // until they fill what is left of a room
            }
            host.pass(0.5);
        }
    }
    EXPECT_LE(rooms.size(), 2u) << "their trick works once";
}

TEST(Service, FriendsWhoLeaveAndComeAgainStayTogether) {
    MemoryHost host;
    host.service.roomSize = 3;
    Visitor leader{host}, friendOfHis{host}, strangers[]{{host}, {host}};
    leader.greet({.userID = "10000001"});
    friendOfHis.greet({.userID = "10000002"});
    ASSERT_TRUE(friendOfHis.hear<wire::Welcome>());
    const auto comeTogether = [&](const char* newRoom) {
        leader.say(wire::JoinAny{.party = {"10000001", "10000002"}, .newRoom = newRoom});
        const auto joined = leader.hear<wire::Joined>();
        friendOfHis.say(wire::JoinNamed{joined ? joined->room : ""});
        return friendOfHis.hear<wire::Joined>().has_value();
    };
    EXPECT_TRUE(comeTogether("7"));
    for (Visitor* player : {&leader, &friendOfHis}) player->say(wire::LeaveRoom{});

    int number = 10'000'003;  // a room has one place left
    for (Visitor& stranger : strangers) {
        stranger.greet({.userID = std::to_string(number++)});
        stranger.say(wire::JoinAny{.party = {}, .newRoom = "8"});
        ASSERT_TRUE(stranger.hear<wire::Joined>());
    }
    // The pair needs two places: if the leader were put into the last one of the strangers' room,
    // the friend could not follow by name. So he must be given a room with space for both.
    EXPECT_TRUE(comeTogether("9"));
}

TEST(Service, AClosedRoomOpensAgainUnlessMostPlayInIt) {
    MemoryHost host;
    std::vector<std::unique_ptr<Visitor>> players;
    for (int number = 1; number <= 4; ++number)
        players.emplace_back(new Visitor{host})->enter(std::to_string(10'000'000 + number));
    const auto make = [&](int number) {
        players[static_cast<size_t>(number) - 1]->say(wire::MakeObject{.view = 1000 * number, .path = "", .data = {}});
    };
    // False means either that the rules now say closed or that no news of them came; both fit a
    // room that stays shut.
    const auto isOpenAfter = [&](double seconds) {
        host.pass(seconds);
        const auto news = players[0]->hear<wire::NewRules>();
        return news && news->rules.isOpen;
    };
    // One of four has made an object, and that closes the room once the last call is over. 60 s
    // later it opens again. When 2 and 3 have made theirs it is three of four, and the room stays
    // closed for the 100 s that are watched.
    make(4);
    EXPECT_FALSE(isOpenAfter(wire::lastCall + 1));
    EXPECT_TRUE(isOpenAfter(60)) << "one alone could keep the others locked up";
    for (const int number : {2, 3}) make(number);
    EXPECT_FALSE(isOpenAfter(wire::lastCall + 1));
    EXPECT_FALSE(isOpenAfter(100)) << "a match has begun";
}

TEST(Service, WhoLeavesARoomFindsAnotherAndIsAloneOnlyIfHeInsists) {
    MemoryHost host;
    Visitor idler{host}, player{host}, newcomer{host};
    idler.enter("10000001", "7");
    player.greet({.userID = "10000002"});
    const auto join = [&](const char* newRoom) {
        player.say(wire::JoinAny{.party = {}, .newRoom = newRoom});
        return player.hear<wire::Joined>()->room;
    };
    EXPECT_EQ(join("8"), "7");
    player.say(wire::LeaveRoom{});
    EXPECT_EQ(join("8"), "7") << "they would wait for each other";
    player.say(wire::LeaveRoom{});
    // Twice he was put with the idler; the third time he gets the room of his own that he named.
    // On the next search he is led to 7 again, so having insisted does not last.
    EXPECT_EQ(join("8"), "8") << "whoever roots a room could hold him there";
    player.say(wire::LeaveRoom{});
    EXPECT_EQ(join("9"), "7") << "he has looked around";
    newcomer.enter("10000003", "9");
    player.say(wire::LeaveRoom{});
    EXPECT_EQ(join("8"), "9");
}

TEST(Service, MostOfTheOthersReplaceAMasterIfTheyAreTiredOfHimTogether) {
    MemoryHost host;
    Visitor master{host}, others[]{{host}, {host}, {host}};
    master.enter("10000001");
    for (int i = 0; i < 3; ++i) others[i].enter(std::to_string(10'000'002 + i));
    const auto isReplacedBy = [&](int tired) {
        // The proposed master is number 2, others[0], who does not ask himself. One of the three
        // is not enough; 10 s later that wish has lapsed, so others[2] alone fails too, and when
        // others[1] asks again they are two of three.
        others[tired].say(wire::MakeMaster{2});
        return master.hear<wire::NewMaster>().has_value();
    };
    EXPECT_FALSE(isReplacedBy(1));
    host.pass(10);
    EXPECT_FALSE(isReplacedBy(2)) << "the first has seen him begin since";
    EXPECT_TRUE(isReplacedBy(1));
}

TEST(Service, EndsTheLineOfWhoSendsNonsenseOrFloods) {
    MemoryHost host;
    Visitor silent{host}, babbler{host}, flooder{host}, player{host};
    flooder.enter("10000002");
    player.enter("10000003");
    // Five seconds pass in the loop. The flooder sends 20 calls of 450 letters every 0.05 s, about
    // 180'000 bytes a second, while the player makes one short call in the same time and must keep
    // his line. The silent one has not greeted by the end, which is reason enough to end his.
    for (int i = 0; i < 100; ++i) {
        babbler.line->send(Bytes{200, 1, 2, 3}, wire::Delivery::ordered);
        for (int j = 0; j < 20; ++j) flooder.say(wire::Call{.operation = std::string(450, 'x'), .arguments = {}});
        player.say(wire::Call{.view = 1, .operation = "x", .arguments = {}});
        host.pass(0.05);
    }
    for (Visitor* visitor : {&silent, &babbler, &flooder}) {
        visitor->hear<wire::Time>();
        EXPECT_EQ(visitor->line->state(), platform::Line::State::ended);
    }
    player.hear<wire::Time>();
    EXPECT_EQ(player.line->state(), platform::Line::State::open);
    EXPECT_EQ(host.service.guestCount(), 1u);
}

/// What the service says in answer is paid for by who has asked.
TEST(Service, SaysNoMoreThanAFewAskersMayHear) {
    MemoryHost host;
    const auto visit = [&](int number) {
        auto visitor = std::make_unique<Visitor>(Visitor{host});
        visitor->greet({.door = wire::Door::chat, .userID = std::to_string(number)});
        EXPECT_TRUE(visitor->hear<wire::Welcome>());
        return visitor;
    };
    const auto known = visit(10'000'001), watcher = visit(10'000'002);
    watcher->say(wire::WatchFriends{std::vector<std::string>(256, "10000001")});
    host.pass(0.1);
    const auto answer = watcher->hear<wire::FriendsSeen>();
    ASSERT_TRUE(answer);
    EXPECT_EQ(answer->friends.size(), 1u) << "he is one friend, however often he is named";

    int reports = 0;
    host.log.printFrom = static_cast<platform::Log::Level>(99);
    host.log.listener = [&](platform::Log::Level level, std::string_view) {
        reports += level == platform::Log::Level::warning;
    };
    known->say(wire::SetStatus{2, false, std::string(90, 'x')});
    std::vector<std::unique_ptr<Visitor>> crowd;
    for (int i = 0; i < 25; ++i) crowd.push_back(visit(20'000'000 + i));
    // Of 256 names one is real, and its status is 90 letters long. 25 visitors ask 50 times, 1250
    // requests, and what is sent in return must stay under 25 * 4 * 64'000 = 6'400'000 bytes.
    std::vector<std::string> friends(256, "10000001");
    for (size_t i = 1; i < friends.size(); ++i) friends[i] = std::to_string(30'000'000 + i);
    const size_t before = host.sentBytes;
    for (int i = 0; i < 50; ++i)
        for (const auto& visitor : crowd) visitor->say(wire::WatchFriends{friends});
    host.pass(1);
    EXPECT_LT(host.sentBytes - before, 25 * 4 * 64'000u);
    EXPECT_EQ(host.service.guestCount(), 2u);
    // They can't begin again at once, but others can.
    Visitor again{host};
    again.hear<wire::Time>();
    EXPECT_EQ(again.line->state(), platform::Line::State::ended);
    // It is the caller who is shut out for a time, so a visitor from another one is welcomed,
    // which visit() itself checks.
    host.caller = 2;
    visit(10'000'003).reset();
    host.pass(60);
    EXPECT_EQ(reports, 1) << "one line of log for all of them";

    // Their leaving has changed nothing for others.
    watcher->heard.clear();
    known->say(wire::SetStatus{6, false, "still here"});
    const auto seen = watcher->hear<wire::FriendsSeen>();
    ASSERT_TRUE(seen);
    EXPECT_EQ(seen->friends.at(0).message, "still here");
}

TEST(Service, KeepsNoNamesUnderWhichNobodyComes) {
    MemoryHost host;
    Visitor watcher{host}, known{host};
    watcher.greet({.door = wire::Door::chat, .userID = "10000001"});
    known.greet({.door = wire::Door::chat, .userID = "10000002"});
    // Eleven lists of 100 new names, 1100 in all, and nobody bears one of them. Each list is
    // answered, and the names must not use up the room that the watcher has for real friends.
    for (int i = 0; i < 11; ++i) {
        std::vector<std::string> names;
        for (int j = 0; j < 100; ++j) names.push_back("friend " + std::to_string(100 * i + j));
        watcher.say(wire::WatchFriends{names});
        EXPECT_TRUE(watcher.hear<wire::FriendsSeen>()) << "they are not there";
        host.pass(1);
    }
    watcher.say(wire::WatchFriends{{"10000002"}});
    EXPECT_TRUE(watcher.hear<wire::FriendsSeen>()) << "he has room for his friends";
}

TEST(Service, LetsNobodyFillARoomWithObjects) {
    MemoryHost host;
    Visitor maker{host}, witness{host};
    ASSERT_EQ(maker.enter("10000001"), 1);
    ASSERT_EQ(witness.enter("10000002"), 2);
    int view = 1000;
    const auto make = [&](int count) {
        for (int i = 0; i < count; ++i) maker.say(wire::MakeObject{.view = view++, .path = "car", .data = {}});
        witness.heard.clear();
        // The notices that come before the time are filed in heard, which is then counted: it
        // shows how many objects really reached the others.
        witness.hear<wire::Time>();
        return std::count_if(witness.heard.begin(), witness.heard.end(),
                             [](const auto& notice) { return std::holds_alternative<wire::ObjectMade>(notice); });
    };
    // Of 100 wishes 10 go through at once, and 20 s later 10 again. Ten more rounds can add 100 at
    // most, so with 120 objects at the latest he gets no more. view also counts the refused ones,
    // so no number is used twice.
    EXPECT_EQ(make(100), 10);
    host.pass(20);
    EXPECT_EQ(make(100), 10) << "who needs another car now and then has it";
    for (int i = 0; i < 10; ++i) host.pass(20), make(10);
    EXPECT_EQ(make(1), 0) << "but not hundreds";
}

TEST(Service, TellsOfEverybodysCarHoweverMuchOthersMove) {
    MemoryHost host;
    std::vector<std::unique_ptr<Visitor>> players;
    for (int number = 1; number <= wire::largestRoom; ++number)
        ASSERT_EQ(players.emplace_back(new Visitor{host})->enter(std::to_string(10'000'000 + number)), number);
    std::vector<wire::SendPoses> poses(players.size());
    for (int object = 0; object < 20; ++object) {
        // Views are the player's number times 1000 plus the object: 1000 to 1019 for the first,
        // 16000 to 16019 for the last. The 2 s between the rounds keep the makers below the limit
        // on new objects.
        for (size_t i = 0; i < players.size(); ++i) {
            const int view = 1000 * (static_cast<int>(i) + 1) + object;
            players[i]->say(wire::MakeObject{.view = view, .path = "car", .data = {}});
            poses[i].poses.push_back({view, Bytes(40)});
        }
        host.pass(2);
    }
    // Each sends 20 poses of 40 bytes at once, 16 * 800 = 12'800 bytes before any overhead. That
    // must reach the first player in notices of fewer than 1300 bytes each, and none of the 320
    // views may be missing, his own among them.
    for (size_t i = 0; i < players.size(); ++i) players[i]->say(poses[i]);
    players[0]->hear<wire::Time>();
    std::set<int> seen;
    for (const wire::Notice& notice : players[0]->heard)
        if (const auto* news = std::get_if<wire::RoomPoses>(&notice)) {
            EXPECT_LT(platform::encode(notice).size(), 1300u) << "a bad line loses long ones";
            for (const wire::Pose& pose : news->poses) seen.insert(pose.view);
        }
    EXPECT_EQ(seen.size(), 320u);
}

/// An arrest is the taking of a car in which somebody sits.
TEST(Service, LetsNobodyTakeAllCars) {
    MemoryHost host;
    Visitor thief{host};
    ASSERT_EQ(thief.enter("10000001"), 1);
    std::vector<std::unique_ptr<Visitor>> drivers;
    for (int number = 2; number <= 4; ++number) {
        Visitor& driver = *drivers.emplace_back(std::make_unique<Visitor>(Visitor{host}));
        ASSERT_EQ(driver.enter(std::to_string(10'000'000 + number)), number);
        driver.say(wire::MakeObject{.view = 1000 * number, .path = "himself", .data = {}});
    }
    int arrests = 0;
    for (int second = 0; second < 60; ++second) {
        for (size_t i = 0; i < drivers.size(); ++i) {
            // Driver 2 makes 2001 in the first round and 2002 in the next; 2000 is himself. Each
            // car is grabbed 0.1 s after it is made, 180 in all, and at most 10 of these attempts
            // may succeed.
            const int view = 1000 * (static_cast<int>(i) + 2) + 1 + second;
            drivers[i]->say(wire::MakeObject{.view = view, .path = "car", .data = {}});
            host.pass(0.1);
            thief.say(wire::TakeObject{view, 0});
            const auto taken = thief.hear<wire::ObjectTaken>();
            arrests += taken && taken->owner == 1;
            if (second == 0 && i == 0) {
                EXPECT_EQ(arrests, 1) << "he need not wait";
            }
        }
        host.pass(0.4);
    }
    EXPECT_LE(arrests, 10) << "in a minute";
}

TEST(Service, LetsAnEagerHunterArrestAgainAndAgain) {
    MemoryHost host;
    Visitor driver{host}, hunter{host};
    ASSERT_EQ(driver.enter("10000001"), 1);
    ASSERT_EQ(hunter.enter("10000002"), 2);
    driver.say(wire::MakeObject{.view = 1000, .path = "himself", .data = {}});
    int view = 1000;
    // Seven arrests with 49 s of pauses, one after just 2 s, and each must succeed: the limit that
    // stops the thief above has to leave room for this.
    for (const double pause : {0, 4, 2, 4, 22, 12, 5}) {  // s, as between the arrests of a robot among eight
        host.pass(pause);
        driver.say(wire::MakeObject{.view = ++view, .path = "car", .data = {}});
        host.pass(0.1);
        hunter.say(wire::TakeObject{view, 0});
        const auto taken = hunter.hear<wire::ObjectTaken>();
        EXPECT_TRUE(taken && taken->owner == 2) << view;
    }
}

TEST(Service, LetsNobodyDoWhatIsNotHis) {
    MemoryHost host;
    Visitor master{host}, thief{host}, witness{host};
    ASSERT_EQ(master.enter("10000001"), 1);
    ASSERT_EQ(thief.enter("10000002"), 2);
    ASSERT_EQ(witness.enter("10000003"), 3);
    master.say(wire::MakeObject{.view = 1000, .path = "himself", .data = {}});
    master.say(wire::MakeObject{.view = 1001, .path = "car", .data = {}});
    master.say(wire::MakeObject{.view = 1002, .isOfRoom = true, .path = "helicopter", .data = {}});
    master.say(wire::MakeObject{.view = 1003, .isOfRoom = true, .mayBeTaken = false, .path = "cup", .data = {}});
    master.say(wire::MakeObject{.view = 1004, .mayBeTaken = false, .path = "car", .data = {}});
    ASSERT_TRUE(witness.hear<wire::ObjectMade>());
    witness.heard.clear();

    // Each wish breaks a rule: an object numbered in the master's thousand, one made for the room
    // by somebody who is not master, the removal or moving of what is not his, and things that are
    // the master's to do. The last three ask for what can't be taken, or with 7 where the wishes
    // that succeed have 0.
    const wire::Request wishes[] = {
        wire::MakeObject{.view = 1005, .path = "in another's name", .data = {}},
        wire::MakeObject{.view = 2001, .isOfRoom = true, .path = "in the room's name", .data = {}},
        wire::RemoveObject{1001},
        wire::RemoveObject{1002},
        wire::SendPoses{{{1001, {1, 2, 3}}}},
        wire::LoadScene{"gameScene"},
        wire::MakeMaster{2},
        wire::ExpectPlayers{{}, {"10000002"}},
        wire::TakeObject{1000, 0},
        wire::TakeObject{1001, 7},
        wire::TakeObject{1003, 0},
    };
    for (const wire::Request& wish : wishes) {
        thief.say(wish);
        witness.hear<wire::Time>();
        EXPECT_TRUE(witness.heard.empty()) << "wish " << wish.index();
    }
    EXPECT_TRUE(thief.hear<wire::ObjectRemoved>()) << "who was master until now has made it in his own game";
    // 1004 is marked as not to be taken just like 1003, but it belongs to a player and not to the
    // room, and there the mark does not help.
    thief.say(wire::TakeObject{1004, 0});
    EXPECT_TRUE(witness.hear<wire::ObjectTaken>()) << "who won't give up his car could not be arrested";
}
