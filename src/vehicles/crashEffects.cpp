/*
 * Answers hard contacts with effects in two steps, sparks first and, for a stronger blow, bits, a
 * hubcap and a shaken view. Each step has its own pause, so a car scraping along a wall doesn't
 * spawn something at every contact. Wrecks and landings come in through fallApart() and thud(),
 * which ignore those pauses.
 */
#include "vehicles/crashEffects.h"

#include <glm/geometric.hpp>

#include "core/run.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/particleSystem.h"
#include "services/cameraScript.h"
#include "services/soundManager.h"
#include "vehicles/rollingHubcap.h"

namespace game {

namespace {

constexpr float scratch = 2500, crash = 7000;          // impulses
constexpr double sparksPause = 0.12, debrisPause = 1;  // s

}  // namespace

void crashEffects::onContact(const Contact& contact) {
    const float impact = glm::length(contact.impulse);
    const double now = engine().clock.now();
    // An impulse of 3000 gives sparks alone, one of 7000 or more the rest too. A crash within the
    // sparks' pause is dropped entirely.
    if (impact < scratch || now < lastSparks_ + sparksPause) return;
    if (!engine().stage.isSeen(contact.point, 1, object().layer())) return;
    // Noted after the check for visibility, so an unseen contact doesn't hold back the sparks of a
    // seen one.
    lastSparks_ = now;
    // Bits land on the ground, so they start from there.
    const vec3 place(contact.point.x, object().position().y, contact.point.z);
    scene().spawn(sparks, place);
    if (impact < crash || now < lastDebris_ + debrisPause) return;
    lastDebris_ = now;
    shedBits(place);
    shedHubcap(place);
    shakePlayersView(3);
}

void crashEffects::thud() {
    if (auto* sounds = find<soundManager>("soundManager"))
        sounds->playImpactAtLocation(object().position(), "hit1", 0.6f);
    shakePlayersView(5);
}

void crashEffects::shakePlayersView(int times) {
    const auto* manager = find<Run>("gameManager");
    // The view shakes for the vehicle that the player controls, not for others that crash nearby.
    auto* camera = manager && manager->controlled() == &object() ? find<cameraScript>("MainCamera") : nullptr;
    if (camera) camera->shakeCam(times);
}

void crashEffects::fallApart() {
    shedBits(object().position());
    for (float side : {-1.0f, 1.0f}) shedHubcap(object().position() + object().right() * side);
}

void crashEffects::shedBits(const vec3& place) {
    if (SceneObject* bits = scene().spawn(debris, place))
        if (SceneObject* plates = bits->findTagged("color"))
            plates->get<platform::ParticleSystem>()->startColour = paint();
}

void crashEffects::shedHubcap(const vec3& place) {
    if (hubcapsLeft_ == 0) return;
    if (SceneObject* cap = scene().spawn(hubcap, place)) {
        // Counted when a hubcap has really appeared; onEnable() gives the vehicle its four back.
        --hubcapsLeft_;
        const vec3 out = place - object().position();
        // Rolls off at an angle to the way out from the vehicle's middle: with that at 90 degrees,
        // it heads for 150 to 240.
        cap->get<rollingHubcap>()->heading = platform::yawOf(out) + engine().random.range(60.0f, 150.0f);
    }
}

// The first part whose tag begins with "color" decides; a model without one sheds light grey bits.
vec4 crashEffects::paint() const {
    for (const auto* renderer : object().allInChildren<platform::MeshRenderer>())
        if (renderer->object().tag().starts_with("color")) return renderer->look().colour;
    return vec4(0.9f, 0.9f, 0.9f, 1);
}

}  // namespace game
