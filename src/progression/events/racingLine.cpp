/*
 * Turns a closed ring of map cells into points with a middle, a sideways offset and a speed, and
 * finds where on it a car is. The order in the constructor matters: offsets need the middles, and
 * speeds are measured on the line that the offsets give. A way counts units from the first point
 * and keeps growing lap after lap, while point() wraps its index round the ring.
 */
#include "progression/events/racingLine.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "world/generation/mapCodes.h"

namespace game {

using platform::vec2;
using platform::vec3;

namespace {

constexpr int perCell = 4;
constexpr float holds = 21, brakes = 13;    // units/s² in a corner and before it
constexpr float slowest = 7, fastest = 27;  // units/s
constexpr float window = 32;                // units of the track that one may cut off
constexpr float left = 40;                  // units from where he was on the track: he has left it

}  // namespace

racingLine::racingLine(const std::vector<vec2>& cells) {
    // The line then has no points, and point(), at() and follow() must not be called, as point()
    // takes a remainder by their count.
    if (cells.size() < 4) return;
    layMiddle(cells);
    straighten();
    findSpeeds();
}

racingLine::Point& racingLine::point(int index) {
    const int count = static_cast<int>(points_.size());
    // Of 40 points, index -1 becomes (-1 + 40) % 40 = 39; a plain remainder would stay negative.
    return points_[static_cast<size_t>((index % count + count) % count)];
}
const racingLine::Point& racingLine::point(int index) const {
    return const_cast<racingLine*>(this)->point(index);
}
vec3 racingLine::place(int index) const {
    const Point& one = point(index);
    return one.middle + one.right * one.aside;
}

/// Straight through a cell, or round the corner between two of its sides.
void racingLine::layMiddle(const std::vector<vec2>& cells) {
    constexpr float half = cellSize / 2.0f;
    const auto cell = [&](size_t i) {
        const vec2& c = cells[i % cells.size()];
        return vec3(c.x, 0, c.y) * float(cellSize);
    };
    for (size_t i = 0; i < cells.size(); ++i) {
        const vec3 middle = cell(i), in = platform::normalized(middle - cell(i + cells.size() - 1));
        const vec3 out = platform::normalized(cell(i + 1) - middle);
        const bool isStraight = glm::dot(in, out) > 0.5f;
        for (int k = 0; k < perCell; ++k) {
            const float part = static_cast<float>(k) / perCell, angle = part * 90 * platform::degreesToRadians;
            // The cell's corner between the sides he enters and leaves by. A quarter circle round
            // it, with half a cell as radius, starts and ends in the middle of those sides.
            const vec3 inner = middle + (out - in) * half;
            const vec3 place = isStraight ? middle + in * (2 * part - 1) * half
                                          : inner + (in * std::sin(angle) - out * std::cos(angle)) * half;
            const vec3 ahead = isStraight ? in : in * std::cos(angle) + out * std::sin(angle);
            points_.push_back({place, vec3(ahead.z, 0, -ahead.x)});
        }
    }
    // A corner counts as a full cell too, though its arc is about 0.79 of one, so that way / step_
    // is the index everywhere.
    step_ = float(cellSize) / perCell;
}

/// Bends as little as the width of the track allows.
void racingLine::straighten() {
    constexpr int rounds = 400;
    const int count = static_cast<int>(points_.size());
    for (int round = 0; round < rounds; ++round)
        for (int i = 0; i < count; ++i) {
            // Where the line through the four neighbours bends least: for 0, 1, 3 and 4 it is (4 *
            // 4 - 0 - 4) / 6 = 2. Only the sideways part is used, so points don't slide along the
            // track.
            const vec3 smooth = (4.0f * (place(i - 1) + place(i + 1)) - place(i - 2) - place(i + 2)) / 6.0f;
            Point& one = point(i);
            one.aside = std::clamp(glm::dot(smooth - one.middle, one.right), -halfWidth, halfWidth);
        }
}

/// As fast as the tyres hold, and no faster than one can brake for what comes.
void racingLine::findSpeeds() {
    const int count = static_cast<int>(points_.size());
    for (int i = 0; i < count; ++i) {
        const vec3 before = place(i) - place(i - 2), after = place(i + 2) - place(i);
        const float turn = std::abs(platform::angleBetween(platform::yawOf(before), platform::yawOf(after))) *
                           platform::degreesToRadians;
        const float radius = (glm::length(before) + glm::length(after)) / 2 / std::max(turn, 0.001f);
        // From v² = a * r: a radius of 10 gives about 14.5 units/s, and from about 35 on the top
        // speed counts.
        point(i).speed = std::clamp(std::sqrt(holds * radius), slowest, fastest);
    }
    // Backward, as braking starts before the slow point, and twice round, so that limits found
    // after the start also reach the points before it.
    for (int i = 2 * count; i > 0; --i) {
        const float next = point(i).speed;
        point(i - 1).speed = std::min(point(i - 1).speed, std::sqrt(next * next + 2 * brakes * step_));
    }
}

float racingLine::lapTime() const {
    float time = 0;
    for (const Point& one : points_) time += step_ / one.speed;
    return time;
}

racingLine::Point racingLine::at(float way) const {
    // Behind the start the way is negative, and floor keeps the order: index -0.25 is point -1
    // with part 0.75.
    const float index = way / step_, part = index - std::floor(index);
    const int first = static_cast<int>(std::floor(index));
    const Point &a = point(first), &b = point(first + 1);
    return {platform::lerp(a.middle, b.middle, part), platform::normalized(platform::lerp(a.right, b.right, part)),
            platform::lerp(a.aside, b.aside, part), platform::lerp(a.speed, b.speed, part)};
}

vec3 racingLine::placeAt(float way, float aside) const {
    const Point one = at(way);
    return one.middle + one.right * aside;
}

float racingLine::follow(float way, const vec3& place) const {
    const int from = static_cast<int>(std::floor(way / step_)), reach = static_cast<int>(window / step_);
    const auto distance = [&](int index) { return glm::distance(point(index).middle, vec3(place.x, 0, place.z)); };
    if (distance(from) > left) return comeBack(way, place);
    int nearest = from;
    // Looks only from 16 units back to 32 ahead, so that another stretch of the circuit close by
    // can't claim him.
    for (int i = from - reach / 2; i <= from + reach; ++i)
        if (distance(i) < distance(nearest)) nearest = i;
    const vec3 ahead(-point(nearest).right.z, 0, point(nearest).right.x);
    const float rest = glm::dot(place - point(nearest).middle, ahead);
    return step_ * static_cast<float>(nearest) + std::clamp(rest, -step_, step_);
}

/// To wherever he meets the track again, in the same lap.
float racingLine::comeBack(float way, const vec3& place) const {
    constexpr float met = 8;  // units
    // On a lap of 400 units, way 850 comes back between 800 and 1200. The search runs from the
    // end, so of several points near him the last counts; with none, his way stays as it was.
    const float lap = std::floor(way / length()) * length();
    for (int i = static_cast<int>(points_.size()) - 1; i >= 0; --i)
        if (glm::distance(point(i).middle, vec3(place.x, 0, place.z)) < met) return lap + step_ * static_cast<float>(i);
    return way;
}

}  // namespace game
