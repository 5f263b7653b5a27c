#include "managers/mapObjectManager.h"

// Not written yet: these operations do nothing so far.

namespace game {

void mapObjectManager::addQuestionMark(int, int, int, bool) {}
void mapObjectManager::setPointer(const vec2&) {}
void mapObjectManager::resetLijnBegin() {}

}  // namespace game
