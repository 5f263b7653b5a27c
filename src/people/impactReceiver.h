#pragma once

#include "core/game.h"

namespace game {

/// Lets a person on foot be pushed: the push moves the character along and fades.
class impactReceiver : public Component {
public:
    float mass = 3;  ///< divides every push

    void addImpact(const vec3& direction, float force);
    void onFrame() override;

private:
    vec3 impact_{0};  // units/s
};

}  // namespace game
