#pragma once

#include <vector>

#include "core/game.h"
#include "platform/widgets/layout.h"

namespace game {
class gameClip;
class gameGUI;
class presentReveal;
class characterWinGui;
class sceneLoader;
}  // namespace game

/// Everything flat that lies over the world: one function for each screen. Each gives back the object that holds it.
namespace content {

// What shows during a run besides score and coins. Most of it is switched off until a rule shows it.
std::vector<platform::Element> playSigns(bool isMatch);  ///< how it stands: stars, hearts, power-ups, an event
std::vector<platform::Element> playKeys();               ///< what acts on it, with prompts and news

std::vector<platform::Element> menuButtons();  ///< the row at the foot of the main screen
std::vector<platform::Element> resultBars();   ///< what a run brought
platform::Element questScreen();
platform::Element competitionScreen();
platform::Element promotion();                     ///< points to another game
void addGameClip(platform::Resources& resources);  ///< a short film of the game: "screens/gameClip"

// Cards and rows of the lists, as templates: "screens/questCard" and the like.
void addQuestTemplates(platform::Resources& resources);
void addCompetitionTemplates(platform::Resources& resources);

game::SceneObject& addMainScreen(game::gameGUI& gui);   ///< title, settings and all that opens from there
game::SceneObject& addRunScreen(game::gameGUI& gui);    ///< what shows during a run, and its end
void addVehicleSign(game::gameGUI& gui);                ///< stands over what the player on foot could take
game::SceneObject& addMatchScreen(game::gameGUI& gui);  ///< what an online match shows beside all that of a run
void addPodiumScreen(game::SceneObject& canvas, game::Component& owner);  ///< who has won, and what it pays
game::SceneObject& addMapScreen(game::gameGUI& gui);                      ///< what lies over the map of the pause
/// What lies before and behind a present.
void addPresentScreens(game::SceneObject& parent, game::presentReveal& reveal);
/// What lies before and behind the prize machine.
void addPrizeScreens(game::characterWinGui& gui);
/// The frame of the film that stands in for others' videos.
void addClipScreen(game::SceneObject& root, game::gameClip& clip);
game::SceneObject& addBootScreen(game::sceneLoader& loader);

}  // namespace content
