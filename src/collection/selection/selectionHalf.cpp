/*
 * Turns the selection of one list into texts, bars and buttons, and runs the way into its
 * workshop. Each frame compares the list's selection with the one last described and refreshes
 * when they differ, then moves the view towards half or full width. Choosing and opening the
 * workshop set flags that both halves read, so both are refreshed afterwards. A half doesn't open
 * its workshop while the other's is open.
 */
#include "collection/selection/selectionHalf.h"

#include <algorithm>
#include <numeric>
#include <utility>

#include "platform/render/camera.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/slider.h"
#include "platform/widgets/spriteImage.h"
#include "services/fadePanel.h"
#include "services/translate.h"

namespace game {

namespace {

constexpr float widens = 15;  // 1/s

constexpr int rarityIds[] = {89, 90, 91, 92, 93};
constexpr int unknownId = 146, randomId = 148;

void setBar(const LayoutFields::Field& stats, const std::string& name, float value) {
    SceneObject* bar = stats->findNamed(name);
    if (auto* slider = bar ? bar->get<platform::Slider>() : nullptr) slider->setValue(value);
}

void showRarity(SceneObject& picture, int rarity) {
    if (auto* image = picture.get<platform::SpriteImage>())
        image->sprite = picture.engine().interface.sprites.find("rarity." + std::string(keys::rarityLowerWord[rarity]));
}

}  // namespace

selectionHalf::selectionHalf() {
    offer("playBtn", &selectionHalf::playBtn);
    offer("toggleUpgradePopup", &selectionHalf::toggleUpgradePopup);
}

void selectionHalf::onStart() {
    const EntryCounts counts = list->counts();
    const int owned = countOwned(engine().store, list->keysOfEntries(), counts);
    const int all = std::accumulate(counts.begin(), counts.end(), 0);
    unlockedAmountText.write(std::to_string(owned) + "*" + std::to_string(all));
}

void selectionHalf::onFrame() {
    if (list->selected != shown_) refresh();
    list->isLocked = other->isPopupToggled;
    // At 60 frames a second this is 0.25 of the way that remains: a width of 0.5 goes to 0.625,
    // then to about 0.72. The cap keeps a long frame from overshooting.
    const float share = std::min(widens * engine().clock.frameTime(), 1.0f);
    list->viewportWidth = platform::lerp(list->viewportWidth, isPopupToggled ? 1 : 0.5f, share);
    // What lies under the wide half need not be drawn.
    list->camera->switchOn(other->list->viewportWidth < 0.99f);
    list->camera->order = isPopupToggled ? 1 : 0;
    keepBelowModel();
}

/// In an upright workshop that stands in the middle of the screen.
void selectionHalf::keepBelowModel() {
    const vec2 screen = engine().interface.screenSize();
    if (screen.x > screen.y) return;
    // At half width the anchor is 0.25, or 0.75 on the right; at full width both come to 0.5.
    const float middle = list->viewportWidth / 2;
    for (const LayoutField* part : {&card, &characterNameDescription})
        (*part)->get<platform::RectTransform>()->setAnchors({list->isRight ? 1 - middle : middle, 0});
}

// --- the card

std::string selectionHalf::nameOfRarity() const {
    const int rarity = list->selected.rarity;
    return translatedNow(engine(), rarityIds[rarity], keys::rarityLowerWord[rarity]);
}

void selectionHalf::refresh() {
    // Replaced before anything else, because closing the workshop calls refresh again, and that
    // inner call must already find the new selection.
    const int before = std::exchange(shown_, list->selected).rarity;
    const bool hasLeft = list->isDice() || before != shown_.rarity;  // what a workshop is for
    // Stepping within a rarity leaves the workshop open. It closes on the dice or in another
    // rarity, if the entry there has no upgrades.
    if (hasLeft && isPopupToggled && !list->hasUpgrades(shown_)) toggleUpgradePopup();
    describe();
    showWays();
}

void selectionHalf::describe() {
    const CollectionPick& pick = list->selected;
    EntryCard entry =
        list->isDice() ? EntryCard{.name = translatedNow(engine(), randomId, "random")} : list->describe(pick);
    if (pick.rarity == keys::mystery && !isOwned()) {  // a secret
        entry.hasStats = false;
        entry.name = translatedNow(engine(), unknownId, "unknown");
        // An entry without a description stays without one instead of gaining a second "unknown".
        if (!entry.description.empty()) entry.description = entry.name;
    }
    characterName.write(entry.name);
    chosenName.write(entry.name);
    if (!list->isDice()) characterNameDescription.write(entry.description);
    rarityText.write(nameOfRarity());
    chosenRarity.write(nameOfRarity());
    const vec4 tone(vec3(list->colours[pick.rarity]) * 1.7f, 1);  // the backdrop is a darker shade of it
    rarityText.colour(tone);
    chosenRarity.colour(tone);
    showRarity(*rarityIcon, pick.rarity);
    stats.show(entry.hasStats);
    for (size_t i = 0; i < entry.stats.size(); ++i) {
        setBar(stats, "stat" + std::to_string(i), entry.stats[i].value);
        // The second bar gets the sum, so a value of 0.6 with 0.1 extra ends at 0.7 and shows the
        // gain past the first bar.
        setBar(stats, "extra" + std::to_string(i), entry.stats[i].value + entry.stats[i].extra);
    }
}

void selectionHalf::showWays() {
    const bool isOwned = this->isOwned(), hasWorkshop = !list->isDice();
    btnPlay.show(isOwned && !isConfirmed);
    popupToggle.show(isOwned && hasWorkshop && !isPopupToggled && !isConfirmed);
    notOwned.show(!isOwned);
    upgradeNotyObj.show(hasWorkshop && list->selected.rarity != keys::mystery);
    upgradeNotyObj.write(std::to_string(engine().store.getInt(keys::cards(list->selected.rarity))));
    // While the other half's workshop has the screen, this half hides its texts.
    const bool isOnScreen = !other->isPopupToggled;
    card.show(!isConfirmed && isOnScreen);
    chosen.show(isConfirmed && isOnScreen);
    characterNameDescription.show(!isConfirmed && isOnScreen);
    unlockedAmount.show(!isConfirmed && isOnScreen);
}

// --- choosing and working

void selectionHalf::playBtn() {
    if (isConfirmed || !isOwned()) return;
    // Has to come before isConfirmed is set, since toggleUpgradePopup refuses to do anything once
    // the choice is made.
    if (isPopupToggled) toggleUpgradePopup();
    isConfirmed = true;
    list->confirm();
    refresh();
    other->refresh();
}

void selectionHalf::toggleUpgradePopup() {
    // Ownership and the dice matter for opening alone. Closing skips both checks, so the workshop
    // can still close after the selection has moved to an entry that couldn't open it.
    if (isConfirmed || other->isPopupToggled || (!isPopupToggled && (!isOwned() || list->isDice()))) return;
    isPopupToggled = !isPopupToggled;
    panels.show(isPopupToggled);
    if (isPopupToggled)
        for (auto* panel : panels->allInChildren<fadePanel>()) panel->defadeMe();
    else
        list->redress();  // what was only tried on goes
    refresh();
    other->refresh();
}

}  // namespace game
