#include "content/scenes/daylight.h"

#include "platform/render/light.h"
#include "world/building/lightManagerNew.h"

namespace content {

game::lightManagerNew& addDaylight(platform::Scene& scene) {
    platform::SceneObject& pivot = scene.makeTagged("lightPivot");
    platform::SceneObject& sun = scene.make("sun", &pivot);
    sun.setLocalRotation(platform::rotationOf(90, 0));  // shines down when the pivot stands upright
    auto& light = pivot.add<game::lightManagerNew>();
    light.mainLight = sun.add<platform::Light>();
    light.lightPivot = pivot;
    // From behind the viewer's left shoulder, so that one wall of each house lies in its own shade.
    light.pivotXrot = -42;
    pivot.setRotation(platform::rotationOf(light.pivotXrot, 0));

    // Warm light and cool shade by day, and gold at both ends that begins early, since the sun hurries there; above 1,
    // since low light grazes the ground. Nights are hardly blue, or red cars would be brown.
    light.colorGradDay.keys = {{0, {1.05f, 0.56f, 0.44f}},     {0.1f, {1.6f, 1.06f, 0.66f}},
                               {0.2f, {1.4f, 1.12f, 0.78f}},   {0.35f, {1.04f, 0.97f, 0.87f}},
                               {0.65f, {1.04f, 0.97f, 0.87f}}, {0.8f, {1.48f, 1.12f, 0.68f}},
                               {0.9f, {1.7f, 1.02f, 0.54f}},   {1, {1.15f, 0.5f, 0.42f}}};
    light.ambientGrad.keys = {{0, {0.42f, 0.42f, 0.56f}},   {0.12f, {0.47f, 0.51f, 0.62f}},
                              {0.3f, {0.5f, 0.55f, 0.65f}}, {0.5f, {0.51f, 0.56f, 0.66f}},
                              {0.7f, {0.5f, 0.55f, 0.65f}}, {0.88f, {0.48f, 0.49f, 0.61f}},
                              {1, {0.42f, 0.4f, 0.56f}}};
    light.colorGradNight.keys = {{0, {0.4f, 0.34f, 0.46f}},
                                 {0.15f, {0.44f, 0.49f, 0.64f}},
                                 {0.85f, {0.44f, 0.49f, 0.64f}},
                                 {1, {0.46f, 0.34f, 0.42f}}};
    light.ambientGradNight.keys = {{0, {0.38f, 0.35f, 0.5f}},
                                   {0.15f, {0.33f, 0.37f, 0.5f}},
                                   {0.85f, {0.33f, 0.37f, 0.5f}},
                                   {1, {0.4f, 0.36f, 0.5f}}};
    light.lightningColorGrad.keys = {{0, {0.52f, 0.55f, 0.62f}}};
    light.lightningColorAmbientGrad.keys = {{0, {0.42f, 0.46f, 0.56f}}, {1, {0.2f, 0.23f, 0.34f}}};
    light.lightIntensityLevel = {1, 1, 1.06f, 0.96f, 1, 1};
    light.switchLightIntensity(0, true);
    return light;
}

}  // namespace content
