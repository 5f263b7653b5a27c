/*
 * Answers what gadgets ask before they act, and throws things for them. It looks up driver, body
 * and health on the root of the vehicle at each call, and a lacking one means no, or no velocity.
 */
#include "vehicles/gadgets/gadget.h"

#include "core/run.h"
#include "platform/physics/rigidBody.h"
#include "services/sounds.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleController.h"
#include "weapons/launch.h"

namespace game {

bool gadget::mayWork() const {
    return find<Run>("gameManager") && !scene().isMatch && carrier().get<vehicleController>();
}

bool gadget::isRunOver() const {
    const auto* run = find<Run>("gameManager");
    return run && run->isGameOver;
}

bool gadget::isUnderWay() const {
    if (!mayWork()) return false;
    // mayWork has just found it, so it needs no check.
    const auto& driver = *carrier().get<vehicleController>();
    return !driver.stopTheCar && !driver.isParked;
}

bool gadget::helpsPlayer() const {
    const auto* driver = carrier().get<vehicleController>();
    const auto* health = carrier().get<healthManager>();
    return driver && !driver->stopTheCar && health && health->currentMainCar && !health->destroyed;
}

vec3 gadget::carriersVelocity() const {
    const auto* body = carrier().get<platform::RigidBody>();
    return body ? body->velocity() : vec3(0);
}

SceneObject* gadget::throwOut(Template thrown, const vec3& position, const vec3& velocity, std::string_view sound) {
    playSoundAt(scene(), position, sound);
    // The velocity passed in is relative to the carrier: thrown back at 20 from one driving at 20,
    // a thing starts at rest over the street.
    return launch(thrown, carrier(), position, carrier().rotation(), carriersVelocity() + velocity);
}

}  // namespace game
