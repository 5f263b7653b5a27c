#include "vehicles/gadgets/rocketLauncherVeh.h"

#include <algorithm>
#include <glm/gtc/quaternion.hpp>

#include "platform/render/meshRenderer.h"

namespace game {

void rocketLauncherVeh::onEnable() {
    cancelDelayed();
    resetRocket();
    delay(&rocketLauncherVeh::angle, engine().random.range(0.5f, 2.0f));
}

void rocketLauncherVeh::angle() {
    delay(&rocketLauncherVeh::angle, 6);
    if (!isInUse()) return;
    targetRotation = {65, engine().random.range(-45, 45), 0};
    angleRocket = true;
    delay(&rocketLauncherVeh::shoot, 2);
    delay(&rocketLauncherVeh::resetRocket, 4);
}

void rocketLauncherVeh::onFrame() {
    if (!angleRocket) return;
    const quat aim = platform::rotationOf(targetRotation.x, targetRotation.y);
    const float part = std::min(2 * engine().clock.frameTime(), 1.0f);
    object().setLocalRotation(glm::slerp(object().localRotation(), aim, part));
}

void rocketLauncherVeh::shoot() {
    if (!isInUse()) return;
    showRocket(false);
    if (SceneObject* rocket = throwOut(rocketPrefab, object().position(), vec3(0), "rocketLaunch"))
        rocket->setRotation(object().rotation());
}

void rocketLauncherVeh::resetRocket() {
    angleRocket = false;
    object().setLocalRotation(platform::noRotation);
    showRocket(true);
}

void rocketLauncherVeh::showRocket(bool on) {
    if (auto* model = get<platform::MeshRenderer>()) model->switchOn(on);
}

}  // namespace game
