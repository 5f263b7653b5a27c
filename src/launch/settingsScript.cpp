/*
 * Prepares the store at launch, then loads the game scene. The starter vehicle and character are
 * granted again each time, while paints are filled in only where missing.
 */
#include "launch/settingsScript.h"

#include "services/sharedSettings.h"

namespace game {

void settingsScript::onStart() {
    platform::Store& store = engine().store;
    {
        platform::Store::Group together(store);
        store.set("showStartupAd", 1);
        store.set(keys::vehicleOwned(keys::common, 0), 1);
        store.set(keys::characterOwned(keys::common, 0), 1);
        getSettings();
        checkCharacterColors();
    }
    // The block above has closed the group by now, so the scene is loaded after it ends.
    scene().load("gameScene");
}

void settingsScript::getSettings() {
    if (!engine().device.hasLargeScreen())
        engine().store.set("lowSpecDevice", 1);
    else if (engine().store.getInt("lowSpecDevice") == 1)
        engine().store.set("lowSpecDevice", 0);  // an earlier start on a small screen says nothing about the machine
    if (auto* shared = find<sharedSettings>("gameSettings")) shared->getPrefs();
}

// Paints are stored one higher than in colorID: 0 becomes 1, 4 becomes 5. An existing key is kept,
// and with it the paint chosen since.
void settingsScript::checkCharacterColors() {
    platform::Store& store = engine().store;
    for (int rarity = 0; rarity < keys::rarities; ++rarity)
        for (size_t number = 0; number < colorID[rarity].size(); ++number)
            if (const std::string key = keys::paint(rarity, static_cast<int>(number)); !store.has(key))
                store.set(key, colorID[rarity][number] + 1);
}

}  // namespace game
