/*
 * Keeps a vehicle afloat by pushing at its wheels, lets it sink, and finally switches its object
 * off. enteredWater starts this and settles what happens to the driver; from then on onFrame
 * lowers `floatLevel_`, which onPhysicsStep turns into lift. The drag saved in onCreate is put
 * back in onEnable, so a vehicle that is enabled again starts out dry.
 */
#include "vehicles/vehicleEnterWaterBehaviour.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/run.h"
#include "core/runScreen.h"
#include "platform/network/networkView.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/particleSystem.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleController.h"

namespace game {

namespace {

constexpr float fullAt = 0.5f;  // units: the `floatLevel` of a vehicle that is full of water

}  // namespace

void vehicleEnterWaterBehaviour::onCreate() {
    body_ = get<platform::RigidBody>();
    if (!body_) return;
    savedDrag_ = body_->drag;
    savedAngDrag_ = body_->angularDrag;
}

void vehicleEnterWaterBehaviour::onEnable() {
    restoreDrag();
}

void vehicleEnterWaterBehaviour::onDisable() {
    cancelDelayed();
    for (auto& particles : {waterParticles_, waterParticlesBubbles_})
        if (particles) particles->object().setActive(false);
}

void vehicleEnterWaterBehaviour::restoreDrag() {
    isInWater = drowned_ = false;
    if (!body_) return;
    body_->drag = savedDrag_;
    body_->angularDrag = savedAngDrag_;
}

bool vehicleEnterWaterBehaviour::isWaitingInMenu() const {
    const auto* manager = find<Run>("gameManager");
    return startVehicle && manager && !manager->isGameStarted;
}

void vehicleEnterWaterBehaviour::enteredWater() {
    // A repeated call must not fill up `floatLevel_` again or end the drive twice.
    if (isInWater || isWaitingInMenu() || !body_) return;
    isInWater = true;
    // With a sinkingTime of 5 it reaches `fullAt` after 3.5 s and zero after 6 s.
    floatLevel_ = 1.2f;
    body_->angularDrag = 20;
    waterParticles_ = waterParticles_ ? waterParticles_ : effect(splash);
    if (waterParticles_) waterParticles_->object().setActive(true);

    auto* health = get<healthManager>();
    if (!health) return;
    health->disableEntering = true;
    if (platform::isShared(object())) {
        health->disableInstap();
        // Must come before the object is switched off, since onDisable cancels delayed calls.
        delay(&vehicleEnterWaterBehaviour::royaleDestroy, 5);
    }
    auto* manager = find<Run>("gameManager");
    auto* gui = find<RunScreen>("mainGui");
    // Three outcomes: a car that is not the player's current one is wrecked, classic mode ends the
    // run, and otherwise the player gets out after two seconds.
    if (!health->currentMainCar) {
        if (auto* driver = get<vehicleController>()) driver->wreck();
    } else if (gui && gui->classicMode && manager)
        manager->gameOver(RunEnd::soaked);
    else
        run(stepoutRoutine());
}

Routine vehicleEnterWaterBehaviour::stepoutRoutine() {
    co_await seconds(2);
    stepOut();
}

void vehicleEnterWaterBehaviour::stepOut() {
    const auto* manager = find<Run>("gameManager");
    const auto* health = get<healthManager>();
    auto* gui = find<RunScreen>("mainGui");
    // Checked again after the wait, as the run may have ended or the player may have changed cars
    // meanwhile.
    if (gui && manager && !manager->isGameOver && health && health->currentMainCar) gui->exitVehicle();
}

void vehicleEnterWaterBehaviour::royaleDestroy() {
    if (auto* health = get<healthManager>()) health->enterWaterDesroy();
}

Ref<platform::ParticleSystem> vehicleEnterWaterBehaviour::effect(Template recipe) {
    SceneObject* made = scene().spawn(recipe, object().position());
    return made ? made->get<platform::ParticleSystem>() : nullptr;
}

void vehicleEnterWaterBehaviour::onFrame() {
    if (startVehicle && object().position().y < -1 && isWaitingInMenu()) putBackOnLand();
    if (!isInWater) return;
    const vec3 place = object().position();
    floatLevel_ -= engine().clock.frameTime() / sinkingTime;
    if (floatLevel_ < 0) return object().setActive(false);
    if (waterParticles_) {
        waterParticles_->object().setPosition({place.x, waterLevel + 0.3f, place.z});
        waterParticles_->rate = 100 * floatLevel_;
    }
    // `drowned_` lets the bubbles start only once for each sinking.
    if (floatLevel_ >= fullAt || drowned_) return;
    drowned_ = true;
    waterParticlesBubbles_ = waterParticlesBubbles_ ? waterParticlesBubbles_ : effect(bubbles);
    if (!waterParticlesBubbles_) return;
    waterParticlesBubbles_->object().setActive(true);
    waterParticlesBubbles_->object().setPosition({place.x, waterLevel + 0.2f, place.z});
}

/// Buoyancy belongs to the physics, or the same car would sink at one frame rate and jump at another.
void vehicleEnterWaterBehaviour::onPhysicsStep() {
    if (!isInWater || !body_) return;
    // The drag exceeds 5 only above 20 units/s; at 40 it is 10.
    body_->drag = std::max(5.0f, 0.25f * glm::length(body_->velocity()));
    // Full of water, it goes right under before it is switched off.
    constexpr float divesBy = 6;  // units for each unit of `floatLevel`
    // At a `floatLevel_` of 0.25 and the default waterLevel, the wheels seek -1.2 + 0.25 - 1.5 =
    // -2.45.
    const float level = waterLevel + floatLevel_ - divesBy * std::max(fullAt - floatLevel_, 0.0f);
    for (size_t i = 0; i < std::min(wheels.size(), weightFactor.size()); ++i) {
        if (!wheels[i]) continue;
        const vec3 at = wheels[i]->position();
        // Works like a spring: a wheel below the level is pushed up, one above it is pulled down.
        // Half a unit too deep, with a mass of 1000 and a factor of 0.04, gives 800 upwards.
        const float lift = body_->mass() * (at.y - level) * -40 * weightFactor[i];
        body_->addForceAt({0, lift, 0}, at);
    }
}

void vehicleEnterWaterBehaviour::putBackOnLand() {
    const float yaw = 90.0f * static_cast<float>(engine().random.range(0, 4));
    object().setPose(object().position() + vec3(0, 1.5f, 0) + platform::yawDirection(yaw) * 8.0f,
                     platform::yawRotation(yaw));
    if (!body_) return;
    // Otherwise it would go on falling or tumbling from its new place.
    body_->setVelocity(vec3(0));
    body_->setAngularVelocity(vec3(0));
}

}  // namespace game
