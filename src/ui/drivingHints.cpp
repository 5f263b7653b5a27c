/*
 * Times and shows the driving, flying or sailing hints until the player has had seven seconds of
 * practice. Each frame picks the timer that fits the vehicle, decides whether the hints may show,
 * and lets the timer run on while the vehicle moves. Flying has a timer of its own, while boats
 * share that of driving.
 */
#include "ui/drivingHints.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/run.h"
#include "platform/physics/rigidBody.h"
#include "platform/widgets/canvasGroup.h"
#include "ui/gameGUI.h"
#include "vehicles/air/pilot.h"
#include "vehicles/boatInput.h"

namespace game {

namespace {
constexpr float lesson = 7;  // s
}

void drivingHints::onCreate() {
    constexpr int enough = 3;      // runs
    constexpr float reminder = 2;  // s: whoever has driven so often only wants to see the road
    // The timer starts at 7 - 2 = 5, which leaves two seconds of hints; flying still gets all
    // seven.
    if (engine().store.getInt("gamesPlayed") >= enough) drivenFor_ = lesson - reminder;
}

void drivingHints::onFrame() {
    constexpr float slow = 3;  // units/s
    const auto* run = find<Run>("gameManager");
    const SceneObject* player = run ? run->controlled() : nullptr;
    const bool isDriving = player && run->isInVehicle() && run->isGameStarted && !run->isGameOver;
    const bool flies = isDriving && player->get<pilot>();
    float& practice = flies ? flownFor_ : drivenFor_;
    const bool isTold = almostWreckedPanel.isShown() || disconnectPanel.isShown();
    mainLR.show(isDriving && practice < lesson && !isTold);  // one thing to do at a time
    if (!mainLR.isShown()) return;
    const bool usesKeys = get<gameGUI>()->usesController(), sails = player->get<boatInput>();
    handHints.show(!usesKeys);
    drivingKeys.show(usesKeys && !flies && !sails);
    flyingKeys.show(usesKeys && flies);
    sailingKeys.show(usesKeys && sails);
    const auto* body = player->get<platform::RigidBody>();
    // Standing still is no practice. A vehicle without a body is timed as if it moved.
    if (!body || glm::length(body->velocity()) > slow) practice += engine().clock.frameTime();
    // Fades out over the last second: at 6.4 s of practice the alpha is 0.6.
    if (auto* group = mainLR->get<platform::CanvasGroup>()) group->alpha = std::min(lesson - practice, 1.0f);
}

}  // namespace game
