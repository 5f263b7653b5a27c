/*
 * Decides when a falling crate breaks: on contact or when found low enough, after sinking below
 * the world, or in water. All these ways end in breakUp, which hands the spot to pickupManager for
 * the power-up.
 */
#include "progression/pickups/kratjeCollission.h"

#include "progression/pickupManager.h"
#include "services/sounds.h"

namespace game {

namespace {
constexpr float withinReach = 2;  // units: higher up nobody gets at it
}

void kratjeCollission::onEnable() {
    canMove_ = false;
    delay(&kratjeCollission::enableMove, 3);
}

void kratjeCollission::onFrame() {
    const vec3 place = object().position();
    if (place.y < -2) return breakUp("");
    if (!canMove_) return;
    if (place.y < withinReach) return breakUp("crackWood");  // it has slid down somewhere, without a bump
    // Contacts higher up, as on a roof, don't break it, so after three seconds it is pushed
    // sideways until it gets below withinReach.
    const float way = 3.5f * engine().clock.frameTime();
    object().setPosition(place + vec3(way, 0, -way));
}

void kratjeCollission::onContact(const Contact&) {
    if (object().position().y < withinReach) breakUp("crackWood");
}

void kratjeCollission::breakUp(std::string_view sound) {
    const vec3 place = object().position();
    if (!sound.empty()) playSoundAt(object(), sound);
    if (SceneObject* splinters = scene().spawn(particlesKratje, place)) splinters->destroyAfter(2);
    object().destroy();
    if (auto* pickups = find<pickupManager>("pickupManager")) pickups->instantiateItem(place);
}

}  // namespace game
