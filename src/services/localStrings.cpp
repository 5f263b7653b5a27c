#include "services/localStrings.h"

#include <utility>

#include "core/translated.h"
#include "services/sharedSettings.h"

namespace game {

void localStrings::onStart() {
    platform::Store& store = engine().store;
    auto* launch = find<sharedSettings>("gameSettings");
    const bool isFirst = launch && !std::exchange(launch->hasLanguage, true);
    if (isFirst || store.getInt("doItAgain") == 0) {  // another open window may have set that mark
        store.set("doItAgain", 1);
        engine().texts.select(store.getInt("taalID") - 1);  // 0: the player never chose, which selects nothing
    }
    translateStrings();
}

void localStrings::translateStrings() {
    for (Translated* owner : scene().all<Translated>()) owner->translateStrings();
}

}  // namespace game
