#pragma once

namespace platform {
class Engine;
}

namespace content {

/// A small scene without play, "streetCorner", that shows how the game looks, and its pieces as templates "corner/...".
void addStreetCorner(platform::Engine& engine);

}  // namespace content
