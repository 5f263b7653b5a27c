#include "content/events/eventVehicles.h"

#include <string>

#include "content/models/palette.h"
#include "content/police/units.h"
#include "content/vehicles/cars.h"
#include "content/vehicles/vehicleBody.h"
#include "content/vehicles/vehicleModels.h"
#include "content/vehicles/vehicleRow.h"
#include "content/weapons/equipment.h"
#include "content/weapons/weapons.h"
#include "core/keys.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/render/meshRenderer.h"
#include "vehicles/eventVehicleInput.h"
#include "vehicles/gadgets/presentThrower.h"
#include "vehicles/healthManager.h"
#include "vehicles/tankGun.h"
#include "vehicles/tankTurret.h"
#include "vehicles/vehicleModel.h"
#include "vehicles/vehiclePhysics.h"

namespace content {

using namespace platform;
using game::Activity;

namespace {

/// How one drives. The first entry adds 4 to the speed, 1000 to the force and 0.4 to the grip.
struct EventDrive {
    Activity activity;
    const char* type;  ///< its song
    EngineKind engine;
    float maxSpeed, force, grip, handling;  ///< units/s, engine's force, then as in `vehiclePhysics`
    int mass, health;
};

/// All but its model.
void addDrive(SceneObject& root, const EventDrive& drive) {
    root.setTag("eventVehicle");
    root.setLayer(game::autos);
    auto& health = addChassis(root, drive.type, static_cast<float>(drive.mass));
    health.maxHealth = drive.health;
    health.wreckStays = true;
    auto& physics = *root.get<game::vehiclePhysics>();
    physics.maxSpeedForward = drive.maxSpeed;
    physics.maxDriveForce = drive.force;
    physics.maxBrakeForce = 10.0f * static_cast<float>(drive.mass);
    physics.tireFriction = drive.grip;
    physics.handlingBias = drive.handling;
    physics.engineSound.clip = drive.engine;
    auto& driver = root.add<game::eventVehicleInput>();
    driver.activity = drive.activity;
    driver.tireFrictionSet = drive.grip;
    driver.handlingBiasBegin = drive.handling;
}

void buildTank(SceneObject& root) {
    addDrive(root, {Activity::tank, "vanOrTruck", tankEngine, 17, 42000, 1.4f, 0.8f, 3500, 9000});
    root.get<game::healthManager>()->isHeavy = true;
    SceneObject& model = addUnitModel(root, "tank");
    addCannon(*model.findTagged("gun"));
    model.findTagged("turret")->add<game::tankTurret>().firesByItself = false;
    root.add<game::tankGun>().reloadTime = 2.5f;
}

}  // namespace

void addEventVehicles(Engine& engine) {
    engine.resources.add("gebieden/armyItems/tank", buildTank);
}

}  // namespace content
