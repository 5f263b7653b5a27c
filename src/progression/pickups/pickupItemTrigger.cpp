#include "progression/pickups/pickupItemTrigger.h"

#include <glm/geometric.hpp>

#include "platform/physics/physics.h"
#include "progression/pickupManager.h"
#include "run/gameManager.h"
#include "services/sounds.h"

namespace game {

void pickupItemTrigger::onCreate() {
    gameManager_ = find<game::gameManager>("gameManager");
    bounce();
}

void pickupItemTrigger::bounce() {
    if (auto* body = object().root().get<platform::RigidBody>()) body->setVelocity({0, 10, 0});
    delay(&pickupItemTrigger::bounce, engine().random.range(1.0f, 2.0f));
}

void pickupItemTrigger::onPhysicsStep() {
    constexpr float lostBeyond = 50;  // units
    constexpr float pull = 25;        // units/s², beside gravity: down again before the next bounce, never above a car
    if (auto* body = object().root().get<platform::RigidBody>()) body->addForce({0, -pull * body->mass(), 0});
    // Left behind, or fallen out of the world.
    const SceneObject* player = gameManager_ ? gameManager_->controlled() : nullptr;
    const vec3 place = object().position();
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
