#pragma once

#include "core/game.h"

namespace game {

class gameManager;

/// A power-up that lies in the street: it bounces until somebody takes it.
class pickupItemTrigger : public Component {
public:
    int itemID = 0;  ///< scene value: its kind

    void onCreate() override;
    void onPhysicsStep() override;
    void onTrigger(Collider& other) override;

private:
    void bounce();

    Ref<game::gameManager> gameManager_;
};

}  // namespace game
