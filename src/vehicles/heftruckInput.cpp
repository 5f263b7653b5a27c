#include "vehicles/heftruckInput.h"

namespace game {

void heftruckInput::enter() {
    notBuilt(*this);
}

}  // namespace game
