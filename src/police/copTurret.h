#pragma once

#include "core/game.h"

namespace game {

/// The turret of a tank that hunts the player: turns to him slowly, so that a quick driver gets out of its line, and
/// fires when he is near and in front of it. On its pivot, with the cannon below.
class copTurret : public Component {
public:
    void onEnable() override;
    void onFrame() override;

private:
    bool isInFront(const vec3& target) const;
    void shootCanon();

    double shootTime_ = 0;  // s of game time: the last shot
};

}  // namespace game
