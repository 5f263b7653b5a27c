#include "world/building/trafficLight.h"

#include <cmath>

#include "core/run.h"

namespace game {

void trafficLight::onFrame() {
    if (!gameManager_) gameManager_ = find<Run>("gameManager");
    constexpr int pause = 5;  // degrees: so far below the last green heading lies the value at which all wait
    const int phase = gameManager_ ? gameManager_->allowedDirection : 0;
    const int heading = std::abs(object().forward().x) > 0.5f ? 90 : 0;
    auto isAlong = [&](int degrees) { return (degrees - heading) % 180 == 0; };
    const SceneObject* shining = isAlong(phase) ? green.get() : isAlong(phase + pause) ? amber.get() : red.get();
    for (const Ref<SceneObject>& lamp : {red, amber, green})
        if (lamp && lamp->isSwitchedOn() != (lamp.get() == shining)) lamp->setActive(lamp.get() == shining);
}

}  // namespace game
