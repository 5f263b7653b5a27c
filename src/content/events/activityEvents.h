#pragma once

namespace platform {
class Scene;
}

namespace content {

/// The activity events of a run, with their games.
void addActivityEvents(platform::Scene& scene);

}  // namespace content
