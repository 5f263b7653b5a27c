#pragma once

#include "platform/image/image.h"
#include "platform/physics/collider.h"

namespace game {

/// What the surfaces of the world are made of. Pieces give their colliders one of these.
namespace ground {
extern const platform::PhysicMaterial asphalt, earth, grass, gravel, cobbles, sand;
}

/// How tyres get on with a surface.
struct TireGround {
    const platform::PhysicMaterial* material;
    float grip;             ///< factor of the tyres' friction
    float drag;             ///< units/s² that it slows a rolling car
    bool marks;             ///< black marks of sliding tyres, else dust
    platform::Colour dust;  ///< colour of what the tyres throw up
};

/// The ground under a wheel, by its collider's material; none where it is nothing special.
const TireGround* groundUnder(const platform::PhysicMaterial* material);

/// What is nothing special is hard.
inline bool isHard(const TireGround* ground) {
    return !ground || ground->marks;
}

}  // namespace game
