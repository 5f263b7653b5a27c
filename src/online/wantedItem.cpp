#include "online/wantedItem.h"

#include <algorithm>

#include "core/onlinePart.h"
#include "core/run.h"
#include "online/networkMainData.h"
#include "people/person.h"
#include "platform/physics/collider.h"

namespace game {

void wantedItem::onCreate() {
    const auto& data = get<platform::NetworkView>()->data;
    if (const int* id = data.empty() ? nullptr : std::get_if<int>(&data[0])) itemID = *id;
    made_ = engine().clock.now();
    feelAnew();
}

void wantedItem::onFrame() {
    constexpr double waits = 10;                  // s until it widens
    constexpr float widest = 5, widening = 0.1f;  // units; units/s
    if (engine().clock.now() < made_ + waits || scaleFactor_ == widest) return;
    scaleFactor_ = std::min(scaleFactor_ + widening * engine().clock.frameTime(), widest);
    if (SceneObject* ring = object().child(0)) ring->setLocalScale({scaleFactor_, 1, scaleFactor_});
    auto& box = *get<platform::BoxCollider>();
    box.setSize({scaleFactor_, box.size().y, scaleFactor_});
}

void wantedItem::onTrigger(Collider& other) {
    const auto* run = find<Run>("gameManager");
    const SceneObject* player = run && !run->isGameOver ? run->controlled() : nullptr;
    const auto* walker = player ? player->get<person>() : nullptr;
    auto* match = onlinePart<networkMainData>(scene());
    if (match && player == &other.bodyObject() && !(walker && walker->characterDisabled) && !match->isCurrentlyWanted())
        match->pickupWantedItem(itemID);
}

/// A wish may be lost while the master changes, and who lay in it may have got up: whoever is still there touches it
/// once more.
void wantedItem::feelAnew() {
    auto* box = get<platform::BoxCollider>();
    box->switchOn(false);
    box->switchOn(true);
    delay(&wantedItem::feelAnew, 1);
}

}  // namespace game
