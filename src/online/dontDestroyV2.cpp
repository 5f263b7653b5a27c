#include "managers/dontDestroyV2.h"

#include "managers/networkManagerRooms.h"

namespace game {

void dontDestroyV2::connectToMultiplayer() {
    multiplayerCanvas->setActive(true);
    multiplayerCanvas->get<networkManagerRooms>()->openMenu(false);
}

}  // namespace game
