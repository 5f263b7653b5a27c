#include "vehicles/gadgets/slick.h"

#include <algorithm>

#include "services/sounds.h"
#include "vehicles/vehicleController.h"

namespace game {

void slick::onFrame() {
    const float more = grows * engine().clock.frameTime();
    object().setLocalScale(object().localScale() + vec3(more, 0, more));
}

void slick::onTrigger(Collider& other) {
    if (auto* driver = other.bodyObject().get<vehicleController>()) driver->makeSlip();
}

void slickDrop::onStart() {
    shot::onStart();
    object().destroyAfter(lasts);
}

/// On a roof it would be of no use: it runs down to the street.
void slickDrop::onContact(const Contact&) {
    if (std::exchange(hasCollided_, true)) return;
    constexpr float street = 0.12f;  // units
    vec3 place = object().position();
    place.y = std::min(place.y, street);
    scene().spawn(patch, place);
    if (!sound.empty()) playSoundAt(scene(), place, sound);
    vanish();
}

}  // namespace game
