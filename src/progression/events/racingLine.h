#pragma once

#include <vector>

#include "platform/math.h"

namespace game {

/// The way round a circuit that a good driver takes, from the outside of each corner to its inside and out again, and
/// how fast he is where. Ways are units from the finish on, and go on into the next lap.
class racingLine {
public:
    struct Point {
        platform::vec3 middle{0};  ///< of the track
        platform::vec3 right{0};
        float aside = 0;  ///< units to the right of the middle
        float speed = 0;  ///< units/s
    };
    static constexpr float halfWidth = 2.2f;  ///< units from the middle that a car may keep to

    racingLine() = default;
    explicit racingLine(const std::vector<platform::vec2>& cells);

    float length() const { return step_ * static_cast<float>(points_.size()); }
    float lapTime() const;  ///< s
    Point at(float way) const;
    platform::vec3 placeAt(float way, float aside) const;
    /// The way of the nearest point not far from a known one: the track may run back close beside itself. Whoever has
    /// left it goes on from where he comes back to it.
    float follow(float way, const platform::vec3& place) const;

private:
    void layMiddle(const std::vector<platform::vec2>& cells);
    void straighten();
    void findSpeeds();
    float comeBack(float way, const platform::vec3& place) const;
    Point& point(int index);
    const Point& point(int index) const;
    platform::vec3 place(int index) const;

    std::vector<Point> points_;
    float step_ = 2;  // units from one to the next
};

}  // namespace game
