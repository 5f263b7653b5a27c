/*
 * Finds the cheapest ways to the hunted over a square of map cells centred on him. Every frame
 * smooths his velocity and, while the police level is above 0, searches anew once he has entered
 * another cell. The search works from him outwards and fills three tables: what each cell costs,
 * its whole way to him, and the cell that follows. The queries only read these tables, so between
 * searches they answer for the cell he was in at the last one.
 */
#include "police/chaseWays.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <glm/geometric.hpp>
#include <queue>

#include "platform/physics/rigidBody.h"
#include "police/copsManager.h"
#include "vehicles/vehiclePhysics.h"
#include "world/Grid.h"
#include "world/building/dryLand.h"
#include "world/cells.h"

namespace game {

namespace {

// Also the limit for cutting corners and for `isOpen`: efforts of 1, 1.5 and 2.5 pass, 8 and
// infinity do not.
constexpr float openGround = 2.5f;  // the most effort of what one drives across without a second thought

float effortOf(const WorldMap& map, int i, int j) {
    // Comes first, so that no road or area makes water passable; `isWet` knows water by this
    // infinite effort.
    if (!isDryLand(map, i, j)) return INFINITY;
    if (map.wegMatrix(i, j) || map.roadGrid(i, j)) return 1;
    if (map.villageRoad(i, j) || map.sidewalkMatrix(i, j)) return 1.5f;
    const int area = map.gebied(i, j);
    const bool isCountryside = area == Area::none && map.region(i, j) >= Region::innerCountryside;
    const bool isOpen = isCountryside || area == Area::park || area == Area::beach || area == Area::track;
    return isOpen ? openGround : 8.0f;
}

}  // namespace

void chaseWays::onCreate() {
    police = get<copsManager>();
    way.fill(INFINITY);
    isNew = !scene().isMatch && engine().store.getInt("gamesPlayed") == 0;
}

void chaseWays::onFrame() {
    const SceneObject* hunted = police ? police->hunted() : nullptr;
    const auto* body = hunted ? hunted->get<platform::RigidBody>() : nullptr;
    constexpr float memory = 1.5f;  // s
    // Stands before the return below, so the mean also sinks to zero when nobody is hunted. A
    // frame of 0.03 s takes over 0.02 of the difference.
    pace = platform::lerp(pace, body ? body->velocity() : vec3(0), std::min(engine().clock.frameTime() / memory, 1.0f));
    if (!hunted || police->currentLevel == 0) return;
    const auto* vehicle = hunted->get<vehiclePhysics>();
    if (!vehicle || vehicle->throttleInput != 0) isNew = false;
    if (!(cellAt(hunted->position()) == middle)) search(hunted->position());
}

int chaseWays::indexOf(const vec3& place) const {
    const Cell cell = cellAt(place);
    // Row and column are checked apart: column 17 would otherwise pass for column 0 of the next
    // row.
    const int i = cell.i - middle.i + reach, j = cell.j - middle.j + reach;
    return i < 0 || j < 0 || i >= side || j >= side ? -1 : i * side + j;
}

vec3 chaseWays::placeOf(int index) const {
    return {cellSize * (middle.i - reach + index / side), 0, cellSize * (middle.j - reach + index % side)};
}

/// From the hunted outwards, the shortest ways first.
void chaseWays::search(const vec3& goal) {
    const Grid* map = find<Grid>("gridManager");
    if (!map) return;
    middle = cellAt(goal);
    for (int index = 0; index < side * side; ++index)
        effort[index] = effortOf(*map, middle.i - reach + index / side, middle.j - reach + index % side);
    way.fill(INFINITY);
    const int start = reach * side + reach;
    way[start] = 0;
    // Follows itself, which ends the walk in `next`.
    after[start] = start;

    using Step = std::pair<float, int>;  // units so far, cell
    std::priority_queue<Step, std::vector<Step>, std::greater<>> frontier;
    frontier.push({0, start});
    while (!frontier.empty()) {
        const auto [length, from] = frontier.top();
        frontier.pop();
        // A shorter way to this cell was found after this entry was queued; entries are not
        // removed, only skipped here.
        if (length > way[from]) continue;
        for (int di = -1; di <= 1; ++di)
            for (int dj = -1; dj <= 1; ++dj) {
                const int i = from / side + di, j = from % side + dj;
                if (i < 0 || j < 0 || i >= side || j >= side) continue;
                const int to = i * side + j;
                const bool isCorner = di && dj;
                // A diagonal step needs both cells beside it open, or the way would clip a yard or
                // the water.
                if (isCorner && std::max(effort[i * side + j - dj], effort[to - di * side]) > openGround) continue;
                const float step = cellSize * (isCorner ? 1.41f : 1.0f) * effort[to];
                // A step into water is infinite and so never shorter: such cells keep an infinite
                // way, and `after` is not set for them.
                if (length + step >= way[to]) continue;
                way[to] = length + step;
                after[to] = from;
                frontier.push({way[to], to});
            }
    }
}

float chaseWays::length(const vec3& from) const {
    const int index = indexOf(from);
    return index < 0 ? INFINITY : way[index];
}

bool chaseWays::isOpen(const vec3& from, const vec3& to) const {
    constexpr float stride = 3;  // units
    const int steps = static_cast<int>(glm::distance(from, to) / stride) + 1;
    const int begin = indexOf(from), end = indexOf(to);
    for (int n = 1; n < steps; ++n) {
        const int index = indexOf(glm::mix(from, to, static_cast<float>(n) / static_cast<float>(steps)));
        // The cells at both ends don't count, so one can leave a yard or reach somebody in it.
        // Over 10 units there are 4 steps, with looks at 2.5, 5 and 7.5.
        if (index == begin || index == end) continue;
        if (index < 0 || effort[index] > openGround) return false;
    }
    return true;
}

bool chaseWays::isWet(const vec3& place) const {
    const int index = indexOf(place);
    return index >= 0 && effort[index] == INFINITY;
}

float chaseWays::dryWay(const vec3& from, const vec3& direction, float farthest) const {
    constexpr float stride = 2;  // units
    // Looks every 2 units, beginning at the place itself, so the shore may lie up to 2 units
    // nearer than the answer. `direction` must have length 1; unknown cells count as dry.
    for (float distance = 0; distance <= farthest; distance += stride)
        if (isWet(from + direction * distance)) return distance;
    return INFINITY;
}

vec3 chaseWays::next(const vec3& from) const {
    int index = indexOf(from);
    // Must precede any use of `after`, which holds nothing valid for cells without a way. From
    // there one steers straight for the hunted's cell.
    if (index < 0 || way[index] == INFINITY) return placeOf(reach * side + reach);
    vec3 best = placeOf(after[index]);
    for (index = after[index]; after[index] != index; index = after[index]) {
        const vec3 farther = placeOf(after[index]);
        if (!isOpen(from, farther)) break;
        best = farther;
    }
    return best;
}

}  // namespace game
