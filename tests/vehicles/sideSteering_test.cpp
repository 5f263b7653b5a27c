/*
 * Checks what sideSteering makes of a driver's keys and fingers, and how a vehicle behaves around
 * enter and leave. The table test sends its cases through drive, which spawns a vehicle, enters
 * it, holds its speed, gives one input and hands back the vehiclePhysics whose throttle, handbrake
 * and steer are compared. The other tests let the ground run and look at position and speed. A
 * vehicle is cleared away at the end of every pass, because the next one is spawned at the same
 * spot.
 */
#include "vehicles/sideSteering.h"

#include "listeners.h"
#include "vehicles/testGround.h"

using namespace game;
using platform::TouchPhase;

namespace {

constexpr const char *fireEngine = "gebieden/industrieItems/fireFightTruck",
                     *monsterTruck = "gebieden/zombieItems/sombieSmasher", *forklift = "harbour/forklift";
// The order matters: drive takes everything up to brakesToo for keys and the rest for fingers. The
// last entry is the count that sizes names, whose texts must stand in the same order.
enum Hands { leftKey, rightKey, brakesToo, leftFinger, middle, rightFinger, leftThenRight, hands };
constexpr const char* names[hands] = {"left key",      "right key",    "right and brake",        "left finger",
                                      "middle finger", "right finger", "left, then right finger"};

class SideSteering : public testing::Test {
protected:
    TestGround ground;

    /// What its driver does to a vehicle that rolls at some speed.
    vehiclePhysics& drive(const char* path, float speed, Hands with) {
        SceneObject& vehicle = *ground.engine.scene.spawn(ground.engine.resources.load(path), {120, 0.1f, 60});
        auto& driver = *vehicle.get<sideSteering>();
        auto& car = *vehicle.get<vehiclePhysics>();
        driver.enter();
        // Pose and velocity are set again before the frame, so that the vehicle meets its input at
        // the speed of the case and not at what engine or brakes made of it.
        const auto roll = [&] {
            vehicle.setPose({120, 0.1f, 60}, platform::noRotation);
            vehicle.get<platform::RigidBody>()->setVelocity({0, 0, speed});
            ground.engine.frame(0.02f);
        };
        roll();
        // The division is one of whole numbers: a screen of 1281 gives 640, so the fingers land at
        // 540, 640 and 740.
        const float half = static_cast<float>(ground.engine.device.screenWidth() / 2);
        std::vector<float> fingers;
        if (with == leftFinger || with == leftThenRight) fingers.push_back(half - 100);
        if (with == middle) fingers.push_back(half);
        if (with == rightFinger || with == leftThenRight) fingers.push_back(half + 100);
        // The index serves as finger id. With leftThenRight both are down before the next frame,
        // the left one having begun first.
        for (size_t i = 0; i < fingers.size(); ++i)
            ground.engine.input.touch(static_cast<int>(i), TouchPhase::began, {fingers[i], 300});
        roll();
        // Lifted after the frame that read them, so that no finger is still down in the next case.
        // No frame follows in here, and the inputs stay as that frame left them.
        for (size_t i = 0; i < fingers.size(); ++i)
            ground.engine.input.touch(static_cast<int>(i), TouchPhase::ended, {fingers[i], 300});
        // Keys skip the input system and call steerAlternative directly. It changes inputs that
        // are already there, hence the known start of full throttle and no handbrake: a fire
        // engine at 17 keeps its throttle of 1, at 10 it is cut to 0.7.
        if (with <= brakesToo) {
            car.throttleInput = 1;
            car.handbrakeInput = 0;
            driver.steerAlternative(with == leftKey ? -1 : 1, with == brakesToo);
        }
        // Switched off, not destroyed: the caller still reads the inputs through the returned
        // reference.
        vehicle.setActive(false);
        return car;
    }
};

}  // namespace

TEST_F(SideSteering, SlidesThroughCornersByKindOfVehicleSpeedAndSide) {
    ground.engine.device.setScreenSize(1281, 720);
    // Speed decides what braking with both sides means: at 14 the fire engine gets the full
    // handbrake and no steering, at 8 it reverses with throttle -1 and steers to 1. Key and finger
    // can differ too, as the monster truck's handbrake at 10 shows: 0 by key, 0.2 by finger.
    struct {
        const char* vehicle;
        float speed;
        Hands with;
        float throttle, handbrake, steer;
    } const cases[] = {
        {fireEngine, 10, leftKey, 0.7f, 0.5f, -1},
        {fireEngine, 10, rightKey, 0.7f, 0.2f, 1},
        {fireEngine, 10, leftFinger, 0.7f, 0.2f, -1},
        {fireEngine, 17, leftKey, 1, 0.5f, -1},
        {fireEngine, 10, middle, 1, 0, 0},
        {fireEngine, 8, leftThenRight, -1, 0.2f, 1},
        {fireEngine, 14, leftThenRight, 0, 1, 0},
        {fireEngine, 14, brakesToo, 0, 1, 0},
        {fireEngine, 8, brakesToo, -1, 0.2f, 1},
        {monsterTruck, 10, leftKey, 0.7f, 0, -1},
        {monsterTruck, 17, leftKey, 1, 0.5f, -1},
        {monsterTruck, 10, leftFinger, 0.7f, 0.2f, -1},
        {monsterTruck, 17, rightFinger, 1, 0, 1},
        {forklift, 4, leftKey, 0.7f, 0.2f, -1},
    };
    for (const auto& [vehicle, speed, with, throttle, handbrake, steer] : cases) {
        SCOPED_TRACE(std::string(vehicle) + " at " + std::to_string(speed) + ", " + names[with]);
        const vehiclePhysics& car = drive(vehicle, speed, with);
        EXPECT_FLOAT_EQ(car.throttleInput, throttle);
        EXPECT_FLOAT_EQ(car.handbrakeInput, handbrake);
        EXPECT_FLOAT_EQ(car.steerInput, steer);
    }
}

/// And the first drive of each begins what it is there for, livelier than any later one.
TEST_F(SideSteering, StandFirmUntilSomebodyTakesThem) {
    ToldActivities::in(ground.engine.scene);
    for (const char* path : {fireEngine, monsterTruck}) {
        SCOPED_TRACE(path);
        SceneObject& vehicle = *ground.engine.scene.spawn(ground.engine.resources.load(path), {200, 0.1f, 60});
        // The player's car runs into it from ten units behind at speed 16, and without a driver it
        // may not give way by more than 0.01.
        ground.place({200, 0, 50}, 0, 16);
        ground.run(1);
        EXPECT_NEAR(vehicle.position().z, 60, 0.01f);
        ground.place({200, 0, 20}, 0);

        auto& driver = *vehicle.get<sideSteering>();
        // A reference, so it follows the value through enter and leave, while built and livened
        // keep copies of single moments.
        const float& fastest = vehicle.get<vehiclePhysics>()->maxSpeedForward;
        const float built = fastest;
        driver.enter();
        const float livened = fastest;
        EXPECT_GT(livened, built + 2);
        // No key is pressed here: after enter it must cover more than ten units by itself.
        ground.run(3);
        EXPECT_GT(vehicle.position().z, 70);
        driver.leave();
        driver.enter();
        EXPECT_EQ(fastest, livened) << "faster each time";
        vehicle.destroy();
    }
}

TEST_F(SideSteering, StopsWithoutADriverWhateverWayItRolls) {
    for (const char* path : {fireEngine, forklift}) {
        SceneObject& vehicle = *ground.engine.scene.spawn(ground.engine.resources.load(path), {120, 0.1f, 60});
        auto& driver = *vehicle.get<sideSteering>();
        driver.enter();
        driver.leave();
        // The push comes after leave, so it has to be stopped by the state in which leave puts the
        // vehicle.
        vehicle.get<platform::RigidBody>()->setVelocity({0, 0, -5});
        ground.run(1);
        EXPECT_NEAR(vehicle.get<vehiclePhysics>()->speed(), 0, 0.1f) << path;
        vehicle.setActive(false);
    }
}

TEST_F(SideSteering, BeforeAWallAFireEngineBacksOutAndAForkliftWaits) {
    for (const char* path : {fireEngine, forklift}) {
        SceneObject& vehicle = *ground.engine.scene.spawn(ground.engine.resources.load(path), {120, 0.1f, 50});
        // Without a mass the block gets no RigidBody and cannot be pushed aside. Its near face is
        // at z = 59.5, and its width of 14 nearly fills the street of 16.
        ground.block({120, 0, 60}, {14, 3, 1}, content::brick);
        vehicle.get<sideSteering>()->enter();
        bool backed = false;
        // The assignment is meant: it keeps the answer and also ends the run at the first frame in
        // reverse. If that never comes, backed is still false after seven seconds.
        ground.run(7, 60, [&] { return backed = vehicle.get<vehiclePhysics>()->speed() < -1; });
        EXPECT_EQ(backed, path == fireEngine);
        vehicle.setActive(false);
    }
}
