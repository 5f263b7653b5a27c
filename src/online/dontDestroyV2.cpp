/*
 * Shows the multiplayer canvas and has its networkManagerRooms open the menu.
 */
#include "online/dontDestroyV2.h"

#include "online/networkManagerRooms.h"

namespace game {

void dontDestroyV2::connectToMultiplayer() {
    multiplayerCanvas->setActive(true);
    multiplayerCanvas->get<networkManagerRooms>()->openMenu(false);
}

}  // namespace game
