/*
 * Moves one light angle between 0 and 180 and derives the colours, the sun's strength and
 * direction, and the globe's turn from it. At either horizon the direction flips and the angle
 * runs back. lightManagerV2 advances by frame time, so it is meant to run once a frame after
 * onStart has chosen the angle and direction.
 */
#include "older/lightManager.h"

#include <cmath>

#include "avatar/characterInput.h"
#include "platform/render/light.h"
#include "services/cameraScript.h"
#include "services/soundManager.h"
#include "world/Grid.h"

namespace game {

void lightManager::onStart() {
    constexpr int nightsInHundred = 25;
    testAngleLight = static_cast<float>(engine().random.range(30, 140));
    if (engine().random.range(0, 100) < nightsInHundred) direction = -1;
    soundManager = find<game::soundManager>("soundManager");
    if (soundManager) soundManager->lightManager = this;
}

void lightManager::lightManagerV2() {
    const float time = engine().clock.frameTime();
    const float fromZenith = std::abs(90 - testAngleLight);
    // The angle hurries near the horizon: at 175 it is 85 from the zenith and moves 12 degrees a
    // second.
    const float speed = fromZenith > 80 ? 12 : fromZenith > 20 ? 5 : earthRotationSpeed * (isNight() ? 2.0f : 1.0f);
    testAngleLight += speed * time * static_cast<float>(direction);
    // 0 at the horizon, 1 at the zenith; an angle of 30 gives 1/3.
    colorPosition = (90 - std::abs(90 - testAngleLight)) / 90;
    if (testAngleLight > 180) turn(180);
    if (testAngleLight < 0) turn(0);

    targetYrot = platform::lerp(targetYrot, isNight() ? -70.0f : 70.0f, 2 * time);
    turnGlobe();
    const vec3 colour = (isNight() ? colorGradNight : colorGradDay).at(colorPosition);
    if (waterPartLight) waterPartLight->colour = colour;
    engine().stage.ambient = ambientGrad.at(colorPosition);
    if (!sunLightSource) return;
    sunLightSource->colour = colour;
    // Full height gives maxLightIntensity, the horizon the midpoint between that and 1: 0.6
    // becomes 0.8.
    sunLightSource->intensity = maxLightIntensity + (1 - maxLightIntensity) * (1 - colorPosition) * 0.5f;
    sunLightSource->object().setLocalRotation(platform::rotationOf(testAngleLight, targetYrot, 60));
}

void lightManager::turn(float horizon) {
    // Without this reset, a shorter next frame could leave the angle beyond the horizon and flip
    // the direction again.
    testAngleLight = horizon;
    direction = -direction;
    const SceneObject* followed = mainCamera ? mainCamera->mainCar.get() : nullptr;
    if (followed && followed->get<characterInput>() && soundManager) soundManager->switchDayNightWhileWalking();
}

/// The globe turns once while the player crosses the map and the sea around it.
void lightManager::turnGlobe() {
    if (!globeLight || !levelGenerator || !mainCamera || !mainCamera->mainCar) return;
    const auto edge = static_cast<float>(levelGenerator->mapEdgeSize);
    const float x = mainCamera->mainCar->position().x + static_cast<float>(levelGenerator->mapEdgeSize / 2);
    const float way = x / (8 * (edge + static_cast<float>(levelGenerator->gridSizeX)));
    const vec3 tilt = platform::anglesOf(globeLight->localRotation());
    // The two forms agree at 180 and differ by a full turn at 0, so the globe does not jump there.
    const float yaw = (isNight() ? testAngleLight : 360 - testAngleLight) + way * 360;
    globeLight->setLocalRotation(platform::rotationOf(tilt.x, yaw, tilt.z));
}

void lightManager::mixColor(float mixValue) {
    // mixValue must not be negative, nor mixInt 0. With 0.25 and 4, half is white and half a blend
    // of one part orange to three white.
    const float white = std::sqrt(mixValue), weight = static_cast<float>(mixInt);
    mixedColor = (1 - white) * (orangeColor + whiteColor * (weight - 1)) / weight + white * whiteColor;
    if (sunLightSource) sunLightSource->colour = mixedColor;
}

}  // namespace game
