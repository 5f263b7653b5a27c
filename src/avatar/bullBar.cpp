#include "avatar/bullBar.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void bullBar::explode() {}

}  // namespace game
