/*
 * Swings doors towards a goal angle, and works out where somebody can stand to get in. Entrance
 * reads the doors and standing places from tagged parts of the vehicle, picks a side, and hands
 * the goal angle to a vehicleDoor component, which is added to the door on first use. That
 * component eases the door frame by frame and switches itself off once it is shut.
 */
#include "vehicles/vehicleDoor.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <utility>

#include "core/extent.h"
#include "core/layers.h"

namespace game {

void vehicleDoor::open(SceneObject& door, const vec3& towards, float seconds) {
    auto* hinge = door.get<vehicleDoor>();
    if (!hinge) hinge = &door.add<vehicleDoor>();
    hinge->goal_ = towards;
    // Zero or less starts no countdown: the door then stays open until another call or until the
    // component is disabled.
    hinge->shutIn_ = seconds;
    hinge->switchOn(true);
}

void vehicleDoor::onFrame() {
    // Covers a share of the remaining angle, a tenth in a frame of 0.02 s; the cap at 1 keeps a
    // long frame from overshooting.
    const float time = engine().clock.frameTime(), part = std::min(5 * time, 1.0f);
    if (shutIn_ > 0 && (shutIn_ -= time) <= 0) goal_ = vec3(0);
    const vec3 now = platform::anglesOf(object().localRotation());
    vec3 next;
    for (int axis = 0; axis < 3; ++axis) next[axis] = platform::lerpAngle(now[axis], goal_[axis], part);
    object().setLocalRotation(platform::rotationOf(next.x, next.y, next.z));
    // Easing only creeps up on zero, so the last half degree, summed over the three axes, is
    // snapped shut below.
    if (goal_ != vec3(0) || std::abs(platform::angleBetween(next.x, 0)) + std::abs(platform::angleBetween(next.y, 0)) +
                                    std::abs(platform::angleBetween(next.z, 0)) >
                                0.5f)
        return;
    object().setLocalRotation(platform::noRotation);
    switchOn(false);
}

void vehicleDoor::onDisable() {
    // Without this, a door disabled halfway would swing open again when enabled.
    goal_ = vec3(0);
    object().setLocalRotation(platform::noRotation);
}

Entrance Entrance::of(SceneObject& vehicle, bool left) {
    const bool isUpward = vehicle.findTagged("StrangeDoor"), isOpen = !isUpward && vehicle.findTagged("NoDoor");
    SceneObject* door = vehicle.findTagged(left ? "leftDoor" : "rightDoor", true);
    // A side without a door part counts as open, even on a vehicle tagged for upward doors.
    return {.vehicle = vehicle,
            .isLeft = left,
            .kind = isOpen || !door ? Kind::open
                    : isUpward      ? Kind::upward
                                    : Kind::door,
            .place = vehicle.findTagged(left ? "leftDoorPoint" : "rightDoorPoint", true),
            .door = door};
}

Entrance Entrance::nearest(SceneObject& vehicle, const vec3& to) {
    Entrance nearer = of(vehicle, true), other = of(vehicle, false);
    if (glm::distance(other.position(), to) < glm::distance(nearer.position(), to)) std::swap(nearer, other);
    // With both sides blocked, the nearer one stays.
    return !nearer.isFree(to.y) && other.isFree(to.y) ? other : nearer;
}

bool Entrance::isFree(float height) const {
    constexpr float width = 0.2f, middle = 0.6f;  // units
    constexpr platform::LayerMask people =
        platform::layerBit(character) | platform::layerBit(peasant) | platform::layerBit(swimming);
    const vec3 stands = position();
    // The sphere reaches from 0.4 to 0.8 units above the given height; people are left out, so a
    // bystander blocks nobody.
    const auto found = vehicle->engine().physics.overlapSphere(
        {stands.x, height + middle, stands.z}, width, platform::seenLayers & ~platform::layerBit(carSelect) & ~people);
    // Finding nothing also counts as free.
    return std::ranges::all_of(found, [&](const auto* other) { return &other->object().root() == vehicle; });
}

/// The doors of what lies on its side hang in the air or under it: there one stands right beside the whole vehicle.
vec3 Entrance::position() const {
    constexpr float aside = 1.3f, room = 0.45f, leans = 0.87f;  // units, units, cosine of 30 degrees
    const vec3 middle = vehicle->position(),
               atDoor = place ? place->position() : middle + vehicle->right() * (isLeft ? -aside : aside);
    if (vehicle->up().y > leans) return atDoor;
    const vec3 out = platform::yawRotation(vehicle->angles().y) * vec3(isLeft ? -1 : 1, 0, 0);
    // Replaces the door's own distance along `out` by reach plus room: with a reach of 1 and a
    // door 0.7 out, it adds 0.75 and ends at 1.45.
    return atDoor + out * (reachOf(*vehicle, out) + room - glm::dot(atDoor - middle, out));
}

void Entrance::openDoor(float seconds, bool atOnce) const {
    if (kind == Kind::open || !door) return;
    constexpr float wide = 85;  // degrees
    const float out = isLeft ? wide : -wide;
    const vec3 towards = kind == Kind::upward            ? vec3(wide, 0, 0)
                         : vehicle->hasTag("helicopter") ? vec3(0, 0, -out)
                                                         : vec3(0, out, 0);
    vehicleDoor::open(*door, towards, seconds);
    if (atOnce) door->setLocalRotation(platform::rotationOf(towards.x, towards.y, towards.z));
}

}  // namespace game
