#pragma once

#include "core/game.h"

namespace game {

/// What lies on the map of the pause: the missions, the player and the pointer that the player sets.
class mapObjectManager : public Component {
public:
    bool stopMap = false;  ///< stands still while an online match is left

    /// Marks a mission at a cell. In the city 1 zombies, 2 army base, 3 airport, 4 clown, 5 bank; outside 1 race, 2
    /// fires.
    void addQuestionMark(int i, int j, int missionID, bool notInCity);
    void setPointer(const vec2& touchPosition);  ///< pixels
    void resetLijnBegin();
};

}  // namespace game
