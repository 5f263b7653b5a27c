#pragma once

namespace platform {
class Engine;
}

namespace content {

/// What flies about when things burst, crash or burn.
void addEffects(platform::Engine& engine);

}  // namespace content
