/*
 * Both podium methods only pass the manager itself to notBuilt.
 */
#include "managers/networkManagerRooms.h"

namespace game {

void networkManagerRooms::setupTop3() {
    notBuilt(*this);
}
void networkManagerRooms::moveUpPodiums() {
    notBuilt(*this);
}

}  // namespace game
