#pragma once

#include "core/game.h"

namespace game {
class gameGUI;
class sceneLoader;
}  // namespace game

/// Everything flat that lies over the world: one function for each screen. Each gives back the object that holds it.
namespace content {

game::SceneObject& addMainScreen(game::gameGUI& gui);  ///< title, settings and all that opens from there
game::SceneObject& addRunScreen(game::gameGUI& gui);   ///< what shows during a run, and its end
game::SceneObject& addBootScreen(game::sceneLoader& loader);

}  // namespace content
