/*
 * Measures the physics of many cars among many standing boxes. Driver sets the inputs of its car
 * in each physics step and brings it back when it leaves the middle of the map. After 200 frames
 * of running in, the loop times only the components' physics calls and the physics step, not whole
 * frames. With the argument 0 the cars brake instead of driving.
 */
#include <benchmark/benchmark.h>

#include <cmath>

#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "vehicles/vehiclePhysics.h"

using namespace game;
using namespace platform;

namespace {

/// Keeps a car on its way along a street, whatever bumps into it.
struct Driver : Component {
    float yaw = 0;
    bool drives = true;
    void onPhysicsStep() override {
        auto& car = *get<vehiclePhysics>();
        car.throttleInput = drives ? 1 : 0;
        car.brakeInput = drives ? 0 : 1;
        // The sine takes the shorter way round: for yaw 0 and an angle of 350 degrees it gives
        // sin(-350) * 2 = 0.35, a slight turn, not almost a full circle.
        car.steerInput = drives ? std::sin((yaw - object().angles().y) * degreesToRadians) * 2 : 0;
        // Mirrors the place through the centre (400, 400): a car at (470.1, 0.1, 404) goes on at
        // (329.9, 0.1, 396). Its height is set to 0.1 again.
        if (vec3 place = object().position(); std::abs(place.x - 400) > 70 || std::abs(place.z - 400) > 70)
            object().setPosition(vec3(400, 0.1f, 400) * 2.0f - vec3(place.x, 0.1f, place.z));
    }
};

/// 60 cars on two streets that cross, among the standing pieces of a window of the map.
void cars(benchmark::State& state) {
    Engine engine;
    engine.scene.make("land").add<Land>(100, 100, 8.0f, [](int, int) { return true; });
    for (int i = 0; i < 1500; ++i) {
        const float x = 320 + 4 * static_cast<float>(i % 40), z = 320 + 4 * static_cast<float>(i / 40);
        // Pieces with x or z from 392 to 408 make the streets; they lie 0.1 lower than the others
        // and are ground, not obstacles.
        const bool isStreet = std::abs(x - 400) < 9 || std::abs(z - 400) < 9;
        SceneObject& piece = engine.scene.make("piece");
        piece.setPosition({x, 0, z});
        piece.add<BoxCollider>(vec3(4, 0.2f, 4), vec3(0, isStreet ? -0.1f : 0, 0),
                               isStreet ? Collider::Role::ground : Collider::Role::solid);
    }
    std::vector<SceneObject*> all;
    for (int i = 0; i < 60; ++i) {
        // Lanes 0 and 1 run along z, 2 and 3 along x. Car 7 has lane 3 and place 1, so it starts
        // at (344, 0.1, 404) with a yaw of 270.
        const int lane = i % 4, place = i / 4;
        const float along = 335 + 9 * static_cast<float>(place), beside = lane % 2 ? 4.0f : -4.0f;
        SceneObject& car = engine.scene.make("car");
        car.setPose(lane < 2 ? vec3(400 + beside, 0.1f, along) : vec3(along, 0.1f, 400 + beside),
                    yawRotation(lane < 2 ? (lane ? 0 : 180) : (lane == 2 ? 90 : 270)));
        car.add<RigidBody>(1200.0f);
        car.add<BoxCollider>(vec3(1.6f, 0.7f, 3.5f), vec3(0, 0.7f, 0));
        SceneObject& cabin = engine.scene.make("cabin", &car);
        cabin.add<BoxCollider>(vec3(1.4f, 0.5f, 1.6f), vec3(0, 1.2f, -0.2f));
        car.add<vehiclePhysics>().maxSpeedForward = 14;
        auto& driver = car.add<Driver>();
        driver.yaw = car.angles().y;
        driver.drives = state.range(0);
        all.push_back(&car);
    }
    for (int i = 0; i < 200; ++i) engine.frame(Clock::physicsStep);
    for (auto _ : state) {
        // The calls come before the step, so that it works with the inputs that were just set.
        engine.scene.physicsCalls();
        engine.physics.step();
    }
}
BENCHMARK(cars)->ArgName("driving")->Arg(1)->Arg(0)->Unit(benchmark::kMicrosecond);

}  // namespace
