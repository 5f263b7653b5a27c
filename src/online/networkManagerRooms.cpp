#include "managers/networkManagerRooms.h"

namespace game {

void networkManagerRooms::openMenu(bool) {
    notBuilt(*this);
}
void networkManagerRooms::exitMP() {
    notBuilt(*this);
}
void networkManagerRooms::leaveRoom() {
    notBuilt(*this);
}
void networkManagerRooms::disconnectFromMP() {
    notBuilt(*this);
}
void networkManagerRooms::disconnectOnGameOver() {
    notBuilt(*this);
}
void networkManagerRooms::setupTop3() {
    notBuilt(*this);
}
void networkManagerRooms::moveUpPodiums() {
    notBuilt(*this);
}

}  // namespace game
