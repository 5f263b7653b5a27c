/*
 * Puts walkers on the square, changes one thing around them, lets time pass and checks their pace,
 * present move, sounds and place. Two objects decide whether they act at all: far from the eye
 * they stand still, and far from the player they are switched off, so the long walk takes both
 * along. Several tests also switch a walker off and on again, because what happened in one life
 * must not reach the next.
 */
#include <cmath>
#include <glm/geometric.hpp>
#include <set>

#include "platform/physics/characterController.h"
#include "platform/render/particleSystem.h"
#include "traffic/animalBehaviour.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/peasantInput.h"
#include "traffic/squareTest.h"
#include "traffic/zombieInput.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleBumber.h"
#include "world/cells.h"

/// Pedestrians, zombies and animals on an empty square, seen from above, with the player's car beside it.
namespace game {

namespace {

class Walkers : public SquareTest {
protected:
    // The walker's first target is the cell it stands in, with heading 180. The target and the way
    // of walking are set in the spawn callback; without strolls it follows the sidewalk instead of
    // roaming.
    peasantInput& stand(const vec3& place, bool strolls = true) {
        return *scene
                    .spawn(engine.resources.load("building modules/level1/region0/peasants/0"), place,
                           platform::noRotation,
                           [&](SceneObject& who) {
                               auto& walker = *who.get<peasantInput>();
                               walker.randomWalk = strolls;
                               const Cell cell = cellAt(place);
                               walker.headFor({cell, {180}});
                           })
                    ->get<peasantInput>();
    }
};

TEST_F(Walkers, FollowTheSidewalkRoundTheirBlock) {
    for (int i = 0; i < 120; ++i)
        for (int j = 0; j < 120; ++j) {
            // The pattern repeats every 12 cells: 50 % 12 is 2 and 59 % 12 is 11, so these two
            // strips bound one block. The walker starts at cell 50, 54, on the first of them.
            const auto isEdge = [](int n) { return n % 12 == 2 || n % 12 == 11; };
            town->sidewalkMatrix.set(i, j, !town->wegMatrix(i, j) && (isEdge(i) || isEdge(j)));
        }
    player->setPosition({430, 0, 432});
    const peasantInput& walker = stand({8 * 50, 0.1f, 8 * 54}, false);
    std::set<int> headings;
    float way = 0;
    for (int second = 0; second < 150; ++second) {
        const vec3 before = walker.object().position();
        // The eye and the player follow once a second, or the walker would soon stand still or be
        // switched off.
        eye->setPosition(before + vec3(0, 60, 0));
        seconds(1);
        const vec3 now = walker.object().position();
        player->setPosition(now + vec3(30, 0, 0));
        way += glm::distance(before, now);
        const auto [i, j] = cellAt(now);
        EXPECT_TRUE(town->sidewalkMatrix(i, j)) << i << ", " << j;
        headings.insert(walker.currentDirection);
    }
    EXPECT_GT(way, 150);
    // Three headings mean that he has gone round at least two corners.
    EXPECT_GE(headings.size(), 3u);
}

TEST_F(Walkers, StrollersKeepOffTheRoadAndOutOfTheWater) {
    // Lays a river four cells wide across the whole town, from row 56 to row 59.
    for (int i = 0; i < 120; ++i)
        for (int j = 56; j < 60; ++j) town->waterMatrix.set(i, j, true);
    const auto isOut = [&](const vec3& place) {
        const auto [i, j] = cellAt(place);
        return town->wegMatrix(i, j) || town->waterMatrix(i, j);
    };
    std::vector<const peasantInput*> walkers;
    // Six in a row, 4 units apart, from 10 units left of the middle to 10 units right of it.
    for (int n = 0; n < 6; ++n) walkers.push_back(&stand(here + vec3(4 * n - 10, 0.1f, 0)));
    int out = 0;
    for (int second = 0; second < 60; ++second) {
        seconds(1);
        // Counts seconds of all six together, 360 in the whole minute, of which fewer than 20 may
        // be spent on the road or in the water.
        for (const peasantInput* one : walkers) out += isOut(one->object().position());
    }
    EXPECT_LT(out, 20);
    // The wall stands right in front of him, and its near face is 2.5 units away. Getting 4 units
    // from the start takes a way round it or a turn away from it.
    SceneObject& wall = scene.make("wall");
    wall.setPosition(here + vec3(0, 0, 3));
    wall.add<platform::BoxCollider>(vec3(1.6f, 3, 1));
    peasantInput& walker = stand(here);
    walker.object().setRotation(platform::noRotation);
    EXPECT_TRUE(until([&] { return glm::distance(walker.object().position(), here) > 4; }, 9)) << "a wall holds him";
}

TEST_F(Walkers, RunFromWhatDrivesUpUntilItIsFar) {
    peasantInput& walker = stand(here);
    EXPECT_NEAR(pace(walker), walker.baseSpeed, 0.2f);
    EXPECT_EQ(move(walker), "walk");
    SceneObject& vehicle = car(here + vec3(2, 0.3f, 0));
    seconds(0.3f);
    EXPECT_NEAR(pace(walker), 6, 0.5f);
    EXPECT_EQ(move(walker), "run");
    // He starts to run from a car close by, but once he runs, 12 units are not yet enough to calm
    // him; 30 are.
    vehicle.setPosition(walker.object().position() + vec3(0, 0.3f, 12));
    EXPECT_GT(pace(walker), 5) << "he still sees it";
    vehicle.setPosition(walker.object().position() + vec3(0, 0.3f, 30));
    seconds(0.2f);
    EXPECT_NEAR(pace(walker), walker.baseSpeed, 0.2f);

    // The car is far off by now, so the running after he gets up comes from the fall alone. It has
    // to last for more than 2 s and then end by itself.
    walker.makeRagdoll(false);
    ASSERT_TRUE(until([&] { return !walker.characterDisabled; }, 4));
    EXPECT_TRUE(until([&] { return move(walker) == "run"; }, 1));
    seconds(2);
    EXPECT_GT(pace(walker), 5);
    seconds(1);
    EXPECT_LT(pace(walker), 2) << "for ever";
}

TEST_F(Walkers, ShoutAtWhoNearlyHitsThemAndGoOn) {
    // The speed of the car chooses the jump: 8 units/s brings a dodge, 16 a leap.
    for (const auto& [speed, jumps] : {std::pair{8.0f, "dodge"}, {16.0f, "leap"}}) {
        peasantInput& walker = stand(here);
        walker.gender = 1;
        seconds(0.2f);
        const vec3 from = walker.object().position();
        // The danger comes along z, so the jump has to show in x.
        walker.aboutToGetHit(from - vec3(0, 0, 5), speed, 1);
        seconds(0.1f);
        EXPECT_EQ(move(walker), jumps);
        EXPECT_TRUE(isHeard(engine, "angryWoman"));
        EXPECT_FALSE(isHeard(engine, "angryMan"));
        EXPECT_GT(std::abs(walker.object().position().x - from.x), 0.2f);
        EXPECT_TRUE(until([&] { return !walker.jumpAway; }, 1.2f));
        EXPECT_TRUE(until([&] { return pace(walker) > 5; }, 1));
        walker.object().destroy();
        // Gives the shout time to end, so that the next pass does not hear this one.
        seconds(5);
    }
}

TEST_F(Walkers, FloatWhereTheyFellIntoTheWater) {
    peasantInput& walker = stand(here);
    seconds(0.1f);
    // Without the land nothing holds him up, and he can settle at the water level.
    scene.findTagged("land")->destroy();
    walker.object().setPosition(here - vec3(0, 1, 0));
    walker.triggerWater();
    seconds(1.5f);
    EXPECT_NEAR(walker.object().position().y, walker.waterLevel, 0.1f);
    EXPECT_EQ(move(walker), "float");
    EXPECT_LT(pace(walker), 0.1f);
    // Finds his ripples by place, as the emitting system within half a unit of him. The return
    // type is a reference, so the check below sees the system in the scene and not a copy; if
    // there is none, the exception ends the test.
    const auto& ripples = [&]() -> const platform::ParticleSystem& {
        for (const auto* one : scene.all<platform::ParticleSystem>())
            if (one->emitting && glm::distance(one->object().position(), walker.object().position()) < 0.5f)
                return *one;
        throw std::runtime_error("no ripples");
    }();
    // Switching him off has to stop the ripples and clear inWater, or he would float on dry land
    // in his next life.
    walker.object().setActive(false);
    EXPECT_FALSE(ripples.emitting);
    walker.object().setPosition(here);
    walker.object().setActive(true);
    EXPECT_FALSE(walker.inWater);
}

TEST_F(Walkers, StandStillWhereNobodySeesThem) {
    const peasantInput& walker = stand(here);
    EXPECT_GT(pace(walker), 1);
    // Out of sight he merely stands and stays active; it takes the distance to the player, further
    // down, to switch him off.
    eye->setPosition(here + vec3(300, 60, 0));
    EXPECT_LT(pace(walker), 0.2f);
    eye->setPosition(here + vec3(0, 60, 0));
    EXPECT_GT(pace(walker), 1);
    player->setPosition(here + vec3(70, 0, 0));
    seconds(0.1f);
    EXPECT_FALSE(walker.object().isActive());
}

TEST_F(Walkers, WhistleNowAndThen) {
    peasantInput& walker = stand(here);
    int whistles = 0;
    for (int step = 0; step < 400; ++step) {
        // Only a small share of the calls may be heard: more than 2 and fewer than 60 out of 400,
        // so the whistle is left to chance.
        walker.call("fluit");
        whistles += takeSounds(engine, "fluit");
    }
    EXPECT_GT(whistles, 2);
    EXPECT_LT(whistles, 60);
}

TEST_F(Walkers, CallThePlayersTaxiButNotHisBus) {
    seconds(5);
    for (const char* type : {"bus", "taxi"}) {
        SceneObject& vehicle =
            *scene.spawn(engine.resources.load("building modules/level1/traffic/cat1/0"), here + vec3(0, 0.3f, 24));
        vehicle.get<platform::RigidBody>()->freeze();
        // Both vehicles are marked as taxis and differ in vehicleType alone, so the type must
        // decide whether he calls.
        vehicle.get<driveTrafficCar>()->isTaxi = true;
        vehicle.get<vehicleBumber>()->vehicleType = type;
        run->carPlayer = vehicle;
        peasantInput& customer = stand(here, false);
        customer.headFor({{60, 40}, {180}});
        customer.gender = 0;
        seconds(0.2f);
        customer.makeTaxiPeasant();
        // While the player is not in the taxi, the customer has nothing to look at and must keep
        // his direction.
        run->carPlayer = player;
        seconds(0.1f);
        const float yaw = customer.object().angles().y;
        seconds(0.3f);
        EXPECT_NEAR(customer.object().angles().y, yaw, 0.01f) << "he turns on the spot";
        run->carPlayer = vehicle;
        seconds(1);
        EXPECT_EQ(move(customer), "wave");
        EXPECT_FALSE(isHeard(engine, "taxiMan")) << "it is too far";
        // From 24 units he only waved; at 12 he is near enough to call out. He also turns towards
        // +x, where the vehicle now stands.
        vehicle.setPosition(here + vec3(12, 0.3f, 0));
        seconds(0.2f);
        EXPECT_EQ(isHeard(engine, "taxiMan"), type == std::string("taxi"));
        seconds(2);
        EXPECT_GT(customer.object().forward().x, 0.9f) << "he looks elsewhere";
        EXPECT_LT(glm::distance(customer.object().position(), here), 0.5f);
        // At 4 units he gets in, which means that he is switched off. The mark of a customer has
        // to go with it, since the same object may be used again as a common walker.
        vehicle.setPosition(here + vec3(4, 0.3f, 0));
        seconds(0.1f);
        EXPECT_FALSE(customer.object().isActive());
        EXPECT_FALSE(customer.isTaxiPeasant) << "he would never walk again";
        vehicle.destroy();
    }
}

TEST_F(Walkers, ZombiesMoanAndBurstAndAreCounted) {
    auto& events = ToldActivities::in(scene);
    player->setPosition(here + vec3(0, 0, 14));
    SceneObject& dead = *scene.spawn(engine.resources.load("gebieden/zombieItems/zombieMan"), here);
    auto& zombie = *dead.get<zombieInput>();
    EXPECT_FALSE(isHeard(engine, "zombieNoises"));
    EXPECT_TRUE(until([&] { return isHeard(engine, "zombieNoises"); }, 1.5f));
    EXPECT_TRUE(until([&] { return !isHeard(engine, "zombieNoises"); }, 6));
    EXPECT_TRUE(until([&] { return isHeard(engine, "zombieNoises"); }, 7)) << "once only";
    // He has walked meanwhile, so he is put back to have the player 14 units straight ahead for
    // the first measurement.
    dead.setPose(here, platform::noRotation);
    const float far = pace(zombie);
    player->setPosition(dead.position() + vec3(0, 0, 4));
    EXPECT_LT(pace(zombie), far / 2);

    // Hit twice in a row, he must still be counted once.
    zombie.makeRagdoll(false);
    zombie.makeRagdoll(false);
    EXPECT_EQ(events.told, std::vector<std::string>{"zombie smashed"});
    // Counted before he bursts, so that the burst shows up as an additional particle system.
    const size_t before = scene.all<platform::ParticleSystem>().size();
    ASSERT_TRUE(until([&] { return !dead.isActive(); }, 2));
    EXPECT_TRUE(isHeard(engine, "zombieExp"));
    EXPECT_GT(scene.all<platform::ParticleSystem>().size(), before) << "it is simply gone";
}

TEST_F(Walkers, AnimalsHopWhereTheyLookAndAreFlatForAMoment) {
    SceneObject& meadow = scene.make("meadow");
    meadow.setPosition(here);
    SceneObject& sheep = scene.make("sheep", &meadow);
    // The figure is a child of its own because hopping and flattening change its height and scale,
    // while the sheep itself carries the place on the meadow.
    SceneObject& figure = scene.make("figure", &sheep);
    auto& animal = sheep.add<animalBehaviour>();
    animal.animalType = "sheep";
    animal.figure = figure;
    std::set<int> ways;
    float highest = 0;
    for (int life = 0; life < 16; ++life) {
        sheep.setActive(false);
        // Moved while switched off, to show that each new life begins at the meadow's middle and
        // not where the last one ended.
        sheep.setLocalPosition({3, 0, 3});
        sheep.setActive(true);
        seconds(0.04f);
        EXPECT_LT(glm::distance(sheep.position(), here), 0.5f) << "it begins where it was";
        seconds(0.9f);
        const vec3 way = sheep.position() - here;
        // Rounds the direction to a quarter turn; 359 degrees gives 4 and the remainder makes it
        // 0, the same as 1 degree.
        ways.insert(static_cast<int>(std::lround(platform::yawOf(way) / 90)) % 4);
        // The animal looks along its own -x, so that is the direction in which it has to have
        // moved.
        EXPECT_GT(glm::dot(-sheep.right(), way), 0.8f) << "it hops backwards";
        const vec3 from = sheep.position();
        seconds(0.2f);
        highest = std::max(highest, figure.localPosition().y);
        EXPECT_GT(glm::distance(sheep.position(), from), 0.2f);
    }
    EXPECT_EQ(ways.size(), 4u);
    EXPECT_GT(highest, 0.2f);

    player->setPosition(sheep.position() + vec3(8, 0, 0));
    seconds(0.1f);
    EXPECT_TRUE(isHeard(engine, "sheep"));
    SceneObject& vehicle = car(sheep.position() + vec3(0, 0, 30));
    // Called directly with the collider of a car 30 units away, so the sheep is flattened without
    // being pushed, and its place can be compared exactly.
    animal.onTrigger(*vehicle.get<Collider>());
    EXPECT_TRUE(animal.isFlat);
    EXPECT_LT(figure.localScale().y, 0.2f);
    EXPECT_TRUE(isHeard(engine, "hitChar"));
    const vec3 place = sheep.position();
    // It must still lie flat after 1.8 s and be up and on its way 0.6 s later.
    seconds(1.8f);
    EXPECT_EQ(sheep.position(), place);
    seconds(0.6f);
    EXPECT_GT(figure.localScale().y, 0.8f);
    EXPECT_GT(glm::distance(sheep.position(), place), 0.5f);

    animal.onTrigger(*vehicle.get<Collider>());
    player->setPosition(here + vec3(40, 0, 0));
    // Switched off in the middle of being flat: the new life has to begin upright, at full size
    // and not running.
    sheep.setActive(false);  // its meadow is laid anew
    sheep.setActive(true);
    seconds(0.1f);
    EXPECT_FALSE(animal.isFlat || animal.running);
    EXPECT_EQ(figure.localScale().x, 1);
}

}  // namespace

}  // namespace game
