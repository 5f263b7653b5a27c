#pragma once

#include "core/game.h"

namespace game {

/// A wanted role that lies on the ground: a ring, which whoever is police takes by driving or running into it. It
/// widens when nobody comes for it.
class wantedItem : public Component {
public:
    int itemID = 0;  ///< negative, unlike the numbers of players

    void onCreate() override;
    void onFrame() override;

private:
    bool isTouched() const;

    double made_ = 0, asked_ = -100;  // s of game time
    float radius_ = 1;                // units
};

}  // namespace game
