/*
 * Turns the stored or preset choice of character into a figure under the player's object and hands
 * its numbers to the input component. onCreate settles the three indices first, because the table
 * lookups, the figure and every later change of clothes read them. It also fixes baseSpeed_, which
 * setCopSpeed multiplies. setWantedTexture keeps asPolice_, so that sitIn can dress the second
 * figure in a vehicle like the first.
 */
#include "avatar/setupPerson.h"

#include <vector>

#include "avatar/characterInput.h"
#include "avatar/rockThrower.h"
#include "core/run.h"
#include "people/animatorScript.h"
#include "platform/animation/animator.h"
#include "platform/audio/audioSource.h"
#include "platform/network/networkView.h"
#include "platform/render/meshRenderer.h"
#include "platform/store/store.h"

namespace game {

namespace {

// Online all characters are equal, and police are faster than whom they hunt.
constexpr float matchSpeed = 7, policeFactor = 1.2f;
// In a match everyone gets the swim time of this entry, whoever was selected.
constexpr Dress breathOfAll{keys::rare, 5};

}  // namespace

const CharacterStats& setupPerson::stats() const {
    return engine().tables.get<CharacterTable>()[raritySet][numberSet];
}

void setupPerson::onCreate() {
    if (byPrefs) pickCharacter();
    // stats() indexes the table unchecked, so a choice that the table lacks falls back to the very
    // first entry.
    if (!engine().tables.get<CharacterTable>().has(raritySet, numberSet)) raritySet = numberSet = skinIDSet = 0;
    figure_ = makeCharacter(scene(), {raritySet, numberSet, skinIDSet});
    if (!figure_) return;
    figure_->setParent(&object(), false);

    if (auto* steps = figure_->getInChildren<animatorScript>()) {
        steps->sourceAudio = get<platform::AudioSource>();
        steps->canPlayAudio = true;
        steps->royaleNotMine = !platform::isMine(object());
    }
    // In a match nobody throws rocks, whatever the character can do.
    if (auto* rocks = get<rockThrower>()) rocks->switchOn(stats().can(knacks::throwsRocks) && !scene().isMatch);
    auto* run = find<Run>("gameManager");
    if (auto* walker = get<characterInput>()) {
        walker->gameManager = run;
        applyStats(*walker);
    }
    if (run && platform::isMine(object())) run->isPirate = stats().can(knacks::sails);
    object().setActive(false);
}

void setupPerson::pickCharacter() {
    auto& store = engine().store;
    raritySet = store.getInt(keys::selectedRarityPerson);
    numberSet = store.getInt(keys::selectedNumberPerson);
    // The dice are stored as a number of their own. Only the last picks are written below, not the
    // selection, so the next character is drawn anew.
    if (numberSet == keys::dice) {
        const CollectionPick pick =
            pickByDice(engine(), characterEntries, engine().tables.get<CharacterTable>().counts());
        raritySet = pick.rarity;
        numberSet = pick.number;
        skinIDSet = 0;
    } else if (engine().tables.get<CharacterTable>().has(raritySet, numberSet)) {
        skinIDSet = store.getInt(keys::robberSkin(raritySet, numberSet));
    }
    store.set(keys::lastRandomRarPerson, raritySet);
    store.set(keys::lastRandomNumPerson, numberSet);
}

void setupPerson::applyStats(characterInput& walker) {
    const bool isMatch = scene().isMatch;
    const auto& table = engine().tables.get<CharacterTable>();
    const float breath = isMatch ? table[breathOfAll.rarity].at(breathOfAll.number).swimTime : stats().swimTime;
    publicMaxHealth = isMatch ? 1.0f : static_cast<float>(stats().health);
    baseSpeed_ = isMatch ? matchSpeed : stats().maxSpeed + 0.5f;
    walker.gender = stats().gender;
    // 6 of breath give a speed of 3, 14 give 4.
    walker.swimSpeed = 3 + (breath - 6) * 0.125f;
    walker.characterBaseSpeed = walker.maxSpeed = baseSpeed_;
    walker.animObj = figure_->child(0);
    walker.pelvis = figure_->findTagged("pelvis", true);
    walker.setupInput(breath);
}

void setupPerson::setCopSpeed(bool isCop) {
    auto* walker = get<characterInput>();
    if (!walker) return;
    // Reckoned from baseSpeed_, not from the present speed, so repeated calls don't add up: 7
    // becomes 8.4 for police, and 7 again afterwards.
    walker->characterBaseSpeed = walker->maxSpeed = baseSpeed_ * (isCop ? policeFactor : 1);
    walker->isCop = isCop;
}

void setupPerson::setWantedTexture(bool isWanted) {
    // Kept even without a figure, since sitIn reads it too.
    asPolice_ = !isWanted;
    if (figure_) putOn(*figure_, {raritySet, numberSet, skinIDSet, asPolice_});
}

void setupPerson::sitIn(SceneObject& vehicle) {
    SceneObject* rider = vehicle.findTagged("Helm", true);
    auto* place = rider ? rider->get<platform::MeshRenderer>() : nullptr;
    if (!place || !place->mesh) return;
    rider->setActive(true);
    // Runs over a copy, because destroying children may change the list itself.
    for (SceneObject* before : std::vector(rider->children())) before->destroy();
    SceneObject* driver = makeCharacter(scene(), {raritySet, numberSet, skinIDSet, asPolice_});
    // The plain rider stays visible only if no figure could be made.
    place->switchOn(!driver);
    if (!driver) return;
    const platform::Bounds& space = place->mesh->bounds;  // of the plain rider whose seat he takes
    driver->setParent(rider, false);
    // In the rider's own space, like the mesh bounds: centred in x, 0.17 below the lowest point
    // and 0.17 in from the smallest z.
    driver->setLocalPosition({space.centre().x, space.min.y - 0.17f, space.min.z + 0.17f});
    if (auto* moves = driver->getInChildren<platform::Animator>()) moves->play("sit");
}

}  // namespace game
