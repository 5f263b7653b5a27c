#include "robotPlayer.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "core/layers.h"
#include "platform/render/camera.h"
#include "run/gameManager.h"
#include "ui/pijlScript.h"
#include "world/Grid.h"
#include "world/building/dryLand.h"
#include "world/cells.h"

namespace game {

using platform::angleBetween;
using platform::Key;
using platform::yawDirection;

namespace {

constexpr float stride = 3;        ///< units between two places of a way that are thought about
constexpr float halfWidth = 1.4f;  ///< units from the middle of a way to its sides: a car with some room
constexpr float turningRoom = 6;   ///< units that must be free ahead of a sharp turn
constexpr float dangerous = 20;    ///< units around a hunter
constexpr float turnsAside[] = {0, -6, 6, -14, 14, -28, 28, -50, 50, -90, 90, -140, 140};  ///< degrees

// How a car feels after a minute at its wheel.
constexpr float grip = 20;           ///< units/s² that it holds in a bend, and brakes with
constexpr float cornerSpeed = 12;    ///< units/s
constexpr float sharpestTurn = 140;  ///< degrees/s

}  // namespace

void RobotPlayer::play() {
    const auto* run = engine_.scene.find<gameManager>("gameManager");
    const double now = engine_.clock.now();
    if (now >= nextLook_) {
        nextLook_ = now + skill_.reaction;
        if (run && run->isGameStarted && !run->isGameOver && run->controlled())
            look(*run->controlled());
        else
            pressOn();
    }
    for (Hand* hand : {&pedals_, &wheel_})
        if (now >= hand->until) letGo(*hand);
}

void RobotPlayer::letGo() {
    letGo(pedals_);
    letGo(wheel_);
}

void RobotPlayer::stop() {
    constexpr float rolling = 1;  // units/s; from there on the brake would pull it backwards
    const auto* run = engine_.scene.find<gameManager>("gameManager");
    const SceneObject* vehicle = run ? run->controlled() : nullptr;
    const auto* body = vehicle ? vehicle->get<platform::RigidBody>() : nullptr;
    letGo(wheel_);
    if (body && glm::dot(body->velocity(), vehicle->forward()) > rolling)
        hold(pedals_, Key::downArrow, 0);
    else
        letGo(pedals_);
}

/// Takes what the screens offer: that starts a run, and the next one after it.
void RobotPlayer::pressOn() {
    nextLook_ += 1;
    letGo();
    hold(pedals_, Key::enter, 0.1f);
}

// --- eyes

void RobotPlayer::look(const SceneObject& vehicle) {
    map_ = engine_.scene.find<Grid>("gridManager");
    lookForHunters();
    const auto* arrow = followsArrow ? engine_.scene.find<pijlScript>("targetArrow") : nullptr;
    goal_.reset();
    if (arrow && arrow->lookatTarget) goal_ = arrow->lookatTarget->position();
    changeMood();
    const Way way = chooseWay(vehicle);
    isStuck(vehicle) || standsBeforeWater(vehicle) ? backOut(vehicle, way) : drive(vehicle, way);
}

void RobotPlayer::lookForHunters() {
    seenHunters_.clear();
    const auto* camera = engine_.scene.find<platform::Camera>("MainCamera");
    if (!camera) return;
    const platform::Frustum screen = camera->frustum();
    for (const SceneObject* hunter : hunters)
        if (hunter && hunter->isActive() && screen.touches(hunter->position(), 1))
            seenHunters_.push_back(hunter->position());
    seenMines_.clear();
    for (const SceneObject* mine : engine_.scene.allTagged("mine"))
        if (screen.touches(mine->position(), 1)) seenMines_.push_back(mine->position());
}

/// Units from a place to what stands in the way, or to the water. What drives away is farther by the time one is there.
float RobotPlayer::freeWay(const SceneObject& vehicle, const vec3& from, float heading) const {
    const vec3 way = yawDirection(heading), side = yawDirection(heading + 90) * halfWidth, up(0, 0.4f, 0);
    float free = skill_.foresight;
    for (const vec3& begin : {from - side, from, from + side}) {
        const auto hit = engine_.physics.raycast(begin + up, way, free, platform::seenLayers & ~vehicleBoxes,
                                                 platform::Triggers::hidden, &vehicle);
        if (!hit) continue;
        const platform::RigidBody* body = hit.collider->body();
        free = std::min(free, hit.distance + (body ? std::max(glm::dot(body->velocity(), way), 0.0f) : 0));
    }
    for (float distance = 0; distance < free; distance += stride)
        if (isWet(from + way * distance, side)) return distance;
    return free;
}

/// For a car as wide as that.
bool RobotPlayer::isWet(const vec3& place, const vec3& side) const {
    return ground(place - side) < 0 || ground(place + side) < 0;
}

/// How good it is to drive there: 1 on a road, below 0 in the water.
float RobotPlayer::ground(const vec3& place) const {
    if (!map_) return 1;
    const auto [i, j] = cellAt(place);
    const auto hasBridge = [&] { return engine_.physics.raycast(place + vec3(0, 1, 0), vec3(0, -1, 0), 1.7f); };
    if (!isDryLand(*map_, i, j) && !hasBridge()) return -1;
    const uint8_t area = map_->gebied(i, j);
    const bool isTrack = area >= Area::finish && area <= Area::trackCorner;
    return isTrack || map_->wegMatrix(i, j) || map_->roadGrid(i, j) || map_->villageRoad(i, j) ? 1 : 0.25f;
}

// --- head

/// Thinks of many ways and takes the best.
RobotPlayer::Way RobotPlayer::chooseWay(const SceneObject& vehicle) {
    const vec3 place = vehicle.position();
    const float ahead = vehicle.angles().y;
    const bool isShut = freeWay(vehicle, place, ahead) < turningRoom;
    Way best;
    const auto consider = [&](Way way) {
        if (isShut && way.bend < turningRoom && std::abs(angleBetween(ahead, way.street)) > 30) return;
        const vec3 corner = place + yawDirection(way.heading) * way.bend;
        const float rest = skill_.foresight - way.bend;
        const float first = judge(place, way.heading, way.bend) + taste(way, ahead) +
                            gain(place, corner + yawDirection(way.street) * rest) - missesGoal(place, way);
        if (first + judge(corner, way.street, rest) <= best.worth) return;  // not even if nothing stands there
        const float open = std::min(rest, freeWay(vehicle, corner, way.street));
        way.worth = first + judge(corner, way.street, open) - (rest - open) / skill_.foresight;
        if (way.worth > best.worth) best = way;
    };
    for (const float aside : turnsAside) {
        const float heading = ahead + aside, free = freeWay(vehicle, place, heading);
        consider({heading, 0, heading});
        for (float street = 0; street < 360; street += 90)
            if (std::abs(angleBetween(heading, street)) < 120)
                for (float bend = 0; bend < free; bend += 2 * stride) consider({heading, bend, street});
    }
    street_ = best.street;
    return best;
}

/// How much of a straight way is good to drive on, as a share of all that is thought about, less the danger on it.
float RobotPlayer::judge(const vec3& from, float heading, float length) const {
    float worth = 0;
    for (float distance = stride; distance <= length; distance += stride) {
        const vec3 place = from + yawDirection(heading) * distance;
        worth += ground(place);
        for (const vec3& hunter : seenHunters_) worth -= std::max(0.0f, 1 - glm::distance(hunter, place) / dangerous);
        for (const vec3& mine : seenMines_)
            if (glm::distance(mine, place) < 2 * halfWidth) worth -= 3;
    }
    return worth * stride / skill_.foresight;
}

/// Between ways that are equally good: no needless turns, no change of mind, and now and then another street.
float RobotPlayer::taste(const Way& way, float ahead) const {
    const float turn = angleBetween(ahead, way.street);
    return (way.street == street_ ? 0.1f : 0.0f) + (turn * static_cast<float>(mood_) > 45 ? 0.25f : 0.0f) -
           std::abs(angleBetween(ahead, way.heading)) / 300 - std::abs(turn) / 900;
}

/// How far from the goal a way passes by, as a share of all that is thought about. Nothing else matters as much.
float RobotPlayer::missesGoal(const vec3& place, const Way& way) const {
    if (!goal_) return 0;
    const auto distance = [&](const vec3& from, float heading, float length) {
        const vec3 to = *goal_ - from, ahead = yawDirection(heading);
        return glm::length(to - ahead * std::clamp(glm::dot(to, ahead), 0.0f, length));
    };
    const vec3 corner = place + yawDirection(way.heading) * way.bend;
    const float nearest =
        std::min(distance(place, way.heading, way.bend), distance(corner, way.street, skill_.foresight - way.bend));
    return 3 * nearest / skill_.foresight;
}

/// How much nearer to its prey it gets there.
float RobotPlayer::gain(const vec3& from, const vec3& to) const {
    if (!prey) return 0;
    return (glm::distance(from, prey->position()) - glm::distance(to, prey->position())) / skill_.foresight * 0.6f;
}

void RobotPlayer::changeMood() {
    const double now = engine_.clock.now();
    if (now < moodEnds_) return;
    moodEnds_ = now + random_.range(4.0f, 12.0f);
    mood_ = random_.range(-1, 2);
}

/// Has not got on for a while.
bool RobotPlayer::isStuck(const SceneObject& vehicle) {
    constexpr float patience = 1.5f, memory = 5;  // s
    const double now = engine_.clock.now();
    if (glm::distance(vehicle.position(), lastPlace_) > 2) {
        lastPlace_ = vehicle.position();
        lastMove_ = now;
    }
    if (now - lastBacked_ > memory) attempts_ = 0;
    return now - lastMove_ > patience;
}

/// So near that there is no room to turn.
bool RobotPlayer::standsBeforeWater(const SceneObject& vehicle) const {
    constexpr float near = 4.5f, slow = 3;  // units, units/s
    const auto* body = vehicle.get<platform::RigidBody>();
    return body && glm::length(body->velocity()) < slow &&
           isWet(vehicle.position() + vehicle.forward() * near, vehicle.right() * halfWidth);
}

// --- hands

void RobotPlayer::drive(const SceneObject& vehicle, const Way& way) {
    const auto* body = vehicle.get<platform::RigidBody>();
    const float speed = body ? glm::length(body->velocity()) : 0;
    const float sharpness = std::min(std::abs(angleBetween(way.heading, way.street)) / 90, 1.0f);
    const float turnsIn = sharpness * speed * speed / grip + speed * skill_.reaction / 2;  // units before the bend
    const float left = std::max(way.bend - turnsIn, 0.0f);
    const bool isTooFast = sharpness > 0.5f && speed * speed > cornerSpeed * cornerSpeed + grip * left;
    const bool brakes = isTooFast || (body && slidesIntoWater(vehicle.position(), body->velocity()));
    hold(pedals_, brakes ? Key::downArrow : Key::upArrow, 2 * skill_.reaction);

    // Taps as long as the turn takes: whoever corrects all the time gets slow.
    constexpr float nearlyStraight = 4;  // degrees
    const float off = angleBetween(vehicle.angles().y, left > 0 ? way.heading : way.street);
    const float turnRate = std::min(grip / std::max(speed, 1.0f) / platform::degreesToRadians, sharpestTurn);
    if (std::abs(off) > nearlyStraight)
        hold(wheel_, off < 0 ? Key::leftArrow : Key::rightArrow, std::abs(off) / turnRate);
}

/// Where its nose points is another matter.
bool RobotPlayer::slidesIntoWater(const vec3& place, const vec3& velocity) const {
    const float speed = glm::length(velocity);
    if (speed < 2) return false;
    const vec3 way = velocity / speed, side = glm::cross(vec3(0, 1, 0), way) * halfWidth;
    const float toStop = speed * speed / (2 * grip) + speed * skill_.reaction + 2 * halfWidth;
    return isWet(place + way * toStop, side) || isWet(place + way * (toStop / 2), side);
}

/// Backwards the nose swings to the other side. It looks again when that is done; every third time it tries the other
/// way round.
void RobotPlayer::backOut(const SceneObject& vehicle, const Way& way) {
    constexpr float shortTime = 0.5f, room = 8;  // s, units
    const bool hasWaterBehind = isWet(vehicle.position() - vehicle.forward() * room, vehicle.right() * halfWidth);
    const float time = hasWaterBehind ? shortTime : 0.8f + 0.4f * static_cast<float>(std::min(attempts_++, 4));
    const bool turnsLeft = (angleBetween(vehicle.angles().y, way.heading) < 0) == (attempts_ % 3 != 0);
    hold(pedals_, Key::downArrow, time);
    hold(wheel_, turnsLeft ? Key::rightArrow : Key::leftArrow, time);
    nextLook_ = lastMove_ = lastBacked_ = engine_.clock.now() + time;
}

void RobotPlayer::hold(Hand& hand, Key key, float time) {
    if (hand.key != key) {
        letGo(hand);
        engine_.input.pressKey(key);
        hand.key = key;
    }
    hand.until = engine_.clock.now() + time;
}

void RobotPlayer::letGo(Hand& hand) {
    if (hand.key != Key::other) engine_.input.releaseKey(hand.key);
    hand.key = Key::other;
}

}  // namespace game
