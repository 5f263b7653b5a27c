#include "traffic/placedVehicles.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <string>

#include "core/activities.h"
#include "platform/physics/rigidBody.h"
#include "traffic/driveTrafficCar.h"
#include "vehicles/vehicleController.h"
#include "world/generation/mapCodes.h"

namespace game {

/// Where a vehicle of a kind stands on its cell. Its yaw is that of the tile and `turn`; then it moves on ahead and to
/// its right.
struct PlacedKind {
    std::string_view type, path;
    int copies;                  ///< of a path that ends with "/" or "car": of each template, numbered from 0
    float height;                ///< units
    int turn;                    ///< degrees
    float ahead = 0, right = 0;  ///< units
    int mission = 0;             ///< MissionArea::Kind that has it; 0: any map
    int special = 0;             ///< Special::Kind that has it
    bool isNumbered = false;
};

namespace {

constexpr float car = 0.278f, aircraft = 1.397f, afloat = -1.2f;  // heights of their roots

constexpr PlacedKind kinds[] = {
    {"heftruck", "harbour/forklift", 2, car, 180},
    {"containerShip", "harbour/containerShip", 1, 0, 0},
    {"containerCraneWater", "harbour/quayCrane", 10, 0, 0},
    {"golfKart", "harbour/golfKart", 1, car, 0},
    {"yacht", "boats/", 4, afloat, 0, 0, 0, 0, 0, true},
    {"heli", "aircraft/heli", 8, aircraft, 0},
    {"apache", "aircraft/apache", 5, aircraft, 0},
    {"smallPlane", "gebieden/airportItems/smallPlane", 1, aircraft, 0, 0, 0, 0, Special::airport},
    {"circuitCar", "gebieden/circuitItems/car", 6, car, -90, 0, 0, MissionArea::circuit, 0, true},
    {"fireFightTruck", "gebieden/industrieItems/fireFightTruck", 1, car, 180, 0, 0, MissionArea::industry},
    {"zombieCar", "gebieden/zombieItems/sombieSmasher", 1, 0.2f, 180, 4, -2.5f, 0, Special::zombies},
    {"tank", "gebieden/armyItems/tank", 1, car, 180, 8.25f, 0, 0, Special::armyBase},
    {"clownCar", "gebieden/entertainmentParkItems/clownCar", 1, 0.63f, 180, 1.5f, -4, 0, Special::amusementPark},
    {"sportCop", "gebieden/bankItems/sportCop", 1, car, 90, 1.5f, -4, 0, Special::bank},
    {"vluchtAuto", "gebieden/bankItems/vluchtAuto", 1, car, 180, 1.5f, -4, 0, Special::bank},
};

/// Places of the race's grid: two by two, seen from its first row.
vec3 gridPlace(size_t number) {
    if (number > 5) return vec3(0);
    return {number % 2 ? -1.75f : 1.75f, 0, -1.25f - 4 * static_cast<float>(number / 2)};
}

}  // namespace

void placedVehicles::load(const std::array<int, 2>& missions, const std::array<int, 2>& specials) {
    if (!pools_.empty()) return;
    platform::Resources& resources = engine().resources;
    for (const PlacedKind& kind : kinds) {
        if (kind.mission != 0 && !std::ranges::count(missions, kind.mission)) continue;
        if (kind.special != 0 && !std::ranges::count(specials, kind.special)) continue;
        Pool pool{&kind, {}};
        for (int n = 0; n < kind.copies; ++n) {
            const std::string path = std::string(kind.path) + (kind.isNumbered ? std::to_string(n) : "");
            if (resources.has(path)) pool.copies.templates.push_back(resources.load(path));
        }
        pool.copies.fillEach(scene());
        pools_.push_back(std::move(pool));
    }
}

void placedVehicles::place(std::string_view type, int i, int j, int rotation, int amount) {
    // One of the yachts lies at beaches too, while it is free: with its bow to the sea, or nobody could sail off.
    constexpr int boat = 3, seaward = 90;
    const bool isBoat = type == "boat";
    const auto pool = std::ranges::find_if(
        pools_, [&](const Pool& pool) { return pool.kind->type == (isBoat ? std::string_view("yacht") : type); });
    if (pool == pools_.end()) return;
    const PlacedKind& kind = *pool->kind;
    const bool isRace = kind.type == "circuitCar";
    const quat facing = platform::yawRotation(
        static_cast<float>(type == "vluchtAuto" ? 225 : rotation + (isBoat ? seaward : kind.turn)));
    const vec3 cell(cellSize * i, kind.height, cellSize * j);
    if (isTaken(cell + facing * vec3(kind.right, 0, kind.ahead))) return;
    for (int n = 0; n < amount; ++n) {
        SceneObject* vehicle = isBoat ? pool->copies.takeOnly(boat) : pool->copies.take();
        if (!vehicle) return;
        vehicle->setActive(false);  // it wakes up in its place
        vehicle->setPose(cell + facing * (isRace ? gridPlace(n) : vec3(kind.right, 0, kind.ahead)), facing);
        setUp(*vehicle, kind, {i, j});
        vehicle->setActive(true);
        if (auto* events = isRace && n < 6 ? find<Activities>("activityEventManager") : nullptr)
            events->raceCars[n] = vehicle;
        if (kind.height == aircraft) return;  // there is one pad
    }
}

void placedVehicles::setUp(SceneObject& vehicle, const PlacedKind& kind, Cell cell) {
    if (auto* body = vehicle.get<platform::RigidBody>()) {
        body->setVelocity(vec3(0));
        body->setAngularVelocity(vec3(0));
        if (kind.height == aircraft) body->setKinematic(true);
    }
    auto* driver = vehicle.get<driveTrafficCar>();
    if (!driver || driver->isGolfKart) return;
    driver->isParked = false;  // the robbers flee at once
    driver->xPos = cell.i - 6;
    driver->yPos = cell.j - 5;
    driver->currentDirection = 90;
    driver->currentTarget = vec3(cellSize * driver->xPos, 0, cellSize * driver->yPos);
}

/// Its tile is laid again while the last one still stands there.
bool placedVehicles::isTaken(const vec3& place) const {
    constexpr float room = 6;  // units
    for (const Pool& pool : pools_)
        for (const SceneObject* other : pool.copies.copies())
            if (other && other->isActive() && glm::distance(other->position(), place) < room) return true;
    return false;
}

}  // namespace game
