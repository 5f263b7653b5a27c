/*
 * Moves the device clock about and checks the time counted since a named beginning, then the
 * writing of seconds as a clock text, where 605 is 10 minutes and 5 seconds.
 */
#include "core/timeSince.h"

#include <gtest/gtest.h>

#include "platform/engine.h"

using namespace game;
using std::chrono::hours;

TEST(TimeSince, BeginsAnewWhenTheClockWentBack) {
    platform::Engine engine;
    const platform::Moment now = engine.device.now();
    const auto passedAt = [&](hours later) {
        engine.device.setClock(now + later);
        return std::chrono::round<hours>(timeSince(engine, "gift"));
    };
    EXPECT_EQ(passedAt(hours(0)), hours(0)) << "it has never begun";
    EXPECT_EQ(passedAt(hours(5)), hours(5));
    // Nine hours before the old beginning, counting restarts there, so -7 gives two hours.
    // beginTime() then restarts it at -7, and -6 gives one.
    EXPECT_EQ(passedAt(hours(-9)), hours(0));
    EXPECT_EQ(passedAt(hours(-7)), hours(2));
    beginTime(engine, "gift");
    EXPECT_EQ(passedAt(hours(-6)), hours(1));
    for (const auto& [time, text] : {std::pair(605, "10#05"), {59, "0#59"}, {60, "1#00"}})
        EXPECT_EQ(clockText(time), text);
}
