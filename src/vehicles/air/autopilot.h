#pragma once

#include "vehicles/air/pilot.h"

namespace game {

/// An aircraft that flies by itself. Those who derive from it say where to.
class autopilot : public pilot {
public:
    float steerAngle = 5;  ///< scene value: how sharply it turns
    bool flyAway = false;  ///< straight on, until nobody sees it any more

    void setRotSpeedFull();
    void usePedals(bool, bool) override {}  // nobody sits in it
    void steerAlternative(float, bool) override {}

    void onEnable() override;

protected:
    void flyTo(const vec3& place);                     ///< in the physics step
    float distanceTo(const SceneObject& other) const;  ///< on the map
    bool releaseWhenLeft();                            ///< true once the player is far away: it is switched off
    bool isGone() const { return stopTheCar; }         ///< wrecked: it only falls

    static constexpr float fullPull =
        40;  // units to its goal: its engine pulls as hard as a pilot's, farther off harder

    bool brake = false;  // hovers
};

}  // namespace game
