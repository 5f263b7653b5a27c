#pragma once

#include "core/game.h"

namespace game {

/// A barrel of what woke the zombies falls from the sky, onto its mark. It hurts the vehicles of events alone.
class zombieBomb : public Component {
public:
    // --- scene values
    Ref<SceneObject> bomb;        ///< what falls, a child
    Ref<SceneObject> targetMark;  ///< grows on the ground until it is there, a child
    Template bombParticles = nullptr;

    void onFrame() override;

private:
    void explode();

    float speed_ = 0;  // units/s downwards
    float fallen_ = 0;
};

}  // namespace game
