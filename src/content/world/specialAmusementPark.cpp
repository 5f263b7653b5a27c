// The amusement park: a colourful fence around rides and stalls.

#include <cmath>

#include "content/world/breakables.h"
#include "content/world/specialPieces.h"
#include "platform/audio/audioSource.h"
#include "platform/engine.h"
#include "world/building/airBaloon.h"
#include "world/building/clownSound.h"
#include "world/building/ferrisWheel.h"
#include "world/building/schipKantel.h"
#include "world/building/towerBench.h"

namespace content {

namespace {

using platform::Model;
using platform::ModelBuilder;

// Builds the park's pieces, each a cell of still shapes and solids drawn by one function, with
// moving parts added as scene objects of their own. A table at the end pairs paths with these
// functions. Moving models come from functions without arguments and are built round the point
// they turn or hang from; the piece then places them and hands them to a ride component. Stripes,
// bulbs, pickets and stalls are shared helpers. Dimensions are mostly plain numbers that depend on
// each other across functions, such as the height of an axle and the length of what hangs from it.
constexpr float out = PieceBuilder::half;
// The order matters, as several pieces work out an index into it. Those that use a remainder of 8
// or reach index 7 rely on there being eight colours.
constexpr int bright[] = {red, yellow, blue, green, orange, pink, purple, lightBlue};

// Bulbs sit in the middle of equal shares of the line, so strings that meet at a cell edge keep
// their spacing. The sine makes the string sag: with five bulbs the first hangs about 0.11 below
// the line and the third the full 0.35.
void bulbs(ModelBuilder& m, vec3 from, vec3 to, int count) {
    constexpr int lights[] = {lightRed, lightAmber, lightGreen, lamp};
    for (int i = 0; i < count; ++i) {
        float way = (i + 0.5f) / count;
        vec3 at = from + (to - from) * way - vec3(0, std::sin(way * 3.14159f) * 0.35f, 0);
        m.box(lights[i % 4], at, vec3(0.18f));
    }
}

/// Alternate stripes up a round wall. They meet in the middle, so every other one is a little lower.
void stripes(ModelBuilder& m, int first, int second, vec3 foot, float radius, float height, float taper, int count) {
    for (int i = 0; i < count; ++i) {
        // Each stripe is a box from the axis to one flat side of a regular polygon whose corners
        // lie at the radius. For radius 2 and 10 stripes a side is about 1.24 wide and lies 1.90
        // from the axis. An even count is needed for the colours to alternate all the way round.
        float yaw = i * 360.0f / count, half = radius * std::sin(3.14159f / count);
        float distance = radius * std::cos(3.14159f / count);
        m.place(foot, yaw, [&] {
            // Tapering shrinks the top about the box's own middle, which would pull its inner edge
            // off the axis. The lean moves the top back by half of what was lost: with taper 0.5
            // and distance 1.9 the top moves in by 0.475 and spans 0 to 0.95.
            m.box(i % 2 ? first : second, {0, 0, distance / 2}, {half * 2, height - 0.01f * (i % 2), distance})
                .taper(taper, taper)
                .lean(0, -distance / 2 * (1 - taper));
        });
    }
}

void pickets(PieceBuilder& m, float left, float right) {
    m.box(white, {(left + right) / 2, 0, 0}, {right - left, 0.35f, 0.36f});
    // Pickets stand every 0.5, the first 0.25 from the left end. From 0 to 2 that gives four, at
    // 0.25, 0.75, 1.25 and 1.75. Lengths that are no multiple of 0.5 may let the last one reach
    // past the right end.
    for (int n = 0; left + 0.5f * n < right - 0.25f; ++n)
        m.box(bright[n % 4], {left + 0.25f + 0.5f * n, 0.3f, 0}, {0.4f, n % 2 ? 1.0f : 0.8f, 0.14f});
    // 1.3 is the top of the tall pickets: 0.3 plus 1.
    m.solid({(left + right) / 2, 0, 0}, {right - left, 1.3f, 0.36f});
}

// One panel, two units long along z, in the pattern of the pickets. They begin 0.25 from each end,
// so panels set end to end keep the spacing of 0.5.
platform::Model fairFence() {
    ModelBuilder m(ModelBuilder::Stands::onGround);
    m.box(white, {0, 0, 0}, {0.3f, 0.3f, 2});
    for (int n = 0; n < 4; ++n) m.box(bright[n], {0, 0.3f, n * 0.5f - 0.75f}, {0.14f, n % 2 ? 1.0f : 0.8f, 0.4f});
    return m.build();
}

void fencePiece(PieceBuilder& m) {
    chequers(m);
    // The fence is added to the scene object and not drawn into the piece. The turn of 90 degrees
    // lays the panels, which are modelled along z, along x over the full width of the cell.
    m.with([](SceneObject& piece) { addFence(piece, vec3(0), 90, 2 * out, {"fairFence", fairFence}); });
    m.box(white, {0, 0, 0}, {0.16f, 2.9f, 0.16f});
    m.ball(gold, {0, 2.85f, 0}, vec3(0.3f), 6);
    // Two strings run from the pole to the cell's edges at the same height, where those of the
    // next piece carry on.
    for (float side : {-1.0f, 1.0f}) bulbs(m, {0, 2.7f, 0}, {side * out, 2.7f, 0}, 6);
}

void fenceCorner(PieceBuilder& m) {
    chequers(m);
    octagon(m, white, {0, 0, 0}, out, 0.5f);
    octagon(m, hedge, {0, 0.5f, 0}, out - 0.2f, 0.6f, 0.94f);
    solidOctagon(m, out, 1.2f);
    for (int i = 0; i < 12; ++i) {
        // Twelve balls at steps of 30 degrees. The 8 degrees shift the whole ring and leave the
        // spacing alone.
        vec3 at = platform::yawDirection(i * 30.0f + 8) * 3.0f;
        m.ball(bright[i % 6], at + vec3(0, 1, 0), vec3(0.4f), 5);
    }
    stripes(m, red, white, {0, 0.5f, 0}, 2, 3.4f, 1, 10);
    // Overlaps the top of the striped wall, which ends at 3.9, and carries the roof at 4.
    m.cylinder(yellow, {0, 3.7f, 0}, 2.3f, 0.3f, Axis::y, 10);
    stripes(m, red, yellow, {0, 4, 0}, 2.3f, 2.4f, 0.06f, 10);
    addFlag(m, {0, 6.2f, 0}, blue, 1.6f);
}

/// One half of a gate under a rainbow; the other lies at +x.
void gate(PieceBuilder& m) {
    chequers(m);
    pickets(m, -out, -1.2f);
    block(m, white, {-0.9f, 0, 0}, {1, 1.2f, 1});
    m.ball(gold, {-0.9f, 1.1f, 0}, vec3(0.9f), 8);
    constexpr int colours[] = {red, orange, yellow, green, blue};
    for (int band = 0; band < 5; ++band) {
        std::vector<vec2> outline;  // a quarter of a ring round the middle of the gate
        // The outline goes out along the outer arc and back along the inner one, which is why the
        // second pass counts down; otherwise its sides would cross. That makes 18 points.
        for (int edge = 0; edge < 2; ++edge)
            for (int i = 0; i <= 8; ++i) {
                // Eight steps of 11.25 degrees make 90. A band's inner radius is the next band's
                // outer one: the first runs from 5 to 4.74, the second from 4.74 to 4.48.
                float angle = (edge ? 8 - i : i) * 11.25f * platform::degreesToRadians,
                      radius = 5 - (band + edge) * 0.26f;
                // Angle 0 is the foot of the arc, and 90 degrees is its top at the +x edge of the
                // cell, where the other half joins. The factor 1.05 makes the arch a little taller
                // than a circle.
                outline.emplace_back(out - std::cos(angle) * radius, std::sin(angle) * radius * 1.05f);
            }
        m.place({0, 0, 0}, 90, [&] { m.profile(colours[band], outline, 0.5f); });
    }
    for (float side : {-1.0f, 1.0f}) {
        m.box(blue, {2.7f, 5.2f, side * 0.1f}, {2.6f, 1.1f, 0.16f});
        bulbs(m, {1.4f, 5.15f, side * 0.22f}, {out, 5.15f, side * 0.22f}, 5);
        m.box(yellow, {3, 5.6f, side * 0.2f}, {0.7f, 0.3f, 0.06f});
        m.box(yellow, {2, 5.6f, side * 0.2f}, {0.5f, 0.3f, 0.06f});
    }
    m.flat(yellow, {0, -3.4f}, {out, -3.1f}, 0.012f);
    m.flat(yellow, {0, 3.1f}, {out, 3.4f}, 0.012f);
}

// --- the Ferris wheel

constexpr int cartCount = 10;
// The lowest cart has its axle at 5.9 - 4.3 = 1.6. Its floor hangs 1.15 below that, at 0.45, just
// above the platform's 0.3. Check this sum when changing the radius, the hub or the cart.
constexpr float wheelRadius = 4.3f, hubHeight = 5.9f;

Model wheelSpokes() {
    ModelBuilder m;
    for (float z : {-0.55f, 0.55f}) {
        for (int i = 0; i < cartCount; ++i) {
            // Half the length of a straight rim section between two spokes: about 1.33 with ten
            // carts.
            float roll = i * 360.0f / cartCount, half = wheelRadius * std::sin(3.14159f / cartCount);
            auto on = [&](float radius, float turn) {
                // A point in the wheel's plane at this spoke's angle plus a further turn, measured
                // from the hub.
                return platform::rotationOf(0, 0, roll + turn) * vec3(radius, 0, 0);
            };
            // Boxes are placed by their foot, so half the thickness is taken off the height to
            // centre the spoke on its line before it is rolled.
            m.box(white, on(wheelRadius / 2, 0) + vec3(0, -0.06f, z), {wheelRadius, 0.12f, 0.1f}).turn(0, 0, roll);
            // A rim section lies midway between two spokes. 18 degrees is half of 360 / 10, and
            // 0.95 is about the cosine of 18 degrees; both have to change with cartCount. The two
            // depths keep overlapping ends from sharing a face.
            m.box(i % 2 ? pink : lightBlue, on(wheelRadius * 0.95f, 18) + vec3(0, -half, z),
                  {0.2f, 2 * half, i % 2 ? 0.14f : 0.17f})
                .turn(0, 0, roll + 18);
            m.box(lamp, on(wheelRadius * 0.97f, 0) + vec3(0, -0.11f, z * 1.2f), vec3(0.22f));
        }
    }
    m.cylinder(gold, {0, -0.55f, 0}, 0.55f, 1.5f, Axis::z, 10);
    return m.build();
}

// The colour is a template argument because the models are passed as plain functions that take
// nothing.
template <int colour>
Model cart() {
    ModelBuilder m;  // hangs from its axle
    m.box(white, {0, -0.5f, 0}, {0.1f, 0.5f, 0.9f});
    m.box(colour, {0, -1.15f, 0}, {1.1f, 0.5f, 0.9f}).taper(1.1f, 1);
    m.box(white, {0, -0.5f, 0}, {1.3f, 0.16f, 1}).taper(0.7f, 0.8f).ends(colour);
    return m.build();
}

void ferrisWheel(PieceBuilder& m) {
    chequers(m);
    flatRing(m, pink, 0, 3.8f, 0.012f, 10);
    for (float z : {-1.3f, 1.3f}) {
        for (float side : {-1.0f, 1.0f}) {
            // The feet stand 1.5 to each side and the tops lean in by as much, so each pair meets
            // under the hub.
            m.box(blue, {side * 1.5f, 0, z}, {0.34f, 6.1f, 0.3f}).lean(-side * 1.5f, 0);
            m.solid({side * 1.5f, 0, z}, {0.6f, 2.6f, 0.4f});
        }
        m.box(gold, {0, hubHeight - 0.3f, z * 1.1f}, {0.6f, 0.6f, 0.2f}).turn(0, 0, 45);
    }
    block(m, white, {0, 0, 0}, {3.4f, 0.3f, 1.6f});
    block(m, yellow, {2.9f, 0, 2.9f}, {1.1f, 1.3f, 1.1f});  // tickets
    m.box(glassLight, {2.9f, 0.7f, 2.9f}, {1.14f, 0.4f, 0.8f});
    m.box(red, {2.9f, 1.3f, 2.9f}, {1.5f, 0.5f, 1.5f}).taper(0.2f, 0.2f);
    m.with([](SceneObject& piece) {
        // The hub is an empty object at the axle. Spokes and carts are its children, so their
        // positions are measured from the middle of the wheel.
        SceneObject& hub = piece.scene().make("wheel", &piece);
        hub.setLocal(vec3(0, hubHeight, 0), platform::noRotation);
        auto& wheel = hub.add<game::ferrisWheel>();
        wheel.spokes = addMoving(hub, "wheelSpokes", vec3(0), wheelSpokes);
        Model (*const looks[])() = {cart<red>, cart<yellow>, cart<blue>, cart<green>, cart<purple>};
        constexpr const char* names[] = {"cartRed", "cartYellow", "cartBlue", "cartGreen", "cartPurple"};
        for (int i = 0; i < cartCount; ++i) {
            // The same angles as the spokes in wheelSpokes, so each cart hangs at the end of a
            // spoke.
            vec3 place = platform::rotationOf(0, 0, i * 360.0f / cartCount) * vec3(wheelRadius, 0, 0);
            // Name and model are chosen by the same remainder, so one name stands for one colour.
            // Keep both arrays in the same order and of the same length.
            wheel.cartObjects.emplace_back(addMoving(hub, names[i % 5], place, looks[i % 5]));
        }
    });
}

// --- the clown

platform::Model clownHead() {
    ModelBuilder m;  // it looks towards +z
    m.ball(skin, {0, 0, 0}, {1.9f, 2, 1.7f}, 10);
    m.ball(red, {0, 0.75f, 0.75f}, vec3(0.5f), 7);
    for (float x : {-1.0f, 1.0f}) m.ball(orange, {x, 0.8f, -0.1f}, {0.9f, 1, 0.9f}, 7);
    m.box(white, {0.36f, 1.15f, 0.7f}, {0.42f, 0.5f, 0.16f}).both();
    m.box(black, {0.36f, 1.25f, 0.8f}, {0.16f, 0.26f, 0.1f}).both();
    m.box(white, {0, 0.36f, 0.66f}, {1, 0.34f, 0.2f});
    m.box(red, {0, 0.44f, 0.74f}, {0.8f, 0.14f, 0.14f});
    m.cylinder(green, {0, 1.75f, -0.1f}, 0.6f, 1, Axis::y, 8).taper(0.1f, 0.1f);
    m.ball(yellow, {0, 2.6f, -0.1f}, vec3(0.36f), 6);
    return m.build();
}

/// The podium is where the clown's car is parked: at the edge towards +x.
void clownPlatform(PieceBuilder& m) {
    constexpr float high = 0.35f;
    const vec3 middle(4, 0, -1.5f);
    chequers(m);
    m.place(middle, 0, [&] {
        stripes(m, red, white, {0, 0, 0}, 3.7f, high, 0.86f, 14);
        // Laid 0.015 above the podium so that it does not flicker against the stripes.
        flatRing(m, yellow, 0, 2.9f, high + 0.015f);
    });
    std::vector<vec3> corners;  // its rim is a ramp all round
    for (int i = 0; i < 10; ++i) {
        vec3 arm = platform::yawDirection(i * 36.0f);
        // Each direction gives a point on the ground at 3.9 and one at the podium's height at 3.0.
        // The hull of all twenty is a low, flat-topped cone that rises 0.35 over 0.9, a slope of
        // about 21 degrees.
        corners.push_back(middle + arm * 3.9f);
        corners.push_back(middle + arm * 3.0f + vec3(0, high, 0));
    }
    m.solidHull(corners);
    stripes(m, blue, yellow, {-2, 0, 1.6f}, 1.4f, 1.5f, 0.9f, 10);
    // Three high, so that it covers the head on top of the body of 1.5 as well.
    m.solid({-2, 0, 1.6f}, {2.4f, 3, 2.4f});
    for (int i = 0; i < 5; ++i) {
        vec3 at(-3.3f + (i % 3) * 0.34f, 2.2f + (i % 2) * 0.5f, -1.9f + i * 0.2f);
        m.box(white, {-3, 0, -1.6f}, {0.03f, 2.3f, 0.03f});
        m.ball(bright[i], at, {0.55f, 0.65f, 0.55f}, 7);
    }
    m.with([](SceneObject& piece) {
        SceneObject& head = addMoving(piece, "clownHead", {-2, 1.5f, 1.6f}, clownHead);
        // The head is modelled looking towards +z; 135 degrees turns it to +x and -z, roughly
        // towards the podium.
        head.setLocalRotation(platform::yawRotation(135));
        auto& source = head.add<platform::AudioSource>();
        source.spatialBlend = 0.9f;
        head.add<game::clownSound>().sound = head.engine().audio.clips("clownSound");
    });
}

// --- rides and stalls

Model ship() {
    ModelBuilder m;  // hangs from the axle; its length runs along x
    // The axle is the origin and the keel lies 4.1 below it. The turn lays the outline, and with
    // it the ship's length, along x.
    m.place({0, -4.1f, 0}, 90, [&] {
        m.profile(wood,
                  {{-3, 1.5f}, {-2.2f, 0.5f}, {-1, 0}, {1, 0}, {2.2f, 0.5f}, {3, 1.5f}, {2.2f, 1.1f}, {-2.2f, 1.1f}},
                  1.6f);
        m.profile(red, {{-3.05f, 1.5f}, {-2.2f, 0.95f}, {2.2f, 0.95f}, {3.05f, 1.5f}, {2.3f, 1.25f}, {-2.3f, 1.25f}},
                  1.76f);
    });
    for (float x : {-1.5f, -0.5f, 0.5f, 1.5f}) {
        m.box(yellow, {x, -3, 0}, {0.2f, 0.4f, 1.4f});
        // Adding 8 keeps the index from going negative: the sums run from 3 to 13 before the
        // remainder. The seat at x -1.5, z -0.4 gives 3, green; the one at 1.5 and 0.4 gives 13,
        // so 5, pink.
        for (float z : {-0.4f, 0.4f})
            m.box(bright[static_cast<int>(x * 2 + z * 5 + 8) % 8], {x + 0.25f, -3, z}, {0.26f, 0.5f, 0.26f}).ends(hair);
    }
    m.ball(gold, {3, -2.9f, 0}, vec3(0.6f), 7);
    // The masts lean in by their own distance from the middle and so meet at the axle.
    for (float side : {-1.0f, 1.0f}) m.box(white, {side * 0.9f, -3.1f, 0}, {0.16f, 3.2f, 0.16f}).lean(-side * 0.9f, 0);
    return m.build();
}

void rockingShip(PieceBuilder& m) {
    chequers(m);
    m.flat(blue, {-3.8f, -2.2f}, {3.8f, 2.2f}, 0.012f);
    for (float z : {-1.5f, 1.5f})
        for (float side : {-1.0f, 1.0f}) {
            m.box(red, {side * 1.9f, 0, z}, {0.34f, 5.2f, 0.3f}).lean(-side * 1.9f, 0);
            m.solid({side * 1.9f, 0, z}, {0.5f, 2.5f, 0.4f});
        }
    // Placed by its underside: 4.75 plus the radius 0.24 puts its middle at 4.99, where the ship
    // hangs at 5.
    m.cylinder(gold, {0, 4.75f, 0}, 0.24f, 3.5f, Axis::z, 8);
    // Belongs to the still piece, so it stays where the ship hangs at rest and does not swing
    // along.
    m.solid({0, 0.6f, 0}, {4.6f, 1.6f, 1.6f});
    m.with([](SceneObject& piece) { addMoving(piece, "ship", {0, 5, 0}, ship).add<game::schipKantel>(); });
}

Model bench() {
    ModelBuilder m;
    m.box(darkMetal, {0, 0.4f, 0}, {2.2f, 0.3f, 2.2f});
    for (float yaw : {0.0f, 90.0f, 180.0f, 270.0f})
        m.place({0, 0, 0}, yaw, [&] {
            m.box(yellow, {0, 0.3f, 1.3f}, {2.1f, 0.2f, 0.7f});
            m.box(yellow, {0, 0.4f, 1.05f}, {2.1f, 1, 0.2f});
            for (float x : {-0.6f, 0.1f}) {
                // Four sides with two riders each: the side gives 0 to 3 and the right-hand seat
                // adds 4, so each rider wears a different colour.
                m.box(bright[static_cast<int>(yaw / 90) + (x > 0 ? 4 : 0)], {x, 0.5f, 1.3f}, {0.34f, 0.45f, 0.3f});
                m.box(skin, {x, 0.95f, 1.3f}, {0.26f, 0.24f, 0.24f}).ends(hair);
            }
        });
    return m.build();
}

void dropTower(PieceBuilder& m) {
    constexpr float top = 11;
    chequers(m);
    octagon(m, blue, {0, 0, 0}, 3.2f, 0.3f);
    octagon(m, lightBlue, {0, 0.3f, 0}, 2.8f, 0.12f);
    solidOctagon(m, 3.2f, 0.5f);
    m.solid({0, 0, 0}, {1.8f, 6, 1.8f});  // aircraft pass above
    // Eleven blocks of height 1 from 0.3 end at 11.3, where the cap at top + 0.3 begins. The count
    // has to change with top.
    for (int i = 0; i < 11; ++i) m.box(i % 2 ? white : red, {0, 0.3f + i, 0}, {1.2f, 1, 1.2f});
    octagon(m, yellow, {0, top + 0.3f, 0}, 1.4f, 0.5f);
    octagon(m, red, {0, top + 0.8f, 0}, 1.2f, 1, 0.1f);
    for (int i = 0; i < 8; ++i)
        m.box(i % 2 ? lamp : lightRed, platform::yawDirection(i * 45.0f) * 1.4f + vec3(0, top + 0.45f, 0), vec3(0.2f));
    m.with([](SceneObject& piece) {
        auto& ride = piece.add<game::towerBench>();
        // Makes an empty child object that marks a height for the ride and returns a reference to
        // it.
        auto target = [&](const char* name, float height) {
            SceneObject& place = piece.scene().make(name, &piece);
            place.setLocal(vec3(0, height, 0), platform::noRotation);
            return platform::Ref<SceneObject>(place);
        };
        ride.bench = addMoving(piece, "towerBench", {0, 7, 0}, bench);
        ride.lowTarget = target("lowTarget", 0.4f);
        // The bench's seat backs rise 1.4 above its origin, so at 9.8 they reach 11.2, just under
        // the cap at 11.3.
        ride.highTarget = target("highTarget", top - 1.2f);
    });
}

template <int colour>
Model teacup() {
    ModelBuilder m;  // its height runs along z, since the plate turns like a wheel that lies
    // A cylinder along z is placed by its lowest point in y, so minus the radius centres it on the
    // axis. The other round parts here do the same.
    m.cylinder(white, {0, -0.95f, 0.08f}, 0.95f, 0.12f, Axis::z, 10);
    m.cylinder(colour, {0, -0.6f, 0.5f}, 0.6f, 0.8f, Axis::z, 10).taper(1.3f, 1.3f);
    m.cylinder(white, {0, -0.68f, 0.9f}, 0.68f, 0.04f, Axis::z, 10);
    m.box(colour, {0.9f, -0.15f, 0.5f}, {0.4f, 0.3f, 0.4f});
    m.box(skin, {0.1f, -0.3f, 1.05f}, {0.3f, 0.3f, 0.4f}).ends(hair);
    return m.build();
}

Model teaPlate() {
    ModelBuilder m;
    for (int i = 0; i < 8; ++i) {
        float roll = i * 45.0f;
        // Eight boards, two long and centred 2.3 out, reach from 1.3 to 3.3. The yellow disc of
        // radius 1.5 covers their inner ends.
        m.box(i % 2 ? pink : lightBlue, platform::rotationOf(0, 0, roll) * vec3(2.3f, 0, 0) - vec3(0, 0.5f, 0),
              {2, 1, 0.1f})
            .turn(0, 0, roll);
    }
    m.cylinder(yellow, {0, -1.5f, 0.02f}, 1.5f, 0.12f, Axis::z, 12);
    m.cylinder(white, {0, -0.7f, 0.6f}, 0.7f, 1, Axis::z, 10);
    m.cylinder(gold, {0, -0.3f, 1.2f}, 0.3f, 0.3f, Axis::z, 8);
    m.box(white, {0.9f, -0.12f, 0.7f}, {0.8f, 0.24f, 0.24f});
    return m.build();
}

void teacups(PieceBuilder& m) {
    chequers(m);
    octagon(m, purple, {0, 0, 0}, 3.8f, 0.25f);
    octagon(m, white, {0, 0.25f, 0}, 3.5f, 0.06f);
    solidOctagon(m, 3.8f, 1.1f);
    for (float x : {-3.3f, 3.3f})
        for (float z : {-3.3f, 3.3f}) m.box(lamp, {x, 0, z}, {0.24f, 0.9f, 0.24f}).ends(gold);
    m.with([](SceneObject& piece) {
        SceneObject& plate = piece.scene().make("plate", &piece);
        // Tips the plate so that its z axis points up; the wheel's component can then turn it like
        // an upright wheel. The floor ends at 0.31 and the boards are 0.05 thick below their
        // middle, hence 0.36.
        plate.setLocal(vec3(0, 0.36f, 0), platform::rotationOf(-90, 0));
        auto& ride = plate.add<game::ferrisWheel>();
        ride.spokes = addMoving(plate, "teaPlate", vec3(0), teaPlate);
        Model (*const looks[])() = {teacup<red>, teacup<blue>, teacup<green>};
        constexpr const char* names[] = {"cupRed", "cupBlue", "cupGreen"};
        for (int i = 0; i < 6; ++i) {
            // Cups at 2.4 and 60 degrees apart have middles 2.4 from each other. Saucers 1.9 wide
            // therefore leave a gap of 0.5.
            vec3 place = platform::rotationOf(0, 0, i * 60.0f) * vec3(2.4f, 0, 0);
            ride.cartObjects.emplace_back(addMoving(plate, names[i % 3], place, looks[i % 3]));
        }
    });
}

// Everything is drawn in the stall's own space with the counter towards +z, so a yaw of 90 makes
// it face +x. The last colour is that of the ball on the roof.
void stall(PieceBuilder& m, vec3 at, float yaw, int colour, int sign) {
    m.place(at, yaw, [&] {
        block(m, white, {0, 0, 0}, {2.8f, 1, 1.6f});
        m.box(colour, {0, 0.1f, 0.82f}, {2.6f, 0.7f, 0.06f});
        for (float x : {-1.3f, 1.3f}) m.box(white, {x, 1, 0.7f}, {0.12f, 1.2f, 0.12f});
        m.box(colour, {0, 1, -0.6f}, {2.7f, 1.3f, 0.3f});
        for (int i = 0; i < 6; ++i)
            m.box(i % 2 ? white : colour, {i * 0.5f - 1.25f, 2.1f, 0.2f}, {0.5f, 0.3f, 2.2f}).taper(1, 0.6f);
        m.ball(sign, {0, 2.5f, 0}, {0.9f, 1, 0.9f}, 8);
    });
}

/// Ice cream, popcorn and candy floss.
void stalls(PieceBuilder& m) {
    chequers(m);
    stall(m, {-1.6f, 0, 1.6f}, 0, red, white);
    stall(m, {1.8f, 0, -1.8f}, 90, blue, pink);
    // Sits under the first stall's white ball and uses that stall's position again, so the two
    // have to move together.
    m.cylinder(beige, {-1.6f, 2.3f, 1.6f}, 0.3f, 0.5f, Axis::y, 6);
    for (vec3 at : {vec3(2.6f, 0, 2.4f), vec3(-2.4f, 0, -2.4f)}) {
        m.cylinder(white, at, 0.06f, 1.8f, Axis::y, 5);
        m.cylinder(white, at + vec3(0, 0.6f, 0), 0.6f, 0.08f, Axis::y, 8);
        stripes(m, yellow, green, at + vec3(0, 1.5f, 0), 1.1f, 0.45f, 0.1f, 8);
        m.solid(at, {0.8f, 0.7f, 0.8f});
    }
}

Model balloon() {
    ModelBuilder m;
    for (int i = 0; i < 4; ++i) {
        // Each section's top radius is the bottom radius of the one above, so the skin has no
        // steps. Taper is a ratio: 1.9 / 0.7 widens the first section about 2.7 times.
        const float radii[] = {0.7f, 1.9f, 2.2f, 1.5f}, next[] = {1.9f, 2.2f, 1.5f, 0.2f};
        const int colours[] = {red, yellow, red, orange};
        m.cylinder(colours[i], {0, 1.4f + i * 1.1f, 0}, radii[i], 1.1f, Axis::y, 12)
            .taper(next[i] / radii[i], next[i] / radii[i]);
    }
    m.box(wood, {0, -0.2f, 0}, {0.9f, 0.7f, 0.9f});
    for (float x : {-0.4f, 0.4f})
        for (float z : {-0.4f, 0.4f}) m.box(rope, {x, 0.5f, z}, {0.05f, 1, 0.05f});
    m.box(lightAmber, {0, 1, 0}, {0.2f, 0.3f, 0.2f});
    return m.build();
}

/// Balloons rise from here, one at a time.
void balloons(PieceBuilder& m) {
    chequers(m);
    flatRing(m, yellow, 2.8f, 3.2f, 0.014f);
    stall(m, {2.1f, 0, -2.1f}, 45, green, yellow);
    for (int i = 0; i < 9; ++i) {
        // Three rows of three; the ninth balloon starts the colours again with red.
        m.ball(bright[i % 8], {-2.6f + (i % 3) * 0.4f, 1.9f + (i / 3) * 0.45f, 2.4f + (i % 2) * 0.4f},
               {0.55f, 0.62f, 0.55f}, 6);
    }
    m.box(white, {-2.2f, 0, 2.6f}, {0.04f, 2, 0.04f});
    block(m, red, {-2.2f, 0, 2.6f}, {0.6f, 0.4f, 0.6f});
    m.with([](SceneObject& piece) {
        addMoving(piece, "balloon", {0, 7, 0}, balloon).add<game::airBaloon>().speed = 0.7f;
    });
}

void circus(PieceBuilder& m) {
    chequers(m);
    stripes(m, red, white, {0, 0, 0}, 3.7f, 2.2f, 1, 14);
    // The roof swaps the two colours, so each roof panel contrasts with the wall panel below. Its
    // radius of 4 overhangs the wall by 0.3.
    stripes(m, white, red, {0, 2.2f, 0}, 4, 2.8f, 0.12f, 14);
    m.pillar({0, 0, 0}, 3.6f, 2.8f);
    // The wall's flat side lies about 3.61 from the middle, and the doorway's front at 3.7, so it
    // shows.
    m.box(black, {0, 0, 3.5f}, {1.8f, 1.7f, 0.4f});
    m.box(gold, {0, 1.7f, 3.6f}, {2.2f, 0.3f, 0.4f});
    m.place({0, 0, 0}, 90, [&] { m.box(black, {0, 0, 3.5f}, {1.8f, 1.7f, 0.4f}); });
    addFlag(m, {0, 4.8f, 0}, yellow, 1.8f);
}

void bouncyCastle(PieceBuilder& m) {
    chequers(m);
    m.box(yellow, {0, 0, 0}, {6.6f, 0.7f, 6.6f}).bevel(0.25f);
    m.box(lightBlue, {0, 0.5f, 0}, {5.4f, 0.3f, 5.4f}).bevel(0.12f);
    for (float x : {-2.9f, 2.9f})
        for (float z : {-2.9f, 2.9f}) {
            m.cylinder(red, {x, 0, z}, 0.65f, 3, Axis::y, 9);
            m.cylinder(blue, {x, 3, z}, 0.85f, 1.1f, Axis::y, 9).taper(0.1f, 0.1f);
        }
    // Walls close the -x and -z sides; the other two stay open.
    m.box(purple, {-2.9f, 0.6f, 0}, {0.7f, 1.5f, 5}).bevel(0.25f);
    m.box(purple, {0, 0.6f, -2.9f}, {5, 1.5f, 0.7f}).bevel(0.25f);
    for (vec3 at : {vec3(-0.8f, 1.1f, 0.6f), vec3(1, 1.6f, -0.7f), vec3(0.9f, 0.9f, 1.5f)}) {  // children in the air
        // Cutting x + 3 to a whole number gives 2, 4 and 3: a blue, an orange and a green child.
        m.box(bright[static_cast<int>(at.x + 3)], at, {0.3f, 0.36f, 0.22f});
        m.box(skin, at + vec3(0, 0.36f, 0), {0.22f, 0.2f, 0.2f}).ends(hair);
    }
    m.solid({0, 0, 0}, {6.6f, 1.6f, 6.6f});
}

/// A tower with a slide that winds down round it.
void slide(PieceBuilder& m) {
    constexpr int steps = 32;
    chequers(m);
    stripes(m, white, orange, {0, 0, 0}, 1.7f, 6.4f, 0.72f, 10);
    m.solid({0, 0, 0}, {3, 6.4f, 3});
    m.cylinder(blue, {0, 6.4f, 0}, 1.6f, 0.3f, Axis::y, 10);
    for (int i = 0; i < 6; ++i)
        m.box(white, platform::yawDirection(i * 60.0f) * 1.3f + vec3(0, 6.7f, 0), {0.14f, 1.1f, 0.14f});
    stripes(m, blue, yellow, {0, 7.7f, 0}, 1.7f, 1.5f, 0.08f, 10);
    for (int i = 0; i < steps; ++i) {
        // The slide is built from the ground up: the share grows from 0 to 31/32 while the radius
        // shrinks from 2.9 to about 2.03, following the tower as it narrows.
        float share = static_cast<float>(i) / steps, radius = 2.9f - share * 0.9f;
        // 32 steps of 22.5 degrees make two full turns, so one turn passes 2.95 above the other.
        m.place({0, 5.9f * share, 0}, 50 + i * 22.5f, [&] {
            m.box(yellow, {0, 0.1f, radius}, {1.25f, 0.16f, 1});
            // The rim's pieces are longer than the boards because the outer circle is wider: at
            // radius 3.4 steps are about 1.33 apart, and 1.45 still overlaps.
            m.box(red, {0, 0.15f, radius + 0.5f}, {1.45f, 0.42f, 0.12f});
        });
    }
    m.solid({0, 0, 0}, {5.6f, 0.8f, 5.6f});
}

}  // namespace

std::span<const SpecialRow> amusementParkPieces() {
    // Static for the sake of the returned span, which refers to the array and does not own it.
    // Each row names a function local to this file, so its gate is the park's own.
    static constexpr SpecialRow rows[] = {
        {"entertainmentParkItems/ferrisWheel", ferrisWheel},
        {"entertainmentParkItems/entWall", fencePiece},
        {"entertainmentParkItems/entWallCorner", fenceCorner},
        {"entertainmentParkItems/entDoor", gate},
        {"entertainmentParkItems/clownCarPlatform", clownPlatform},
        {"entertainmentParkItems/entItems/entItem0", circus},
        {"entertainmentParkItems/entItems/entItem1", rockingShip},
        {"entertainmentParkItems/entItems/entItem2", dropTower},
        {"entertainmentParkItems/entItems/entItem3", stalls},
        {"entertainmentParkItems/entItems/entItem4", teacups},
        {"entertainmentParkItems/entItems/entItem5", slide},
        {"entertainmentParkItems/entItems/entItem6", balloons},
        {"entertainmentParkItems/entItems/entItem7", bouncyCastle},
    };
    return rows;
}

}  // namespace content
