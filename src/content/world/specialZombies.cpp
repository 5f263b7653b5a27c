// The zombies' home: a ruined hospital in a dead garden that reaches over the plain cells around it.

#include "content/world/specialPieces.h"
#include "platform/random.h"
#include "platform/render/particleSystem.h"
#include "world/building/activityTrigger.h"
#include "world/building/zombieBuilding.h"

namespace content {

namespace {

// The stone or cross stands at the grave's own origin and the mound reaches from z 0.1 to 1.5 in
// front of it, so the yaw decides which way the dead lie. With a yaw near 180 the mound points
// towards -z.
void grave(PieceBuilder& m, vec3 at, float yaw, bool isCross) {
    m.place(at, yaw, [&] {
        m.box(darkWood, {0, 0, 0.8f}, {0.8f, 0.16f, 1.4f}).bevel(0.05f);
        if (isCross) {
            m.box(grey, {0, 0, 0}, {0.2f, 1.2f, 0.16f}).turn(0, 0, 8);
            m.box(grey, {0, 0.7f, 0}, {0.7f, 0.2f, 0.16f}).turn(0, 0, 8);
        } else {
            m.box(rock, {0, 0, 0}, {0.7f, 0.9f, 0.22f}).turn(0, -7);
            m.box(rockDark, {0, 0.45f, 0.1f}, {0.4f, 0.1f, 0.1f}).turn(0, -7);
        }
    });
}

// The front looks along local +z, so a yaw of 180 faces the garden and 90 faces +x. State 0 has a
// green pane behind two crossed boards, state 1 is a bare black hole, and state 2 has the boards
// over the black. The green pane stands 0.02 proud of the black box, or it would be hidden inside
// it.
void brokenWindow(PieceBuilder& m, vec3 at, float yaw, int state) {
    m.place(at, yaw, [&] {
        m.box(black, {0, 0, 0}, {1, 1.3f, 0.1f});
        if (state == 0) m.box(lightGreen, {0, 0.05f, 0.02f}, {0.86f, 1.2f, 0.1f});
        for (float tilt : {-14.0f, 9.0f})
            if (state != 1) m.box(wood, {0, tilt < 0 ? 0.3f : 0.8f, 0.08f}, {1.4f, 0.2f, 0.08f}).turn(0, 0, tilt);
    });
}

/// All its windows at once, with a light that falls on the graves.
platform::Model lightning() {
    platform::ModelBuilder m(platform::ModelBuilder::Stands::onGround);
    // These places repeat the front windows that ruin() makes, 0.1 higher and a little smaller.
    // With a front at z 0.4 the boxes cover even the boards, which reach to z 0.43. A window moved
    // there has to be moved here too.
    for (float y : {1.3f, 3.5f})
        for (float x : {-6.0f, -4.1f, -2.2f, -0.4f}) m.box(lightGreen, {x, y, 0.45f}, {0.9f, 1.1f, 0.1f});
    m.box(lightGreen, {2.5f, 5, -0.2f}, {1, 1.2f, 0.1f});
    // The doorway and the tower window above it lie further forward, since the tower's front is at
    // z 0 and that of the wings at 0.6.
    m.box(lightGreen, {2.5f, 0, -0.2f}, {1.7f, 2.2f, 0.1f});
    return m.build();
}

// The model hangs under a "windows" object of its own and starts switched off; the building
// component holds it and gets the spot before the door.
void addLightning(SceneObject& piece) {
    SceneObject& windows = piece.scene().make("windows", &piece);  // what breaks is switched on with all beside it
    windows.setLocal(vec3(0), platform::noRotation);
    SceneObject& light = addMoving(windows, "zombieLightning", {0, 0, 0}, lightning);
    auto& flash = light.add<platform::ParticleSystem>();
    flash.looping = false;
    // No particles flow at this rate, so the system is there for its light.
    flash.rate = 0;
    flash.light = {.colour = {0.55f, 1, 0.6f}, .reach = 12, .lasts = 0.25f};
    light.setActive(false);
    auto& building = piece.add<game::zombieBuilding>();
    building.activeBuildingColorObject = light;
    building.door = {2.5f, 0, -1.5f};
}

/// The garden lies towards -z, where the zombies' car waits at (2.5, -4).
void ruin(PieceBuilder& m) {
    wasteland(m);
    // What is handed to with() works on the finished scene object, not on the model: here the
    // components and the child objects.
    m.with(addLightning);
    m.with([](SceneObject& piece) { piece.add<game::activityTrigger>().targetColor = {0.34f, 0.27f, 0.5f}; });
    flatShape(m, trunk, {{-6, -6}, {-1, -7.6f}, {0.5f, -4}, {-3, -2.4f}, {-7, -3}}, 0.04f);
    // A strip from the front edge to the door; the place where the car waits lies on it.
    flatShape(m, ballast, {{1.2f, -8.6f}, {4, -9.2f}, {3.7f, -3}, {3.4f, -1}, {1.4f, -1}, {1.5f, -5}}, 0.045f);

    // The house: two wings about a tower, with a hole in the roof.
    auto wing = [&](float left, float right, float high, float front, float back) {
        // Only the tower starts between x 0 and 1 (at 0.6), and that alone makes it purple; a wing
        // moved to start there would change colour as well.
        block(m, left > 0 && left < 1 ? purple : darkMetal, {(left + right) / 2, 0, (front + back) / 2},
              {right - left, high, back - front});
        m.box(darkGrey, {(left + right) / 2, 0, (front + back) / 2}, {right - left + 0.2f, 0.7f, back - front + 0.2f});
        // The slab lies on top of the walls and juts out 0.2 on every side, so a roof's upper face
        // is at high + 0.3. What lies on a roof is placed by that sum.
        m.box(darkGrey, {(left + right) / 2, high, (front + back) / 2},
              {right - left + 0.4f, 0.3f, back - front + 0.4f})
            .ends(black);
    };
    wing(-7, 0.6f, 5.2f, 0.6f, 6.4f);
    wing(4.4f, 7.4f, 3.4f, 0.6f, 6.4f);
    wing(0.6f, 4.4f, 7.2f, 0, 6);
    // Four sides that taper almost to a point make a pyramid, turned by 45 to bring its edges in
    // line with the walls. It starts at 7.5, the top of the tower's slab (7.2 + 0.3).
    m.cylinder(black, {2.5f, 7.5f, 3}, 3, 3.6f, Axis::y, 4).taper(0.05f, 0.05f).lean(0.5f, 0.3f).turn(45);
    m.place({-3.2f, 5.5f, 3.5f}, 90, [&] { m.gable(darkGrey, {0, 0, -1.2f}, {6, 2.2f, 4.8f}); });
    // The hole is only a black shape, 0.02 above the low wing's roof at 3.7. The boards across it
    // reach up to 3.74 and so show above the black.
    flatShape(m, black, {{5, 2}, {6.6f, 1.6f}, {6.8f, 4}, {5.6f, 5}, {4.9f, 3.4f}}, 3.72f);
    for (int i = 0; i < 3; ++i)
        m.box(wood, {5.9f, 3.6f, 2.2f + i * 0.9f}, {2.2f, 0.14f, 0.18f}).turn(i * 9.0f - 8, 0, 6);
    // One count runs on through the rows of windows, so that neighbours differ: the lower front
    // row gets 0, 1, 2, 0, the upper one 1, 2, 0, 1, and the side wall goes on with 2, 0, 1.
    int state = 0;
    for (float y : {1.2f, 3.4f})
        for (float x : {-6.0f, -4.1f, -2.2f, -0.4f}) brokenWindow(m, {x, y, 0.55f}, 180, state++ % 3);
    brokenWindow(m, {5.9f, 1.3f, 0.55f}, 180, 0);
    for (float z : {1.9f, 3.6f, 5.3f}) brokenWindow(m, {7.45f, 1.3f, z}, 90, state++ % 3);
    for (float z : {1.6f, 4.2f}) brokenWindow(m, {4.45f, 4.9f, z}, 90, state++ % 3);
    brokenWindow(m, {2.5f, 5, -0.05f}, 180, 0);
    m.box(black, {2.5f, 0, -0.05f}, {1.8f, 2.3f, 0.14f});
    m.box(wood, {3.2f, 0, -0.5f}, {0.12f, 2.1f, 1}).turn(24);
    m.box(white, {2.5f, 2.7f, -0.1f}, {2.6f, 0.7f, 0.16f}).turn(0, 0, -7);
    // The two bars cross at about y 3.08 and stand out in front of the white board, whose face is
    // at z -0.18.
    m.box(red, {2.5f, 2.88f, -0.2f}, {0.16f, 0.42f, 0.08f});
    m.box(red, {2.5f, 3, -0.2f}, {0.44f, 0.16f, 0.08f});

    // What leaks from the barrels has woken them.
    flatArc(m, lightGreen, {6.4f, -3.4f}, 0, 1.7f, 0, 180, 0.05f);
    // The second half has a smaller radius than the first, which gives the puddle an uneven
    // outline; an inner radius of 0 fills it to the centre.
    flatArc(m, lightGreen, {6.4f, -3.4f}, 0, 1.3f, 180, 360, 0.05f);
    m.cylinder(yellow, {6.9f, 0, -2.5f}, 0.4f, 1, Axis::y, 8).ends(lightGreen);
    m.cylinder(yellow, {7.9f, 0, -3.2f}, 0.4f, 1, Axis::y, 8).ends(black);
    m.cylinder(yellow, {6.2f, 0, -3.6f}, 0.4f, 1, Axis::x, 8).ends(lightGreen);
    for (vec3 at : {vec3(6.9f, 0.4f, -2.5f), vec3(7.9f, 0.4f, -3.2f)}) m.cylinder(black, at, 0.42f, 0.2f, Axis::y, 8);
    // One body for the three barrels together, from x 6.1 to 8.1 and z -3.7 to -2.3.
    m.solid({7.1f, 0, -3}, {2, 0.9f, 1.4f});

    addDeadTree(m, "deadTreeLeft", {-7.6f, 0, -5.6f}, 20, 1.3f);
    addDeadTree(m, "deadTreeRight", {8, 0, -7}, 200, 1.1f);
    addDeadTree(m, "deadTreeBehind", {8.4f, 0, 7.6f}, 110, 1.2f);
    // A fixed seed makes the garden come out the same each time. The graves draw from it first and
    // the fence after them, so one more grave also changes how the fence leans.
    platform::Random random(5);
    // Four graves in the row at z -3 and three at z -5.6; numbers 1 and 4 are crosses.
    for (int i = 0; i < 7; ++i)
        grave(m, {-6.4f + i % 4 * 1.9f, 0, -3 - i / 4 * 2.6f}, 180 + random.range(-16.0f, 16.0f), i % 3 == 1);
    // The posts stand 1.4 apart except between -5.8 and -3.6, where the fence has a gap.
    for (float x : {-8.6f, -7.2f, -5.8f, -3.6f, -2.2f, -0.8f}) {
        m.box(darkMetal, {x, 0, -8.2f}, {0.1f, 1.3f, 0.1f}).turn(0, 0, random.range(-14.0f, 14.0f));
        m.box(darkMetal, {x + 0.4f, 0, -8.2f}, {0.1f, 1.2f, 0.1f});
        m.box(darkMetal, {x + 0.2f, 0.8f, -8.2f}, {1.2f, 0.08f, 0.08f}).turn(0, 0, random.range(-8.0f, 8.0f));
    }
}

}  // namespace

// The outer size is the body that gets hit, the inner one scales the drawing; both use the same
// place and factor, so they have to change together. Each upper limb starts a little below the top
// of the trunk, which its lean has moved 0.2 towards +x.
void addDeadTree(PieceBuilder& m, const char* name, vec3 at, float yaw, float size) {
    m.breakable(name, darkWood, at, vec3(0.5f, 2, 0.5f) * size, [&] {
        m.place(at, yaw, size, [&] {
            m.box(darkWood, {0, 0, 0}, {0.44f, 2.2f, 0.44f}).taper(0.6f, 0.6f).lean(0.2f, 0);
            m.box(darkWood, {0.2f, 2.1f, 0}, {0.26f, 1.7f, 0.26f}).taper(0.3f, 0.3f).lean(-0.5f, 0.2f);
            m.box(darkWood, {0.5f, 1.9f, 0}, {0.18f, 1.3f, 0.18f}).taper(0.3f, 0.3f).lean(0.8f, -0.2f);
            m.box(darkWood, {-0.05f, 1.5f, 0.1f}, {0.16f, 1.1f, 0.16f}).taper(0.3f, 0.3f).lean(-0.9f, 0.4f);
        });
    });
}

std::span<const SpecialRow> zombiePieces() {
    // Static, because the span that is returned points into this array.
    static constexpr SpecialRow rows[] = {{"zombieItems/zombieBuilding", ruin}};
    return rows;
}

}  // namespace content
