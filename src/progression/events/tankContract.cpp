#include "progression/events/tankContract.h"

#include "core/quests.h"
#include "run/gameManager.h"
#include "weapons/closestPolice.h"

namespace game {

namespace {
constexpr int wanted = 10;  // wrecks
}

tankContract::tankContract()
    : activityEvent({.activity = Activity::contract,
                     .title = "keep that tank",
                     .task = "wreck 10 police vehicles with the tank",
                     .quest = mainQuests::keepThatTank,
                     .prize = 200,
                     .callsOffPolice = false}) {}

void tankContract::begin() {
    contractScore = 0;
    showWrecks();
    if (auto* run = find<Run>("gameManager")) run->addScore(gameManager::tankPoints, vehicle);
}

SceneObject* tankContract::goal() {
    constexpr float sight = 60;  // units
    prey_ = closestPolice(*vehicle, sight);
    return prey_;
}

void tankContract::addWreck() {
    ++contractScore;
    showWrecks();
    if (contractScore < wanted) return;
    events().succeedMission();
}

void tankContract::showWrecks() {
    events().showScore(std::to_string(contractScore) + " * " + std::to_string(wanted));
}

void ActivityEventManager::addCopDestroyedByTank() {
    if (runs(Activity::contract) && run_->controlled() == current_->vehicle) get<tankContract>()->addWreck();
}

}  // namespace game
