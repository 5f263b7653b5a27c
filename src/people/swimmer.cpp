/*
 * Moves people through water and over walls, on top of walking and falling. lookAhead, in physics
 * steps, decides what begins: a dive, swimming or a climb. go, in frames, turns the flags that
 * this sets into one velocity for the controller. A dive runs from dive through triggerWater to
 * swim, and ends at a shore with climbOut; a wall goes from senseWall through climbChar and
 * climbEnded to resetMovement. Several of these steps are delayed calls that check the flags
 * again, since water or a fall may have come between.
 */
#include "people/swimmer.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/layers.h"
#include "platform/animation/animator.h"
#include "platform/render/particleSystem.h"
#include "world/Grid.h"
#include "world/building/dryLand.h"

namespace game {

namespace {

constexpr float gravity = 20;                           // units/s²
constexpr float frame = 1 / 60.0f;                      // s; some speeds are meant for pictures that change so fast
constexpr float landRadius = 0.2f, waterRadius = 0.6f;  // of the controller

}  // namespace

swimmer::swimmer(const FallHabits& falls) : person(falls) {
    offer("climbEnded", &swimmer::climbEnded);
}

void swimmer::onDisable() {
    person::onDisable();
    leaveWater();  // a dive that nobody ends would go on without him
    isClimbing = isPreClimbing = false;
    canTurn = true;
    moveDirection = vec3(0);
}

void swimmer::lookAhead() {
    const Grid* grid = isInWater ? find<Grid>("gridManager") : nullptr;
    const vec3 place = object().position();
    if (grid && isDryLand(*grid, place)) {
        leaveWater();
        resetMovement();
        object().setPosition({place.x, 0.6f, place.z});
        act("swimErrorCancel");
        // `place` still holds the old height, which would send him straight back into the water
        // below.
        return;
    }
    // Who slips back while he climbs out enters no water anew.
    if (place.y < waterLevel) triggerWater();
    if (isInWater || exitWater) return;
    if (!isJumpingWater && !isPreClimbing && canDive() && engine().clock.now() >= nextDive_ && runsIntoWater()) dive();
    if (!isClimbing && !isPreClimbing) senseWall();
}

void swimmer::go(const vec3& walks) {
    auto* walker = controller();
    if (!walker || !walker->isOn()) return;
    // Since `walks` is level, taking it afresh also drops the fall speed gathered so far.
    // Otherwise gravity would add up while he stands.
    if (walker->isGrounded() || isJumpingWater) moveDirection = walks;
    if (isInWater)
        swim();
    else if (checkAboveEdge())
        exitWater = false;
    // Comes after swim, which may just have taken him out of the water.
    walker->setRadius(isInWater ? waterRadius : landRadius);

    const float time = engine().clock.frameTime(), height = object().position().y;
    const vec3 forward = platform::level(object().forward());
    if (isClimbing) {
        // A wall with climbSpeed_ 5 gives 5/6 upwards, less 20/60 for gravity: 0.5 units/s. One
        // with 12 gives about 1.67.
        moveDirection = (vec3(0, 1, 0) + forward / 3.0f) * (static_cast<float>(climbSpeed_) / 6);
        moveDirection.y -= gravity * frame;
        // Ends the climb by height too, should the animation not have told it yet; the second call
        // does nothing.
        if (height > 1) climbEnded();
    } else if (isJumpingWater) {
        // Below the level he is lifted in proportion to the depth: 0.1 too deep gives 0.1 * 100 /
        // 60, about 0.17 units/s. Above it he sinks at 3 units/s at most, and slower near the end,
        // so that one frame can't carry him past the level. Until diveDown he keeps his height.
        if (height <= waterLevel)
            moveDirection.y = (waterLevel - height) * 100 * frame;
        else if (downToWater)
            moveDirection.y = std::max(-3.0f, (waterLevel - height) / std::max(time, 0.001f));
    } else if (exitWater) {
        constexpr float rises = 1.4f;  // units/s
        // At a low edge heightFactor_ makes this 0.45 * 1.4 = 0.63 units/s upwards.
        moveDirection = forward + vec3(0, heightFactor_ * rises, 0);
    } else {
        moveDirection.y -= gravity * time;
    }
    walker->move(moveDirection * time);
}

// --- water

/// Whoever only stands at the edge stays dry.
bool swimmer::runsIntoWater() const {
    constexpr float runs = 2;  // units/s
    const auto* walker = controller();
    if (!walker || glm::length(walker->velocity() * vec3(1, 0, 1)) < runs) return false;
    const vec3 forward = platform::level(object().forward());
    // Water must lie both 1 and 3 units ahead, so a narrow strip starts no dive.
    return isWater(forward) && isWater(forward * 3.0f);
}

bool swimmer::isWater(const vec3& away) const {
    constexpr platform::LayerMask layers = platform::seenLayers & ~platform::layerBit(carSelect);
    const vec3 above = object().position() + vec3(0, 0.1f, 0) + away;
    // Triggers count here, unlike in the other rays of this file. The water must be the first
    // thing below: a bridge or a boat above it hides it.
    return engine().physics.raycast(above, {0, -1, 0}, 5, layers, platform::Triggers::seen, &object()).hasTag("water");
}

void swimmer::dive() {
    isJumpingWater = true;
    act("jumpToSwim");
    delay(&swimmer::diveDown, 0.2f);
    // triggerWater cancels this once he gets wet.
    delay(&swimmer::diveFails, 2);
}

/// He met no water: he walks on, and tries no other dive for a while.
void swimmer::diveFails() {
    if (!isJumpingWater || isInWater) return;
    isJumpingWater = downToWater = false;
    nextDive_ = engine().clock.now() + 2;
    act("swimErrorCancel", "jumpToSwim");
}

void swimmer::triggerWater() {
    // lookAhead calls this in each step while he is below the level, so a repeat must change
    // nothing.
    if (isInWater || exitWater || characterDisabled) return;
    cancelDelayed(&swimmer::diveFails);
    // The dive's flags are set even for who fell in without diving, because go holds him at the
    // water's level through them.
    isInWater = isJumpingWater = downToWater = true;
    isClimbing = isPreClimbing = false;
    canTurn = true;
    act("waterEntered", "jumpToSwim");
    splash(true);
}

void swimmer::swim() {
    // Nears swimSpeed gradually: from 6 towards 4, a frame of 1/60 s takes off about 0.03. The cap
    // keeps a very long frame from overshooting.
    speed += (swimSpeed - speed) * std::min(engine().clock.frameTime(), 1.0f);
    if (ripples_)
        ripples_->object().setPose(object().position() + vec3(0, 0.3f, 0),
                                   platform::rotationOf(-90, object().angles().y));
    if (checkIfClimbOutWater()) climbOut();
}

/// The banks of rivers slope: he must reach farther than to what stops him. Who or what floats before him is no shore.
bool swimmer::checkIfClimbOutWater() {
    constexpr float chest = -0.75f, arms = 0.2f, reach = 1.2f, rises = 2, lowBox = 0.5f;  // units
    constexpr platform::LayerMask afloat =
        platform::layerBit(character) | platform::layerBit(peasant) | platform::layerBit(floater);
    const vec3 forward = platform::level(object().forward()), place = object().position() + forward * arms;
    // The height is fixed in the world, not taken from him, so bobbing doesn't change what he
    // finds.
    const vec3 eye(place.x, chest, place.z), up(0, 1, 0);
    const auto look = [&](const vec3& from, const vec3& way, float length) {
        return engine().physics.raycast(from, way, length, platform::seenLayers & ~afloat, platform::Triggers::hidden,
                                        &object());
    };
    const auto edge = look(eye, forward, reach);
    if (!edge.hasTag("climbCollider")) return false;
    // First looks for a roof over him, then from 1.25 above zero towards the shore, 0.2 past the
    // edge: with the edge 0.5 away, 0.7 far. Either hit means that there is no room to stand.
    auto obstacle = look(eye, up, rises);
    if (!obstacle) obstacle = look(eye + up * rises, forward, edge.distance + arms);
    if (obstacle) {
        swimAlong(edge.normal, obstacle.collider->centre());
        return false;
    }
    const auto* box = dynamic_cast<const platform::BoxCollider*>(edge.collider);
    // checkAboveEdge reads the same factor, so a value below 0.5 also lowers the height at which
    // he counts as out.
    heightFactor_ = box && box->size().y < lowBox ? 0.45f : 1;
    return true;
}

/// Past what leaves no room to stand on the shore, such as a ramp, to its nearer end. Slantwise he slides on anyway.
void swimmer::swimAlong(const vec3& shore, const vec3& middle) {
    constexpr float slantwise = 0.3f;  // sine
    const vec3 along = platform::level(glm::cross(vec3(0, 1, 0), shore));
    // 0.3 is about 17 degrees away from heading straight at the shore.
    if (std::abs(glm::dot(along, object().forward())) > slantwise) return;
    // Keeps his pace, and takes the direction that leads away from the obstacle's middle.
    moveDirection = along * std::copysign(glm::length(moveDirection), glm::dot(along, object().position() - middle));
}

void swimmer::climbOut() {
    // Runs while isInWater is still set; riseOut clears it.
    climbsOut();
    riseOut(2);
    act("exitWater");
}

void swimmer::riseOut(float atMost) {
    leaveWater();
    // Must follow leaveWater, which clears this flag too. go clears it sooner than the delay if he
    // gets above the edge.
    exitWater = true;
    cancelDelayed(&swimmer::falseExitWater);
    delay(&swimmer::falseExitWater, atMost);
}

bool swimmer::checkAboveEdge() const {
    constexpr float landLevel = 0.5f, lowLevel = -0.45f;  // units
    return object().position().y > (heightFactor_ < 0.5f ? lowLevel : landLevel);
}

void swimmer::leaveWater() {
    isInWater = isJumpingWater = downToWater = exitWater = false;
    splash(false);
}

void swimmer::splash(bool on) {
    // The effect is spawned at the first splash and afterwards merely switched on and off.
    if (on && !ripples_)
        if (SceneObject* ripples = scene().spawn(engine().resources.load("effects/ripples"), object().position()))
            ripples_ = ripples->get<platform::ParticleSystem>();
    if (ripples_) ripples_->emitting = on;
}

// --- walls

/// Rays upon one another find the top of what is in his way: between 0.3 and 1.1 above his feet.
void swimmer::senseWall() {
    const vec3 forward = platform::level(object().forward()), place = object().position();
    const auto look = [&](float up, float reach, platform::LayerMask layers) {
        return engine().physics.raycast(place + vec3(0, up, 0), forward, reach, layers, platform::Triggers::hidden,
                                        &object());
    };
    const auto wall = look(0.2f, 2.5f, platform::seenLayers);
    if (!wall || !(wall.hasTag("Jump") || wall.hasTag("climbCollider")) || !canClimb(wall.collider->object().tag()))
        return;
    int hits = 0;
    // The rays go from 0.1 to 1.1 above his feet. Hits at 0.1, 0.2 and 0.3 and a miss at 0.4 make
    // climbSpeed_ 5. Fewer than three hits are too low to climb, and a wall that still stops the
    // last ray is too high.
    for (int ray = 2; ray <= 12; ++ray) {
        if (look(static_cast<float>(ray - 1) * 0.1f, wall.distance + 0.02f, platform::layerBit(climb))) {
            ++hits;
        } else if (hits >= 3) {
            climbSpeed_ = ray;
            isPreClimbing = true;
            canTurn = false;
            act("climb");
            delay(&swimmer::climbChar, 0.4f);
            return;
        }
    }
}

void swimmer::climbChar() {
    // Falling into water in the meantime calls the climb off.
    if (!isPreClimbing) return;
    speed = 1.4f;
    isClimbing = true;
}

void swimmer::climbEnded() {
    if (!isClimbing) return;
    isClimbing = false;
    // isPreClimbing stays set until then, which keeps senseWall from starting another climb at
    // once.
    delay(&swimmer::resetMovement, 0.4f);
}

void swimmer::resetMovement() {
    speed = 6;
    isPreClimbing = false;
    canTurn = true;
}

}  // namespace game
