/*
 * Puts garbage on the road for the garbage truck. One heap is spawned at the start and then shown,
 * hidden and moved, so at most one lies in the world. Where the conditions at the start aren't met
 * there is no heap, and the other methods do nothing.
 */
#include "progression/trashManager.h"

#include <glm/geometric.hpp>

#include "core/quests.h"
#include "core/run.h"
#include "vehicles/vehicleTable.h"
#include "world/Grid.h"

namespace game {

namespace {

constexpr int wanted = 25;  // heaps that its quest takes

}  // namespace

int trashManager::collected() const {
    // The progress of the quest serves as the count, so it goes on from run to run.
    return engine().store.getInt(keys::mainQuestProgress(mainQuests::garbageman));
}

SceneObject* trashManager::driven() const {
    const auto* run = find<Run>("gameManager");
    return run ? run->controlled() : nullptr;
}

void trashManager::onStart() {
    auto* grid = find<Grid>("gridManager");
    if (!grid || !chosenCan(engine(), talents::collectsGarbage) || collected() > wanted) return switchOn(false);
    grid->isGarbageTruck = true;
    savedCar_ = driven();
    instantiatedTrash = scene().spawn(trashPrefab);
    if (instantiatedTrash) instantiatedTrash->setActive(false);
}

void trashManager::placeTrash(float i, float j) {
    // Nothing is placed while a heap still lies there, or while the player is on foot or in
    // another vehicle than at the start.
    if (!instantiatedTrash || instantiatedTrash->isActive() || driven() != savedCar_.get()) return;
    if (collected() >= wanted) return;
    instantiatedTrash->setPosition({i, 0.723f, j});
    instantiatedTrash->setActive(true);
}

void trashManager::onFrame() {
    constexpr float leftBehind = 80;  // units
    const SceneObject* player = driven();
    if (!player || !instantiatedTrash || !instantiatedTrash->isActive()) return;
    // A heap left more than 80 units behind is hidden, which frees it for placeTrash().
    if (glm::distance(player->position(), instantiatedTrash->position()) > leftBehind)
        instantiatedTrash->setActive(false);
}

void trashManager::onSpawn(const TileSpawn& thing) {
    // The grid reports cells, while placeTrash() wants world units.
    if (thing.kind == TileSpawn::trash) placeTrash(thing.i * cellSize, thing.j * cellSize);
}

}  // namespace game
