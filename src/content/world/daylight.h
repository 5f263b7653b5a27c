#pragma once

namespace platform {
class Scene;
}
namespace game {
class lightManagerNew;
}

namespace content {

/// Adds the sun, which goes its way over the world, and the moon after it.
game::lightManagerNew& addDaylight(platform::Scene& scene);

}  // namespace content
