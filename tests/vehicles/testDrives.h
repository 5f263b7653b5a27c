#pragma once

#include <algorithm>
#include <cmath>

#include "testGround.h"
#include "traffic/driveTrafficCar.h"

namespace game {

/// What a player finds out about a vehicle in its first minute.
struct Feel {
    float launch;    ///< s from standstill to 10 units/s
    float stopping;  ///< units from full speed to a standstill
    float turn;      ///< s for a quarter turn at 13 units/s
    float drift;     ///< degrees between nose and way in that turn
    float ram;       ///< units/s that are left of 15 after a family car stood in its way
};

/// Degrees from the nose to the way that the car really takes.
inline float driftOf(TestGround& ground) {
    const vec3 velocity = ground.body().velocity();
    return glm::length(velocity) < 1 ? 0 : platform::angleBetween(ground.car->angles().y, platform::yawOf(velocity));
}

/// Units by which the picture jumps from one frame to the next, at most.
inline float viewShakes(TestGround& ground, float seconds) {
    const SceneObject& view = *ground.engine.scene.findTagged("MainCamera");
    float most = 0, last = view.position().x;
    ground.run(seconds, 60, [&] {
        most = std::max(most, std::abs(view.position().x - last));
        last = view.position().x;
        return false;
    });
    return most;
}

inline Feel testDrive(int rarity, int number) {
    using platform::Key;
    TestGround ground(rarity, number);
    Feel feel{};
    ground.run(0.5f);
    ground.place({200, 0, 20}, 0);
    ground.press(Key::upArrow);
    feel.launch = ground.run(9, 60, [&] { return ground.speed() >= 10; });

    ground.place({200, 0, 20}, 0, ground.physics().maxSpeedForward);
    ground.run(0.3f);
    const float from = ground.car->position().z;
    ground.release(Key::upArrow);
    ground.press(Key::downArrow);
    ground.run(9, 60, [&] { return ground.speed() < 0.3f; });
    feel.stopping = ground.car->position().z - from;
    ground.release(Key::downArrow);

    ground.place({200, 0, 20}, 0, 13);
    ground.press(Key::upArrow);
    ground.run(0.1f);
    ground.press(Key::rightArrow);
    feel.turn = ground.run(9, 60, [&] {
        feel.drift = std::max(feel.drift, std::abs(driftOf(ground)));
        return ground.car->angles().y > 85 && ground.car->angles().y < 180;
    });
    ground.release(Key::rightArrow);

    const char* familyCar = "building modules/level1/traffic/cat1/1";
    SceneObject& other = *ground.engine.scene.spawn(ground.engine.resources.load(familyCar), {200, 0.1f, 60});
    other.get<driveTrafficCar>()->switchOn(false);
    ground.place({200, 0, 40}, 0, 15);
    ground.run(3, 60, [&] { return glm::length(other.get<platform::RigidBody>()->velocity()) > 3; });
    ground.run(0.05f);
    feel.ram = ground.speed();
    return feel;
}

}  // namespace game
