#include "vehicles/air/heliShootTargetter.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/match.h"
#include "core/onlinePart.h"
#include "core/run.h"
#include "platform/network/networkView.h"
#include "services/sounds.h"
#include "vehicles/air/helicopterHandler.h"
#include "vehicles/air/targetMarkTrigger.h"
#include "weapons/apacheRocket.h"
#include "weapons/launch.h"

namespace game {

namespace {

constexpr float ahead = 10, lostBeyond = 20;  // units

float distanceOnMap(const vec3& a, const vec3& b) {
    return glm::length(vec2(a.x - b.x, a.z - b.z));
}

}  // namespace

void heliShootTargetter::onEnable() {
    showMarks(nullptr);
    targetMark->object().setActive(false);
}

bool heliShootTargetter::isMounted() const {
    const auto* run = find<Run>("gameManager");
    return run && run->controlled() == &object();
}

bool heliShootTargetter::isInAir() const {
    return get<helicopterHandler>()->inAir;
}

bool heliShootTargetter::canShoot() const {
    return isInAir() && hasAmmo(engine().clock);
}

// --- aiming

void heliShootTargetter::onLateFrame() {
    const bool isFlown = isMounted();
    if (isFlown && !wasMounted_) zeroAmmo(engine().clock);  // whoever has just sat down is not armed yet
    wasMounted_ = isFlown;
    const bool isAiming = isFlown && isInAir();
    targetMark->object().setActive(isAiming);
    if (!isAiming) return showMarks(nullptr);

    const vec3 mark = targetMark->object().position();
    if (targetMark->currentTarget && (!targetMark->currentTarget->isActive() ||
                                      distanceOnMap(mark, targetMark->currentTarget->position()) > lostBeyond))
        targetMark->currentTarget = nullptr;
    const SceneObject* locked = targetMark->currentTarget;
    showMarks(locked);
    if (locked) return;
    const vec3 nose = object().forward(), place = object().position();
    const vec3 goal(place.x + ahead * nose.x, 0.6f, place.z + ahead * nose.z);
    const float part = std::min(6 * engine().clock.frameTime(), 1.0f);
    targetMark->object().setPose(platform::lerp(mark, goal, part), platform::noRotation);
}

/// The lock marker pulses, so that it is seen on any roof.
void heliShootTargetter::showMarks(const SceneObject* locked) {
    targetMark->show(!locked);
    if (locked && !targetMarkLocked->isActive()) playSound(scene(), "lockSound");
    targetMarkLocked->setActive(locked);
    if (!locked) return;
    const float pulse = 1 + 0.25f * std::sin(static_cast<float>(engine().clock.now()) * 15);
    targetMarkLocked->setPose(locked->position() + vec3(0, 0.3f, 0), platform::noRotation);
    targetMarkLocked->setLocalScale(vec3(pulse));
}

// --- shooting

void heliShootTargetter::shoot() {
    if (!canShoot()) return;
    if (scene().isMatch) return tellMatch();
    SceneObject& target = targetMark->currentTarget ? *targetMarkLocked : targetMark->object();
    run(shootRockets(target));
    zeroAmmo(engine().clock);
}

Routine heliShootTargetter::shootRockets(Ref<SceneObject> target) {
    for (size_t i = 0; i < apacheRocketLocation.size(); ++i) {
        co_await seconds(0.2f);
        if (target) shootRocket(i, *target);
    }
}

void heliShootTargetter::shootRocket(size_t rocketNr, SceneObject& target) {
    launch(apacheRocket, object(), apacheRocketLocation[rocketNr]->position(), object().rotation(),
           speedAlongNose(object()), [&](SceneObject& fired) {
               auto& rocket = *fired.get<game::apacheRocket>();
               rocket.target = target;
               rocket.continueFast = true;  // or it would fall behind the helicopter
           });
    playSoundAt(object(), "rocketLaunch");
}

// --- online

/// All games fire it, this one too.
void heliShootTargetter::tellMatch() {
    auto* match = onlinePart<Match>(scene());
    const auto* view = get<platform::NetworkView>();
    if (match && view) match->shootHeli(view->id, targetNetworkObject());
}

SceneObject* heliShootTargetter::targetNetworkObject() {
    if (targetMark->currentTarget) return targetMark->currentTarget;
    SceneObject& place = scene().make("target");
    place.setPosition(targetMark->object().position());
    place.destroyAfter(5);
    return &place;
}

void heliShootTargetter::shootOverNetwork(SceneObject* targetObject) {
    if (!targetObject) return;
    run(shootRockets(targetObject));
    if (platform::isMine(object())) zeroAmmo(engine().clock);
}

}  // namespace game
