#pragma once

#include "platform/widgets/layout.h"

namespace platform {
class Resources;
class SceneObject;
}  // namespace platform
namespace game {
class chatManager;
class networkManagerRooms;
}  // namespace game

namespace content {

/// The screens of the online lobby: a backdrop with the board of a room, the player's own things, and his friends.
/// Between the backdrop and the rest there is room for models. Gives back the backdrop.
platform::SceneObject& addLobbyScreens(game::networkManagerRooms& lobby, game::chatManager& chat);
void addLobbyTemplates(platform::Resources& resources);  ///< the rows of its lists

void addPassScreen(platform::SceneObject& parent);  ///< the season pass, a part of the lobby
void addPassTemplates(platform::Resources& resources);
void measureByBoard(platform::SceneObject& canvas);  ///< in the units that the board of a room fits into

}  // namespace content
