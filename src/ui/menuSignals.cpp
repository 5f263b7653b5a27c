/*
 * Works out anew in each frame, outside a match, which buttons of the main screen show, blink or
 * grow, how far the title has faded and which devices are named. The counts of new items and
 * waiting rewards are kept between frames and change only through countNewItems() and
 * countRewards(). callInWords() uses up the news that countRewards() leaves, so one call makes a
 * button grow at most once.
 */
#include "ui/menuSignals.h"

#include <algorithm>
#include <utility>

#include "core/prize.h"
#include "core/purse.h"
#include "people/characterTable.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/text.h"
#include "run/gameManager.h"
#include "services/inputReminder.h"
#include "ui/blinkingButton.h"
#include "ui/gameGUI.h"
#include "ui/growingButton.h"
#include "vehicles/vehicleTable.h"

namespace game {

namespace {

// A button that the layout lacks, or that has no blinkingButton, is passed over.
void blink(const LayoutField& button, bool calls) {
    if (auto* blinking = button ? button->get<blinkingButton>() : nullptr) blinking->calls = calls;
}

growingButton* growing(const LayoutField& button) {
    return button ? button->get<growingButton>() : nullptr;
}

}  // namespace

void menuSignals::onStart() {
    gui_ = get<gameGUI>();
    countNewItems();
}

int menuSignals::newItems(Engine& engine) {
    return countNew(engine.store, vehicleEntries, engine.tables.get<VehicleTable>().counts()) +
           countNew(engine.store, characterEntries, engine.tables.get<CharacterTable>().counts());
}

// The frame shows this kept number, so it has to be counted again whenever the collection has
// changed.
void menuSignals::countNewItems() {
    newItems_ = newItems(engine());
}

void menuSignals::countRewards(int waiting) {
    rewards_ = waiting;
    areRewardsNews_ = true;
}

void menuSignals::shrinkButtons() {
    for (const LayoutField* button : {&btnQuests, &winFromMainBtn})
        if (auto* wide = growing(*button)) wide->shrink();
}

void menuSignals::onFrame() {
    if (!gui_ || scene().isMatch) return;
    const bool isWaiting = gui_->gamePhase == Phase::waiting && !gui_->pause && !gui_->animating;
    showMainScreen(isWaiting);
    callInWords(isWaiting);
    if (gui_->gameIsOver) showEndOfRun();
    fadeTitle();
    nameDevices();
}

void menuSignals::showMainScreen(bool isWaiting) {
    const int coins = game::coins(engine()), spins = coins / turnPrice;
    winFromMainBtn.show(isWaiting && coins >= turnPrice);
    competitionBtn.show(isWaiting);
    if (const auto* run = gui_->gameManager.get()) tutMain.show(isWaiting && !run->tutCompleted);
    // Off the main screen, numbers and blinking stay as they were last set.
    if (!isWaiting) return;

    notyObj.count(rewards_);
    winFromMainBtnNoty.count(spins);
    newItemsNoty.count(newItems_);
    blink(btnQuests, rewards_ > 0);
    blink(winFromMainBtn, spins > 0);
    blink(characterSelectBtn, newItems_ > 0);
}

/// Of two buttons, since there is room for the words of one. Who plays by keys has no use for them.
void menuSignals::callInWords(bool isWaiting) {
    constexpr int manyRewards = 3, manyCoins = 200;
    growingButton *quests = growing(btnQuests), *prizes = growing(winFromMainBtn);
    // Taken before the return below, so news that come while a controller is in use are spent, and
    // don't make the button grow later.
    const bool areNews = std::exchange(areRewardsNews_, false);
    if (quests && !rewards_) quests->shrink();
    if (gui_->usesController()) return;
    if (quests && areNews && rewards_ >= manyRewards) quests->grow();
    const bool isRich = isWaiting && !rewards_ && coins(engine()) >= manyCoins;
    // The exchange stands last, so the one call is spent only when the button can really grow.
    // With 250 coins and a reward waiting, isRich is false and the flag stays; once the reward is
    // taken, the button grows, and never again for this component.
    if (prizes && isRich && !std::exchange(haveCoinsCalled_, true)) prizes->grow();
}

/// The way into the next run calls when nothing else does.
void menuSignals::showEndOfRun() {
    bool hasOffer = false;
    for (const LayoutField* offer : {&btnVideoAd, &btnWinCharacter, &btnCompRew}) {
        // All three are set to blink, shown or not; only those in sight keep the restart button
        // still.
        blink(*offer, true);
        hasOffer |= offer->isShown();
    }
    blink(restartBtn, !hasOffer);
}

void menuSignals::fadeTitle() {
    constexpr float stays = 1, speed = 2;  // s, 1/s
    const float time = engine().clock.frameTime();
    age_ += time;
    // After the first second the title loses 2 per second, so it is gone at about 1.5 s. The end
    // of a run brings it back in full, and when that phase is over it fades at once, since age_ is
    // not set back.
    if (gui_->gamePhase == Phase::gameover)
        titleAlpha_ = 1;
    else if (gui_->pause)
        titleAlpha_ = 0;  // who has looked at the map has seen it
    else if (age_ > stays && !gui_->exiting)
        titleAlpha_ = std::max(0.0f, titleAlpha_ - speed * time);
    for (const LayoutField* word : {&gameName1, &gameName2})
        if (auto* text = *word ? (*word)->get<platform::Text>() : nullptr) text->colour.a = titleAlpha_;
    // The call to start appears just as far as the title has gone: at 0.25 of the title it stands
    // at 0.75.
    if (auto* start = LenR ? LenR->get<platform::CanvasGroup>() : nullptr) start->alpha = 1 - titleAlpha_;
}

/// Nobody reads of a device that he hasn't got. Whoever has a mouse has keys, too.
void menuSignals::nameDevices() {
    const auto* hands = find<inputReminder>("inputReminder");
    const auto& devices = engine().input.devices();
    const auto keyboards = std::ranges::count(devices, platform::Input::keyboard);
    const bool hasMouse = keyboards && (!hands || hands->pointsWithMouse);
    // Whatever is not a keyboard counts as a gamepad: with one of each, 2 > 1 holds, and the words
    // for the gamepad are picked below.
    const bool hasPad = std::ssize(devices) > keyboards;
    LenR.showOnly(hasMouse);
    mouseBrakes.show(hasMouse);
    otherHands.show(hasMouse || hasPad);
    otherHands.showOnly(hasPad);
}

}  // namespace game
