#pragma once

namespace platform {
class Engine;
}

namespace content {

/// What works in harbours, as "harbour/...": the container ship and the cranes that unload it, forklifts, and the golf
/// kart of the jetties.
void addHarbourVehicles(platform::Engine& engine);

}  // namespace content
