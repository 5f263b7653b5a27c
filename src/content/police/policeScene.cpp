/*
 * Sets up the police of a scene: one tagged object carries both copsManager and unitPlaces, and
 * the former is given the game's manager.
 */
#include "content/police/policeScene.h"

#include "platform/engine.h"
#include "police/copsManager.h"
#include "police/unitPlaces.h"
#include "run/gameManager.h"

namespace content {

void addPolice(platform::Scene& scene, game::gameManager& manager) {
    platform::SceneObject& headquarters = scene.makeTagged("copsManager");
    auto& police = headquarters.add<game::copsManager>();
    headquarters.add<game::unitPlaces>();
    police.gameManager = manager;
}

}  // namespace content
