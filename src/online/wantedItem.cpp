#include "online/wantedItem.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/onlinePart.h"
#include "core/run.h"
#include "online/networkMainData.h"

namespace game {

namespace {

constexpr double waits = 10;                                // s until it widens
constexpr float widest = 5, widening = 0.1f;                // units; units/s
constexpr float inVehicle = 1.8f, onFoot = 0.6f, high = 3;  // units that the player himself reaches
constexpr double askAgain = 1;                              // s: a wish may be lost while the master changes

}  // namespace

void wantedItem::onCreate() {
    const auto& data = get<platform::NetworkView>()->data;
    if (const int* id = data.empty() ? nullptr : std::get_if<int>(&data[0])) itemID = *id;
    made_ = engine().clock.now();
}

void wantedItem::onFrame() {
    const double now = engine().clock.now();
    if (now > made_ + waits) radius_ = std::min(radius_ + widening * engine().clock.frameTime(), widest);
    if (SceneObject* ring = object().child(0)) ring->setLocalScale({radius_, 1, radius_});
    auto* match = onlinePart<networkMainData>(scene());
    if (!match || match->isCurrentlyWanted() || now < asked_ + askAgain || !isTouched()) return;
    asked_ = now;
    match->pickupWantedItem(itemID);
}

bool wantedItem::isTouched() const {
    const auto* run = find<Run>("gameManager");
    const SceneObject* player = run && !run->isGameOver ? run->controlled() : nullptr;
    if (!player) return false;
    const vec3 way = player->position() - object().position();
    return glm::length(vec2(way.x, way.z)) < radius_ + (run->Person ? inVehicle : onFoot) && std::abs(way.y) < high;
}

}  // namespace game
