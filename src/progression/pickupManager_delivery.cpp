/*
 * Times the care packages and takes each from the helicopter's start to the power-up in the
 * street. initialCarePackage sets the first delay; from then on initiateCarePackage schedules
 * itself, draws nextItemId_, places the helicopter and switches it on. That id is shared:
 * instantiateItem spawns the prefab it points to when the crate breaks, and disableUitroepteken
 * colours the arrow by it. So it has to be drawn before the helicopter sets out and must not
 * change until the item lies there.
 */
#include <algorithm>

#include "core/activities.h"
#include "platform/render/meshRenderer.h"
#include "police/copsManager.h"
#include "progression/pickupManager.h"
#include "run/gameManager.h"
#include "services/sounds.h"
#include "ui/pijlScriptItem.h"
#include "vehicles/vehicleValues.h"
#include "world/Grid.h"

/// A helicopter brings the player a package from time to time.
namespace game {

namespace {

constexpr float height = 9;  // units, where the helicopter sets out

void tint(SceneObject* object, const vec4& colour) {
    if (!object) return;
    for (auto* part : object->allInChildren<platform::MeshRenderer>(true)) part->material().colour = colour;
}

}  // namespace

void pickupManager::initialCarePackage() {
    // The first wait is half as long as the later ones: with a time of 60 and a stray of 20 it
    // lies between 20 and 40 seconds, afterwards between 40 and 80.
    const float time = avarageCarePackageTime, stray = deviationTimeCarePackage;
    delay(&pickupManager::initiateCarePackage, engine().random.range((time - stray) / 2, (time + stray) / 2));
}

/// Until the player holds the best of everything.
void pickupManager::initiateCarePackage() {
    // Returning here without a new delay ends the chain for good, unlike the next check, which
    // tries again after two seconds.
    if (scene().isMatch || !run_ || !careHelicopter || std::ranges::min(itemLevel) > 2) return;
    const auto* events = find<Activities>("activityEventManager");
    if (careHelicopter->isActive() || run_->isGameOver || (events && events->eventActive))
        return delay(&pickupManager::initiateCarePackage, 2);

    // The arrow lets go of its targets before the item left from the last delivery is destroyed.
    disableArrow();
    if (currentActiveItem_) currentActiveItem_->destroy();
    const auto* police = find<copsManager>("copsManager");
    nextItemId_ = generateItemId(police ? police->currentLevel : 0);
    // The pose comes first, because switching the object on starts the flight from wherever it
    // stands.
    careHelicopter->setPose(getPositionAir(), platform::noRotation);
    careHelicopter->setActive(true);
    showUitroepteken();
    const float time = avarageCarePackageTime, stray = deviationTimeCarePackage;
    delay(&pickupManager::initiateCarePackage, engine().random.range(time - stray, time + stray));
}

/// The more stars, the better. Two full slots only get better, never others.
int pickupManager::generateItemId(int copLevel) const {
    if (forceItem) return forcedItemId;
    auto& random = engine().random;
    // With both slots taken the draw is between the two held items, and one whose level is above 2
    // gives way to the other.
    if (std::ranges::count(chosenItem, none) == 0) {
        if (itemLevel[0] > 2) return chosenItem[1];
        if (itemLevel[1] > 2) return chosenItem[0];
        return chosenItem[random.range(0, 2)];
    }
    const auto draw = static_cast<float>(random.range(0, 100)), level = static_cast<float>(copLevel);
    // The limits sink as the level rises. At level 0 they are 70, 95 and 100; at level 5 a draw
    // below 60 gives tier 0, below 82.5 tier 1, below 95 tier 2, and the rest tier 3.
    const int tier = draw < 70 - 2 * level ? 0 : draw < 95 - 2.5f * level ? 1 : draw < 100 - level ? 2 : 3;
    // Each tier has two neighbouring ids, so id / 2 gives the tier back, which is how the rarity
    // colour is found.
    return 2 * tier + random.range(0, 2);
}

/// On an edge of the streets around the player, over a road if there is one.
vec3 pickupManager::getPositionAir() const {
    const Grid& grid = *find<Grid>("gridManager");
    auto& random = engine().random;
    const int size = grid.gridSizeCar, half = size / 2;
    const int lowX = grid.xPositie / cellSize - half, lowZ = grid.zPositie / cellSize - half;
    const bool alongX = random.range(0, 2), isFar = random.range(0, 2);
    const int across = isFar ? size - 1 : 0;
    const auto cellAt = [&](int k) { return alongX ? vec2(lowX + k, lowZ + across) : vec2(lowX + across, lowZ + k); };
    // This random cell stands if the edge has no road; otherwise the last road cell the loop meets
    // replaces it.
    vec2 cell = cellAt(random.range(0, size - 1));
    for (int k = 0; k < size - 1; ++k) {
        const vec2 other = cellAt(k);
        if (grid.wegMatrix(static_cast<int>(other.x), static_cast<int>(other.y))) cell = other;
    }
    return {cellSize * cell.x, height, cellSize * cell.y};
}

void pickupManager::instantiateItem(const vec3& position) {
    // Keeps a second call shortly after the first from leaving two items for one crate.
    if (!canInstantiate_) return;
    currentActiveItem_ = scene().spawn(itemPrefab[nextItemId_], position);
    if (showArrow) showArrow->droppedItem = currentActiveItem_;
    canInstantiate_ = false;
    delay(&pickupManager::resetInstantiate, 2);
}

// --- what tells the player

void pickupManager::disableArrow() {
    if (showArrow) showArrow->helicopter = showArrow->droppedItem = nullptr;
}

void pickupManager::showUitroepteken() {
    playSound(scene(), "attention");
    if (uitroepteken) uitroepteken->setActive(true);
    delay(&pickupManager::disableUitroepteken, 1);
}

void pickupManager::disableUitroepteken() {
    if (uitroepteken) uitroepteken->setActive(false);
    if (!showArrow) return;
    // The arrow gets its colour and its target only now, a second after the helicopter set out,
    // when the mark disappears.
    tint(showArrow->pijlObj, rarity[nextItemId_ / 2]);
    tint(showArrow->targetCircle, rarity[nextItemId_ / 2]);
    showArrow->helicopter = careHelicopter;
}

/// The mark stays above the player, and faces the camera.
void pickupManager::onLateFrame() {
    checkActiveItems();  // each bonus that is counted hides the slots for a while, and they forget
    const SceneObject* player = run_ ? run_->controlled() : nullptr;
    const SceneObject* camera = scene().findTagged("MainCamera");
    if (!uitroepteken || !uitroepteken->isActive() || !player || !camera) return;
    const auto* body = player->getInChildren<vehicleValues>();
    // One unit above the roof, but at least 2: a body centred at 1 and 3 high gives 3.5.
    const float top = body ? std::max(2.0f, body->bodyCentre.y + body->bodySize.y / 2 + 1) : 2;
    uitroepteken->setPose(player->position() + vec3(0, top, 0), camera->rotation());
}

}  // namespace game
