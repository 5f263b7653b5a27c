#pragma once

#include "core/game.h"

namespace game {

/// The army base lets its own people out: before a vehicle of an event, such as the tank, a wing of its gate opens.
class armyBaseDoorTrigger : public Component {
public:
    Ref<SceneObject> scharnier;  ///< scene value: the wing's hinge
    bool isOpen = false;

    void onEnable() override;
    void onTrigger(Collider& other) override;

private:
    Routine openDoor();
};

}  // namespace game
