#pragma once

namespace platform {
class Engine;
}

namespace content {

/// A scene for looking at the world: the window of tiles around one cell, without anybody in it. Stored numbers choose
/// it: "seed", "cellI", "cellJ", "viewSize" in units, and "night" 1.
void addLandscape(platform::Engine& engine);

}  // namespace content
