/*
 * Gives an object a varied pose around the one it was created with, and leaves a copy behind when
 * its place is given up. onCreate stores the local place, scale and yaw, and onEnable starts from
 * these instead of its last result, so offsets do not add up over repeated use. leaveRemains
 * measures from the same stored place, so it has to run while the object still lies where it was
 * knocked to. The copy carries a remains component, which ends it once unseen.
 */
#include "world/building/positionerVeg.h"

#include <glm/geometric.hpp>

#include "platform/physics/collider.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/meshRenderer.h"
#include "world/building/itemDrijver.h"

namespace game {

void positionerVeg::onCreate() {
    reference_ = object().localPosition();
    referenceScale_ = object().localScale();
    referenceYaw_ = platform::anglesOf(object().localRotation()).y;
}

void positionerVeg::onEnable() {
    platform::Random& random = engine().tileRandom;
    auto varied = [&](vec3 from, const Range& x, const Range& y, const Range& z) {
        if (x.can) from.x += random.range(x.min, x.max);
        if (y.can) from.y += random.range(y.min, y.max);
        if (z.can) from.z += random.range(z.min, z.max);
        return from;
    };
    quat rotation = object().localRotation();
    // Only a thing with a body is set upright at its first yaw; any other keeps the rotation it
    // has.
    if (auto* body = get<platform::RigidBody>()) {  // it may have been knocked over
        body->sleep();
        rotation = platform::yawRotation(referenceYaw_);
    }
    const vec3 place = varied(reference_, x, y, z);
    const vec3 scale = isScaled() ? varied(referenceScale_, scaleX, scaleY, scaleZ) : object().localScale();
    // Replaces the yaw set above instead of adding to it.
    if (canRandomRotate) rotation = platform::yawRotation(90.0f * random.range(0, 4));
    object().setLocal(place, rotation, scale);
}

void positionerVeg::leaveRemains() {
    constexpr float far = 3;  // units
    const auto* look = get<platform::MeshRenderer>();
    if (!look || !look->isSeen() || glm::distance(object().localPosition(), reference_) < far) return;
    SceneObject& left = scene().make("remains");
    left.setTag(object().tag());
    left.setLocalScale(object().localScale());
    copyLook(left);
    copyBody(left);
    left.add<remains>();
}

/// With all that shows of it: a traffic light goes on shining.
void positionerVeg::copyLook(SceneObject& left) {
    for (const auto* shown : object().allInChildren<platform::MeshRenderer>()) {
        // The object's own mesh goes on the root of the copy, which remains::onFrame asks for
        // without a check; meshes of children become parts below it.
        SceneObject& part = &shown->object() == &object() ? left : scene().make("part", &left);
        part.setPose(shown->object().position(), shown->object().rotation());
        auto& copy = part.add<platform::MeshRenderer>();
        copy.mesh = shown->mesh;
        copy.setSharedMaterial(shown->sharedMaterial());
    }
}

/// It may still be in the air, or afloat.
void positionerVeg::copyBody(SceneObject& left) {
    const auto* body = get<platform::RigidBody>();
    const auto* shape = get<platform::Collider>();
    if (!body || !shape) return;
    shape->copyTo(left);
    auto& copy = left.add<platform::RigidBody>(body->mass(), body->drag, body->angularDrag);
    // Without its speeds a thing in mid-air would stop and drop straight down.
    copy.setVelocity(body->velocity());
    copy.setAngularVelocity(body->angularVelocity());
    left.add<itemDrijver>();
}

void remains::onFrame() {
    if (!get<platform::MeshRenderer>()->isSeen()) object().destroy();
}

}  // namespace game
