#include "content/events/activityEvents.h"

#include "platform/scene/scene.h"
#include "progression/events/tankContract.h"

namespace content {

game::ActivityEventManager& addActivityEvents(platform::Scene& scene) {
    platform::SceneObject& events = scene.makeTagged("activityEventManager");
    events.add<game::tankContract>();
    return events.add<game::ActivityEventManager>();
}

}  // namespace content
