#pragma once

#include <vector>

#include "core/game.h"

namespace platform {
class Joint;
class RigidBody;
}  // namespace platform

namespace game {

/// A body whose limbs hang loose while somebody lies. Whoever stands has no bodies for his limbs, and costs nothing.
class Ragdoll {
public:
    /// The animator lets the limbs go; `figure` is its object. The head falls towards `way`: left to itself, a body
    /// would stand like a statue.
    void loosen(SceneObject& figure, const vec3& way, float drag);
    /// Puts their owner where the body lies, and the animator takes the limbs back from there.
    void gather(SceneObject& owner);
    void push(const vec3& force);    ///< on each limb, over one physics step
    void setTouching(bool touches);  ///< limbs touch things
    void setDrag(float drag, float angularDrag);
    bool isLoose() const { return isLoose_ && figure_; }
    float height() const;  ///< of the hips, in units

private:
    struct Limb {
        SceneObject* object;
        platform::RigidBody* body;
        platform::Collider* shape;
        platform::Joint* joint;  // none for the pelvis, which holds the others
    };
    void build(SceneObject& figure);

    Ref<SceneObject> figure_;
    std::vector<Limb> limbs_;
    bool isLoose_ = false;
};

}  // namespace game
