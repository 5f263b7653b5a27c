#pragma once

#include <array>
#include <memory>

namespace platform {
class Engine;
class Texture;
}  // namespace platform

namespace content {

/// Coins, explosions, clouds: small things that appear during a run.
void addThings(platform::Engine& engine);

/// How a coin of each rarity looks, common to legendary.
std::array<std::shared_ptr<platform::Texture>, 4> coinLooks();

}  // namespace content
