/*
 * Follows people on foot through their life: they come out of a pool near the car, walk, wait for
 * a taxi, get out of a taken car and dodge vehicles. The tests with a loaded world drive the crowd
 * manager and the game manager and then look at who is active; the last two put a single person
 * before a vehicle on a test ground. People are reused, so state from an earlier life matters and
 * several tests clear the streets first.
 */
#include <algorithm>
#include <glm/geometric.hpp>
#include <map>

#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/peasantInput.h"
#include "traffic/peasantManager.h"
#include "traffic/setupTrafficCar.h"
#include "traffic/trafficManager.h"
#include "vehicles/healthManager.h"
#include "vehicles/testGround.h"
#include "world/building/moduleBuilderScript.h"
#include "world/cells.h"
#include "worldFixture.h"

using namespace game;

namespace {

class PedestriansTest : public WorldTest {
protected:
    // Inactive people are not in this list, which is why a test can clear the streets with
    // setActive(false) and then expect it empty.
    std::vector<peasantInput*> people() { return scene().all<peasantInput>(); }
    // Probes a ball of radius 0.1 around a point 0.8 above the feet and climbs from each collider
    // to its ancestors, because the tag may sit on the holder of the building rather than on the
    // part that was touched.
    bool isInHouse(const SceneObject& who) {
        for (const Collider* other : engine.physics.overlapSphere(who.position() + vec3(0, 0.8f, 0), 0.1f))
            for (const SceneObject* part = &other->object(); part; part = part->parent())
                if (part->hasTag(moduleBuilderScript::buildingHolder)) return true;
        return false;
    }
    bool isOnRoad(const vec3& place) const {
        const Cell cell = cellAt(place);
        return world->wegMatrix(cell.i, cell.j);
    }
    static vec3 hips(const peasantInput& who) { return who.object().findTagged("pelvis", true)->position(); }
};

class PedestriansInWorld : public PedestriansTest, public testing::WithParamInterface<int> {};
/// Together they begin on each of the six islands.
INSTANTIATE_TEST_SUITE_P(Worlds, PedestriansInWorld, testing::Values(5, 13, 14, 15, 22, 30));

TEST_P(PedestriansInWorld, LiveForTenMinutes) {
    loadWorld(GetParam());
    scene().findTagged("thunder")->destroy();
    struct Watched {
        vec3 place{0};
        int stands = 0;  // s
    };
    std::map<const peasantInput*, Watched> watched;
    // These count person-seconds, not people: one person seen for 40 s adds 40 to seen.
    int seen = 0, onTheSpot = 0, onRoad = 0, heaps = 0;
    for (int second = 0; second < 600; ++second) {
        for (int i = 0; i < 50; ++i) step();
        car().get<healthManager>()->setHealth(1000);
        const auto everybody = people();
        for (const peasantInput* who : everybody) {
            const SceneObject& body = who->object();
            if (!body.getInChildren<platform::MeshRenderer>()->isSeen()) {
                // Forgets whoever goes out of sight, so that time spent standing unseen does not
                // count when he is seen again.
                watched.erase(who);
                continue;
            }
            ++seen;
            const vec3 place = body.position();
            const auto where = [&] {
                return ::testing::Message() << " at " << place.x << ", " << place.z << " after " << second << " s";
            };
            onRoad += isOnRoad(place) && !who->isRunning;
            // The count includes the person himself, at distance 0, so a heap is he and at least
            // five others within 1.2 units.
            heaps += std::ranges::count_if(everybody, [&](const peasantInput* other) {
                         return glm::distance(other->object().position(), place) < 1.2f;
                     }) > 5;
            Watched& known = watched[who];
            const bool getsOn = who->characterDisabled || who->inWater || glm::distance(known.place, place) > 0.2f;
            known.stands = getsOn ? 0 : known.stands + 1;
            known.place = place;
            // Standing starts to count in the third second: someone still for 5 s has stands 1 to
            // 5 and adds 3.
            onTheSpot += known.stands > 2;
            ASSERT_FALSE(isInHouse(body)) << where();
        }
    }
    EXPECT_GT(seen, 30) << "empty streets";  // some runs begin at the edge of a town
    EXPECT_LT(onTheSpot, 0.1f * static_cast<float>(seen)) << "a wall where their sidewalk ends may hold them";
    EXPECT_LT(onRoad, 0.15f * static_cast<float>(seen)) << "they may cross, but not stay there";
    EXPECT_LT(heaps, 0.01f * static_cast<float>(seen));
}

TEST_F(PedestriansTest, ComeOutOfTheirRegionsPoolAndReturnToIt) {
    loadWorld(2);
    peasantManager& crowd = find<peasantManager>("peasantManager");
    for (auto* who : people()) who->object().setActive(false);
    crowd.maxActiveAmount = 2;
    // Cells are 8 units wide: a car at x = 100 is in cell 12.
    const auto [i, j] = Cell{static_cast<int>(car().position().x / 8), static_cast<int>(car().position().z / 8)};
    crowd.placePeasant(i, j, 90, 50, Region::town);
    crowd.placePeasant(i, j, 90, 99, Region::outerCountryside);
    EXPECT_TRUE(people().empty()) << "a draw too low, and land where nobody walks";
    // Tries the 5 by 5 cells around the car; n = 7 gives i + 0 and j - 1. A draw of 51 is just
    // enough in town where 50 was not, so the limit of 2 has to hold the number down.
    for (int n = 0; n < 25; ++n) crowd.placePeasant(i + n % 5 - 2, j + n / 5 - 2, 90, 51, Region::town);
    EXPECT_EQ(people().size(), 2u);
    car().setPosition(car().position() + vec3(70, 0, 0));
    crowd.maxActiveAmount = 0;
    step();
    EXPECT_TRUE(people().empty());
}

TEST_F(PedestriansTest, TheDriverOfATakenCarRunsStraightAheadForGood) {
    loadWorld(2);
    manager->isGameStarted = true;
    for (int n = 0; n < 200; ++n) step();
    const auto cars = scene().all<driveTrafficCar>();
    const auto taken = std::find_if(cars.begin(), cars.end(), [&](const driveTrafficCar* one) {
        return !one->isParked && isOnRoad(one->object().position());
    });
    ASSERT_NE(taken, cars.end());
    // The driver comes out of this pool too. Marking everyone in it, active or not, makes him
    // start with a stale randomWalk that getting out must clear.
    for (const PeasantZone& zone : find<peasantManager>("peasantManager").levelZones)
        for (SceneObject* who : zone.peasantList) who->get<peasantInput>()->randomWalk = true;  // in his last life
    manager->exitCar();
    manager->enterCar((*taken)->object());
    const auto everybody = people();
    const auto driver =
        std::find_if(everybody.begin(), everybody.end(), [](const peasantInput* who) { return who->fromVehicle; });
    ASSERT_NE(driver, everybody.end());
    EXPECT_LT(glm::distance((*driver)->object().position(), car().position()), 3);
    const SceneObject& runner = (*driver)->object();
    // Copies from the moment he gets out; the dot product then measures progress along this first
    // direction only, so a sidestep does not pass.
    const vec3 start = runner.position(), ahead = runner.forward();
    EXPECT_TRUE(until([&] { return glm::dot(runner.position() - start, ahead) > 1; }, 6));  // unseen he stands still
    EXPECT_TRUE((*driver)->isRunning);
    EXPECT_FALSE((*driver)->randomWalk);
}

TEST_F(PedestriansTest, OneCustomerWaitsForThePlayersTaxiAndGetsIn) {
    loadWorld(2);
    manager->isGameStarted = true;
    peasantManager& crowd = find<peasantManager>("peasantManager");
    const Cell here = cellAt(car().position());
    const auto place = [&](int n) { crowd.placePeasant(here.i + n % 3 - 1, here.j + n / 3, 90, 99, Region::town); };
    place(0);
    // He was placed before the player drove a taxi, so he is no customer.
    EXPECT_FALSE(crowd.activeTaxiPeasant);
    SceneObject& taxi = *scene().spawn(engine.resources.load("building modules/level1/traffic/cat1/0"),
                                       car().position() + car().right() * 8.0f);
    taxi.get<driveTrafficCar>()->isTaxi = true;
    manager->exitCar();
    manager->enterCar(taxi);
    manager->playerCharacter->setActive(false);
    // Keeps the taxi where the test puts it, so that its distance to the customer is what decides.
    taxi.get<platform::RigidBody>()->freeze();
    for (int n = 1; n < 6; ++n) place(n);
    ASSERT_TRUE(crowd.activeTaxiPeasant);
    EXPECT_EQ(std::ranges::count_if(people(), &peasantInput::isTaxiPeasant), 1);
    const SceneObject& customer = *crowd.activeTaxiPeasant;
    // At 12 units the customer waits in his circle; at 4, further down, he gets in and the circle
    // goes.
    taxi.setPosition(customer.position() + vec3(12, 0, 0));
    seconds(0.5f);
    EXPECT_TRUE(customer.isActive());
    EXPECT_TRUE(crowd.taxiPeasantCircle->isActive());
    EXPECT_LT(glm::distance(crowd.taxiPeasantCircle->position(), customer.position()), 1);
    taxi.setPosition(customer.position() + vec3(4, 0, 0));
    seconds(0.2f);
    EXPECT_FALSE(customer.isActive());
    EXPECT_TRUE(crowd.performingTaxi);
    EXPECT_FALSE(crowd.taxiPeasantCircle->isActive());
}

TEST_F(PedestriansTest, ADriverLeavesByTheOtherDoorAndNobodyLeavesAParkedCar) {
    loadWorld(2);
    const vec3 place = car().position() + car().right() * 8.0f;
    for (const auto& [isParked, fromLeft] : {std::pair{false, true}, {false, false}, {true, false}}) {
        // Clears away the last round's driver, who would otherwise be found again by fromVehicle.
        for (auto* who : people()) who->object().setActive(false);
        SceneObject& taken = *scene().spawn(engine.resources.load("building modules/level1/traffic/cat1/0"), place);
        taken.get<driveTrafficCar>()->isParked = isParked;
        taken.get<setupTrafficCar>()->entersLeft = fromLeft;
        taken.get<driveTrafficCar>()->enter();
        const auto everybody = people();
        const auto driver = std::ranges::find_if(everybody, &peasantInput::fromVehicle);
        ASSERT_EQ(driver != everybody.end(), !isParked);
        // A parked car has no driver, so isParked must end the test before the iterator is read.
        // Positive x is the right side, the far door when the player enters from the left.
        EXPECT_TRUE(isParked || (taken.toLocal((*driver)->object().position()).x > 0) == fromLeft);
        taken.destroy();
    }
}

/// What somebody does whom a vehicle comes near, by its speed and the way that it steers.
TEST(Pedestrian, LeapsAwayFromFastVehiclesAndStepsBackFromSlowOnes) {
    for (const auto& [speed, key] : {std::pair{7.0f, platform::Key::leftArrow},
                                     {7.0f, platform::Key::rightArrow},
                                     {17.0f, platform::Key::leftArrow},
                                     {17.0f, platform::Key::rightArrow}}) {
        const bool isSlow = speed < 10;
        SCOPED_TRACE(testing::Message() << speed
                                        << (key == platform::Key::leftArrow ? " to the left" : " to the right"));
        TestGround ground;
        ground.run(0.3f);
        ground.place({200, 0.1f, 20}, 0, speed);
        ground.press(key);
        // Stands 0.4 s of driving plus 1 unit ahead: z is 23.8 at speed 7 and 27.8 at 17.
        SceneObject& who =
            *ground.engine.scene.spawn(ground.engine.resources.load("building modules/level1/region0/peasants/0"),
                                       {200, 0.1f, 20 + 0.4f * speed + 1});
        const auto& pedestrian = *who.get<peasantInput>();
        ground.run(0.5f, 60, [&] { return pedestrian.jumpAway; });
        ASSERT_TRUE(pedestrian.jumpAway);
        const vec3 from = who.position();
        ground.run(0.15f);
        const vec3 way = who.position() - from;
        // Steering left takes the vehicle towards -x, so the person has to go towards +x, and the
        // other way round.
        EXPECT_GT(key == platform::Key::leftArrow ? way.x : -way.x, 0) << "into its way";
        // Within 0.15 s a step back covers less than 0.8 sideways, and a leap at least that.
        EXPECT_EQ(std::abs(way.x) < 0.8f, isSlow);
    }
}

/// Something comes straight at somebody, and most get out of its way.
TEST(Pedestrian, DodgesAFastCarOrPlaneInTimeMostly) {
    TestGround ground;
    const vec3 here(200, 0.1f, 20), ahead(0, 0, 1);
    const auto load = [&](const char* path) { return ground.engine.resources.load(path); };
    SceneObject& plane = *ground.engine.scene.spawn(load("gebieden/airportItems/smallPlane"), here);
    const std::pair<SceneObject*, float> cases[] = {{ground.car, 9}, {ground.car, 20}, {&plane, 16}};
    for (const auto& [vehicle, speed] : cases) {
        int hit = 0;
        for (int n = 0; n < 12; ++n) {
            // Lifts both vehicles off the path first; the tested one is then put back at the
            // start, while the other is kinematic and so does not fall.
            for (SceneObject* one : {ground.car, &plane}) {
                one->get<platform::RigidBody>()->setKinematic(one != vehicle);
                one->setPosition(here + vec3(0, 12, 0));  // the camera watches the car
            }
            vehicle->setPose(here + vec3(0, vehicle == &plane ? 1.4f : 0, 0), platform::noRotation);
            SceneObject& who =
                *ground.engine.scene.spawn(load("building modules/level1/region0/peasants/0"), here + ahead * 14.0f);
            const auto& pedestrian = *who.get<peasantInput>();
            // Called repeatedly during the run, this also renews the speed, so that friction does
            // not slow the vehicle, and it ends the run once the person is hit. At 20 the 14 units
            // take 0.7 s of the 1.2.
            ground.run(1.2f, 50, [&, speed = speed] {
                vehicle->get<platform::RigidBody>()->setVelocity(ahead * speed);
                return pedestrian.characterDisabled;
            });
            hit += pedestrian.characterDisabled;
            who.destroy();
        }
        EXPECT_LE(hit, 4) << "of 12 at " << speed << " units/s";
    }
}

}  // namespace
