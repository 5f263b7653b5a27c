#include <algorithm>
#include <cmath>

#include "online/lobby.h"
#include "online/lobbyPreviews.h"
#include "online/networkMainData.h"
#include "platform/widgets/spriteImage.h"
#include "services/localStringsMP.h"
#include "services/sounds.h"
#include "services/translate.h"

/// The room counts down until the service closes it; then everybody sees who is wanted, and the match loads.
namespace game {

namespace {

constexpr char matchScene[] = "gameSceneRoyale";

float priorityOf(const platform::RoomPlayer& player) {
    constexpr platform::Within chance{0, 1};
    const auto found = player.properties.find("priorityWanted");
    const float* priority = found == player.properties.end() ? nullptr : std::get_if<float>(&found->second);
    return priority && chance.holds(*priority) ? *priority : 1;
}

}  // namespace

std::string networkManagerRooms::Lobby::waitingForPlayers() const {
    const auto* texts = owner->find<localStringsMP>("gameSettings");
    return texts ? texts->waitingForString : "waiting for players";
}

/// Whoever keeps the others waiting loses his place to the next, as soon as most of them have had enough.
void networkManagerRooms::awaitMaster() {
    constexpr double patience = 3;  // s
    const double now = rooms().now();
    double& since = lobby_->awaitedSince;
    if (since == 0) since = now;
    const auto* master = rooms().master();
    if (rooms().isMaster() || !master || now - since < patience) return;
    since = now;
    rooms().makeMaster(*rooms().nextAfter(*master));
}

void networkManagerRooms::masterChanged() {
    lobby_->awaitedSince = 0;
}

void networkManagerRooms::countDown() {
    if (stage_ != Stage::room) return;
    const platform::wire::RoomRules& rules = rooms().rules();
    if (!rules.isOpen) setupWantedAndStart(), awaitMaster();
    if (rules.closesAt == 0) return lobby_->waitingInfo.write(lobby_->waitingForPlayers());
    // For somebody who came from another host just now, the room's time may still leap.
    const double timeLeft = std::clamp(rules.closesAt - rooms().now(), 0.0, platform::wire::lastCall);
    const auto* texts = find<localStringsMP>("gameSettings");
    lobby_->waitingInfo.write((texts ? texts->gameStartingInString : "game starting in") + " " +
                              std::to_string(std::lround(timeLeft)) + " " + (texts ? texts->secondsString : "seconds"));
}

/// The player of that slot; none when he has left.
const platform::RoomPlayer* networkManagerRooms::playerAt(int slot) const {
    return playerIDs[slot].empty() ? nullptr : rooms().player(playerIDs[slot]);
}

/// The master draws lots: the lowest priorities are wanted, one for about every four players.
void networkManagerRooms::setupWantedAndStart() {
    if (!rooms().isMaster() || rooms().players().size() < 2) return;
    std::vector<int> order;
    for (int slot = slots; slot-- > 0;)  // of equals, the later one
        if (playerAt(slot)) order.push_back(slot);
    std::stable_sort(order.begin(), order.end(),
                     [&](int a, int b) { return priorityOf(*playerAt(a)) < priorityOf(*playerAt(b)); });
    order.resize((order.size() + 2) / 4);
    lobby_->match->pickWanted(order);
}

void networkManagerRooms::pickWanted(const std::vector<int>& wantedIDs) {
    publicWantedIDs = wantedIDs;
    show(Stage::starting);
    run(reveal());
}

/// Its last steps are the master's. Should he fall silent before them, whoever takes his place goes on.
Routine networkManagerRooms::reveal() {
    const auto isWanted = [this](int slot) {
        return std::find(publicWantedIDs.begin(), publicWantedIDs.end(), slot) != publicWantedIDs.end();
    };
    lobby_->waitingInfo.show(false);
    for (const int slot : std::vector<int>(publicWantedIDs)) {
        lobby_->showTile(slot, "card.wanted");
        if (SceneObject* badge = lobby_->part("wantedBadge", slot)) badge->setActive(true);
        playSound(scene(), "wantedSound");
        co_await seconds(0.5f);
    }
    for (int slot = 0; slot < slots; ++slot) {
        if (playerIDs[slot].empty() || isWanted(slot)) continue;
        lobby_->showTile(slot, "card.police");
        lobby_->previews->showAsPolice(slot, lobby_->playerValues[slot], copColor, copColorDark);
    }
    for (int siren = 0; siren < 9; ++siren) {
        if (siren) co_await seconds(engine().random.range(0.1f, 0.3f));
        playSound(scene(), "policeSiren");
    }

    // What the player himself has become.
    currentlyWanted = isWanted(myPosition);
    lobby_->room.show(false);
    for (const LayoutField* part : {&lobby_->selectedImage, &lobby_->selectedCard}) part->show(true);
    if (auto* card = lobby_->selectedImage->get<platform::SpriteImage>())
        card->sprite = engine().interface.sprites.find(currentlyWanted ? "card.wanted" : "card.police");
    lobby_->selectedWanted.show(currentlyWanted);
    lobby_->selectedLE.show(!currentlyWanted);
    lobby_->selectedName.write(shownName(engine(), lobby_->mine.name));
    lobby_->selectedName.colour(getRankColor(lobby_->mine.mpRank));
    Lobby::showRank(lobby_->selectedRank, lobby_->mine.mpRank);
    for (lobby_->previews->closeIn(myPosition); lobby_->previews->isClosingIn();) co_await nextFrame();

    playersAmount = static_cast<int>(rooms().players().size());
    co_await seconds(2);
    while (stage_ == Stage::starting) {
        if (rooms().isMaster()) lobby_->match->disableUIPanel();
        awaitMaster();
        co_await nextFrame();
    }
    co_await seconds(2);
    while (!rooms().isMaster() && !scene().isMatch) {
        awaitMaster();
        co_await nextFrame();
    }
    if (!scene().isMatch) rooms().loadScene(matchScene);
}

/// The next who is there and not wanted takes the place of one who has left.
void networkManagerRooms::replaceWanted(const std::string& leaverID) {
    for (int& wanted : publicWantedIDs) {
        if (wanted < 0 || wanted >= slots || playerIDs[wanted] != leaverID) continue;
        for (int slot = 0; slot < slots; ++slot)
            if (playerAt(slot) && std::count(publicWantedIDs.begin(), publicWantedIDs.end(), slot) == 0) {
                wanted = slot;
                break;
            }
        lobby_->match->correctWanted(publicWantedIDs);
    }
}

}  // namespace game
