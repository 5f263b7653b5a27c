#include "world/building/fenceTrigger.h"

#include <glm/geometric.hpp>

#include "platform/physics/rigidBody.h"
#include "platform/render/particleSystem.h"

namespace game {

/// The impulse is what the fence gave to the body, which gets most of it back. What the fence left it, it keeps: it may
/// only have grazed this part, or have run into several at once.
void fenceTrigger::onContact(const Contact& contact) {
    const float impulse = glm::length(contact.impulse);
    if (impulse <= breakForce) return;
    auto* body = contact.otherObject.get<platform::RigidBody>();
    if (lightest > 0 && (!body || body->mass() < lightest)) return;
    if (body) body->setVelocity(body->velocity() - contact.impulse / body->mass() * (isCactus ? 0.95f : 0.7f));
    if (auto* splinters = fenceParticles ? fenceParticles->getInChildren<platform::ParticleSystem>() : nullptr) {
        if (isCactus) {
            fenceParticles->setPosition(object().position());
            if (body) splinters->speed = 0.5f * impulse / body->mass();
        }
        splinters->play();
    }
    object().setActive(false);
}

}  // namespace game
