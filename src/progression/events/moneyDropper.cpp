/*
 * Throws a bag as soon as it is enabled during a robbery, then calls itself again every 2.5 to 3.5
 * s. stopDrop() only clears a flag that is read after a throw, so the waiting bag still comes;
 * disabling cancels that one too.
 */
#include "progression/events/moneyDropper.h"

#include "platform/physics/rigidBody.h"
#include "progression/events/ActivityEventManager.h"

namespace game {

void moneyDropper::onEnable() {
    const auto* events = find<ActivityEventManager>("activityEventManager");
    canDrop_ = events && events->runs(Activity::robbery);
    if (canDrop_) invokedDrop();
}

void moneyDropper::invokedDrop() {
    throwMoney();
    if (canDrop_) delay(&moneyDropper::invokedDrop, engine().random.range(2.5f, 3.5f));
}

/// Up and backward, out of the moving car.
void moneyDropper::throwMoney() {
    if (dropPosition.empty()) return;
    const SceneObject& window = *dropPosition[engine().random.range(0, static_cast<int>(dropPosition.size()))];
    SceneObject* bag = scene().spawn(smallMoneyPrefab, window.position() + vec3(0, 1.2f, 0));
    auto* body = bag ? bag->get<platform::RigidBody>() : nullptr;
    const auto* car = object().root().get<platform::RigidBody>();
    // From a level car at 15 units/s, the bag flies 10 up and still 5 ahead.
    if (body) body->setVelocity((car ? car->velocity() : vec3(0)) + (window.up() - window.forward()) * 10.0f);
}

}  // namespace game
