/*
 * Waits until both halves of the selection screen have a confirmed choice, then stores the two
 * picks and hands over to the scene that onStart has prepared. Escape, goBack and the finished
 * double choice all end in leave(), which starts the closing routine once. Only the double choice
 * writes the selection, so leaving earlier keeps the stored one. The trial methods write to the
 * store and load this scene again, because the lists read their entries and selection when they
 * start.
 */
#include "collection/selection/characterSelectGui.h"

#include <utility>

#include "collection/selection/selectionHalf.h"
#include "services/fadeSound.h"
#include "services/soundManager.h"

namespace game {

characterSelectGui::characterSelectGui() {
    offer("goBack", &characterSelectGui::goBack);
    offer("unlockAll", &characterSelectGui::unlockAll);
    offer("unlockAllPersons", &characterSelectGui::unlockAllPersons);
    offer("deleteAll", &characterSelectGui::deleteAll);
    offer("deleteAllPersons", &characterSelectGui::deleteAllPersons);
    offer("giveUpgrades", &characterSelectGui::giveUpgrades);
    offer("giveUpgradesRandom", &characterSelectGui::giveUpgradesRandom);
}

void characterSelectGui::onStart() {
    // startScene only activates what is prepared here.
    scene().prepare("gameScene");
    engine().clock.clearScales();
    if (auto* sounds = find<soundManager>("soundManager")) sounds->switchToSong("menu");
    canvasLoad.trigger("fadeOut");
}

void characterSelectGui::onFrame() {
    if (engine().input.wentDown(platform::Key::escape)) leave();
    divider.show(!vehicles->isPopupToggled && !characters->isPopupToggled);
    checkDoublePlay();
}

void characterSelectGui::goBack() {
    if (!closeWorkshop()) leave();
}

bool characterSelectGui::closeWorkshop() {
    // The vehicles are asked first, and one call closes one workshop at most.
    for (selectionHalf* half : {vehicles.get(), characters.get()})
        if (half->isPopupToggled) return half->toggleUpgradePopup(), true;
    return false;
}

void characterSelectGui::leave() {
    // exchange gives back the old value, so the first call starts the routine and later ones do
    // nothing.
    if (!std::exchange(isLeaving_, true)) run(startScene());
}

void characterSelectGui::checkDoublePlay() {
    // Runs each frame, so isLeaving_ keeps the picks from being stored again while startScene
    // waits, and a choice confirmed during that wait from being stored at all.
    if (isLeaving_ || !vehicles->isConfirmed || !characters->isConfirmed) return;
    {
        // The inner block ends the group before leave() is called.
        platform::Store::Group together(engine().store);
        for (const selectionHalf* half : {vehicles.get(), characters.get()}) {
            const EntryKeys& keys = half->list->keysOfEntries();
            engine().store.set(keys.selectedRarity, half->list->selected.rarity);
            engine().store.set(keys.selectedNumber, half->list->selected.number);
        }
    }
    leave();
}

// The change takes 1.6 s: one second of waiting, then 0.6 s under the fade.
Routine characterSelectGui::startScene() {
    co_await seconds(1);  // for a look at the choice
    canvasLoad.trigger("fadeIn");
    if (engine().store.getInt("mute") == 0) run(fadeSound(engine()));
    co_await seconds(0.6f);
    scene().activatePrepared();
}

// --- for trials

void characterSelectGui::unlockAll() {
    storeForAll(*vehicles->list, 1);
}
void characterSelectGui::unlockAllPersons() {
    storeForAll(*characters->list, 1);
}
void characterSelectGui::deleteAll() {
    storeForAll(*vehicles->list, 0);
}
void characterSelectGui::deleteAllPersons() {
    storeForAll(*characters->list, 0);
}

// Writes numbers 0 to count - 1 of each rarity; with a count of 3 these are 0, 1 and 2. The stored
// selection isn't touched, even when everything is taken away.
void characterSelectGui::storeForAll(const modelList& list, int isOwned) {
    const platform::Store::Group together(engine().store);
    for (int rarity = 0; rarity < keys::rarities; ++rarity)
        for (int number = 0; number < list.counts()[rarity]; ++number)
            engine().store.set(list.keysOfEntries().owned(rarity, number), isOwned);
    begin();
}

void characterSelectGui::giveUpgrades() {
    platform::Store& store = engine().store;
    // These three add to what is there, so a second call gives 1600 common cards, while the
    // legendary ones are set to 3 each time.
    store.add(keys::cards(keys::common), 800);
    store.add(keys::cards(keys::rare), 400);
    store.add(keys::cards(keys::epic), 200);
    store.set(keys::cards(keys::legendary), 3);
    begin();
}

void characterSelectGui::giveUpgradesRandom() {
    engine().store.set(keys::cards(keys::common), 0);
    for (const int rarity : {keys::rare, keys::epic, keys::legendary})
        engine().store.set(keys::cards(rarity), engine().random.range(5, 20));
    begin();
}

void characterSelectGui::begin() {
    scene().load("characterSelectScene");
}

}  // namespace game
