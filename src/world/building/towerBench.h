#pragma once

#include "core/game.h"

namespace game {

/// The seats of a drop tower: they fall, wait, and are drawn up again.
class towerBench : public Component {
public:
    Ref<SceneObject> bench;       ///< scene value
    Ref<SceneObject> lowTarget;   ///< scene value: where it lands
    Ref<SceneObject> highTarget;  ///< scene value: where it lets go
    Ref<SceneObject> currentTarget;
    float waitCounter = 0;  ///< s
    float waitTime = 2;     ///< s at the bottom
    float downSpeed = 7;    ///< units/s

    void onCreate() override { currentTarget = lowTarget; }
    void onEnable() override;
    void onFrame() override;
};

}  // namespace game
