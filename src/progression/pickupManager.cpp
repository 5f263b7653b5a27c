/*
 * Manages two item slots, each a kind and a level at the same index of two arrays. A picked-up
 * item goes through addItem() into a slot, then changed() announces it and applies the upgrades
 * for both the person and the vehicle. Those are worked out anew from the slots each time, so
 * applying them again does not pile them up in the values stored here. Kinds index several tables,
 * so an empty slot, marked by none, has to be sorted out before each lookup.
 */
#include "progression/pickupManager.h"

#include <algorithm>

#include "avatar/characterAddOnManager.h"
#include "avatar/characterInput.h"
#include "avatar/setupPerson.h"
#include "core/deeds.h"
#include "people/characterTable.h"
#include "platform/animation/animator.h"
#include "platform/widgets/spriteImage.h"
#include "run/gameManager.h"
#include "services/translate.h"
#include "weapons/carWeaponManager.h"

/// The two slots, and what the things in them do.
namespace game {

namespace {

constexpr int best = 3;                                 // level
// Each is the start of a block, with the kind added: the jetpack, kind 6, reads 326 when new and
// 336 when improved. Ten kinds fit before the blocks would meet.
constexpr int newItemText = 320, betterItemText = 330;  // in the string table, by kind

struct Kind {
    std::string_view icon;
    std::string_view first, better;  // what it does, in English
    bool isForVehicles;              // or works on foot
};
// The order must be that of the Item enum, since the kind is the index.
constexpr Kind kinds[pickupManager::itemKinds] = {
    {"icon.item.heart", "extra heart", "another heart", false},
    {"icon.item.armour", "armour", "stronger armour", true},
    {"icon.item.engine", "more engine power", "even more engine power", true},
    {"icon.item.speed", "run faster", "run even faster", false},
    {"icon.item.gloves", "boxing gloves", "harder punches", false},
    {"icon.item.bullBar", "bull bar", "stronger bull bar", true},
    {"icon.item.jetpack", "jetpack", "faster jetpack", false},
    {"icon.item.rocket", "rocket turret", "rockets reload faster", true},
};

void setSprite(const LayoutField& field, std::string_view icon) {
    auto* image = field ? field->get<platform::SpriteImage>() : nullptr;
    if (image) image->sprite = image->engine().interface.sprites.find(icon);
}

void setRing(const LayoutField& field, float closed, const vec4& colour) {
    auto* ring = field ? field->get<platform::SpriteImage>() : nullptr;
    if (!ring) return;
    ring->fillAmount = closed;
    ring->colour = colour;
}

}  // namespace

void pickupManager::onStart() {
    run_ = find<gameManager>("gameManager");
    const auto* player = run_ && run_->playerCharacter ? run_->playerCharacter->get<setupPerson>() : nullptr;
    if (player && player->stats().can(knacks::isMailed)) {
        // The usual 50 s, give or take 10, become 25, give or take 5.
        avarageCarePackageTime /= 2;
        deviationTimeCarePackage /= 2;
    }
    setSprites();
}

int pickupManager::heldCount(int kind) const {
    return static_cast<int>(std::ranges::count(chosenItem, kind));
}

/// The levels + 1 of all slots with this kind, together.
int pickupManager::strengthOf(int kind) const {
    int sum = 0;
    for (size_t slot = 0; slot < chosenItem.size(); ++slot)
        if (chosenItem[slot] == kind) sum += itemLevel[slot] + 1;
    // The + 1 makes a fresh item count: level 0 gives 1, and two slots of one kind at level 3 give
    // 8.
    return sum;
}

/// Better what is held already, or into an empty slot. What finds no place is used up.
void pickupManager::addItem(int itemID) {
    // The extra heart is granted before a slot is looked for, so it counts even when both are
    // taken.
    if (itemID == heart && run_) run_->addHearth();
    disableArrow();
    for (size_t slot = 0; slot < chosenItem.size(); ++slot) {
        // An item at the top level no longer counts as held, so one more of its kind moves on to
        // the other slot if that is empty.
        const bool isHeld = chosenItem[slot] == itemID && itemLevel[slot] < best;
        if (!isHeld && chosenItem[slot] != none) continue;
        // Asked before the slot is filled, or the new item would count itself and never be the
        // first.
        const bool isFirst = heldCount(itemID) == 0;
        if (isHeld)
            ++itemLevel[slot];
        else
            chosenItem[slot] = itemID;
        return changed(slot, isFirst);
    }
}

// The slot must be filled by now, as its kind is used as an index right away.
void pickupManager::changed(size_t slot, bool isFirst) {
    const int kind = chosenItem[slot];
    setSprite(slots_[slot].arriving, kinds[kind].icon);
    slots_[slot].arriving.trigger(slot == 0 ? "item1trigger" : "item2trigger");
    delay(&pickupManager::setSprites, 1);  // when the icon has arrived
    applyCharacterUpgrades();
    applyVehicleUpgrades();
    tellNews(scene(),
             translatedNow(engine(), (isFirst ? newItemText : betterItemText) + kind,
                           isFirst ? kinds[kind].first : kinds[kind].better),
             false);
}

void pickupManager::setSprites() {
    for (size_t slot = 0; slot < chosenItem.size(); ++slot) {
        const int kind = chosenItem[slot];
        const bool isEmpty = kind == none;
        setSprite(slots_[slot].icon, isEmpty ? "icon.item.none" : kinds[kind].icon);
        // A quarter for each step: level 0 closes 0.25 of the ring, level 3 all of it. Kinds share
        // colours in pairs, so 6 and 7 both take the last.
        setRing(slots_[slot].ring, isEmpty ? 0 : 0.25f * static_cast<float>(itemLevel[slot] + 1),
                isEmpty ? vec4(1) : rarity[kind / 2]);
    }
}

void pickupManager::checkActiveItems() {
    const bool isInVehicle = run_ && run_->isInVehicle() && run_->carPlayer;
    for (size_t slot = 0; slot < chosenItem.size(); ++slot) {
        const int kind = chosenItem[slot];
        // The test for none comes first because 100 is no index into the table. An item works when
        // its place, vehicle or foot, is where the player is.
        const bool works = kind != none && kinds[kind].isForVehicles == isInVehicle;
        const LayoutField& frame = slots_[slot].frame;
        auto* moves = frame ? frame->get<platform::Animator>() : nullptr;
        if (!moves) continue;
        moves->resetTrigger(works ? "return1" : "animate1");  // the last word counts
        moves->setTrigger(works ? "animate1" : "return1");
    }
}

void pickupManager::resetItems() {
    // Clears the slots only; what was already applied to the person, the vehicle or the equipment
    // is not touched here.
    chosenItem.fill(none);
    itemLevel.fill(0);
    setSprites();
}

// --- what they do

void pickupManager::applyCharacterUpgrades() {
    SceneObject* person = run_ ? run_->playerCharacter.get() : nullptr;
    auto* character = person ? person->get<characterInput>() : nullptr;
    auto* addOns = find<characterAddOnManager>("equipment");
    if (!character) return;
    // Added to the base speed, not to the current one, so a second call does not make him faster
    // still. One new item gives + 1.
    if (heldCount(speed)) character->maxSpeed = character->characterBaseSpeed + static_cast<float>(strengthOf(speed));
    if (heldCount(boxing) && addOns) {
        addOns->boxingForce = static_cast<float>(strengthOf(boxing));
        // The force is set at once, the gloves are fitted half a second later; InvokedBoxing()
        // therefore looks everything up again, as it may have changed by then.
        delay(&pickupManager::InvokedBoxing, 0.5f);
    }
    if (!heldCount(jetpack)) return;
    character->jetPackSpeed = 6 + static_cast<float>(strengthOf(jetpack));
    // The speed above is stored even while the person is switched off; only the fitting needs him
    // active.
    if (!person->isActive() || !addOns) return;
    addOns->setupAddOnJetPack(person);
}

void pickupManager::InvokedBoxing() {
    auto* addOns = find<characterAddOnManager>("equipment");
    if (addOns && run_ && run_->playerCharacter) addOns->setupAddOnBoxing(run_->playerCharacter);
}

void pickupManager::applyVehicleUpgrades() {
    // Null on foot: the values below are still worked out and kept, but nothing is fitted to a
    // vehicle.
    SceneObject* vehicle = run_ && run_->isInVehicle() ? run_->carPlayer.get() : nullptr;
    // The |= leaves a true that is already there, while the amount is overwritten and falls to 0
    // without armour.
    hasArmor |= heldCount(armour) > 0;
    armorAmount = strengthOf(armour);
    if (heldCount(enginePower)) {
        hasExtraEngine = true;
        enginePowerExtra =
            static_cast<float>(heldCount(enginePower)) + 0.1f * static_cast<float>(strengthOf(enginePower));
        if (vehicle) run_->addEnginePower(*vehicle, enginePowerExtra);
    }
    if (heldCount(bullBar)) {
        hasBoolBar = true;
        // One new bull bar gives 1 + 1 = 2, two at the top level 2 + 8 = 10.
        bullBarPowerExtra = static_cast<float>(heldCount(bullBar) + strengthOf(bullBar));
        if (vehicle) run_->addBullBar(*vehicle, bullBarPowerExtra);
    }
    auto* gun = find<carWeaponManager>("equipment");
    if (!heldCount(turret) || !gun) return;
    // From 12.5 with one new turret down to 2 with two at the top level. The strength ends at 8,
    // which keeps this above zero.
    gun->reloadTime = 14 - 1.5f * static_cast<float>(strengthOf(turret));
    gun->weaponActivated = true;
    if (vehicle) run_->addOnWeapon(*vehicle);
}

}  // namespace game
