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
    showMarks(false, nullptr);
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

/// The mark locks whom it touches on the ground too, but shows only in the air.
void heliShootTargetter::onLateFrame() {
    const bool isFlown = isMounted(), isAiming = isFlown && isInAir();
    if (isFlown && !wasMounted_) zeroAmmo(engine().clock);  // whoever has just sat down is not armed yet
    wasMounted_ = isFlown;

    Ref<SceneObject>& locked = targetMark->currentTarget;
    const vec3 mark = targetMark->object().position();
    const auto isLost = [&] { return isAiming && distanceOnMap(mark, locked->position()) > lostBeyond; };
    if (locked && (!locked->isActive() || isLost())) locked = nullptr;
    showMarks(isAiming, locked);
    if (!isAiming || locked) return;
    const vec3 nose = object().forward(), place = object().position();
    const vec3 goal(place.x + ahead * nose.x, 0.6f, place.z + ahead * nose.z);
    const float part = std::min(engine().clock.frameTime(), 1.0f);
    targetMark->object().setPose(platform::lerp(mark, goal, part), platform::noRotation);
}

/// The lock marker pulses, so that it is seen on any roof.
void heliShootTargetter::showMarks(bool isAiming, const SceneObject* locked) {
    targetMark->show(isAiming && !locked);
    const bool isLocked = isAiming && locked;
    if (isLocked && !targetMarkLocked->isActive()) playSound(scene(), "lockSound");
    targetMarkLocked->setActive(isLocked);
    if (!isLocked) return;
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

/// Another game may ask as often as it likes: here the helicopter has to load too. The network may bring two salvos a
/// little closer together than they were fired.
void heliShootTargetter::shootOverNetwork(SceneObject* targetObject) {
    constexpr float enough = 0.9f;
    if (!targetObject || loaded(engine().clock) < enough) return;
    run(shootRockets(targetObject));
    zeroAmmo(engine().clock);
}

}  // namespace game
