#pragma once

#include "core/game.h"

namespace game {

/// Lets a key be heard going down and coming up. A key that refuses shakes its head. While one is held, no run begins.
class btnSelect : public Component {
public:
    void onBtnSelect();       ///< pressed
    void onBtnSelectError();  ///< pressed in vain
    void onBtnRelease();

    void onCreate() override;
    void onFrame() override;
    void onDisable() override;  ///< a key that vanishes under the finger is never let go

private:
    void holdRun(bool on);

    float shaking_ = 0;  // s left
    bool isHeld_ = false;
};

}  // namespace game
