#include "online/lobbyPreviews.h"

#include <algorithm>

#include "avatar/dressedCharacter.h"
#include "core/keys.h"
#include "online/playerValue.h"
#include "platform/widgets/canvas.h"
#include "vehicles/dressedVehicle.h"
#include "vehicles/vehicleTable.h"
#include "vehicles/vehicleValues.h"

namespace game {

namespace {

constexpr float tileUnits = 63.5f;   // of the canvas to one of the world: then models stand in their tiles
constexpr float figureScale = 0.5f;  // people are drawn twice as large as the lobby reckons

/// Some vehicles are too long for their place.
void scale(SceneObject& vehicle, const playerValue& player, float wanted, float shortened, float raised) {
    if (player.rarity == keys::legendary && player.number == 7) {
        vehicle.setPosition(vehicle.position() + vec3(0, raised, 0));
        vehicle.setLocalScale(vec3(wanted * shortened));
    } else {
        vehicle.setLocalScale(vec3(wanted));
    }
    if (const auto* values = vehicle.get<vehicleValues>(); values && values->mpMenuScale < 1)
        vehicle.setLocalScale(vec3(wanted * values->mpMenuScale));
}

void dressAsPolice(SceneObject& vehicle, SceneObject& character, const playerValue& player, Colour paint,
                   Colour darkPaint) {
    paintModel(vehicle, {tint(paint, false), tint(darkPaint, false), nullptr});
    putOn(character, {player.rarityChar, player.numberChar, player.charSkinID, true});
}

void clear(SceneObject* spot) {
    if (!spot) return;
    const auto children = spot->children();
    for (SceneObject* child : children) child->destroy();
}

}  // namespace

void lobbyPreviews::arrange(int missingRows) {
    constexpr int columns = 4;
    for (int slot = 0; slot < static_cast<int>(itemPos.size()); ++slot) {
        const auto column = static_cast<float>(slot % columns), row = static_cast<float>(slot / columns);
        if (itemPos[slot])
            itemPos[slot]->setLocalPosition(
                {2.75f * column - 4.35f, 2.75f - 2 * row - static_cast<float>(missingRows), 5});
    }
}

/// The camera shows as much as the canvas, whatever the screen's shape.
void lobbyPreviews::onFrame() {
    const auto* canvas = screen ? screen->get<platform::Canvas>() : nullptr;
    if (canvas && mpCam) mpCam->size = canvas->size().y / 2 / tileUnits;
}

SceneObject* lobbyPreviews::makeVehicle(const playerValue& player, bool isDressed) {
    if (!isDressed) return game::makeVehicle(scene(), player.rarity, player.number);
    return game::makeVehicle(scene(), {player.rarity, player.number, player.upgradeNumber, player.colorID});
}

void lobbyPreviews::setupPlayer(int slot, const playerValue& player) {
    SceneObject* spot = itemPos[slot];
    if (!spot) return;
    const quat turn = platform::yawRotation(-90);
    if (SceneObject* vehicle = makeVehicle(player, player.rarity != keys::mystery)) {
        vehicle->setPose(spot->position(), turn);
        scale(*vehicle, player, 0.5f, 0.55f, 0.1f);
        vehicle->setParent(spot);
    }
    const Dress dress{player.rarityChar, player.numberChar, player.charSkinID};
    if (SceneObject* character = makeCharacter(scene(), dress)) {
        character->setPose(spot->position() + vec3(0.2f, 0, -1), turn);
        character->setLocalScale(vec3(1.1f * figureScale));
        character->setParent(spot);
    }
}

void lobbyPreviews::place(const Spot& spot, const playerValue& player) {
    clear(spot.vehicle);
    clear(spot.character);
    if (!spot.vehicle || !spot.character) return;
    if (SceneObject* vehicle = makeVehicle(player, true)) {
        vehicle->setPose(spot.vehicle->position(), spot.vehicle->rotation());
        scale(*vehicle, player, spot.vehicleScale, 0.7f, 0.2f * spot.vehicleScale);
        vehicle->setParent(spot.vehicle);
    }
    const Dress dress{player.rarityChar, player.numberChar, player.charSkinID};
    if (SceneObject* character = makeCharacter(scene(), dress)) {
        character->setPose(spot.character->position(), spot.character->rotation());
        character->setLocalScale(vec3(spot.characterScale * figureScale));
        character->setParent(spot.character);
    }
}

void lobbyPreviews::enableSingleCam(const playerValue& player, bool gameOver) {
    place(gameOver ? first : single, player);
}

void lobbyPreviews::setupMember(const playerValue& player, int location, bool gameOver) {
    if (location == 1) place(gameOver ? second : member1, player);
    if (location == 2) place(gameOver ? third : member2, player);
}

void lobbyPreviews::showAsPolice(int slot, const playerValue& player, Colour paint, Colour darkPaint) {
    if (SceneObject* spot = itemPos[slot]; spot && spot->children().size() > 1)
        dressAsPolice(*spot->children()[0], *spot->children()[1], player, paint, darkPaint);
}

void lobbyPreviews::showAloneAsPolice(const playerValue& player, Colour paint, Colour darkPaint) {
    if (single.vehicle && !single.vehicle->children().empty() && !single.character->children().empty())
        dressAsPolice(*single.vehicle->children().back(), *single.character->children().back(), player, paint,
                      darkPaint);
}

void lobbyPreviews::clearSlot(int slot) {
    clear(itemPos[slot]);
}

void lobbyPreviews::clearAll() {
    for (SceneObject* spot : itemPos) clear(spot);
    for (const Spot* spot : {&single, &member1, &member2, &first, &second, &third})
        clear(spot->vehicle), clear(spot->character);
}

}  // namespace game
