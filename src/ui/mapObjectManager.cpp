/*
 * Passes each of these three calls to notBuilt(), and leaves their arguments unread.
 */
#include "managers/mapObjectManager.h"

namespace game {

void mapObjectManager::addQuestionMark(int, int, int, bool) {
    notBuilt(*this);
}
void mapObjectManager::setPointer(const vec2&) {
    notBuilt(*this);
}
void mapObjectManager::resetLijnBegin() {
    notBuilt(*this);
}

}  // namespace game
