#pragma once

#include "core/game.h"

namespace game {

/// A door of a vehicle: swings open, stands open as long as somebody needs it, and shuts by itself.
class vehicleDoor : public Component {
public:
    /// Opens a door towards an angle in degrees, for some seconds.
    static void open(SceneObject& door, const vec3& towards, float seconds);

    void onFrame() override;
    void onDisable() override;

private:
    vec3 goal_{0};      // degrees
    float shutIn_ = 0;  // s
};

/// Where one gets into a vehicle on one side, and out of it again.
struct Entrance {
    enum class Kind { door, upward, open };

    Ref<SceneObject> vehicle;
    bool isLeft = true;
    Kind kind = Kind::open;
    Ref<SceneObject> place;  ///< where one stands; none: right beside the vehicle
    Ref<SceneObject> door;

    vec3 position() const;
    /// No car, wall or post stands where somebody on foot at this height would open it.
    bool isFree(float height) const;
    void openDoor(float seconds, bool atOnce = false) const;

    static Entrance of(SceneObject& vehicle, bool left);
    /// The left one of equals, and the farther one when only that is free.
    static Entrance nearest(SceneObject& vehicle, const vec3& to);
};

}  // namespace game
