#include "collection/selection/characterSelectGui.h"

#include "collection/selection/selectionHalf.h"
#include "services/fadeSound.h"
#include "services/soundManager.h"

namespace game {

namespace {

constexpr float admiring = 1;  // s that the choice stays before the screen goes

}  // namespace

characterSelectGui::characterSelectGui() {
    offer("goBack", &characterSelectGui::goBack);
}

void characterSelectGui::onStart() {
    scene().prepare("gameScene");
    engine().clock.clearScales();
    if (auto* sounds = find<soundManager>("soundManager")) sounds->switchToSong("menu");
    canvasLoad.trigger("fadeOut");
}

void characterSelectGui::onFrame() {
    if (engine().input.wentDown(platform::Key::escape)) goBack();
    divider.show(!vehicles->isPopupToggled && !characters->isPopupToggled);
    checkDoublePlay();
}

void characterSelectGui::goBack() {
    for (selectionHalf* half : {vehicles.get(), characters.get()})
        if (half->isPopupToggled) return half->toggleUpgradePopup();
    if (!isLeaving_) run(startScene(0));
}

void characterSelectGui::checkDoublePlay() {
    if (isLeaving_ || !vehicles->isConfirmed || !characters->isConfirmed) return;
    {
        platform::Store::Group together(engine().store);
        for (const selectionHalf* half : {vehicles.get(), characters.get()}) {
            const EntryKeys& keys = half->list->keysOfEntries();
            engine().store.set(keys.selectedRarity, half->list->selected.rarity);
            engine().store.set(keys.selectedNumber, half->list->selected.number);
        }
    }
    run(startScene(admiring));
}

Routine characterSelectGui::startScene(float pause) {
    isLeaving_ = true;
    co_await seconds(pause);
    canvasLoad.trigger("fadeIn");
    if (engine().store.getInt("mute") == 0) run(fadeSound(engine()));
    co_await seconds(0.6f);
    scene().activatePrepared();
}

}  // namespace game
