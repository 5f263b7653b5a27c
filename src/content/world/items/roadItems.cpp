// Roads have the verge at -x and traffic up to 3 units from the middle; junctions have their kerb at +x and -z.

#include "content/models/parts.h"
#include "content/world/items/furniture.h"
#include "content/world/items/items.h"
#include "content/world/wildPlants.h"
#include "core/layers.h"
#include "platform/physics/collider.h"
#include "platform/scene/scene.h"
#include "world/building/trafficLight.h"

namespace content {

namespace {

using M = PropBuilder;

constexpr float verge = -3.72f;

// --- beside the lanes

void speedSign(M& m) {
    addSign(m, {verge, 0, 1}, 180, m.variant % 2 ? blue : red, white);
}

void roadWorks(M& m) {
    for (float z : {-2.4f, -0.8f, 0.8f, 2.4f}) addCone(m, {verge + 0.9f - std::abs(z) * 0.25f, 0, z});
    vec3 at(verge + 0.4f, 0, 0);
    m.loose("trash", 10, at, {0.3f, 1, 1.5f}, [&] {
        for (float z : {-0.6f, 0.6f}) m.box(darkGrey, at + vec3(0, 0, z), {0.4f, 0.88f, 0.1f}).taper(0.3f, 1);
        for (int i = 0; i < 4; ++i)
            m.box(i % 2 ? white : red, at + vec3(0, 0.6f, (i - 1.5f) * 0.42f), {0.1f, 0.3f, 0.42f});
    });
}

/// Lies flat in the lane.
void manhole(M& m) {
    m.cylinder(roadDark, {0.6f, -0.08f, 0.5f}, 0.5f, 0.1f, Axis::y, 10).ends(darkMetal);
    m.patch(roadDark, {-1.4f, 0.012f, -2}, {1.7f, 1.1f});
}

void milestones(M& m) {
    for (float z : {-2.7f, 0.0f, 2.7f}) {
        vec3 at(verge + 0.5f, 0, z);
        m.loose("lp", 6, at, {0.22f, 0.9f, 0.22f}, [&] {
            m.box(white, at, {0.2f, 0.85f, 0.2f});
            m.box(red, at + vec3(0, 0.55f, 0), {0.22f, 0.16f, 0.22f});
        });
    }
}

void wayside(M& m) {
    addSign(m, {verge + 0.3f, 0, 0}, 180, yellow, black);
    addTuft(m, flower, {verge + 0.3f, 0, 2}, 0.4f);
    addTuft(m, flowerSecond, {verge + 0.5f, 0, 2.8f}, 0.35f);
    addTuft(m, hedge, {verge + 0.1f, 0, -2.4f}, 0.7f);
}

void billboard(M& m) {
    vec3 at(verge + 0.1f, 0, 0);
    m.loose("lp", 280, at, {0.3f, 3.4f, 3.4f}, [&] {
        for (float z : {-1.3f, 1.3f}) m.box(darkWood, at + vec3(0, 0, z), {0.18f, 1.4f, 0.18f});
        m.box(white, at + vec3(0, 1.3f, 0), {0.16f, 1.9f, 3.6f});
        // One sees half of them from behind, so they show something there too.
        for (float side : {1.0f, -1.0f})
            m.place(at + vec3(side * 0.09f, 1.4f, 0), side * 90, [&] {
                constexpr int colours[] = {lightBlue, yellow, pink, orange};
                m.panel({0, 0, 0}, {3.4f, 1.7f}, colours[(m.variant + (side < 0)) % 4]);
                if (m.variant == 1) {  // a car
                    m.panel({-0.2f, 0.45f, 0.02f}, {2.2f, 0.5f}, red);
                    m.panel({-0.3f, 0.95f, 0.02f}, {1.2f, 0.35f}, white);
                    for (float x : {-0.85f, 0.45f}) m.panel({x, 0.2f, 0.03f}, {0.5f, 0.45f}, black);
                    return;
                }
                m.panel({-0.7f, 0.2f, 0.02f}, {1.1f, 1.1f}, m.variant ? purple : red);
                for (int i = 0; i < 3; ++i) m.panel({0.8f, 1.2f - 0.4f * i, 0.02f}, {1.3f - 0.3f * i, 0.22f}, white);
            });
    });
}

// --- level crossings: the road runs along z, cars come from -z on the side of the kerb

void levelCrossing(M& m) {
    vec3 at(3.7f, 0, -3.1f);
    m.loose("lp", 240, at, {0.4f, 3, 0.4f}, [&] {
        m.box(darkGrey, at, {0.5f, 0.5f, 0.5f});
        m.box(white, at, {0.14f, 3, 0.14f});
        m.box(red, at + vec3(0, 1.75f, -0.08f), {0.9f, 0.4f, 0.14f}).ends(black);
        m.box(lightRed, at + vec3(0.25f, 1.85f, -0.12f), {0.22f, 0.22f, 0.16f});
        m.box(lightRed, at + vec3(-0.25f, 1.85f, -0.12f), {0.22f, 0.22f, 0.16f});
        for (float roll : {-45.0f, 45.0f})
            m.box(white, at + vec3(0, 2.5f, -0.1f), {1.5f, 0.2f, 0.08f}).turn(0, 0, roll);
    });
    vec3 post(3.7f, 0, -2.3f);  // a barrier, open
    m.loose("lp", 160, post, {0.45f, 3, 0.45f}, [&] {
        m.box(darkGrey, post, {0.45f, 0.9f, 0.45f});
        for (int i = 0; i < 5; ++i)
            m.box(i % 2 ? white : red, post + vec3(-0.15f - i * 0.16f, 0.8f + i * 0.8f, 0), {0.14f, 0.84f, 0.12f})
                .turn(0, 0, 11);
    });
}

// --- traffic lights

/// The lamps shine to all sides, so that they are seen from above. Its road runs along z.
void lightPost(M& m, vec3 at) {
    constexpr float width = 0.5f, bulb = 0.34f, step = 0.44f;
    const vec3 head = at + vec3(0, 2, 0);
    const struct {
        const char* name;
        int colour;
    } lamps[] = {{"green", lightGreen}, {"amber", lightAmber}, {"red", lightRed}};
    m.loose("lp", 280, at, {0.35f, 3.4f, 0.35f}, [&] {
        m.box(pole, at, {0.3f, 0.3f, 0.3f});
        m.box(pole, at, {0.16f, 2, 0.16f});
        m.box(black, head, {width, 3 * step + 0.1f, width});
        m.box(yellow, head + vec3(0, 3 * step + 0.1f, 0), {width + 0.1f, 0.08f, width + 0.1f});
        for (int i = 0; i < 3; ++i) {
            const vec3 foot = head + vec3(0, 0.1f + i * step, 0);
            m.part(lamps[i].name, [&] { m.box(lamps[i].colour, foot, {width + 0.1f, bulb, width + 0.1f}); });
        }
    });
    m.with([](SceneObject& thing) {
        auto& light = thing.add<game::trafficLight>();
        light.green = thing.findNamed("green");
        light.amber = thing.findNamed("amber");
        light.red = thing.findNamed("red");
    });
}

/// Lies across the lane that comes up to a light. Drivers obey it where its parent is mirrored. There are two of them,
/// one behind the other: whoever slides over the first sees the second, and still stops.
void stopLine(M& m, vec3 at) {
    m.with([at](SceneObject& thing) {
        constexpr float laneWidth = 7.6f, height = 2;
        SceneObject& side = thing.scene().make("comingUp", &thing);
        side.setLocal(vec3(0), platform::noRotation, vec3(-1, 1, 1));
        SceneObject& line = thing.scene().make("stopLine", &side);
        line.setLocal(vec3(-at.x, at.y, at.z), platform::noRotation);
        line.setTag("stoplicht");
        line.setLayer(game::stoplicht);
        line.add<platform::BoxCollider>(vec3(laneWidth, height, 0.3f), vec3(0, height / 2, 0),
                                        platform::Collider::Role::trigger);
    });
}

/// On a pavement, with junction and zebra crossings beyond its corner.
void townLight(M& m) {
    lightPost(m, {3.3f, 0, -3.3f});
    stopLine(m, {8, 0, 0.7f});   // before the zebra crossing
    stopLine(m, {8, 0, -4.3f});  // behind it
}

/// On the junction itself.
void countryLight(M& m) {
    lightPost(m, {3.4f, 0, -3.4f});
    stopLine(m, {0, 0, -6.1f});
    stopLine(m, {0, 0, -1.6f});
}

}  // namespace

std::span<const ItemRow> roadItems() {
    static constexpr ItemRow rows[] = {
        {"weg", speedSign, 0, 1, 4},  {"weg", roadWorks, 0, 1, 2},    {"weg", manhole, 0, 1, 2},
        {"weg", milestones, 2, 3, 4}, {"weg", wayside, 2, 3, 4},      {"weg", billboard, 2, 3, 3},
        {"spoor", levelCrossing},     {"stoplicht", townLight, 0, 1}, {"stoplicht", countryLight, 2, 3},
    };
    return rows;
}

}  // namespace content
