#include "ui/pijlScript.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/run.h"
#include "progression/questManager.h"

namespace game {

void pijlScript::onLateFrame() {
    if (taxiArrow) return leadTaxi();
    const auto* run = find<Run>("gameManager");
    const SceneObject* player = run ? run->controlled() : nullptr;
    if (!player) return hide();
    if (mpArrow) return leadToWanted(player->position());
    const SceneObject* target = lookatTarget ? lookatTarget.get() : navigatePointer.get();
    if (target && (lookatTarget || target->isActive()))
        pointAt(player->position(), target->position(), {});
    else
        hide();
}

// --- a passenger's ride

void pijlScript::setTaxiPos(const vec3& targetPosTaxi, SceneObject& taxiCar, int taxiID) {
    taxi_ = taxiCar;
    destination_ = targetPosTaxi;
    activeTaxiID_ = taxiID;
}

void pijlScript::stopTaxi() {
    taxi_ = nullptr;
    object().setActive(false);
}

/// The passenger gives up when his driver has lost the vehicle, or taken another.
void pijlScript::leadTaxi() {
    auto* quests = find<questManager>("questManager");
    const auto* run = find<Run>("gameManager");
    if (!quests || !run) return hide();
    if (!taxi_ || !taxi_->isActive() || run->carPlayer.get() != taxi_.get()) return quests->endRide();
    if (pointAt(taxi_->position(), destination_, {}) < arrived) quests->addTaxiProgress(activeTaxiID_);
}

// --- online

SceneObject* pijlScript::wanted() const {
    const bool walks = lookAtTargetAlternative && lookAtTargetAlternative->isActive();
    return walks ? lookAtTargetAlternative.get() : lookatTarget.get();
}

/// An object that waits for its place lies at the origin, and says nothing about him.
void pijlScript::leadToWanted(const vec3& player) {
    const SceneObject* target = wanted();
    if (!target || !gameStarted) return hide();
    constexpr float nowhere = 100;  // units
    if (glm::length(target->position()) >= nowhere) lastPlace_ = target->position();
    lastPlace_.y = std::max(lastPlace_.y, 0.0f);
    myDistance = glm::distance(player, lastPlace_) / 2;
    pointAt(player, lastPlace_, {.height = 1.5f, .reach = 0.5f, .size = scaleFactor});
    const bool isKnown = lastPlace_ != vec3(0);  // not yet, while his game still loads
    if (!isKnown || currentlyWanted || !target->isActive()) hide();
}

}  // namespace game
