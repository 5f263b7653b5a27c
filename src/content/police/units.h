#pragma once

namespace platform {
class Engine;
}

namespace content {

/// Offers every unit of the police as "police/" + type.
void addPoliceUnits(platform::Engine& engine);

}  // namespace content
