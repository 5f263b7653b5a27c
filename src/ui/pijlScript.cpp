#include "ui/pijlScript.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <string>

#include "core/run.h"
#include "platform/render/camera.h"
#include "platform/widgets/text.h"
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
    activeTaxiID = taxiID;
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
    if (pointAt(taxi_->position(), destination_, {}) < arrived) quests->addTaxiProgress(activeTaxiID);
}

// --- online

/// On foot he is where his character is, else where his vehicle is. An object that waits for its place lies at the
/// origin, and says nothing about him.
void pijlScript::leadToWanted(const vec3& player) {
    const bool walks = lookAtTargetAlternative && lookAtTargetAlternative->isActive();
    const SceneObject* target = walks ? lookAtTargetAlternative.get() : lookatTarget.get();
    if (!target || !gameStarted) return hide();
    constexpr float nowhere = 100;  // units
    if (glm::length(target->position()) >= nowhere) lastPlace_ = target->position();
    lastPlace_.y = std::max(lastPlace_.y, 0.0f);
    myDistance = glm::distance(player, lastPlace_) / 2;
    pointAt(player, lastPlace_, {.height = 1.5f, .reach = 0.5f, .size = scaleFactor});
    const bool isKnown = lastPlace_ != vec3(0);  // not yet, while his game still loads
    if (!isKnown || currentlyWanted || !target->isActive()) hide();
    writeDistance(player);
}

/// With a number at each arrow, one can keep to a target that isn't the nearest any more. In steps, since nobody can
/// read a number that changes in each frame. It stands below the arrow, but beside one that is above the player, whose
/// name is written there. A star tells that the arrow leads to a role on the ground.
void pijlScript::writeDistance(const vec3& player) {
    if (!distanceText || !pijlObj || !mainCamera) return;
    constexpr int step = 10;  // units
    distanceText->text = std::to_string(std::lround(2 * myDistance / step) * step) + " m";
    if (roleSign) roleSign->setActive(!lookAtTargetAlternative);
    const SceneObject& eye = mainCamera->object();
    const float size = mainCamera->nearestEdge() * std::sqrt(scaleFactor);
    SceneObject& sign = *distanceText->object().parent();
    constexpr float nearer = 15;  // units towards the eye, or the ground and houses would hide it
    const vec3 out = pijlObj->position() - player;
    const bool isAbove = glm::dot(out, eye.up()) > 0.2f * size;
    const float side = glm::dot(out, eye.right()) < 0 ? -0.27f : 0.27f;
    const vec3 offset = isAbove ? eye.right() * side : eye.up() * -0.17f;
    sign.setPose(pijlObj->position() + offset * size - eye.forward() * nearer, eye.rotation());
    sign.setLocalScale(vec3(size / 1000) / pijlObj->localScale());
}

}  // namespace game
