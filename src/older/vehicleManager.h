#pragma once

#include "core/game.h"

namespace game {

class Grid;

/// A plain vehicle for trying out the map: it moves along the world's axes, and comes in again on the far side when it
/// reaches an edge.
class vehicleManager : public Component {
public:
    float speed = 0;           ///< scene value: units/s
    int gridSize = 0;          ///< cells on a side of the map
    Ref<Grid> levelGenerator;  ///< scene value

    void onCreate() override;
    void onPhysicsStep() override;
    void onTrigger(Collider& other) override;
};

}  // namespace game
