#include "online/networkObjectManager.h"

namespace game {

/// Half of them are armed, whoever comes first.
void networkObjectManager::placeHelicopter(const vec3& positionToPlaceAt, bool isApache) {
    const bool isArmed = engine().random.range(0, 100) < 50 || isApache;
    engine().network.rooms.makeForRoom(isArmed ? "royale/Royale_Apache" : "royale/Royale_Heli", positionToPlaceAt);
}

}  // namespace game
