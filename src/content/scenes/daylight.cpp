#include "content/scenes/daylight.h"

#include "managers/lightManagerNew.h"
#include "platform/render/light.h"

namespace content {

game::lightManagerNew& addDaylight(platform::Scene& scene) {
    platform::SceneObject& pivot = scene.make("lightPivot");
    platform::SceneObject& sun = scene.make("sun", &pivot);
    sun.setLocalRotation(platform::rotationOf(90, 0));  // shines down when the pivot stands upright
    auto& light = pivot.add<game::lightManagerNew>();
    light.mainLight = sun.add<platform::Light>();
    light.lightPivot = pivot;
    // From behind the viewer's left shoulder, so that one wall of each house lies in its own shade.
    light.pivotXrot = -42;
    pivot.setRotation(platform::rotationOf(light.pivotXrot, 0));

    // Warm light and cool shade by day, golden at both ends, blue by night: dark, but never so that the road is lost.
    light.colorGradDay.keys = {{0, {0.50f, 0.28f, 0.26f}}, {0.12f, {0.98f, 0.68f, 0.46f}}, {0.3f, {1, 0.94f, 0.84f}},
                               {0.7f, {1, 0.95f, 0.85f}},  {0.88f, {1, 0.68f, 0.42f}},     {1, {0.48f, 0.26f, 0.30f}}};
    light.ambientGrad.keys = {{0, {0.38f, 0.38f, 0.52f}},
                              {0.2f, {0.48f, 0.52f, 0.64f}},
                              {0.5f, {0.51f, 0.56f, 0.66f}},
                              {0.8f, {0.49f, 0.50f, 0.62f}},
                              {1, {0.40f, 0.36f, 0.52f}}};
    light.colorGradNight.keys = {{0, {0.26f, 0.28f, 0.46f}},
                                 {0.2f, {0.44f, 0.53f, 0.78f}},
                                 {0.8f, {0.44f, 0.53f, 0.78f}},
                                 {1, {0.28f, 0.26f, 0.42f}}};
    light.ambientGradNight.keys = {{0, {0.36f, 0.36f, 0.54f}},
                                   {0.3f, {0.30f, 0.35f, 0.55f}},
                                   {0.7f, {0.30f, 0.35f, 0.55f}},
                                   {1, {0.36f, 0.36f, 0.52f}}};
    light.lightningColorGrad.keys = {{0, {0.52f, 0.55f, 0.62f}}};
    light.lightningColorAmbientGrad.keys = {{0, {0.48f, 0.52f, 0.60f}}, {1, {0.32f, 0.35f, 0.45f}}};
    light.lightIntensityLevel = {1, 1, 1.06f, 0.96f, 1, 1};
    light.switchLightIntensity(0, true);
    return light;
}

}  // namespace content
