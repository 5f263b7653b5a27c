#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/geometric.hpp>

#include "platform/math.h"
#include "platform/network/wire/message.h"

/// Places, turns and speeds in few bytes: whole numbers of a step that nobody sees. What lies beyond all that they can
/// be isn't read.
namespace game {

template <int stepsPerUnit, int least, int most>
struct packedVector {
    int x = 0, y = 0, z = 0;
    void fields(auto&& each) { each.within({least * stepsPerUnit, most * stepsPerUnit}, x, y, z); }

    packedVector() = default;
    explicit packedVector(const platform::vec3& v) : x(whole(v.x)), y(whole(v.y)), z(whole(v.z)) {}
    platform::vec3 value() const { return platform::vec3(x, y, z) / static_cast<float>(stepsPerUnit); }

private:
    static int whole(float number) { return static_cast<int>(std::lround(number * stepsPerUnit)); }
};

using packedPlace = packedVector<64, -1000, 17000>;  // a little more than the map
using packedSpeed = packedVector<32, -500, 500>;
using packedSpin = packedVector<16, -500, 500>;

inline platform::vec3 atMost(const platform::vec3& v, float most) {
    const float length = glm::length(v);
    return length > most ? v * (most / length) : v;
}

/// The three smaller parts of the rotation; the largest follows from them.
struct packedRotation {
    uint8_t largest = 3;
    std::array<int, 3> others{};
    void fields(auto&& each) {
        each.within({0, 3}, largest);
        each.within({-steps, steps}, others[0], others[1], others[2]);
    }

    packedRotation() = default;
    explicit packedRotation(const platform::quat& rotation) {
        for (int i = 0; i < 4; ++i)
            if (std::abs(rotation[i]) > std::abs(rotation[largest])) largest = static_cast<uint8_t>(i);
        const float sign = rotation[largest] < 0 ? -steps : steps;
        for (int i = 0, next = 0; i < 4; ++i)
            if (i != largest) others[next++] = static_cast<int>(std::lround(rotation[i] * sign));
    }
    platform::quat value() const {
        platform::quat rotation(0, 0, 0, 0);
        float left = 1;
        for (int i = 0, next = 0; i < 4; ++i) {
            if (i == largest) continue;
            rotation[i] = static_cast<float>(others[next++]) / steps;
            left -= rotation[i] * rotation[i];
        }
        rotation[largest] = std::sqrt(std::max(left, 0.0f));
        return glm::normalize(rotation);
    }

private:
    static constexpr float steps = 1000;
};

}  // namespace game
