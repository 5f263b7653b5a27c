/*
 * Retunes one car's physics for each role it plays: traffic, getaway car or the player's own. The
 * same car can pass from one role to another, so each setup writes its values over those of the
 * last. When the player takes a car that was not parked, its driver is put on the sidewalk too,
 * once for each time the car is enabled.
 */
#include "traffic/setupTrafficCar.h"

#include <string_view>

#include "platform/physics/rigidBody.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/peasantManager.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleBumber.h"
#include "vehicles/vehicleDoor.h"
#include "vehicles/vehiclePhysics.h"
#include "world/Grid.h"
#include "world/cells.h"

namespace game {

void setupTrafficCar::setupAsTraffic() {
    auto* physics = get<vehiclePhysics>();
    if (!physics) return;
    auto& random = engine().random;
    physics->maxSpeedForward = static_cast<float>(random.range(10, 20));
    physics->maxDriveForce = static_cast<float>(random.range(1500, 2500));
    physics->tireFriction = 1;
    physics->maxDriveSlip = 5;
    physics->steeringAssist = false;
    physics->handlingBias = 0.55f;
    auto* body = get<platform::RigidBody>();
    if (!body) return;
    // Read only once, before any change below, so that a car of 600 is still known as one when its
    // body already weighs 1000.
    if (ownMass_ == 0) ownMass_ = body->mass();
    body->setMass(ownMass_);  // the player may have driven it
    if (ownMass_ == 600) {
        body->setMass(1000);
        physics->maxDriveForce = static_cast<float>(random.range(2000, 3200));
    }
    // Comes after the mass is final: 1000 kg gives 20000.
    physics->maxBrakeForce = 20 * body->mass();  // or heavy ones would slide through red lights
}

void setupTrafficCar::setupAsGetawayCar() {
    auto* physics = get<vehiclePhysics>();
    if (!physics) return;
    physics->maxSpeedForward = 20;
    physics->maxDriveForce = 6000;
    physics->tireFriction = 1.2f;
    // It starts at its top speed along its nose, so it must already face the right way.
    if (auto* body = get<platform::RigidBody>()) body->setVelocity(object().forward() * 20.0f);
}

void setupTrafficCar::setupAsDrivable() {
    struct Tuning {
        std::string_view type;
        float maxSpeed, driveForce, mass, gearDownRpm, gearUpRpm, rpmRatio;
    };
    constexpr Tuning tunings[] = {
        {"vanOrTruck", 20, 18000, 2000, 0, 0, 14},   {"bus", 20, 18000, 2000, 0, 0, 14},
        {"casual", 30, 16000, 1000, 3000, 6000, 14}, {"sport", 35, 21000, 1000, 3000, 6500, 18},
        {"suv", 30, 18000, 1400, 3000, 6000, 18},
    };
    auto* physics = get<vehiclePhysics>();
    auto* bumper = get<vehicleBumber>();
    if (!physics) return;
    // These values hold for a car without a bumper component or of a type that is not in the
    // table.
    physics->maxDriveForce = 6000;
    physics->maxBrakeForce = 20000;
    physics->maxSpeedForward = 30;
    physics->tireFriction = 1.1f;
    for (const Tuning& tuning : tunings) {
        if (!bumper || bumper->vehicleType != tuning.type) continue;
        physics->maxSpeedForward = tuning.maxSpeed;
        physics->maxDriveForce = tuning.driveForce;
        if (auto* body = get<platform::RigidBody>()) body->setMass(tuning.mass);
        auto& sound = physics->engineSound;
        sound.wheelToEngineRatio = tuning.rpmRatio;
        // Zero marks types that keep the gear points and volume their sound already has.
        if (tuning.gearUpRpm > 0) {
            sound.gearDownRpm = tuning.gearDownRpm;
            sound.gearUpRpm = tuning.gearUpRpm;
            sound.maxVolume = 0.15f;
        }
        if (tuning.type == "sport") {
            physics->maxDriveSlip = 10;
            physics->steeringAssist = true;
            physics->steeringAssistRatio = 0.4f;
            physics->tireFriction = 1;
        }
    }
    if (auto* health = get<healthManager>()) health->setDriversHealth();
    auto* driver = get<driveTrafficCar>();
    if (!driver) return;
    // Copied after the table has been applied, so that a sport car hands on 1 and not 1.1.
    driver->tireFrictionSet = physics->tireFriction;  // its own, in corners too
    driver->handlingBiasBegin = physics->handlingBias;
    driver->handlingBiasExtra = 0;
    // A parked car has nobody in it, and hadExit_ keeps a second taking from producing a second
    // driver.
    if (!driver->isParked && !hadExit_) letDriverRun();
}

/// Its driver gets out on the other side, and runs.
void setupTrafficCar::letDriverRun() {
    hadExit_ = true;
    auto* people = find<peasantManager>("peasantManager");
    const auto* grid = find<Grid>("gridManager");
    if (!people || !grid) return;
    const Entrance door = Entrance::of(object(), !entersLeft);
    door.openDoor(1);
    // The region under the door, not under the car, decides which zone he is placed for.
    const Cell cell = cellAt(door.position());
    people->placeDriver(door.position(), object().angles().y, grid->region(cell.i, cell.j));
}

}  // namespace game
