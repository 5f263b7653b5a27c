#include "platform/network/wire/message.h"

#include <limits>

#include "platform/random.h"

using namespace platform;

namespace {

enum class Mood : uint8_t { calm, angry, count };

struct Seat {
    std::string name;
    std::map<std::string, Value> properties;
    void fields(auto&& each) { each(name, properties); }
};
struct Everything {
    bool flag = false;
    int number = 0;
    double time = 0;
    Mood mood = Mood::calm;
    vec3 place{0};
    quat turn = noRotation;
    std::array<uint8_t, 4> key{};
    Bytes pose;
    std::vector<Seat> seats;
    Values values;
    void fields(auto&& each) { each(flag, number, time, mood, place, turn, key, pose, seats, values); }
};
struct Nothing {
    void fields(auto&&) {}
};
using Language = std::variant<Nothing, Everything>;

Everything full() {
    return {true,
            -70'000,
            1e9 + 0.25,
            Mood::angry,
            {1, 2, 3},
            {0.5f, 0.5f, -0.5f, 0.5f},
            {1, 2, 3, 4},
            {9, 8, 7},
            {{"Ann", {{"rank", 3}, {"luck", 0.5f}}}, {"", {}}},
            {Value{}, true, -1, 1.5f, 2.5, std::string("hi"), vec3(4, 5, 6), std::vector<int>{1, 1 << 30, -5},
             std::vector<std::string>{"a", "", "b"}}};
}

}  // namespace

TEST(Message, ArrivesAsItWasSent) {
    const Bytes sent = encode<Language>(full());
    const auto arrived = decode<Language>(sent);
    ASSERT_TRUE(arrived);
    EXPECT_EQ(encode<Language>(*arrived), sent);
    const auto& message = std::get<Everything>(*arrived);
    EXPECT_EQ(message.number, -70'000);
    EXPECT_EQ(message.time, 1e9 + 0.25);
    EXPECT_EQ(message.mood, Mood::angry);
    EXPECT_EQ(message.turn, full().turn);
    EXPECT_EQ(message.pose, full().pose);
    EXPECT_EQ(message.seats[0].properties.at("luck"), Value(0.5f));
    EXPECT_EQ(message.values, full().values);
    for (int number : {0, 63, -64, 64, std::numeric_limits<int>::max(), std::numeric_limits<int>::min()}) {
        Everything other;
        other.number = number;
        const auto again = decode<Language>(encode<Language>(other));
        EXPECT_EQ(std::get<Everything>(*again).number, number);
    }
}

TEST(Message, IsRefusedWhenItIsNotWhole) {
    const Bytes sent = encode<Language>(full());
    for (size_t length = 0; length < sent.size(); ++length)
        EXPECT_FALSE(decode<Language>(std::span(sent).first(length))) << length;
    Bytes longer = sent;
    longer.push_back(0);
    EXPECT_FALSE(decode<Language>(longer));
    EXPECT_FALSE(decode<Language>(Bytes{2})) << "no such message";
}

TEST(Message, IsRefusedWhenAValueIsOutOfBounds) {
    struct Case {
        const char* what;
        void (*spoil)(Everything&);
    };
    const Case cases[] = {
        {"a number that is none", [](Everything& m) { m.time = std::numeric_limits<double>::quiet_NaN(); }},
        {"an endless place", [](Everything& m) { m.place.y = std::numeric_limits<float>::infinity(); }},
        {"an unknown word of an enum", [](Everything& m) { m.mood = Mood::count; }},
        {"a text too long", [](Everything& m) { m.seats[0].name.resize(MessageReader::longestBlock + 1); }},
        {"a list too long", [](Everything& m) { m.values.resize(MessageReader::longestList + 1); }},
    };
    for (const Case& c : cases) {
        Everything message = full();
        c.spoil(message);
        EXPECT_FALSE(decode<Language>(encode<Language>(message))) << c.what;
    }
    // A count that promises far more than follows must cost nothing.
    EXPECT_FALSE(decode<Language>(Bytes{1, 1, 0, 0xFF, 0xFF, 0xFF, 0xFF, 0x0F}));
}
