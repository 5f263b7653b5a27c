#include "vehicles/vehicleEnterWaterBehaviour.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/run.h"
#include "core/runScreen.h"
#include "platform/network/networkView.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/particleSystem.h"
#include "services/translate.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleController.h"

namespace game {

namespace {

constexpr float fullAt = 0.5f;  // units: the `floatLevel` of a vehicle that is full of water

}  // namespace

void vehicleEnterWaterBehaviour::onCreate() {
    body = get<platform::RigidBody>();
    if (!body) return;
    savedDrag = body->drag;
    savedAngDrag = body->angularDrag;
}

void vehicleEnterWaterBehaviour::onEnable() {
    restoreDrag();
}

void vehicleEnterWaterBehaviour::onDisable() {
    cancelDelayed();
    for (auto& particles : {waterParticles, waterParticlesBubbles})
        if (particles) particles->object().setActive(false);
}

void vehicleEnterWaterBehaviour::restoreDrag() {
    isInWater = drowned = false;
    if (!body) return;
    body->drag = savedDrag;
    body->angularDrag = savedAngDrag;
}

bool vehicleEnterWaterBehaviour::isWaitingInMenu() const {
    const auto* manager = find<Run>("gameManager");
    return startVehicle && manager && !manager->isGameStarted;
}

void vehicleEnterWaterBehaviour::enteredWater() {
    if (isInWater || isWaitingInMenu() || !body) return;
    isInWater = true;
    drowned = false;
    floatLevel = 1.2f;
    body->angularDrag = 20;
    body->drag = 6;
    waterParticles = waterParticles ? waterParticles : effect(splash);
    if (waterParticles) waterParticles->object().setActive(true);

    auto* health = get<healthManager>();
    if (!health) return;
    health->disableEntering = true;
    if (platform::isShared(object())) {
        health->disableInstap();
        delay(&vehicleEnterWaterBehaviour::royaleDestroy, 5);
    }
    auto* manager = find<Run>("gameManager");
    auto* gui = find<RunScreen>("mainGui");
    if (!health->currentMainCar) {
        if (auto* driver = get<vehicleController>()) driver->wreck();
    } else if (gui && gui->classicMode && manager)
        manager->gameOver(translatedNow(engine(), 71, "soaked"));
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
    floatLevel -= engine().clock.frameTime() / sinkingTime;
    if (floatLevel < 0) {
        restoreDrag();
        object().setActive(false);
        return;
    }
    if (waterParticles) {
        waterParticles->object().setPosition({place.x, waterLevel + 0.3f, place.z});
        waterParticles->rate = 100 * floatLevel;
    }
    if (floatLevel >= fullAt || drowned) return;
    drowned = true;
    waterParticlesBubbles = waterParticlesBubbles ? waterParticlesBubbles : effect(bubbles);
    if (!waterParticlesBubbles) return;
    waterParticlesBubbles->object().setActive(true);
    waterParticlesBubbles->object().setPosition({place.x, waterLevel + 0.2f, place.z});
}

/// Buoyancy belongs to the physics, or the same car would sink at one frame rate and jump at another.
void vehicleEnterWaterBehaviour::onPhysicsStep() {
    if (!isInWater || !body) return;
    body->drag = std::max(5.0f, 0.25f * glm::length(body->velocity()));
    // Full of water, it goes right under before it is switched off.
    constexpr float divesBy = 6;  // units for each unit of `floatLevel`
    const float level = waterLevel + floatLevel - divesBy * std::max(fullAt - floatLevel, 0.0f);
    for (size_t i = 0; i < std::min(wheels.size(), weightFactor.size()); ++i) {
        if (!wheels[i]) continue;
        const vec3 at = wheels[i]->position();
        const float lift = body->mass() * (at.y - level) * -40 * weightFactor[i];
        body->addForceAt({0, lift, 0}, at);
    }
}

void vehicleEnterWaterBehaviour::putBackOnLand() {
    const float yaw = 90.0f * static_cast<float>(engine().random.range(0, 4));
    object().setPose(object().position() + vec3(0, 1.5f, 0) + platform::yawDirection(yaw) * 8.0f,
                     platform::yawRotation(yaw));
    if (!body) return;
    body->setVelocity(vec3(0));
    body->setAngularVelocity(vec3(0));
}

}  // namespace game
