/*
 * Turns parts of a model into weapons by adding a game script and filling in its projectile,
 * muzzle, effect or damage. Guns and dynamite also get an Animator with a state machine: a trigger
 * takes it to the firing or burning state, whose pose moves or swells the part, while timed events
 * mark the moment of the shot or blast. Officers get just the script here, with the projectile
 * chosen by their type.
 */
#include "content/weapons/weapons.h"
#include "platform/animation/animator.h"
#include "platform/engine.h"
#include "police/armyJeepGun.h"
#include "police/policeUnits.h"
#include "vehicles/Boombus.h"
#include "weapons/officerWeapon.h"
#include "weapons/shootTank.h"

namespace content {

using namespace platform;

namespace {

/// Jumps back by a way and slides into place again.
std::function<void(Pose&)> recoil(float way, float backAfter) {
    // The shift is largest at once and then shrinks evenly: with 0.45 and 0.8 the part is 0.45
    // back at 0 s, 0.225 at 0.4 s and home at 0.8 s. Without the max it would slide on forwards
    // past its place.
    return [=](Pose& pose) { pose[0].move.z = -way * std::max(0.0f, 1 - pose.time / backAfter); };
}

std::shared_ptr<const StateMachine> cannonMachine() {
    static const auto machine = std::make_shared<const StateMachine>(StateMachine{
        .parts = {""},
        .parameters = {{"shoot"}},
        .states = {{"rest", {}},
                   {"shoot", {.length = 0.8f, .pose = recoil(0.45f, 0.8f), .events = {{0.02f, "shoot"}}}}},
        .transitions = {{"rest", "shoot", {{"shoot"}}, false, 0}, {"shoot", "rest", {}, true, 0}},
    });
    return machine;
}

std::shared_ptr<const StateMachine> machineGunMachine() {
    constexpr float shot = 0.3f;  // s
    // The shooting state loops until "hold" is triggered, so a "shootBullet" comes every 0.3 s.
    // The recoil is over after 0.12 s, which leaves the gun at rest for the other 0.18 s of each
    // round.
    static const auto machine = std::make_shared<const StateMachine>(StateMachine{
        .parts = {""},
        .parameters = {{"shoot"}, {"hold"}},
        .states = {{"hold", {}},
                   {"shoot",
                    {.length = shot, .loops = true, .pose = recoil(0.08f, 0.12f), .events = {{0.02f, "shootBullet"}}}}},
        .transitions = {{"hold", "shoot", {{"shoot"}}, false, 0}, {"shoot", "hold", {{"hold"}}, false, 0}},
    });
    return machine;
}

/// The dynamite throbs, blows up and is gone, while the bus drives on.
std::shared_ptr<const StateMachine> dynamiteMachine() {
    constexpr float fuse = 0.7f;  // s
    // Steady growth with a quick tremble on top: halfway through the fuse the scale is 1.15, give
    // or take up to 0.1.
    auto throb = [](Pose& pose) { pose[0].grow = vec3(1 + 0.3f * pose.time / fuse + 0.1f * std::sin(pose.time * 40)); };
    // Both events come at 0.7 s, the very end of "burns", and the machine then goes on to "gone"
    // without a trigger. No transition leads out of "gone".
    static const auto machine = std::make_shared<const StateMachine>(StateMachine{
        .parts = {""},
        .parameters = {{"BoomBusStart"}},
        .states = {{"waits", {}},
                   {"burns",
                    {.length = fuse, .pose = throb, .events = {{fuse, "explodePower"}, {fuse, "keepDriving"}}}},
                   {"gone", {.pose = [](Pose& pose) { pose[0].grow = vec3(0.001f); }}}},
        .transitions = {{"waits", "burns", {{"BoomBusStart"}}, false, 0}, {"burns", "gone", {}, true, 0}},
    });
    return machine;
}

}  // namespace

void addCannon(SceneObject& gun) {
    auto& resources = gun.engine().resources;
    auto& cannon = gun.add<game::shootTank>();
    cannon.canonBall = resources.load("weapons/cannonBall");
    cannon.shootPosition = gun.findTagged("muzzle");
    cannon.shootParticles = resources.load("effects/muzzleFire");
    gun.add<Animator>(cannonMachine());
}

void addMachineGun(SceneObject& gun, float reach, int damage) {
    auto& weapon = gun.add<game::armyJeepGun>();
    weapon.bullet = gun.engine().resources.load("weapons/bullet");
    weapon.bulletPosition = gun.findTagged("muzzle");
    weapon.reach = reach;
    weapon.bulletDamage = damage;
    gun.add<Animator>(machineGunMachine());
}

void addDynamite(SceneObject& load) {
    load.add<game::Boombus>().explosionParticles = load.engine().resources.load("effects/explosion");
    load.add<Animator>(dynamiteMachine());
}

void addOfficerWeapon(SceneObject& officer, const game::Officer& kind) {
    auto& resources = officer.engine().resources;
    auto& weapon = officer.add<game::officerWeapon>();
    weapon.damage = kind.damage;
    // One of the two fields is filled, and the other keeps its default.
    if (kind.type == "rocketMan")
        weapon.rocket = resources.load("weapons/lightRocket");
    else
        weapon.bullet = resources.load(kind.type == "alien" ? "weapons/alienBullet" : "weapons/bullet");
}

}  // namespace content
