#include "managers/dontDestroyV2.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void dontDestroyV2::connectToMultiplayer() {}

}  // namespace game
