/*
 * Builds the objects that outlive a change of scene, and on later calls finds them by tag and
 * leaves them alone. The kept helper tags an object and marks it to survive; what hangs below such
 * an object, like the online canvas, goes with it.
 */
#include "content/scenes/persistent.h"

#include "content/scenes/lobby.h"
#include "content/sounds/soundScene.h"
#include "launch/platformSettings.h"
#include "online/dontDestroyV2.h"
#include "online/friendLinkHandler.h"
#include "services/inputReminder.h"
#include "services/localStringsMP.h"
#include "services/sharedSettings.h"
#include "ui/gameClip.h"

namespace content {

using platform::SceneObject;

void addPersistentObjects(platform::Scene& scene) {
    auto kept = [&](const char* tag) -> SceneObject& {
        SceneObject& object = scene.makeTagged(tag);
        object.keepAcrossScenes();
        return object;
    };
    if (!scene.findTagged("inputReminder")) kept("inputReminder").add<game::inputReminder>();  // consent was withdrawn
    // One tag answers for all that follows, which is made together or not at all. The reminder is
    // checked apart, since it can be gone while the settings remain.
    if (scene.findTagged("gameSettings")) return;

    SceneObject& settings = kept("gameSettings");
    settings.add<game::sharedSettings>();
    settings.add<game::localStringsMP>();
    settings.add<game::platformSettings>();
    makeSoundManager(scene);
    SceneObject& videos = kept("adsManager");
    videos.add<game::adsManager>().provider = videos.add<game::clipProvider>();

    SceneObject& network = kept("networkManager");
    SceneObject& canvas = scene.make("multiplayerCanvas", &network);
    addOnlineMode(canvas);
    canvas.setActive(false);
    network.add<game::dontDestroyV2>().multiplayerCanvas = canvas;
    network.add<game::friendLinkHandler>();
}

}  // namespace content
