/*
 * Measures how often, how much and at whom police units and officers fire. salvos() holds one
 * shooter still near the player for 22 seconds and groups its shots by the pauses between them;
 * pauses() turns the groups into a rhythm that the tests compare with the expected one. The
 * player's car is frozen and invincible, so the distance stays the same and the run goes on.
 */
#include <gtest/gtest.h>

#include <glm/geometric.hpp>
#include <vector>

#include "avatar/characterInput.h"
#include "content/police/policeTables.h"
#include "content/sounds/soundScene.h"
#include "heard.h"
#include "police/bomberBehaviour.h"
#include "police/copCharacterInput.h"
#include "police/copsManager.h"
#include "run/playerHearts.h"
#include "vehicles/healthManager.h"
#include "vehicles/testGround.h"
#include "weapons/bulletScript.h"
#include "weapons/firedShots.h"

namespace game {

namespace {

/// How often the police fire at somebody who stands still while they do as well.
class UnitsFire : public testing::Test {
protected:
    struct Salvo {
        double begins;  // s
        int shots = 0;
    };

    TestGround ground;
    platform::Scene& scene = ground.engine.scene;
    SceneObject& player = *ground.car;
    gameManager& run = *scene.find<gameManager>("gameManager");

    void SetUp() override {
        auto& police = scene.makeTagged("copsManager").add<copsManager>();
        police.gameManager = run;
        police.disableCops = true;
        ground.place({200, 0.1f, 200}, 0);
        ground.body().freeze();
        player.get<healthManager>()->isInvinsible = true;
        ground.run(0.5f);
    }
    /// All that is fired while this one unit is there, at some distance before the player. A second ends a salvo.
    std::vector<Salvo> salvos(const std::string& path, const vec3& away, bool looksAtHim = true) {
        constexpr double pause = 1;
        const vec3 place = vec3(200, 0.1f, 200) + away;
        // away leads from the player to the unit, so its opposite is the way to look at him.
        const quat heading = platform::yawRotation(platform::yawOf(looksAtHim ? -away : away));
        SceneObject& unit = *scene.spawn(ground.engine.resources.load(path), place, heading);
        if (auto* officer = unit.get<copCharacterInput>()) officer->activateCharacter();
        std::vector<Salvo> fired;
        FiredShots shots;
        // Lets the first shot open a salvo even at time 0; without one, fired.back() would have
        // nothing to return.
        double last = -pause;
        ground.run(22, 60, [&] {
            // Put back every frame, since a unit that hunts would otherwise change its distance
            // and aim.
            unit.setPose(place, heading);
            if (auto* body = unit.get<platform::RigidBody>()) body->setVelocity(vec3(0));
            const int count = shots.countNew(scene);
            if (count == 0) return false;
            const double now = ground.engine.clock.now();
            // Counted from the last shot, not from the start of the salvo: shots at 2.0, 2.3, 2.6
            // and 5.5 s make two salvos, of three shots and of one.
            if (now - last >= pause) fired.push_back({now});
            fired.back().shots += count;
            last = now;
            // Never ends the run early, so even a unit that waits 10 s has time for a second
            // salvo.
            return false;
        });
        unit.destroy();
        // Gives shots still in flight time to vanish, as the next call begins with a fresh count.
        ground.run(3);
        return fired;
    }
    static double pauses(const std::vector<Salvo>& fired) {
        // The mean time from one beginning to the next: salvos at 2, 5.5 and 9 s give 7 / 2 = 3.5.
        // Fewer than two give 0, which fails any comparison with a real rhythm.
        return fired.size() < 2 ? 0 : (fired.back().begins - fired.front().begins) / double(fired.size() - 1);
    }
};

TEST_F(UnitsFire, InTheirRhythmAndOnlyAtWhoIsNear) {
    const struct {
        const char* type;
        double every;  // s
        int shots;
        bool turnsItsGun;
        const char* sound;
    } cases[] = {{"armyJeepOpen", 3.5, 3, true, "bullet"},  {"tank", 5, 1, true, "tankShoot"},
                 {"armyBoat", 3.5, 3, true, "bullet"},      {"apache", 10, 2, false, "rocketLaunch"},
                 {"armyBomber", 10, 10, false, "bombFall"}, {"alienUfo", 5, 3, false, "alienLaser"}};
    content::makeSoundManager(scene);
    Ears& ears = Ears::in(scene);
    for (const auto& c : cases) {
        SCOPED_TRACE(c.type);
        const std::string path = std::string("police/") + c.type;
        const float height = content::policeUnits().find(c.type)->placeAt;
        // Several types share a sound, so one heard from an earlier type must not count for this
        // one.
        ears.forget();
        const auto near = salvos(path, {0, height, 10});
        EXPECT_TRUE(ears.heard(c.sound));
        EXPECT_NEAR(pauses(near), c.every, 0.1);
        EXPECT_EQ(near.size() < 2 ? 0 : near[1].shots, c.shots);
        EXPECT_TRUE(salvos(path, {0, height, 28}).empty());
        // The unit's back is turned to him here, so only one with a gun that turns by itself can
        // fire.
        EXPECT_EQ(!salvos(path, {0, height, 10}, false).empty(), c.turnsItsGun);
        run.isGameOver = true;
        EXPECT_TRUE(salvos(path, {0, height, 10}).empty()) << "after the end";
        run.isGameOver = false;
    }
}

TEST_F(UnitsFire, TowardsHimWhicheverWayTheirBarrelPointsAtFirst) {
    for (const char* type : {"armyJeepOpen", "armyBoat"}) {
        SCOPED_TRACE(type);
        SceneObject& unit = *scene.spawn(ground.engine.resources.load(std::string("police/") + type), {200, 0, 210});
        unit.get<platform::RigidBody>()->freeze();
        const auto bullets = [&] { return scene.all<bulletScript>(); };
        ground.run(6, 60, [&] { return !bullets().empty(); });
        ASSERT_FALSE(bullets().empty());
        // The unit stands at z 210 and he at 200, so a bullet meant for him flies along -z.
        EXPECT_LT(bullets()[0]->get<platform::RigidBody>()->velocity().z, -15);
        unit.destroy();
        ground.run(3);
    }
}

TEST_F(UnitsFire, LessAtWhoWalks) {
    const auto fired = [&](const char* type) {
        const float height = content::policeUnits().find(type)->placeAt;
        int shots = 0;
        for (const Salvo& salvo : salvos(std::string("police/") + type, {0, height, 10})) shots += salvo.shots;
        return shots;
    };
    // Measured while he still sits in the car; the same calls are repeated below once he is on
    // foot.
    const int bullets = fired("armyJeepOpen"), rockets = fired("apache");
    run.playerCharacter = scene.spawn(ground.engine.resources.load("people/player"), player.position());
    run.playerCharacter->setActive(true);
    run.playerCharacter->get<characterInput>()->cowboyEvent = true;  // he stands still
    run.object().add<playerHearts>();
    // If the shots ended the run, the police would cease fire, and the lower counts would prove
    // nothing.
    run.invinsible = true;
    run.Person = false;
    player.setPosition({300, 0, 300});
    EXPECT_LT(2 * fired("armyJeepOpen"), bullets);
    EXPECT_LT(fired("apache"), rockets);
}

TEST_F(UnitsFire, SaucersStayOutOfEachOthersWay) {
    std::vector<SceneObject*> swarm;
    for (int n = 0; n < 4; ++n) {
        // All start at the same height, so any difference at the end comes from their places in
        // the swarm.
        swarm.push_back(scene.spawn(ground.engine.resources.load("police/alienUfo"), {180 + 10 * n, 17, 170}));
        swarm.back()->get<bomberBehaviour>()->joinSwarm(n);
    }
    ground.run(6);
    for (const SceneObject* one : swarm)
        for (const SceneObject* other : swarm)
            EXPECT_TRUE(one == other || std::abs(one->position().y - other->position().y) > 0.8f);
}

TEST_F(UnitsFire, OfficersToo) {
    for (const Officer& kind : content::officers()) {
        // He doesn't fire at cars, which is checked below.
        if (kind.type == "rocketMan") continue;
        SCOPED_TRACE(kind.type);
        const auto fired = salvos("officers/" + std::string(kind.type) + "/0", {4, 0, 2});
        EXPECT_NEAR(pauses(fired), kind.fireRate, 0.1);
        // One shot per salvo holds only for a fireRate longer than the pause that ends a salvo.
        EXPECT_EQ(fired.empty() ? 0 : fired[0].shots, 1);
    }
    EXPECT_TRUE(salvos("officers/rocketMan/0", {4, 0, 2}).empty());
    // Nothing but the tag differs from the call before, so it alone makes him fire.
    player.setTag("helicopter");
    content::makeSoundManager(scene);
    const Ears& ears = Ears::in(scene);
    const double rockets = pauses(salvos("officers/rocketMan/0", {4, 0, 2}));
    EXPECT_GT(rockets, 2);
    EXPECT_LT(rockets, 5);
    EXPECT_TRUE(ears.heard("rocketLaunch"));
}

}  // namespace

}  // namespace game
