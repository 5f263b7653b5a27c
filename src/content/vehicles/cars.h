#pragma once

namespace platform {
class Engine;
}

namespace content {

/// Offers whole vehicles: "cars/player" (the one that the player selected), "cars/extraTraffic" (any car of the
/// collection, driving by itself) and the traffic of every level theme.
void addCars(platform::Engine& engine);

}  // namespace content
