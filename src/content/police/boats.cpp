#include "content/models/slots.h"
#include "content/police/unitModels.h"
#include "platform/render/modelBuilder.h"

namespace content {

using platform::Axis;
using platform::Model;
using platform::ModelBuilder;
using platform::vec2;
using platform::vec3;

namespace {

/// Drawn with its bow at +z and its waterline at y 0, then turned: the game's boats face their stern.
class Boat : public ModelBuilder {
public:
    Boat(float length, float width, float deck) : length(length), width(width), deck(deck) {}

    const float length, width, deck;
    float stern() const { return -length / 2; }

    void hull(int band) {
        slab(paintSecond, 0.9f, -0.4f, 0.3f);
        slab(paint, 1, -0.1f, deck + 0.1f);
        slab(band, 1.015f, deck - 0.26f, 0.12f);
        slab(wood, 0.86f, deck - 0.1f, 0.13f);
        slab(paint, 0.8f, deck, 0.06f);
        slab(wood, 0.74f, deck, 0.07f);
    }

    void engines(std::initializer_list<float> places) {
        for (float x : places) {
            box(trim, {x, -0.3f, stern() - 0.12f}, {0.26f, 0.9f, 0.24f});
            box(black, {x, deck - 0.1f, stern() - 0.14f}, {0.34f, 0.42f, 0.42f}).bevel(0.06f);
        }
    }

    /// Where water carries it, as high above the waterline as the sea lies below the land; the engines are at the first
    /// two.
    void floats() {
        constexpr float seaLevel = 1.2f;
        const float x = width * 0.4f, z = length * 0.36f;
        for (vec2 corner : {vec2(x, -z), {-x, -z}, {x, z}, {-x, z}}) marker("float", {corner.x, seaLevel, corner.y});
    }

    void lights(vec3 foot, float width) {
        box(black, foot, {width + 0.06f, 0.06f, 0.28f});
        part("redLight", [&] { box(sirenRed, foot + vec3(-width / 4, 0.04f, 0), {width / 2 - 0.04f, 0.16f, 0.25f}); });
        part("blueLight", [&] { box(sirenBlue, foot + vec3(width / 4, 0.04f, 0), {width / 2 - 0.04f, 0.16f, 0.25f}); });
    }

private:
    /// One layer of the hull, pointed at the bow.
    void slab(int slot, float share, float foot, float height) {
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
};

Model finished(float length, float width, float deck, const std::function<void(Boat&)>& draw) {
    Boat boat(length, width, deck);
    boat.place(vec3(0), 180, [&] {
        draw(boat);
        boat.floats();
    });
    return boat.build();
}

void addCabin(Boat& b, float z, float length, float height, int slot) {
    b.box(slot, {0, b.deck, z}, {b.width * 0.56f, height, length}).taper(0.88f, 0.8f).bevel(0.05f);
    b.box(glass, {0, b.deck + height * 0.5f, z}, {b.width * 0.56f, height * 0.3f, length}).taper(0.96f, 0.92f);
}

}  // namespace

Model policeBoat() {
    return finished(5, 2, 0.6f, [](Boat& b) {
        b.hull(paintSecond);
        addCabin(b, 0.2f, 1.4f, 0.9f, paint);
        b.lights({0, b.deck + 0.9f, 0.2f}, 0.9f);
        b.engines({-0.4f, 0.4f});
    });
}

Model tliBoat() {
    return finished(5.4f, 1.8f, 0.5f, [](Boat& b) {
        b.hull(paintSecond);
        for (float x : {-0.3f, 0.0f, 0.3f}) b.box(stripe, {x, b.deck + 0.02f, 1.1f}, {0.16f, 0.07f, 0.9f});
        b.box(glassLight, {0, b.deck, 0.25f}, {1.1f, 0.4f, 0.05f}).lean(0, -0.2f);
        for (float x : {-0.3f, 0.3f}) b.box(seat, {x, b.deck, -0.5f}, {0.4f, 0.4f, 0.4f}).bevel(0.05f);
        b.box(trim, {0.7f, b.deck, -1.5f}, {0.08f, 0.8f, 0.2f}).both();
        b.lights({0, b.deck + 0.8f, -1.5f}, 1.4f);
        b.engines({-0.5f, 0, 0.5f});
    });
}

Model armyBoat() {
    return finished(5.8f, 2.2f, 0.7f, [](Boat& b) {
        b.hull(paintSecond);
        addCabin(b, -0.3f, 1.5f, 0.9f, paint);
        b.cylinder(stripe, {0, b.deck + 0.9f, -0.3f}, 0.38f, 0.04f, Axis::y, 14);
        b.cylinder(paint, {0, b.deck + 0.92f, -0.3f}, 0.19f, 0.04f, Axis::y, 5);
        const vec3 foot(0, b.deck, 1.3f);
        b.part("gunPivot", foot, [&] {
            b.cylinder(darkMetal, foot, 0.08f, 0.4f, Axis::y, 6);
            b.box(paintSecond, foot + vec3(0, 0.2f, 0.2f), {0.66f, 0.42f, 0.06f});
            b.part("gun", foot, [&] {  // recoils
                for (float x : {-0.08f, 0.08f})
                    b.cylinder(darkMetal, foot + vec3(x, 0.36f, 0.55f), 0.04f, 0.8f, Axis::z, 6);
                b.marker("muzzle", foot + vec3(0, 0.4f, 1));
            });
        });
        b.engines({-0.6f, 0, 0.6f});
    });
}

}  // namespace content
