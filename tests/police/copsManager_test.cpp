/*
 * Tests which police units come at which level, where they appear, and how they deal with water,
 * boats, events and the end of a run. The fixture starts a run from a seed with the wanted number
 * of stars, can hold the player's car over water, and lists the units that hunt. The tests ask for
 * this list anew as units are sent away and come back. PolicePlaces repeats its tests over several
 * seeds and checks each unit in the frame in which it appears.
 */
#include "police/copsManager.h"

#include <cmath>
#include <set>

#include "platform/physics/rigidBody.h"
#include "platform/render/meshRenderer.h"
#include "platform/widgets/spriteImage.h"
#include "police/boatInputCop.h"
#include "police/bomberBehaviour.h"
#include "police/driveCopCar.h"
#include "police/helicopterBehaviour.h"
#include "police/policeUnits.h"
#include "police/setupRoadBlock.h"
#include "police/unitPlaces.h"
#include "ui/gameGUI.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehiclePhysics.h"
#include "world/building/dryLand.h"
#include "world/cells.h"
#include "worldFixture.h"

using namespace game;

namespace {

class Police : public WorldTest {
protected:
    copsManager& police() { return find<copsManager>("copsManager"); }

    // Adds to the start of the base class a car that can't be destroyed, so that crashes don't end
    // a long test. The seed fixes the world, and the stars are added one by one as in play.
    void startRun(int seed, int stars = 1) {
        WorldTest::startRun(seed);
        car().get<healthManager>()->isInvinsible = true;
        while (police().currentLevel < stars) police().addStar();
    }
    /// Takes the player's car to the nearest water that has no land for so many cells around.
    bool hoverOverWater(int around) {
        // Searches in growing rings around the car, one cell apart, with a look each 10 degrees.
        // `around` widens the square that must be water: 0 asks for a single cell, 8 for 17 by 17.
        // The car is then frozen 3 units up, as it would fall otherwise. False means that no such
        // place lies within 8000 units.
        const vec3 start = car().position();
        const auto isWater = [&](const vec3& place) {
            const auto [i, j] = cellAt(place);
            for (int a = i - around; a <= i + around; ++a)
                for (int b = j - around; b <= j + around; ++b)
                    if (isDryLand(*world, a, b)) return false;
            return true;
        };
        for (float reach = 16; reach < 8000; reach += cellSize)
            for (float turn = 0; turn < 360; turn += 10) {
                const vec3 place = start + platform::yawDirection(turn) * reach;
                if (!isWater(place)) continue;
                car().setPosition(place + vec3(0, 3, 0));
                car().get<platform::RigidBody>()->freeze();
                return true;
            }
        return false;
    }
    /// Those that hunt, without the cars of road blocks.
    std::vector<driveCopCar*> hunters() {
        // Leaves out units whose officer has got out and those that are on their way off.
        std::vector<driveCopCar*> found;
        for (driveCopCar* driver : scene().all<driveCopCar>())
            if (driver->copInCar && !driver->driveAway) found.push_back(driver);
        return found;
    }
};

TEST_F(Police, AskForTheForcesOfTheLevelAndSendTheOthersAway) {
    startRun(7, 2);
    const auto count = [&](std::string_view type) {
        return std::ranges::count_if(hunters(), [&](const driveCopCar* one) { return one->unit->type == type; });
    };
    // Level 2 asks for two cars and three SUVs, hence the five hunters that other tests wait for.
    EXPECT_TRUE(until([&] { return count("policeCar") == 2 && count("policeSUV") == 3; }));
    // At level 3 the old forces have to be gone, not merely joined by the new ones.
    police().addStar();
    EXPECT_TRUE(until([&] { return count("policeCar") + count("policeSUV") == 0 && count("swatSUV") == 3; }));
}

TEST_F(Police, ComeAnewOnceTheyAreShakenOff) {
    startRun(7);
    ASSERT_TRUE(until([&] { return hunters().size() == 2; }));
    // They are far behind now. The list is read again below, so it doesn't matter whether the same
    // units return or others take their place.
    for (driveCopCar* driver : hunters()) driver->object().setPosition(car().toWorld({0, 1, -100}));
    const auto isNear = [&](const driveCopCar* driver) {
        return glm::distance(driver->object().position(), car().position()) < 45;
    };
    EXPECT_TRUE(until([&] { return std::ranges::count_if(hunters(), isNear) == 2; }, 5));
}

TEST_F(Police, ArrestWhoStandsStillButNotAtOnce) {
    startRun(7);
    car().get<platform::RigidBody>()->freeze();
    // A short stop must not end the run, but a longer one does.
    seconds(3);
    EXPECT_FALSE(manager->isGameOver);
    EXPECT_TRUE(until([&] { return manager->isGameOver; }, 20));
}

TEST_F(Police, DriveOnWhenTheyLeftWhileTheyBackedOut) {
    startRun(7);
    car().get<platform::RigidBody>()->freeze();
    ASSERT_TRUE(until([&] { return !hunters().empty(); }, 10));
    SceneObject& unit = hunters().front()->object();
    const auto isNear = [&] { return glm::distance(unit.position(), car().position()) < 25; };
    ASSERT_TRUE(until(isNear)) << "out of sight it would be sent away";
    const auto* pedals = unit.get<vehiclePhysics>();
    // Takes the unit's speed away before each look at the condition. It can't get on, so it thinks
    // itself stuck and backs out, which shows as a negative throttle.
    const auto isHeldUntil = [&](auto&& holds) {
        return until([&] {
            unit.get<platform::RigidBody>()->setVelocity(vec3(0));
            return holds();
        });
    };
    ASSERT_TRUE(isHeldUntil([&] { return pedals->throttleInput < 0; }));
    // Switching a unit off and on is how it leaves and comes back. The backing out must not
    // survive this: within half a second it has to drive forwards.
    unit.setActive(false);
    unit.setActive(true);
    EXPECT_TRUE(until([&] { return pedals->throttleInput > 0; }, 0.5f));
}

TEST_F(Police, StopOnTheBankBehindWhoIsOverTheWater) {
    startRun(7, 7);
    ASSERT_TRUE(hoverOverWater(0));
    // Watched over the whole time, because a unit may come near and leave again. The set counts a
    // unit once, however many frames it spends below the water.
    float nearest = INFINITY;
    std::set<const driveCopCar*> drowned;
    for (int n = 0; n < 30 * 60; ++n) {
        frames(1);
        for (const driveCopCar* driver : hunters()) {
            nearest = std::min(nearest, glm::distance(driver->object().position(), car().position()));
            if (driver->object().position().y < -0.5f) drowned.insert(driver);
        }
    }
    EXPECT_LT(nearest, 25);
    EXPECT_LE(drowned.size(), 1) << "one may be pushed in by another";
}

TEST_F(Police, GetToWhoStandsWithHisBackToARiver) {
    startRun(9431);
    // The cell belongs to this seed: another seed, or a change in how worlds are made, puts
    // something else here and the test loses its meaning.
    car().setPose(middleOf({498, 1417}, 0.5f), platform::yawRotation(270));
    car().get<platform::RigidBody>()->freeze();
    // An officer on foot is the proof that a unit found a way near enough to let him out.
    EXPECT_TRUE(until([&] { return !scene().allTagged("policeCharacter").empty(); }, 30));
}

TEST_F(Police, ComeAnewWhenARiverKeepsThemFromWhoStands) {
    startRun(41001);
    car().setPose(middleOf({322, 893}, 0.5f), platform::yawRotation(0));
    car().get<platform::RigidBody>()->freeze();
    ASSERT_TRUE(until([&] { return hunters().size() == 2; }));
    // A few cells from the player but with the river between. They can't drive across, so they
    // have to be replaced by units that can reach him.
    for (driveCopCar* driver : hunters()) driver->object().setPosition(middleOf({324, 888}, 1));
    EXPECT_TRUE(until([&] { return !scene().allTagged("policeCharacter").empty(); }, 30));
}

TEST_F(Police, ComeThroughTheAirFarFromAnyLand) {
    startRun(7, 9);
    // No land within eight cells on any side, so what comes has to fly.
    ASSERT_TRUE(hoverOverWater(8));
    EXPECT_TRUE(until([&] { return scene().all<helicopterBehaviour>().size() == 2; }));
    EXPECT_TRUE(until([&] { return scene().all<bomberBehaviour>().size() == 1; }));
}

TEST_F(Police, StayWithWhoFleesInABoat) {
    startRun(7, 2);
    // Remembered before the car is moved: the line from here to the water gives the direction away
    // from the coast.
    const vec3 land = car().position();
    ASSERT_TRUE(hoverOverWater(16));  // he has a long way before him
    const vec3 out = platform::normalized(car().position() - land), place = car().position() + out * 10.0f;
    SceneObject& boat = *scene().spawn(engine.resources.load("boats/0"), {place.x, 0, place.z},
                                       platform::yawRotation(platform::yawOf(-out)));
    // The player changes from the car to the boat, and his figure is hidden as he now sits in it.
    manager->exitCar();
    manager->enterCar(boat);
    manager->playerCharacter->setActive(false);
    seconds(10);
    // At a lower speed staying beside him would prove little.
    ASSERT_GT(glm::length(boat.get<platform::RigidBody>()->velocity()), 15);
    const auto isBesideHim = [&] {
        return std::ranges::any_of(scene().all<boatInputCop>(), [&](const boatInputCop* one) {
            return glm::distance(one->object().position(), boat.position()) < 12;
        });
    };
    // One look a second for 20 seconds. A boat that merely passes would be within 12 units in a
    // few of them, so more than six are asked for.
    int beside = 0;
    for (int n = 0; n < 20; ++n) {
        seconds(1);
        beside += isBesideHim();
    }
    EXPECT_GT(beside, 6) << "they don't only pass him";
}

TEST_F(Police, GoDownWhenWreckedAtSeaOrInTheAir) {
    startRun(7);
    ASSERT_TRUE(hoverOverWater(4));
    seconds(1);
    // Removes the units that came in the meantime, so that they can't disturb the wrecks.
    police().disableActiveCops();
    // Puts the unit 12 units beside the car, gives it a second to get going, wrecks it with a
    // health below zero and waits three seconds for the result.
    const auto wreck = [&](const char* type, float height) -> SceneObject& {
        const vec3 place(car().position().x + 12, height, car().position().z);
        SceneObject* unit = scene().spawn(engine.resources.load(type), place);
        seconds(1);
        unit->get<healthManager>()->setHealth(-1);
        seconds(3);
        return *unit;
    };
    // A boat has to lose its speed, while aircraft have to fall from 17 units to below 5.
    EXPECT_LT(glm::length(wreck("police/armyBoat", 0).get<platform::RigidBody>()->velocity()), 1);
    EXPECT_LT(wreck("police/armyBomber", 17).position().y, 5);
    EXPECT_LT(wreck("police/alienUfo", 17).position().y, 5);
}

TEST_F(Police, GuardTheirRoadBlockWithBothFeetOnTheStreet) {
    startRun(7, 2);
    const SceneObject* guard = nullptr;
    const auto comes = [&] {
        for (const setupRoadBlock* block : scene().all<setupRoadBlock>()) guard = block->characters[0];
        return guard != nullptr;
    };
    ASSERT_TRUE(until(comes, 30));
    // Neither sunk into the street nor floating over it.
    EXPECT_NEAR(guard->position().y, 0, 0.1f);
}

TEST_F(Police, VanishForAnEventAndComeBackAfterIt) {
    startRun(7, 2);
    ASSERT_TRUE(until([&] { return hunters().size() == 5; }));
    // Someone on foot is needed as well, since the event must clear away more than the cars.
    const SceneObject* officer = police().getCharacter("police", false);
    ASSERT_TRUE(officer);
    police().disableActiveCops();
    EXPECT_TRUE(hunters().empty());
    EXPECT_FALSE(officer->isActive());
    // Time alone doesn't bring them back; that takes the flag lowered below.
    seconds(3);
    EXPECT_TRUE(hunters().empty());
    police().disableCops = false;
    EXPECT_TRUE(until([&] { return hunters().size() == 5; }));
}

TEST_F(Police, JumpWithTheWorldButNotTwiceWithThePlayerInOneOfTheirCars) {
    startRun(7, 2);
    ASSERT_TRUE(until([&] { return hunters().size() == 5; }));
    SceneObject& taken = hunters()[0]->object();
    SceneObject& other = hunters()[1]->object();
    // The player has taken over one of the police cars. It is moved along with him and not by the
    // police, so moving it here as well would carry it twice as far.
    manager->carPlayer = taken;
    const vec3 before = other.position(), own = taken.position();
    police().moveAllObjects(800, -80);
    EXPECT_EQ(other.position(), before + vec3(800, 0, -80));
    EXPECT_EQ(taken.position(), own);
}

TEST_F(Police, ShowAStarForEachLevelAndNoneBeyondTheLast) {
    loadMainScreen();
    manager = &find<gameManager>("gameManager");
    EXPECT_FALSE(isShown("star"));
    manager->startGame();
    EXPECT_EQ(police().currentLevel, 1);
    EXPECT_FALSE(isShown("star")) << "it begins to blink";
    seconds(4);
    const SceneObject& row = *find<gameGUI>("mainGui").object().findNamed("stars");
    EXPECT_TRUE(row.isActive());
    // Gathers the pictures that the first star shows during 60 frames. A star that changes its
    // colour gives more than one.
    const auto colours = [&] {
        std::set<platform::SpritePtr> seen;
        for (int i = 0; i < 60; ++i, frames(1)) seen.insert(row.child(0)->get<platform::SpriteImage>()->sprite);
        return seen;
    };
    // Has to be read before the last level, as the stars are compared with it later on.
    const auto usual = colours();
    EXPECT_EQ(usual.size(), 2u);
    police().addStar();
    EXPECT_EQ(store().getInt("mainQuestProgress6"), 0) << "no aliens yet";
    // This asks for 14 stars in all, but the level stops at 10. The quest progress is counted once
    // the last level is reached.
    for (int i = 0; i < 12; ++i) police().addStar();
    EXPECT_EQ(police().currentLevel, 10);
    EXPECT_EQ(store().getInt("mainQuestProgress6"), 1);
    EXPECT_TRUE(until([&] { return !police().starsBlinking && row.isActive(); }));
    int shown = 0;
    for (const SceneObject* star : row.children()) shown += star->isActive();
    EXPECT_EQ(shown, 10);
    for (const auto& colour : colours()) EXPECT_FALSE(usual.contains(colour)) << "the aliens have their own";
    // Set back by one so that the next star starts the blinking anew, and the run ends in the
    // middle of it.
    police().currentLevel = 9;
    police().addStar();  // they blink again
    manager->gameOver(RunEnd::done);
    seconds(4);
    EXPECT_FALSE(row.isActive()) << "they lie over what the end of the run shows";
}

/// One world each, so that they are driven through at the same time.
class PolicePlaces : public Police, public testing::WithParamInterface<int> {};
// The places depend on the streets and waters of a world, so one seed would not say much.
INSTANTIATE_TEST_SUITE_P(Worlds, PolicePlaces, testing::Values(3, 7, 22, 31));

TEST_P(PolicePlaces, AreOutOfSightOnDryAndFreeGround) {
    startRun(GetParam());
    manager->invinsible = true;
    // Together with `out` this picks the moment of arrival: a unit in `out` but not in `known` is
    // new. One that left and came back is checked again.
    std::set<const driveCopCar*> known;  // those that were out in the frame before
    std::set<int> sides;                 // units to the right of the player's line
    int came = 0, walkers = 0;
    RobotPlayer robot(engine);
    for (int stars = 1; stars <= 10; ++stars) {
        while (police().currentLevel < stars) police().addStar();
        for (int n = 0; n < 5 * 60; ++n) {
            robot.play();
            frames(1);
            std::set<const driveCopCar*> out;
            for (const driveCopCar* driver : scene().all<driveCopCar>()) {
                const SceneObject& unit = driver->object();
                // The order counts: the unit is put into `out` before `known` is asked, or else a
                // unit known from the last frame would drop out of the set and pass for new in the
                // next.
                if (driver->roadBlockItem || !out.insert(driver).second || known.contains(driver)) continue;
                ++came;
                const auto where = [&] { return ::testing::Message() << driver->unit->type << " at " << stars; };
                EXPECT_FALSE(unit.getInChildren<platform::MeshRenderer>()->isSeen()) << where();
                EXPECT_TRUE(isDryLand(*world, unit.position())) << where();
                EXPECT_GT(unit.up().y, 0.9f) << where();
                // This type may stand across the street when it appears, so its direction is left
                // open.
                const bool slides = driver->unit->type == "swatSUV";
                EXPECT_TRUE(slides || glm::dot(unit.forward(), platform::level(car().forward())) > 0.9f) << where();
                const auto speed = [](const SceneObject& one) { return one.get<platform::RigidBody>()->velocity(); };
                // It comes at about the player's speed, so it neither falls behind nor rams him at
                // once.
                EXPECT_LT(glm::distance(speed(unit), speed(car())), 4) << where();
                const vec3 way = car().toLocal(unit.position());
                // Looks at one row, about 39 units behind him, and notes how far to the side each
                // unit stands, rounded to whole units.
                if (way.z < -37 && way.z > -41) sides.insert(static_cast<int>(std::lround(way.x)));
            }
            known = out;
            // Besides the units that really came, the places are asked for directly on each 30th
            // frame.
            if (n % 30) continue;
            auto& places = *police().get<unitPlaces>();
            const vec3 player = manager->controlled()->position();  // who drove into the water swims
            const vec3 ahead = platform::level(manager->controlled()->forward());
            const auto onWheels = places.placeFor(*engine.tables.get<PoliceUnits>().find("policeCar"));
            // Follows the unit for up to a second at its first speed, in steps of a tenth: at a
            // speed of 20 the ground has to be dry for about 20 units ahead.
            for (float time = 0; onWheels && time < 1; time += 0.1f)
                EXPECT_TRUE(isDryLand(*world, onWheels->position + onWheels->velocity * time)) << "it can't stop";
            const std::optional<vec3> onFoot[] = {places.behindWalker(), places.aheadOfAircraft()};
            for (const auto& place : onFoot) {
                if (!place) continue;
                // The first entry has to lie behind the player and the second ahead of him;
                // comparing the address with the start of the array tells which one this is.
                EXPECT_EQ(glm::dot(*place - player, ahead) > 0, &place != onFoot);
                EXPECT_GT(glm::distance(*place, player), 10);
                EXPECT_FALSE(engine.stage.isSeen(*place + vec3(0, 1, 0), 0.5f, car().layer()));
                EXPECT_TRUE(isDryLand(*world, *place));
                ++walkers;
            }
        }
    }
    // Guards against a test that passes because hardly anything came to be checked.
    EXPECT_GE(came, 10);
    EXPECT_GE(sides.size(), 3u) << "one behind the other";
    EXPECT_GE(walkers, 10);
}

TEST_P(PolicePlaces, AreFilledByOneOfficerMoreForWhoWalks) {
    startRun(GetParam());
    manager->exitCar();
    police().disableActiveCops();
    seconds(3);                          // until the view is as near as he needs it
    // Clears the officers of the last try, lets the police in again and has them set up for the
    // level at once. An officer with a parent belongs to a road block and doesn't count.
    const auto comes = [&](float yaw) {  // behind him, if there is room
        manager->playerCharacter->setRotation(platform::yawRotation(yaw));
        police().disableActiveCops();
        police().disableCops = false;
        police().setArmyLevel();
        const auto officers = scene().allTagged("policeCharacter");
        return std::ranges::any_of(officers, [](const SceneObject* one) { return !one->parent(); });  // no guard
    };
    std::string came;  // by stars
    for (int stars = 1; stars <= 10; ++stars) {
        while (police().currentLevel < stars) police().addStar();
        // Four directions are tried, as a wall or water may leave no room behind him in one of
        // them. One success is enough.
        came += comes(0) || comes(90) || comes(180) || comes(270) ? '1' : '0';
    }
    // Nobody comes for a walker at one and two stars; from the third on there is an officer at
    // each level.
    EXPECT_EQ(came, "0011111111");
}

}  // namespace
