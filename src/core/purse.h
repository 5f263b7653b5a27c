#pragma once

#include "core/game.h"

/// The player's coins. They lie in the store and nowhere else: whoever shows them does so by a `purseCounter`, which
/// runs after them.
namespace game {

int coins(const Engine& engine);
void earn(Engine& engine, int amount);

/// Pays a price; false, and nothing is taken, when the player is too poor. Another game that shares the store may have
/// spent coins meanwhile.
bool spend(Engine& engine, int price);

}  // namespace game
