/*
 * Drives the light from one angle, sweep_, which runs from -90 to 90 and flips night when it
 * starts over. Each frame turns the pivot, reads the gradients at that angle and eases the ambient
 * light, sun colour and brightness towards their targets. setmpLight holds the angle at noon.
 */
#include "world/building/lightManagerNew.h"

#include <algorithm>
#include <cmath>

#include "platform/render/light.h"
#include "services/soundManager.h"

namespace game {

namespace {
constexpr float dusk = 0.66f, dark = 0.78f;  // parts of the sun's way from noon: between them lamps light up
}

void lightManagerNew::onStart() {
    constexpr int nightsInHundred = 20;
    // If setmpLight came first, a random start would undo its noon.
    if (!stopped_) {
        night = engine().random.range(0, 100) < nightsInHundred;
        sweep_ = static_cast<float>(engine().random.range(-40, 40));
    }
    if (auto* sounds = find<soundManager>("soundManager")) sounds->lightManager = this;
}

void lightManagerNew::onFrame() {
    using platform::lerp;
    const float time = engine().clock.frameTime();
    if (!stopped_) {  // lingers overhead and hurries through dawn and dusk
        // At 0 degrees low is 1 and the speed is doubled; at 90 it is 3, which makes the factor 1
        // + 81 = 82.
        float low = std::abs(sweep_) / 45 + 1;
        sweep_ += time * (night ? shiftSpeedNight : shiftSpeedDay) * (1 + std::pow(low, 4.0f));
    }
    if (sweep_ > 90) {
        sweep_ = -90;
        night = !night;
    }
    if (lightPivot) lightPivot->setRotation(platform::rotationOf(pivotXrot, -0.25f * sweep_, sweep_));

    const float hour = (sweep_ + 90) / 180;
    vec3 sun = (lerpToLightning ? lightningColorGrad : night ? colorGradNight : colorGradDay).at(hour);
    vec3 ambient = lerpToLightning ? lightningColorAmbientGrad.at(lightningColorFloat)
                                   : (night ? ambientGradNight : ambientGrad).at(hour);
    platform::Stage& stage = engine().stage;
    stage.ambient = lerp(stage.ambient, mood.value_or(ambient), time);
    // By day at 64.8 degrees the way is 0.72, halfway between dusk and dark, so the lamps are at
    // 0.5.
    stage.lampsOn = night ? 1 : std::clamp((std::abs(sweep_) / 90 - dusk) / (dark - dusk), 0.0f, 1.0f);
    intensity_ = lerp(intensity_, intensityTarget_, time / 5);
    if (!mainLight) return;
    mainLight->colour = lerp(mainLight->colour, sun, time);
    mainLight->intensity = intensity_;
}

void lightManagerNew::setmpLight() {
    stopped_ = true;
    night = false;
    sweep_ = 0;
}

// level must be an index within lightIntensityLevel. Unless immidiate is set, onFrame eases the
// brightness there over several seconds.
void lightManagerNew::switchLightIntensity(int level, bool immidiate) {
    intensityTarget_ = lightIntensityLevel[level];
    if (immidiate) intensity_ = intensityTarget_;
}

}  // namespace game
