#pragma once

#include "core/game.h"

namespace game {

/// A fence, hedge or cactus that breaks when something runs into it, and hardly slows it down.
class fenceTrigger : public Component {
public:
    Ref<SceneObject> fenceParticles;  ///< splinters, with their particle system; they outlive the piece
    float breakForce = 10;            ///< impulse above which it breaks
    float lightest = 0;               ///< mass of a body that can break it
    bool isCactus = false;            ///< softer, and its juice flies as fast as it was hit

    void onContact(const Contact& contact) override;
};

}  // namespace game
