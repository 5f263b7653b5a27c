#pragma once

namespace platform {
class Engine;
}

namespace content {

/// Offers the vehicles that activity events begin with, as "gebieden/...".
void addEventVehicles(platform::Engine& engine);

}  // namespace content
