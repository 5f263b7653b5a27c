#pragma once

#include <functional>
#include <string>

#include "core/game.h"

namespace game {

/// The gifts that come by themselves, one each day and one each hour, as the store has them.
struct TimedGift {
    int coins;
    int level;                  ///< look of the present
    int minutes;                ///< from one to the next
    int textID;                 ///< entry of its name in the texts
    const char* name;           ///< in English
    const char *start, *taken;  ///< keys: when its time began, and 1 once it was taken for the first time

    int minutesPassed(Engine& engine) const;
    bool isReady(Engine& engine) const;          ///< the very first one is there at once
    std::string progress(Engine& engine) const;  ///< "2#05* 20#00" hours, or "5* 1#00" minutes of one
    void restart(Engine& engine) const;          ///< its time begins anew
    void bring(Scene& scene, std::function<void()> after = {}) const;  ///< as a present; nothing while it isn't ready
};

extern const TimedGift dailyGift, hourlyGift;

}  // namespace game
