/*
 * Leads one gift through its phases: bring() sets it up and waits, open() starts the routine that
 * pays and reveals it, and goOn() closes it and calls what follows. The phase guards the way in,
 * so a gift is neither replaced while it is there nor opened twice. The payment comes after the
 * swelling and before anything is revealed.
 */
#include "ui/presentReveal.h"

#include "core/keys.h"
#include "core/purse.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/spriteImage.h"
#include "platform/widgets/text.h"
#include "services/inputReminder.h"
#include "services/sounds.h"
#include "services/translate.h"
#include "ui/flyingCoins.h"
#include "ui/presentBox.h"
#include "ui/prizeModel.h"

namespace game {

presentReveal::presentReveal() {
    offer("open", &presentReveal::open);
    offer("goOn", &presentReveal::goOn);
}

// A gift that comes while another is there is dropped without a word, so callers can ask isThere()
// first.
void presentReveal::bring(Gift gift) {
    if (isThere()) return;
    phase_ = Phase::waits;
    gift_ = std::move(gift);
    for (const LayoutField* part : {&presentBack, &presentFront, &presentStage, &presentTitle}) part->show(true);
    for (const LayoutField* part : {&presentName, &presentMoney, &btnGiftRestart}) part->show(false);
    for (SceneObject* card : presentCards->children()) card->setActive(false);
    for (const LayoutField* ofLevel : {&presentLight, &openGiftButton}) {
        ofLevel->show(true);
        ofLevel->showOnly(gift_.level);
    }
    presentTitle.write(gift_.title);
    box->close(gift_.level);
    box->slideIn();
    cover_.put(*presentFront->get<platform::Canvas>());
}

void presentReveal::onFrame() {
    const auto* hands = find<inputReminder>("inputReminder");
    // Repeated in each frame, so the selection returns if it gets lost.
    if (hands && hands->lsaInput) select();
}

void presentReveal::select() {
    if (phase_ == Phase::shows) btnGiftRestart.select();
    if (phase_ != Phase::waits) return;
    for (SceneObject* button : openGiftButton->children())
        if (button->isActive()) engine().interface.selection.set(button);
}

void presentReveal::open() {
    if (phase_ != Phase::waits) return;
    // Set before the routine starts, so a second tap cannot pay twice.
    phase_ = Phase::opens;
    run(unpack());
}

Routine presentReveal::unpack() {
    openGiftButton.show(false);
    engine().interface.selection.clear();
    box->swell();
    co_await realSeconds(presentBox::swells);

    pay();
    box->burst(gift_.prize);
    if (gift_.coins > 0) {
        presentMoney.write(std::to_string(gift_.coins));
        presentMoney.show(true);
        if (auto* coins = presentCoins->get<flyingCoins>()) coins->fly();
    }
    if (gift_.prize) tellPrize(*gift_.prize);
    const bool isAlone = gift_.cards.size() == 1;
    for (size_t i = 0; i < gift_.cards.size(); ++i) {
        // A single card takes the middle place, 1; several fill the places from 0 on, 0.3 s apart.
        // There must be no more cards than places, as tellCards() does not check.
        tellCards(isAlone ? 1 : i, gift_.cards[i]);
        if (!isAlone) co_await realSeconds(0.3f);
    }
    // With a time to stay, the phase remains opens until goOn(), so dismiss() cannot cut the
    // reveal short.
    if (gift_.stays == 0) {
        phase_ = Phase::shows;
        btnGiftRestart.show(true);
        co_return;
    }
    co_await realSeconds(gift_.stays);
    goOn();
}

void presentReveal::goOn() {
    close();
    // The callback is moved out and called after closing, so it may itself bring() the next gift,
    // which overwrites gift_.
    if (const auto after = std::exchange(gift_.after, {})) after();
}

void presentReveal::tellPrize(const Prize& prize) {
    presentTitle.show(false);
    presentName.write(gift_.name.empty() ? nameOf(engine(), prize) : gift_.name);
    presentName.show(true);
}

void presentReveal::tellCards(size_t place, const UpgradeCards& cards) {
    SceneObject& card = *presentCards->children()[place];
    card.get<platform::SpriteImage>()->sprite =
        engine().interface.sprites.find("upgrade." + std::to_string(cards.rarity));
    auto& amount = *card.getInChildren<platform::Text>(true);
    amount.text = std::to_string(cards.amount);
    // The rarity has to be 0 to 3, the range of rewardColor.
    amount.colour = rewardColor[cards.rarity];
    card.setActive(true);
    playSound(scene(), "getUpgrade");
}

void presentReveal::pay() {
    const platform::Store::Group together(engine().store);
    // A refused claim ends the payment before coins or cards are added; a gift without a claim is
    // simply paid.
    if (gift_.claim && !gift_.claim()) return;
    earn(engine(), gift_.coins);
    for (const auto& [rarity, amount] : gift_.cards) engine().store.add(keys::cards(rarity), amount);
}

// A gift already revealed goes on as usual, with its callback. One still waiting closes unpaid and
// without it.
void presentReveal::dismiss() {
    if (phase_ == Phase::shows) return goOn();
    if (phase_ != Phase::opens) close();
}

void presentReveal::close() {
    phase_ = Phase::away;
    box->clear();
    for (const LayoutField* part : {&presentBack, &presentFront, &presentStage}) part->show(false);
    cover_.lift();
    engine().interface.selection.clear();
}

}  // namespace game
