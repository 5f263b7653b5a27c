#include "police/bomberBehaviour.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void bomberBehaviour::shootDownUfo() {}

}  // namespace game
