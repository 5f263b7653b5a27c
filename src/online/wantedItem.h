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
    void onTrigger(Collider& other) override;

private:
    void feelAnew();

    double made_ = 0;        // s of game time
    float scaleFactor_ = 1;  // units that it is wide
};

}  // namespace game
