/*
 * Loads a truck with a ringed barrel and puts it on a traffic chassis marked as a tanker. The
 * chassis goes on the root first, then the model with its own colour for the paint slot, which the
 * cab is drawn in.
 */
#include "content/vehicles/fuelTanker.h"

#include "content/models/palette.h"
#include "content/vehicles/cars.h"
#include "content/vehicles/families.h"
#include "content/vehicles/vehicleRow.h"
#include "vehicles/healthManager.h"

namespace content {

namespace {

/// Seen from above, the long shining barrel and its red stripe say what it is full of.
Model fuelTanker() {
    CarKit c = truck(5.4f, 1.4f, 1.85f, {.front = Lights::square, .upgrades = false});
    // Rear and front bound the load behind the cab, whose back wall is at 2.7 - 1.4 = 1.3. The
    // other measures follow from them: middle is -0.725 and the barrel 3.71 long.
    constexpr float rear = -2.6f, front = 1.15f, middle = (rear + front) / 2, height = 1.42f, radius = 0.78f;
    constexpr float length = front - rear - 0.04f;  // ends inside the outer rings
    c.box(darkMetal, {0, 0.6f, middle}, {1.14f, 0.14f, length});
    c.pipe(metal, {0, height, middle}, radius, length, 12);
    for (const float z : {rear + 0.1f, middle, front - 0.1f}) c.pipe(red, {0, height, z}, radius + 0.03f, 0.2f, 12);
    // Sunk 0.03 into the top of the barrel so no gap shows under its flat foot. With 0.07 of
    // height it ends 0.04 above the barrel, just over the rings at 0.03.
    c.box(red, {0, height + radius - 0.03f, middle}, {0.3f, 0.07f, front - rear - 0.3f});
    for (const float z : {-1.6f, -0.1f}) c.cylinder(darkMetal, {0, height + radius, z}, 0.2f, 0.12f);
    c.box(yellow, {0, 1.2f, rear - 0.02f}, {0.5f, 0.5f, 0.06f});
    return c.finish();
}

}  // namespace

void buildFuelTanker(platform::SceneObject& root) {
    addTrafficChassis(root, "vanOrTruck", 3400, 1400, lorryEngine).tanker = true;
    wearInTraffic(root, "fuelTanker", fuelTanker, {{paint, rgb(0xF4F6F8)}});
}

}  // namespace content
