/*
 * Builds the common kinds of car from a set of measures and returns the CarKit unfinished, so the
 * caller can add shapes and then call finish. Saloon and wagon share one sequence and differ only
 * in the cabin; roadster, truck and bus have their own. All of them end up in equip for lights,
 * bumpers and wheels. Saloon, wagon and roadster call upgrades if the details say so, while truck
 * and bus leave that to the caller.
 */
#include "content/vehicles/families.h"

#include <functional>

namespace content {

namespace {

void equip(CarKit& car, const Details& details) {
    car.lights(details.front, details.rear);
    car.bumpers(details.bumper);
    car.wheels(details.rims);
}

// Runs addCabin between the body and the fittings, before it returns, so the callback may hold
// references to its caller's arguments. The car itself is handed back by value.
CarKit closedCar(const CarShape& shape, const Details& details, const std::function<void(CarKit&)>& addCabin) {
    CarKit car(shape);
    car.body();
    addCabin(car);
    car.mirrors();
    // The door is always 0.9 long and moves with the foot of the windscreen: with screenFoot 0.95
    // it runs from 0.65 back to -0.25.
    car.doors(shape.screenFoot - 0.3f, shape.screenFoot - 1.2f);
    equip(car, details);
    // Halfway along the roof: from 0.1 to -0.4 the middle is -0.15.
    car.lightBar({0, shape.roof + 0.05f, (shape.roofFront + shape.roofRear) / 2});
    if (details.upgrades) car.upgrades();
    return car;
}

}  // namespace

CarKit saloon(const CarShape& shape, const Details& details) {
    return closedCar(shape, details, [](CarKit& car) { car.cabin(); });
}

CarKit wagon(const CarShape& shape, std::initializer_list<vec2> windows, const Details& details) {
    return closedCar(shape, details, [&](CarKit& car) { car.solidCabin(windows); });
}

// Here seats is a place along z, not a number of seats.
CarKit roadster(const CarShape& shape, float seats, const Details& details) {
    CarKit car(shape);
    car.body();
    car.box(black, {0, shape.belt - 0.1f, seats}, {shape.width - 0.36f, 0.115f, 1.0f});
    car.openSeats(seats, shape.belt - 0.25f);
    car.box(glassLight, {0, shape.bonnet - 0.05f, shape.screenFoot - 0.08f}, {shape.width - 0.3f, 0.36f, 0.04f})
        .taper(0.88f, 1)
        .lean(0, -0.2f);
    equip(car, details);
    car.lightBar({0, shape.bonnet + 0.3f, shape.screenFoot - 0.28f});
    if (details.upgrades) car.upgrades();
    return car;
}

// The cab fills the front cabLength and the frame the rest. With length 5.8 and cabLength 1.7, end
// is 2.9 and the back wall is at 1.2. The height has to be above 1.22, or the side windows would
// have their top below their foot; a cab of 0.62 or less turns them inside out lengthwise.
CarKit truck(float length, float cabLength, float height, const Details& details) {
    float end = length / 2;
    CarShape shape{.length = length,
                   .width = 1.8f,
                   .sill = 0.36f,
                   .nose = 0.98f,
                   .bonnet = 1.02f,
                   .belt = 1.02f,
                   .tail = 0.62f,
                   .roof = height,
                   .screenFoot = end - 0.06f,
                   .roofFront = end - 0.28f,
                   .roofRear = end - cabLength,
                   .backFoot = end - cabLength,
                   .frontAxle = end - 0.72f,
                   .rearAxle = -end + 0.95f,
                   .wheelRadius = 0.4f,
                   .wheelWidth = 0.3f,
                   .inset = 0.05f,
                   .bed = 0};
    CarKit car(shape);
    // The cab reaches down to the bumper; behind it only the frame goes on.
    float back = shape.backFoot;
    car.profile(paint, {{back, shape.sill}, {back, height}, {shape.roofFront, height}, {end, 1.02f}, {end, shape.sill}},
                shape.width)
        .bevel(0.07f);
    float windowFoot = 1.08f, windowTop = height - 0.14f;
    car.profile(glass,
                {{end + 0.012f, 1.1f},
                 {end - 0.1f, 1.1f},
                 {end - 0.3f, height - 0.12f},
                 {shape.roofFront + 0.05f, height - 0.12f}},
                shape.width - 0.24f);
    // Wider than the cab by 0.02, so this one outline shows as a window on both sides.
    car.profile(
        glass,
        {{back + 0.2f, windowFoot}, {back + 0.2f, windowTop}, {end - 0.42f, windowTop}, {end - 0.2f, windowFoot}},
        shape.width + 0.02f);
    // Centred on the stretch behind the cab and 0.14 shorter than it, which leaves 0.07 free at
    // either end.
    car.box(underbody, {0, 0.42f, -cabLength / 2}, {shape.width - 0.7f, 0.2f, length - cabLength - 0.14f});
    // The cab is drawn here without body, so the room for the wheels is asked for by hand.
    for (float z : {shape.frontAxle, shape.rearAxle}) car.wheelSpace(z);
    car.s.screenFoot = end + 1;  // no bonnet: what stands on the body stands on the frame
    car.s.nose = 0.86f;
    car.doors(end - 0.35f, back + 0.12f);
    equip(car, details);
    car.lightBar({0, height + 0.02f, end - cabLength / 2});
    return car;
}

CarKit bus(float length, float height, const Details& details) {
    float end = length / 2;
    CarShape shape{.length = length,
                   .width = 1.85f,
                   .sill = 0.3f,
                   .nose = 1.0f,
                   .bonnet = 1.0f,
                   .belt = 1.0f,
                   .tail = 1.0f,
                   .roof = height,
                   .screenFoot = end - 0.04f,
                   .roofFront = end - 0.2f,
                   .roofRear = -end + 0.1f,
                   .backFoot = -end + 0.02f,
                   .frontAxle = end - 1.0f,
                   .rearAxle = -end + 1.15f,
                   .wheelRadius = 0.38f,
                   .wheelWidth = 0.28f,
                   .inset = 0.02f,
                   .bed = 0};
    CarKit car(shape);
    car.body();
    car.solidCabin({});
    float low = 1.06f, high = height - 0.2f;
    // Rounds down to whole panes and then stretches them to fill the row. A length of 5 gives 4.4
    // / 0.8 = 5.5, so 5 panes of 0.86, each drawn 0.12 shorter to leave a post. Below a length of
    // 1.4 there are no panes and the loop does nothing.
    int panes = static_cast<int>((length - 0.6f) / 0.8f);
    float pane = (length - 0.7f) / panes;
    for (int i = 0; i < panes; ++i)
        car.box(glass, {0, low, -end + 0.35f + pane * (i + 0.5f)}, {shape.width, high - low, pane - 0.12f});
    car.doors(end - 0.25f, end - 0.6f);
    equip(car, details);
    car.lightBar({0, height + 0.04f, end - 0.8f});
    return car;
}

}  // namespace content
