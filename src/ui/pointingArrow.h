#pragma once

#include "core/game.h"

namespace platform {
class Camera;
}

namespace game {

/// An arrow that hovers above the player and points at something, halfway there or as far out as the picture has room.
class pointingArrow : public Component {
public:
    Ref<SceneObject> pijlObj;          ///< scene value: what one sees of it, a child
    Ref<platform::Camera> mainCamera;  ///< scene value: its size tells how much room there is

protected:
    struct Manner {
        float height = 2;        ///< units above the player
        float reach = 1 / 1.4f;  ///< of half the picture's height
        float size = 1;
    };

    /// Points from one to the other; it is hidden where it would be in the way of what it shows. Returns how far the
    /// player is from it.
    float pointAt(const vec3& player, const vec3& target, const Manner& manner);
    void hide();

    static constexpr float arrived = 5;  // units

private:
    float distanceExtra_ = 0;  // units from the player to the visible arrow
};

}  // namespace game
