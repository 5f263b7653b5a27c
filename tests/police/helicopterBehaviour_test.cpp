/*
 * Sets police helicopters on the player's car in a running world and watches how they follow, take
 * a ramming, let officers down, fire and fall. Four tests begin with meet, which spawns the
 * helicopter, and then drive, freeze or wreck something and wait for the outcome within a time
 * limit. The last test leaves the spawning to copsManager.
 */
#include "police/helicopterBehaviour.h"

#include "platform/physics/rigidBody.h"
#include "police/copsManager.h"
#include "sitIn.h"
#include "vehicles/healthManager.h"
#include "weapons/apacheRocket.h"
#include "worldFixture.h"

using namespace game;

namespace {

class PoliceHelicopter : public WorldTest {
protected:
    helicopterBehaviour* hunter = nullptr;

    // Has to run before hunter is used, which is null until then. The helicopter starts 30 units
    // behind the car and faces the same way, at a height of 10 whatever the car's own height is.
    void meet(const char* type) {
        startRun(2);
        find<copsManager>("copsManager").disableActiveCops();
        car().get<healthManager>()->isInvinsible = true;
        const vec3 place = car().position() - car().forward() * 30.0f;
        hunter =
            scene()
                .spawn(engine.resources.load(std::string("police/") + type), {place.x, 10, place.z}, car().rotation())
                ->get<helicopterBehaviour>();
    }
    // Measured flat, so a helicopter straight above the car is at distance 0; height is checked
    // separately.
    float distance() {
        const vec3 way = hunter->object().position() - car().position();
        return glm::length(vec2(way.x, way.z));
    }
};

TEST_F(PoliceHelicopter, StaysWithWhoDrives) {
    meet("policeHeli");
    hunter->copPosition = nullptr;  // or its officer would end the run
    RobotPlayer robot(engine);
    float nearest = 100, farthest = 0, lowest = 100;
    for (int i = 0; i < 25; ++i) {
        play(robot, 1);
        nearest = std::min(nearest, distance());
        farthest = std::max(farthest, distance());
        lowest = std::min(lowest, hunter->object().position().y);
    }
    EXPECT_LT(nearest, 15);
    EXPECT_LT(farthest, 80);
    EXPECT_GT(lowest, 7);
    hunter->sendAway();
    EXPECT_TRUE(until([&] { return !hunter->object().isActive(); }, 20));
}

TEST_F(PoliceHelicopter, FliesOnWhenThePlayerRamsIt) {
    meet("policeHeli");
    hunter->copPosition = nullptr;
    seconds(1.5f);  // no collision hurts it before
    // Both are whole numbers, so 5000 / 150 gives 33, and the wait below ends once more than 33
    // health is lost.
    const int stopsCars = 5000 / 150, health = hunter->get<healthManager>()->currentHealth;
    const vec3 way = hunter->object().forward();
    // The car starts 7 units behind the helicopter and flies at 30 units a second, so against a
    // hovering one it arrives in about a quarter of a second, well within the one second allowed.
    car().setPose(hunter->object().position() - way * 7.0f, hunter->object().rotation());
    car().get<platform::RigidBody>()->setVelocity(way * 30.0f);
    ASSERT_TRUE(until([&] { return hunter->get<healthManager>()->currentHealth < health - stopsCars; }, 1));
    seconds(5);
    EXPECT_GT(hunter->object().position().y, 7);
}

TEST_F(PoliceHelicopter, LetsOfficersDownWhereSomebodyStops) {
    meet("swatHeli");
    car().get<platform::RigidBody>()->freeze();
    const auto officers = [&] { return scene().allTagged("policeCharacter").size(); };
    EXPECT_TRUE(until([&] { return officers() > 0; }, 20));
    EXPECT_TRUE(hunter->rope->isActive());
    EXPECT_TRUE(until([&] { return !hunter->rope->isActive(); }, 5));
    for (SceneObject* officer : scene().allTagged("policeCharacter")) officer->setActive(false);
    EXPECT_TRUE(until([&] { return hunter->rope->isActive(); }, 20)) << "it has no other crew for him";

    // Out of its pool, into which it went with its rope out, it flies as before.
    hunter->object().setActive(false);
    hunter->object().setPosition(car().position() + vec3(0, 10, 35));
    hunter->object().setActive(true);
    EXPECT_FALSE(hunter->rope->isActive());
    EXPECT_TRUE(until([&] { return distance() < 25; }, 10));
    ASSERT_TRUE(until([&] { return hunter->rope->isActive(); }, 20));
    // The wait before this makes sure that the rope is out at the moment of the wreck.
    hunter->get<healthManager>()->setHealth(-1);
    EXPECT_TRUE(until([&] { return hunter->object().position().y < 5; }, 5)) << "a wreck hangs in the air";
}

TEST_F(PoliceHelicopter, FiresAtWhatIsInFrontOfItAndFallsWhenWrecked) {
    meet("apache");
    car().get<platform::RigidBody>()->freeze();
    EXPECT_TRUE(until([&] { return !scene().all<apacheRocket>().empty(); }, 20));
    hunter->get<healthManager>()->setHealth(-1);
    EXPECT_TRUE(until([&] { return hunter->object().position().y < 5; }, 5));
    EXPECT_TRUE(until([&] { return !hunter->object().isActive(); }, 10));
    hunter->object().setPosition(car().position() + vec3(0, 12, 0));
    hunter->object().setActive(true);
    // Two seconds of free fall under ordinary gravity would take it down some 20 units, so a
    // height above 9 shows that it holds itself up again.
    seconds(2);
    EXPECT_GT(hunter->object().position().y, 9) << "it flies again, out of its pool";
}

TEST_F(PoliceHelicopter, BringsDownWhoFliesOnWithoutTouchingAKey) {
    // There is no meet here, so hunter stays null and must not be used.
    startRun(7);
    sitIn(*manager, "aircraft/heli");
    auto& police = find<copsManager>("copsManager");
    while (police.currentLevel < 9) police.addStar();
    EXPECT_TRUE(until([&] { return manager->isGameOver; }, 400));
}

}  // namespace
