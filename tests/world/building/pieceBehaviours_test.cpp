/*
 * Sets single pieces of the landscape in an otherwise empty engine and checks how they break,
 * move, vary and begin anew. Switching an object off and on stands for laying its piece again,
 * after which broken parts must be back and places drawn by chance may differ. The fixture only
 * lets time pass; each test builds its own piece, with a car, camera or player where the behaviour
 * reacts to one. Where chance decides, a test lays the piece many times and judges limits, totals
 * or the number of different outcomes.
 */
#include <gtest/gtest.h>

#include <set>

#include "content/content.h"
#include "content/world/breakables.h"
#include "content/world/harbourCrane.h"
#include "platform/engine.h"
#include "platform/physics/collider.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/camera.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/particleSystem.h"
#include "platform/render/stage.h"
#include "run/gameManager.h"
#include "testTown.h"
#include "world/building/activityTrigger.h"
#include "world/building/areaGround.h"
#include "world/building/armyBaseDoorTrigger.h"
#include "world/building/borderEdgeScript.h"
#include "world/building/borderScript.h"
#include "world/building/fenceTrigger.h"
#include "world/building/lightManagerNew.h"
#include "world/building/positionerVeg.h"
#include "world/building/rockRandomizer.h"
#include "world/building/rockRandomizerBeach.h"
#include "world/building/thunderCloud.h"
#include "world/building/zombieBuilding.h"
#include "world/cells.h"

using namespace game;

namespace {

struct PieceBehaviours : testing::Test {
    platform::Engine engine;

    void run(float seconds) {
        // Rounds up to whole frames, so run(1.0f / 61) is exactly one; the tests that look at each
        // frame use that.
        for (; seconds > 0; seconds -= 1.0f / 60) engine.frame(1.0f / 60);
    }
};

TEST_F(PieceBehaviours, AFenceBreaksUnderACarAndStandsAgainWhenItsPieceIsLaidAnew) {
    SceneObject& piece = engine.scene.make("piece");
    content::addFence(piece, vec3(0, 0, 5), 90, 8);
    SceneObject& car = engine.scene.make("car");
    auto& body = car.add<platform::RigidBody>(1000.0f, 0.0f);
    // There is no ground here, so with gravity the car would drop below the fence.
    body.gravity = false;
    car.add<platform::BoxCollider>(vec3(1.6f, 1, 3.6f), vec3(0, 0.6f, 0));
    run(0.05f);
    body.setVelocity(vec3(0, 0, 12));
    // Parts that have broken fall out of this count, and come back into it when the piece is laid
    // anew.
    auto standing = [&] { return piece.allTagged("hek").size(); };
    ASSERT_EQ(standing(), 4u);

    // At 12 a second the car would be at 12 by now; it may lose some speed to the fence at 5, but
    // must be beyond 7 and still do more than 7.
    run(1);
    EXPECT_LT(standing(), 4u);
    EXPECT_GT(standing(), 0u) << "only what it ran into breaks";
    EXPECT_GT(car.position().z, 7) << "it drives on";
    EXPECT_GT(body.velocity().z, 7) << "though it ran into two parts at once";
    const auto splinters = engine.scene.all<platform::ParticleSystem>();
    EXPECT_TRUE(std::ranges::any_of(splinters, [](const auto* one) { return !one->particles().empty(); }));

    piece.setActive(false);
    piece.setActive(true);
    EXPECT_EQ(standing(), 4u);
}

TEST_F(PieceBehaviours, ACactusBurstsAsFastAsItIsHitAndStandsAgainWhenItsPieceIsLaidAnew) {
    content::addContent(engine);
    SceneObject& pavement = *engine.scene.spawn(engine.resources.load("building modules/level2/region0/veg/stoepVB/3"));
    // Asked for anew each time, since a cactus that has burst is no longer found until the
    // pavement is laid again.
    const auto cacti = [&] { return pavement.allInChildren<fenceTrigger>(); };
    ASSERT_EQ(cacti().size(), 2u);
    const vec3 foot = cacti()[0]->object().position();
    SceneObject& car = engine.scene.make("car");
    auto& body = car.add<platform::RigidBody>(1000.0f, 0.0f);
    body.gravity = false;
    car.add<platform::BoxCollider>(vec3(1.6f, 1, 3.6f), vec3(0, 0.6f, 0));
    float slower = 0;  // splinters
    for (const float speed : {8.0f, 20.0f}) {
        // Put back 4 before the cactus for each speed, facing along x. In 0.3 seconds it covers
        // 2.4 at the lower speed and 6 at the higher; its nose is ahead of its middle, so the slow
        // car gets there too.
        car.setPose(foot - vec3(4, 0, 0), platform::yawRotation(90));
        body.setVelocity(vec3(speed, 0, 0));
        run(0.3f);
        EXPECT_EQ(cacti().size(), 1u) << "only what it ran into bursts";
        EXPECT_GT(body.velocity().x, 0.95f * speed);
        // Read through the cactus that still stands, so this counts on both using the same
        // fenceParticles.
        const float splinters = cacti()[0]->fenceParticles->getInChildren<platform::ParticleSystem>()->speed.from;
        // In the first round this only asks for more than 0. In the second, 20 against 8 is 2.5
        // times the speed, and the splinters must fly more than twice as fast.
        EXPECT_GT(splinters, 2 * slower);
        slower = splinters;

        pavement.setActive(false);
        pavement.setActive(true);
        EXPECT_EQ(cacti().size(), 2u);
    }
}

/// What it takes from one heap it drops on the other, for as long as its harbour is there.
TEST_F(PieceBehaviours, AGrabCraneCarriesSandFromHeapToHeap) {
    content::addContent(engine);
    SceneObject& crane = engine.scene.make("crane");
    {
        const platform::Scene::Birth birth(engine.scene);
        content::addGrabCrane(crane);
    }
    const SceneObject &load = *crane.findNamed("load"), &grab = *crane.findNamed("grijper");
    // Height is left out, so that reaching down doesn't count as moving from heap to heap.
    const auto place = [&] { return grab.position() * vec3(1, 0, 1); };
    const vec3 reach = place();
    // The heaps lie at the distance where the grab hangs, half a turn apart, so the crane has to
    // swing from one to the other.
    for (const float yaw : {100.0f, 280.0f}) {
        SceneObject& heap = engine.scene.make("heap");
        heap.setPosition(platform::yawRotation(yaw) * reach);
        content::addDumpSpot(heap);
    }
    std::vector<vec3> changes;
    float lowest = 99, highest = 0;
    bool wasLoaded = load.isActive();
    EXPECT_FALSE(wasLoaded);
    // Two minutes at most, one frame at a time. It starts empty, so the four changes are take,
    // drop, take, drop, and the first two places must be more than 4 apart.
    for (int n = 0; n < 120 * 60 && changes.size() < 4; ++n) {
        run(1.0f / 61);
        lowest = std::min(lowest, grab.position().y);
        highest = std::max(highest, grab.position().y);
        if (load.isActive() == wasLoaded) continue;
        wasLoaded = !wasLoaded;
        changes.push_back(place());
    }
    ASSERT_EQ(changes.size(), 4u);
    EXPECT_GT(glm::distance(changes[0], changes[1]), 4) << "it drops it where it was";
    EXPECT_GT(highest - lowest, 1) << "it reaches down";
}

TEST_F(PieceBehaviours, AFenceHardlySlowsACarThatGrazesIt) {
    content::addFence(engine.scene.make("piece"), vec3(0), 0, 40);
    SceneObject& car = engine.scene.make("car");
    car.setPosition(vec3(1.2f, 0, -16));
    auto& body = car.add<platform::RigidBody>(1000.0f, 0.0f);
    body.gravity = false;
    car.add<platform::BoxCollider>(vec3(1.6f, 1, 3.6f), vec3(0, 0.6f, 0));
    run(0.05f);
    // Left to itself it would slide from x = 1.2 to -0.8 in this second, across the line of the
    // fence, while it runs along it at 15. It may lose at most a third of that speed.
    body.setVelocity(vec3(-2, 0, 15));
    run(1);
    EXPECT_GT(body.velocity().z, 10);
}

TEST_F(PieceBehaviours, PlantsStrayNoFurtherFromTheirPlaceHoweverOftenTheyAreLaid) {
    SceneObject* plant = nullptr;
    {
        platform::Scene::Birth birth(engine.scene);
        plant = &engine.scene.make("plant");
        plant->setLocalPosition(vec3(2, 0, 1));
        auto& spot = plant->add<positionerVeg>();
        // Offsets from the place it was given: x stays between 1 and 3, and the height, 1 plus at
        // most 0.5, between 1 and 1.5. If each laying started from the last place instead, the
        // plant would wander out of these limits within the 50 rounds.
        spot.x = {true, -1, 1};
        spot.scaleY = {true, 0, 0.5f};
    }
    std::set<float> places;
    for (int n = 0; n < 50; ++n) {
        plant->setActive(false);
        plant->setActive(true);
        places.insert(plant->localPosition().x);
        EXPECT_NEAR(plant->localPosition().x, 2, 1.0f);
        // Only x and scaleY are set to vary, so z must not move at all.
        EXPECT_EQ(plant->localPosition().z, 1);
        EXPECT_NEAR(plant->localScale().y, 1.25f, 0.25f);
    }
    EXPECT_GT(places.size(), 40u) << "all gardens are alike";
}

TEST_F(PieceBehaviours, WhatWasKnockedIntoViewGoesWithItsPlaceOnlyWhenNobodyLooks) {
    platform::Camera& eye = engine.scene.make("eye").add<platform::Camera>();
    SceneObject& lamp = engine.scene.make("lamp");
    platform::ModelBuilder m;
    m.box(0, {0, 0, 0}, {1, 1, 1});
    // A part of its own makes a second mesh, so a whole lamp counts as 2 on the stage.
    m.part("light", [&] { m.box(0, {0, 1, 0}, {1, 1, 1}); });
    platform::showModel(lamp, m.build(), platform::makeMaterial(nullptr));
    auto& spot = lamp.add<positionerVeg>();
    const auto shown = [&] { return engine.stage.meshes.size(); };
    const auto takeUp = [&](float z) {
        lamp.setActive(true);
        lamp.setPosition(vec3(0, 0, z));
        // The remains are left while the lamp still stands. Once it is switched off, whatever the
        // stage shows can only be those remains.
        spot.leaveRemains();
        lamp.setActive(false);
        run(0.1f);
    };
    run(0.1f);
    takeUp(-20);
    EXPECT_EQ(shown(), 0u) << "behind the eye";
    takeUp(20);
    EXPECT_EQ(shown(), 2u) << "with its light";
    // Turning the eye away must clear them, since then nobody sees them vanish.
    eye.object().setRotation(platform::yawRotation(180));
    run(0.1f);
    EXPECT_EQ(shown(), 0u);
}

TEST_F(PieceBehaviours, WhatFliesThroughTheAirFallsOnWhenItsPlaceGoes) {
    engine.scene.make("eye").add<platform::Camera>();
    SceneObject& lamp = engine.scene.make("lamp");
    platform::ModelBuilder m;
    m.box(0, {0, 0, 0}, {1, 1, 1});
    platform::showModel(lamp, m.build(), platform::makeMaterial(nullptr));
    lamp.add<platform::BoxCollider>();
    lamp.add<platform::RigidBody>(20.0f);
    auto& spot = lamp.add<positionerVeg>();
    run(0.1f);
    lamp.setPosition(vec3(0, 2, 20));  // at the top of its way
    spot.leaveRemains();
    lamp.setActive(false);
    // A free fall of 0.8 seconds covers about 3 at earth's gravity, so what falls on is well below
    // 1.5, and what hangs is still at 2.
    run(0.8f);
    // Stops the test if nothing was left, since front on an empty list is undefined.
    ASSERT_EQ(engine.stage.meshes.size(), 1u);
    EXPECT_LT(engine.stage.meshes.front()->object().position().y, 1.5f) << "it hangs in the air";
}

TEST_F(PieceBehaviours, StonesLieOnSixBeachesOutOfTen) {
    SceneObject& beach = engine.scene.make("beach");
    SceneObject& stone = engine.scene.make("stone", &beach);
    beach.add<rockRandomizerBeach>().rocks = {stone};
    int laid = 0;
    for (int n = 0; n < 1000; ++n) {
        beach.setActive(false);
        beach.setActive(true);
        laid += stone.isActive();
    }
    // With a chance of 0.6 the count over 1000 layings strays by about 15 as a rule; 60 is four
    // times that, so chance alone hardly ever fails it.
    EXPECT_NEAR(laid, 600, 60);
}

/// No two crags, marshes or beaches are alike, and nothing hangs over the edge of its cell.
TEST_F(PieceBehaviours, LooseGroundLiesElsewhereAtEachVisitButKeepsToItsCell) {
    SceneObject& piece = engine.scene.make("piece");
    // Off until the first lay, so that no behaviour sets the parts before its fields are filled.
    piece.setActive(false);
    std::vector<Ref<SceneObject>> parts;
    for (int n = 0; n < 3; ++n) parts.emplace_back(engine.scene.make("part", &piece));
    // Calls look after each laying, so limits are checked on every outcome and not just on the
    // last.
    const auto lay = [&](int times, auto&& look) {
        for (int n = 0; n < times; ++n) {
            piece.setActive(false);
            piece.setActive(true);
            look();
        }
    };
    auto& crags = piece.add<rockRandomizer>();
    crags.rocks = parts;
    crags.is4Sided = true;
    std::set<float> x, z;
    lay(50, [&] {
        for (const auto& rock : parts) {
            const vec3 place = rock->localPosition(), size = rock->localScale();
            // The scale counts as the width: a rock 3 wide may lie at most 3 from the middle, as 3
            // + 1.5 = 4.5. The last hundredth is for rounding.
            EXPECT_LE(std::abs(place.x) + size.x / 2, 4.51f);
            EXPECT_LE(std::abs(place.z) + size.z / 2, 4.51f);
            EXPECT_NEAR(place.y, 3, 0.5f) << "on the ridge";
        }
        x.insert(parts[2]->localPosition().x);
        z.insert(parts[2]->localPosition().z);
    });
    EXPECT_GT(std::min(x.size(), z.size()), 10u);

    // The three behaviours take turns with the same parts; one left on the piece would go on
    // moving them at each laying.
    piece.remove(crags);
    auto& edge = piece.add<borderEdgeScript>();
    edge.objectsToSet = {parts[0], parts[1]};
    std::set<float> lengths;
    lay(50, [&] {
        for (int n = 0; n < 2; ++n) {
            const vec3 place = parts[n]->localPosition();
            EXPECT_EQ(place.x, n ? 2 : -2) << "side by side";
            // Length and place go together: at a scale of 1.5 the part must lie at -2.5, so that
            // it still begins at -4.
            EXPECT_NEAR(place.z - parts[n]->localScale().z, -4, 0.001f) << "from the island's side on";
            lengths.insert(parts[n]->localScale().z);
        }
    });
    EXPECT_GT(lengths.size(), 5u);

    piece.remove(edge);
    piece.add<borderScript>().particleMud = parts[2];
    x.clear();
    int boils = 0;
    lay(400, [&] {
        boils += parts[2]->isActive();
        // Packs both coordinates into one number, so that the set counts places: 2 and 3 become
        // 32.
        x.insert(parts[2]->localPosition().x + 10 * parts[2]->localPosition().z);
        EXPECT_LE(std::abs(parts[2]->localPosition().x), 4);
    });
    // The mud boils at about half of the 400 layings.
    EXPECT_NEAR(boils, 200, 50);
    EXPECT_GT(x.size(), 30u) << "it boils in the same places everywhere";
}

TEST_F(PieceBehaviours, StonesLieInARowEachLowerAndFurtherOff) {
    SceneObject& beach = engine.scene.make("beach");
    std::vector<Ref<SceneObject>> stones;
    for (int n = 0; n < 3; ++n) stones.emplace_back(engine.scene.make("stone", &beach));
    beach.add<rockRandomizerBeach>().rocks = stones;
    // One laying says little, so distances from the first stone are added up over 200 of them: a
    // total of 20 is 0.1 on average. The third stone must lie at least 1.3 times as far off as the
    // second.
    vec3 near(0), far(0);
    for (int n = 0; n < 200; ++n) {
        beach.setActive(false);
        beach.setActive(true);
        const vec3 first = stones[0]->localPosition();
        near += glm::abs(stones[1]->localPosition() - first);
        far += glm::abs(stones[2]->localPosition() - first);
        // The heights, unlike the distances, must be in order at every single laying.
        EXPECT_GT(stones[0]->localScale().y, stones[1]->localScale().y);
    }
    EXPECT_GT(near.x, 20);
    EXPECT_GT(near.z, 20);
    EXPECT_GT(far.x, 1.3f * near.x);
    EXPECT_GT(far.z, 1.3f * near.z);
}

TEST_F(PieceBehaviours, PlainGroundLooksLikeItsAreaAndKeepsClearOfLargePieces) {
    // Stands in for the grid under its tag, with a map of areas that the cases below fill in
    // themselves.
    auto& town = engine.scene.makeTagged("gridManager").add<TestTown>();
    SceneObject& piece = engine.scene.make("piece");
    auto& ground = piece.add<areaGround>();
    for (auto& part : ground.parts) {
        part.ground = engine.scene.make("ground", &piece);
        part.things = engine.scene.make("things", &piece);
    }
    run(0.05f);
    constexpr Cell large{54, 54};  // where the zombies' ruin would stand
    const struct {
        const char* what;
        int area;
        areaGround::Look look;
    } cases[] = {{"the zombies' garden", Area::zombies, areaGround::wasteland},
                 {"the fairground", Area::firstAmusementPark, areaGround::fairground},
                 {"the bank", Area::bankCop, areaGround::marble},
                 {"the airport", Area::firstSpecial, areaGround::apron}};
    for (const auto& c : cases)
        for (const int away : {1, 3}) {
            SCOPED_TRACE(testing::Message() << c.what << ", " << away);
            // The large cell and the one under the piece get the same area, so only the distance
            // between them differs within a case.
            town.gebied.set(large.i, large.j, static_cast<uint8_t>(c.area));
            town.gebied.set(large.i + away, large.j, static_cast<uint8_t>(c.area));
            // Moved while it is off, so that the laying which follows chooses the look for the new
            // cell.
            piece.setActive(false);
            piece.setPosition(middleOf({large.i + away, large.j}));
            piece.setActive(true);
            run(0.05f);
            // Exactly one ground may show, the one that belongs to the area.
            for (int n = 0; n < areaGround::lookCount; ++n)
                EXPECT_EQ(ground.parts[n].ground->isActive(), n == c.look) << n;
            // Of the eight combinations only the zombies' garden right beside the large cell must
            // be without its things; three cells away they are back.
            EXPECT_EQ(ground.parts[0].things->isActive(), away > 1 || c.area != Area::zombies);
        }
}

TEST_F(PieceBehaviours, LightningPlaysInTheRuinAsLongAsTheZombiesAreOut) {
    SceneObject& piece = engine.scene.make("ruin");
    auto& ruin = piece.add<zombieBuilding>();
    SceneObject& light = engine.scene.make("light", &piece);
    ruin.activeBuildingColorObject = light;
    light.setActive(false);
    // Counts the frames in which the light is on and turns them into seconds, 60 to one.
    const auto litFor = [&](int seconds) {
        int lit = 0;
        for (int n = 0; n < 60 * seconds; ++n) {
            run(1.0f / 61);
            lit += light.isActive();
        }
        return static_cast<float>(lit) / 60;
    };
    ruin.eventActive = true;
    ruin.flasher();
    // A run-in that isn't judged. Of the 40 seconds after it, the light must be on for more than 1
    // and fewer than 15.
    litFor(8);
    const float lit = litFor(40);
    EXPECT_GT(lit, 1);
    EXPECT_LT(lit, 15) << "it only flashes";
    ruin.eventActive = false;
    litFor(10);  // what had begun
    // Nothing new may begin once the event is over: after the 10 seconds of grace not one lit
    // frame is allowed.
    EXPECT_EQ(litFor(10), 0);
    EXPECT_FALSE(light.isActive());
}

TEST_F(PieceBehaviours, AStormClosesInOnWhoeverStandsAndDriftsOffAfterItsStroke) {
    SceneObject& cloud = engine.scene.make("cloud");
    cloud.setPosition({0, 7, 0});
    auto& storm = cloud.add<thunderCloud>();
    storm.lm = {engine.scene.make("anchor", &cloud)};
    storm.lml = engine.scene.make("flicker");
    storm.lml->setActive(false);
    struct Seen {
        float lowest = 99, highest = 0;
        int flickers = 0;
    };
    // before is called ahead of every step, so that a test can feed the cloud while time passes;
    // Seen keeps the extremes of its height and the number of steps with the flicker on.
    const auto watch = [&](float seconds, auto&& before) {
        Seen seen;
        for (float time = 0; time < seconds; time += 0.05f) {
            before(time);
            engine.frame(0.05f);
            seen.lowest = std::min(seen.lowest, cloud.position().y);
            seen.highest = std::max(seen.highest, cloud.position().y);
            seen.flickers += storm.lml->isActive();
        }
        return seen;
    };
    // Without a target the cloud drifts along x, bobs a quarter up and down around its height of
    // 7, and stays dark.
    const Seen far = watch(6, [](float) {});
    EXPECT_GT(cloud.position().x, 10);
    EXPECT_EQ(far.flickers, 0);
    EXPECT_NEAR(far.lowest, 6.75f, 0.1f);
    EXPECT_NEAR(far.highest, 7.25f, 0.1f);

    storm.goToTarget = true;
    // The target is on the ground, but the cloud must arrive above it, still at about 7.
    storm.targetPos = {60, 0, 40};
    const Seen near = watch(15, [&](float time) { storm.distanceFloat = time; });
    EXPECT_LT(glm::distance(cloud.position(), vec3(60, 7, 40)), 3);
    // Out of 300 steps, so the flicker must come often and yet be off for at least a third of the
    // time.
    EXPECT_GT(near.flickers, 40);
    EXPECT_LT(near.flickers, 200) << "it shines on";

    storm.goToTarget = false;
    // With the stroke behind it the cloud has to leave: from near 60 it must be back under 50
    // within 6 seconds, almost without a flicker.
    storm.didThunder = true;
    EXPECT_LT(watch(6, [](float) {}).flickers, 8);
    EXPECT_LT(cloud.position().x, 50);
}

TEST_F(PieceBehaviours, TheArmysDoorOpensOnceInEachLifeAndForItsOwnVehiclesOnly) {
    SceneObject &hinge = engine.scene.make("hinge"), &car = engine.scene.make("car");
    auto& nose = car.add<platform::BoxCollider>(vec3(1));
    auto& door = engine.scene.make("door").add<armyBaseDoorTrigger>();
    door.scharnier = hinge;
    const auto openAfter = [&](float seconds) {
        // The touch is given by hand, so the car needn't drive. The angle is taken without its
        // sign, as either way of swinging will do.
        door.onTrigger(nose);
        run(seconds);
        return std::abs(platform::angleBetween(0, hinge.angles().y));
    };
    EXPECT_EQ(openAfter(1), 0);
    car.setTag("eventVehicle");
    const float ajar = openAfter(2);
    EXPECT_GT(ajar, 30);
    // Each call touches the door again while the time adds up to 2, 2.5 and 6.5 seconds. A touch
    // in between must not start it over, so the angle only grows, up to 90.
    EXPECT_GT(openAfter(0.5f), ajar) << "it shuts before whoever touches it again";
    EXPECT_NEAR(openAfter(4), 90, 1);

    // Its base is taken down and laid anew, perhaps while it still opens.
    for (const float opens : {1.0f, 5.0f}) {
        // The first time round the door stands fully open; the second time it has had only 1
        // second and is still moving. Either way it must be shut afterwards, and open again at the
        // next touch.
        door.object().setActive(false);
        door.object().setActive(true);
        run(0.1f);
        EXPECT_EQ(platform::angleBetween(0, hinge.angles().y), 0) << "it still stands open";
        EXPECT_GT(openAfter(opens), 15) << "it opens only once";
    }
}

TEST_F(PieceBehaviours, EerieGroundChangesTheLightOnlyWhileThePlayerIsThere) {
    auto& light = engine.scene.makeTagged("lightPivot").add<lightManagerNew>();
    auto& manager = engine.scene.makeTagged("gameManager").add<gameManager>();
    SceneObject& player = engine.scene.makeTagged("mainCar");
    manager.carPlayer = player;
    manager.Person = true;
    auto& ground = engine.scene.make("ground").add<activityTrigger>();
    ground.targetColor = {0.3f, 0.2f, 0.5f};
    const vec3 storm(1, 0, 0);
    // Away comes first, to show that the ground does nothing by itself; the second absence shows
    // that it takes its mood back. The last round leaves the player there, as the next step needs.
    for (const bool isHere : {false, true, false, true}) {
        player.setPosition({isHere ? 5 : 500, 0, 0});
        run(0.05f);
        EXPECT_EQ(light.mood.has_value(), isHere);
    }
    // Another mood takes the place of the ground's own while he is still on it. When he leaves,
    // the ground may clear only what it has set itself, so this one has to stay.
    light.mood = storm;
    player.setPosition({500, 0, 0});
    run(0.05f);
    EXPECT_TRUE(light.mood == storm) << "it was changed for another reason";
}

}  // namespace
