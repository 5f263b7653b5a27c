/*
 * Measures the time of the two gifts that return by themselves and hands them out as presents.
 * What changes is in the store, under the keys of each gift, so the gifts themselves are constants
 * that the claim can point to for good.
 */
#include "progression/timedGifts.h"

#include <algorithm>

#include "core/deeds.h"
#include "core/timeSince.h"
#include "services/translate.h"
#include "ui/presentReveal.h"

namespace game {

// 100 coins after 1200 minutes, which is 20 hours and not a whole day.
const TimedGift dailyGift{100, 3, 1200, 46, "daily gift", "sysString", "firstFree"};
const TimedGift hourlyGift{50, 1, 60, 48, "hourly gift", "sysStringHour", "firstFreeHour"};

// Never more than the full time, so a long absence can't push the progress past its end.
int TimedGift::minutesPassed(Engine& engine) const {
    const auto passed = std::chrono::duration_cast<std::chrono::minutes>(timeSince(engine, start)).count();
    return static_cast<int>(std::min<long>(passed, minutes));
}

bool TimedGift::isReady(Engine& engine) const {
    return engine.store.getInt(taken) == 0 || minutesPassed(engine) >= minutes;
}

std::string TimedGift::progress(Engine& engine) const {
    const std::string all = clockText(minutes);
    // Both sides show the full time, also for the first gift, whose time needn't have passed.
    if (isReady(engine)) return all + "*" + all;
    const int passed = minutesPassed(engine);
    return (minutes > 60 ? clockText(passed) : std::to_string(passed)) + "* " + all;
}

void TimedGift::restart(Engine& engine) const {
    beginTime(engine, start);
}

void TimedGift::bring(Scene& scene, std::function<void()> after) const {
    Engine& engine = scene.engine();
    auto* present = scene.find<presentReveal>("presentReveal");
    if (!present || !isReady(engine)) return;
    present->bring({.level = level,
                    .title = translatedNow(engine, textID, name),
                    .coins = coins,
                    .claim =
                        [this, &scene] {
                            // The gift may have been taken since the present was brought, so
                            // readiness is asked again.
                            if (!isReady(scene.engine())) return false;
                            // Both steps are needed: without the mark the gift would count as the
                            // first one forever, and without the restart it would be ready again
                            // at once.
                            scene.engine().store.set(taken, 1);
                            restart(scene.engine());
                            tellProgress(scene, sideQuests::cashEarned, coins);
                            return true;
                        },
                    .after = std::move(after)});
}

}  // namespace game
