#include "world/building/fenceTrigger.h"

#include <glm/geometric.hpp>

#include "platform/physics/rigidBody.h"
#include "platform/render/particleSystem.h"

namespace game {

void fenceTrigger::onContact(const Contact& contact) {
    if (glm::length(contact.impulse) <= breakForce) return;
    auto* body = contact.otherObject.get<platform::RigidBody>();
    if (lightest > 0 && (!body || body->mass() < lightest)) return;
    if (body) {
        savedVelocity = contact.impulse;
        pushed_ = contact.otherObject;
        SetVelocity();
    }
    if (auto* splinters = fenceParticles ? fenceParticles->getInChildren<platform::ParticleSystem>() : nullptr) {
        if (isCactus) {
            fenceParticles->setPosition(object().position());
            if (body) splinters->speed = 0.5f * glm::length(savedVelocity) / body->mass();
        }
        splinters->play();
    }
    object().setActive(false);
}

/// The impulse is what the fence gave to the body, which gets most of it back. What the fence left it, it keeps: it may
/// only have grazed this part, or have run into several at once.
void fenceTrigger::SetVelocity() {
    auto* body = pushed_->get<platform::RigidBody>();
    body->setVelocity(body->velocity() - savedVelocity / body->mass() * (isCactus ? 0.95f : 0.7f));
}

}  // namespace game
