#include "content/scenes/persistent.h"
#include "content/scenes/scenes.h"
#include "core/settingsScript.h"

namespace content {

/// Fits the game to the machine and goes on at once.
void buildSplashScene(platform::Scene& scene) {
    addPersistentObjects(scene);
    scene.make("settings").add<game::settingsScript>();
}

}  // namespace content
