#pragma once

#include "vehicles/gadgets/gadget.h"

namespace game {

/// A shovel in front that throws over whoever drives into it.
class TheFlipper : public gadget {
public:
    void onEnable() override { canFlip_ = true; }
    void onTrigger(Collider& other) override;
    void onFrame() override;

private:
    void enableFlip() { canFlip_ = true; }

    bool canFlip_ = true;
    float swing_ = 0;  // degrees up
};

}  // namespace game
