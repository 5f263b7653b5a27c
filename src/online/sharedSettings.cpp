#include "online/sharedSettings.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void sharedSettings::fetchAgain() {}
void sharedSettings::invokeFetch() {}
void sharedSettings::getPrefs() {}

}  // namespace game
