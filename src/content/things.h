#pragma once

#include <array>
#include <memory>

namespace platform {
class Engine;
class SceneObject;
class Texture;
}  // namespace platform

namespace content {

/// Coins and clouds: small things that appear during a run.
void addThings(platform::Engine& engine);
/// The letters of the title, to collect.
void addTitleLetters(platform::Engine& engine);

/// The golden arrow that leads the player somewhere, hidden, below its owner.
platform::SceneObject& makePointer(platform::SceneObject& owner);

/// How a coin of each rarity looks, common to legendary.
std::array<std::shared_ptr<platform::Texture>, 4> coinLooks();

}  // namespace content
