/*
 * Builds the two objects that light the world and fills in the colours and strengths the light
 * manager works with. The manager sits on the pivot and the light on a child of it, so turning the
 * pivot carries the sun round while the child keeps its own tilt.
 */
#include "content/world/daylight.h"

#include "platform/render/light.h"
#include "world/building/lightManagerNew.h"

namespace content {

game::lightManagerNew& addDaylight(platform::Scene& scene) {
    using platform::vec3;
    platform::SceneObject& pivot = scene.make("sunPivot");
    platform::SceneObject& sun = scene.make("sun", &pivot);
    sun.setLocal(vec3(0), platform::rotationOf(48, 12));

    auto& light = pivot.add<game::lightManagerNew>();
    light.lightPivot = pivot;
    light.mainLight = sun.add<platform::Light>();
    light.shiftSpeedDay = 0.1f;
    light.shiftSpeedNight = 0.2f;
    const vec3 dawn(1, 0.62f, 0.42f), morning(1, 0.88f, 0.72f), noon(1, 0.95f, 0.85f), dusk(1, 0.5f, 0.36f);
    // Positions run from 0 to 1. Morning comes twice, at 0.18 and 0.82, which mirrors the day
    // about noon at 0.5; only the two ends differ.
    light.colorGradDay.keys = {{0, dawn}, {0.18f, morning}, {0.5f, noon}, {0.82f, morning}, {1, dusk}};
    light.ambientGrad.keys = {{0, {0.42f, 0.42f, 0.58f}}, {0.25f, {0.5f, 0.55f, 0.66f}}, {0.75f, {0.5f, 0.55f, 0.66f}},
                              {1, {0.42f, 0.38f, 0.54f}}};
    light.colorGradNight.keys = {{0, {0.3f, 0.3f, 0.5f}}, {0.5f, {0.34f, 0.44f, 0.72f}}, {1, {0.4f, 0.36f, 0.5f}}};
    light.ambientGradNight.keys = {{0, {0.36f, 0.37f, 0.56f}}, {0.5f, {0.29f, 0.35f, 0.56f}}, {1, {0.34f, 0.34f, 0.5f}}};
    // With a single key there is no second colour to blend towards.
    light.lightningColorGrad.keys = {{0, {0.42f, 0.46f, 0.56f}}};
    light.lightningColorAmbientGrad.keys = {{0, {0.44f, 0.48f, 0.58f}}, {1, {0.2f, 0.22f, 0.32f}}};
    light.lightIntensityLevel = {1, 1.1f, 0.92f, 0.95f, 1.05f, 0.95f};  // desert and snow at their brightest and palest
    return light;
}

}  // namespace content
