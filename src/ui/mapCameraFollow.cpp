/*
 * Hands every frame to notBuilt() and moves no camera itself.
 */
#include "ui/mapCameraFollow.h"

namespace game {

void mapCameraFollow::onFrame() {
    notBuilt(*this);
}

}  // namespace game
