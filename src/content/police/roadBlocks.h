#pragma once

namespace platform {
class Engine;
}

namespace content {

/// Offers the four road blocks as "police/" + type.
void addRoadBlocks(platform::Engine& engine);

}  // namespace content
