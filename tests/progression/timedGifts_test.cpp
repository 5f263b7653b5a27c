/*
 * Moves the clock forwards and back around a gift that comes every 20 hours, and checks that a
 * wrong clock brings no second gift and no longer wait.
 */
#include "progression/timedGifts.h"

#include <gtest/gtest.h>

#include "platform/device/moment.h"
#include "platform/engine.h"

namespace {

using namespace std::chrono_literals;

TEST(TimedGifts, AWrongClockHarmsNothing) {
    platform::Engine engine;
    const auto& gift = game::dailyGift;
    const auto begin = engine.device.now();
    const auto at = [&](auto later) { engine.device.setClock(begin + later); };
    at(0s);
    EXPECT_TRUE(gift.isReady(engine)) << "the first one waits from the start";
    const auto take = [&] {
        engine.store.set(gift.taken, 1);
        gift.restart(engine);
    };
    take();
    at(19h + 5min);
    EXPECT_FALSE(gift.isReady(engine));
    EXPECT_EQ(gift.progress(engine), "19#05* 20#00");
    at(20h);
    EXPECT_TRUE(gift.isReady(engine));

    at(24h * 3650);  // ten years ahead: one gift, no more
    EXPECT_TRUE(gift.isReady(engine));
    take();
    EXPECT_FALSE(gift.isReady(engine));
    // The stored start now lies in the future. This look begins the wait anew, so the gift is
    // ready at 21h + 20h.
    at(21h);  // and back: the usual time, no longer
    EXPECT_FALSE(gift.isReady(engine));
    at(21h + 20h);
    EXPECT_TRUE(gift.isReady(engine));

    // An unreadable start is treated alike: the look at 41h begins the wait, which ends at 61h.
    engine.store.set(gift.start, "nonsense");
    EXPECT_FALSE(gift.isReady(engine));
    at(21h + 40h);
    EXPECT_TRUE(gift.isReady(engine));
}

}  // namespace
