/*
 * Builds the models of a bomber and two saucers from simple solids. The bomber and the small
 * saucer stand wholly inside the part "angler", so they tilt as one with their markers, while the
 * mothership has a fixed hull with separate moving parts. Both saucers share addSaucer(), which
 * scales the hull by its radius.
 */
#include "content/models/slots.h"
#include "content/police/unitModels.h"
#include "platform/render/modelBuilder.h"

namespace content {

using platform::Axis;
using platform::Model;
using platform::ModelBuilder;
using platform::vec3;

Model armyBomber() {
    ModelBuilder m;
    m.part("angler", vec3(0), [&] {  // banks into its turns
        m.cylinder(paint, {0, -0.5f, -0.3f}, 0.5f, 7, Axis::z, 8).taper(1, 1);
        m.ball(paint, {0, -0.5f, 3.2f}, {1, 1, 1.6f}, 8);
        m.box(glass, {0, 0.25f, 2.4f}, {0.7f, 0.42f, 1.3f}).taper(0.7f, 0.6f);
        m.box(paint, {0, -0.1f, 0.7f}, {10, 0.2f, 1.7f}).taper(1, 0.8f);
        m.box(paintSecond, {0, 0.02f, -0.06f}, {10, 0.1f, 0.3f});
        m.box(paint, {0, 0, -3.4f}, {3.4f, 0.14f, 0.9f});
        m.profile(paintSecond, {{-3.9f, 0.3f}, {-4.1f, 1.7f}, {-3.5f, 1.7f}, {-2.7f, 0.3f}}, 0.16f);
        for (float x : {1.7f, 3.2f}) {
            m.cylinder(paintSecond, {x, -0.35f, 1.2f}, 0.32f, 1.8f, Axis::z, 8).both();
            // The propellers are made side by side instead of with both(), since each needs its
            // own pivot at its hub. The blade runs from -0.75 to 0.75 and so turns about its
            // middle.
            for (float side : {-1.0f, 1.0f})
                m.part("propeller", {side * x, 0, 2.2f}, [&] {
                    m.box(darkMetal, {side * x, -0.75f, 2.2f}, {0.12f, 1.5f, 0.06f});
                });
        }
        for (float x : {-4.1f, 4.1f}) {
            // Both discs are equally thick, so the five-sided one starts 0.02 higher to keep its
            // top above the other.
            m.cylinder(stripe, {x, 0.08f, 0.7f}, 0.6f, 0.06f, Axis::y, 14);
            m.cylinder(paint, {x, 0.1f, 0.7f}, 0.3f, 0.06f, Axis::y, 5);
        }
        m.box(black, {0, -0.56f, -0.2f}, {0.5f, 0.1f, 2});
        m.marker("bombPosition", {0, -1, 0});
    });
    return m.build();
}

namespace {

/// A disc with a dome and lamps round its rim.
void addSaucer(ModelBuilder& m, float radius, int lamps) {
    const float r = radius;
    m.cylinder(paint, {0, 0.12f * r, 0}, r, 0.2f * r, Axis::y, 18).taper(0.45f, 0.45f);
    // Widens from r / 2 to r and ends at -0.1r + 0.22r = 0.12r, just where the upper disc begins.
    m.cylinder(paintSecond, {0, -0.1f * r, 0}, r * 0.5f, 0.22f * r, Axis::y, 18).taper(2, 2);
    m.cylinder(paintSecond, {0, 0.3f * r, 0}, r * 0.5f, 0.07f * r, Axis::y, 14);
    m.ball(lightGreen, {0, 0.2f * r, 0}, {r * 0.74f, r * 0.5f, r * 0.74f}, 9);
    for (int i = 0; i < lamps; ++i) {
        const float angle = 6.28318f * i / lamps;
        const vec3 rim(std::sin(angle) * r * 0.93f, 0.08f * r, std::cos(angle) * r * 0.93f);
        // Red and blue alternate all the way round only if the number of lamps is even; with an
        // odd one, two reds meet.
        m.ball(i % 2 ? sirenBlue : sirenRed, rim, vec3(0.2f + 0.03f * r), 5);
    }
}

}  // namespace

Model alienUfo() {
    ModelBuilder m;
    m.part("angler", vec3(0), [&] {
        addSaucer(m, 1.7f, 8);
        for (float x : {-0.8f, 0.0f, 0.8f}) m.marker("laserPoint", {x, -0.4f, 1.2f});
    });
    return m.build();
}

Model alienMothership() {
    ModelBuilder m;
    addSaucer(m, 4.2f, 14);
    m.part("rotor", vec3(0), [&] {  // a slow one
        for (float yaw : {0.0f, 120.0f, 240.0f})
            m.place(vec3(0), yaw, [&] {
                m.box(paintSecond, {0, 0.6f, 3}, {0.7f, 0.7f, 1.6f}).taper(0.6f, 1).bevel(0.08f);
            });
    });
    m.marker("copPosition", {0, -0.4f, 0});
    // The beam ends at -2.1 + 1.7 = -0.4, the height of its pivot and of copPosition.
    m.part("rope", {0, -0.4f, 0}, [&] { m.cylinder(lightGreen, {0, -2.1f, 0}, 0.25f, 1.7f, Axis::y, 8); });  // a beam
    return m.build();
}

}  // namespace content
