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

/// Lots as a master draws them: slots of players, each once, one for about every four.
bool areLots(const std::vector<int>& wantedIDs, const networkManagerRooms& lobby) {
    const auto isTaken = [&](int slot) {
        return slot >= 0 && slot < networkManagerRooms::slots && !lobby.playerIDs[slot].empty();
    };
    for (const int slot : wantedIDs)
        if (!isTaken(slot) || std::ranges::count(wantedIDs, slot) != 1) return false;
    const auto players = static_cast<size_t>(std::ranges::count_if(lobby.playerIDs, &std::string::size));
    return !wantedIDs.empty() && wantedIDs.size() <= (players + 2) / 4;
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

void networkMainData::pickWanted(const std::vector<int>& wantedIDs) {
    view_->callAll(&networkMainData::pickWantedLocal, wantedIDs);
}
/// Nobody follows a master who begins while others can still come.
void networkMainData::pickWantedLocal(const RoomPlayer&, std::vector<int> wantedIDs) {
    auto* lobby = get<networkManagerRooms>();
    if (!lobby->isWaiting() || rooms().rules().isOpen || !areLots(wantedIDs, *lobby)) return;
    pickedAt_ = rooms().now();
    lobby->pickWanted(wantedIDs);
}

void networkMainData::correctWanted(const std::vector<int>& wantedIDs) {
    view_->callAll(&networkMainData::correctWantedIDs, wantedIDs);
}
void networkMainData::correctWantedIDs(const RoomPlayer&, std::vector<int> wantedIDs) {
    auto* lobby = get<networkManagerRooms>();
    if (scene().isMatch || !areLots(wantedIDs, *lobby)) return;
    if (wantedIDs.size() == lobby->publicWantedIDs.size()) lobby->publicWantedIDs = wantedIDs;
}

void networkMainData::disableUIPanel() {
    view_->callAll(&networkMainData::disableUI);
}
void networkMainData::disableUI(const RoomPlayer&) {
    auto* lobby = get<networkManagerRooms>();
    if (!lobby->isStarting()) return;  // he may say it twice
    rooms().expectsScene = true;
    lobby->show(networkManagerRooms::Stage::match);
    if (auto* gui = find<gameGUI>("mainGui")) return gui->startMPRoutine();
    engine().clock.clearScales();
    lobby->coverScreen();
    run(fadeSound(engine()));
}

}  // namespace game
