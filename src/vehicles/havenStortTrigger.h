#pragma once

#include "core/game.h"

namespace game {

/// A heap of sand or coal that one can drive through. One in ten hides coins.
class havenStortTrigger : public Component {
public:
    bool hasCash = false;               ///< pays once
    Template particlePrefab = nullptr;  ///< scene value: what flies about a vehicle in it

    void onEnable() override { hasCash = engine().random.range(0, 100) < 10; }
    void onTrigger(Collider& other) override;
    void onTriggerExit(Collider& other) override;
};

}  // namespace game
