#pragma once

#include <optional>
#include <vector>

#include "core/daylight.h"
#include "platform/render/gradient.h"

namespace platform {
class Light;
}

namespace game {

/// The sun: day and night, and the dark light of a storm.
class lightManagerNew : public Daylight {
public:
    using Gradient = platform::Gradient;

    // --- scene values; the gradients run from the sun's rise to its set, or through the night
    Ref<SceneObject> lightPivot;             ///< turns and carries the sun
    Ref<platform::Light> mainLight;          ///< the sun
    float pivotXrot = 0;                     ///< degrees, tilt of the sun's way
    float shiftSpeedDay = 0.1f;              ///< degrees per second at noon; 0.1: a day lasts three and a half minutes
    float shiftSpeedNight = 0.2f;            ///< the same at midnight
    Gradient colorGradDay, colorGradNight;   ///< of the sun or the moon
    Gradient ambientGrad, ambientGradNight;  ///< of the light from all sides
    Gradient lightningColorGrad, lightningColorAmbientGrad;  ///< both in a storm; the second by its progress
    std::vector<float> lightIntensityLevel;                  ///< by level theme

    // --- read and written by others
    bool night = false;                  ///< the lamps are lit, the owl calls
    bool lerpToLightning = false;        ///< the light follows the storm's colours
    float lightningColorFloat = 0;       ///< how far the storm is, 0 its start .. 1
    std::optional<platform::vec3> mood;  ///< the light from all sides has this colour meanwhile

    bool isNight() const override { return night; }
    void setmpLight();                                     ///< online: noon for good
    void switchLightIntensity(int level, bool immidiate);  ///< the level theme's brightness

    void onStart() override;
    void onFrame() override;

private:
    float sweep_ = 0;  // degrees, -90 rise .. 90 set
    bool stopped_ = false;
    float intensity_ = 0.7f, intensityTarget_ = 0.7f;
};

}  // namespace game
