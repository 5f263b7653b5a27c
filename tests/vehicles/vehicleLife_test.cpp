/*
 * Puts a vehicle through many kinds of trouble, sends it back to the traffic pool and checks that
 * it comes out as it was at first. portrait writes its visible and drivable state into a map of
 * texts, beginAnew takes it through the pool and returns a new portrait, and drive measures how
 * far it gets alone. The test keeps the first portrait and distance of a kind, then compares them
 * after each life. The seed and the single candidate per zone make the draws repeatable.
 */
#include <functional>
#include <map>

#include "platform/render/meshRenderer.h"
#include "platform/render/particleSystem.h"
#include "run/runGround.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/trafficManager.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleController.h"
#include "vehicles/vehicleDoor.h"
#include "vehicles/vehicleEnterWaterBehaviour.h"

/// Vehicles go back to their pool in whatever state, and come out of it as new.
namespace game {

namespace {

using platform::MeshRenderer;
using platform::ParticleSystem;

class VehicleLife : public RunGround {
protected:
    SceneObject* vehicle = nullptr;
    trafficManager& traffic = scene.makeTagged("trafficManager").add<trafficManager>();

    /// What one sees of it and feels at its wheel, by the names of its parts.
    std::map<std::string, std::string> portrait() {
        std::map<std::string, std::string> all;
        // Everything becomes text, so that numbers, flags and pointers fit one map and compare
        // alike. The stream's usual six digits also swallow tiny differences between floats.
        const auto note = [&](const std::string& what, const auto& value) {
            std::ostringstream text;
            text << value;
            all[what] = text.str();
        };
        const auto& physics = *vehicle->get<vehiclePhysics>();
        vehicle->each([&](SceneObject& part) {
            if (part.layer() == trainCollider) return;  // stands in for him who has driven it
            // Parts that share name and tag get one apostrophe more each, or they would overwrite
            // one another. Two portraits match only if the parts are visited in the same order.
            std::string name = part.name + " " + part.tag();
            while (all.contains(name + " is there")) name += "'";
            name += " ";
            note(name + "is there", part.isSwitchedOn());
            note(name + "layer", part.layer());
            note(name + "size", glm::length(part.localScale()));
            // Wheels and the vehicle itself are left out of the rotation below, as theirs depends
            // on how far it rolled and where it was placed.
            const bool isWheel =
                std::ranges::any_of(physics.wheels, [&](const auto& wheel) { return wheel.object == &part; });
            // The absolute value is there because a quaternion and its negative are the same
            // rotation. An unturned part gives 10; turned by 60 degrees it gives 10 * cos(30) =
            // 8.66, rounded to 9.
            if (&part != vehicle && !isWheel)
                note(name + "turned", std::lround(10 * std::abs(glm::dot(part.localRotation(), platform::noRotation))));
            // This is the material's address: an equal copy would still count as another look.
            if (const auto* skin = part.get<MeshRenderer>()) note(name + "look", skin->sharedMaterial().get());
            if (const auto* smoke = part.get<ParticleSystem>()) {
                note(name + "smokes", smoke->emitting && smoke->isPlaying());
                note(name + "smoke in the air", smoke->particles().size());
            }
        });
        const auto& health = *vehicle->get<healthManager>();
        const auto& driver = *vehicle->get<vehicleController>();
        const auto& body = *vehicle->get<platform::RigidBody>();
        note("health", health.currentHealth);
        note("full health", health.maxHealth);
        note("is a wreck", health.destroyed);
        note("is closed", health.disableEntering);
        note("is the player's", health.currentMainCar || driver.characterInCar);
        note("stands", driver.stopTheCar);
        note("mass", body.mass());
        note("drag", body.drag + body.angularDrag);
        note("grip", physics.tireFriction);
        note("top speed", physics.maxSpeedForward);
        note("engine", physics.maxDriveForce);
        note("handling", physics.handlingBias);
        note("brakes", physics.maxBrakeForce);
        note("spinning wheels", physics.maxDriveSlip);
        note("helps its driver", physics.steeringAssist);
        return all;
    }
    /// Out of the pool, with the same luck each time.
    std::map<std::string, std::string> beginAnew() {
        vehicle->setActive(false);
        seconds(0.1f);
        // Reseeded right before the placing, so that earlier use of the random numbers, which
        // differs from life to life, cannot change the draw.
        engine.random.reseed(3);
        traffic.placeTrafficCarWithChance(25, 28, 0, 0, Region::outerCountryside);
        engine.frame(0.02f);
        EXPECT_TRUE(vehicle->isActive());
        return portrait();
    }
    /// Units that it gets on by itself.
    float drive() {
        const vec3 from = vehicle->position();
        seconds(4);
        return glm::distance(vehicle->position(), from);
    }
};

TEST_F(VehicleLife, BeginsAnewOutOfThePool) {
    makeCharacter();
    ground.body().freeze();
    // The last number says how long the trouble goes on before the vehicle is put away. Some lives
    // are cut off halfway on purpose: with 0 the delayed damage is still pending when it enters
    // the pool, and burning out is tried after 2 and after 7 seconds.
    const struct {
        const char* last;
        std::function<void()> happens;
        float lasts;  ///< s
    } lives[] = {
        {"it was rammed", [&] { vehicle->get<vehicleController>()->hitByPlayer(); }, 0.5f},
        {"he was getting in",
         [&] {
             // A kind without this component goes through the life unchanged.
             if (auto* driver = vehicle->get<driveTrafficCar>()) driver->steppingIn = true;
         },
         0.5f},
        {"it leapt", [&] { vehicle->get<vehiclePhysics>()->leap(3), vehicle->get<vehiclePhysics>()->flip(); }, 0.1f},
        {"it smoked", [&] { vehicle->get<healthManager>()->setHealth(300); }, 2},
        {"it burnt out", [&] { vehicle->get<healthManager>()->setHealth(-1); }, 2},
        {"it burnt out and was taken away", [&] { vehicle->get<healthManager>()->setHealth(-1); }, 7},
        {"it was to be hurt by a blast", [&] { vehicle->get<healthManager>()->doDamageDelayed(500); }, 0},
        {"it sank", [&] { vehicle->get<vehicleEnterWaterBehaviour>()->enteredWater(); }, 2},
        {"its doors stood open", [&] { Entrance::of(*vehicle, true).openDoor(60); }, 1},
        {"it slipped", [&] { vehicle->get<vehicleController>()->makeSlip(); }, 0.1f},
        {"it lay on its roof", [&] { vehicle->setRotation(platform::rotationOf(0, 0, 180)); }, 0.5f},
        {"he drove it", [&] { run.enterCar(*vehicle); }, 1},
        {"he drove it to a wreck", [&] { run.enterCar(*vehicle), vehicle->get<healthManager>()->setHealth(-1); }, 1},
    };
    for (const char* kind :
         {"building modules/level1/traffic/cat1/0", "building modules/level1/traffic/cat2/0", "cars/extraTraffic"}) {
        SCOPED_TRACE(kind);
        vehicle = scene.spawn(engine.resources.load(kind), {200, 0.1f, 224});
        // Whichever zone the placing draws from, it finds this vehicle and no other; beginAnew
        // relies on that when it expects the vehicle to be active.
        for (TrafficZone& zone : traffic.levelZones) zone.trafficList = {*vehicle};
        // The standard is itself taken after a pass through the pool, so that like is compared
        // with like.
        const auto first = beginAnew();
        const float way = drive();
        for (const auto& life : lives) {
            SCOPED_TRACE(std::string("in its last life ") + life.last);
            run.invinsible = true;
            run.Person = false;
            life.happens();
            seconds(life.lasts);
            // He has to be out before he and the vehicle are switched off, or the next life would
            // begin with him still inside.
            if (run.isInVehicle()) run.exitCar();
            run.playerCharacter->setActive(false);  // or he would run away
            run.playerCharacter->setPosition({200, 0, 190});
            const auto now = beginAnew();
            // Everything from the first portrait must be there again with the same text; a part
            // that has vanished reads as "gone".
            for (const auto& [what, then] : first) {
                const auto found = now.find(what);
                EXPECT_EQ(found == now.end() ? "gone" : found->second, then) << what;
            }
            // The other direction is looser: parts may have been added, but a new smoke source may
            // not be smoking.
            for (const auto& [what, value] : now)  // smoke that it had not when it was new
                if (!first.contains(what) && what.find("smoke") != std::string::npos && what.ends_with("smokes"))
                    EXPECT_EQ(value, "0") << what;
            // The four seconds also give leftovers of the last life time to act, which is why
            // activity, doors and health are looked at after the drive.
            EXPECT_NEAR(drive(), way, 1) << "units in four seconds";
            EXPECT_TRUE(vehicle->isActive()) << "what was to take it away takes it now";
            // Doors are compared exactly because the portrait is coarse: up to about 36 degrees of
            // turn still round to 10 there.
            for (const char* door : {"leftDoor", "rightDoor"})
                if (const SceneObject* part = vehicle->findTagged(door, true))
                    EXPECT_EQ(part->localRotation(), platform::noRotation) << door;
            // Damage that was pending before the pool would have struck by now. The texts agree
            // only while currentHealth is a whole-number type, as to_string would write a float
            // with six decimals.
            EXPECT_EQ(std::to_string(vehicle->get<healthManager>()->currentHealth), first.at("health"));
        }
        vehicle->destroy();
    }
}

}  // namespace

}  // namespace game
