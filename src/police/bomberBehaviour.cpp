#include "police/bomberBehaviour.h"

namespace game {

void bomberBehaviour::shootDownUfo() {
    notBuilt(*this);
}

}  // namespace game
