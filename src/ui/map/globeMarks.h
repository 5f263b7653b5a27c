#pragma once

#include "core/game.h"

namespace platform {
class Camera;
}

namespace game {

/// Shows on the globe where the player is, and where he wants to go.
class globeMarks : public Component {
public:
    Ref<SceneObject> player, goal;  ///< scene values: their pictures, beside the globe
    Ref<platform::Camera> camera;   ///< scene value: what looks at the globe

    void onFrame() override;

private:
    void place(SceneObject& mark, const vec3& where) const;
};

}  // namespace game
