#include "managers/dontDestroyV2.h"

namespace game {

void dontDestroyV2::connectToMultiplayer() {
    notBuilt(*this);
}

}  // namespace game
