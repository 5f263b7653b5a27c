#include "police/policeLightsScript.h"

namespace game {

void policeLightsScript::fadeSound() {
    notBuilt(*this);
}

}  // namespace game
