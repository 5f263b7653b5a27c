#include "managers/bullBar.h"

namespace game {

void bullBar::explode() {
    notBuilt(*this);
}

}  // namespace game
