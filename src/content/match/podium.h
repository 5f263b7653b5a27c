#pragma once

#include "core/game.h"

namespace game {
class lobbyPreviews;
}

namespace content {

/// The three blocks on which the best of a match stand, with their camera and what shows before them. They hang below
/// the lobby's stage, whose axes are those of the screen.
void addPodium(game::SceneObject& canvas, game::SceneObject& stage, game::lobbyPreviews& previews);

}  // namespace content
