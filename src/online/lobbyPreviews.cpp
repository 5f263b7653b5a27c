/*
 * Stands vehicles and their drivers at spots of the scene and steers the camera that films them.
 * Models become children of their spot, so a spot is emptied by destroying its children. A tile
 * holds both models under one spot, while the party and the podium have a spot for each. closeIn
 * sets a flag, arrange and clearAll take it back, and onFrame chooses the camera's size by it.
 */
#include "online/lobbyPreviews.h"

#include "avatar/dressedCharacter.h"
#include "core/keys.h"
#include "online/playerValue.h"
#include "platform/widgets/canvas.h"
#include "ui/presentReveal.h"
#include "vehicles/dressedVehicle.h"
#include "vehicles/vehicleTable.h"
#include "vehicles/vehicleValues.h"

namespace game {

namespace {

constexpr float tileUnits = 63.5f;   // of the canvas to one of the world: then models stand in their tiles
constexpr float figureScale = 0.5f;  // people are drawn twice as large as the lobby reckons

/// Where one model stands, and how large it is.
struct Place {
    SceneObject& spot;
    vec3 position;
    quat rotation;
    float scale;
};

void put(SceneObject& model, const Place& place) {
    model.setPose(place.position, place.rotation);
    model.setLocalScale(vec3(place.scale));
    model.setParent(&place.spot);
}

/// Some vehicles are longer than their place: they stand there smaller. The longest keeps `longestKeeps` of its size.
void putVehicle(SceneObject* vehicle, const playerValue& player, Place place, float longestKeeps) {
    if (!vehicle) return;
    const bool isLongest = player.rarity == keys::legendary && player.number == 7;  // a bus
    // Reckoned before the scale shrinks: on a tile, at 0.5, the lift is 0.1.
    if (isLongest) place.position.y += 0.2f * place.scale;
    const auto* values = vehicle->get<vehicleValues>();
    // The vehicle's own value counts only below 1 and then goes before `longestKeeps`. Without
    // one, the longest stands on a tile at 0.5 * 0.55 = 0.275.
    place.scale *= values && values->mpMenuScale < 1 ? values->mpMenuScale : isLongest ? longestKeeps : 1;
    put(*vehicle, place);
}

void putDriver(const playerValue& player, Place place) {
    place.scale *= figureScale;
    const Dress dress{player.rarityChar, player.numberChar, player.charSkinID};
    if (SceneObject* driver = makeCharacter(place.spot.scene(), dress)) put(*driver, place);
}

VehicleDress dressOf(const playerValue& player) {
    return {player.rarity, player.number, player.upgradeNumber, player.colorID};
}

void dressAsPolice(SceneObject& vehicle, SceneObject& character, const playerValue& player, Colour paint,
                   Colour darkPaint) {
    showPoliceLights(vehicle, vehicle.engine().resources.load("royale/policeLights"), true);
    setMysteryCopTexture(vehicle, true);
    paintModel(vehicle, {tint(paint, false), tint(darkPaint, false)});
    putOn(character, {player.rarityChar, player.numberChar, player.charSkinID, true});
}

void clear(SceneObject* spot) {
    if (!spot) return;
    // Taken by value, lest destroying a child change the list that the loop walks.
    const auto children = spot->children();
    for (SceneObject* child : children) child->destroy();
}

}  // namespace

void lobbyPreviews::arrange(int missingRows) {
    constexpr int columns = 4;
    isClose_ = false;
    for (int slot = 0; slot < static_cast<int>(itemPos.size()); ++slot) {
        // Slots run row by row: slot 5 is column 1, row 1, so it stands at x -1.6 and y 0.75, or y
        // -0.25 if one row is missing.
        const auto column = static_cast<float>(slot % columns), row = static_cast<float>(slot / columns);
        if (itemPos[slot])
            itemPos[slot]->setLocalPosition(
                {2.75f * column - 4.35f, 2.75f - 2 * row - static_cast<float>(missingRows), 5});
    }
}

/// The camera shows as much as the canvas, whatever the screen's shape.
void lobbyPreviews::onFrame() {
    const auto* canvas = screen ? screen->get<platform::Canvas>() : nullptr;
    if (!canvas || !mpCam) return;
    const auto* present = find<presentReveal>("presentReveal");
    mpCam->switchOn(!present || !present->isThere());  // the cars would shine through its backdrop
    constexpr float closingIn = 4;                     // units/s
    // On a canvas 900 high the whole board needs a size of 450 / 63.5, about 7.1, and the close
    // view 1.5, so closing in takes about 1.4 s. Once the flag is gone, the full size is back in
    // the next frame.
    mpCam->size = isClose_ ? std::max(mpCam->size - closingIn * engine().clock.frameTime(), closest())
                           : canvas->size().y / 2 / tileUnits;
    const auto* lobby =
        playerPlace && playerPlace->isActive() ? playerPlace->getInParents<platform::Canvas>() : nullptr;
    const float above = lobby ? lobby->object().toLocal(playerPlace->position()).y : 0;
    vec3 place = mpCam->object().localPosition();
    // The camera moves against the offset, which lets the models appear at the party's place: 127
    // units above the canvas's origin put it at -2. Without an active place it returns to 0.
    place.y = -above / tileUnits;
    mpCam->object().setLocalPosition(place);
}

// Unlike `place`, this empties nothing: a filled slot needs clearSlot first, or a second pair
// would stand in the first.
void lobbyPreviews::setupPlayer(int slot, const playerValue& player) {
    SceneObject* spot = itemPos[slot];
    if (!spot) return;
    const vec3 at = spot->position();
    const quat turn = platform::yawRotation(-90);
    const bool isMystery = player.rarity == keys::mystery;  // shows as it is drawn
    // A mystery vehicle is made from rarity and number alone, without the player's upgrade and
    // colour.
    SceneObject* vehicle =
        isMystery ? makeVehicle(scene(), player.rarity, player.number) : makeVehicle(scene(), dressOf(player));
    putVehicle(vehicle, player, {*spot, at, turn, 0.5f}, 0.55f);
    putDriver(player, {*spot, at + vec3(0.2f, 0, -1), turn, 1.1f});
}

void lobbyPreviews::place(const Spot& spot, const playerValue& player) {
    // Emptied before the check, so old models go even if one of the two spots is missing and
    // nothing new comes.
    clear(spot.vehicle);
    clear(spot.character);
    if (!spot.vehicle || !spot.character) return;
    putVehicle(makeVehicle(scene(), dressOf(player)), player,
               {*spot.vehicle, spot.vehicle->position(), spot.vehicle->rotation(), spot.vehicleScale}, 0.7f);
    putDriver(player, {*spot.character, spot.character->position(), spot.character->rotation(), spot.characterScale});
}

void lobbyPreviews::enableSingleCam(const playerValue& player, bool gameOver) {
    place(gameOver ? first : single, player);
}

// Locations other than 1 and 2 change nothing; the player or leader himself goes through
// enableSingleCam.
void lobbyPreviews::setupMember(const playerValue& player, int location, bool gameOver) {
    if (location == 1) place(gameOver ? second : member1, player);
    if (location == 2) place(gameOver ? third : member2, player);
}

void lobbyPreviews::showAsPolice(int slot, const playerValue& player, Colour paint, Colour darkPaint) {
    // Counts on the order in which setupPlayer adds them, the vehicle before the driver. With
    // fewer than two children nobody is dressed.
    if (SceneObject* spot = itemPos[slot]; spot && spot->children().size() > 1)
        dressAsPolice(*spot->children()[0], *spot->children()[1], player, paint, darkPaint);
}

void lobbyPreviews::closeIn(int slot) {
    for (int other = 0; other < static_cast<int>(itemPos.size()); ++other)
        if (other != slot) clearSlot(other);
    // The tile moves to the middle at once, and only the camera takes its time. It is arrange that
    // puts the tile back on the board; clearAll merely ends the close view.
    if (itemPos[slot]) itemPos[slot]->setLocalPosition({0, -0.3f, 5});
    isClose_ = true;
}

/// So near that his car fills the card, whatever the screen's shape.
float lobbyPreviews::closest() const {
    constexpr float cardUnits = 300;  // of the canvas to one of the world
    const auto* canvas = screen ? screen->get<platform::Canvas>() : nullptr;
    return canvas ? canvas->size().y / 2 / cardUnits : 1;
}

bool lobbyPreviews::isClosingIn() const {
    // This does come to an end: onFrame stops at exactly closest(), not just near it.
    return isClose_ && mpCam && mpCam->size > closest();
}

void lobbyPreviews::clearSlot(int slot) {
    clear(itemPos[slot]);
}

void lobbyPreviews::clearAll() {
    isClose_ = false;
    for (SceneObject* spot : itemPos) clear(spot);
    for (const Spot* spot : {&single, &member1, &member2, &first, &second, &third})
        clear(spot->vehicle), clear(spot->character);
}

}  // namespace game
