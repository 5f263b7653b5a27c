#include "services/localStrings.h"

#include "core/translated.h"

namespace game {

void localStrings::onStart() {
    platform::Store& store = engine().store;
    if (store.getInt("doItAgain") == 0) {  // the first one since the launch
        store.set("doItAgain", 1);
        engine().texts.select(store.getInt("taalID") - 1);  // 0: the player never chose, which selects nothing
    }
    translateStrings();
}

void localStrings::translateStrings() {
    for (Translated* owner : scene().all<Translated>()) owner->translateStrings();
}

}  // namespace game
