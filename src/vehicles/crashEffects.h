#pragma once

#include "core/game.h"

namespace game {

/// What flies off a vehicle that hits something: sparks, bits in its paint, a hubcap.
class crashEffects : public Component {
public:
    Template sparks, debris, hubcap;  ///< scene values

    void fallApart();  ///< a wreck loses what it still has
    void thud();       ///< it has landed after a leap

    void onEnable() override { hubcapsLeft_ = 4; }
    void onContact(const Contact& contact) override;

private:
    void shakePlayersView(int times);
    void shedBits(const vec3& place);
    void shedHubcap(const vec3& place);
    vec4 paint() const;

    double lastSparks_ = -1, lastDebris_ = -1;  // s of game time
    int hubcapsLeft_ = 4;
};

}  // namespace game
