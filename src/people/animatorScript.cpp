#include "avatar/animatorScript.h"

namespace game {

void animatorScript::playSound(std::string) {
    notBuilt(*this);
}
void animatorScript::setClip(std::string) {
    notBuilt(*this);
}

}  // namespace game
