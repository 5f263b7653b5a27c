// The race circuit: the track runs along x, towards -x; pits, tower and stands look at it, which is to say at +z.

#include "content/world/breakables.h"
#include "content/world/specialPieces.h"
#include "platform/random.h"

namespace content {

namespace {

// Builds the race circuit: pieces of road that join end to end, and the buildings beside them.
// track lays road and kerbs for the straight pieces; startPlaces adds the grid to it, and finish
// adds the line and the gantry to that. corner uses arcs but keeps the same half width and kerbs,
// so its ends match. pits is the shared lower part of three buildings, which then furnish their
// own terraces. Cars race towards -x, so the front of a place has the smaller x.
constexpr float out = PieceBuilder::half, trackHalf = 3, kerbWidth = 0.45f;

/// Each reaches a little into the next piece, so one colour lies higher.
void kerbStones(PieceBuilder& m, float z) {
    // The strip grows from z towards +z, which is why track passes -trackHalf - kerbWidth for the
    // other side.
    for (int i = 0; i < 8; ++i)
        m.flat(i % 2 ? red : white, {i - out, z}, {i + 1 - out, z + kerbWidth}, i % 2 ? 0.034f : 0.03f);
}

// Three tyres of 0.23 at steps of 0.24 end at 0.71, and the collider in addTyres is 0.72 high to
// match; a changed stack needs a changed collider. addTyres passes this function itself on, not a
// model already built.
platform::Model tyres() {
    platform::ModelBuilder m(platform::ModelBuilder::Stands::onGround);
    for (int i = 0; i < 3; ++i)
        m.cylinder(i == 1 ? white : tyre, {0, i * 0.24f, 0}, 0.4f, 0.23f, Axis::y, 8).ends(tyre);
    m.cylinder(black, {0, 0.7f, 0}, 0.2f, 0.03f, Axis::y, 6);
    return m.build();
}

/// A stack that flies apart from its place when a car hits it.
void addTyres(PieceBuilder& m, vec3 at) {
    m.with([at](SceneObject& piece) {
        addLoose(piece, "tyres", at, 30, tyres).add<platform::CylinderCollider>(0.4f, 0.72f, vec3(0, 0.36f, 0));
    });
}

void track(PieceBuilder& m) {
    m.land(sandDark);
    // The road reaches 0.1 under the kerbs on both sides, so no sand shows between them.
    m.flat(roadDark, {-out, -trackHalf - 0.1f}, {out, trackHalf + 0.1f});
    kerbStones(m, trackHalf);
    kerbStones(m, -trackHalf - kerbWidth);
    m.flat(roadLine, {-out, trackHalf - 0.28f}, {out, trackHalf - 0.14f}, 0.012f);
    m.flat(roadLine, {-out, 0.14f - trackHalf}, {out, 0.28f - trackHalf}, 0.012f);
}

void straight(PieceBuilder& m) {
    track(m);
    m.flat(black, {-out, 0.9f}, {out, 1.25f}, 0.011f);  // rubber on the line that everybody takes
    m.flat(black, {-out, -0.6f}, {out, -0.25f}, 0.011f);
}

/// The track comes in at -x and at -z, round the corner between them.
void corner(PieceBuilder& m) {
    const vec2 middle(-out, -out);
    // The middle of the road runs at radius out around the piece's corner, so it meets both edges
    // halfway, where the straight pieces have theirs.
    const float inner = out - trackHalf, outer = out + trackHalf;
    m.land(sandDark);
    flatArc(m, roadDark, middle, inner - 0.1f, outer + 0.1f, 0, 90, 0.008f, 10);
    auto stones = [&](float radius, int count) {
        for (int i = 0; i < count; ++i) {
            // A stone takes 90 / count degrees: 22.5 on the inside with 4, 7.5 on the outside with
            // 12. The outer arc is longer and needs more stones to keep them from growing long.
            float step = 90.0f / count;
            flatArc(m, i % 2 ? red : white, middle, radius, radius + kerbWidth, i * step, (i + 1) * step, 0.03f, 1);
        }
    };
    stones(inner - kerbWidth, 4);
    stones(outer, 12);
    flatArc(m, black, middle, 2.4f, 2.75f, 0, 90, 0.011f, 8);
    // Tyres wait for whoever goes straight on.
    for (int i = 0; i < 5; ++i) addTyres(m, platform::yawDirection(32 + i * 6.5f) * 9.0f - vec3(out, 0, out));
}

/// The place of a race car, open to its rear; `front` is where its nose stands.
void startBox(PieceBuilder& m, float front, float z) {
    m.flat(white, {front - 0.12f, z - 1.15f}, {front, z + 1.15f}, 0.014f);
    for (float side : {-1.15f, 1.03f}) m.flat(white, {front, z + side}, {front + 1.1f, z + side + 0.12f}, 0.014f);
}

constexpr float lane = 1.75f;  // the race begins two by two

void startPlaces(PieceBuilder& m) {
    track(m);
    // Four places: two lanes at z = -1.75 and 1.75, with fronts 4 apart at x = -1.1 and 2.9.
    for (float z : {-lane, lane})
        for (float front : {-1.1f, 2.9f}) startBox(m, front, z);
}

void finish(PieceBuilder& m) {
    startPlaces(m);
    constexpr float line = -2.9f, square = 0.5f;
    m.flat(white, {line, -trackHalf}, {line + 3 * square, trackHalf}, 0.015f);
    // Black squares on the white strip: j starts at i % 2 and steps by two, so row 0 fills 0, 2, 4
    // and row 1 fills 1, 3, 5. Twelve squares of 0.5 span the track's width of 6, so a change of
    // trackHalf must change the 12.
    for (int i = 0; i < 3; ++i)
        for (int j = i % 2; j < 12; j += 2)
            m.flat(black, {line + i * square, j * square - trackHalf},
                   {line + (i + 1) * square, (j + 1) * square - trackHalf}, 0.018f);
    // The gantry with the start lights.
    for (float z : {-3.75f, 3.75f}) {
        block(m, red, {line, 0, z}, {0.36f, 4.6f, 0.36f});
        m.box(white, {line, 0.9f, z}, {0.4f, 0.5f, 0.4f});
        m.box(white, {line, 2.1f, z}, {0.4f, 0.5f, 0.4f});
    }
    m.box(black, {line, 3.91f, 0}, {0.4f, 0.98f, 7.9f});
    for (int i = 0; i < 14; ++i) m.box(white, {line, i % 2 ? 3.9f : 4.4f, i * 0.5f - 3.25f}, {0.44f, 0.5f, 0.5f});
    for (int i = 0; i < 5; ++i) {
        float z = (i - 2) * 0.8f;
        m.box(darkGrey, {line, 3.1f, z}, {0.4f, 0.8f, 0.62f});
        m.box(lightRed, {line, 3.5f, z}, {0.48f, 0.3f, 0.4f});
        m.box(lightGreen, {line, 3.18f, z}, {0.48f, 0.26f, 0.4f});
    }
}

/// Garages with a terrace above; the lane before them belongs to the pits.
void pits(PieceBuilder& m, int colour) {
    // front is the plane of the garage wall: the block reaches back from it by depth, to z = -4,
    // and doors, boards and railing are set off from it.
    constexpr float depth = 5, front = 1;
    m.land(roadDark);
    m.flat(concrete, {-out, -out}, {out, front + 0.6f}, 0.012f);
    m.flat(white, {-out, 3.55f}, {out, 3.75f}, 0.012f);
    block(m, lightGrey, {0, 0, front - depth / 2}, {8, 2.9f, depth});
    for (float x : {-2.67f, 0.0f, 2.67f}) {
        m.box(black, {x, 0, front - 0.2f}, {2.1f, 2.1f, 0.46f});
        m.box(colour, {x, 2.15f, front}, {2.3f, 0.5f, 0.14f});
        m.box(white, {x, 2.28f, front + 0.05f}, {1.1f, 0.22f, 0.1f});
    }
    // The terrace floor ends at 2.9 + 0.3 = 3.2, the height at which the three pit pieces put what
    // stands on it. If it moves, they must move too.
    m.box(white, {0, 2.9f, front - depth / 2 + 0.3f}, {8, 0.3f, depth + 0.9f}).ends(flatRoof);
    m.box(colour, {0, 2.86f, front + 0.72f}, {7.96f, 0.36f, 0.1f});
    m.box(glassLight, {0, 3.2f, front + 0.6f}, {8, 0.6f, 0.06f});
}

void pitLeft(PieceBuilder& m) {
    pits(m, blue);
    m.box(white, {2.2f, 3.2f, -1.8f}, {3, 0.9f, 2.6f}).ends(blue);  // awnings over the guests
    for (float x : {-2.8f, -1.4f, 0.0f}) {
        m.cylinder(white, {x, 3.2f, -2}, 0.05f, 1.1f, Axis::y, 4);
        m.cylinder(x == -1.4f ? yellow : blue, {x, 4.1f, -2}, 0.75f, 0.5f, Axis::y, 6).taper(0.1f, 0.1f);
    }
    addTyres(m, {3.2f, 0, 2.2f});
}

void pitMid(PieceBuilder& m) {
    pits(m, red);
    m.box(lightGrey, {0, 3.2f, -1.9f}, {7, 2, 3.2f});
    m.box(glass, {0, 3.7f, -1.9f}, {7.08f, 0.9f, 3.28f});
    m.box(white, {0, 5.2f, -1.7f}, {7.4f, 0.2f, 4}).ends(flatRoof);
    for (float x : {-2.4f, 0.0f, 2.4f}) addFlag(m, {x, 5.4f, -0.4f}, x == 0 ? white : red, 1.8f);
    for (float x : {-0.8f, 0.6f}) addTyres(m, {x, 0, 2.2f});
}

void pitRight(PieceBuilder& m) {
    pits(m, orange);
    // The winners' steps, above the garages.
    for (int i = 0; i < 3; ++i)
        m.box(i == 1 ? gold : white, {i * 1.1f - 1.1f, 3.2f, -0.6f}, {1.1f, i == 1 ? 0.9f : 0.5f, 1});
    m.box(orange, {0, 3.2f, -1.6f}, {5, 2.4f, 0.2f});
    m.box(white, {0, 4.3f, -1.47f}, {4.2f, 0.8f, 0.08f});
    for (int i = 0; i < 8; ++i) m.box(black, {i * 0.5f - 1.75f, i % 2 ? 4.3f : 4.7f, -1.4f}, {0.5f, 0.4f, 0.06f});
    m.box(metal, {3, 0, 2.2f}, {0.9f, 0.9f, 0.5f}).ends(red);
}

void finishTower(PieceBuilder& m) {
    m.land(roadDark);
    m.flat(concrete, {-out, -out}, {out, 1.6f}, 0.012f);
    m.flat(white, {-out, 3.55f}, {out, 3.75f}, 0.012f);
    block(m, white, {0, 0, -1.4f}, {3.2f, 7, 3.2f});
    for (int storey = 0; storey < 4; ++storey) m.box(glass, {0, 0.9f + storey * 1.5f, -1.4f}, {3.26f, 0.6f, 2.4f});
    m.box(red, {0, 0, -1.4f}, {3.3f, 0.5f, 3.3f});
    m.box(glass, {0, 7, -1.4f}, {4.4f, 1.3f, 4.4f}).taper(1.12f, 1.12f);
    m.box(white, {0, 8.3f, -1.4f}, {5.2f, 0.3f, 5.2f}).ends(red);
    m.box(red, {0, 6.8f, -1.4f}, {4.5f, 0.25f, 4.5f});
    addFlag(m, {0, 8.6f, -1.4f}, white, 2);
    // The board with the places.
    m.box(black, {0, 3.2f, 0.3f}, {2.6f, 3, 0.2f});
    const int colours[] = {gold, lightRed, lightGreen, lightBlue, lightAmber};
    for (int i = 0; i < 5; ++i) {
        m.box(lamp, {-0.9f, 5.6f - i * 0.52f, 0.38f}, {0.3f, 0.28f, 0.08f});
        // Each bar is 0.12 shorter than the last and its middle lies 0.06 further left, so all
        // five keep their left end at -0.45.
        m.box(colours[i], {0.3f - i * 0.06f, 5.6f - i * 0.52f, 0.38f}, {1.5f - i * 0.12f, 0.28f, 0.08f});
    }
    for (float x : {-3.0f, 3.0f}) addTyres(m, {x, 0, 2.2f});
}

/// Rows of seats with people; from behind one sees over the wall and the heads to the track.
void tribune(PieceBuilder& m) {
    constexpr int rows = 6;
    constexpr float deep = 1, high = 0.55f, first = 2;
    // A fixed seed seats the same crowd each time. All draws come from one sequence, so a call
    // added or removed below changes the people after it.
    platform::Random random(11);
    slabs(m);
    const int shirts[] = {red, white, blue, yellow, green, orange, purple, lightBlue};
    for (int row = 0; row < rows; ++row) {
        // Rows step back by 1 and up by 0.55: row 0 has z = 2 and top 0.7, row 5 has z = -3 and
        // top 3.45. People stand on top of their row's box.
        float z = first - row * deep, top = 0.7f + row * high;
        m.box(lightGrey, {0, 0, z}, {8, top, deep}).ends(row % 2 ? blue : lightBlue);
        for (int seat = 0; seat < 9; ++seat) {
            if (random.fraction() < 0.45f) continue;
            float x = seat * 0.85f - 3.4f + random.range(-0.1f, 0.1f);
            // The 8 is the number of shirts and has to change with that array.
            m.box(shirts[random.range(0, 8)], {x, top, z}, {0.34f, 0.42f, 0.26f});
            m.box(skin, {x, top + 0.42f, z}, {0.24f, 0.22f, 0.22f}).ends(random.fraction() < 0.5f ? hair : hat);
        }
    }
    const float back = first - rows * deep + deep / 2, top = 0.7f + rows * high;
    // One box for the whole stand, from its back edge at -3.5 to the front of row 0 at 2.5. It is
    // 4 high throughout and doesn't follow the steps.
    m.solid({0, 0, (back + first + 0.5f) / 2}, {8, top, first + 0.5f - back});
    m.box(white, {0, 0, back - 0.1f}, {8, top + 0.3f, 0.2f});
    for (int i = 0; i < 4; ++i) {
        const int boards[] = {red, yellow, blue, orange};
        m.box(boards[i], {i * 2 - 3, 1.5f, back - 0.22f}, {1.8f, 1, 0.08f});
        m.box(white, {i * 2 - 3, 1.85f, back - 0.27f}, {1.1f, 0.3f, 0.08f});
    }
    m.box(white, {0, 0, 2.62f}, {8, 0.95f, 0.12f});
    for (float x : {-3.8f, 0.2f}) addFlag(m, {x, top, back - 0.1f}, x < 0 ? red : yellow, 1.8f);
}

}  // namespace

// track and pits have no row here, since they are just the shared ground of other pieces.
std::span<const SpecialRow> circuitPieces() {
    static constexpr SpecialRow rows[] = {
        {"circuitItems/circuitRoadFinish", finish},         {"circuitItems/circuitFinishTower", finishTower},
        {"circuitItems/circuitRoadPositions", startPlaces}, {"circuitItems/circuitRoadStraight", straight},
        {"circuitItems/circuitRoadCorner", corner},         {"circuitItems/circuitTribune", tribune},
        {"circuitItems/circuitPitRight", pitRight},         {"circuitItems/circuitPitMid", pitMid},
        {"circuitItems/circuitPitLeft", pitLeft},
    };
    return rows;
}

}  // namespace content
