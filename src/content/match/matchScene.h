#pragma once

#include "core/game.h"

namespace game {
class gameManager;
}  // namespace game

namespace content {

/// Offers the scene of an online match, and the one where the lobby waits for the next match.
void addMatchScenes(game::Engine& engine);

/// What a match has beside all that a run has: its course, and the arrows towards wanted players.
void addMatch(game::Scene& scene, game::gameManager& manager, game::SceneObject& eye);

}  // namespace content
