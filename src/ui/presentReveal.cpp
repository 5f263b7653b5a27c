#include "ui/presentReveal.h"

#include "core/purse.h"
#include "platform/widgets/canvas.h"
#include "services/inputReminder.h"
#include "services/translate.h"
#include "ui/flyingCoins.h"
#include "ui/presentBox.h"
#include "ui/prizeModel.h"

namespace game {

presentReveal::presentReveal() {
    offer("open", &presentReveal::open);
}

void presentReveal::bring(Gift gift) {
    if (isThere()) return;
    phase_ = Phase::waits;
    gift_ = std::move(gift);
    for (const LayoutField* part : {&presentBack, &presentFront, &presentStage, &presentTitle}) part->show(true);
    for (const LayoutField* part : {&presentName, &presentRarity, &presentMoney}) part->show(false);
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
    if (hands && hands->lsaInput) select();
}

void presentReveal::select() {
    if (phase_ != Phase::waits) return;
    for (SceneObject* button : openGiftButton->children())
        if (button->isActive()) engine().interface.selection.set(button);
}

void presentReveal::open() {
    if (phase_ != Phase::waits) return;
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
    co_await realSeconds(gift_.prize ? 3 : 2.4f);
    close();
    if (const auto after = std::exchange(gift_.after, {})) after();
}

void presentReveal::tellPrize(const Prize& prize) {
    const bool isCard = prize.kind == Prize::Kind::card;  // whose name doesn't say what it is
    if (isCard) presentTitle.write(translatedNow(engine(), "upgrade cards"));
    presentTitle.show(isCard);
    presentName.write(gift_.name.empty() ? nameOf(engine(), prize) : gift_.name);
    presentName.show(true);
    presentRarity.show(true);
    presentRarity.showOnly(prize.rarity);
}

void presentReveal::pay() {
    const platform::Store::Group together(engine().store);
    earn(engine(), gift_.coins);
    if (gift_.claim) gift_.claim();
}

void presentReveal::dismiss() {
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
