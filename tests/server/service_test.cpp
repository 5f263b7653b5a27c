#include "server/service.h"

#include <gtest/gtest.h>

#include "server/memoryHost.h"

using namespace server;
using platform::Bytes;
using platform::Identity;

namespace {

/// Somebody who speaks the service's language, and may lie.
struct Visitor {
    MemoryHost& host;
    std::unique_ptr<platform::Line> line = host.dial({});
    std::vector<wire::Notice> heard{};

    void say(const wire::Request& request) { line->send(platform::encode(request), wire::Delivery::ordered); }
    /// The latest notice of a kind; none when there was none since the last question.
    template <class Notice>
    std::optional<Notice> hear() {
        host.pass(0.1);
        while (const auto message = line->receive()) heard.push_back(*platform::decode<wire::Notice>(message->bytes));
        std::optional<Notice> latest;
        for (const wire::Notice& notice : heard)
            if (const auto* wanted = std::get_if<Notice>(&notice)) latest = *wanted;
        std::erase_if(heard, [](const wire::Notice& notice) { return std::holds_alternative<Notice>(notice); });
        return latest;
    }
    void greet(wire::Hello hello, const Identity& identity = Identity()) {
        hello.key = identity.key();
        hello.signature = identity.sign(wire::toSign(hear<wire::Challenge>()->nonce, hello));
        say(hello);
    }
    /// In a room with others: its number there.
    int enter(const std::string& userID, const std::string& room = "7") {
        greet({.userID = userID});
        say(wire::JoinNamed{room});
        say(wire::CreateRoom{.room = room, .party = {}});
        return hear<wire::Joined>()->me;
    }
};

}  // namespace

TEST(Service, LetsInWhoProvesHisNumber) {
    MemoryHost host;
    const Identity ann, bob;
    struct Case {
        const char* what;
        wire::Hello hello;
        const Identity& signer;
        std::optional<wire::Refusal> refusal;
    };
    const Case cases[] = {
        {"first sight", {.userID = "10000001"}, ann, {}},
        {"again", {.userID = "10000001"}, ann, {}},
        {"somebody else", {.userID = "10000001"}, bob, wire::Refusal::notYours},
        {"a number for once", {.userID = "10000002", .isPassing = true}, ann, {}},
        {"which is free afterwards", {.userID = "10000002"}, bob, {}},
        {"no number", {.userID = "1000000x"}, bob, wire::Refusal::notYours},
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
    Visitor forger{host};
    forger.hear<wire::Challenge>();
    forger.say(wire::Hello{.userID = "10000009"});
    EXPECT_TRUE(forger.hear<wire::Refused>()) << "no signature";
}

TEST(Service, HasEachNumberOnlineOnce) {
    MemoryHost host;
    const Identity ann;
    Visitor first{host};
    first.greet({.userID = "10000001"}, ann);
    ASSERT_TRUE(first.hear<wire::Welcome>());

    Visitor second{host};
    second.greet({.userID = "10000001"}, ann);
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

TEST(Service, EndsTheLineOfWhoSendsNonsenseOrFloods) {
    MemoryHost host;
    Visitor silent{host}, babbler{host}, flooder{host}, player{host};
    flooder.enter("10000002");
    player.enter("10000003");
    for (int i = 0; i < 100; ++i) {
        babbler.line->send(Bytes{200, 1, 2, 3}, wire::Delivery::ordered);
        for (int j = 0; j < 20; ++j) flooder.say(wire::LoadScene{std::string(1000, 'x')});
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

TEST(Service, LetsNobodyDoWhatIsNotHis) {
    MemoryHost host;
    Visitor master{host}, thief{host}, witness{host};
    ASSERT_EQ(master.enter("10000001"), 1);
    ASSERT_EQ(thief.enter("10000002"), 2);
    ASSERT_EQ(witness.enter("10000003"), 3);
    master.say(wire::MakeObject{.view = 1001, .path = "car", .data = {}});
    master.say(wire::MakeObject{.view = 1002, .isOfRoom = true, .path = "helicopter", .data = {}});
    ASSERT_TRUE(witness.hear<wire::ObjectMade>());
    witness.heard.clear();

    const wire::Request wishes[] = {
        wire::MakeObject{.view = 1003, .path = "in another's name", .data = {}},
        wire::MakeObject{.view = 2001, .isOfRoom = true, .path = "in the room's name", .data = {}},
        wire::RemoveObject{1001},
        wire::RemoveObject{1002},
        wire::SendPoses{{{1001, {1, 2, 3}}}},
        wire::LoadScene{"gameScene"},
        wire::MakeMaster{2},
        wire::OpenRoom{false},
        wire::ExpectPlayers{{}, {"10000002"}},
        wire::TakeObject{1001, 7},
    };
    for (const wire::Request& wish : wishes) {
        thief.say(wish);
        witness.hear<wire::Time>();
        EXPECT_TRUE(witness.heard.empty()) << "wish " << wish.index();
    }
}
