#include "progression/battlePassManager.h"

#include <algorithm>

#include "core/onlinePart.h"
#include "core/ranks.h"
#include "online/networkManagerRooms.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/layout.h"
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

std::string claimedKey(bool isPro, int slot) {
    return (isPro ? "claimedPro" : "claimedFree") + std::to_string(slot);
}

/// On the free track the end of each level belongs to a rank.
bool hasReward(bool isPro, int slot) {
    return isPro || slot % 5 != 4;
}

std::string rankName(const localStringsMP& texts, int rank) {
    const std::string* metals[] = {&texts.bronze, &texts.silver, &texts.gold, &texts.platinum, &texts.diamond};
    const char* grades[] = {" i", " ii", " iii"};
    return *metals[rank / 3] + (rank == rankCount - 1 ? "" : grades[rank % 3]);
}

std::string cardNames(const Engine& engine, const std::vector<rubyCurve::Cards>& cards) {
    constexpr int commonText = 89;  // the others follow
    std::string names;
    for (const auto& [rarity, amount] : cards)
        names += (names.empty() ? "" : " + ") + std::to_string(amount) + "x " +
                 translatedNow(engine, commonText + rarity, keys::rarityLowerWord[rarity]);
    return names;
}

}  // namespace

battlePassManager::battlePassManager() {
    offer("open", &battlePassManager::open);
    offer("close", &battlePassManager::close);
    offer("goFree", &battlePassManager::goFree);
    offer("goPro", &battlePassManager::goPro);
}

int battlePassManager::rubies() const {
    return engine().store.getInt("freeRubyAmount");
}
platform::ScrollView& battlePassManager::view() const {
    return *passSlots->getInParents<platform::ScrollView>();
}

void battlePassManager::onEnable() {
    if (!seasonPassPanel) return;
    close();
    markUnclaimed();
}

void battlePassManager::open() {
    seasonPassPanel.show(true);
    rankRewardPanel.show(false);
    units_ = std::max(0.0f, rubyCurve::setSliderTarget(rubies()) - 500);
    isMoving_ = true;
    goFree();
    if (auto* canvas = object().getInChildren<platform::Canvas>())
        canvas->layOut();  // opened for the first time, the track has no width yet to move in
}

void battlePassManager::close() {
    seasonPassPanel.show(false);
}

// --- tracks

void battlePassManager::goFree() {
    showTrack(false);
    checkIfNewRank();
}
void battlePassManager::goPro() {
    showTrack(true);
}

void battlePassManager::showTrack(bool isPro) {
    isPro_ = isPro;
    platform::setFace(*freePassBtn->get<platform::Selectable>(), isPro ? "dropdown" : "buttonRed");
    platform::setFace(*proPassBtn->get<platform::Selectable>(), isPro ? "buttonPurple" : "dropdown");
    passFill->get<platform::SpriteImage>()->colour =
        isPro ? vec4(0.64f, 0.38f, 0.97f, 1) : vec4(0.96f, 0.28f, 0.24f, 1);
    const int rank = std::clamp(engine().store.getInt("mpRank"), 0, rankCount - 1);
    showRank(passRankIcon, passRankText, rank);
    buildSlots();
    markUnclaimed();
    tellWhatComes();
    placeBar();
}

void battlePassManager::buildSlots() {
    const std::vector<SceneObject*> old = passSlots->children();
    for (SceneObject* slot : old) slot->destroy();
    const int reached = rubyCurve::reachedSlots(rubies());
    SceneObject* next = nullptr;  // the present beside the bar's end, which one sees
    for (int i = 0; i < rubyCurve::slots; ++i) {
        const bool isPresent = hasReward(isPro_, i);
        SceneObject* slot = scene().spawn(engine().resources.load(isPresent ? "screens/passSlot" : "screens/passRank"));
        if (!slot) return;
        slot->setParent(passSlots, false);
        if (!isPresent) {
            const std::string rank = "rank." + std::to_string(i / 5 + 1);
            slot->getInChildren<platform::SpriteImage>()->sprite = engine().interface.sprites.find(rank);
            continue;
        }
        using State = passRewardBtn::State;
        const bool isClaimed = engine().store.getInt(claimedKey(isPro_, i)) == 1;
        const State state = isClaimed ? State::claimed : i < reached ? State::ready : State::ahead;
        auto& button = *slot->get<passRewardBtn>();
        button.setUp(i, rubyCurve::rewardLevel(i), isPro_, state);
        if (state == State::ready) next = button.present;
    }
    const auto* hands = find<inputReminder>("inputReminder");
    if (!hands || !hands->lsaInput) return;
    engine().interface.selection.set(next ? next : freePassBtn.get());
    if (!next || isMoving_) return;
    if (auto* canvas = object().getInChildren<platform::Canvas>())
        canvas->layOut();  // the slots know their places then
    view().show(*next->get<platform::RectTransform>());
}

void battlePassManager::markUnclaimed() {
    const int reached = rubyCurve::reachedSlots(rubies());
    int sum = 0;
    for (const bool isPro : {false, true}) {
        int waiting = 0;
        for (int i = 0; i < reached; ++i)
            waiting += hasReward(isPro, i) && engine().store.getInt(claimedKey(isPro, i)) != 1;
        (isPro ? proNotyObj : freeNotyObj).count(waiting);
        sum += waiting;
    }
    passBadge.count(sum);
}

/// Rubies that the next gift of this track still takes; 0 when none is ahead.
int battlePassManager::missingRubies() const {
    int slot = rubyCurve::reachedSlots(rubies());
    while (slot < rubyCurve::slots && !hasReward(isPro_, slot)) ++slot;
    if (slot >= rubyCurve::slots) return 0;
    int missing = 1;
    while (rubyCurve::reachedSlots(rubies() + missing) <= slot) ++missing;
    return missing;
}

void battlePassManager::tellWhatComes() {
    passHolds.write(
        translatedNow(engine(), isPro_ ? "gifts with upgrade cards, free for everybody" : "gifts with coins"));
    const int missing = missingRubies();
    passNext.show(missing > 0);
    passNext.write(translatedNow(engine(), "rubies to the next gift:") + " " + std::to_string(missing));
}

// --- the bar of rubies

/// After opening it runs up to where the player stands, and the track with it.
void battlePassManager::onFrame() {
    if (!isMoving_ || !isOpen()) return;
    const float target = rubyCurve::setSliderTarget(rubies()), time = engine().clock.realFrameTime();
    units_ = std::min(target, units_ + time * std::max(2 * (target - units_), 100.0f));
    isMoving_ = units_ < target;
    placeBar();
    view().setOffset({units_ * unitWidth - view().rect().size().x / 2, 0});
}

void battlePassManager::placeBar() {
    auto& bar = *passFill->get<platform::RectTransform>();
    const float end = std::max(units_ * unitWidth, 1.0f);
    bar.setSize({end, bar.size().y});
    // The mark rides on the bar's end, but stays whole at both ends of the track.
    auto& mark = *passRubyMark->get<platform::RectTransform>();
    const float room = mark.size().x / 2 + 6, length = unitWidth * rubyCurve::levels * rubyCurve::levelUnits;
    mark.setAnchoredPosition({std::clamp(end, room, length - room) - end, mark.anchoredPosition().y});
    passRubies.write(std::to_string(isMoving_ ? rubyCurve::targetToRuby(static_cast<int>(units_)) : rubies()));
}

// --- rewards

void battlePassManager::openReward(int rewardLevel, bool isPro, int giftID) {
    auto* present = find<presentReveal>("presentReveal");
    if (!present || present->isThere()) return;
    Gift gift{.level = rewardLevel, .title = translatedNow(engine(), 359, "season pass")};
    if (isPro) {
        const auto cards = rubyCurve::cardsOf(rewardLevel);
        gift.prize = Prize{{cards.back().rarity, 0}, Prize::Kind::card};
        gift.name = cardNames(engine(), cards);
    } else {
        gift.coins = engine().random.range(10, 17) * (rewardLevel + 1) / 5 * 5 + 5;
    }
    gift.claim = [this, rewardLevel, isPro, giftID] {
        auto& store = engine().store;
        if (isPro)
            for (const auto& [rarity, amount] : rubyCurve::cardsOf(rewardLevel)) store.add(keys::cards(rarity), amount);
        giftID == ofRank ? store.add("mpRank", 1) : store.set(claimedKey(isPro, giftID), 1);
    };
    gift.after = [this, giftID] {
        if (giftID == ofRank) tellRank();
        if (!isOpen()) return;  // a match has begun meanwhile
        showTrack(isPro_);
        if (giftID == ofRank) checkIfNewRank();
    };
    present->bring(std::move(gift));
}

// --- ranks

void battlePassManager::tellRank() {
    if (auto* gui = find<gameGUI>("mainGui")) gui->setRankImg(engine().store.getInt("mpRank"));
    if (auto* lobby = onlinePart<networkManagerRooms>(scene())) lobby->rankChanged();
}

/// The rank is stored together with its present: whoever leaves before is shown both again.
void battlePassManager::checkIfNewRank() {
    const int next = engine().store.getInt("mpRank") + 1;
    if (next < rankCount && rubies() >= rubyCurve::rubiesOfRank(next)) run(showRankUpgrade(next));
}

Routine battlePassManager::showRankUpgrade(int rank) {
    constexpr int presentOfRank = 3;
    co_await realSeconds(1);
    if (!isOpen() || rankRewardPanel.isShown()) co_return;
    showRank(rankIconNew, rankTextNew, rank);
    rankRewardPanel.show(true);
    playSound(scene(), "rankUpgrade");
    co_await realSeconds(2.5f);
    rankRewardPanel.show(false);
    if (isOpen()) openReward(presentOfRank, true, ofRank);
}

void battlePassManager::showRank(const LayoutField& icon, const LayoutField& text, int rank) {
    icon->get<platform::SpriteImage>()->sprite = engine().interface.sprites.find("rank." + std::to_string(rank));
    if (const auto* texts = find<localStringsMP>("gameSettings")) text.write(rankName(*texts, rank));
    text.colour(networkManagerRooms::getRankColor(rank));
}

}  // namespace game
