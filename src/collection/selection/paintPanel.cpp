/*
 * Lets the player try paints on the selected model and buy one for a card of the entry's rarity.
 * Trying changes only the model and tried_; the store changes in purchaseColor alone. The spray
 * button shows when an owned entry's tried paint differs from the saved one.
 */
#include "collection/selection/paintPanel.h"

#include "collection/selection/selectionHalf.h"
#include "collection/selection/upgradePanel.h"
#include "services/sounds.h"
#include "vehicles/dressedVehicle.h"

namespace game {

paintPanel::paintPanel() {
    offer("setColor", &paintPanel::setColor);
    offer("purchaseColor", &paintPanel::purchaseColor);
}

void paintPanel::onStart() {
    half_ = get<selectionHalf>();
}

void paintPanel::onFrame() {
    // While the workshop is closed, a paint left untried in the store is dropped from the marks.
    if (half_->list->selected != shown_ || (!half_->isPopupToggled && tried_ != saved())) refresh();
}

int paintPanel::saved() const {
    // A negative paint counts as paint 0.
    return std::max(storedVehicle(engine().store, half_->list->selected).paint, 0);
}

void paintPanel::refresh() {
    shown_ = half_->list->selected;
    colorPickerDisabled.show(!half_->isOwned());
    mark(saved());
}

void paintPanel::mark(int paint) {
    tried_ = paint;
    // A paint without a button leaves the selector where it was.
    if (paint < std::ssize(colorButton)) {
        colorSelector->setParent(colorButton[paint], false);
        colorSelector->setLocalPosition(vec3(0));
    }
    sprayButton.show(half_->isOwned() && paint != saved());
}

void paintPanel::setColor(int paint) {
    SceneObject* model = half_->list->selectedModel();
    if (!model || !half_->isOwned() || half_->list->isDice()) return;
    paintModel(*model, paintwork(engine(), paint));
    mark(paint);
}

void paintPanel::resetColor() {
    half_->list->redress();
    mark(saved());
}

void paintPanel::purchaseColor() {
    platform::Store& store = engine().store;
    const platform::Store::Group together(store);
    const std::string cards = keys::cards(shown_.rarity);
    if (!half_->isOwned() || half_->list->isDice() || tried_ == saved() || store.getInt(cards) <= 0) return;
    store.add(cards, -1);
    // Stored one higher than its index: paint 4 as 5.
    store.set(keys::paint(shown_.rarity, shown_.number), tried_ + 1);
    playSound(scene(), "sprayVeh");
    // After the store is written, tried and saved agree, which hides the spray button.
    mark(tried_);
    get<upgradePanel>()->refresh();
    half_->refresh();
}

}  // namespace game
