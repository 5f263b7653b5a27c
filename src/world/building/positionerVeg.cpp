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
    if (auto* body = get<platform::RigidBody>()) {  // it may have been knocked over
        body->sleep();
        rotation = platform::yawRotation(referenceYaw_);
    }
    const vec3 place = varied(reference_, x, y, z);
    const vec3 scale = isScaled() ? varied(referenceScale_, scaleX, scaleY, scaleZ) : object().localScale();
    if (canRandomRotate) rotation = platform::yawRotation(90.0f * random.range(0, 4));
    object().setLocal(place, rotation, scale);
}

void positionerVeg::leaveRemains() {
    constexpr float far = 3;  // units
    const auto* look = get<platform::MeshRenderer>();
    if (!look || !look->isSeen() || glm::distance(object().localPosition(), reference_) < far) return;
    SceneObject& left = scene().make("remains");
    left.setTag(object().tag());
    left.setPose(object().position(), object().rotation());
    left.setLocalScale(object().localScale());
    auto& shown = left.add<platform::MeshRenderer>();
    shown.mesh = look->mesh;
    shown.setSharedMaterial(look->sharedMaterial());
    left.add<remains>();
    const auto* body = get<platform::RigidBody>();
    const auto* shape = get<platform::Collider>();
    if (!body || !shape) return;
    shape->copyTo(left);  // it may still be in the air, or afloat
    auto& rest = left.add<platform::RigidBody>(body->mass(), body->drag, body->angularDrag);
    rest.setVelocity(body->velocity());
    rest.setAngularVelocity(body->angularVelocity());
    left.add<itemDrijver>();
}

void remains::onFrame() {
    if (!get<platform::MeshRenderer>()->isSeen()) object().destroy();
}

}  // namespace game
