#include "progression/pickups/pickupItemTrigger.h"

#include <glm/geometric.hpp>

#include "platform/physics/physics.h"
#include "progression/pickupManager.h"
#include "run/gameManager.h"
#include "services/sounds.h"

namespace game {

namespace {
constexpr vec3 leap(0, 10, 0);  // units/s
}

void pickupItemTrigger::onCreate() {
    gameManager_ = find<game::gameManager>("gameManager");
    bounce();
}

void pickupItemTrigger::bounce() {
    if (auto* body = object().root().get<platform::RigidBody>()) body->setVelocity(leap);
    delay(&pickupItemTrigger::bounce, engine().random.range(1.0f, 2.0f));
}

void pickupItemTrigger::onPhysicsStep() {
    constexpr float lostBeyond = 50;  // units
    constexpr float pull = 25;        // units/s², beside gravity: down again before the next bounce, never above a car
    constexpr float afloat = -0.8f;   // height, just above the water
    const vec3 place = object().position();
    if (auto* body = object().root().get<platform::RigidBody>()) {
        body->addForce({0, -pull * body->mass(), 0});
        if (place.y < afloat && body->velocity().y < 0) body->setVelocity(leap);  // for whoever comes by boat
    }
    // Left behind, or fallen out of the world.
    const SceneObject* player = gameManager_ ? gameManager_->controlled() : nullptr;
    if (!player || (glm::distance(player->position(), place) < lostBeyond && place.y > -2)) return;
    if (auto* packages = find<pickupManager>("pickupManager")) packages->disableArrow();
    object().root().destroy();
}

void pickupItemTrigger::onTrigger(Collider& other) {
    if (!gameManager_ || !gameManager_->isPlayer(other)) return;
    playSound(scene(), "titleLetter");
    object().root().destroy();
    if (auto* held = find<pickupManager>("pickupManager")) held->addItem(itemID);
}

}  // namespace game
