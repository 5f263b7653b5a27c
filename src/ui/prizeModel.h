#pragma once

#include <string>

#include "core/prize.h"

namespace game {

/// What the player reads beside it.
std::string nameOf(const Engine& engine, const Prize& prize);

/// A model to look at, which only cameras of the layer `present` see. Large or small, it fills a ball of 2 units around
/// its object.
SceneObject* makePrizeModel(Scene& scene, const Prize& prize);

/// Lets what was won come out of its box spinning, and then turn in the light.
class turningPrize : public Component {
public:
    float speed = 4000;    ///< degrees/s
    float restSpeed = 20;  ///< degrees/s in the end
    float calms = 3;       ///< part of the difference that is gone after a second
    float size = 1;        ///< factor to which it grows
    float grows = 10;      ///< part of the difference that is gone after a second

    void onFrame() override;
};

}  // namespace game
