/*
 * Checks the pools of people and vehicles that fill the streets, on the empty square of
 * SquareTest. Crowd has a peasantManager whose lists are filled by onTheme; afterwards spawn
 * orders bring people out, and setting them inactive sends them back for another life. Placed puts
 * a trafficManager and the placed vehicles on one object, sends orders through the trafficManager
 * and looks at what stands around a cell. The last test lets trains run through the square and
 * follows their horns, their colliders and their disappearance.
 */
#include <cmath>
#include <functional>

#include "content/vehicles/trains.h"
#include "people/walk.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/particleSystem.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/peasantInput.h"
#include "traffic/peasantManager.h"
#include "traffic/placedVehicles.h"
#include "traffic/railways.h"
#include "traffic/squareTest.h"
#include "traffic/trafficManager.h"
#include "traffic/trainBehaviour.h"
#include "world/generation/tilePicker.h"

/// Those who fill the streets, on an empty square.
namespace game {

namespace {

class Crowd : public SquareTest {
protected:
    // Member initialisers run before SetUp, so the manager exists before the content and the town
    // do. Tests call onTheme before they place anybody.
    peasantManager& crowd = scene.makeTagged("peasantManager").add<peasantManager>();

    // The people waiting in the pool are inactive and not among these, which is why place can
    // expect exactly one.
    std::vector<peasantInput*> people() { return scene.all<peasantInput>(); }
    peasantInput& place(int rotation, Region::Code region = Region::town) {
        // Sends everybody back first, so that the one who comes is the one returned. A reference
        // from an earlier call may therefore point to an inactive person, or to the same one in a
        // new life.
        for (auto* one : people()) one->object().setActive(false);
        crowd.onSpawn(
            {.kind = TileSpawn::pedestrian, .i = 54, .j = 54, .rotation = rotation, .random = 99, .region = region});
        // An exception, because the ASSERT macros of GoogleTest work only in functions that return
        // void.
        if (people().size() != 1) throw std::runtime_error("nobody comes");
        return *people().front();
    }
};

TEST_F(Crowd, IsSmallerOnSlowDevicesAndChangesWithTheTheme) {
    // With true the lists are expected to be full at once; with false, further down, they get 1.5
    // s.
    crowd.onTheme(0, true);
    for (const PeasantZone& zone : crowd.levelZones) EXPECT_EQ(zone.peasantList.size(), 20u);
    // The Ref turns false once its object is destroyed, which shows that the people of the old
    // theme do not linger.
    const platform::Ref<SceneObject> before = crowd.levelZones[0].peasantList[0];
    crowd.onTheme(3, false);
    EXPECT_FALSE(before);
    EXPECT_EQ(crowd.activeLevel, 3);
    // No frame runs between the two changes. If both filled the lists, there would be 40 in a zone
    // instead of 20.
    crowd.onTheme(2, false);  // at once again
    seconds(1.5f);
    for (const PeasantZone& zone : crowd.levelZones) {
        EXPECT_EQ(zone.peasantList.size(), 20u) << "those of two themes";
        for (const SceneObject* one : zone.peasantList) EXPECT_FALSE(one->isActive());
    }
    // The store is changed before a second manager is made, which then keeps 5 people in a zone
    // instead of 20.
    engine.store.set("battery", 1);
    auto& saving = scene.make("saving").add<peasantManager>();
    saving.onTheme(0, true);
    EXPECT_EQ(saving.levelZones[0].peasantList.size(), 5u);
    // The battery setting still holds here, so an empty list, rather than one of 5, comes from the
    // match.
    scene.isMatch = true;
    auto& match = scene.make("match").add<peasantManager>();
    match.onTheme(0, true);
    EXPECT_TRUE(match.levelZones[0].peasantList.empty());
}

TEST_F(Crowd, ComesOntoTheSidewalkInEitherDirectionOrOutOfACar) {
    crowd.onTheme(0, true);
    int reversed = 0;
    // Odd rounds are in town and even ones in the inner countryside, where people are expected to
    // walk at random.
    for (int n = 0; n < 40; ++n) {
        peasantInput& walker = place(90, n % 2 ? Region::town : Region::innerCountryside);
        const vec3 away = walker.object().position() - vec3(8 * 54, 0, 8 * 54);
        EXPECT_LT(glm::length(away), 2.2f);
        // The offset is measured along his own right-hand side, so he must stand beside the middle
        // line of the cell, whichever way he faces.
        EXPECT_GT(std::abs(glm::dot(away, walker.object().right())), 0.4f);
        EXPECT_EQ(walker.randomWalk, n % 2 == 0);
        EXPECT_FALSE(walker.fromVehicle);
        // The rotation is 90 in all 40 rounds, so facing either way along x comes from chance. The
        // bounds of 5 and 35 leave room for uneven luck but fail if one direction never comes.
        reversed += walker.object().forward().x > 0;
    }
    EXPECT_GT(reversed, 5);
    EXPECT_LT(reversed, 35);

    // placeDriver does not go through place, so the square is cleared by hand.
    for (auto* one : people()) one->object().setActive(false);
    crowd.placeDriver({436, 0.2f, 433}, 180, Region::town);
    ASSERT_EQ(people().size(), 1u);
    peasantInput& driver = *people().front();
    EXPECT_LT(glm::distance(driver.object().position(), vec3(436, 0.4f, 433)), 0.1f);
    EXPECT_TRUE(driver.fromVehicle);
    EXPECT_FALSE(driver.randomWalk);
    seconds(0.1f);
    EXPECT_EQ(move(driver), "stepOut");
    // He starts at z 433, so he has to get more than 5 units away within 4 s.
    EXPECT_TRUE(until([&] { return driver.object().position().z < 428; }, 4)) << "he waits for his car";
    // The pool may hand out the same person again, and the mark from his time as a driver must not
    // stay on him.
    EXPECT_FALSE(place(90).fromVehicle) << "in his next life he walks";

    for (auto* one : people()) one->object().setActive(false);
    auto& taken =
        *scene.spawn(engine.resources.load("building modules/level1/traffic/cat1/0"), here)->get<driveTrafficCar>();
    // The car stands at 436 / 8 = 54.5, so cells 53 to 55 give it town on all sides.
    for (int i = 53; i < 56; ++i)
        for (int j = 53; j < 56; ++j) town->region.set(i, j, Region::town);
    // Nobody is cleared away between the rounds. One person after the second means that taking the
    // same car again does not add another driver.
    for (const char* time : {"the first time", "again"}) {
        taken.enter();
        EXPECT_EQ(people().size(), 1u) << "the player takes his car " << time;
        taken.leave();
    }
}

/// Whatever happened to him before he went back to his pool, he walks as he did the first time.
TEST_F(Crowd, BeginsAnewWithEachLife) {
    // Lays a sidewalk through cell 54, 54, where place puts him, long enough for the walks that
    // are compared.
    for (int i = 40; i < 70; ++i) town->sidewalkMatrix.set(i, 54, true);
    crowd.onTheme(0, true);
    const auto walk = [&] {
        engine.random.reseed(3);  // the same one comes, and the dice fall as before
        return Walk(place(90), 3, [&](float time) { seconds(time); });
    };
    // The yardstick, taken before anything has happened to him.
    const Walk first = walk();
    ASSERT_EQ(first.lastMove(), "walk");
    const vec3 beside(2, 0, 0);
    // Ways to end a life in the middle of something: begin sets it off, and after the given time
    // he goes back to the pool. Two pairs start alike and differ in how far they get: after 0.7 s
    // he lies, after 1.3 s he is getting up.
    const struct {
        const char* last;
        std::function<void(peasantInput&)> begin;
        float lasts;  ///< s
    } lives[] = {
        {"walked", [](auto&) {}, 0.1f},
        {"ran", [](auto& one) { one.goRun(); }, 0.5f},
        {"leapt aside", [&](auto& one) { one.aboutToGetHit(one.object().position() + beside, 20, 0); }, 0.1f},
        {"stepped back", [&](auto& one) { one.aboutToGetHit(one.object().position() + beside, 5, 0); }, 0.5f},
        {"fell", [](auto& one) { one.makeRagdoll(false); }, 0.7f},
        {"got up", [](auto& one) { one.makeRagdoll(false); }, 1.3f},
        {"swam", [](auto& one) { one.triggerWater(); }, 0.5f},
        {"waited for a taxi", [](auto& one) { one.makeTaxiPeasant(); }, 0.5f},
        {"fled from a car", [&](auto& one) { car(one.object().position() + vec3(0, 0, 4)); }, 1},
        {"was thrown out of his car", [](auto& one) { one.fromVehicle = true, one.stepOutVehicle(); }, 0.4f},
        {"fled from the thief", [](auto& one) { one.fromVehicle = true, one.stepOutVehicle(); }, 3},
    };
    for (const auto& life : lives) {
        SCOPED_TRACE(std::string("in his last life he ") + life.last);
        // The same seed as in walk, so the life that is disturbed belongs to the person who is
        // compared afterwards.
        engine.random.reseed(3);
        peasantInput& walker = place(90);
        // Six frames of ordinary life before something happens to him.
        seconds(0.1f);
        life.begin(walker);
        seconds(life.lasts);
        walker.object().setActive(false);
        // A car left beside him would frighten him again during the walk that is compared, and the
        // difference would not come from his last life.
        for (auto* vehicle : scene.allTagged("mainCar")) vehicle->setPosition(here + vec3(0, 0, 10));
        seconds(0.3f);
        for (const auto* drops : scene.all<platform::ParticleSystem>())
            EXPECT_FALSE(drops->emitting && drops->object().name == "effects/ripples") << "the water still moves";
        // Places him once more with the same seed; whatever his last life left behind would show
        // as a difference from the first walk.
        walk().expectLike(first);
    }
}

TEST_F(Crowd, OneOfThemWaitsForTheTaxi) {
    crowd.taxiPeasantCircle = scene.make("circle");
    crowd.onTheme(0, true);
    // The player does not drive a taxi yet, so nobody may wait for one.
    EXPECT_FALSE(place(90).isTaxiPeasant);
    SceneObject& taxi =
        *scene.spawn(engine.resources.load("building modules/level1/traffic/cat1/0"), here + vec3(25, 0.3f, 0));
    // Frozen, so that the taxi keeps its distance while people are placed.
    taxi.get<platform::RigidBody>()->freeze();
    taxi.get<driveTrafficCar>()->isTaxi = true;
    run->carPlayer = taxi;
    EXPECT_FALSE(place(90, Region::innerCountryside).isTaxiPeasant) << "out there";
    const peasantInput& customer = place(90);
    EXPECT_TRUE(customer.isTaxiPeasant);
    // The first customer is still in the street, so the second person must come as an ordinary
    // one.
    crowd.placePeasant(52, 54, 90, 99, Region::town);
    EXPECT_EQ(std::ranges::count_if(people(), &peasantInput::isTaxiPeasant), 1);
    seconds(0.1f);
    EXPECT_TRUE(crowd.taxiPeasantCircle->isActive());
    EXPECT_NEAR(crowd.taxiPeasantCircle->position().x, customer.object().position().x, 0.1f);
    // Once the player is out of the taxi, the circle has to go within six frames.
    run->carPlayer = player;
    seconds(0.1f);
    EXPECT_FALSE(crowd.taxiPeasantCircle->isActive());
}

class Placed : public SquareTest {
protected:
    // The manager and the placed vehicles share this object; the tests give their orders to the
    // manager's onSpawn.
    SceneObject& streets = scene.make("traffic");
    trafficManager& traffic = streets.add<trafficManager>();
    placedVehicles& vehicles = streets.add<placedVehicles>();
    ToldActivities& events = ToldActivities::in(scene);

    // Looks at roots only, so the parts of a vehicle are not counted beside it, and ignores
    // height. The radius of 14 units is less than two cells, so the tests lay their kinds at least
    // 10 cells apart.
    std::vector<SceneObject*> at(int i, int j) {
        std::vector<SceneObject*> found;
        for (const char* tag :
             {"trafficParent", "eventVehicle", "helicopter", "plane", "mainCar", "yacht", "industrialVehicle"})
            for (SceneObject* one : scene.allTagged(tag))
                if (!one->parent() && glm::distance(one->position() * vec3(1, 0, 1), vec3(8 * i, 0, 8 * j)) < 14)
                    found.push_back(one);
        return found;
    }
};

TEST_F(Placed, StandWhereTheirKindStandsAndOnlyOnce) {
    // The map has the circuit and the bank and nothing else, and the expectations below rest on
    // that.
    vehicles.load({MissionArea::circuit, MissionArea::none}, {Special::bank, Special::none});
    const auto lay = [&](const char* type, int i, int amount = 1) {
        traffic.onSpawn(
            {.kind = TileSpawn::gebiedItem, .i = i, .j = 54, .rotation = 0, .type = type, .amount = amount});
        return at(i, 54);
    };
    const auto helicopters = lay("heli", 20, 3);
    ASSERT_EQ(helicopters.size(), 1u) << "there is one pad";
    EXPECT_TRUE(helicopters[0]->get<platform::RigidBody>()->isKinematic());
    EXPECT_NEAR(helicopters[0]->position().y, 1.4f, 0.05f);
    // The first helicopter still stands there, so a second order for the same cell must add
    // nothing.
    EXPECT_EQ(lay("heli", 20).size(), 1u) << "one in the other";

    const auto race = lay("circuitCar", 40, 6);
    ASSERT_EQ(race.size(), 6u);
    for (size_t n = 0; n < 6; ++n) {
        ASSERT_TRUE(events.raceCars[n]);
        // Compares each car with those before it, so every pair on the grid is checked once.
        for (size_t other = 0; other < n; ++other)
            EXPECT_GT(glm::distance(events.raceCars[n]->position(), events.raceCars[other]->position()), 3);
        EXPECT_LT(events.raceCars[n]->forward().x, -0.9f);
    }
    const auto robbers = lay("vluchtAuto", 60);
    ASSERT_EQ(robbers.size(), 1u);
    const auto& driver = *robbers[0]->get<driveTrafficCar>();
    EXPECT_FALSE(driver.isParked);
    // The car stands near cell 60, 54, but its first target is 6 cells lower in i and 5 lower in
    // j: cell 54, 49, which is 432, 392 in units.
    EXPECT_EQ(driver.xPos, 54);
    EXPECT_EQ(driver.yPos, 49);
    EXPECT_EQ(driver.currentTarget, vec3(8 * 54, 0, 8 * 49));
    EXPECT_TRUE(lay("fireFightTruck", 80).empty()) << "this map has no industry";
    EXPECT_TRUE(lay("zombieCar", 90).empty());

    int forklifts = 0;
    // Tries 20 values, 0 to 95, of which 2 may bring a forklift, so one in ten. Each one found is
    // set inactive at once, or the next round would count it again.
    for (int random = 0; random < 100; random += 5) {
        traffic.onSpawn({.kind = TileSpawn::other, .i = 100, .j = 54, .type = "heftruck", .random = random});
        for (SceneObject* one : at(100, 54)) ++forklifts, one->setActive(false);
    }
    EXPECT_EQ(forklifts, 2);
}

TEST_F(Placed, LowSpecAndMatchesHaveFewerCars) {
    engine.store.set("battery", 1);
    traffic.mainCarItem = engine.resources.load("cars/extraTraffic");
    traffic.onTheme(1, true);
    EXPECT_EQ(traffic.activeLevel, 1);
    EXPECT_EQ(traffic.levelZones[0].trafficList.size(), 4u);
    EXPECT_EQ(traffic.levelZones[1].trafficList.size(), 6u);
    traffic.onTheme(3, false);
    // Again without a frame between the two changes; lists filled twice would hold 8 instead of 4.
    traffic.onTheme(2, false);  // at once again
    seconds(1);
    EXPECT_EQ(traffic.activeLevel, 2);
    EXPECT_EQ(traffic.levelZones[0].trafficList.size(), 4u) << "those of two themes";
}

TEST_F(Placed, TrainsBlowTheirHornAndWhoeverStandsThere) {
    {
        platform::Scene::Birth birth(scene);
        content::addRailways(streets);
    }
    auto& lines = *streets.get<railways>();
    // The line runs along x 432 from z 40 to z 920, so the player at z 480 stands beside its
    // middle.
    traffic.setupTrain(54, 5, 54, 115, 0);
    player->setPosition({8 * 54 + 6, 0, 480});
    seconds(0.05f);
    const auto& trains = lines.trainList[0].trains;
    ASSERT_EQ(trains.size(), 2u);
    // Objects tagged as traffic on the trainCollider layer, one for each engine or carriage of the
    // two trains.
    const auto standIns = [&] {  // for drivers and for people
        auto all = scene.allTagged("traffic");
        std::erase_if(all, [](const SceneObject* one) { return one->layer() != trainCollider; });
        return all;
    };
    EXPECT_EQ(standIns().size(), trains[0]->object().children().size() + trains[1]->object().children().size());
    trainBehaviour& train = *trains[0];
    const vec3 ahead = train.object().forward() * static_cast<float>(train.moveDir);
    // Puts the leading end 60 units short of z 480, whichever way the train runs. Its position is
    // that of its low end, so when it runs up z its length comes off as well: with a trainLength
    // of 7, 480 - 60 - 64 = 356. Running down, it starts at 540.
    train.depart(480 - 60 * ahead.z - (ahead.z > 0 ? 8.0f * static_cast<float>(train.trainLength + 1) : 0));
    eye->setPosition({8 * 54, 60, 480});
    SceneObject& walker =
        *scene.spawn(engine.resources.load("building modules/level1/region0/peasants/0"),
                     {train.object().position().x, 0.05f, 480}, platform::noRotation, [](SceneObject& who) {
                         // Keeps him standing on the track until the train reaches him.
                         who.get<peasantInput>()->baseSpeed = 0;
                         who.get<peasantInput>()->randomWalk = true;
                     });
    EXPECT_TRUE(until([&] { return walker.get<person>()->characterDisabled; }, 3));
    EXPECT_TRUE(until([&] { return isHeard(engine, "treinHorn"); }, 10));
    // Either train may be blowing, so each horn is compared with the direction of the train it
    // hangs on.
    for (const auto* horn : sounding(scene, "treinHorn")) {
        const auto& own = *horn->object().root().get<trainBehaviour>();
        const vec3 way = own.object().forward() * static_cast<float>(own.moveDir);
        EXPECT_GT(glm::dot(horn->object().parent()->forward(), way), 0.9f) << "from its end";
    }
    for (const SceneObject* one : standIns())
        EXPECT_TRUE(std::ranges::any_of(trains, [&](const auto& any) {
            return std::ranges::any_of(any->object().children(), [&](const SceneObject* piece) {
                return glm::distance(piece->position(), one->position()) < 0.1f;
            });
        })) << "it stays behind";
    // Both the camera and the player leave, as a train in sight of the camera would stay.
    eye->setPosition({0, 60, 0});
    player->setPosition({8 * 54 + 200, 0, 480});
    seconds(0.05f);
    EXPECT_TRUE(trains.empty());
    EXPECT_TRUE(standIns().empty());
}

}  // namespace

}  // namespace game
