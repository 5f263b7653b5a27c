#pragma once

#include <vector>

#include "core/game.h"

namespace game {

/// Turns a wheel: each second every cart reaches the place that the next one had.
class ferrisWheel : public Component {
public:
    std::vector<Ref<SceneObject>> cartObjects;  ///< scene value: in order round the wheel
    Ref<SceneObject> spokes;                    ///< scene value: the wheel itself, which turns along; may be none

    void onEnable() override;
    void onFrame() override;
    void rotateOne();

private:
    void show(float part);  ///< 0..1: how far the carts are on their way to the next place

    std::vector<vec3> places_;  ///< local, as the carts hung at first
    size_t turn_ = 0;           ///< places that the carts have moved on
    float sinceTurn_ = 0;       ///< s
};

}  // namespace game
