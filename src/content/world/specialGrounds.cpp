// The plain cells of the special areas.

#include "content/models/parts.h"
#include "content/world/breakables.h"
#include "content/world/specialPieces.h"

namespace content {

// The four slabs are 3.92 wide on a pitch of 4, which leaves a joint 0.08 wide along both axes
// where the quay shows through. The weeds of apronGround are placed on those joints, so move them
// along with the slabs.
void slabs(PieceBuilder& m) {
    m.land(quay);
    for (float x : {-2.0f, 2.0f})
        for (float z : {-2.0f, 2.0f}) m.flat(concrete, {x - 1.96f, z - 1.96f}, {x + 1.96f, z + 1.96f}, 0.006f);
}

void wasteland(PieceBuilder& m) {
    m.land(mud);
}

// Starting j at i % 2 shifts each next column by one square, so 8 of the 16 squares get the
// lighter colour and the sand shows in the rest. For i = 1 the squares are j = 1 and j = 3.
void chequers(PieceBuilder& m) {
    constexpr float side = 2;
    m.land(sand);
    for (int i = 0; i < 4; ++i)
        for (int j = i % 2; j < 4; j += 2) {
            vec2 from(i * side - PieceBuilder::half, j * side - PieceBuilder::half);
            m.flat(cornice, from, from + side, 0.006f);
        }
}

void marble(PieceBuilder& m) {
    m.land(beige);
    m.flat(cornice, {-3.85f, -3.85f}, {3.85f, 3.85f}, 0.006f);
}

namespace {

/// Where things stand: cars are parked in the middle and at +x of some cells.
const vec3 corner(-2.9f, 0, 2.9f);

// The size is a factor and not a width: at 1 the outline measures 2.5 by 1.9, and at 0.5 half of
// that. Scaling comes before the shift, so the patch grows around the point given.
void patch(PieceBuilder& m, int slot, vec2 at, float size, float height) {
    std::vector<vec2> outline = {{-1.2f, -0.4f}, {-0.3f, -1}, {0.9f, -0.8f}, {1.3f, 0.2f}, {0.2f, 0.9f}, {-0.9f, 0.7f}};
    for (vec2& point : outline) point = at + point * size;
    flatShape(m, slot, outline, height);
}

// Drawn facing +z with the back rest at -z, then turned by yaw: 90 makes it face +x, 180 makes it
// face -z. The legs end at 0.32 and the seat starts at 0.3, so no gap can show between them.
void addBench(PieceBuilder& m, vec3 at, float yaw, int colour) {
    m.place(at, yaw, [&] {
        for (float x : {-0.6f, 0.6f}) m.box(darkMetal, {x, 0, 0}, {0.1f, 0.32f, 0.4f});
        m.box(colour, {0, 0.3f, 0}, {1.6f, 0.08f, 0.44f});
        m.box(colour, {0, 0.42f, -0.22f}, {1.6f, 0.3f, 0.07f});
    });
}

// Only the foot goes through block and becomes solid; the thin post and the lamp add no obstacle
// of their own. The post reaches 3, a little into the lamp that starts at 2.9.
void addLantern(PieceBuilder& m, vec3 at, int post) {
    block(m, post, at, {0.3f, 0.3f, 0.3f});
    m.cylinder(post, at, 0.07f, 3, Axis::y, 5);
    m.box(lamp, at + vec3(0, 2.9f, 0), {0.4f, 0.46f, 0.4f}).taper(1.25f, 1.25f);
    m.box(post, at + vec3(0, 3.36f, 0), {0.62f, 0.2f, 0.62f}).taper(0.2f, 0.2f);
}

void apronGround(PieceBuilder& m) {
    slabs(m);
    if (m.variant == 3) {
        // The grate lies at 0.014 and its slots at 0.016, above the slabs at 0.006. Flat pieces
        // that overlap need different heights, or they would flicker through each other.
        m.flat(darkGrey, {-0.3f, -2.3f}, {0.3f, -1.7f}, 0.014f);
        for (float x : {-0.15f, 0.0f, 0.15f}) m.flat(black, {x - 0.04f, -2.2f}, {x + 0.04f, -1.8f}, 0.016f);
    }
    if (m.variant == 4)
        for (vec3 at : {vec3(0.05f, 0, 1.4f), vec3(-0.04f, 0, 2.6f), vec3(2.7f, 0, 0.03f)})
            m.ball(leafLight, at - vec3(0, 0.06f, 0), {0.3f, 0.2f, 0.26f}, 5);
}

platform::Model cone() {
    platform::ModelBuilder m(platform::ModelBuilder::Stands::onGround);
    m.box(black, {0, 0, 0}, {0.44f, 0.06f, 0.44f});
    m.cylinder(orange, {0, 0.06f, 0}, 0.17f, 0.56f, Axis::y, 7).taper(0.25f, 0.25f);
    // The stripe has to be wider than the cone where it sits. At 0.26 the cone has narrowed from
    // 0.17 to about 0.125, so a radius of 0.14 just stands out.
    m.cylinder(white, {0, 0.26f, 0}, 0.14f, 0.12f, Axis::y, 7);
    return m.build();
}

void cones(PieceBuilder& m) {
    if (m.variant != 5) return;
    // The cones are separate objects under the piece instead of part of its drawing, hence the
    // callback. The collider's offset of 0.3 is half its height, which puts its underside on the
    // ground.
    m.with([](SceneObject& piece) {
        for (float x : {-0.6f, 0.0f, 0.6f})
            addLoose(piece, "cone", corner + vec3(x, 0, 0), 5, cone)
                .add<platform::BoxCollider>(vec3(0.4f, 0.6f, 0.4f), vec3(0, 0.3f, 0));
    });
}

platform::Model barrel() {
    platform::ModelBuilder m(platform::ModelBuilder::Stands::onGround);
    m.cylinder(yellow, {0, 0, 0}, 0.36f, 0.95f, Axis::y, 8).ends(lightGreen);
    m.cylinder(black, {0, 0.35f, 0}, 0.38f, 0.2f, Axis::y, 8);
    return m.build();
}

platform::Model rustyCar() {
    platform::ModelBuilder m(platform::ModelBuilder::Stands::onGround);
    m.box(rust, {0, 0.2f, 0}, {1.6f, 0.55f, 3.6f}).bevel(0.08f);
    m.box(darkMetal, {0, 0.72f, -0.2f}, {1.4f, 0.5f, 1.6f}).taper(0.85f, 0.7f).ends(rust);
    // The body ends at 0.75, so this slab, from 0.7 to 0.8, shows as a dark opening on its top.
    m.box(black, {0, 0.7f, 1.2f}, {1.1f, 0.1f, 0.8f});
    for (float z : {-1.1f, 1.1f}) m.cylinder(tyre, {0.75f, 0, z}, 0.3f, 0.2f, Axis::x, 7).both();
    return m.build();
}

void wasteGround(PieceBuilder& m) {
    const float n = static_cast<float>(m.variant);
    wasteland(m);
    // The variant moves and enlarges the patch, so that cells differ without a table: variant 0
    // gives (1.2, -2) at size 0.8, variant 3 gives (-0.3, 0.1) at size 1.46. The patches of the
    // street in variant 1 lie higher and cover it in part.
    patch(m, trunk, {1.2f - n * 0.5f, n * 0.7f - 2}, 0.8f + n * 0.22f, 0.01f);
    if (m.variant == 1) {  // what is left of a street
        patch(m, roadDark, {0.6f, -0.6f}, 2.5f, 0.018f);
        patch(m, mud, {0, -0.3f}, 0.5f, 0.022f);
        m.flat(roadLine, {-0.1f, -1.6f}, {0.1f, -0.9f}, 0.022f);
    }
}

void ruins(PieceBuilder& m) {
    switch (m.variant) {
        case 2:
            for (float x : {-1.1f, 0.4f}) {
                m.box(trunk, corner + vec3(x, 0, -0.9f), {0.8f, 0.16f, 1.4f}).bevel(0.05f);
                const vec3 at = corner + vec3(x, 0, 0);
                // The sign of x picks the name, and x also sets the tilt: -1.1 gives graveLeft
                // turned by -9.9, 0.4 gives graveRight turned by 3.6.
                m.breakable(x < 0 ? "graveLeft" : "graveRight", rock, at, {0.7f, 0.9f, 0.3f}, [&] {
                    m.box(rock, at, {0.7f, 0.9f, 0.22f}).turn(x * 9, -7);
                });
            }
            break;
        case 3:
            addDeadTree(m, "deadTree", corner, 40, 1);
            break;
        case 4:
            m.with([](SceneObject& piece) {
                SceneObject& wreck = addLoose(piece, "wreck", corner + vec3(0.7f, 0, -0.4f), 400, rustyCar);
                // The wreck is created first and turned afterwards, so its own position is read
                // back to keep it in place.
                wreck.setLocal(wreck.localPosition(), platform::yawRotation(62));
                wreck.add<platform::BoxCollider>(vec3(1.6f, 1.1f, 3.6f), vec3(0, 0.55f, 0));
            });
            break;
        case 5:
            patch(m, lightGreen, {corner.x + 0.5f, corner.z - 0.3f}, 0.7f, 0.03f);
            m.with([](SceneObject& piece) {
                addLoose(piece, "barrel", corner, 40, barrel)
                    .add<platform::CylinderCollider>(0.37f, 0.95f, vec3(0, 0.475f, 0));
            });
            break;
        default:
            break;
    }
}

void fairGround(PieceBuilder& m) {
    chequers(m);
    // An inner radius of 0 makes flatRing draw a full disc, here with 12 edges.
    if (m.variant == 1 || m.variant == 2) flatRing(m, m.variant == 1 ? pink : lightBlue, 0, 1.2f, 0.014f, 6);
}

/// A barrow with balloons, and whoever sells them.
void balloonSeller(PieceBuilder& m, vec3 at) {
    block(m, red, at, {1.1f, 0.7f, 0.7f});
    m.box(white, at + vec3(0, 0.7f, 0), {1.2f, 0.1f, 0.8f});
    m.cylinder(white, at, 0.04f, 2.2f, Axis::y, 5);
    constexpr int colours[] = {yellow, blue, green, pink, orange, lightBlue, red};
    // Six balloons stand in a circle, 60 degrees apart at 2.1. The seventh gets a distance of 0
    // and hangs in the middle at 2.5. The loop count has to match the list of colours.
    for (int i = 0; i < 7; ++i) {
        const vec3 aside = platform::yawDirection(i * 60.0f) * (i < 6 ? 0.42f : 0);
        m.ball(colours[i], at + aside + vec3(0, i < 6 ? 2.1f : 2.5f, 0), {0.5f, 0.58f, 0.5f}, 6);
    }
}

void fairThings(PieceBuilder& m) {
    if (m.variant == 5) balloonSeller(m, corner);
    if (m.variant == 3) {
        octagon(m, white, corner, 0.95f, 0.4f);
        // The octagon is only drawn, so the obstacle is added here as a box, slightly narrower
        // than the planter and 0.2 higher.
        m.solid(corner, {1.7f, 0.6f, 1.7f});
        addTree(m, corner + vec3(0, 0.3f, 0), 3, 2);
        addBench(m, corner + vec3(1.9f, 0, 0), 90, red);
    }
    if (m.variant == 4) {
        addLantern(m, corner, red);
        addBench(m, corner + vec3(1.5f, 0, 0.3f), 180, blue);
    }
}

void marbleGround(PieceBuilder& m) {
    marble(m);
    flatShape(m, beige, {{0, -1.3f}, {1.3f, 0}, {0, 1.3f}, {-1.3f, 0}}, 0.012f);
    // The green diamond is smaller and 0.004 higher than the beige one, which remains visible as a
    // rim.
    flatShape(m, green, {{0, -0.9f}, {0.9f, 0}, {0, 0.9f}, {-0.9f, 0}}, 0.016f);
}

void marbleThings(PieceBuilder& m) {
    if (m.variant == 3) {
        block(m, white, corner, {1.3f, 0.6f, 1.3f});
        m.box(gold, corner + vec3(0, 0.5f, 0), {1.4f, 0.12f, 1.4f});
        m.cylinder(hedge, corner + vec3(0, 0.6f, 0), 0.6f, 2.1f, Axis::y, 8).taper(0.08f, 0.08f);
    }
    if (m.variant == 4) addLantern(m, corner, gold);
    if (m.variant == 5) {
        block(m, white, corner, {2, 0.35f, 0.9f});
        m.box(hedge, corner + vec3(0, 0.3f, 0), {1.8f, 0.55f, 0.7f});
    }
}

}  // namespace

// The order matters: addGround stores the looks by their index and switches on the first one at
// the start. The table is static because the span only points to it.
std::span<const GroundLook> areaGrounds() {
    static constexpr GroundLook looks[] = {
        {apronGround, cones}, {wasteGround, ruins}, {fairGround, fairThings}, {marbleGround, marbleThings}};
    return looks;
}

}  // namespace content
