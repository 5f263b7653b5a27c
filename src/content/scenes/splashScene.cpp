#include "content/scenes/persistent.h"
#include "content/scenes/scenes.h"
#include "content/vehicles/vehicleRow.h"
#include "launch/settingsScript.h"

namespace content {

/// Fits the game to the machine and goes on at once.
void buildSplashScene(platform::Scene& scene) {
    addPersistentObjects(scene);
    auto& settings = scene.make("settings").add<game::settingsScript>();
    for (int rarity = 0; rarity < game::keys::rarities; ++rarity)
        for (const game::VehicleStats& vehicle : vehicleTable()[rarity])
            settings.colorID[rarity].push_back(vehicle.paint);
}

}  // namespace content
