/*
 * Checks two seals that each take the other's half in SetUp and then wrap and unwrap messages for
 * one another. The fixture builds and closes a fresh pair for each test, so neither test sees
 * messages of the other. What a seal has already unwrapped decides what it accepts next, so the
 * order of the calls in the second test matters.
 */
#include "platform/network/wire/seal.h"

#include <algorithm>

using namespace platform;
using wire::Delivery;

namespace {

Bytes bytesOf(std::string_view text) {
    return {text.begin(), text.end()};
}

class SealTest : public testing::Test {
protected:
    Seal game{Seal::End::game}, service{Seal::End::service};
    void SetUp() override { ASSERT_TRUE(game.close(service.half()) && service.close(game.half())); }
};

}  // namespace

TEST_F(SealTest, CarriesWhatTheEndsSayAndNobodyElseCanReadIt) {
    const Bytes said = bytesOf("come to room 7");
    // Going from ordered to latest and back shows that one pair may mix both kinds without
    // upsetting its ordered sequence.
    for (const Delivery delivery : {Delivery::ordered, Delivery::latest, Delivery::ordered}) {
        const Bytes sealed = game.wrap(said, delivery);
        EXPECT_EQ(std::search(sealed.begin(), sealed.end(), said.begin(), said.begin() + 4), sealed.end());
        EXPECT_EQ(service.unwrap(sealed), said);
        EXPECT_EQ(game.unwrap(service.wrap(said, delivery)), said);
    }
    EXPECT_EQ(game.line(), service.line());
    EXPECT_FALSE(game.close(service.half())) << "only once";
    EXPECT_FALSE(Seal(Seal::End::game).close(Bytes(32))) << "a key that anybody could guess";
    EXPECT_FALSE(Seal(Seal::End::game).close(Bytes(31, 1)));
}

TEST_F(SealTest, NoticesWhatIsChangedRepeatedOrLeftOut) {
    const Bytes first = game.wrap(bytesOf("1"), Delivery::ordered), second = game.wrap(bytesOf("2"), Delivery::ordered);
    EXPECT_FALSE(service.unwrap(second)) << "the first is missing";
    // One flipped bit in any byte, or a cut to any shorter length from 0 up, must be refused.
    // These refusals must not use up the place of the first message, which is still accepted
    // afterwards.
    for (size_t i = 0; i < first.size(); ++i) {
        Bytes changed = first;
        changed[i] ^= 1;
        EXPECT_FALSE(service.unwrap(changed)) << i;
        EXPECT_FALSE(service.unwrap(std::span(first).first(i))) << i;
    }
    EXPECT_TRUE(service.unwrap(first));
    EXPECT_FALSE(service.unwrap(first)) << "again";
    EXPECT_FALSE(game.unwrap(second)) << "his own words";
    EXPECT_TRUE(service.unwrap(second));

    const Bytes old = game.wrap(bytesOf("here"), Delivery::latest),
                latest = game.wrap(bytesOf("there"), Delivery::latest);
    EXPECT_TRUE(service.unwrap(latest)) << "of these some may be lost";
    EXPECT_FALSE(service.unwrap(old));
}
