/*
 * Keeps a light in the stage's list while it is enabled.
 */
#include "platform/render/light.h"

#include "platform/engine.h"

namespace platform {

void Light::onEnable() {
    engine().stage.lights.push_back(this);
}
void Light::onDisable() {
    std::erase(engine().stage.lights, this);
}

}  // namespace platform
