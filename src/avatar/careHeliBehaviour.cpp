#include "avatar/careHeliBehaviour.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void careHeliBehaviour::setRotSpeedFull() {}

}  // namespace game
