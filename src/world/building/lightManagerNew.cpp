#include "world/building/lightManagerNew.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void lightManagerNew::setmpLight() {}
void lightManagerNew::switchLightIntensity(int, bool) {}

}  // namespace game
