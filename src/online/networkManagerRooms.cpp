#include "managers/networkManagerRooms.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void networkManagerRooms::openMenu(bool) {}
void networkManagerRooms::exitMP() {}
void networkManagerRooms::leaveRoom() {}
void networkManagerRooms::disconnectFromMP() {}
void networkManagerRooms::disconnectOnGameOver() {}
void networkManagerRooms::setupTop3() {}
void networkManagerRooms::moveUpPodiums() {}

}  // namespace game
