/*
 * Turns the player's stored choice of vehicle and character into the value he brings to the room,
 * and mirrors the room's list of players in the tiles of the board. setPlayerVariables fills
 * lobby_->mine and introduces it; setupAll lays out the tiles for the size of the room, and
 * setupPlayers puts the players into them. playerIDs, playerRanks and lobby_->playerValues share
 * one index, the slot, so clearSlot and setupPlayers change them together.
 */
#include <algorithm>

#include "core/ownedEntries.h"
#include "online/lobby.h"
#include "online/lobbyPreviews.h"
#include "people/characterTable.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/spriteImage.h"
#include "platform/widgets/text.h"
#include "vehicles/vehicleTable.h"

/// What each player shows of himself, and the board of the room with all of them.
namespace game {

namespace {

constexpr int columns = 4;
constexpr float columnWidth = 174.6f, rowHeight = 127;  // units of the canvas
constexpr float firstRow = 190;                         // above the middle, in a room of four rows

// A missing object, or one without a text widget, is passed over, so callers can hand in a part of
// the layout unchecked.
void write(SceneObject* object, std::string_view text, const vec4& colour = vec4(1)) {
    auto* label = object ? object->get<platform::Text>() : nullptr;
    if (!label) return;
    label->text = text;
    label->colour = colour;
}

}  // namespace

vec4 networkManagerRooms::getRankColor(int mpRank) {
    static constexpr vec4 rankColor[] = {{0.93f, 0.6f, 0.38f, 1},   // bronze
                                         {0.82f, 0.87f, 0.98f, 1},  // silver
                                         {1, 0.8f, 0.2f, 1},        // gold
                                         {0.4f, 0.93f, 0.82f, 1},   // platinum
                                         {0.55f, 0.78f, 1, 1}};     // diamond
    // Three ranks share a colour: 0 to 2 are bronze, 7 / 3 = 2 is gold, and 12 / 3 = 4 is diamond.
    // The clamp keeps a rank outside that range within the table.
    return rankColor[std::clamp(mpRank / 3, 0, 4)];
}

void networkManagerRooms::Lobby::showRank(SceneObject* icon, int mpRank) {
    auto* image = icon ? icon->get<platform::SpriteImage>() : nullptr;
    if (!image) return;
    // A negative rank stands for an empty slot: the icon turns transparent and keeps its last
    // sprite.
    image->colour.a = mpRank < 0 ? 0 : 1;
    if (mpRank >= 0) image->sprite = icon->engine().interface.sprites.find("rank." + std::to_string(mpRank));
}

void networkManagerRooms::Lobby::showTile(int slot, std::string_view sprite, float opacity) const {
    SceneObject* tile = part("mainImage", slot);
    auto* image = tile ? tile->get<platform::SpriteImage>() : nullptr;
    if (!image) return;
    image->sprite = owner->engine().interface.sprites.find(sprite);
    image->colour.a = opacity;
}

const playerValue& networkManagerRooms::myValue() const {
    return lobby_->mine;
}

const playerValue* networkManagerRooms::playerWith(std::string_view userID) const {
    const auto place = std::find(playerIDs.begin(), playerIDs.end(), userID);
    // The place found in playerIDs is also the index into playerValues. An empty userID is refused
    // because cleared slots hold empty texts, and the search would find one of those.
    return userID.empty() || place == playerIDs.end() ? nullptr : &lobby_->playerValues[place - playerIDs.begin()];
}

// --- the player himself

void networkManagerRooms::setPlayerVariables() {
    const platform::Store& store = engine().store;
    const auto& vehicles = engine().tables.get<VehicleTable>();
    const auto& characters = engine().tables.get<CharacterTable>();

    CollectionPick vehicle{store.getInt(keys::selectedRarity), store.getInt(keys::selectedNumber)};
    // The dice are a stored number that stands for a random pick, so they are resolved before
    // has() judges the entry. What the table still doesn't know falls back to the default pick.
    if (vehicle.number == keys::dice) vehicle = pickByDice(engine(), vehicleEntries, vehicles.counts());
    if (!vehicles.has(vehicle.rarity, vehicle.number)) vehicle = {};

    CollectionPick character{store.getInt(keys::selectedRarityPerson), store.getInt(keys::selectedNumberPerson)};
    const bool isChosen = characters.has(character.rarity, character.number);
    // The skin is looked up for the stored pick, before the dice are resolved below. A character
    // that fails the check here and is drawn afterwards therefore comes with skin 0.
    const int skin = isChosen ? store.getInt(keys::robberSkin(character.rarity, character.number)) : 0;
    if (character.number == keys::dice) character = pickByDice(engine(), characterEntries, characters.counts());
    if (!characters.has(character.rarity, character.number)) character = {};

    const int upgrade = store.getInt(keys::vehicleLevel(vehicle.rarity, vehicle.number));
    // The store keeps paint one higher than colorID, so a stored 0 becomes -1, which is unpainted,
    // and 5 becomes 4. An upgrade outside 1 to 3 counts as 0.
    lobby_->mine = {.rarity = vehicle.rarity,
                    .number = vehicle.number,
                    .rarityChar = character.rarity,
                    .numberChar = character.number,
                    .charSkinID = skin,
                    .upgradeNumber = upgrade >= 1 && upgrade <= 3 ? upgrade : 0,
                    .colorID = store.getInt(keys::paint(vehicle.rarity, vehicle.number)) - 1,
                    .mpRank = std::clamp(store.getInt("mpRank"), 0, rankCount - 1),
                    .name = store.getText("guestName")};
    lobby_->introduce();
}

// The random fraction is sent as priorityWanted, the lot by which the master later picks the
// wanted, lowest first. Each introduction draws a new one.
void networkManagerRooms::Lobby::introduce() const {
    owner->rooms().introduce(mine.name, propertiesOf(mine, owner->engine().random.fraction()));
}

// --- the board

/// As many tiles as the room has places, in the middle of the board.
void networkManagerRooms::setupAll() {
    const int places = std::clamp(rooms().rules().size, 1, slots);
    // Rounds up to whole rows: 6 places give (6 + 3) / 4 = 2 rows. What the full board has beyond
    // that is missing.
    const int rows = (places + columns - 1) / columns;
    const int missing = slots / columns - rows;
    lobby_->previews->arrange(missing);
    for (int slot = 0; slot < slots; ++slot) {
        SceneObject* tile = lobby_->part("mainImage", slot);
        if (!tile) continue;
        tile->setActive(slot < places);
        // The four columns lie at -1.5, -0.5, 0.5 and 1.5 widths, so x runs from -261.9 to 261.9
        // around the middle. Each missing row lowers the first one by half a row, which keeps the
        // rest centred: with two missing, the rows start at 190 - 127 = 63 and go on at -64.
        const float x = (static_cast<float>(slot % columns) - 1.5f) * columnWidth;
        const float y =
            firstRow - rowHeight / 2 * static_cast<float>(missing) - rowHeight * static_cast<float>(slot / columns);
        tile->get<platform::RectTransform>()->setAnchoredPosition({x, y});
    }
    if (SceneObject* board = lobby_->bgRoomLobby)
        board->get<platform::RectTransform>()->setSize({710, 127.5f * static_cast<float>(rows)});
}

void networkManagerRooms::clearSlot(int slot) {
    playerIDs[slot].clear();
    playerRanks[slot] = 0;
    lobby_->playerValues[slot] = {};
    if (lobby_->previews) lobby_->previews->clearSlot(slot);
    write(lobby_->part("itemName", slot), "");
    Lobby::showRank(lobby_->part("itemRank", slot), -1);
    lobby_->showTile(slot, "card", 0.35f);
    if (SceneObject* badge = lobby_->part("wantedBadge", slot)) badge->setActive(false);
}

/// Players sit in the order of their coming, which is the same in every game. Once the room is closed they keep their
/// places, also beside those who leave.
void networkManagerRooms::setupPlayers() {
    if (!rooms().isInRoom() || !rooms().rules().isOpen) return;
    const auto& players = rooms().players();
    const int count = std::min(static_cast<int>(players.size()), slots);
    for (int slot = 0; slot < slots; ++slot) {
        if (slot >= count) {
            // Only a slot that still holds somebody is cleared, so empty tiles aren't reset at
            // each call.
            if (!playerIDs[slot].empty()) clearSlot(slot);
            continue;
        }
        const platform::RoomPlayer& player = *players[slot];
        const playerValue value = valueOf(player);
        // Set before the check for changes, so that it is right even when the tile itself needs no
        // update.
        if (&player == rooms().me()) myPosition = slot;
        // Whoever is unchanged keeps his tile and preview. A new value, or another player moving
        // into the slot after somebody left, first clears it and then fills it anew.
        if (playerIDs[slot] == player.userID && lobby_->playerValues[slot] == value) continue;
        clearSlot(slot);
        playerIDs[slot] = player.userID;
        playerRanks[slot] = value.mpRank;
        lobby_->playerValues[slot] = value;
        lobby_->previews->setupPlayer(slot, value);
        write(lobby_->part("itemName", slot), shownName(engine(), value.name), getRankColor(value.mpRank));
        Lobby::showRank(lobby_->part("itemRank", slot), value.mpRank);
        lobby_->showTile(slot, &player == rooms().me() ? "card.mine" : "card");
    }
}

}  // namespace game
