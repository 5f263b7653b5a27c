/*
 * Plays one turn of the machine, from the payment to the last prize shown. start gets the whole
 * result from draw at once and keeps it in turn_; wheels, boxes and labels only play it back. When
 * the category wheel settles, openPresent brings out the boxes, runs one open for each used slot
 * and waits until opening_ is back at zero. isBusy_ spans all of this, so no second turn can
 * replace turn_ while the routines read it.
 */
#include "collection/prizes/slotManager.h"

#include <algorithm>

#include "collection/prizes/inputControllerWin.h"
#include "collection/prizes/prizeBox.h"
#include "collection/prizes/slotWheel.h"
#include "core/layers.h"
#include "core/purse.h"
#include "platform/render/camera.h"
#include "platform/widgets/graphic.h"
#include "platform/widgets/text.h"
#include "services/soundManager.h"
#include "services/sounds.h"
#include "services/translate.h"
#include "ui/adsManager.h"
#include "ui/menuSignals.h"
#include "ui/presentBox.h"
#include "ui/prizeModel.h"

namespace game {

using platform::lerp;

namespace {

// Where the wheels stop, in degrees, by rarity and by what is won: a card, a vehicle, a character, all of them.
constexpr float stops[] = {-90, 90, 180, 0};
// The angles at which the wheels start. The category wheel has at least 15480 degrees to go, the
// rarity wheel at most 10530, so the category wheel settles last and its signal alone can start
// the reveal.
constexpr float wayOfRarity = 10440, wayOfCategory = 15660;  // degrees before that
constexpr std::string_view raritySounds[] = {"commonSound", "rareSound", "epicSound", "legendarySound"};

}  // namespace

slotManager::slotManager() {
    offer("spin", &slotManager::spin);
    offer("showVideoBeforeSpin", &slotManager::showVideoBeforeSpin);
}

void slotManager::onStart() {
    if (auto* sounds = find<soundManager>("soundManager")) sounds->switchToSong("menu");
    categorySpinner->settles.listen([this](const auto&) { reveal(); });
    // Taken before anything moves the machine, as moveMachine measures from here.
    machinePlace_ = machine->position();
    if (const auto* plane = colorPlane->get<platform::Graphic>()) colour_ = plane->colour;
    clearReveal();
    checkSpinBtn();
}

// --- a turn

void slotManager::spin() {
    start(false);
}

void slotManager::showVideoBeforeSpin() {
    auto* videos = find<adsManager>("adsManager");
    if (!videos || isBusy_) return;
    spinAdButton.show(false);
    // The video may outlast this object, so the callback holds a Ref and tests it.
    videos->showAd({translatedNow(engine(), "spin"), "icon.prizeMachine"}, [machine = Ref<slotManager>(*this)] {
        if (machine) machine->start(true);
    });
}

void slotManager::start(bool paidByVideo) {
    if (isBusy_) return;
    auto turn = draw.turn(engine(), paidByVideo);
    if (!turn) return checkSpinBtn();  // another game has spent the coins
    turn_ = std::move(*turn);
    isBusy_ = true;
    clearReveal();
    for (LayoutField* key : {&spinButton, &spinButton2, &spinAdButton, &playBtn, &garageBtn}) key->show(false);
    // Relies on Kind counting card, vehicle, character from 0, in the order of the stops: a lone
    // vehicle has index 1 and stops at 90 degrees. Any other number of prizes takes the last stop.
    const auto category = turn_.won.size() == 1 ? static_cast<int>(turn_.won[0].prize.kind) : 3;
    raritySpinner->turnTo(stops[turn_.rarity], wayOfRarity);
    categorySpinner->turnTo(stops[category], wayOfCategory);
    run(pullLever());
}

void slotManager::clearReveal() {
    for (const Slot& slot : slots) slot.present->clear();
    for (LayoutField* label : {&nameText1, &nameText2, &nameText3, &newText2, &newText3}) label->show(false);
    showPrizesOnly(false);
}

/// What has come out of the machine stands sharp before the blurred rest.
void slotManager::showPrizesOnly(bool on) {
    constexpr auto prizes = platform::layerBit(present);
    // Begins unblurred; onFrame then raises the intensity towards 3.
    mainCamera->effects.blur = {on, 0};
    // The main camera leaves out the prizes while the second camera films them, else they would be
    // blurred as well.
    mainCamera->layers = on ? ~prizes : ~0u;
    presentCamera->switchOn(on);
}

Routine slotManager::pullLever() {
    constexpr float down = 1.115f, up = 1.575f;  // height of the knob
    const auto move = [this](float height) {
        const vec3 place = buttonObj->localPosition();
        buttonObj->setLocalPosition({place.x, height, place.z});
    };
    move(down);
    playTagged(scene(), "btnPress");
    co_await seconds(0.5f);
    move(up);
    playTagged(scene(), "btnRelease");
}

void slotManager::onFrame() {
    const float part = std::min(1.0f, 4 * engine().clock.frameTime());
    auto& blur = mainCamera->effects.blur;
    if (blur.on) blur.intensity = lerp(blur.intensity, 3, part);
    if (auto* plane = colorPlane->get<platform::Graphic>()) plane->colour += (colour_ - plane->colour) * part;
    moveMachine(part);
}

void slotManager::moveMachine(float part) {
    constexpr vec3 aside(0, -20, 8);  // units; out of the picture, however high that is
    // The second camera's switch doubles as the sign that prizes are on show.
    const bool makesRoom = presentCamera->isOn();
    machine->setPosition(lerp(machine->position(), machinePlace_ + (makesRoom ? aside : vec3(0)), part));
}

// --- the boxes

void slotManager::reveal() {
    run(openPresent());
}

/// The slots that are used; a single prize has the middle one.
std::vector<size_t> slotManager::usedSlots() const {
    // Without prizes openPresent opens no box and goes straight on to endReveal.
    if (turn_.won.empty()) return {};
    return turn_.won.size() > 1 ? std::vector<size_t>{0, 1, 2} : std::vector<size_t>{1};
}

const PrizeDraw::Won& slotManager::wonIn(size_t slot) const {
    // A single prize is shown in slot 1 but stands at index 0 of the list.
    return turn_.won[turn_.won.size() > 1 ? slot : 0];
}

Routine slotManager::openPresent() {
    const std::vector<size_t> used = usedSlots();
    co_await seconds(1);
    playTagged(scene(), raritySounds[turn_.rarity]);
    colour_ = ColorSet[turn_.rarity];
    for (size_t slot : used) {
        slots[slot].present->close(turn_.rarity);
        slots[slot].flight->comeOut(slots[slot].moveLocFirst);
        co_await seconds(0.5f);
    }
    co_await seconds(0.5f);
    showPrizesOnly(true);
    // Set before the first box opens, since each open counts it down when it is done.
    opening_ = static_cast<int>(used.size());
    for (size_t slot : used) {
        // Not awaited: the boxes open side by side, each 0.3 s after the one before.
        run(open(slot));
        co_await seconds(0.3f);
    }
    while (opening_ > 0) co_await nextFrame();
    endReveal();
}

Routine slotManager::open(size_t slot) {
    const PrizeDraw::Won won = wonIn(slot);
    slots[slot].flight->flyTo(slots[slot].moveLocSecond);
    playTagged(scene(), "wooshSound");
    // The third box sets off 0.6 s after the first, so it has been flying for 0.3 s when the first
    // one swells.
    if (turn_.won.size() > 1) co_await seconds(0.9f);  // until all of them are there
    slots[slot].present->swell();
    co_await seconds(presentBox::swells);

    playTagged(scene(), "openSound");
    showPrize(slot, won.prize);
    // Slot 0 has no such label: it is used only when all three kinds come, and then it holds the
    // card.
    LayoutField& status = slot == 1 ? newText2 : newText3;
    if (won.prize.kind != Prize::Kind::card) {
        status.show(true);
        status.showOnly(won.isNew ? 0 : 1);
    }
    if (!won.isNew) {  // a card takes the place of what the player had already. It is his since the draw
        playSound(scene(), "bleep");
        co_await seconds(0.5f);
        playSound(scene(), "bleep");
        auto* word = status->getInChildren<platform::Text>();
        // The word blinks twice between black and white before the card replaces the prize.
        for (const auto& [light, lasts] : {std::pair{0.0f, 0.1f}, {1.0f, 0.2f}, {0.0f, 0.1f}, {1.0f, 0.2f}}) {
            if (word) word->colour = vec4(vec3(light), 1);
            co_await seconds(lasts);
        }
        // Bursts the same box again and overwrites the name under it.
        showPrize(slot, {{turn_.rarity}, Prize::Kind::card});
        playSound(scene(), "duplicateExp");
    }
    // Must be reached on every path, or openPresent would wait for ever and the machine stay busy.
    --opening_;
}

void slotManager::showPrize(size_t slot, const Prize& prize) {
    slots[slot].present->burst(prize);
    LayoutField* const names[] = {&nameText1, &nameText2, &nameText3};
    names[slot]->write(nameOf(engine(), prize));
    names[slot]->show(true);
}

// --- what one can do next

void slotManager::endReveal() {
    isBusy_ = false;
    playBtn.show(true);
    garageBtn.show(true);
    checkSpinBtn();
    checkNewItemsAmount();
    // Comes last, because it selects among the buttons that are active by now.
    if (alternativeInputManager) alternativeInputManager->reselectButton();
}

void slotManager::checkSpinBtn() {
    const int owned = coins(engine());
    const bool canPay = owned >= turnPrice;
    auto* videos = find<adsManager>("adsManager");
    spinButton.show(canPay);
    spinButton2.show(canPay);
    // A video only makes up for missing coins: without a single one, or with no video loaded, the
    // button stays hidden.
    spinAdButton.show(!canPay && owned > 0 && videos && videos->checkIfAdLoaded());
    adRestMoney.write(std::to_string(owned));
}

void slotManager::checkNewItemsAmount() {
    const int count = menuSignals::newItems(engine());
    newAmountText.write(std::to_string(count));
    newAmountText.show(count > 0);
}

}  // namespace game
