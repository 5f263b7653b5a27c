#pragma once

namespace platform {
class Engine;
}

namespace content {

/// Offers what all games of a match share: "royale/Royale_Main" (a player's own vehicle), "royale/CHARACTER_Royale"
/// (himself), the helicopters that stand about for anybody, and a dropped wanted role.
void addMatchObjects(platform::Engine& engine);

}  // namespace content
