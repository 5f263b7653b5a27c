#include "people/ragdoll.h"

#include <cmath>
#include <glm/common.hpp>
#include <string_view>

#include "platform/animation/animator.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"

namespace game {

namespace {

constexpr float limbMass = 10;  // kg
constexpr float toppling = 7;   // units/s, for each unit above the hips

/// The limbs of every figure, by the names of its parts. A limb swings about the place where it is fixed.
struct LimbKind {
    std::string_view name, holder;
    float upwards;       // where it points from its joint: 1 or -1
    float swing, twist;  // degrees
};
constexpr LimbKind kinds[] = {
    {"pelvis", "", 1, 0, 0},        {"chest", "pelvis", 1, 20, 25}, {"head", "chest", 1, 25, 40},
    {"armL", "chest", -1, 80, 40},  {"armR", "chest", -1, 80, 40},  {"legL", "pelvis", -1, 70, 20},
    {"legR", "pelvis", -1, 70, 20}, {"shinL", "legL", -1, 25, 5},   {"shinR", "legR", -1, 25, 5},
};

/// The part of a mesh that is body: wide hats, skirts and what is carried bump into nothing.
platform::Bounds bodyOf(const platform::Mesh& mesh) {
    constexpr vec3 reach(0.22f, 0.45f, 0.2f);  // from the joint
    const vec3 min = glm::max(mesh.bounds.min, -reach), max = glm::min(mesh.bounds.max, reach);
    return {min, glm::max(max, min + 0.08f)};
}

/// Where somebody looks who gets up: who lies on his face to where his head lies, who lies on his back to his feet.
float headingOf(const SceneObject& pelvis) {
    const vec3 up = pelvis.up(), forward = pelvis.forward();
    const vec3 ahead = up.y > 0.7f ? forward : forward.y > 0 ? -up : up;
    return std::atan2(ahead.x, ahead.z) * 57.29578f;
}

vec3 groundBelow(const SceneObject& pelvis, const SceneObject& owner) {
    constexpr float reach = 0.8f;  // lower down is no ground that he lies on
    const vec3 place = pelvis.position();
    const auto ground = owner.engine().physics.raycast(place, {0, -1, 0}, reach, platform::seenLayers,
                                                       platform::Triggers::hidden, &owner);
    return ground ? ground.point : place;
}

}  // namespace

void Ragdoll::build(SceneObject& figure) {
    for (const LimbKind& kind : kinds) {
        SceneObject* object = figure.findNamed(kind.name);
        const auto* skin = object ? object->get<platform::MeshRenderer>() : nullptr;
        if (!skin || !skin->mesh) continue;
        const platform::Bounds body = bodyOf(*skin->mesh);
        Limb limb{object, &object->add<platform::RigidBody>(limbMass),
                  &object->add<platform::BoxCollider>(body.size(), body.centre()), nullptr};
        for (const Limb& holder : limbs_)
            if (holder.object->name == kind.holder)
                limb.joint = &object->add<platform::Joint>(*holder.body, vec3(0), vec3(0, kind.upwards, 0), kind.swing,
                                                           kind.twist);
        limbs_.push_back(limb);
    }
    figure_ = figure;
}

void Ragdoll::loosen(SceneObject& figure, const vec3& way, float drag) {
    if (figure_.get() != &figure) limbs_.clear();
    if (limbs_.empty()) build(figure);
    isLoose_ = true;
    const float hips = limbs_[0].object->position().y;
    if (auto* animator = figure.get<platform::Animator>()) animator->switchOn(false);
    for (Limb& limb : limbs_) {
        limb.object->setLayer(figure.layer());
        limb.body->drag = drag;
        limb.body->angularDrag = 5;
        limb.body->switchOn(true);
        limb.shape->switchOn(true);
        if (limb.joint) limb.joint->switchOn(true);
        limb.body->setVelocity(way * (toppling * (limb.object->position().y - hips)));
        limb.body->setAngularVelocity(vec3(0));
    }
}

void Ragdoll::gather(SceneObject& owner) {
    if (!isLoose()) return;
    isLoose_ = false;
    for (Limb& limb : limbs_) {
        if (limb.joint) limb.joint->switchOn(false);
        limb.shape->switchOn(false);
        limb.body->switchOn(false);
    }
    SceneObject& pelvis = *limbs_[0].object;
    const vec3 place = pelvis.position();
    const quat rotation = pelvis.rotation();
    const vec3 ground = groundBelow(pelvis, owner);
    const float heading = headingOf(pelvis);
    owner.setPose(ground, platform::yawRotation(heading));
    pelvis.setPose(place, rotation);
    if (auto* animator = figure_->get<platform::Animator>()) animator->resume(owner.isActive() ? 0.3f : 0);
}

float Ragdoll::height() const {
    return isLoose() ? limbs_[0].object->position().y : 0;
}

void Ragdoll::push(const vec3& force) {
    for (Limb& limb : limbs_) limb.body->addForce(force);
}

void Ragdoll::setTouching(bool touches) {
    for (Limb& limb : limbs_) limb.body->setDetectsCollisions(touches);
}

void Ragdoll::setDrag(float drag, float angularDrag) {
    for (Limb& limb : limbs_) {
        limb.body->drag = drag;
        limb.body->angularDrag = angularDrag;
    }
}

}  // namespace game
