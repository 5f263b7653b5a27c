#pragma once

#include "core/game.h"

namespace game {

/// Blows up what drives or walks onto a mine: vehicles with all around them, people alone. On the mine's root, which
/// goes back to its pool.
class mineTrigger : public Component {
public:
    int damage = 300;                       ///< scene value: at a distance of one unit
    Template explosionParticles = nullptr;  ///< scene value
    bool byOil = false;                     ///< scene value: a drop of the player's oil, which leaves his vehicle alone

    void onTrigger(platform::Collider& other) override;

private:
    void countMine();
    void strike(SceneObject& character);
};

}  // namespace game
