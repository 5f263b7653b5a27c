#include "police/unitPlaces.h"

#include <glm/geometric.hpp>

#include "core/run.h"
#include "platform/physics/physics.h"
#include "platform/physics/rigidBody.h"
#include "police/driveCopCar.h"
#include "police/footing.h"
#include "police/policeUnits.h"
#include "vehicles/boatInput.h"
#include "vehicles/freePlace.h"
#include "world/Grid.h"
#include "world/building/dryLand.h"
#include "world/cells.h"
#include "world/generation/tilePicker.h"

namespace game {

namespace {

constexpr float behindPlayer = 39;  // units
constexpr int cellsAround = 10;     // on whose edge a car comes when it can't come behind him

}  // namespace

void unitPlaces::onCreate() {
    manager_ = find<Run>("gameManager");
}

const Grid& unitPlaces::map() const {
    return *find<Grid>("gridManager");
}

const SceneObject& unitPlaces::player() const {
    return *manager_->controlled();
}

/// Of his car or aircraft. Whoever comes after a boat waits on the bank.
vec3 unitPlaces::playersVelocity() const {
    const auto* body = player().get<boatInput>() ? nullptr : player().get<platform::RigidBody>();
    return body ? body->velocity() : vec3(0);
}

std::optional<UnitPlace> unitPlaces::placeFor(const PoliceUnit& unit) {
    if (!manager_ || !find<Grid>("gridManager") || !manager_->controlled()) return {};
    if (unit.kind == PoliceUnit::car) return onLand(unit);
    if (unit.kind == PoliceUnit::roadBlock) return acrossStreet();
    return unit.kind == PoliceUnit::boat ? onWater(unit) : inTheAir(unit);
}

std::optional<vec3> unitPlaces::behindWalker() {
    constexpr float nearest = 15, farthest = 30, step = 5;  // units; farther only while he would be seen there
    for (float behind = nearest; behind <= farthest; behind += step)
        if (const auto place = onFoot(-behind, 0)) return place;
    return {};
}

std::optional<vec3> unitPlaces::aheadOfAircraft() {
    constexpr float ahead = 35;  // units
    return onFoot(ahead, nextSide() + static_cast<float>(engine().random.range(-20, 20)));
}

std::optional<vec3> unitPlaces::onFoot(float ahead, float aside) const {
    vec3 place =
        player().position() + platform::level(player().forward()) * ahead + platform::level(player().right()) * aside;
    place.y = 0.2f;  // the player may be high above the street
    if (isSeen(place) || !isDryLand(map(), place)) return {};
    return footingAt(object(), place);
}

/// Units beside the player's line: each one comes on another side.
float unitPlaces::nextSide() {
    sidePositioner_ = sidePositioner_ + 3 < 7 ? sidePositioner_ + 3 : -6;
    return static_cast<float>(sidePositioner_);
}

bool unitPlaces::isSeen(const vec3& place, float size) const {
    return engine().stage.isSeen(place + vec3(0, 1, 0), size, object().layer());
}

/// Rocks by the sea rise out of ground that may not be laid yet: a car would end on top of them.
bool unitPlaces::carriesCar(Cell cell) const {
    const auto [i, j] = cell;
    return isDryLand(map(), i, j) && (map().gebied(i, j) != Area::rock || map().wegMatrix(i, j));
}

bool unitPlaces::isGoodForCar(const vec3& place, const vec3& ahead) const {
    constexpr float halfLength = 2, halfWidth = 1.2f;  // units
    const vec3 along = ahead * halfLength, across = glm::cross(vec3(0, 1, 0), ahead) * halfWidth;
    for (const vec3& corner : {along + across, along - across, -along + across, -along - across})
        if (!carriesCar(cellAt(place + corner))) return false;
    return hasRunOut(place) && !isSeen(place) && isFreeForCar(engine(), place, ahead);
}

/// Whoever comes falls onto the street at the player's speed, and must not run into the water from there.
bool unitPlaces::hasRunOut(const vec3& place) const {
    constexpr float falls = 0.5f;  // s
    const vec3 velocity = playersVelocity() * vec3(1, 0, 1), way = platform::level(velocity);
    const float speed = glm::length(velocity);
    return driveCopCar::canStop(map(), place, way, speed) &&
           driveCopCar::canStop(map(), place + velocity * falls, way, speed);
}

/// Cars drive straight at the player. Before a river they would wait for as long as he stands behind it.
bool unitPlaces::leadsToPlayer(const vec3& place) const {
    constexpr float slow = 1;  // units/s
    const vec3 target = player().position(), way = (target - place) * vec3(1, 0, 1);
    const bool stands = isDryLand(map(), target) && glm::length(playersVelocity()) < slow;
    return !stands || isDryWay(map(), place, platform::level(way), glm::length(way));
}

/// As far from the player as that place, but where a dry way leads to him. If there is none, that place.
vec3 unitPlaces::pastWater(const vec3& place, const vec3& ahead) const {
    constexpr int mostTries = 40;
    const vec3 middle = player().position();
    for (int tries = 0; tries < mostTries; ++tries) {
        const vec3 other = middle + platform::yawRotation(engine().random.range(0.0f, 360.0f)) * (place - middle);
        if (leadsToPlayer(other) && isGoodForCar(other, ahead)) return other;
    }
    return place;
}

/// On the player's heels, or on a street at the edge of what is around him. All are as fast
/// as he is, and head where he does, but for the SUVs of the special forces: they come sliding.
std::optional<UnitPlace> unitPlaces::onLand(const PoliceUnit& unit) {
    const vec3 ahead = platform::level(player().forward()), right = platform::level(player().right());
    vec3 place = player().position() - ahead * behindPlayer + right * nextSide();
    place.y = unit.placeAt;
    if (!leadsToPlayer(place)) place = pastWater(place, ahead);
    if (!isGoodForCar(place, ahead)) {
        const Cell middle = cellAt(player().position());
        const auto cell = onEdge({middle.i - cellsAround / 2, middle.j - cellsAround / 2}, cellsAround,
                                 [&](int i, int j) { return map().wegMatrix(i, j) && isDryLand(map(), i, j); });
        if (!cell) return {};
        place = middleOf(*cell, unit.placeAt);
        if (!isGoodForCar(place, ahead)) return {};
    }
    const quat heading = unit.type == "swatSUV" ? platform::noRotation : platform::lookRotation(ahead);
    return UnitPlace{place, heading, playersVelocity()};
}

/// From kerb to kerb, where a street leads straight to the player.
std::optional<UnitPlace> unitPlaces::acrossStreet() {
    constexpr float width = 10;  // units
    int rotation = 0;
    const auto cell = onEdge([&](int i, int j) { return map().wegMatrix(i, j) && !map().waterMatrix(i, j); });
    if (!cell || !canRoadBlock(map(), cell->i, cell->j, rotation) || isSeen(middleOf(*cell), width)) return {};
    return UnitPlace{middleOf(*cell), platform::yawRotation(static_cast<float>(rotation))};
}

/// Nobody sees a boat or an aircraft appear, nor does it appear in another one.
bool unitPlaces::isClear(const vec3& place) const {
    constexpr float size = 3;  // units from its middle
    return !isSeen(place) && engine().physics.overlapSphere(place + vec3(0, size, 0), size).empty();
}

std::optional<UnitPlace> unitPlaces::onWater(const PoliceUnit& unit) {
    // Beaches and rocks lie in the sea as well.
    const auto cell = onEdge([&](int i, int j) { return map().waterMatrix(i, j) && !isDryLand(map(), i, j); });
    if (!cell || !isClear(middleOf(*cell, unit.placeAt))) return {};
    return UnitPlace{middleOf(*cell, unit.placeAt)};
}

/// Over a street, or over any cell of a side that has none.
std::optional<UnitPlace> unitPlaces::inTheAir(const PoliceUnit& unit) {
    const int any = engine().random.range(0, map().gridSizeCar - 1);
    int passed = 0;
    bool hasStreet = false;
    const auto cell = onEdge([&](int i, int j) {
        const bool isStreet = map().wegMatrix(i, j);
        hasStreet |= isStreet;
        return isStreet || (passed++ == any && !hasStreet);
    });
    if (!cell || !isClear(middleOf(*cell, unit.placeAt))) return {};
    return UnitPlace{middleOf(*cell, unit.placeAt)};
}

/// One of the cells along a side of the laid tiles: the last one that fits.
template <class Fits>
std::optional<Cell> unitPlaces::onEdge(Fits&& fits) {
    const Grid& grid = map();
    const int size = grid.gridSizeCar, half = size / 2;
    return onEdge({grid.xPositie / cellSize - half, grid.zPositie / cellSize - half}, size, fits);
}

/// The same for a square of cells, from its lowest one on.
template <class Fits>
std::optional<Cell> unitPlaces::onEdge(const Cell& low, int size, Fits&& fits) {
    const bool alongZ = engine().random.range(0, 2), isFar = engine().random.range(0, 2);
    const int across = isFar ? size - 1 : 0;
    std::optional<Cell> found;
    for (int n = 0; n < size - 1; ++n) {
        const Cell cell = alongZ ? Cell{low.i + across, low.j + n} : Cell{low.i + n, low.j + across};
        if (fits(cell.i, cell.j)) found = cell;
    }
    return found;
}

}  // namespace game
