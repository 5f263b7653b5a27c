// What a police car sees of the road ahead.

#include <glm/geometric.hpp>

#include "core/layers.h"
#include "platform/physics/physics.h"
#include "platform/physics/rigidBody.h"
#include "police/driveCopCar.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehiclePhysics.h"
#include "world/Grid.h"
#include "world/building/dryLand.h"

namespace game {

/// Three feelers. It turns away from what one of those to the sides meets, and from a wall right ahead; vehicles ahead
/// are no reason to turn.
void driveCopCar::sensor() {
    constexpr float aside = 45, sideLength = 4.5f, length = 10;  // degrees, units, units
    constexpr float fast = 15, turnsAway = 0.3f;                 // units/s, of the full lock
    constexpr platform::LayerMask seen =
        platform::seenLayers & ~vehicleBoxes & ~platform::layerBit(stoplicht) & ~platform::layerBit(trainCollider);
    const vec3 from = object().position() + vec3(0, 0.6f, 0);
    const float yaw = object().angles().y;
    const platform::Physics::Ray feelers[] = {{from, platform::yawDirection(yaw - aside), sideLength},
                                              {from, platform::yawDirection(yaw), length},
                                              {from, platform::yawDirection(yaw + aside), sideLength}};
    platform::RayHit hits[3];
    engine().physics.raycast(feelers, hits, seen, platform::Triggers::hidden, &object());
    const auto isPlayers = [](const platform::RayHit& hit) {
        const auto* health = hit.collider->object().root().get<healthManager>();
        return health && health->currentMainCar;
    };
    for (platform::RayHit& hit : hits)
        if (hit && (hit.hasTag("vehicleCollider") || isPlayers(hit))) hit.collider = nullptr;

    const auto& [left, ahead, right] = hits;
    int turn = (left ? 1 : 0) - (right ? 1 : 0);
    if ((left.hasTag("cop") || right.hasTag("cop")) && canSetTempHandling_) tempHandling(0.3f);
    const bool isBeside = turn != 0;
    const bool isWall = ahead && !ahead.hasTag("cop") && !ahead.collider->object().root().get<healthManager>();
    if (!isBeside && isWall) turn = glm::dot(object().forward(), ahead.collider->object().forward()) > 0 ? 1 : -1;
    physics->maxDriveSlip = turn != 0 ? 0 : copDriveSlip;
    physics->tractionControl = turn != 0;
    if (turn == 0) return;
    newSteer_ = turnsAway * static_cast<float>(turn);
    if (!backsOut() && glm::length(body->velocity()) > fast) brake(isBeside ? 0.6f : 1);
}

/// Among other police cars it drives more carefully for a while.
void driveCopCar::tempHandling(float handling) {
    canSetTempHandling_ = false;
    physics->handlingBias = handling;
    delay(&driveCopCar::resetTempHandling, 1);
}

/// Brakes before the water, whoever went into it. From its edge it only goes back the way it came.
void driveCopCar::stayDry() {
    const vec3 place = object().position();
    const float speed = glm::length(body->velocity());
    const vec3 way = speed > 1 ? platform::level(body->velocity()) : object().forward() * (backsOut() ? -1.0f : 1.0f);
    if (!map_) return;
    if (!isDryLand(*map_, place)) return backsOut() ? void() : brake(1);
    if (!canStop(*map_, place, way, speed)) brake(1);
}

bool driveCopCar::canStop(const Grid& map, const vec3& place, const vec3& way, float speed) {
    constexpr float braking = 20, bank = 4;  // units/s², units
    return isDryWay(map, place, way, speed * speed / (2 * braking) + bank);
}

}  // namespace game
