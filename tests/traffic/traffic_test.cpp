/*
 * Places cars on a flat test town and checks how they keep to their lane, stop, overtake, reverse,
 * park and go back to their pools. The fixture sets up land, streets, game manager and traffic
 * manager once per test; cars are then spawned with a first target cell, and time passes only when
 * a test runs engine frames. The player is a bare object at first, and his distance decides
 * whether a car drives, is frozen or is taken away, so long tests move him along. Whether a camera
 * sees a car matters too, and the fixture adds none by itself.
 */
#include <gtest/gtest.h>

#include <glm/geometric.hpp>
#include <set>

#include "content/content.h"
#include "content/sounds/soundScene.h"
#include "core/layers.h"
#include "heard.h"
#include "listeners.h"
#include "platform/engine.h"
#include "platform/render/camera.h"
#include "run/gameManager.h"
#include "testTown.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/trafficManager.h"
#include "vehicles/drivingInput.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehiclePhysics.h"

using namespace game;
using platform::BoxCollider;
using platform::Clock;
using platform::Collider;

namespace {

// The pointers refer to objects owned by the scene inside engine, so they need no cleaning up.
class TrafficTest : public testing::Test {
protected:
    platform::Engine engine;
    platform::Scene& scene = engine.scene;
    SceneObject* player = nullptr;
    gameManager* manager = nullptr;
    trafficManager* traffic = nullptr;
    Grid* town = nullptr;

    void SetUp() override {
        content::addContent(engine);
        applyLayers(engine.physics);
        // Land everywhere, 120 by 120 cells of 8 units, so a test can fail because of the traffic
        // but not because of water.
        scene.makeTagged("land").add<platform::Land>(120, 120, 8.0f, [](int, int) { return true; });
        town = &scene.makeTagged("gridManager").add<TestTown>();
        player = &scene.make("player");
        manager = &scene.makeTagged("gameManager").add<gameManager>();
        manager->carPlayer = player;
        manager->isGameStarted = true;
        // This scope spans the making of the traffic manager and the assignment of its game
        // manager, and closes when SetUp returns.
        platform::Scene::Birth birth(scene);
        traffic = &scene.make("traffic").add<trafficManager>();
        traffic->gameManager = manager;
    }
    std::vector<SceneObject*> cars() { return scene.allTagged("trafficParent"); }
    // A second is 50 frames of one physics step. A fraction is rounded up to a whole frame, so
    // run(0.02f) is a single one.
    void run(float seconds) {
        for (int i = 0; i < seconds * 50; ++i) engine.frame(Clock::physicsStep);
    }
    /// Puts a car on the right-hand lane; it drives towards -z.
    SceneObject& send(const std::string& path, int i, int j) {
        // Cells are centred on multiples of 8, and a car facing -z has its right-hand side towards
        // -x. So cell 48, 54 gives x 382, two units right of the middle at 384, and z 432. The
        // cell and heading 0 are set in the spawn callback.
        return *scene.spawn(engine.resources.load(path), {8.0f * i - 2, 0.2f, 8.0f * j}, platform::yawRotation(180),
                            [&](SceneObject& car) {
                                car.get<laneDriver>()->headFor({{i, j}, {0}});
                            });
    }
    driveTrafficCar& drive(int i, int j, const char* kind = "cat1/2") {
        return *send(std::string("building modules/level1/traffic/") + kind, i, j).get<driveTrafficCar>();
    }
    /// Across that road.
    void addLight(float z = 400, bool forThisRoad = true) {
        // Mirroring the post along x makes the light count for cars on this road; unmirrored, it
        // belongs to the cross road. The trigger is as wide as the road cell but only half a unit
        // deep.
        SceneObject& post = scene.make("post");
        post.setLocal({384, 0, z}, platform::noRotation, {forThisRoad ? -1 : 1, 1, 1});
        SceneObject& light = scene.make("light", &post);
        light.setTag("stoplicht");
        light.setLayer(stoplicht);
        light.add<BoxCollider>(vec3(8, 3, 0.5f), vec3(0, 1, 0), Collider::Role::trigger);
    }
    /// Somebody watches that road.
    void watch(float z) {
        // Cars behave differently when seen: they may then neither disappear beside another one
        // nor be removed from a jam.
        SceneObject& eye = scene.make("eye");
        eye.setPose({382, 30, z}, platform::rotationOf(90, 0));
        eye.add<platform::Camera>();
    }
    static float speedOf(const SceneObject& car) { return glm::length(car.get<platform::RigidBody>()->velocity()); }
};

}  // namespace

TEST_F(TrafficTest, CarsKeepToTheRoadThroughManyJunctions) {
    player->setPosition({400, 0, 430});
    engine.frame(0.02f);
    driveTrafficCar& car = drive(48, 54);
    float way = 0;
    int beside = 0;  // s
    std::set<int> headings;
    for (int second = 0; second < 90; ++second) {
        vec3 before = car.object().position();
        run(1);
        ASSERT_TRUE(car.object().isActive()) << "after " << second << " s";
        const vec3 place = car.object().position();
        // Kept 20 units beside the car, near enough that it is neither frozen nor taken away, and
        // out of its lane.
        player->setPosition(place + vec3(20, 0, 0));
        way += glm::distance(before, place);
        headings.insert(car.currentDirection);
        // Adding half a cell before cutting off the fraction finds the nearest cell: x 382 gives
        // 386 / 8 = 48.25, hence 48, while 388 already gives 49.
        beside += !town->wegMatrix(static_cast<int>((place.x + 4) / 8), static_cast<int>((place.z + 4) / 8));
    }
    EXPECT_GT(way, 500);
    EXPECT_LT(beside, 9) << "it may cut a corner";
    EXPECT_GE(headings.size(), 3u) << "never turned";
}

TEST_F(TrafficTest, GoesOnAlongItsRoadWhenItHasMissedItsCell) {
    player->setPosition({400, 0, 430});
    engine.frame(0.02f);
    for (const float aside : {-5.0f, 5.0f}) {  // units from the cell's middle
        // The target cell has its middle at 384, 440, but the car is set down 5 units to one side
        // of it, just 4 units before it and at speed 14, so it rushes past. It must then take its
        // road onwards instead of turning back.
        SceneObject& car = drive(48, 55).object();
        car.setPosition({384 + aside, 0.2f, 444});
        car.get<platform::RigidBody>()->setVelocity({0, 0, -14});
        run(3);
        EXPECT_LT(car.position().z, 425) << "circles around it";
        car.destroy();
    }
}

TEST_F(TrafficTest, StopsForRedAndForThePlayerOnly) {
    player->setPosition({400, 0, 430});
    engine.frame(0.02f);
    driveTrafficCar& car = drive(48, 57);
    // The car starts at z 456 and meets the light of the cross road at 430 first. It has to pass
    // that one and stop for its own at 400, which the two limits on z check together.
    addLight(430, false);
    addLight();

    manager->allowedDirection = 90;
    run(8);
    EXPECT_LT(car.object().position().z, 420) << "stopped for the lights of the cross road";
    EXPECT_GT(car.object().position().z, 400) << "ran a red light";
    const float waits = car.object().position().z;
    manager->allowedDirection = 180;  // the opposite heading has green too
    run(3);
    EXPECT_LT(car.object().position().z, waits - 5) << "sleeps at green";

    SceneObject& own = scene.make("own car");
    // Set in its way only after it has started at green, so the player's car is the one reason
    // left to stop. It is recognised by currentMainCar; the bare player object has no collider.
    own.setPosition(car.object().position() + car.object().forward() * 9.0f);
    own.add<BoxCollider>(vec3(3, 2, 3));
    own.add<healthManager>().currentMainCar = true;
    run(4);
    // The box is 3 units deep, so 1.5 is its near face, which the car's origin must not have
    // reached.
    EXPECT_GT(car.object().position().z, own.position().z + 1.5f) << "drove into the player";
}

TEST_F(TrafficTest, ARedLightHoldsFastAndHeavyOnes) {
    player->setPosition({400, 0, 430});
    engine.frame(0.02f);
    scene.spawn(engine.resources.load("building modules/level1/region0/veg/stoplicht/1"), {376, 0, 400});
    for (const char* kind : {"cat1/2", "cat2/0", "cat3/0"}) {
        manager->allowedDirection = 90;
        SceneObject& car = drive(48, 55, kind).object();
        // Forces 15 units/s in every frame down to z 410, whatever braking the car attempts. From
        // there it has 14 units to stop before 396, which takes a deceleration of about 8
        // units/s².
        while (car.position().z > 410) {
            car.get<platform::RigidBody>()->setVelocity({0, 0, -15});
            run(0.02f);
        }
        run(2);
        EXPECT_GT(car.position().z, 396) << kind << " is on the junction";
        EXPECT_LT(speedOf(car), 0.5f);
        car.destroy();
    }
}

TEST_F(TrafficTest, OnlyRammedOnesSlideWhenTheyArePushed) {
    player->setPosition({400, 0, 430});
    manager->allowedDirection = 90;
    engine.frame(0.02f);
    addLight();
    const vec3 aside(10, 0, 0), onwards(0, 0, -10);
    // Both kinds of car go through the same three cases: rammed and pushed sideways, rammed and
    // pushed onwards, and pushed sideways without having been rammed.
    for (const char* kind : {"building modules/level1/traffic/cat1/2", "cars/extraTraffic"})
        for (const auto& [push, isRammed] : {std::pair(aside, true), {onwards, true}, {aside, false}}) {
            SceneObject& car = send(kind, 48, 54);
            // Four seconds bring it to rest at the red light, so the distance measured afterwards
            // comes from the push and not from driving.
            run(4);
            if (isRammed) car.get<vehicleController>()->hitByPlayer();
            const vec3 from = car.position();
            car.get<platform::RigidBody>()->setVelocity(push);
            run(1.5f);
            const float way = glm::distance(car.position(), from);
            EXPECT_EQ(way > 6, isRammed) << kind << ": " << way;
            // Getting in must restore the grip that the ramming took away.
            car.get<vehicleController>()->enter();
            EXPECT_GT(car.get<vehiclePhysics>()->tireFriction, 0.5f) << "slides on under the player";
            car.destroy();
        }
}

TEST_F(TrafficTest, BeforeTheRunItStopsBehindThePlayersCarAtRed) {
    manager->isGameStarted = false;
    manager->allowedDirection = 90;
    player->setPosition({400, 0, 430});
    engine.frame(0.02f);
    addLight();
    SceneObject& own = *scene.spawn(engine.resources.load("cars/player"), {382, 0.1f, 406}, platform::yawRotation(180));
    // The player's car stands 6 units before the light, so the one behind has to stop for it
    // before it gets to the light. The upper limit of 414 makes sure that it has really closed up
    // and did not halt far back.
    own.get<drivingInput>()->stopTheCar = true;
    const driveTrafficCar& car = drive(48, 55);
    run(8);
    EXPECT_NEAR(own.position().z, 406, 0.02f) << "was bumped into";
    EXPECT_LT(car.object().position().z, 414);
}

TEST_F(TrafficTest, RoadsFillUpToTheirCapAndReleaseWhatIsFar) {
    player->setPosition({480, 0, 480});
    traffic->loadInitial();
    EXPECT_TRUE(cars().empty());
    // The fourth argument stands in for the random draw: 99 is above the chance of a car, 0 passes
    // it.
    traffic->placeTrafficCarWithChance(48, 55, 0, 99, Region::outerCountryside);
    EXPECT_TRUE(cars().empty()) << "a draw above the chance";
    // The player is at cell 60, 60, so this is the cell next to him.
    traffic->placeTrafficCarWithChance(60, 61, 0, 0, Region::outerCountryside);
    EXPECT_TRUE(cars().empty()) << "it would drive into the player at once";
    traffic->maxTrafficActiveAmount[Region::town] = 8;
    // Twenty tries on two roads, even rows on column 48 and odd rows on column 60, for a cap of
    // eight.
    for (int j = 50; j < 70; ++j) traffic->placeTrafficCarWithChance(j % 2 ? 60 : 48, j, 0, 0, Region::town);
    EXPECT_EQ(scene.all<driveTrafficCar>().size(), 8u);
    for (const auto* driver : scene.all<driveTrafficCar>()) {
        const SceneObject& car = driver->object();
        // Projecting the offset from the middle of the cell onto the car's own right-hand side
        // gives the same sign for every heading: 2 in the driving lane, 4.5 when parked at the
        // edge.
        const float aside = glm::dot(car.position() - vec3(8 * driver->xPos, 0, 8 * driver->yPos), car.right());
        EXPECT_NEAR(aside, driver->isParked ? 4.5f : 2, 0.5f) << "of the middle of the road";
    }

    EXPECT_TRUE(std::ranges::any_of(scene.all<driveTrafficCar>(), &driveTrafficCar::isParked));

    player->setPosition({0, 0, 0});
    run(0.1f);
    EXPECT_TRUE(cars().empty()) << "cars beyond 80 units go back to their pool";
    // Succeeds only if the released cars no longer count towards the cap of eight. The cell is
    // some 25 units from the player, near enough to stay and too far to be refused.
    traffic->placeTrafficCarWithChance(1, 3, 0, 0, Region::town);
    EXPECT_FALSE(cars().empty());
}

TEST_F(TrafficTest, GoesTheWayThatItsLaneLeads) {
    player->setPosition({424, 0, 424});
    traffic->loadInitial();
    // A parked car would not move, so none may be drawn here.
    traffic->parkedChance = {};
    for (const int rotation : {0, 90, 180, 270}) {
        SCOPED_TRACE(rotation);
        const bool alongX = rotation % 180 == 90;
        // The road along x needs the two coordinates swapped, or the car would be placed beside a
        // road.
        traffic->placeTrafficCarWithChance(alongX ? 54 : 48, alongX ? 48 : 54, rotation, 0, Region::city);
        ASSERT_EQ(cars().size(), 1u);
        // 14 units off on both axes keeps the car awake without standing in the way of any of the
        // four headings.
        player->setPosition(cars()[0]->position() + vec3(14, 0, 14));
        SceneObject& car = *cars()[0];
        const vec3 place = car.position(), ahead = car.forward(), right = car.right();
        run(2.5f);
        const vec3 way = car.position() - place;
        EXPECT_GT(glm::dot(way, ahead), 8);
        EXPECT_LT(std::abs(glm::dot(way, right)), 1.5f);
        // Switched off so that the next pass again finds exactly one car.
        car.setActive(false);
    }
}

TEST_F(TrafficTest, AnotherThemeBringsOtherCarsButNeverTakesThePlayers) {
    player->setPosition({480, 0, 480});
    traffic->loadInitial();
    for (int j = 50; j < 60; ++j) traffic->placeTrafficCarWithChance(48, j, 0, 0, Region::city);
    ASSERT_GE(cars().size(), 2u);
    SceneObject* taken = cars()[0];
    manager->carPlayer = taken;
    // Marks the car as taken over: it no longer drives by itself and somebody sits in it. That is
    // what spares it when the theme changes.
    taken->get<driveTrafficCar>()->driveAsTraf = false;
    taken->get<driveTrafficCar>()->characterInCar = true;
    traffic->switchToLevel(2);
    run(0.5f);
    EXPECT_EQ(cars(), std::vector<SceneObject*>{taken});
    EXPECT_EQ(traffic->activeLevel, 2);
    for (const TrafficZone& zone : traffic->levelZones) EXPECT_FALSE(zone.trafficList.empty());
    // A reference that turns false once the object is gone; the plain pointer could not be tested
    // after that.
    const platform::Ref<SceneObject> left = taken;
    // As soon as he has left it and is far away, the car is destroyed rather than put back, since
    // the pool it came from went with the old theme.
    manager->carPlayer = player;
    taken->get<driveTrafficCar>()->characterInCar = false;
    player->setPosition({0, 0, 0});
    run(0.1f);
    EXPECT_FALSE(left) << "its pool is gone";
}

TEST_F(TrafficTest, OvertakesWhoIsSlowerAndCallsAtThePlayer) {
    content::makeSoundManager(scene);
    player->setPosition({400, 0, 430});
    engine.frame(0.02f);
    SceneObject& car = drive(48, 57).object();
    run(1.2f);
    SceneObject& slow = drive(48, 55).object();
    const vec3 ahead = car.position() + car.forward() * 9.5f;
    const auto roll = [&](float seconds) {
        for (float time = 0; time < seconds; time += 0.02f) {
            // The slow car is placed anew in each frame on a straight line at 4 units/s, starting
            // 9.5 units ahead, so its own driver has no say. After 2 s it is 17.5 units from where
            // the roll began.
            slow.setPose(ahead + car.forward() * (4 * time), platform::yawRotation(180));
            slow.get<platform::RigidBody>()->setVelocity({0, 0, -4});
            engine.frame(0.02f);
        }
    };
    roll(2);
    // The car began at x 382. Beyond 384 it is over the middle of the road and passing.
    EXPECT_GT(car.position().x, 384) << "it stays behind";
    slow.destroy();
    EXPECT_FALSE(isHeard(engine, "carHorn"));

    // Makes it halt, so that the obstacle can be put in front of a standing car. The box is 6
    // units wide to leave no room for passing.
    car.get<driveTrafficCar>()->steppingIn = true;
    run(1.5f);
    car.get<driveTrafficCar>()->steppingIn = false;
    SceneObject& own = scene.make("own car");
    own.setPosition(car.position() + car.forward() * 4.7f);
    own.add<BoxCollider>(vec3(6, 2, 1));
    own.add<healthManager>().currentMainCar = true;
    int calls = 0;
    bool wasHeard = false;
    for (int i = 0; i < 100; ++i, engine.frame(0.02f)) {
        const bool now = isHeard(engine, "carHorn");
        // Counts the moments when the horn begins, not the frames in which it sounds, so one long
        // call is one.
        calls += now && !wasHeard;
        wasHeard = now;
    }
    EXPECT_EQ(calls, 1);
}

TEST_F(TrafficTest, VanishesFromAnotherOneOnlyRightAfterItCame) {
    player->setPosition({400, 0, 430});
    engine.frame(0.02f);
    SceneObject& first = drive(48, 54).object();
    first.get<driveTrafficCar>()->isParked = true;
    // Being a second older is what protects the first car: when two are too close, the one that
    // has just come has to go.
    run(1.1f);
    first.setPosition(first.position() + vec3(0, 0, 3.3f));
    SceneObject& second = drive(48, 54).object();
    run(0.2f);
    EXPECT_TRUE(first.isActive());
    EXPECT_FALSE(second.isActive());

    // At this distance the cars no longer drive, but the newcomer must still give way. The fourth
    // one stands some 13 units from the first and shows that distance alone does not remove it.
    player->setPosition(first.position() + vec3(60, 0, 0));  // where all are frozen
    run(0.1f);
    SceneObject &third = drive(48, 54).object(), &fourth = drive(48, 56).object();
    third.setPosition(first.position());
    run(0.2f);
    EXPECT_TRUE(first.isActive());
    EXPECT_FALSE(third.isActive());
    EXPECT_TRUE(fourth.isActive());

    // In view of a camera a newcomer stays even here, because it would disappear before the
    // player's eyes.
    watch(first.position().z);
    SceneObject& seen = drive(48, 54).object();
    run(0.2f);
    EXPECT_TRUE(seen.isActive());
}

TEST_F(TrafficTest, WaitsForWhoGetsInAndStandsOnceItHasHitHim) {
    player->setPosition({400, 0, 430});
    engine.frame(0.02f);
    driveTrafficCar& car = drive(48, 57);
    run(1);
    ASSERT_GT(speedOf(car.object()), 2);
    car.steppingIn = true;
    run(2);
    EXPECT_LT(speedOf(car.object()), 0.1f);
    car.steppingIn = false;
    run(1.5f);
    EXPECT_GT(speedOf(car.object()), 2);
    // Unlike steppingIn, nothing takes this back while the car is in use. Switching it off and on,
    // as its pool does, has to clear it, or it would stand for ever in its next place.
    car.hasHitPlayer();
    run(4);
    EXPECT_LT(speedOf(car.object()), 0.1f);
    car.object().setActive(false);
    run(4);
    car.object().setActive(true);
    run(1);
    EXPECT_GT(speedOf(car.object()), 2) << "in its next life it has forgotten that";
}

TEST_F(TrafficTest, RestsWhereNobodyIsAndGoesOnAsItWas) {
    player->setPosition({400, 0, 430});
    engine.frame(0.02f);
    SceneObject& car = drive(48, 57).object();
    run(1);
    const float speed = speedOf(car);
    player->setPosition(car.position() + vec3(50, 0, 0));
    run(0.1f);
    const vec3 place = car.position();
    run(1);
    // Compared exactly, since a frozen car must not creep at all.
    EXPECT_EQ(car.position(), place);
    player->setPosition(car.position() + vec3(20, 0, 0));
    // Two frames are too short to pick up speed again from rest, so the old speed must have been
    // kept and given back.
    run(0.04f);
    EXPECT_GT(speedOf(car), speed - 1);

    manager->isGameStarted = false;  // the main screen lets nobody wait out there
    player->setPosition(car.position() + vec3(50, 0, 0));
    run(0.1f);
    EXPECT_FALSE(car.isActive());
}

TEST_F(TrafficTest, BacksOutOfAJamIfSomebodySeesItAndIsGoneElse) {
    player->setPosition({400, 0, 430});
    engine.frame(0.02f);
    scene.make("wall").add<BoxCollider>(vec3(30, 6, 2), vec3(384, 0, 420));
    // The unseen pass has to come first, because the camera stays in the scene once it has been
    // added.
    for (const bool isSeen : {false, true}) {
        if (isSeen) watch(430);
        SceneObject& car = drive(48, 54).object();
        float back = 500, farthest = 0;
        for (int i = 0; i < 400 && car.isActive(); ++i, engine.frame(0.02f)) {
            // The lowest z so far is the nearest it got to the wall, and farthest is how much it
            // has come back from there: down to 424 and then at 427 makes 3. Unseen, it must be
            // gone within 8 s without having backed out.
            back = std::min(back, car.position().z);
            farthest = std::max(farthest, car.position().z - back);
        }
        EXPECT_EQ(car.isActive(), isSeen);
        EXPECT_EQ(farthest > 1, isSeen);
        car.destroy();
    }
}

TEST_F(TrafficTest, SomeWhoAreParkedDriveOffLater) {
    player->setPosition({480, 0, 480});
    engine.frame(0.02f);
    std::vector<const driveTrafficCar*> cars;
    for (int n = 0; n < 60; ++n) {
        driveTrafficCar& car = drive(48 + 12 * (n % 2), 47 + n / 3);
        car.isParked = true;
        cars.push_back(&car);
        car.object().get<platform::RigidBody>()->freeze();
        // Moved to a grid with 10 units between neighbours and frozen, so they neither touch nor
        // remove each other. The farthest corner is 57 units from the player, within the 80 at
        // which cars are taken away.
        car.object().setPosition({440 + n % 8 * 10, 0.2f, 440 + n / 8 * 10});
    }
    const auto parked = [&] { return std::ranges::count_if(cars, &driveTrafficCar::isParked); };
    run(4.5f);
    // The choice falls between 4.5 and 5.5 s: until then all stay, afterwards some have left and
    // more than a third remain.
    EXPECT_EQ(parked(), 60);
    run(1);
    EXPECT_LT(parked(), 60);
    EXPECT_GT(parked(), 20);
}

TEST_F(TrafficTest, RobbersRunEachLightAndTheirEndEndsTheRobbery) {
    auto& events = ToldActivities::in(scene);
    player->setPosition({400, 0, 430});
    manager->allowedDirection = 90;
    engine.frame(0.02f);
    addLight();
    const auto getAway = [&]() -> driveTrafficCar& {
        SceneObject* car = scene.spawn(engine.resources.load("gebieden/bankItems/vluchtAuto"), {382, 0.2f, 448},
                                       platform::yawRotation(180), [](SceneObject& object) {
                                           auto* driver = object.get<driveTrafficCar>();
                                           // The first cell and target are set by hand: the middle
                                           // of cell 48, 55 is at 384, 440, 8 units ahead of the
                                           // car.
                                           driver->xPos = 48, driver->yPos = 55;
                                           driver->currentTarget = {384, 0, 440};
                                       });
        return *car->get<driveTrafficCar>();
    };
    driveTrafficCar& car = getAway();
    engine.frame(0.02f);
    EXPECT_GT(speedOf(car.object()), 15) << "they are off at once";
    run(3);
    EXPECT_LT(car.object().position().z, 398) << "they wait at red";
    // Dropped 4 units below the ground, it must be back above it after a single frame, or the
    // robbery could never be ended.
    car.object().setPosition(car.object().position() - vec3(0, 4, 0));
    engine.frame(0.02f);
    EXPECT_GT(car.object().position().y, 0) << "they are lost in the ground";
    EXPECT_EQ(events.told.size(), 0u);
    // The robbery is told once per car, by whichever comes first, entering it or wrecking it. The
    // second car shows that a wreck alone is enough.
    car.enter();
    EXPECT_EQ(events.told.size(), 1u);
    car.wreck();
    EXPECT_EQ(events.told.size(), 1u) << "it is his by now";
    getAway().wreck();
    EXPECT_EQ(events.told.size(), 2u);
}
