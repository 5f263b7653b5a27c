/*
 * Sails a boat by touch and measures its speed, turning and leaning, then drives a hovercraft
 * across a river of a loaded world. The boat tests share a fixture with one boat and its driver;
 * fingers stay down until they are ended, and time passes only through the calls that step it. The
 * bow points against forward(), so speed ahead is measured along -forward(). The hovercraft test
 * searches the map for narrow water instead of building its own.
 */
#include "vehicles/boatInput.h"

#include <glm/geometric.hpp>

#include "core/keys.h"
#include "platform/audio/audioSource.h"
#include "platform/physics/rigidBody.h"
#include "police/boatInputCop.h"
#include "testTown.h"
#include "vehicles/boatHull.h"
#include "vehicles/drivingInput.h"
#include "world/building/dryLand.h"
#include "worldFixture.h"

using namespace game;

namespace {

class BoatTest : public GameTest {
protected:
    SceneObject& boat = *scene().spawn(engine.resources.load("boats/0"));
    boatInput& driver = *boat.get<boatInput>();

    void touchAt(float x) {
        engine.input.touch(0, platform::TouchPhase::began, {x * engine.device.screenWidth(), 100});
    }
    /// Degrees that the bow turns to the right within a second.
    float turnOf(float x) {
        touchAt(x);
        seconds(1);
        const float before = boat.angles().y;
        seconds(0.2f);
        // The first second lets the turn build up; then a fifth of a second is measured and
        // multiplied by 5, so 6 degrees become 30 per second.
        const float turned = platform::angleBetween(before, boat.angles().y) * 5;
        // Read while the finger is still down, since the two seconds after it let the boat right
        // itself before the next call. A test has to check lean before it calls turnOf() again,
        // which overwrites it.
        lean = boat.right().y;  // its right is the crew's left
        engine.input.touch(0, platform::TouchPhase::ended, {});
        seconds(2);
        return turned;
    }
    float lean = 0;
};

}  // namespace

TEST_F(BoatTest, LiesStillOnTheWaterUntilSomebodySails) {
    seconds(20);  // laid upon it, it bobs for some time
    EXPECT_NEAR(boat.position().y, -1.2f, 0.15f);
    EXPECT_LT(glm::length(boat.get<platform::RigidBody>()->velocity()), 0.05f);
    EXPECT_GT(boat.up().y, 0.99f);

    driver.enter();
    seconds(6);
    const vec3 velocity = boat.get<platform::RigidBody>()->velocity();
    EXPECT_NEAR(glm::dot(velocity, -boat.forward()), 20, 2) << "bow first";
    EXPECT_NEAR(boat.position().y, -1.2f, 0.3f);
}

TEST_F(BoatTest, TurnsToTheFingersSideAndLeansIntoIt) {
    driver.enter();
    seconds(5);
    EXPECT_LT(turnOf(0.1f), -20);
    EXPECT_LT(lean, -0.02f);
    EXPECT_GT(turnOf(0.9f), 20);
    EXPECT_GT(lean, 0.02f);
    EXPECT_GT(boat.up().y, 0.8f);
}

TEST_F(BoatTest, GoesAsternWithBothHandsAndFasterWithThePirate) {
    driver.enter();
    touchAt(0.1f);
    engine.input.touch(1, platform::TouchPhase::began, {0.9f * engine.device.screenWidth(), 100});
    seconds(4);
    auto& body = *boat.get<platform::RigidBody>();
    // Negative along the bow's direction: it goes slowly astern, at 1.5 to 2.5.
    EXPECT_NEAR(glm::dot(body.velocity(), -boat.forward()), -2, 0.5f);
    for (int finger : {0, 1}) engine.input.touch(finger, platform::TouchPhase::ended, {});
    driver.isPirate = true;
    seconds(6);
    EXPECT_NEAR(glm::length(body.velocity()), 35, 3);
}

TEST_F(BoatTest, LetsNoOtherSlideOverItsDeckHoweverTheWavesLiftThat) {
    seconds(5);
    SceneObject& other = *scene().spawn(engine.resources.load("police/policeBoat"));
    other.get<boatInputCop>()->switchOn(false);
    auto& body = *other.get<platform::RigidBody>();
    body.gravity = false;  // nobody keeps it afloat
    for (const float lifted : {0.0f, 0.5f, 0.8f}) {
        other.setPose(boat.position() + boat.right() * 8.0f + vec3(0, lifted, 0),
                      boat.rotation() * platform::yawRotation(90));  // bow first
        const auto isOnDeck = [&] {
            // Set anew before each look, so neither waves nor the collision can use up its speed.
            // Unhindered it would cover the 8 units in about 0.7 s, well within the 1.5 s of the
            // wait.
            body.setVelocity(boat.right() * -12.0f);
            return std::abs(boat.toLocal(other.position()).x) < 3;
        };
        EXPECT_FALSE(until(isOnDeck, 1.5f)) << "lifted by " << lifted;
    }
}

/// Between jetties nobody could steer at full speed.
TEST_F(BoatTest, CreepsAlongTheShore) {
    auto& town = scene().makeTagged("gridManager").add<TestTown>();
    frames(1);
    const auto& engineSound = *boat.get<boatHull>()->engineSound;
    driver.enter();
    // Above whatever the first row can reach, so that its comparisons pass. The rows are sorted by
    // falling speed, and each has to be slower and lower in pitch than the one before; a new row
    // must keep that order.
    float lastSpeed = 99, lastPitch = 99;
    for (const auto& [isNearShore, isPirate, speed] :
         {std::tuple{false, true, 35.0f}, {false, false, 20.0f}, {true, true, 16.0f}, {true, false, 10.0f}}) {
        town.gebied.set(1, 1, isNearShore ? Area::beach : Area::none);
        driver.isPirate = isPirate;
        seconds(7);
        const float now = glm::length(boat.get<platform::RigidBody>()->velocity());
        // The tolerance grows with the speed: 4 at 35, but 1.5 at 10.
        EXPECT_NEAR(now, speed, 0.1f * speed + 0.5f);
        EXPECT_LT(now, lastSpeed);
        EXPECT_LT(engineSound.pitch, lastPitch);
        lastSpeed = now;
        lastPitch = engineSound.pitch;
    }
    // Still in the last row's state, near the shore and at about 10: the slow boat must remain
    // easy to steer.
    EXPECT_GT(std::abs(turnOf(0.9f)), 20);
}

/// Ashore, out over a river and back onto the land.
TEST_F(WorldTest, AHovercraftGlidesOverWater) {
    store().set(keys::selectedRarity, int{keys::epic});
    store().set(keys::selectedNumber, 1);
    loadWorld(7);
    manager->isGameStarted = true;
    scene().findTagged("thunder")->destroy();
    // An empty cell stands for "not found yet" and keeps both loops going; the first match ends
    // them.
    Cell shore{};
    // Looks along x for land, two cells of river without dry land, and land again. Both banks must
    // have no gebied.
    for (int i = 300; i < 1700 && shore == Cell{}; ++i)
        for (int j = 300; j < 1700 && shore == Cell{}; ++j)
            if (world->riverMatrix(i + 1, j) && world->riverMatrix(i + 2, j) && !isDryLand(*world, i + 1, j) &&
                !isDryLand(*world, i + 2, j) && isDryLand(*world, i, j) && isDryLand(*world, i + 3, j) &&
                !world->gebied(i, j) && !world->gebied(i + 3, j) && world->region(i, j) > Region::town)
                shore = {i, j};
    ASSERT_FALSE(shore == Cell{});
    auto& body = *car().get<platform::RigidBody>();
    car().get<drivingInput>()->switchOn(false);
    // A cell is 8 wide. The car starts at the near bank's 8 * i, faces along x and has to pass 8 *
    // i + 24, where the far bank's cell is.
    car().setPose(vec3(8 * shore.i, 0.3f, 8 * shore.j), platform::yawRotation(90));
    step();
    float lowest = 0;
    const bool isAcross = until(
        [&] {
            // Only the way across is forced; the vertical speed stays that of the physics, so the
            // car is free to sink or to rise. At 12 the 24 units take 2 of the 4 seconds.
            body.setVelocity({12, body.velocity().y, 0});
            lowest = std::min(lowest, car().position().y);
            return car().position().x > 8 * shore.i + 24;
        },
        4);
    EXPECT_GT(lowest, -0.5f) << "it sank";
    // Without this dip the car would have crossed on dry ground and the test would prove nothing.
    EXPECT_LT(lowest, -0.05f) << "there was no water";
    EXPECT_TRUE(isAcross) << "it does not get ashore";
    EXPECT_GT(car().position().y, -0.1f);
}
