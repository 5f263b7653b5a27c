#include <algorithm>

#include "online/matchScores.h"
#include "online/networkCarValues.h"
#include "online/networkMainData.h"
#include "police/policeLightsScript.h"
#include "run/gameManager.h"
#include "vehicles/healthManager.h"

/// A match begins for all at the same moment, whoever comes late, leaves or falls silent before it.
namespace game {

namespace {

constexpr double countDownTime = 5;  // s, for all to see it from its first number on

}  // namespace

void networkMainData::ready() {
    view_->callAll(&networkMainData::isReady);
}

/// Everybody counts, since anybody may become the master who has to know.
void networkMainData::isReady(const platform::RoomPlayer& from) {
    readyPlayers_.insert(from.number);
    startWhenReady();
}

/// Asked again, this game has had enough of a master who is not ready himself, or doesn't want to begin.
void networkMainData::allReady() {
    const auto* master = rooms().master();
    if (std::exchange(hasWaited_, true) && master && !rooms().isMaster())
        rooms().makeMaster(*rooms().nextAfter(*master));
    startWhenReady();
}

void networkMainData::startWhenReady() {
    if (!scene().isMatch || isAnnounced_ || !rooms().isMaster()) return;
    const auto isReady = [&](const platform::RoomPlayer* player) { return readyPlayers_.contains(player->number); };
    if (isReady(rooms().me()) && (hasWaited_ || std::ranges::all_of(rooms().players(), isReady)))
        view_->callAll(&networkMainData::startForAll, rooms().now() + countDownTime);
}

void networkMainData::startForAll(const platform::RoomPlayer&, double startsAt) {
    if (!scene().isMatch || std::exchange(isAnnounced_, true)) return;
    this->startsAt = std::clamp(startsAt, pickedAt_, rooms().now() + countDownTime);
    if (auto* run = find<gameManager>("gameManager")) run->allReady();
}

/// He says nothing while he builds his world, which is no reason to replace him.
bool networkMainData::isLoading(const platform::RoomPlayer& player) const {
    return scene().isMatch && !readyPlayers_.contains(player.number);
}

void networkMainData::startGame(double startsAt, int length) {
    isPlaying = true;
    get<matchScores>()->begin(startsAt, length);
    wreckSunken();
}

void networkMainData::endGame() {
    isPlaying = false;
    get<matchScores>()->end();
    cancelDelayed(&networkMainData::wreckSunken);
    for (auto* lights : scene().all<policeLightsScript>()) lights->fadeSound();
}

void networkMainData::masterChanged() {
    canCheckServerTime_ = false;
    hasLed_ = hasLed_ || (rooms().me() && master_ == rooms().me()->number);
    startWhenReady();
}

/// His objects still stand: the role that he held stays where he was.
void networkMainData::playerLeft(const platform::RoomPlayer& player) {
    if (!scene().isMatch) return;
    startWhenReady();
    const SceneObject* place = rooms().isMaster() ? whereIs(player.userID) : nullptr;
    if (place) layDown(player.userID, place->position());
    if (const int slot = slotOf(player.userID); slot >= 0) carList[slot] = nullptr;  // a helicopter outlasts its pilot
}

void networkMainData::resetValues() {
    cancelDelayed(&networkMainData::wreckSunken);
    get<matchScores>()->reset();
    isPlaying = hasWaited_ = isAnnounced_ = hasLed_ = false;
    readyPlayers_.clear();
    carList = characterList = {};
    deeds_ = {};
    toldHealth_ = {};
    currentViewID = onFoot;
    currentControllingObject = myCharacter = nullptr;
}

/// What has fallen below the world doesn't come back by itself.
void networkMainData::wreckSunken() {
    constexpr float lost = -10;  // units
    for (const networkCarValues* car : scene().all<networkCarValues>()) {
        auto* health = car->object().get<healthManager>();
        if (health && !health->destroyed && car->object().position().y < lost && platform::isMine(car->object()))
            health->enterWaterDesroy();
    }
    delay(&networkMainData::wreckSunken, 2);
}

}  // namespace game
