/*
 * Runs the contract: a count on show starts at 0 and goes up by one per wreck until the last one
 * reports success. Wrecks come in through the manager, which passes them on only while this event
 * runs and the player controls its vehicle.
 */
#include "progression/events/tankContract.h"

#include "core/quests.h"
#include "run/gameManager.h"

namespace game {

namespace {
constexpr int wanted = 10;  // wrecks
}

tankContract::tankContract()
    : activityEvent({.activity = Activity::contract,
                     .title = "keep that tank",
                     .quest = mainQuests::keepThatTank,
                     .prize = 200,
                     .callsOffPolice = false}) {}

void tankContract::begin() {
    contractScore_ = 0;
    showWrecks();
    if (auto* run = find<Run>("gameManager")) run->addScore(gameManager::tankPoints, vehicle);
}

void tankContract::addWreck() {
    ++contractScore_;
    showWrecks();
    // Nine wrecks return here; the tenth goes on and wins.
    if (contractScore_ < wanted) return;
    events().succeedMission();
}

void tankContract::showWrecks() {
    events().showScore(std::to_string(contractScore_) + " * " + std::to_string(wanted));
}

void ActivityEventManager::addCopDestroyedByTank() {
    if (runs(Activity::contract) && run_->controlled() == current_->vehicle) get<tankContract>()->addWreck();
}

}  // namespace game
