#pragma once

namespace platform {
class Engine;
}

namespace content {

/// Makes everything that the game is made of known to an engine: scenes, templates, models.
void addContent(platform::Engine& engine);

}  // namespace content
