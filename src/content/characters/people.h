#pragma once

namespace platform {
class Engine;
}

namespace content {

/// Offers everybody who goes on foot: "characters/" + rarity word + number, counted from 1.
void addPeople(platform::Engine& engine);

}  // namespace content
