#pragma once

#include "core/daylight.h"
#include "platform/render/gradient.h"

namespace platform {
class Light;
}

namespace game {

class Grid;
class cameraScript;
class soundManager;

/// Day and night from one angle that swings from 0 to 180 degrees and back. `lightManagerNew` has replaced it; it acts
/// only in a scene that carries it.
class lightManager : public Daylight {
public:
    // --- scene values; the gradients run from the horizon to the zenith
    Ref<platform::Light> sunLightSource;
    Ref<platform::Light> waterPartLight;  ///< over the water, in the sun's colour
    Ref<SceneObject> globeLight;          ///< of the world's globe
    Ref<cameraScript> mainCamera;
    Ref<Grid> levelGenerator;
    float earthRotationSpeed = 1;     ///< degrees per second around the zenith
    float maxLightIntensity = 0.65f;  ///< at the zenith
    platform::Gradient colorGradDay, colorGradNight, ambientGrad;
    vec3 whiteColor{1}, orangeColor{1, 0.6f, 0.3f};
    int mixInt = 2;  ///< weight of white in `mixColor`

    Ref<game::soundManager> soundManager;
    float testAngleLight = 360;  ///< degrees, the sun's height; drawn at the start
    int direction = 1;           ///< 1: day, it rises; -1: night, it falls
    float targetYrot = 70;       ///< degrees, the sun's yaw
    float colorPosition = 0;     ///< 0 at the horizons .. 1 at the zenith
    vec3 mixedColor{1};

    bool isNight() const override { return direction < 0; }
    void mixColor(float mixValue);  ///< 0: orange and white, 1: white

    void onStart() override;
    void onFrame() override { lightManagerV2(); }

private:
    void lightManagerV2();
    void turn(float horizon);
    void turnGlobe();
};

}  // namespace game
