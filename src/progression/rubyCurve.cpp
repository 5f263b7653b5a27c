/*
 * Converts between rubies and units of the season track, and tells what lies in its slots. A level
 * is always 1000 units long but costs 25 rubies more than the last, so both directions walk up
 * level by level.
 */
#include "progression/rubyCurve.h"

#include <algorithm>

#include "core/keys.h"

namespace game::rubyCurve {

namespace {
constexpr int step = 25;  // rubies
}

// 1500 units are 50 rubies: 25 for the first level, and half of 50 for the second. Fractions are
// dropped per level, and units beyond the last level add nothing.
int targetToRuby(int units) {
    int rubies = 0;
    for (int level = 1; level <= levels && units > 0; ++level, units -= levelUnits)
        rubies += std::min(units, levelUnits) * level * step / levelUnits;
    return rubies;
}

/// Summed up ruby by ruby: where the sum falls a hair short of a level, players have seen it do so ever since.
float setSliderTarget(int rubies) {
    // The last ruby of the current level: 25, then 75, then 150. A ruby brings 40 units in the
    // first level and 20 in the second.
    int level = 1, end = step;
    float units = 0;
    for (int ruby = 1; ruby <= rubies; ++ruby) {
        units += static_cast<float>(slotUnits) / static_cast<float>(5 * level);
        if (ruby >= end) end += step * ++level;
    }
    return units;
}

int reachedSlots(int rubies) {
    // Parts of a unit are dropped first. 13 rubies make 520 units, which is 2.6 slots, so 2 are
    // reached.
    const auto units = static_cast<float>(static_cast<int>(setSliderTarget(rubies)));
    return std::min(slots, static_cast<int>(units / (levels * levelUnits) * slots));
}

int rubiesOfRank(int rank) {
    // Rank 3 takes 25 + 50 + 75 = 150 rubies.
    return step * rank * (rank + 1) / 2;
}

int rewardLevel(int slot) {
    // The last slot of each five is the best. Slot 44 gives 44 / 20 + 2 = 4.
    constexpr int perLevel = 5, extra[perLevel] = {0, 1, 0, 1, 2};
    return std::min(4, slot / 20 + extra[slot % perLevel]);
}

std::vector<UpgradeCards> cardsOf(int rewardLevel) {
    using namespace keys;
    switch (rewardLevel) {
        case 0:
            return {{common, 1}};
        case 1:
            return {{common, 1}, {common, 1}, {rare, 1}};
        case 2:
            return {{common, 2}, {rare, 1}, {epic, 1}};
        default:
            return {{rare, 1}, {epic, 1}, {legendary, 1}};
    }
}

}  // namespace game::rubyCurve
