#include <algorithm>

#include "online/networkMainData.h"
#include "online/networkManagerRooms.h"
#include "services/fadeSound.h"
#include "ui/gameGUI.h"

/// What the games of a room tell one another before the match, and who watches over the master.
namespace game {

namespace {

using platform::RoomPlayer;

constexpr float nextWord = 0.5f;   // s between two signs of the master's life
constexpr double longSilence = 3;  // s

/// Slots that can be: each once, and not more than start as wanted.
bool areSlots(const std::vector<int>& wantedIDs) {
    constexpr int slots = networkManagerRooms::slots;
    for (const int slot : wantedIDs)
        if (slot < 0 || slot >= slots || std::count(wantedIDs.begin(), wantedIDs.end(), slot) != 1) return false;
    return wantedIDs.size() <= (slots + 2) / 4;
}

}  // namespace

// --- the master

void networkMainData::checkMasterClientTimeOut() {
    platform::Rooms& rooms = engine().network.rooms;
    cancelDelayed(&networkMainData::checkMasterClientTimeOut);
    if (!rooms.isInRoom()) return;
    const RoomPlayer* master = rooms.master();
    if (!master || master->number != master_) {
        master_ = master ? master->number : 0;
        canCheckServerTime_ = false;
    }
    const RoomPlayer* next = master ? rooms.nextAfter(*master) : nullptr;
    if (rooms.isMaster() && next && next != master)
        view_->call(*next, &networkMainData::receiveMasterTime, rooms.now());
    if (canCheckServerTime_ && next == rooms.me() && !isLoading(*master) && rooms.now() - serverTime_ > longSilence) {
        engine().log.information("no ping received from masterclient for 3 seconds");
        rooms.makeMaster(*next);
    }
    delay(&networkMainData::checkMasterClientTimeOut, nextWord);
}

void networkMainData::receiveMasterTime(const RoomPlayer&, double masterTime) {
    serverTime_ = std::min(masterTime, engine().network.rooms.now());
    canCheckServerTime_ = true;
}

// --- the start

void networkMainData::sendTimeLeft(float timeLeft, const RoomPlayer& player) {
    view_->call(player, &networkMainData::setTimeLeft, timeLeft);
}
void networkMainData::setTimeLeft(const RoomPlayer&, float timeLeft) {
    get<networkManagerRooms>()->setTimeLeft(timeLeft);
}

void networkMainData::pickWanted(const std::vector<int>& wantedIDs) {
    view_->callAll(&networkMainData::pickWantedLocal, wantedIDs);
}
void networkMainData::pickWantedLocal(const RoomPlayer&, std::vector<int> wantedIDs) {
    if (!areSlots(wantedIDs)) return;
    pickedAt_ = engine().network.rooms.now();
    get<networkManagerRooms>()->pickWanted(wantedIDs);
}

void networkMainData::correctWanted(const std::vector<int>& wantedIDs) {
    view_->callAll(&networkMainData::correctWantedIDs, wantedIDs);
}
void networkMainData::correctWantedIDs(const RoomPlayer&, std::vector<int> wantedIDs) {
    auto& wanted = get<networkManagerRooms>()->publicWantedIDs;
    if (areSlots(wantedIDs) && wantedIDs.size() == wanted.size()) wanted = wantedIDs;
}

void networkMainData::disableUIPanel() {
    view_->callAll(&networkMainData::disableUI);
}
void networkMainData::disableUI(const RoomPlayer&) {
    auto* lobby = get<networkManagerRooms>();
    if (!lobby->isStarting()) return;  // he may say it twice
    lobby->show(networkManagerRooms::Stage::match);
    if (auto* gui = find<gameGUI>("mainGui")) return gui->startMPRoutine();
    engine().clock.clearScales();
    lobby->coverScreen();
    run(fadeSound(engine()));
}

}  // namespace game
