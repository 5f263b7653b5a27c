/*
 * Holds one method, which only hands this component to notBuilt.
 */
#include "avatar/careHeliBehaviour.h"

namespace game {

void careHeliBehaviour::setRotSpeedFull() {
    notBuilt(*this);
}

}  // namespace game
