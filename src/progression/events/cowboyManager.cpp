/*
 * Keeps one cowboy asleep for a character who can duel, and wakes him on a tile that asks for him.
 * Each frame he turns to the player, and within 6.5 units the duel starts as a routine of about 5
 * s. eventstarted_ is not set back, so he may be placed again afterwards but challenges nobody a
 * second time.
 */
#include "progression/events/cowboyManager.h"

#include <glm/geometric.hpp>

#include "avatar/characterInput.h"
#include "core/run.h"
#include "people/characterTable.h"
#include "platform/animation/animator.h"
#include "progression/events/ActivityEventManager.h"
#include "services/sounds.h"
#include "world/Grid.h"

namespace game {

void cowboyManager::onStart() {
    gameManager_ = find<Run>("gameManager");
    // Returning here leaves instantiatedCowboy_ empty, which turns off placeCowboy() and onFrame()
    // as well.
    if (scene().isMatch || !chosenCan(engine(), knacks::duels)) return;
    if (auto* map = find<Grid>("gridManager")) map->isCowboy = true;
    instantiatedCowboy_ = scene().spawn(cowboyPrefab);
    if (instantiatedCowboy_) instantiatedCowboy_->setActive(false);
}

/// Only who walks meets him.
void cowboyManager::placeCowboy(float xPos, float zPos) {
    if (!instantiatedCowboy_ || instantiatedCowboy_->isActive() || !gameManager_ || gameManager_->isInVehicle()) return;
    instantiatedCowboy_->setPosition({xPos, 0.4f, zPos});
    instantiatedCowboy_->setActive(true);
}

void cowboyManager::onFrame() {
    if (!instantiatedCowboy_ || !instantiatedCowboy_->isActive()) return;
    constexpr float near = 6.5f, far = 80, turning = 8;  // units, units, 1/s
    const SceneObject* player = gameManager_->playerCharacter;
    const vec3 way = player->position() - instantiatedCowboy_->position();
    // Asked before eventstarted_, so that he is put away after the duel too and a later tile can
    // place him anew.
    if (!player->isActive() || glm::length(way) > far) return instantiatedCowboy_->setActive(false);
    if (eventstarted_) return;
    instantiatedCowboy_->setRotation(platform::yawRotation(platform::lerpAngle(
        instantiatedCowboy_->angles().y, platform::yawOf(way), turning * engine().clock.frameTime())));
    if (glm::length(way) > near) return;
    eventstarted_ = true;
    run(duel());
}

/// Both stand sideways, until one draws faster.
Routine cowboyManager::duel() {
    auto* events = find<ActivityEventManager>("activityEventManager");
    auto& player = *gameManager_->playerCharacter->get<characterInput>();
    // The helpers live in the routine's frame, so they outlast its waits. characterDisabled is
    // read at each move, as it may change in between.
    const auto act = [&](SceneObject* who, const char* what) {
        const bool lies = who == player.animObj && player.characterDisabled;  // another move would cut his getting up
        auto* moves = who && !lies ? who->getInChildren<platform::Animator>() : nullptr;
        if (moves) moves->setTrigger(what);
    };
    const auto turn = [&](float degrees) {
        player.object().setRotation(platform::yawRotation(player.object().angles().y + degrees));
    };
    if (events) events->activateCowboyEvent();
    playSound(scene(), "westernShort");
    player.cowboyEvent = true;
    act(player.animObj, "idleCowboy");
    turn(90);
    co_await seconds(2);
    playSound(scene(), "westernShot");
    // Both draw, but only the cowboy gets "die" a second later, so the player can't lose.
    for (SceneObject* one : {player.animObj.get(), instantiatedCowboy_.get()}) act(one, "shootCowboy");
    co_await seconds(1);
    act(instantiatedCowboy_, "die");
    co_await seconds(2);
    // Turns back by the same angle from wherever he looks now, not to a stored heading.
    turn(-90);
    act(player.animObj, "continueCowboy");
    player.cowboyEvent = false;
    if (events) events->doDeed(Activity::duel);
}

void cowboyManager::onSpawn(const TileSpawn& thing) {
    if (thing.kind == TileSpawn::cowboy) placeCowboy(thing.i * cellSize, thing.j * cellSize);
}

}  // namespace game
