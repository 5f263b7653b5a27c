#include "avatar/animatorScript.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void animatorScript::playSound(std::string) {}
void animatorScript::setClip(std::string) {}

}  // namespace game
