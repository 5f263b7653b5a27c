/*
 * Flies the care helicopter through one delivery, from being switched on to switching itself off.
 * The physics step steers, towards the player or, once flyAway is set, straight ahead; the frame
 * moves the hatch, checks whether the flight is over and starts the drop when the player is near.
 * The drop is a routine that runs across frames and speaks to the other two through heliStopped_,
 * isHatchOpen_, brake and flyAway.
 */
#include "progression/pickups/careHeliBehaviour.h"

#include <algorithm>

#include "core/run.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/meshRenderer.h"
#include "progression/pickupManager.h"
#include "ui/pijlScriptItem.h"

namespace game {

void careHeliBehaviour::onEnable() {
    autopilot::onEnable();
    heliStopped_ = isHatchOpen_ = false;
    lerpToValue_ = 0;
    activateTimer_ = engine().clock.now();
}

SceneObject* careHeliBehaviour::target() const {
    return manager() ? manager()->controlled() : nullptr;
}

void careHeliBehaviour::onPhysicsStep() {
    const SceneObject* player = target();
    if (flyAway)
        flyTo(object().position() + object().forward() * fullPull);
    else if (player)
        flyTo(player->position());
}

void careHeliBehaviour::onFrame() {
    moveHatch();
    const SceneObject* player = target();
    if (!player) return;
    if (isOver(*player)) {
        object().setActive(false);
        if (auto* pickups = find<pickupManager>("pickupManager")) pickups->disableArrow();
        return;
    }
    constexpr float reach = 10;  // units
    // heliStopped_ bars a second drop while the routine runs, and flyAway bars it afterwards.
    if (!heliStopped_ && !flyAway && distanceTo(*player) < reach) run(instantiateCarePackage());
}

/// Far away, or out of sight with nothing left to be picked up.
bool careHeliBehaviour::isOver(const SceneObject& player) const {
    constexpr float patience = 10, near = 30, farthest = 150;  // s, units, units
    const bool isDone =
        engine().clock.now() - activateTimer_ > patience && !(arrowPickupItem && arrowPickupItem->droppedItem);
    const auto* body = object().getInChildren<platform::MeshRenderer>();
    // After 10 seconds, with nothing dropped left to fetch and the body unseen, 30 units are
    // enough; in any other case it takes 150.
    return distanceTo(player) > (isDone && !(body && body->isSeen()) ? near : farthest);
}

Routine careHeliBehaviour::instantiateCarePackage() {
    heliStopped_ = brake = isHatchOpen_ = true;
    co_await seconds(1);
    throwCrate();
    co_await seconds(0.5f);
    isHatchOpen_ = false;
    co_await seconds(0.6f);
    heliStopped_ = brake = false;
    flyAway = true;
}

void careHeliBehaviour::throwCrate() {
    SceneObject* crate =
        scene().spawn(kratjePrefab, kratjeTransformTarget->position(), kratjeTransformTarget->rotation());
    if (!crate) return;
    auto* load = crate->get<platform::RigidBody>();
    load->addForce(crate->forward() * -500000.0f);
    load->addLocalTorque({10000, 0, 0});
    // The arrow leads to the crate until instantiateItem points it at the power-up.
    if (arrowPickupItem) arrowPickupItem->droppedItem = crate;
}

void careHeliBehaviour::moveHatch() {
    constexpr float wide = 130;  // degrees
    // A share of the remaining way per frame, capped at 1 so that a long frame can't overshoot. At
    // 0.02 s it is a tenth: from 0 the hatch goes to 13 degrees, then to 24.7.
    const float part = std::min(5 * engine().clock.frameTime(), 1.0f);
    lerpToValue_ = platform::lerp(lerpToValue_, isHatchOpen_ ? wide : 0, part);
    if (luikPivot) luikPivot->setLocalRotation(platform::rotationOf(lerpToValue_, 0));
}

}  // namespace game
