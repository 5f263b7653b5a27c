/*
 * Models the small plane and the two parachutes, each in one go from shapes that are placed by
 * their underside. The plane stands with its wheels at height 0 and names its doors as the
 * helicopters do, so that the same lookup fits both. The parachutes are single pieces without
 * parts or markers, built about an origin that lies below the canopy.
 */
#include "content/air/aircraftModels.h"
#include "content/models/slots.h"
#include "content/vehicles/carKit.h"

namespace content {

/// An open two-decker's little sister: one low wing with stripes that show from above.
Model smallPlane() {
    CarKit m(CarShape{});
    m.profile(paint,
              {{1.5f, 0.62f},
               {1.5f, 1.28f},
               {0.5f, 1.4f},
               {-0.6f, 1.34f},
               {-2.7f, 1.12f},
               {-2.7f, 0.9f},
               {-0.6f, 0.55f},
               {0.9f, 0.5f}},
              0.86f)
        .bevel(0.07f);
    // Its axis is at 0.48 + 0.44 = 0.92, the height of the propeller's hub; the two belong
    // together.
    m.cylinder(paintSecond, {0, 0.48f, 1.62f}, 0.44f, 0.42f, Axis::z, 10).ends(darkMetal);
    m.profile(glass, {{0.55f, 1.38f}, {0.3f, 1.72f}, {0.22f, 1.72f}, {0.4f, 1.38f}}, 0.7f);

    m.box(paint, {0, 0.62f, 0.55f}, {6.8f, 0.13f, 1.25f}).taper(1, 0.75f).bevel(0.03f);
    // As thick as the wing but 0.02 higher, so that the stripes come out on top.
    for (float x : {1.5f, 2.9f}) m.box(paintSecond, {x, 0.64f, 0.55f}, {0.5f, 0.13f, 1.06f}).both();
    m.box(paint, {0, 1.02f, -2.4f}, {2.3f, 0.08f, 0.66f});
    for (float x : {0.9f}) m.box(paintSecond, {x, 1.04f, -2.4f}, {0.34f, 0.08f, 0.6f}).both();
    m.profile(paintSecond, {{-2.05f, 1.12f}, {-2.5f, 1.95f}, {-2.85f, 1.95f}, {-2.8f, 1.0f}}, 0.1f);

    m.box(black, {0, 1.36f, -0.05f}, {0.6f, 0.02f, 0.8f});
    m.rider({0, 1.0f, -0.1f});
    m.marker("NoDoor", {0, 1.3f, 0});
    for (float x : {-1.0f, 1.0f}) {
        const std::string side = x < 0 ? "left" : "right";
        m.marker(side + "Door", {x * 0.5f, 1.2f, -0.4f});
        // At z -0.7 this is behind the wing, whose rear edge is at about -0.08, so nobody is put
        // down inside it.
        m.marker(side + "DoorPoint", {x * 1.1f, 0, -0.7f}, x < 0 ? 90.0f : -90.0f);
    }

    constexpr float radius = 0.3f;
    for (float x : {-1.0f, 1.0f}) {
        const std::string side = x < 0 ? "L" : "R";
        m.box(trim, {x * 0.85f, 0.3f, 0.9f}, {0.08f, 0.4f, 0.1f});
        // The tyre is placed by its underside at 0, but the pivot is at the height of the axle, so
        // that it rolls instead of swinging.
        m.part("wheelF" + side, {x * 0.95f, radius, 0.9f}, [&] {
            m.cylinder(tyre, {x * 0.95f, 0, 0.9f}, radius, 0.18f, Axis::x, 12).ends(rim);
        });
        // Only places, with nothing to see: the one tail wheel that is drawn stands between them
        // and does not turn.
        m.marker("wheelR" + side, {x * 0.5f, radius, -2.2f});
    }
    m.box(trim, {0, 0.2f, -2.3f}, {0.06f, 0.8f, 0.1f});
    m.cylinder(tyre, {0, 0, -2.3f}, 0.14f, 0.1f, Axis::x, 8);

    // The front of the cowl is at z 1.83, so the blades turn 0.12 ahead of it.
    const vec3 hub(0, 0.92f, 1.95f);
    m.part("propeller", hub, [&] {
        m.box(darkMetal, hub - vec3(0, 0.95f, 0), {0.16f, 1.9f, 0.05f});
        for (float y : {-0.97f, 0.77f}) m.box(yellow, hub + vec3(0, y, 0), {0.2f, 0.2f, 0.1f});
        m.cylinder(paintSecond, hub - vec3(0, 0.14f, 0), 0.14f, 0.3f, Axis::z, 8).taper(0.3f, 0.3f);
    });
    return m.build();
}

Model parachute() {
    platform::ModelBuilder m;
    constexpr float high = 1.7f, radius = 1.05f;
    // Eight wedges of 45 degrees. The number has to be even, or two of the same colour would meet
    // where the circle closes.
    for (int i = 0; i < 8; ++i)
        m.place(vec3(0), 45.0f * static_cast<float>(i), [&] {
            const int colour = i % 2 ? white : red;
            // The outer panel is tipped by 32 degrees and the inner one, 0.22 higher, by just 10,
            // which rounds the canopy.
            m.box(colour, {0, high, radius * 0.72f}, {0.84f, 0.07f, 0.62f}).turn(0, 32).taper(0.75f, 1);
            m.box(colour, {0, high + 0.22f, radius * 0.25f}, {0.46f, 0.07f, 0.52f}).turn(0, 10);
            // The cord leans outwards as it rises, from near the middle above the neck to almost
            // the rim.
            m.box(rope, {0, 0.1f, radius * 0.5f}, {0.02f, high * 1.08f, 0.02f}).turn(0, 32);
        });
    return m.build();
}

/// A wing, for whoever lives on that.
Model stuntParachute() {
    platform::ModelBuilder m;
    constexpr float high = 1.6f;
    // Cells sit 0.42 apart and are 0.43 wide, so they overlap a little. Height falls with the
    // square of the distance: the outermost are 0.45 lower and tilted by 24 degrees.
    for (int i = -3; i <= 3; ++i) {
        const auto x = static_cast<float>(i);
        // -3 % 2 is -1, which still counts as true, so left and right get the same colours.
        m.box(i % 2 ? yellow : black, {0.42f * x, high - 0.05f * x * x, 0}, {0.43f, 0.16f, 0.95f}).turn(0, 0, -8 * x);
    }
    for (float x : {-0.7f, 0.7f}) m.box(rope, {x * 0.5f, 0.05f, 0}, {0.02f, high * 0.98f, 0.02f}).turn(0, 0, -x * 35);
    return m.build();
}

}  // namespace content
