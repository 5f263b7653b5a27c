/*
 * Keeps as many police out as the level asks for, drawing on pools filled at creation. A unit or
 * officer is out while its object is active, and switching it off gives it back. Once a second the
 * amounts are worked out anew, outdated units are told to leave, a match picks its target and
 * trims the amounts, and the pools are topped up. Vehicles borrow officers through isAvailable and
 * getCharacter, which draw on the same pools as that check.
 */
#include "police/copsManager.h"

#include <algorithm>
#include <string>

#include "core/onlinePart.h"
#include "core/pool.h"
#include "core/run.h"
#include "online/arrowManager.h"
#include "online/networkMainData.h"
#include "platform/animation/animator.h"
#include "platform/physics/rigidBody.h"
#include "police/bomberBehaviour.h"
#include "police/copCharacterInput.h"
#include "police/hunter.h"
#include "police/policeUnits.h"
#include "police/setupRoadBlock.h"
#include "police/unitPlaces.h"
#include "services/sharedSettings.h"
#include "vehicles/boatInput.h"
#include "vehicles/vehicleTable.h"

namespace game {

namespace {

bool isOut(const SceneObject* unit) {
    return unit && unit->isActive();
}

}  // namespace

void copsManager::onCreate() {
    cacheCOPS();
    cacheCopCharacters();
    isHoover = chosenCan(engine(), talents::hovers);
    delay(&copsManager::checkCopsLevel, 1);
}

SceneObject* copsManager::hunted() const {
    if (scene().isMatch) return royaleWanted;
    return gameManager ? gameManager->controlled() : nullptr;
}

/// In a match who was lost comes back, and the others play on.
SceneObject* copsManager::underFire() const {
    const bool isOver = gameManager && gameManager->isGameOver && !scene().isMatch;
    return isOver ? nullptr : hunted();
}

/// He may sit in one of our cars.
bool copsManager::isPlayers(const SceneObject* unit) const {
    return gameManager && unit == gameManager->controlled();
}

// --- pools

/// Those that nobody drives or flies yet stay at home.
void copsManager::cacheCOPS() {
    for (const PoliceUnit& unit : engine().tables.get<PoliceUnits>()) {
        const Template recipe = engine().resources.load("police/" + std::string(unit.type));
        UnitPool pool{&unit, 0, {}};
        for (int i = 0; i < unit.amount(); ++i) {
            SceneObject* made = scene().spawn(recipe, {0, -100, 0});
            if (!made) break;
            // removeUnNeeded reaches units through hunter, so a unit without one is dropped and
            // the filling of its pool ends; road blocks are exempt.
            if (unit.kind != PoliceUnit::roadBlock && !made->get<hunter>()) {
                made->destroy();
                break;
            }
            if (auto* ufo = made->get<bomberBehaviour>()) ufo->joinSwarm(i);
            made->setActive(false);
            pool.units.emplace_back(made);
        }
        pools_.push_back(std::move(pool));
    }
}

void copsManager::cacheCopCharacters() {
    for (const Officer& kind : engine().tables.get<Officers>()) {
        const auto looks = engine().resources.loadAll("officers/" + std::string(kind.type));
        for (const bool isSpare : {false, true}) {
            OfficerPool pool{&kind, isSpare, {}};
            // An ordinary pool holds `amount`; the spare one holds a single officer, or none if
            // extraFrom is 0. With amount 4 and extraFrom 2 the two pools ask for 4 and 1.
            const int amount = !isSpare ? kind.amount : kind.extraFrom > 0 ? 1 : 0;
            for (int i = 0; i < amount && !looks.empty(); ++i) {
                const int look = engine().random.range(0, static_cast<int>(looks.size()));
                pool.officers.emplace_back(scene().spawn(looks[look], {0, -100, 0}));
                pool.officers.back()->setActive(false);
            }
            officerPools_.push_back(std::move(pool));
        }
    }
}

// --- who is asked for, once a second

void copsManager::checkCopsLevel() {
    // Set before the test, so that the check goes on every second while police are disabled, and
    // units come again once disableCops is cleared.
    delay(&copsManager::checkCopsLevel, 1);
    if (!disableCops && gameManager && !gameManager->isGameOver) setArmyLevel();
}

void copsManager::setArmyLevel() {
    // Amounts start afresh from the level each time; otherwise the halving in joinMatch would add
    // up from check to check.
    for (UnitPool& pool : pools_) pool.activeAmount = pool.unit->wanted.at(currentLevel);
    removeUnNeeded();
    if (scene().isMatch && !joinMatch()) return;
    for (const UnitPool& pool : pools_) topUp(pool);
    for (const OfficerPool& pool : officerPools_) topUp(pool);
}

/// Those that nobody asks for any more make room for stronger ones.
void copsManager::removeUnNeeded() {
    for (const UnitPool& pool : pools_) {
        // For a car sendAway only sets a flag: it stays active, and counts as out in its pool,
        // until it releases itself.
        if (!pool.unit->isOutdated(currentLevel)) continue;
        for (SceneObject* unit : pool.units)
            if (auto* driver = isOut(unit) ? unit->get<hunter>() : nullptr) driver->sendAway();
    }
}

/// Online the police hunt the nearest wanted player. A game whose own player is police sends only half of them.
/// False when nobody is near.
bool copsManager::joinMatch() {
    const auto* match = onlinePart<networkMainData>(scene());
    const auto* arrows = find<arrowManager>("arrowManager");
    const auto* settings = find<sharedSettings>("gameSettings");
    const bool isWanted = match && match->isCurrentlyWanted();
    for (UnitPool& pool : pools_) {
        if (isWanted) continue;
        if (pool.unit->isLeftToPlayers) pool.activeAmount = 0;
        // Whole division: 5 cars become 2 and 3 become 1, while a single car is spared from
        // becoming 0.
        if (pool.unit->kind == PoliceUnit::car && pool.activeAmount > 1) pool.activeAmount /= 2;
    }
    // Set even when disableLocalCops makes this return false, so units already out still have
    // somebody to hunt.
    royaleWanted = arrows ? arrows->getClosestWantedPlayer() : nullptr;
    return royaleWanted && !(settings && settings->disableLocalCops);
}

/// Boats only come for who is on the water.
bool copsManager::shouldUseBoat() const {
    const SceneObject* player = gameManager->controlled();
    return gameManager->isInVehicle() && player && (isHoover || player->get<boatInput>());
}

void copsManager::topUp(const UnitPool& pool) {
    if (pool.unit->kind == PoliceUnit::boat && !shouldUseBoat()) return;
    const auto out = std::ranges::count_if(pool.units, isOut);
    // With 4 wanted and 3 out, one is placed; with more out than wanted `missing` is negative and
    // nobody is called back. A placement that fails uses up its turn and waits for the next call.
    for (auto missing = pool.activeAmount - out; missing > 0; --missing) placeObject(pool);
}

/// Rocket men come by themselves against aircraft, and one officer more after a player on foot.
void copsManager::topUp(const OfficerPool& pool) {
    constexpr int inMatch = 3;  // rocket men, at any level
    const Officer& kind = *pool.kind;
    const auto out = std::ranges::count_if(pool.officers, isOut);
    auto& places = *get<unitPlaces>();
    if (!pool.isSpare) {
        const int wanted = !gameManager->isFlying() ? 0 : scene().isMatch ? inMatch : kind.wanted.at(currentLevel);
        // A kind whose most() is 0 is skipped; without that test the 3 of a match would go for
        // each kind of officer.
        for (auto missing = kind.wanted.most() ? wanted - out : 0; missing > 0; --missing)
            placeOfficer(pool, places.aheadOfAircraft());
    } else if (!gameManager->isInVehicle() && out == 0 && currentLevel >= kind.extraFrom &&
               currentLevel <= kind.extraUntil) {
        placeOfficer(pool, places.behindWalker());
    }
}

void copsManager::placeOfficer(const OfficerPool& pool, const std::optional<vec3>& place) {
    // The place is tested first, since sendOut activates the officer, and without a place he would
    // be left standing wherever he was.
    SceneObject* officer = place ? sendOut(pool, false) : nullptr;
    if (!officer) return;
    officer->setPosition(*place);
    officer->get<copCharacterInput>()->activateCharacter();
    if (auto* moves = officer->getInChildren<platform::Animator>()) moves->setTrigger("instantiated");
}

/// Unless no unit is free, or there is no place where it could appear unseen.
void copsManager::placeObject(const UnitPool& pool) {
    SceneObject* unit = firstFree(pool.units);
    const auto place = unit ? get<unitPlaces>()->placeFor(*pool.unit) : std::nullopt;
    if (!place) return;
    // The pose is set while the unit is still inactive, so it is never active at its former place;
    // the velocity follows once it is on.
    unit->setPose(place->position, place->rotation);
    unit->setActive(true);
    if (auto* body = unit->get<platform::RigidBody>()) body->setVelocity(place->velocity);
    if (auto* block = unit->get<setupRoadBlock>()) block->setupBlock();
}

// --- all who are out

void copsManager::leaveOldVehicle() {
    for (SceneObject* officer : scene().allTagged("policeCharacter"))
        if (auto* walker = officer->get<copCharacterInput>()) walker->goToSelectedCar = false;
}

/// Road blocks stay where they are, with all that hangs below them.
void copsManager::moveAllObjects(float xDir, float zDir) {
    const auto move = [&](SceneObject* one) {
        // Whoever hangs below another object is carried by it and could jump twice. The player's
        // vehicle is left out even if it comes from a pool.
        if (isOut(one) && !one->parent() && !isPlayers(one)) one->setPosition(one->position() + vec3(xDir, 0, zDir));
    };
    for (SceneObject* officer : scene().allTagged("policeCharacter")) move(officer);
    for (const UnitPool& pool : pools_)
        if (pool.unit->kind != PoliceUnit::roadBlock)
            for (SceneObject* unit : pool.units) move(unit);
}

void copsManager::disableActiveCops() {
    // checkCopsLevel tests this flag, so its next run doesn't fill the scene again. Everyone
    // switched off below is free in his pool at once.
    disableCops = true;
    for (const UnitPool& pool : pools_)
        if (pool.unit->kind != PoliceUnit::roadBlock)
            for (SceneObject* unit : pool.units)
                if (unit && !isPlayers(unit)) unit->setActive(false);
    for (const OfficerPool& pool : officerPools_)
        for (SceneObject* officer : pool.officers)
            if (officer) officer->setActive(false);
}

// --- officers on foot

bool copsManager::isAvailable(std::string_view typeOfChar) const {
    int out = 0;
    bool isFree = false;
    for (const OfficerPool& pool : officerPools_) {
        if (pool.isSpare) continue;
        const auto outOfThese = static_cast<int>(std::ranges::count_if(pool.officers, isOut));
        if (pool.kind->type == typeOfChar) isFree = outOfThese < pool.kind->amount;
        // Rocket men and spares don't use up the common limit. With maxTotalCopCharsActive at 5,
        // two officers of one type and three of another block a third type, even if all of its own
        // are free.
        if (pool.kind->type != "rocketMan") out += outOfThese;
    }
    return isFree && out < maxTotalCopCharsActive;
}

SceneObject* copsManager::getCharacter(std::string_view typeOfChar, bool hangOut) {
    for (const OfficerPool& pool : officerPools_)
        if (!pool.isSpare && pool.kind->type == typeOfChar) return sendOut(pool, hangOut);
    return nullptr;
}

SceneObject* copsManager::sendOut(const OfficerPool& pool, bool hangOut) {
    SceneObject* officer = firstFree(pool.officers);
    if (!officer) return nullptr;
    auto& walker = *officer->get<copCharacterInput>();
    walker.hangOut = hangOut;
    officer->setActive(true);
    // Chosen after activation: a flag left from his last time now counts as a main officer who is
    // out, so he gets false and the next one sent out may get true. A rocket man's flag is left
    // untouched here.
    if (!walker.isRocketMan) walker.mainOfficer = shouldMakeMainOfficer();
    return officer;
}

/// Only one of all who are out arrests, as long as he is out. He who was it the last time leaves it to the next one.
bool copsManager::shouldMakeMainOfficer() const {
    const auto isMain = [](const SceneObject* officer) {
        return isOut(officer) && officer->get<copCharacterInput>()->mainOfficer;
    };
    return std::ranges::none_of(officerPools_,
                                [&](const OfficerPool& pool) { return std::ranges::any_of(pool.officers, isMain); });
}

void copsManager::onCarriedRound(const vec3& way) {
    moveAllObjects(way.x, way.z);
}

}  // namespace game
