#pragma once

namespace platform {
class Scene;
}
namespace game {
class lightManagerNew;
}

namespace content {

/// The sun with its day and night. Every scene of the world is lit by it.
game::lightManagerNew& addDaylight(platform::Scene& scene);

}  // namespace content
