/*
 * Spends cards on the selected entry and shows how far it has come. upgrade writes the whole
 * result to the store first: the card, the progress and, with a full bar, the new level and its
 * gain. Then fill plays the animation from the old numbers, and the refresh at its end brings the
 * screen level with the store. isUpgrading is set on the list meanwhile and holds off a second
 * upgrade.
 */
#include "collection/selection/upgradePanel.h"

#include <algorithm>
#include <utility>

#include "collection/selection/paintPanel.h"
#include "collection/selection/selectionHalf.h"
#include "core/quests.h"
#include "platform/render/particleSystem.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/spriteImage.h"
#include "services/sounds.h"
#include "services/translate.h"

namespace game {

namespace {

constexpr int topLevel = 3;
constexpr const char* stageNames[topLevel + 1] = {"street", "tuned", "racing", "champion"};
constexpr float fillLasts = 0.33f;  // s

/// Cards that the bar of a level takes.
constexpr int stepsOf(int level) {
    // Levels 0, 1 and 2 take 2, 4 and 6 cards, so twelve lead to the top.
    return 2 * level + 2;
}

}  // namespace

upgradePanel::upgradePanel() {
    offer("upgrade", &upgradePanel::upgrade);
}

void upgradePanel::onStart() {
    half_ = get<selectionHalf>();
}

void upgradePanel::onFrame() {
    const bool isOpen = half_->isPopupToggled;
    // The exchange has to run each frame, or wasOpen_ would go stale; opens is true just in the
    // first frame of an open workshop.
    const bool opens = !std::exchange(wasOpen_, isOpen) && isOpen;  // the other half may have spent cards
    if (opens || half_->list->selected != shown_) refresh();
}

int upgradePanel::level() const {
    const auto [rarity, number] = half_->list->selected;
    // An entry without upgrades counts as finished, which hides the button and makes upgrade
    // refuse it.
    if (!half_->list->hasUpgrades({rarity, number})) return topLevel;
    return std::clamp(engine().store.getInt(half_->list->keysOfEntries().level(rarity, number)), 0, topLevel);
}

void upgradePanel::refresh() {
    shown_ = half_->list->selected;
    showCards();
    showStage();
}

void upgradePanel::showCards() {
    const platform::Store& store = engine().store;
    const LayoutField* values[] = {&commonUpgradeValue, &rareUpgradeValue, &epicUpgradeValue, &legendaryUpgradeValue};
    for (int rarity = 0; rarity < keys::mystery; ++rarity) {
        values[rarity]->write(std::to_string(store.getInt(keys::cards(rarity))));
        auto* place = (*values[rarity])->getInParents<platform::CanvasGroup>();
        // Keys are compared instead of rarities, so a rarity that shares another's cards lights up
        // that count.
        if (place) place->alpha = keys::cards(rarity) == keys::cards(shown_.rarity) ? 1 : 0.45f;  // of use here or not
    }
    // Prices are named in the cards that they take.
    const bool hasCards = store.getInt(keys::cards(shown_.rarity)) > 0;
    // Rarities beyond legendary show the legendary picture as their price.
    const int rarity = std::min<int>(shown_.rarity, keys::legendary);
    const auto card = engine().interface.sprites.find(hasCards ? "rarity." + std::string(keys::rarityLowerWord[rarity])
                                                               : "icon.buyMore");
    for (SceneObject* price : object().allTagged("priceCard", true)) price->get<platform::SpriteImage>()->sprite = card;
}

void upgradePanel::showStage() {
    const modelList& list = *half_->list;
    const int level = this->level(), steps = stepsOf(level);
    const bool isTop = level >= topLevel;
    Stage->get<platform::SpriteImage>()->sprite = engine().interface.sprites.find("stage." + std::to_string(level));
    currentStageObj.write(translatedNow(engine(), stageNames[level]));
    for (const LayoutField* part : {&nextStageObj, &stageArrow, &progressSlider}) part->show(!isTop);
    maxedOutText.show(isTop);
    upgradeButton.show(!isTop && half_->isOwned() && !list.isUpgrading);
    // At the top level there is no next name: level + 1 would read past the end of stageNames.
    if (isTop) return;
    nextStageObj.write(translatedNow(engine(), stageNames[level + 1]));
    stages.showOnly(level);
    const int done = engine().store.getInt(list.keysOfEntries().progress(shown_.rarity, shown_.number));
    progressSlider.value(static_cast<float>(done) / static_cast<float>(steps));
    progressSlider.write(std::to_string(done) + "* " + std::to_string(steps));
}

void upgradePanel::upgrade() {
    modelList& list = *half_->list;
    platform::Store& store = engine().store;
    const platform::Store::Group together(store);
    const auto [rarity, number] = list.selected;
    const int level = this->level();
    const std::string cards = keys::cards(rarity);
    if (list.isUpgrading || !half_->isOwned() || level >= topLevel || store.getInt(cards) <= 0) return;

    const std::string progress = list.keysOfEntries().progress(rarity, number);
    const int done = store.getInt(progress), steps = stepsOf(level);
    // At level 1 the bar takes 4 cards. With 3 done this one fills it, so progress returns to 0
    // and the level becomes 2; with 2 done it merely becomes 3.
    const bool isFull = done + 1 >= steps;
    store.add(cards, -1);
    store.add(keys::sideQuestProgress(sideQuests::upgradesMade), 1);
    store.set(progress, isFull ? 0 : done + 1);
    if (isFull) {
        store.set(list.keysOfEntries().level(rarity, number), level + 1);
        list.storeGain(list.selected, level + 1);
    }
    playSound(scene(), stepSound);
    // The numbers from before the writes are passed on, because the store no longer holds them.
    run(fill(done, steps, level));
}

Routine upgradePanel::fill(int from, int steps, int level) {
    half_->list->isUpgrading = true;
    upgradeButton.show(false);
    // The card count drops at once, but the stage has to wait for refresh: the store may already
    // hold the next level.
    showCards();
    const auto all = static_cast<float>(steps), begin = static_cast<float>(from);
    for (float time = 0; time < fillLasts; time += engine().clock.frameTime()) {
        // From 1 of 4 cards the bar glides from 0.25 towards 0.5.
        progressSlider.value((begin + time / fillLasts) / all);
        co_await endOfFrame();
    }
    // Cleared before refresh, since showStage keeps the button hidden while it is set.
    half_->list->isUpgrading = false;
    if (from + 1 >= steps) celebrate(level + 1);
    refresh();
    half_->refresh();
}

void upgradePanel::celebrate(int level) {
    half_->list->redress();
    if (auto* paints = get<paintPanel>()) paints->setColor(paints->color());  // what is being tried on stays on
    playSound(scene(), levelSound);
    const SceneObject* model = half_->list->selectedModel();
    if (!model) return;
    // Indexed by the level reached, 1 to 3; the first entry just fills place 0. Being static, the
    // table can be used in the lambda without a capture.
    static const vec4 colours[] = {vec4(1), {0.45f, 0.85f, 1, 1}, {0.75f, 0.5f, 1, 1}, {1, 0.8f, 0.25f, 1}};
    scene().spawn(burst, model->parent()->position(), platform::noRotation, [level](SceneObject& sparks) {
        sparks.get<platform::ParticleSystem>()->startColour = colours[level];
        sparks.destroyAfter(3);
    });
}

}  // namespace game
