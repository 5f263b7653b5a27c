/*
 * Runs the season pass panel: a change of track fades a cover in, reads the ruby count, rebuilds
 * the row of presents beneath it and fades the cover out. The bar hangs on rubies_ and units_:
 * setSliderValue sets both, onFrame moves units_ on to its target, and placeBar turns units_ into
 * the bar, the mark, the number and the scroll offset. Claims and rank live in the store. Taking a
 * present raises its stored number by one, and the slots are then built anew from the store.
 */
#include "progression/battlePassManager.h"

#include <algorithm>

#include "core/onlinePart.h"
#include "core/ranks.h"
#include "online/networkManagerRooms.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/scrollView.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/spriteImage.h"
#include "progression/passRewardBtn.h"
#include "progression/rubyCurve.h"
#include "services/inputReminder.h"
#include "services/localStringsMP.h"
#include "services/sounds.h"
#include "services/translate.h"
#include "ui/gameGUI.h"
#include "ui/presentReveal.h"

namespace game {

namespace {

constexpr float unitWidth = 0.7f;  // of the screen, for one of the curve

// Pro slot 3 gives "claimedPro3". Building the slots, counting the waiting presents and claiming
// one all go through this key, so another spelling would make presents already taken look
// unclaimed.
std::string claimedKey(bool isPro, int slot) {
    return (isPro ? "claimedPro" : "claimedFree") + std::to_string(slot);
}

/// On the free track the end of each level belongs to a rank.
bool hasReward(bool isPro, int slot) {
    return isPro || slot % 5 != 4;
}

/// What opens the track; for trials, as many as the store says instead.
int rubiesOf(platform::Store& store, bool isPro) {
    // A stored 0 means that no trial is set, so a trial cannot stand for zero rubies.
    const int tried = store.getInt(isPro ? "rubyAmountTestPro" : "rubyAmountTestFree");
    return tried ? tried : store.getInt("freeRubyAmount");
}

// Three grades to a metal: rank 4 gives metal 1 and grade 1, so silver with " ii". The last rank
// stands alone, without a grade. With five metals, rank must lie within 0 to 14.
std::string rankName(const localStringsMP& texts, int rank) {
    const std::string* metals[] = {&texts.bronze, &texts.silver, &texts.gold, &texts.platinum, &texts.diamond};
    const char* grades[] = {" i", " ii", " iii"};
    return *metals[rank / 3] + (rank == rankCount - 1 ? "" : grades[rank % 3]);
}

bool usesKeys(const Component& component) {
    const auto* hands = component.find<inputReminder>("inputReminder");
    return hands && hands->lsaInput;
}

/// Brings a panel's opacity nearer to `end`, which takes a second from 0 to 1; true when it is there.
bool fade(const LayoutField& panel, float end) {
    float& alpha = panel->get<platform::CanvasGroup>()->alpha;
    const float step = panel->engine().clock.realFrameTime();
    // The clamp cuts the last step down to what is left, so alpha lands on `end` instead of
    // swinging around it, and the loops that wait for equality can finish.
    alpha += std::clamp(end - alpha, -step, step);
    return alpha == end;
}

}  // namespace

battlePassManager::battlePassManager() {
    offer("goFree", &battlePassManager::goFree);
    offer("goPro", &battlePassManager::goPro);
}

platform::ScrollView& battlePassManager::view() const {
    return *passSlots->getInParents<platform::ScrollView>();
}

/// The player has opened the lobby, or is back from a room.
void battlePassManager::onEnable() {
    if (!rankRewardPanel) return;
    // switchTo returns at once while this is set, so goFree below would do nothing if a change had
    // been left half done.
    switching_ = false;
    rankRewardPanel.show(false);
    placeBar();
    goFree();
}

/// The player has left the lobby, or follows his leader into a room.
void battlePassManager::onDisable() {
    if (auto* present = find<presentReveal>("presentReveal"); present && present->isThere()) present->dismiss();
}

// --- tracks

void battlePassManager::goFree() {
    switchTo(false);
}
void battlePassManager::goPro() {
    switchTo(true);
}

void battlePassManager::switchTo(bool isPro) {
    if (switching_) return;
    switching_ = true;
    freePassBtn.show(isPro);
    proPassBtn.show(!isPro);
    // The way to the other track is whichever button shows, so this must follow both show calls.
    // buildSlots leads the keys again once the new presents exist.
    leadKeys();
    if (usesKeys(*this)) (isPro ? freePassBtn : proPassBtn).select();
    run(changeTrack(isPro));
}

Routine battlePassManager::changeTrack(bool isPro) {
    lockedOffPanel->get<platform::CanvasGroup>()->alpha = 0;
    lockedOffPanel.show(true);
    while (!fade(lockedOffPanel, 1)) co_await nextFrame();
    // Done under the full cover, and in this order: setSliderValue picks the ruby count by isPro_,
    // and buildSlots needs that count to tell which slots are reached.
    isPro_ = isPro;
    setSliderValue();
    buildSlots();
    if (!isPro) checkIfNewRank();
    while (!fade(lockedOffPanel, 0)) co_await nextFrame();
    lockedOffPanel.show(false);
    switching_ = false;
}

void battlePassManager::buildSlots() {
    // A copy of the list, so that destroying the slots cannot disturb the loop over them.
    const std::vector<SceneObject*> old = passSlots->children();
    for (SceneObject* slot : old) slot->destroy();
    const int reached = rubyCurve::reachedSlots(rubies_);
    for (int i = 0; i < rubyCurve::slots; ++i) {
        const bool isPresent = hasReward(isPro_, i);
        SceneObject* slot = scene().spawn(engine().resources.load(isPresent ? "screens/passSlot" : "screens/passRank"));
        if (!slot) return;
        slot->setParent(passSlots, false);
        if (!isPresent) {
            // Slot 4 shows rank.1 and slot 9 shows rank.2; rank 0 has no slot, as the first step
            // up leads to rank 1.
            const std::string rank = "rank." + std::to_string(i / 5 + 1);
            slot->getInChildren<platform::SpriteImage>()->sprite = engine().interface.sprites.find(rank);
            continue;
        }
        using State = passRewardBtn::State;
        const bool isClaimed = engine().store.getInt(claimedKey(isPro_, i)) == 1;
        // With 7 slots reached, 0 to 6 are ready unless claimed, and 7 onwards lie ahead. A claim
        // counts first, so a taken present stays claimed even if the ruby count drops.
        const State state = isClaimed ? State::claimed : i < reached ? State::ready : State::ahead;
        slot->get<passRewardBtn>()->setUp(i, rubyCurve::rewardLevel(i), isPro_, state);
    }
    proNotyObj.count(checkUnclaimedProAmount());
    leadKeys();
}

// Reads the pro keys whichever track shows, so the free track can tell of presents waiting on the
// other one. With 7 slots reached and 3 of them claimed, it gives 4.
int battlePassManager::checkUnclaimedProAmount() const {
    const int reached = rubyCurve::reachedSlots(rubies_);
    int waiting = 0;
    for (int i = 0; i < reached; ++i) waiting += engine().store.getInt(claimedKey(true, i)) != 1;
    return waiting;
}

passRewardBtn* battlePassManager::nextPresent() const {
    const auto slots = passSlots->allInChildren<passRewardBtn>();
    const auto next = std::ranges::find_if(slots, &passRewardBtn::isReady);
    return next == slots.end() ? nullptr : *next;
}

/// It may lie further on than what shows of the track.
void battlePassManager::selectNext() const {
    const passRewardBtn* next = nextPresent();
    if (!next) return;
    next->object().getInParents<platform::Canvas>()->layOut();  // the new presents have no places yet
    next->present.select();
    view().show(*next->present->get<platform::RectTransform>());
}

/// From the lobby's keys up to the way to the other track, and from there to the presents.
void battlePassManager::leadKeys() const {
    const LayoutField& way = proPassBtn.isShown() ? proPassBtn : freePassBtn;
    const auto lead = [](const LayoutField& from, SceneObject* to) {
        from->get<platform::Selectable>()->navigation.up = to ? to->get<platform::Selectable>() : nullptr;
    };
    lead(btnRandom, way);
    lead(btnLeave, way);
    const passRewardBtn* next = nextPresent();
    // With no present ready the upward link is cleared, so the keys do not hold on to a slot that
    // buildSlots has destroyed.
    lead(way, next ? next->present.get() : nullptr);
}

// --- the bar of rubies

void battlePassManager::setSliderValue() {
    constexpr float way = 500;  // units that it runs
    rubies_ = rubiesOf(engine().store, isPro_);
    units_ = rubyCurve::setSliderTarget(rubies_);
    // The exchange uses the flag up, so the run happens once for each time it is set. A target of
    // 1200 starts the bar at 700, one of 300 starts it at 0; without the flag the bar stands at
    // its target straight away.
    if (std::exchange(isPro_ ? canShiftPro : canShiftFree, false)) units_ = std::max(0.0f, units_ - way);
    passFill->get<platform::SpriteImage>()->colour =
        isPro_ ? vec4(0.64f, 0.38f, 0.97f, 1) : vec4(0.96f, 0.28f, 0.24f, 1);
    placeBar();
}

void battlePassManager::onFrame() {
    const float target = rubyCurve::setSliderTarget(rubies_);
    if (units_ >= target) return;
    // The speed is twice the distance left, but at least 100 units a second: 500 units behind it
    // runs at 1000, and from 50 units on it stays at 100. Without that floor it would creep
    // towards the target ever more slowly; the min keeps it from running past.
    units_ = std::min(target, units_ + engine().clock.realFrameTime() * std::max(2 * (target - units_), 100.0f));
    placeBar();
}

void battlePassManager::placeBar() {
    constexpr float markStands = 500;  // units from the left; further on, the track moves below it
    auto& bar = *passFill->get<platform::RectTransform>();
    const float end = std::max(units_ * unitWidth, 1.0f);
    bar.setSize({end, bar.size().y});
    // The mark rides on the bar's end, but stays whole at both ends of the track.
    auto& mark = *passRubyMark->get<platform::RectTransform>();
    const float room = mark.size().x / 2 + 6, length = unitWidth * rubyCurve::levels * rubyCurve::levelUnits;
    // The position counts from the bar's end, hence the subtraction. With a room of 26, a bar 10
    // long puts the mark at 16, ahead of the end; a bar as long as the track puts it at -26,
    // behind it.
    mark.setAnchoredPosition({std::clamp(end, room, length - room) - end, mark.anchoredPosition().y});
    const bool isThere = units_ >= rubyCurve::setSliderTarget(rubies_);
    // On the way the number is worked out from the bar's length. At the target the stored count
    // itself is shown, as the way back from whole units may not give exactly that.
    rubyAmountText.write(std::to_string(isThere ? rubies_ : rubyCurve::targetToRuby(static_cast<int>(units_))));
    // Up to 500 units the track stands still; at 700 it has moved by 200 * 0.7 = 140.
    view().setOffset({std::max(0.0f, units_ - markStands) * unitWidth, 0});
}

// --- rewards

void battlePassManager::openReward(int rewardLevel, bool isPro, int giftID) {
    auto* present = find<presentReveal>("presentReveal");
    // One present at a time: a second call while one is open is dropped, and nothing is claimed by
    // it.
    if (!present || present->isThere()) return;
    Gift gift{.level = rewardLevel, .title = translatedNow(engine(), 359, "season pass")};
    // The pro track gives cards, the free track coins in steps of five: a whole draw of 13 at
    // level 2 makes 39, cut down to 35, plus 5 is 40.
    if (isPro)
        gift.cards = rubyCurve::cardsOf(rewardLevel);
    else
        gift.coins = engine().random.range(10, 17) * (rewardLevel + 1) / 5 * 5 + 5;
    // A present of a rank counts on mpRank itself, so claiming it is what raises the rank. For a
    // slot the number goes from 0 to 1, which buildSlots reads as claimed.
    const std::string key = giftID == ofRank ? "mpRank" : claimedKey(isPro, giftID);
    // `before` is read when the present opens. The first claim finds it unchanged and stores one
    // more; a second finds another number and gets false, so one present cannot count twice.
    gift.claim = [this, key, before = engine().store.getInt(key)] {
        if (engine().store.getInt(key) != before) return false;
        engine().store.set(key, before + 1);
        return true;
    };
    gift.after = [this, giftID] {
        // Comes ahead of the check for an active lobby, since the new rank has to be told even
        // when a match has begun.
        if (giftID == ofRank) tellRank();
        if (!object().isActive()) return;  // a match has begun meanwhile
        buildSlots();
        if (usesKeys(*this)) selectNext();
    };
    present->bring(std::move(gift));
}

// --- ranks

void battlePassManager::tellRank() {
    // Reads the rank from the store, so it shows the new one only after the claim has raised
    // mpRank.
    if (auto* gui = find<gameGUI>("mainGui")) gui->setRankImg(engine().store.getInt("mpRank"));
    if (auto* lobby = onlinePart<networkManagerRooms>(scene())) lobby->rankChanged();
}

/// The rank is stored together with its present: whoever leaves before is shown both again.
void battlePassManager::checkIfNewRank() {
    const int rank = engine().store.getInt("mpRank");
    // Looks one rank ahead only. Rubies enough for two ranks bring the second when the free track
    // is next opened. The real ruby count decides here, not the trial one.
    if (rank + 1 < rankCount && engine().store.getInt("freeRubyAmount") >= rubyCurve::rubiesOfRank(rank + 1))
        run(showRankUpgrade(rank));
}

Routine battlePassManager::showRankUpgrade(int rankFrom) {
    constexpr int presentOfRank = 3;
    showRank(rankIconFrom, rankTextFrom, rankFrom);
    showRank(rankIconNew, rankTextNew, rankFrom + 1);
    const vec4 colour = networkManagerRooms::getRankColor(rankFrom + 1);
    // Each spark gets the new rank's colour at 70 to 100 percent of its brightness, so that they
    // do not look alike.
    for (auto* spark : particles->allInChildren<platform::SpriteImage>(true))
        spark->colour = vec4(vec3(colour) * engine().random.range(0.7f, 1.0f), 1);
    rankRewardPanel->get<platform::CanvasGroup>()->alpha = 0;
    rankRewardPanel.show(true);
    engine().interface.selection.clear();
    while (!fade(rankRewardPanel, 1)) co_await nextFrame();
    co_await realSeconds(2);
    rankRewardPanel.trigger("animateRank");
    co_await realSeconds(0.3f);
    playSound(scene(), "rankUpgrade");
    co_await realSeconds(1.9f);
    particles.trigger("pop");
    rankIconNew.trigger("pop");
    playSound(scene(), "rankUpSound");
    co_await realSeconds(3);
    rankRewardPanel.show(false);
    // `true` picks cards although the free track shows, and ofRank points the claim at mpRank.
    // Until that claim the store still holds the old rank.
    openReward(presentOfRank, true, ofRank);
}

void battlePassManager::showRank(const LayoutField& icon, const LayoutField& text, int rank) {
    icon->get<platform::SpriteImage>()->sprite = engine().interface.sprites.find("rank." + std::to_string(rank));
    if (const auto* texts = find<localStringsMP>("gameSettings")) text.write(rankName(*texts, rank));
    text.colour(networkManagerRooms::getRankColor(rank));
}

}  // namespace game
