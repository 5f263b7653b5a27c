/*
 * Sets up the start screen around one loader: the boot screen is made for it, its fields are bound
 * to that screen, and the controller rules get their buttons from there by name. The screen
 * therefore has to exist before the rest is wired.
 */
#include "content/scenes/persistent.h"
#include "content/scenes/scenes.h"
#include "content/screens/screens.h"
#include "launch/sceneLoader.h"
#include "platform/render/camera.h"
#include "services/inputControllerPolicy.h"
#include "ui/screenLabels.h"

namespace content {

/// The first scene: age, consent, and on to the game.
void buildSceneBeforeBoot(platform::Scene& scene) {
    addPersistentObjects(scene);
    platform::SceneObject& eye = scene.make("camera");
    eye.add<platform::Camera>().background = {0.09f, 0.13f, 0.25f, 1};
    auto& loader = scene.make("sceneLoader").add<game::sceneLoader>();
    platform::SceneObject& screen = addBootScreen(loader);
    loader.bindFields(screen);
    auto& keys = scene.make("controllerManager").add<game::inputControllerPolicy>();
    keys.confirmAgeButton = screen.findNamed("ageConfirm");
    keys.acceptButton = screen.findNamed("acceptButton");
    keys.okButton = screen.findNamed("okButton");
    keys.sliderSelectObject = screen.findNamed("ageSlider");
    // The slider sits on the selectable object itself, so the line above must come first, and the
    // screen has to contain an ageSlider.
    keys.sliderObj = keys.sliderSelectObject->get<platform::Slider>();
    keys.sliderObj->wholeNumbers = true;  // the age that is shown is the age that counts
    keys.controllerOk = screen.findNamed("controllerOk");
    loader.object().add<game::screenLabels>();
}

}  // namespace content
