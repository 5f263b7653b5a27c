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
    m.cylinder(paintSecond, {0, 0.48f, 1.62f}, 0.44f, 0.42f, Axis::z, 10).ends(darkMetal);
    m.profile(glass, {{0.55f, 1.38f}, {0.3f, 1.72f}, {0.22f, 1.72f}, {0.4f, 1.38f}}, 0.7f);

    m.box(paint, {0, 0.62f, 0.55f}, {6.8f, 0.13f, 1.25f}).taper(1, 0.75f).bevel(0.03f);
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
        m.marker(side + "DoorPoint", {x * 1.1f, 0, -0.7f}, x < 0 ? 90.0f : -90.0f);
    }

    constexpr float radius = 0.3f;
    for (float x : {-1.0f, 1.0f}) {
        const std::string side = x < 0 ? "L" : "R";
        m.box(trim, {x * 0.85f, 0.3f, 0.9f}, {0.08f, 0.4f, 0.1f});
        m.part("wheelF" + side, {x * 0.95f, radius, 0.9f}, [&] {
            m.cylinder(tyre, {x * 0.95f, 0, 0.9f}, radius, 0.18f, Axis::x, 12).ends(rim);
        });
        m.marker("wheelR" + side, {x * 0.5f, radius, -2.2f});
    }
    m.box(trim, {0, 0.2f, -2.3f}, {0.06f, 0.8f, 0.1f});
    m.cylinder(tyre, {0, 0, -2.3f}, 0.14f, 0.1f, Axis::x, 8);

    const vec3 hub(0, 0.92f, 1.95f);
    m.part("propeller", hub, [&] {
        m.box(darkMetal, hub - vec3(0, 0.95f, 0), {0.16f, 1.9f, 0.05f});
        for (float y : {-0.97f, 0.77f}) m.box(yellow, hub + vec3(0, y, 0), {0.2f, 0.2f, 0.1f});
        m.cylinder(paintSecond, hub - vec3(0, 0.14f, 0), 0.14f, 0.3f, Axis::z, 8).taper(0.3f, 0.3f);
    });
    return m.build();
}

}  // namespace content
