#include "people/swimmer.h"

#include <algorithm>
#include <cmath>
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

/// The same way, level and 1 long.
vec3 level(const vec3& way) {
    return platform::normalized(vec3(way.x, 0, way.z));
}

}  // namespace

swimmer::swimmer(const FallHabits& falls, float edgeAngle) : person(falls), edgeAngle_(edgeAngle) {
    offer("climbEnded", &swimmer::climbEnded);
}

void swimmer::onDisable() {
    person::onDisable();
    leaveWater();  // a dive that nobody ends would go on without him
}

void swimmer::lookAhead() {
    const Grid* grid = isInWater ? find<Grid>("gridManager") : nullptr;
    const vec3 place = object().position();
    if (grid &&
        isDryLand(*grid, static_cast<int>(std::lround(place.x / 8)), static_cast<int>(std::lround(place.z / 8)))) {
        leaveWater();
        object().setPosition({place.x, 0.6f, place.z});
        animator()->setTrigger("swimErrorCancel");
        return;
    }
    // Who slips back while he climbs out enters no water anew.
    if (place.y < waterLevel) triggerWater();
    if (isInWater || exitWater) return;
    if (!isJumpingWater && canDive() && engine().clock.now() >= nextDive_ && hasWaterAhead()) dive();
    if (!isClimbing && !isPreClimbing) senseWall();
}

void swimmer::go(const vec3& walks) {
    auto* walker = controller();
    if (!walker || !walker->isOn()) return;
    const float time = engine().clock.frameTime(), height = object().position().y;
    if (isInWater)
        swim();
    else if (exitWater && height > (heightFactor_ < 0.5f ? -0.45f : landLevel))
        exitWater = false;
    walker->setRadius(isInWater ? waterRadius : landRadius);

    vec3 motion = walks;
    const vec3 forward = level(object().forward());
    if (exitWater) {
        constexpr float turning = 10;  // 1/s
        motion = forward + vec3(0, heightFactor_ * 1.4f, 0);
        object().setRotation(
            platform::yawRotation(platform::lerpAngle(object().angles().y, edgeYaw_, std::min(turning * time, 1.0f))));
    } else if (isClimbing) {
        motion = (vec3(0, 1, 0) + forward / 3.0f) * (static_cast<float>(climbSpeed_) / 6) - vec3(0, gravity * frame, 0);
        if (height > 1) climbEnded();
    } else if (isJumpingWater && (downToWater || height <= waterLevel)) {
        motion.y = height > waterLevel ? std::max(-3.0f, (waterLevel - height) / std::max(time, 0.001f))
                                       : (waterLevel - height) * 100 * frame;
    } else {
        fall_ = walker->isGrounded() ? gravity * time : fall_ + gravity * time;
        motion.y = -fall_;
    }
    if (motion.y >= 0 || isJumpingWater) fall_ = 0;
    walker->move(motion * time);
}

// --- water

bool swimmer::hasWaterAhead() const {
    const vec3 forward = level(object().forward()), place = object().position() + vec3(0, 0.1f, 0);
    const auto isWater = [&](float ahead) {
        constexpr platform::LayerMask layers = platform::seenLayers & ~platform::layerBit(carSelect);
        return engine()
            .physics.raycast(place + forward * ahead, {0, -1, 0}, 5, layers, platform::Triggers::seen, &object())
            .hasTag("water");
    };
    return isWater(1) && isWater(3);
}

void swimmer::dive() {
    isJumpingWater = true;
    animator()->setTrigger("jumpToSwim");
    delay(&swimmer::diveDown, 0.2f);
    delay(&swimmer::diveFails, 2);
}

/// He met no water: he walks on, and tries no other dive for a while.
void swimmer::diveFails() {
    if (!isJumpingWater || isInWater) return;
    isJumpingWater = downToWater = false;
    nextDive_ = engine().clock.now() + 2;
    animator()->resetTrigger("jumpToSwim");
    animator()->setTrigger("swimErrorCancel");
}

void swimmer::triggerWater() {
    if (isInWater || exitWater || characterDisabled) return;
    cancelDelayed(&swimmer::diveFails);
    isInWater = isJumpingWater = downToWater = true;
    isClimbing = isPreClimbing = false;
    canTurn = true;
    animator()->resetTrigger("jumpToSwim");
    animator()->setTrigger("waterEntered");
    splash(true);
}

void swimmer::swim() {
    speed += (swimSpeed - speed) * std::min(engine().clock.frameTime(), 1.0f);
    if (ripples_)
        ripples_->object().setPose(object().position() + vec3(0, 0.3f, 0),
                                   platform::rotationOf(-90, object().angles().y));
    if (!hasReachedEdge()) return;
    climbsOut();
    leaveWater();
    exitWater = true;
    delay(&swimmer::endClimbOut, 2);
    animator()->setTrigger("exitWater");
}

/// He need not face it squarely, since arrow keys lead him slantwise to every quay: he turns to it as he climbs.
bool swimmer::hasReachedEdge() {
    constexpr float height = -0.75f, reach = 2, touching = waterRadius + 0.3f;  // sloping banks keep him further off
    const vec3 forward = level(object().forward()), place = object().position();
    const auto edge = engine().physics.raycast(vec3(place.x, height, place.z), forward, reach, platform::seenLayers,
                                               platform::Triggers::hidden, &object());
    if (!edge.hasTag("climbCollider")) return false;
    const vec3 inland = level(-edge.normal);
    const float squarely = glm::dot(forward, inland);
    if (squarely < std::cos(edgeAngle_ * platform::degreesToRadians) || edge.distance * squarely > touching)
        return false;
    const auto* box = dynamic_cast<platform::BoxCollider*>(edge.collider);
    heightFactor_ = box && box->size().y < 0.5f ? 0.45f : 1;
    edgeYaw_ = platform::yawOf(inland);
    return true;
}

void swimmer::leaveWater() {
    isInWater = isJumpingWater = downToWater = exitWater = false;
    splash(false);
}

void swimmer::splash(bool on) {
    if (on && !ripples_)
        if (SceneObject* ripples = scene().spawn(engine().resources.load("effects/ripples"), object().position()))
            ripples_ = ripples->get<platform::ParticleSystem>();
    if (ripples_) ripples_->emitting = on;
}

// --- walls

/// Rays upon one another find the top of what is in his way: between 0.3 and 1.1 above his feet.
void swimmer::senseWall() {
    const vec3 forward = level(object().forward()), place = object().position();
    const auto look = [&](float up, float reach, platform::LayerMask layers) {
        return engine().physics.raycast(place + vec3(0, up, 0), forward, reach, layers, platform::Triggers::hidden,
                                        &object());
    };
    const auto wall = look(0.05f, 2.5f, platform::seenLayers);
    if (!wall || !(wall.hasTag("Jump") || wall.hasTag("climbCollider")) || !canClimb(wall.collider->object().tag()))
        return;
    int hits = 0;
    for (int ray = 2; ray <= 12; ++ray) {
        if (look(static_cast<float>(ray - 1) * 0.1f, wall.distance + 0.02f, platform::layerBit(climb))) {
            ++hits;
        } else if (hits >= 3) {
            climbSpeed_ = ray;
            isPreClimbing = true;
            canTurn = false;
            animator()->setTrigger("climb");
            delay(&swimmer::climbChar, 0.4f);
            return;
        }
    }
}

void swimmer::climbChar() {
    if (!isPreClimbing) return;
    speed = 1.4f;
    isClimbing = true;
}

void swimmer::climbEnded() {
    if (!isClimbing) return;
    isClimbing = false;
    delay(&swimmer::resetMovement, 0.4f);
}

void swimmer::resetMovement() {
    speed = 6;
    isPreClimbing = false;
    canTurn = true;
}

}  // namespace game
