/*
 * Each frame the player's cell is compared with every line in the list. A line he comes near gets
 * its trains built from pooled pieces, placed where he should not see them and sent off. One he
 * has left is taken apart, once no train on it is seen. The flag isActive carries this state from
 * frame to frame, so that a line is built once per visit.
 */
#include "traffic/railways.h"

#include <algorithm>
#include <cmath>

#include "core/run.h"
#include "platform/render/meshRenderer.h"
#include "traffic/trainBehaviour.h"

namespace game {

namespace {

// Expects the begin cell to have the lower number. For a line along z at i 5, from j 20 to 80, a
// player at cell (14, 11) is near: 9 aside, and 11 is past 20 - 10. At (15, 11) or (14, 10) he is
// not.
bool isNear(const railways::train& railway, int cx, int cz) {
    constexpr int aside = 9, ahead = 10;  // cells
    const bool alongZ = railway.direction == 0;
    const int across = alongZ ? cx - railway.begin.i : cz - railway.begin.j, along = alongZ ? cz : cx;
    const int first = alongZ ? railway.begin.j : railway.begin.i, last = alongZ ? railway.end.j : railway.end.i;
    return std::abs(across) <= aside && first - ahead < along && along < last;
}

bool isSeen(const trainBehaviour& train) {
    const auto renderers = train.object().allInChildren<platform::MeshRenderer>();
    return std::ranges::any_of(renderers, [](const auto* renderer) { return renderer->isSeen(); });
}

}  // namespace

void railways::onCreate() {
    for (Stock& kind : stock)
        for (PiecePool* pool : {&kind.front, &kind.unit, &kind.trainParent}) pool->fillEach(scene(), pool->amount);
}

void railways::setupTrain(int beginX, int beginY, int endX, int endY, int direction) {
    trainList.push_back({{beginX, beginY}, {endX, endY}, direction, false, {}});
}

const SceneObject* railways::player() const {
    const auto* run = find<Run>("gameManager");
    return run ? run->controlled() : nullptr;
}

void railways::onFrame() {
    const SceneObject* followed = player();
    // buildTrains relies on this check: pickPlace uses player() without testing it again.
    if (!followed) return;
    const int cx = static_cast<int>(followed->position().x) / cellSize;
    const int cz = static_cast<int>(followed->position().z) / cellSize;
    for (size_t id = 0; id < trainList.size(); ++id) {
        train& railway = trainList[id];
        const bool near = isNear(railway, cx, cz);
        if (near && !railway.isActive) buildTrains(static_cast<int>(id));
        if (!near && railway.isActive) disableTrain(railway);
    }
}

void railways::buildTrains(int railwayID) {
    train& railway = trainList[railwayID];
    // Set even if the pools yield no train, so an empty line is not tried again each frame, but
    // only after the player has left and returned.
    railway.isActive = true;
    // The two trains differ in the sign of their direction and side.
    for (int way : {1, -1}) {
        trainBehaviour* next = generateTrain(railwayID);
        if (!next) continue;
        next->moveDir = next->side = way;
        next->depart(pickPlace(railway, next->trainLength));
        railway.trains.emplace_back(next);
    }
}

/// None while its pools have too little left.
trainBehaviour* railways::generateTrain(int railwayID) {
    Stock& kind = stock[engine().random.range(0, 2)];
    const int length = engine().random.range(4, 8);
    // The parent is taken first: without one no pieces leave their pools.
    SceneObject* parent = kind.trainParent.take();
    auto* behaviour = parent ? parent->get<trainBehaviour>() : nullptr;
    if (!behaviour) return nullptr;
    parent->setPose(vec3(0, -100, 0), platform::noRotation);
    // A length of 4 gives six pieces: engines at 0 and 5 and carriages at 1 to 4. The engine at 0
    // is turned round, so that each end has its nose outwards.
    for (int n = 0; n < length + 2; ++n) {
        const bool isEngine = n == 0 || n == length + 1;
        SceneObject* piece = (isEngine ? kind.front : kind.unit).takeOrGrow(scene(), engine().random);
        if (!piece) continue;
        piece->setParent(parent, false);
        piece->setLocal(vec3(0, 0, trainBehaviour::carriage * static_cast<float>(n)),
                        platform::yawRotation(n == 0 ? 180.0f : 0.0f));
    }
    const train& railway = trainList[railwayID];
    behaviour->direction = railway.direction;
    behaviour->begin = railway.begin;
    behaviour->end = railway.end;
    behaviour->trainLength = length;
    return behaviour;
}

/// Units along the line, for its rear engine: anywhere but close to the ends, as long as the whole train is out of
/// sight.
float railways::pickPlace(const train& railway, int trainLength) const {
    constexpr float sight = 56;  // units from the player
    constexpr int margin = 8;    // cells
    const bool alongZ = railway.direction == 0;
    // The line has to be longer than 16 cells, or the margins leave nothing to draw from.
    const int first = (alongZ ? railway.begin.j : railway.begin.i) + margin;
    const int last = (alongZ ? railway.end.j : railway.end.i) - margin;
    const float here = alongZ ? player()->position().z : player()->position().x;
    const float length = trainBehaviour::carriage * static_cast<float>(trainLength + 1);
    // Say the train is 60 units long and the player is at 500. A rear at 400 is refused, since 500
    // < 400 + 60 + 56; one at 380 will do, as its sight ends at 496.
    const auto isSeenAt = [&](float rear) { return here > rear - sight && here < rear + length + sight; };
    float rear = 0;
    // Draws at least once and at most 50 times; the last draw then counts, even if it is in sight.
    for (int tries = 0; tries == 0 || (isSeenAt(rear) && tries < 50); ++tries)
        rear = static_cast<float>(cellSize * engine().random.range(first, last));
    return rear;
}

/// What is in sight stays together until nobody looks.
void railways::disableTrain(train& railway) {
    const bool isWatched =
        std::ranges::any_of(railway.trains, [](const auto& train) { return train && isSeen(*train); });
    // The line stays active, so onFrame asks again in the next frame, and a player who turns back
    // finds the same trains.
    if (isWatched) return;
    for (const auto& train : railway.trains) {
        if (!train) continue;
        SceneObject& parent = train->object();
        // Detaching a piece moves the next one to the front, so child 0 is asked for until none is
        // left.
        while (SceneObject* piece = parent.child(0)) {
            piece->setActive(false);
            piece->setParent(nullptr, false);
        }
        parent.setActive(false);
    }
    railway.trains.clear();
    railway.isActive = false;
}

}  // namespace game
