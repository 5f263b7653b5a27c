#pragma once

#include "services/inputRouter.h"

namespace game {

/// Keys and gamepads at the prize machine: they always find the key that spins, or the next best.
class inputControllerWin : public inputRouter {
public:
    Ref<SceneObject> spinBtn, spinBtnAd, playBtn, garageBtn;  ///< scene values

    void reselectButton();  ///< other keys show now

    void onCreate() override;
    void onStart() override;
    void onFrame() override;
    void onLateFrame() override;

private:
    bool isNewAtKeys_ = false;  // the first key only shows what the next one would use
};

}  // namespace game
