#include "traffic/setupTrain.h"

#include "core/layers.h"
#include "people/person.h"
#include "platform/audio/audioSource.h"
#include "platform/network/networkView.h"
#include "platform/physics/physics.h"
#include "platform/render/particleSystem.h"
#include "traffic/trainBehaviour.h"

namespace game {

void setupTrain::onEnable() {
    cancelDelayed();
    if (!isLoaded_) load();
    if (!colliderObject_ && colliderTrain) {
        colliderObject_ = scene().make("train");
        colliderObject_->setTag("traffic");  // drivers wait for it
        colliderObject_->setLayer(trainCollider);
        colliderTrain->copyTo(*colliderObject_);
    }
    if (treinHorn) delay(&setupTrain::trainHorn, static_cast<float>(engine().random.range(5, 10)));
}

void setupTrain::onDisable() {
    if (colliderObject_) colliderObject_->destroy();
}

/// Once for good: two places, of which four in five are taken.
void setupTrain::load() {
    isLoaded_ = true;
    if (container.empty()) return;
    for (float z : {-1.9f, 1.9f}) {
        if (engine().random.range(0, 100) > 79) continue;
        SceneObject* freight = scene().spawn(container[engine().random.range(0, static_cast<int>(container.size()))]);
        if (!freight) continue;
        freight->setParent(&object(), false);
        freight->setLocal(vec3(0, 0, z), platform::noRotation);
    }
}

void setupTrain::onLateFrame() {
    if (colliderObject_) colliderObject_->setPose(object().position(), object().rotation());
    const auto* train = object().root().get<trainBehaviour>();
    if (trainSound && train) trainSound->pitch = train->trainSpeed / 40;
}

/// Of the two engines, the one at the head.
bool setupTrain::leads(const trainBehaviour& train) const {
    return treinHorn && glm::dot(object().forward(), train.object().forward()) * static_cast<float>(train.moveDir) > 0;
}

/// People pass through the train itself, so whoever stands before its nose has to be looked for. In a match each game
/// has trains of its own, which hurt nobody else's player.
void setupTrain::onPhysicsStep() {
    constexpr float nose = 3.6f, reach = 1.1f;  // units
    constexpr float slow = 8;                   // units/s: pushes people along, but knocks nobody down
    constexpr float blow = 300;                 // push on a body, for each unit/s
    const auto* train = object().root().get<trainBehaviour>();
    if (!train || !leads(*train) || train->trainSpeed < slow) return;
    const vec3 ahead = object().forward();
    for (const Collider* other :
         engine().physics.overlapSphere(object().position() + ahead * nose + vec3(0, 0.8f, 0), reach,
                                        platform::layerBit(character) | platform::layerBit(peasant))) {
        auto* struck = other->object().get<person>();
        if (!struck || struck->characterDisabled || !platform::isMine(struck->object())) continue;
        struck->impactForce = ahead * train->trainSpeed * blow;
        struck->hitByVehicle();
    }
}

/// Only the leading engine sounds it.
void setupTrain::trainHorn() {
    const auto* train = object().root().get<trainBehaviour>();
    if (train && leads(*train)) {
        if (rook) rook->play();
        if (treinHorn) treinHorn->play();
    }
    delay(&setupTrain::trainHorn, static_cast<float>(engine().random.range(5, 10)));
}

}  // namespace game
