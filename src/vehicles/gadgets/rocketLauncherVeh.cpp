/*
 * Runs a cycle of delayed calls: angle picks an aim, shoot fires 2 s later, resetRocket restores
 * the launcher 2 s after that, and angle comes round again at 6 s. The new rocket takes over the
 * rotation that the frames have reached by then.
 */
#include "vehicles/gadgets/rocketLauncherVeh.h"

#include <algorithm>
#include <glm/gtc/quaternion.hpp>

#include "platform/render/meshRenderer.h"
#include "vehicles/dressedVehicle.h"

namespace game {

void rocketLauncherVeh::onEnable() {
    cancelDelayed();
    resetRocket();
    delay(&rocketLauncherVeh::angle, engine().random.range(0.5f, 2.0f));
}

void rocketLauncherVeh::angle() {
    delay(&rocketLauncherVeh::angle, 6);
    if (isRunOver() || !mayWork()) return;
    // On one that is not under way the launcher keeps its resting rotation, as onFrame then does
    // nothing.
    angleRocket_ = isUnderWay();
    targetRotation_ = {65, engine().random.range(-45, 45), 0};
    delay(&rocketLauncherVeh::shoot, 2);
    delay(&rocketLauncherVeh::resetRocket, 4);
}

void rocketLauncherVeh::onFrame() {
    if (!angleRocket_) return;
    const quat aim = platform::rotationOf(targetRotation_.x, targetRotation_.y);
    // A share of what is left in each frame: after 2 s about 86 % of the turn is done. The limit
    // keeps a frame of over 1 s from turning past the aim.
    const float part = std::min(engine().clock.frameTime(), 1.0f);
    object().setLocalRotation(glm::slerp(object().localRotation(), aim, part));
}

void rocketLauncherVeh::shoot() {
    showRocket(false);
    SceneObject* rocket = throwOut(rocketPrefab, object().position(), vec3(0), "rocketLaunch");
    if (!rocket) return;
    rocket->setRotation(object().rotation());
    const SceneObject* panel = carrier().findTagged("color");
    if (const auto* paint = panel ? panel->get<platform::MeshRenderer>() : nullptr)
        paintModel(*rocket, {paint->look().colour, paint->look().colour});
}

void rocketLauncherVeh::resetRocket() {
    angleRocket_ = false;
    object().setLocalRotation(platform::noRotation);
    showRocket(true);
}

void rocketLauncherVeh::showRocket(bool on) {
    for (auto* part : object().allInChildren<platform::MeshRenderer>()) part->switchOn(on);
}

}  // namespace game
