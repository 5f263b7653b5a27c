/*
 * Stages the outbreak: begin() finds the ruin, collects the places zombies come from, raises a
 * fence and starts a routine that fills a hidden pool, waits, then alternates bombs and zombies.
 * Smashed zombies add to the event's score, from which both the count on show and the verdict are
 * worked out. The routine never finishes by itself, so end() has to stop it before it empties the
 * pool.
 */
#include "progression/events/zombieOutbreak.h"

#include <algorithm>
#include <utility>

#include "core/deeds.h"
#include "core/pool.h"
#include "run/gameManager.h"
#include "services/soundManager.h"
#include "services/sounds.h"
#include "traffic/zombieInput.h"
#include "ui/gameGUI.h"
#include "world/building/lightManagerNew.h"
#include "world/building/zombieBuilding.h"

namespace game {

namespace {

constexpr int horde = 30, wanted = 40, pointsEach = 5;
constexpr float wakesAfter = 13;  // s

}  // namespace

zombieOutbreak::zombieOutbreak()
    : activityEvent({.activity = Activity::outbreak,
                     .title = "zombie smasher",
                     .quest = mainQuests::zombieSmasher,
                     .won = "survived",
                     .song = "zombies",
                     .clockStarts = wakesAfter + 2}) {}

void zombieOutbreak::begin() {
    playSound(scene(), "thunder");
    if (auto* gui = find<gameGUI>("mainGui")) gui->zombieActive = true;  // nobody gets out now
    if (auto* light = find<lightManagerNew>("lightPivot")) light->mood = zombieTargetColor;

    // The fallback: without an active ruin everything happens around the player's vehicle, and the
    // zombies face the way it does.
    ruin_ = vehicle->position();
    facing_ = vehicle->rotation();
    zombieSpawnPosition_ = {ruin_};
    for (auto* building : scene().all<zombieBuilding>())
        if (building->object().isActive()) {
            ruin_ = building->object().position();
            // Replaces the fallback instead of adding to it, so nobody comes out where the vehicle
            // stood. With several active ruins the last one counts.
            zombieSpawnPosition_ = {building->object().toWorld(building->door)};
            facing_ = building->object().rotation() * platform::yawRotation(180);  // into the garden
            building->eventActive = true;
            building->flasher();
        }
    tempFence_ = scene().spawn(zombieFence, ruin_);
    if (tempFence_)
        for (const SceneObject* gap : tempFence_->allTagged("zombiePosition"))
            zombieSpawnPosition_.push_back(gap->position());
    events().showProgress("0*" + std::to_string(wanted));
    spawning_ = this->run(spamZombies());
}

/// First they are only heard.
Routine zombieOutbreak::spamZombies() {
    // Taken before the pool is filled, so the frames spent on spawning are part of the 13 s.
    const double wakes = engine().clock.now() + wakesAfter;
    while (static_cast<int>(zombieCharList_.size()) < horde) {
        // One per frame spreads the cost. A failed spawn still takes its place in the list, or
        // this loop would never end without a template.
        zombieCharList_.emplace_back(scene().spawn(zombieChar, ruin_));
        if (zombieCharList_.back()) zombieCharList_.back()->setActive(false);
        co_await nextFrame();
    }
    while (engine().clock.now() < wakes) co_await nextFrame();
    while (true) {
        throwBomb();
        co_await seconds(engine().random.range(0.2f, 0.5f));
        sendZombie();
    }
}

void zombieOutbreak::throwBomb() {
    auto& random = engine().random;
    // At least 2 units off on each axis, to a random side, so no bomb is aimed at the very centre.
    const auto away = [&] { return static_cast<float>(random.range(2, 20) * (random.range(0, 2) ? 1 : -1)); };
    const float x = away(), z = away();
    scene().spawn(zombieBomb, vec3(ruin_.x + x, 0, ruin_.z + z));
}

void zombieOutbreak::sendZombie() {
    SceneObject* one = firstFree(zombieCharList_);
    // With the whole horde out, this turn sends nobody.
    if (!one) return;
    // The upper bound must be left out here: five places need an index of 0 to 4.
    const int from = engine().random.range(0, static_cast<int>(zombieSpawnPosition_.size()));
    one->setPose(zombieSpawnPosition_[static_cast<size_t>(from)], facing_);
    one->setActive(true);
}

/// Whoever has survived stands in its middle.
Routine zombieOutbreak::sinkFence() {
    constexpr float depth = 2, speed = 1.5f;                            // units, units/s
    const Ref<SceneObject> fence = std::exchange(tempFence_, nullptr);  // the next outbreak has its own
    // The depth is a world height, not counted from where the fence began: from 0 it takes about
    // 1.3 s. The fence is checked again after each wait, as it may be gone by then.
    while (fence && fence->position().y > -depth) {
        fence->setPosition(fence->position() - vec3(0, speed * engine().clock.frameTime(), 0));
        co_await nextFrame();
    }
    if (fence) fence->destroy();
}

void zombieOutbreak::smashZombie() {
    events().addScore(pointsEach);
    // Counted back from the score: 35 points are 7 smashed. The display stops at 40 while the
    // score goes on.
    const int smashed = events().score / pointsEach;
    events().showProgress(std::to_string(std::min(smashed, wanted)) + "*" + std::to_string(wanted));
}

bool zombieOutbreak::isWonByTime() const {
    // That is 200 points. smashZombie() ends nothing when they are reached; the score is judged
    // here.
    return events().score >= wanted * pointsEach;
}

void zombieOutbreak::end() {
    endRoutine(spawning_);
    for (SceneObject* one : zombieCharList_) {
        if (!one) continue;
        // Only those who are out burst; the hidden ones just go.
        if (one->isActive()) one->get<zombieInput>()->instantiateParticles();
        one->destroy();
    }
    zombieCharList_.clear();
    this->run(sinkFence());
    // Takes in inactive buildings too, since a ruin may have been switched off after begin() had
    // marked it.
    for (auto* building : scene().all<zombieBuilding>()) building->eventActive = false;
    if (auto* gui = find<gameGUI>("mainGui")) gui->zombieActive = false;
    if (auto* light = find<lightManagerNew>("lightPivot")) light->mood.reset();
}

// --- what others tell

void ActivityEventManager::smashZombie() {
    if (runs(Activity::outbreak)) get<zombieOutbreak>()->smashZombie();
}

/// There is a song for that, and even a quest.
void ActivityEventManager::failZombies() {
    if (!runs(Activity::outbreak) || run_->controlled() != current_->vehicle) return;
    if (auto* sounds = find<soundManager>("soundManager")) sounds->playZombieFail = true;
    tellDeed(scene(), mainQuests::zombieApocalypse);
}

}  // namespace game
