#include "managers/trashManager.h"

#include <glm/geometric.hpp>

#include "managers/gameManager.h"
#include "vehicles/vehicleTable.h"
#include "world/Grid.h"

namespace game {

SceneObject* trashManager::driven() const {
    const auto* run = find<gameManager>("gameManager");
    return run ? run->controlled() : nullptr;
}

void trashManager::onStart() {
    auto* grid = find<Grid>("gridManager");
    if (!grid || !chosenCan(engine(), talents::collectsGarbage) || engine().store.getInt(progress) > wanted)
        return switchOn(false);
    grid->isGarbageTruck = true;
    savedCar_ = driven();
    instantiatedTrash = scene().spawn(trashPrefab);
    if (instantiatedTrash) instantiatedTrash->setActive(false);
}

void trashManager::placeTrash(float i, float j) {
    if (!instantiatedTrash || instantiatedTrash->isActive() || driven() != savedCar_.get()) return;
    if (engine().store.getInt(progress) >= wanted) return;
    instantiatedTrash->setPosition({i, 0.723f, j});
    instantiatedTrash->setActive(true);
}

void trashManager::onFrame() {
    constexpr float leftBehind = 80;  // units
    const SceneObject* player = driven();
    if (!player || !instantiatedTrash || !instantiatedTrash->isActive()) return;
    if (glm::distance(player->position(), instantiatedTrash->position()) > leftBehind)
        instantiatedTrash->setActive(false);
}

}  // namespace game
