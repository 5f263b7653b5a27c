/*
 * Sets the echo of the ears each frame from the tagged middle that gives the most, so overlapping
 * places don't add up.
 */
#include "services/echoOfHouses.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "platform/audio/audioSource.h"

namespace game {

void echoOfHouses::onFrame() {
    auto* ears = get<platform::AudioListener>();
    if (!ears) return;
    constexpr float edge = 40;  // units over which it fades
    float echo = 0;
    for (const SceneObject* middle : scene().allTagged("reverb")) {
        // Negative inside the radius, where the clamp holds the echo at strongest. With radius 100
        // and strongest 0.5, a distance of 120 gives 0.25.
        const float outside = glm::distance(middle->position(), object().position()) - radius;
        echo = std::max(echo, strongest * std::clamp(1 - outside / edge, 0.0f, 1.0f));
    }
    ears->echo = echo;
}

}  // namespace game
