#pragma once

#include <vector>

#include "core/prize.h"

/// The season pass in numbers. Rubies move the player along a track of 12 levels with 1000 units each; every level
/// costs 25 rubies more than the one before, and has five slots.
namespace game::rubyCurve {

inline constexpr int levels = 12, levelUnits = 1000, slots = 60, slotUnits = 200;

int targetToRuby(int units);        ///< rubies that so many units are worth
float setSliderTarget(int rubies);  ///< units that so many rubies are worth
int reachedSlots(int rubies);
int rubiesOfRank(int rank);  ///< with which it is reached; each stands at the end of a level

int rewardLevel(int slot);  ///< 0 to 4: the present that lies there

std::vector<UpgradeCards> cardsOf(int rewardLevel);  ///< what a present of the pro track holds

}  // namespace game::rubyCurve
