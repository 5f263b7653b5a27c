/*
 * Writes the starting view once; the flag "setInitialAngle" keeps later launches from overwriting
 * it.
 */
#include "launch/platformSettings.h"

namespace game {

void platformSettings::onStart() {
    platform::Store& store = engine().store;
    if (store.getInt("setInitialAngle") != 0) return;
    platform::Store::Group together(store);
    store.set("setInitialAngle", 1);
    store.set("angleView", 1);
    store.set("topDown", 0);
}

}  // namespace game
