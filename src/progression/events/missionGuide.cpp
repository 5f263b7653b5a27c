/*
 * Twice a second, while no event runs, looks for the nearest vehicle whose quest is still open,
 * turns the arrow to it and tells its task once. vehicle_ holds what was last given to the arrow,
 * and so tells this target from one that somebody else has set.
 */
#include "progression/events/missionGuide.h"

#include <glm/geometric.hpp>

#include "core/quests.h"
#include "people/characterTable.h"
#include "progression/questManager.h"
#include "run/gameManager.h"
#include "ui/pijlScript.h"
#include "vehicles/eventVehicleInput.h"

namespace game {

void missionGuide::onStart() {
    run_ = find<gameManager>("gameManager");
}

void missionGuide::onFrame() {
    constexpr float pause = 0.5f;  // s
    pijlScript* arrow = run_ ? run_->arrow.get() : nullptr;
    if (!arrow || get<ActivityEventManager>()->eventActive || engine().clock.now() < nextLook_) return;
    nextLook_ = engine().clock.now() + pause;
    if (arrow->lookatTarget && arrow->lookatTarget != vehicle_) return;  // somebody else has it
    vehicle_ = findVehicle();
    // With none found this clears the arrow, which leaves it free for others.
    arrow->lookatTarget = vehicle_;
    if (vehicle_) tell(vehicle_->get<eventVehicleInput>()->activity);
}

/// The nearest that still has its question mark, and something new for him.
SceneObject* missionGuide::findVehicle() const {
    constexpr float sees = 90;  // units: from the streets around a block
    const SceneObject* player = run_->controlled();
    if (!player || !run_->isGameStarted || run_->isGameOver || scene().isMatch) return nullptr;
    SceneObject* nearest = nullptr;
    // Starting from the range of sight lets one comparison find the nearest and drop what is too
    // far.
    float closest = sees;
    for (SceneObject* object : scene().allTagged("eventVehicle")) {
        const auto* vehicle = object->get<eventVehicleInput>();
        const float distance = glm::distance(object->position(), player->position());
        const bool isLocked = vehicle->activity == Activity::clown && !chosenCan(engine(), knacks::isClown);
        if (distance >= closest || !vehicle->sign || !vehicle->sign->isActive() || isLocked) continue;
        const int quest = get<ActivityEventManager>()->questOf(vehicle->activity);
        // A negative number means that the activity has no quest to point out.
        if (quest < 0 || engine().store.getInt(keys::mainQuestProgress(quest)) > 0) continue;
        closest = distance;
        nearest = object;
    }
    return nearest;
}

void missionGuide::tell(Activity activity) {
    auto* quests = find<questManager>("questManager");
    // quests is asked first, so that an activity isn't marked as told when nothing could show it.
    if (!quests || !told_.insert(activity).second) return;
    quests->showNotification(quests->taskOf(get<ActivityEventManager>()->questOf(activity)), true);
}

}  // namespace game
