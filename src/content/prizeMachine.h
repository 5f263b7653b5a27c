#pragma once

#include <array>

#include "platform/ref.h"
#include "platform/scene/sceneObject.h"

namespace game {
class slotWheel;
}

namespace content {

/// The prize machine, which looks along +z and stands on y 0: 3.6 units high, 3.3 wide.
struct PrizeMachine {
    platform::SceneObject& body;
    game::slotWheel &rarityWheel, &categoryWheel;
    platform::SceneObject& knob;  ///< of the lever
};
PrizeMachine addPrizeMachine(platform::Scene& scene);

}  // namespace content
