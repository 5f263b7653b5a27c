#pragma once

#include "core/game.h"

namespace game {

/// Keeps the camera of the mini-map 50 units above what the player controls.
class mapCameraFollow : public Component {
public:
    Ref<SceneObject> map;  ///< scene value: the widget that shows what it films

    void onLateFrame() override;

private:
    double nextPicture_ = 0;  // s
};

}  // namespace game
