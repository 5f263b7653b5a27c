#include "content/vehicles/boatKit.h"

namespace content {

void BoatKit::hull(int band, int floor) {
    slab(paintSecond, 0.9f, -0.4f, 0.3f);
    slab(paint, 1, -0.1f, deck + 0.1f);
    slab(band, 1.015f, deck - 0.26f, 0.12f);
    slab(floor, 0.86f, deck - 0.1f, 0.13f);
    slab(paint, 0.8f, deck, 0.06f);
    slab(floor, 0.74f, deck, 0.07f);
}

void BoatKit::cabin(float z, float length, float height, int slot) {
    box(slot, {0, deck, z}, {width * 0.56f, height, length}).taper(0.88f, 0.8f).bevel(0.05f);
    box(glass, {0, deck + height * 0.5f, z}, {width * 0.56f, height * 0.3f, length}).taper(0.96f, 0.92f);
}

void BoatKit::engines(std::initializer_list<float> places) {
    for (float x : places) {
        box(trim, {x, -0.3f, stern() - 0.12f}, {0.26f, 0.9f, 0.24f});
        box(black, {x, deck - 0.1f, stern() - 0.14f}, {0.34f, 0.42f, 0.42f}).bevel(0.06f);
    }
}

void BoatKit::lights(vec3 foot, float width) {
    box(black, foot, {width + 0.06f, 0.06f, 0.28f});
    part("redLight", [&] { box(sirenRed, foot + vec3(-width / 4, 0.04f, 0), {width / 2 - 0.04f, 0.16f, 0.25f}); });
    part("blueLight", [&] { box(sirenBlue, foot + vec3(width / 4, 0.04f, 0), {width / 2 - 0.04f, 0.16f, 0.25f}); });
}

/// As high above the waterline as the sea lies below the land, since boats seek the height 0. The engines push at the
/// first two; the left side comes first, or the boat would lean out of its turns.
void BoatKit::floats() {
    constexpr float seaLevel = 1.2f;
    const float x = width * 0.4f, z = length * 0.36f;
    for (vec2 corner : {vec2(-x, -z), {x, -z}, {-x, z}, {x, z}}) marker("float", {corner.x, seaLevel, corner.y});
}

/// One layer of the hull, pointed at the bow.
void BoatKit::slab(int slot, float share, float foot, float height) {
    const float half = width / 2 * share, end = length / 2 * share;
    place({0, foot + height / 2, 0}, 0, [&] {
        profile(slot,
                {{-end, -half},
                 {end * 0.25f, -half},
                 {end * 0.72f, -half * 0.62f},
                 {end, -0.06f},
                 {end, 0.06f},
                 {end * 0.72f, half * 0.62f},
                 {end * 0.25f, half},
                 {-end, half}},
                height)
            .turn(0, 0, 90);
    });
}

platform::Model boat(float length, float width, float deck, const std::function<void(BoatKit&)>& draw) {
    BoatKit kit(length, width, deck);
    kit.place(vec3(0), 180, [&] {
        draw(kit);
        kit.floats();
    });
    return kit.build();
}

}  // namespace content
