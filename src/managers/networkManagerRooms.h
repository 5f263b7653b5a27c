#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/game.h"

namespace game {

/// The online lobby and its rooms: connects, joins, leaves, and shows the podium after a match.
class networkManagerRooms : public Component {
public:
    static constexpr int slots = 16;  ///< players in a room at most

    int levelID = 0;                           ///< map seed of the room, the same for all its players
    int playersAmount = 0;                     ///< players of the match
    int myPosition = 0;                        ///< slot of the local player
    bool isPlayingMultiplayer = false;         ///< sits in a room
    std::array<std::string, slots> playerIDs;  ///< user id by slot; empty where nobody sits
    std::vector<int> publicWantedIDs;          ///< slots of the wanted players; -10 marks an empty entry
    Colour copColor;                           ///< police cars' paint
    Colour copColorDark;                       ///< the same, darker parts
    bool canSearchButton = true;               ///< the lobby may move the controller's focus
    Ref<SceneObject> mainCanvas;               ///< the main screen, shown again when the lobby closes

    void openMenu(bool afterGame);
    void exitMP();
    void leaveRoom();
    void disconnectFromMP();
    void disconnectOnGameOver();
    void setupTop3();
    void moveUpPodiums();
};

}  // namespace game
