#include "collection/selection/selectionHalf.h"

#include <algorithm>
#include <glm/common.hpp>
#include <numeric>

#include "platform/render/camera.h"
#include "platform/widgets/slider.h"
#include "platform/widgets/spriteImage.h"
#include "progression/questBook.h"
#include "services/fadePanel.h"
#include "services/translate.h"
#include "ui/blinkingButton.h"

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
    offer("moveToOwn", &selectionHalf::moveToOwn);
    offer("toggleUpgradePopup", &selectionHalf::toggleUpgradePopup);
}

void selectionHalf::onStart() {
    const EntryCounts counts = list->counts();
    const int owned = countOwned(engine().store, list->keysOfEntries(), counts);
    const int all = std::accumulate(counts.begin(), counts.end(), 0);
    unlockedAmountText.write(std::to_string(owned) + "* " + std::to_string(all));
}

void selectionHalf::onFrame() {
    if (list->selected != shown_) refresh();
    list->isLocked = other->isPopupToggled;
    const float share = std::min(widens * engine().clock.frameTime(), 1.0f);
    list->viewportWidth = platform::lerp(list->viewportWidth, isPopupToggled ? 1 : 0.5f, share);
    // What lies under the wide half need not be drawn.
    list->camera->switchOn(other->list->viewportWidth < 0.99f);
    list->camera->order = isPopupToggled ? 1 : 0;
}

// --- the card

std::string selectionHalf::nameOfRarity() const {
    const int rarity = list->selected.rarity;
    return translatedNow(engine(), rarityIds[rarity], keys::rarityLowerWord[rarity]);
}

void selectionHalf::refresh() {
    const bool hasMoved = shown_ != list->selected;
    shown_ = list->selected;
    if (hasMoved && isPopupToggled && !list->hasUpgrades(shown_)) toggleUpgradePopup();
    describe();
    showWays();
}

/// What one has to do to find out what a secret is.
std::string selectionHalf::deedFor(const CollectionPick& secret) const {
    for (const mainQuest& quest : engine().tables.get<QuestTable>().mainQuests)
        for (const Prize& prize : prizesOf(quest))
            if (prize.kind == list->kind() && prize == secret) return translatedNow(engine(), quest.hint);
    return {};
}

void selectionHalf::describe() {
    const CollectionPick& pick = list->selected;
    const bool isSecret = pick.rarity == keys::mystery && !isOwned();
    EntryCard entry;
    if (list->isDice())
        entry.name = translatedNow(engine(), randomId, "random");
    else if (isSecret)
        entry = {.name = translatedNow(engine(), unknownId, "unknown"), .description = deedFor(pick)};
    else
        entry = list->describe(pick);
    characterName.write(entry.name);
    chosenName.write(entry.name);
    characterNameDescription.write(entry.description);
    rarityText.write(nameOfRarity());
    chosenRarity.write(nameOfRarity());
    const vec4 tone(vec3(list->colours[pick.rarity]) * 1.7f, 1);  // the backdrop is a darker shade of it
    rarityText.colour(tone);
    chosenRarity.colour(tone);
    showRarity(*rarityIcon, pick.rarity);
    // Prices are named in the cards that they take.
    for (SceneObject* card : object().allTagged("priceCard", true))
        showRarity(*card, std::min<int>(pick.rarity, keys::legendary));
    stats.show(entry.hasStats);
    for (size_t i = 0; i < entry.stats.size(); ++i) {
        setBar(stats, "stat" + std::to_string(i), entry.stats[i].value);
        setBar(stats, "extra" + std::to_string(i), entry.stats[i].value + entry.stats[i].extra);
    }
}

void selectionHalf::showWays() {
    const bool isOwned = this->isOwned(), hasWorkshop = !list->isDice();
    btnPlay.show(isOwned && !isConfirmed);
    if (auto* choice = btnPlay->get<blinkingButton>()) choice->calls = other->isConfirmed;  // the run waits for it
    popupToggle.show(isOwned && hasWorkshop && !isPopupToggled && !isConfirmed);
    wayToWin.show(!isOwned);
    const char* way = list->selected.rarity == keys::mystery ? "a main quest brings it" : "win it at the prize machine";
    wayText.write(engine().texts.look("string table", way).value_or(way));
    const int cards = engine().store.getInt(keys::cards(list->selected.rarity));
    upgradeNotyObj.count(list->selected.rarity == keys::mystery ? 0 : cards);
    const bool isOnScreen = !other->isPopupToggled;
    card.show(!isConfirmed && isOnScreen);
    chosen.show(isConfirmed && isOnScreen);
    chosenAlone.show(!other->isConfirmed);
    characterNameDescription.show(!isConfirmed && isOnScreen);
    unlockedAmount.show(!isConfirmed && isOnScreen);
    newOnes.show(list->newOnes() > 0);
    newOnes.write(std::to_string(list->newOnes()));
}

// --- choosing and working

void selectionHalf::playBtn() {
    if (isConfirmed || !isOwned()) return;
    if (isPopupToggled) toggleUpgradePopup();
    isConfirmed = true;
    list->confirm();
    refresh();
    other->refresh();
}

void selectionHalf::moveToOwn() {
    list->moveToOwn();
}

void selectionHalf::toggleUpgradePopup() {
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
