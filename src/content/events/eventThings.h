#pragma once

namespace platform {
class Engine;
}

namespace content {

/// Offers what activity events put into the streets: fires, bags of coins, the bank's alarm, and what comes with the
/// zombies.
void addEventThings(platform::Engine& engine);

}  // namespace content
