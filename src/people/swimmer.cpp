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
constexpr float heldBelow = 0.8f;                       // part of his speed at which something is in a swimmer's way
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
}

void swimmer::lookAhead() {
    const Grid* grid = isInWater ? find<Grid>("gridManager") : nullptr;
    const vec3 place = object().position();
    if (grid && isDryLand(*grid, place)) {
        leaveWater();
        object().setPosition({place.x, 0.6f, place.z});
        animator()->setTrigger("swimErrorCancel");
        return;
    }
    // Who slips back while he climbs out enters no water anew.
    if (place.y < waterLevel) triggerWater();
    if (isInWater || exitWater) return;
    if (!isJumpingWater && canDive() && engine().clock.now() >= nextDive_ && runsIntoWater()) dive();
    if (!isClimbing && !isPreClimbing) senseWall();
}

void swimmer::go(const vec3& walks) {
    auto* walker = controller();
    if (!walker || !walker->isOn()) return;
    if (exitWater) return climbOut();
    const float time = engine().clock.frameTime(), height = object().position().y;
    if (isInWater) swim();
    walker->setRadius(isInWater ? waterRadius : landRadius);

    vec3 motion = walks;
    const vec3 forward = platform::level(object().forward());
    if (isClimbing) {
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
    if (isInWater && glm::dot(walker->velocity(), walks) < heldBelow * glm::dot(walks, walks) && findsBank())
        beginClimbOut();
}

/// He keeps to the side on which he has begun to pass, or he would turn back half-way. Where that leads into a corner
/// he tries the other one.
float swimmer::detour(const vec3& goal) {
    constexpr float pause = 0.1f, reach = 3;                                         // s, units
    constexpr float waysPast[] = {30, -30, 60, -60, 90, -90, 120, -120, 150, -150};  // degrees
    const double now = engine().clock.now();
    if (now < nextLook_) return detour_;
    nextLook_ = now + pause;
    const vec3 way = goal - object().position();
    const float yaw = platform::yawOf(way), distance = std::min(glm::length(vec3(way.x, 0, way.z)), reach);
    const float side = detour_;
    detour_ = 0;
    if (isFree(yaw, distance) || (isInWater && findsBank())) return 0;  // a bank only holds him until he climbs out
    const auto staysDry = [&](float way) { return isInWater || !isWater(platform::yawDirection(way) * reach); };
    for (const float past : waysPast)
        if (past * side >= 0 && isFree(yaw + past, reach) && staysDry(yaw + past)) return detour_ = past;
    return 0;
}

/// For somebody as broad as he is. People step aside for each other.
bool swimmer::isFree(float yaw, float distance) const {
    constexpr float halfWidth = 0.25f;
    constexpr platform::LayerMask people = platform::layerBit(character) | platform::layerBit(peasant);
    constexpr platform::LayerMask things = platform::seenLayers & ~platform::layerBit(carSelect) & ~people;
    const vec3 way = platform::yawDirection(yaw), across = platform::yawDirection(yaw + 90) * halfWidth;
    const vec3 knee = object().position() + vec3(0, controller()->stepHeight + 0.05f, 0);  // lower things he climbs
    const auto meets = [&](const vec3& from) {
        return engine().physics.raycast(from, way, distance, things, platform::Triggers::hidden, &object());
    };
    return !meets(knee - across) && !meets(knee + across);
}

// --- water

/// Whoever only stands at the edge stays dry.
bool swimmer::runsIntoWater() const {
    constexpr float runs = 2;  // units/s
    const auto* walker = controller();
    if (!walker || glm::length(walker->velocity() * vec3(1, 0, 1)) < runs) return false;
    const vec3 forward = platform::level(object().forward());
    return isWater(forward) && isWater(forward * 3.0f);
}

bool swimmer::isWater(const vec3& away) const {
    constexpr platform::LayerMask layers = platform::seenLayers & ~platform::layerBit(carSelect);
    const vec3 above = object().position() + vec3(0, 0.1f, 0) + away;
    return engine().physics.raycast(above, {0, -1, 0}, 5, layers, platform::Triggers::seen, &object()).hasTag("water");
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
}

/// Whatever holds a swimmer, be it a quay, a bridge, a ramp or a jetty: is there a place to stand just ahead?
bool swimmer::findsBank() {
    constexpr float highest = 0.6f, lowest = -0.6f, nearest = 0.6f, furthest = 2.5f, step = 0.3f;  // units
    constexpr platform::LayerMask ashore = platform::seenLayers & ~platform::layerBit(character);  // not on a swimmer
    const vec3 place = object().position();
    for (float ahead = nearest; ahead < furthest; ahead += step)
        for (const float aside : {0.0f, 30.0f, -30.0f, 60.0f, -60.0f}) {
            const vec3 way = platform::yawDirection(object().angles().y + aside) * ahead;
            const auto ground =
                engine().physics.raycast({place.x + way.x, highest, place.z + way.z}, {0, -1, 0}, highest - lowest,
                                         ashore, platform::Triggers::hidden, &object());
            if (!canStandOn(ground)) continue;
            bank_ = ground.point;
            return true;
        }
    return false;
}

bool swimmer::canStandOn(const platform::RayHit& ground) const {
    constexpr float flat = 0.7f, chest = 0.65f, breadth = 0.3f;
    return ground && ground.normal.y > flat && !ground.object()->get<platform::RigidBody>() &&
           engine().physics.overlapSphere(ground.point + vec3(0, chest, 0), breadth).empty();
}

void swimmer::beginClimbOut() {
    constexpr float takes = 1.2f;  // s, as long as it looks
    climbsOut();
    leaveWater();
    exitWater = true;
    outAt_ = engine().clock.now() + takes;
    animator()->setTrigger("exitWater");
}

/// He is carried, since every edge has its own shape: up first, then over it.
void swimmer::climbOut() {
    constexpr float over = 0.4f;  // s of the climb that are left when he is up
    const float time = engine().clock.frameTime(), left = static_cast<float>(outAt_ - engine().clock.now());
    const auto part = [=](float rest) { return rest > time ? time / rest : 1; };
    const vec3 place = object().position(), way = bank_ - place;
    const float yaw = platform::lerpAngle(object().angles().y, platform::yawOf(way), part(left));
    object().setPose(place + way * vec3(part(left), part(left - over), part(left)), platform::yawRotation(yaw));
    exitWater = left > time;  // there, the way has no direction any more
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
    const vec3 forward = platform::level(object().forward()), place = object().position();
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
