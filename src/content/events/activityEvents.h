#pragma once

namespace platform {
class Scene;
}
namespace game {
class ActivityEventManager;
}

namespace content {

/// The activity events of a run, with their games.
game::ActivityEventManager& addActivityEvents(platform::Scene& scene);

}  // namespace content
