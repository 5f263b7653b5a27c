/*
 * Tests three touching balls in a row, 4.2 units long in all; the first to meet a collider settles
 * it.
 */
#include "vehicles/freePlace.h"

#include "platform/engine.h"
#include "platform/physics/physics.h"

namespace game {

bool isFreeForCar(const Engine& engine, const vec3& place, const vec3& ahead) {
    for (float along : {-1.4f, 0.0f, 1.4f})
        if (!engine.physics.overlapSphere(place + vec3(0, 0.9f, 0) + ahead * along, 0.7f).empty()) return false;
    return true;
}

}  // namespace game
