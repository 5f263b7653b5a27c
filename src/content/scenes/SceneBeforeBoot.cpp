#include "content/scenes/persistent.h"
#include "content/scenes/scenes.h"
#include "content/screens/screens.h"
#include "core/sceneLoader.h"
#include "platform/render/camera.h"
#include "ui/screenLabels.h"

namespace content {

/// The first scene: age, consent, and on to the game.
void buildSceneBeforeBoot(platform::Scene& scene) {
    addPersistentObjects(scene);
    platform::SceneObject& eye = scene.make("camera");
    eye.add<platform::Camera>().background = {0.09f, 0.13f, 0.25f, 1};
    auto& loader = scene.make("sceneLoader").add<game::sceneLoader>();
    loader.bindFields(addBootScreen(loader));
    loader.object().add<game::screenLabels>();
}

}  // namespace content
