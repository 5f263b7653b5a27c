// The army base: a fence with gates around halls, a runway and sports grounds.

#include "content/world/specialPieces.h"
#include "world/building/armyBaseDoorTrigger.h"
#include "world/building/fenceTrigger.h"
#include "world/building/resetFence.h"

namespace content {

namespace {

constexpr float out = PieceBuilder::half;
constexpr float wallHigh = 2.1f;

// Draws wall, bands, posts and rails but adds no body, so the callers supply one: fencePiece by
// its breakables, gate by m.solid. It needs left < right, for the width is their difference;
// fencePiece sorts its ends with min and max for that.
void drawFence(PieceBuilder& m, float left, float right) {
    const float middle = (left + right) / 2, width = right - left;
    const float beyond = width + 0.04f;  // or their ends and the wall's shine through each other in dots
    m.box(quay, {middle, 0, 0}, {beyond, 0.4f, 0.9f});
    m.box(khaki, {middle, 0, 0}, {width, wallHigh, 0.4f});
    m.box(olive, {middle, wallHigh - 0.35f, 0}, {beyond, 0.2f, 0.46f});
    for (float x = left + 0.5f; x < right; x += 1.5f) m.box(darkMetal, {x, wallHigh, 0}, {0.08f, 0.6f, 0.08f});
    for (float y : {0.22f, 0.48f}) m.box(darkMetal, {middle, wallHigh + y, 0}, {width, 0.05f, 0.05f});
}

/// Tanks roll through it; whoever weighs less finds a wall.
void fencePiece(PieceBuilder& m) {
    slabs(m);
    for (float side : {-1.0f, 1.0f}) {
        const char* name = side < 0 ? "wallLeft" : "wallRight";
        m.breakable(name, khaki, {side * out / 2, 0, 0}, {out, wallHigh, 0.4f}, [&] {
            drawFence(m, std::min(0.0f, side * out), std::max(0.0f, side * out));
            for (float face : {-1.0f, 1.0f}) {
                m.box(yellow, {side * 0.9f, 0.9f, face * 0.22f}, {1.1f, 0.7f, 0.05f});
                m.box(black, {side * 0.9f, 1.02f, face * 0.25f}, {0.8f, 0.46f, 0.04f});
            }
        });
        // Neither the part nor its trigger is checked, so the name must match the breakable above
        // and that part must carry a fenceTrigger. The pointer is captured by value and leads to a
        // string literal, so it holds whenever the lambda runs.
        m.with([=](SceneObject& piece) { piece.findNamed(name)->get<game::fenceTrigger>()->lightest = 3200; });
        m.box(khaki, {2.6f, 0, side * 0.6f}, {1.6f, 0.35f, 0.5f}).bevel(0.12f);  // sandbags
        m.box(wallDark, {2.4f, 0.33f, side * 0.6f}, {1, 0.32f, 0.46f}).bevel(0.12f);
    }
}

/// Swings open for the vehicles of events; whoever is in a hurry breaks through.
void addWing(PieceBuilder& m) {
    constexpr float length = out - 0.1f, high = 1;
    // The hinge lies at x = 0 and the wing's middle at length / 2, so the wing's near end is on
    // the hinge. Turning the hinge swings it like a door instead of spinning it about its middle.
    m.part("hinge", {0, 0, 0}, [&] {
        m.breakable("wing", red, {length / 2, 0, 0}, {length, high, 0.2f}, [&] {
            constexpr int stripes = 6;
            for (int i = 0; i < stripes; ++i)
                m.box(i % 2 ? white : red, {(i + 0.5f) * length / stripes, 0.78f, 0}, {length / stripes, 0.2f, 0.14f});
            m.box(darkMetal, {length / 2, 0.2f, 0}, {length, 0.08f, 0.08f});
            for (float x = 0.3f; x < length; x += 0.5f) m.box(darkMetal, {x, 0.2f, 0}, {0.06f, 0.6f, 0.06f});
        });
    });
    m.with([](SceneObject& piece) {
        SceneObject& hinge = *piece.findNamed("hinge");
        hinge.add<game::resetFence>();
        // The zone hangs from the piece and not from the hinge, so it stays put while the wing
        // swings.
        SceneObject& zone = piece.scene().make("gateZone", &piece);
        zone.setLocal(vec3(0), platform::noRotation);
        // reaches over the other wing, so that both open at once
        zone.add<platform::BoxCollider>(vec3(16, 2, 20), vec3(out, 1.5f, 0), platform::Collider::Role::trigger);
        zone.add<game::armyBaseDoorTrigger>().scharnier = hinge;
    });
}

/// One wing of a gate; the other lies at +x.
void gate(PieceBuilder& m) {
    slabs(m);
    drawFence(m, -out, -2.6f);
    // A body for the stretch that drawFence only drew: its middle is halfway between -out and
    // -2.6, its width out - 2.6.
    m.solid({-(out + 2.6f) / 2, 0, 0}, {out - 2.6f, wallHigh, 0.4f});
    constexpr vec3 guard(-1.7f, 0, 0);
    m.breakable("guardHut", khaki, guard, {1.9f, 2.5f, 1.9f}, [&] {  // or a tank that misses the gate is stuck
        m.box(khaki, guard, {1.9f, 2.5f, 1.9f});
        m.box(glass, guard + vec3(0, 1.15f, 0), {1.96f, 0.8f, 1.96f});
        m.box(olive, guard + vec3(0, 2.5f, 0), {2.4f, 0.22f, 2.4f});
        m.box(lamp, guard + vec3(1, 2.2f, 0), {0.2f, 0.2f, 0.4f});
    });
    m.box(darkMetal, {-0.3f, 0, 0}, {0.5f, 1.1f, 0.5f});
    addWing(m);
    for (float z : {-1.0f, 1.0f}) m.flat(yellow, {-0.2f, z * 1.6f - 0.15f}, {out, z * 1.6f + 0.15f}, 0.012f);
}

void guardTower(PieceBuilder& m) {
    slabs(m);
    octagon(m, khaki, {0, 0, 0}, out, wallHigh);
    octagon(m, quay, {0, 0, 0}, out - 0.01f, 0.4f);
    octagon(m, olive, {0, wallHigh, 0}, 3.7f, 0.3f);
    // The body ends at 2.4, the top of the olive slab; the legs and the cabin above are just
    // drawn.
    solidOctagon(m, out, wallHigh + 0.3f);
    for (float x : {-1.2f, 1.2f})
        for (float z : {-1.2f, 1.2f}) m.box(darkWood, {x, 2.2f, z}, {0.26f, 3.4f, 0.26f});
    for (float y : {3.2f, 4.4f}) m.box(darkWood, {0, y, 0}, {2.5f, 0.14f, 2.5f});
    m.box(olive, {0, 5.4f, 0}, {3.4f, 1.1f, 3.4f});
    m.box(glassLight, {0, 6.5f, 0}, {2.9f, 0.8f, 2.9f});
    m.box(olive, {0, 7.3f, 0}, {3.8f, 0.9f, 3.8f}).taper(0.3f, 0.3f);
    for (float yaw : {45.0f, 225.0f})
        m.place({0, 0, 0}, yaw, [&] {
            m.box(darkMetal, {0, 6.5f, 2.3f}, {0.6f, 0.5f, 0.4f});
            m.box(lamp, {0, 6.55f, 2.5f}, {0.46f, 0.4f, 0.06f});
        });
}

/// Half a runway, along z; the other half lies at +x.
void runway(PieceBuilder& m) {
    m.land(roadDark);
    m.flat(quay, {-out, -out}, {-3.5f, out}, 0.01f);
    m.flat(white, {-3.2f, -out}, {-3, out}, 0.012f);
    for (float z : {-2.0f, 2.0f}) {
        m.flat(white, {3.86f, z - 1.1f}, {out, z + 1.1f}, 0.012f);
        m.box(lamp, {-3.35f, 0, z}, {0.16f, 0.12f, 0.16f});
    }
}

void runwayEnd(PieceBuilder& m) {
    m.land(roadDark);
    m.flat(quay, {-out, -out}, {-3.5f, out}, 0.01f);
    // Starts at x = -3.5, where the strip above ends, because both lie at 0.01 and must not
    // overlap.
    m.flat(quay, {-3.5f, -out}, {out, -3.5f}, 0.01f);
    m.flat(white, {-3.2f, -3.2f}, {-3, out}, 0.012f);
    for (int i = 0; i < 5; ++i) {
        float x = -2.4f + i * 1.3f;
        m.flat(white, {x, -2.9f}, {x + 0.7f, 0.6f}, 0.012f);
        m.box(lightRed, {x + 0.35f, 0, -3.35f}, {0.2f, 0.13f, 0.2f});
    }
    m.box(lamp, {-3.35f, 0, 2}, {0.16f, 0.12f, 0.16f});
}

/// Half a field of sports, its goal at -z.
void court(PieceBuilder& m, int colour, int middle) {
    slabs(m);
    m.flat(colour, {-3.6f, -3.6f}, {3.6f, out}, 0.012f);
    for (float x : {-3.5f, 3.4f}) m.flat(white, {x, -3.5f}, {x + 0.1f, out}, 0.015f);
    m.flat(white, {-3.5f, -3.5f}, {3.5f, -3.4f}, 0.015f);
    m.flat(white, {-3.5f, 3.95f}, {3.5f, out}, 0.015f);
    // The circle's line is a white disc of 1.5 with one of 1.4 in the field's colour on top, which
    // leaves a ring 0.1 wide. The arc from 90 to 270 degrees is the half towards the goal.
    flatArc(m, white, {0, out}, 0, 1.5f, 90, 270, 0.015f);
    flatArc(m, colour, {0, out}, 0, 1.4f, 90, 270, 0.017f);
    m.flat(white, {-1.6f, -3.5f}, {1.6f, -1.5f}, 0.015f);
    // Leaves a white border of 0.1 in the same way. football passes green twice, so there the
    // border is all that shows.
    m.flat(middle, {-1.5f, -3.4f}, {1.5f, -1.6f}, 0.017f);
}

void basketball(PieceBuilder& m) {
    court(m, blue, orange);
    block(m, darkMetal, {0, 0, -3.7f}, {0.24f, 2.6f, 0.24f});
    m.box(darkMetal, {0, 2.3f, -3.4f}, {0.16f, 0.16f, 0.8f});
    m.box(white, {0, 2, -3}, {1.5f, 1, 0.1f});
    m.box(red, {0, 2.15f, -2.94f}, {0.6f, 0.42f, 0.04f});
    m.cylinder(orange, {0, 2.1f, -2.6f}, 0.32f, 0.08f, Axis::y, 8);
    m.cylinder(white, {0, 1.75f, -2.6f}, 0.24f, 0.36f, Axis::y, 8);
    m.ball(orange, {1.6f, 0, 0.6f}, vec3(0.36f), 7);
}

void football(PieceBuilder& m) {
    court(m, green, green);
    for (float x : {-1.3f, 1.3f}) {
        block(m, white, {x, 0, -3.2f}, {0.14f, 1.5f, 0.14f});
        m.box(white, {x, 0, -3.8f}, {0.08f, 0.08f, 1.2f});
        m.box(lightGrey, {x, 0.6f, -3.5f}, {0.05f, 1.1f, 0.05f}).turn(0, -30);
    }
    m.box(white, {0, 1.42f, -3.2f}, {2.74f, 0.14f, 0.14f});
    // The ropes come 0.4 forward for each unit of height, from z = -3.81 at y = 0.1 to -3.49 at
    // 0.9, to follow the slanted uprights.
    for (float y : {0.1f, 0.5f, 0.9f}) m.box(lightGrey, {0, y, -3.85f + y * 0.4f}, {2.6f, 0.05f, 0.05f});
    for (float x : {-0.9f, -0.3f, 0.3f, 0.9f}) m.box(lightGrey, {x, 0, -3.66f}, {0.05f, 1.3f, 0.05f}).turn(0, 20);
    m.ball(white, {-0.9f, 0, -0.6f}, vec3(0.3f), 7);
}

void huts(PieceBuilder& m) {
    slabs(m);
    for (float z : {-1.9f, 1.9f}) {
        // The underside is as far below ground as the radius is long, so the axis lies at y = 0
        // and just the upper half shows as a round roof. The ribs do the same with 1.7 and stand
        // out by 0.05.
        m.cylinder(olive, {0, -1.65f, z}, 1.65f, 6.4f, Axis::x, 14).ends(khaki);
        m.solid({0, 0, z}, {6.4f, 1.5f, 3});
        for (float x : {-1.6f, 1.6f}) m.cylinder(canvas, {x, -1.7f, z}, 1.7f, 0.3f, Axis::x, 14);
        for (float side : {-1.0f, 1.0f}) {
            m.box(darkWood, {side * 3.2f, 0, z}, {0.14f, 1.1f, 0.7f});
            m.box(windowLit, {side * 3.2f, 0.6f, z - 0.85f}, {0.12f, 0.4f, 0.4f});
            m.box(windowLit, {side * 3.2f, 0.6f, z + 0.85f}, {0.12f, 0.4f, 0.4f});
        }
        m.cylinder(darkMetal, {-2.3f, 1.4f, z}, 0.12f, 0.8f, Axis::y, 5);
    }
    addFlag(m, {3.6f, 0, 0}, green, 3);
}

// Two red bars make the cross, flat on a roof or upright on a wall. Its arms grow with size, but
// the thickness stays 0.06 or 0.08.
void cross(PieceBuilder& m, vec3 at, float size, bool lies) {
    const vec3 flatSize = lies ? vec3(1, 0.06f, 0.32f) : vec3(1, 0.32f, 0.08f);
    // Boxes grow up from their underside, so an upright cross needs its crossbar raised by (1 -
    // 0.32) / 2 = 0.34 of its size. With size 1.3 the bar lies from 0.442 to 0.858, in the middle.
    const float lift = lies ? 0 : 0.34f;
    m.box(red, at + vec3(0, lift * size, 0), flatSize * vec3(size, lies ? 1 : size, lies ? size : 1));
    m.box(red, at, lies ? vec3(0.32f * size, 0.06f, size) : vec3(0.32f * size, size, 0.08f));
}

/// It keeps clear of +z, where cars come in by the gate.
void hospital(PieceBuilder& m) {
    slabs(m);
    block(m, white, {0, 0, -1.2f}, {6.8f, 3, 4.4f});
    m.box(lightGrey, {0, 3, -1.2f}, {7, 0.25f, 4.6f}).ends(white);
    m.box(red, {0, 2.45f, -1.2f}, {6.86f, 0.24f, 4.46f});
    cross(m, {-1.6f, 3.25f, -1.2f}, 2.6f, true);
    for (float x : {-2.6f, 2.6f}) m.box(window, {x, 1.1f, 1}, {1.2f, 0.9f, 0.1f});
    m.box(glassLight, {0, 0, 1}, {2, 1.8f, 0.12f});
    m.box(white, {0, 1.9f, 1.5f}, {2.6f, 0.16f, 1.2f}).ends(red);
    // The origin moves onto the side wall, 6.8 / 2 = 3.4, and turns to face +x: in here x runs
    // along the wall and z points out of it.
    m.place({3.4f, 0, -1.2f}, 90, [&] {
        cross(m, {0, 0.9f, 0}, 1.3f, false);
        for (float x : {-1.4f, 1.4f}) m.box(window, {x, 1.1f, 0}, {0.8f, 0.9f, 0.1f});
    });
    m.box(metal, {2.2f, 3.2f, -2}, {1.2f, 0.7f, 1}).ends(darkMetal);
}

/// A shed that tanks roll through.
void openShed(PieceBuilder& m) {
    m.land(quay);
    m.flat(parking, {-3.3f, -out}, {3.3f, out}, 0.008f);
    vault(m, olive, {0, 0, 0}, 3.9f, 4.3f, 7.4f);
    for (float z : {-3.5f, 0.0f, 3.5f}) vault(m, canvas, {0, 0, z}, 3.98f, 4.38f, 0.3f, 0.5f);
    for (float z : {-3.0f, 0.0f, 3.0f}) m.flat(yellow, {-0.1f, z - 0.7f}, {0.1f, z + 0.7f}, 0.012f);
    for (float z : {-2.0f, -1.2f}) m.box(olive, {3.1f, 0, z}, {0.7f, 0.6f, 0.6f}).ends(canvas);
    m.cylinder(rust, {-3, 0, 1.5f}, 0.3f, 0.8f, Axis::y, 8);
}

void missiles(PieceBuilder& m) {
    slabs(m);
    m.flat(yellow, {-3.4f, -3.4f}, {3.4f, 3.4f}, 0.012f);
    m.flat(parking, {-3.2f, -3.2f}, {3.2f, 3.2f}, 0.015f);
    block(m, olive, {0, 0.3f, 0}, {4.6f, 0.6f, 3.6f});
    for (float x : {-1.7f, 1.7f})
        for (float z : {-1.8f, 1.8f}) m.cylinder(tyre, {x, 0, z}, 0.45f, 0.4f, Axis::z, 8);
    m.box(darkMetal, {0, 0.9f, 0}, {1.6f, 0.9f, 3});
    for (float z : {-1.2f, 0.0f, 1.2f})
        m.place({0.2f, 1.7f, z}, 90, [&] {  // they point to +x and up
            constexpr float pitch = -42;
            // Gives the point at distance way along the missile's tilted axis. Shapes are placed
            // by their underside, so each use takes off half the shape's thickness, such as the
            // radius 0.36, to centre it on the axis; the rail takes off more and hangs lower.
            auto along = [&](float way) { return platform::rotationOf(pitch, 0) * vec3(0, 0, way); };
            m.box(olive, along(-0.2f) - vec3(0, 0.42f, 0), {0.5f, 0.14f, 4}).turn(0, pitch);
            m.cylinder(white, along(0) - vec3(0, 0.36f, 0), 0.36f, 3.6f, Axis::z, 8).turn(0, pitch);
            // The body is 3.6 long and ends at 1.8; the nose is 1 long, so its middle belongs at
            // 1.8 + 0.5 = 2.3. If either length changes, this must follow.
            m.cylinder(red, along(2.3f) - vec3(0, 0.36f, 0), 0.36f, 1, Axis::z, 8).taper(0.1f, 0.1f).turn(0, pitch);
            m.cylinder(red, along(0.9f) - vec3(0, 0.37f, 0), 0.37f, 0.3f, Axis::z, 8).turn(0, pitch);
            for (float roll : {0.0f, 90.0f})
                m.box(darkMetal, along(-1.6f) - vec3(0, 0.04f, 0), {1.16f, 0.08f, 0.6f}).turn(0, pitch, roll);
        });
    m.solid({0, 0.9f, 0}, {2.4f, 2, 3.4f});
}

void factory(PieceBuilder& m) {
    slabs(m);
    block(m, khaki, {0, 0, 0}, {7.2f, 3.4f, 7.2f});
    m.box(olive, {0, 3, 0}, {7.4f, 0.6f, 7.4f}).ends(flatRoof);
    for (float x : {-1.8f, 1.8f}) {
        m.gable(olive, {x, 3.6f, 0}, {2.6f, 1, 6.4f});
        m.box(windowLit, {x, 3.7f, -3.2f}, {1.4f, 0.4f, 0.08f});
    }
    // Doors face +x and -z. Their layers step outwards from the wall at 3.6, so the slats show in
    // front of the door.
    for (float yaw : {90.0f, 180.0f})
        m.place({0, 0, 0}, yaw, [&] {
            m.box(darkMetal, {0, 0, 3.62f}, {3, 2.4f, 0.12f});
            for (float y : {0.6f, 1.2f, 1.8f}) m.box(black, {0, y, 3.66f}, {2.9f, 0.06f, 0.1f});
            for (float x : {-2.7f, 2.7f}) m.box(window, {x, 1.5f, 3.6f}, {1.1f, 0.9f, 0.1f});
            m.box(yellow, {0, 2.45f, 3.64f}, {3.2f, 0.2f, 0.1f});
        });
    m.cylinder(darkMetal, {-2.9f, 3.4f, 2.9f}, 0.4f, 3.4f, Axis::y, 8);
    m.cylinder(red, {-2.9f, 6.2f, 2.9f}, 0.43f, 0.3f, Axis::y, 8);
}

void helicopterPad(PieceBuilder& m) {
    constexpr float high = 0.3f;
    slabs(m);
    octagon(m, darkGrey, {0, 0, 0}, 3.7f, high, 0.94f);
    flatRing(m, yellow, 2.6f, 2.9f, high + 0.01f, 10);
    for (float x : {-1.0f, 1.0f}) m.flat(white, {x - 0.25f, -1.5f}, {x + 0.25f, 1.5f}, high + 0.012f);
    m.flat(white, {-0.8f, -0.25f}, {0.8f, 0.25f}, high + 0.012f);
    for (int i = 0; i < 8; ++i) {
        // These directions lie midway between the hull's corners below, at the middles of the
        // sides. The rim is 3.76 * cos 22.5 = 3.47 away there, so 3.3 keeps the lamps on the pad.
        vec3 edge = platform::yawDirection(i * 45.0f) * 3.3f;
        m.box(i % 2 ? lightGreen : lamp, edge + vec3(0, high, 0), {0.2f, 0.1f, 0.2f});
    }
    std::vector<vec3> corners;  // wheels must roll up its rim
    // Each corner gives two points, one on the ground at 4.6 and one on top at 3.76. The hull thus
    // rises 0.3 over 0.84, a slope of about 20 degrees instead of a step.
    for (int i = 0; i < 8; ++i)
        for (float y : {0.0f, high})
            corners.push_back(platform::yawDirection(22.5f + i * 45) * (y > 0 ? 3.76f : 4.6f) + vec3(0, y, 0));
    m.solidHull(corners);
}

/// Half of a great hall that a street runs through along x; the other half lies at +z.
void hall(PieceBuilder& m) {
    m.land(quay);
    m.flat(road, {-out, -0.8f}, {out, out}, 0.008f);
    for (float x : {-2.0f, 2.0f}) m.flat(yellow, {x - 0.9f, 3.9f}, {x + 0.9f, out}, 0.012f);
    block(m, khaki, {0, 0, -2.4f}, {7.6f, 5.2f, 2.8f});
    m.box(olive, {0, 0, -2.4f}, {7.66f, 0.8f, 2.86f});
    for (float side : {-1.0f, 1.0f}) {
        m.box(window, {side * 3.8f, 1.5f, -2.4f}, {0.1f, 0.8f, 1.8f});
        m.box(windowLit, {side * 3.8f, 3.2f, -2.4f}, {0.1f, 0.8f, 1.8f});
        m.box(khaki, {side * 3.65f, 4.1f, 1.5f}, {0.3f, 1.1f, 5});  // above the gates
        m.box(yellow, {side * 3.82f, 4.1f, 1.5f}, {0.06f, 0.26f, 5});
    }
    for (float x : {-2.6f, 0.0f, 2.6f}) m.box(window, {x, 2.6f, -3.8f}, {1.3f, 0.9f, 0.1f});
    m.box(olive, {0, 5.1f, 0}, {8, 0.4f, 8});
    m.box(canvas, {0, 5.5f, 1.4f}, {7.4f, 0.5f, 5.2f});
    for (float x : {-2.5f, 0.0f, 2.5f}) m.box(glassLight, {x, 5.95f, 1.4f}, {1.4f, 0.12f, 4});
    // The roof's body starts at 4.6, which leaves the street beneath open; one that reached the
    // ground would block the way through.
    m.solid({0, 4.6f, 0}, {8, 1.4f, 8});
}

void airTower(PieceBuilder& m) {
    slabs(m);
    block(m, khaki, {0, 0, 0}, {6, 2.4f, 6});
    m.box(olive, {0, 2.4f, 0}, {6.3f, 0.25f, 6.3f});
    for (float yaw : {0.0f, 90.0f, 180.0f, 270.0f})
        m.place({0, 0, 0}, yaw, [&] {
            for (float x : {-1.8f, 0.0f, 1.8f}) m.box(window, {x, 1, 3}, {1, 0.8f, 0.1f});
        });
    // Each part starts at or just under the top of the one before: the shaft ends at 7, inside the
    // collar from 6.8 to 7.3, where the glass begins. A changed height has to be carried on
    // upwards.
    octagon(m, khaki, {0, 2.4f, 0}, 1.3f, 4.6f);
    octagon(m, olive, {0, 6.8f, 0}, 2, 0.5f, 1.2f);
    octagon(m, glass, {0, 7.3f, 0}, 2.1f, 1.2f, 1.15f);
    octagon(m, olive, {0, 8.5f, 0}, 2.7f, 0.35f);
    m.cylinder(metal, {0, 8.8f, 0}, 0.1f, 1.2f, Axis::y, 5);
    m.box(metal, {0, 9.7f, 0}, {2.2f, 0.8f, 0.16f}).turn(30, 12);
    m.box(lightRed, {0, 10.5f, 0}, {0.2f, 0.2f, 0.2f});
}

}  // namespace

// The pieces are in an unnamed namespace, so other files reach them through these rows. The array
// is static because the span merely points at it and would dangle if the rows died with the call.
std::span<const SpecialRow> armyPieces() {
    static constexpr SpecialRow rows[] = {
        {"armyItems/armyGuardTower", guardTower},
        {"armyItems/armyWall", fencePiece},
        {"armyItems/armyDoor", gate},
        {"armyItems/armyRunway", runway},
        {"armyItems/armyRunwayEnd", runwayEnd},
        {"armyItems/armyBasket", basketball},
        {"armyItems/armyGoal", football},
        {"armyItems/armyHutje", huts},
        {"armyItems/armyHospital", hospital},
        {"armyItems/armyLoodsOpen", openShed},
        {"armyItems/armyMissiles", missiles},
        {"armyItems/armyFabriek", factory},
        {"armyItems/armyHeliPlatform", helicopterPad},
        {"armyItems/armyBigBuildingHalf", hall},
        {"armyItems/armyAirportTower", airTower},
    };
    return rows;
}

}  // namespace content
