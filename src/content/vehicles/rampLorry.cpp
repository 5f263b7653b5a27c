/*
 * Builds a traffic lorry whose ramp slopes down towards the road behind it. The drawing and the
 * trigger share the constants for the ramp's foot and width, so both follow when these change.
 * buildRampLorry links the trigger and the driver, which both carry a mark for the jump truck.
 */
#include "content/vehicles/rampLorry.h"

#include <cmath>

#include "content/models/palette.h"
#include "content/vehicles/cars.h"
#include "content/vehicles/families.h"
#include "content/vehicles/vehicleRow.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/physics/collider.h"
#include "traffic/driveTrafficCar.h"
#include "vehicles/vlonderJumpTrigger.h"

namespace content {

using namespace platform;

namespace {

constexpr float foot = -3.5f, top = 1.1f, height = 1.9f, width = 1.86f;  // of the ramp: z, z, units, units

/// Arrows that glow point the way, since one comes up from behind and by night too.
void arrows(CarKit& c) {
    // The rise per unit of z is 1.9 / 4.6, about 0.41, so the arrows at -1.5 lie 0.83 up and tilt
    // by 22 degrees with the surface.
    const float slope = height / (top - foot), pitch = -std::atan(slope) / degreesToRadians;
    for (float z : {-2.7f, -1.5f, -0.3f})
        for (float side : {-1.0f, 1.0f})
            c.box(lightAmber, {side * 0.33f, (z - foot) * slope, z}, {0.8f, 0.06f, 0.26f}).turn(side * 32, pitch);
}

Model rampLorry() {
    CarKit c = truck(5.4f, 1.45f, 1.85f);
    c.profile(metal, {{foot, 0.04f}, {top, height}, {top, height - 0.16f}, {foot + 0.5f, 0.08f}}, width);
    for (float side : {-1.0f, 1.0f})
        c.place({side * width / 2, 0, 0}, 0, [&] {
            c.profile(paint, {{foot + 0.4f, 0.1f}, {foot + 0.4f, 0.34f}, {top, height + 0.14f}, {top, height - 0.3f}},
                      0.1f);
        });
    arrows(c);
    for (float z : {0.9f, -0.6f}) c.box(trim, {0.7f, 0.5f, z}, {0.14f, (z - foot) * 0.4f - 0.5f, 0.14f}).both();
    return c.finish();
}

}  // namespace

void buildRampLorry(SceneObject& root) {
    addTrafficChassis(root, "vanOrTruck", 2000, 1200, lorryEngine);
    wearInTraffic(root, "rampLorry", rampLorry, {{paint, rgb(0xE8402E)}, {paintSecond, rgb(0xF6C52E)}});
    // The pointer is used at once, so driveTrafficCar must be on the root by now.
    auto& driver = *root.get<game::driveTrafficCar>();
    driver.isJumpTruck = true;

    SceneObject& ramp = root.scene().make("ramp", &root);
    ramp.setLayer(game::ignoreRays);  // drivers look at the lorry behind it
    // Centred 0.7 behind the foot and 1.5 deep, it reaches from -4.95 to -3.45 and so meets a car
    // just before the ramp does.
    ramp.add<BoxCollider>(vec3(width, 1.2f, 1.5f), vec3(0, 0.8f, foot - 0.7f), Collider::Role::trigger);
    ramp.add<game::vlonderJumpTrigger>().isTruck = true;
    driver.jumpTruckCollider = ramp;
}

}  // namespace content
