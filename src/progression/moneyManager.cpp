/*
 * Keeps a fixed pool of hidden coins and lays one out for each coin that a tile reports, the
 * rarity depending on the wanted level. Coins far from the player go back into the pool; while
 * none is free, no new coin is laid.
 */
#include "progression/moneyManager.h"

#include "core/run.h"
#include "platform/render/meshRenderer.h"
#include "police/copsManager.h"
#include "progression/moneyTrigger.h"

namespace game {

void moneyManager::onCreate() {
    for (int i = 0; i < moneyAmount; ++i)
        if (SceneObject* coin = scene().spawn(moneyPrefab, {}, platform::noRotation,
                                              [](SceneObject& object) { object.setActive(false); }))
            moneyList_.emplace_back(coin);
}

void moneyManager::onFrame() {
    const auto* run = find<Run>("gameManager");
    const SceneObject* player = run ? run->controlled() : nullptr;
    if (!player) return;
    constexpr float reach = 50;  // units
    takeBack(moneyList_, player->position(), reach);
}

int moneyManager::drawRarity() {
    const int level = copManager ? copManager->currentLevel : 0;
    const int draw = engine().random.range(0, 100);
    // Rarest first, as the ranges overlap. At level 5 a draw of 0 gives rarity 3, up to 10 rarity
    // 2, up to 30 rarity 1, the rest 0; at levels 0 and 1 all are 0.
    return draw <= 2 * level - 10 ? 3 : draw <= 4 * level - 10 ? 2 : draw <= 8 * level - 10 ? 1 : 0;
}

void moneyManager::placeMoneyAt(float i, float j) {
    SceneObject* coin = firstFree(moneyList_);
    if (!coin) return;
    const int rarity = drawRarity();
    coin->getInChildren<moneyTrigger>(true)->rarity = rarity;
    if (auto* look = coin->getInChildren<platform::MeshRenderer>(true)) look->material().texture = rarityTex[rarity];
    coin->setPosition(vec3(i, 0.765f, j));
    coin->setActive(true);
}

void moneyManager::onSpawn(const TileSpawn& thing) {
    if (thing.kind == TileSpawn::coin) placeMoneyAt(thing.i * cellSize, thing.j * cellSize);
}

}  // namespace game
