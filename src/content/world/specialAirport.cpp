// The airport: a terminal with bridges to its gates, taxiways, hangars, a tower and a runway two cells wide.

#include "content/world/specialPieces.h"
#include "world/building/globalRotator.h"

namespace content {

namespace {

// Builds the still shapes, the solids and one moving windsock for the airport, each piece filling
// one cell that reaches from -out to out in x and z. The table at the end pairs each path with a
// drawing function, and the caller gets that table as a span. Visible shapes and solids are
// separate calls, so a change to one usually needs the same change to the other. Bridge pieces
// share a floor height and width, which is what lets them join at cell edges; runway and terminal
// pieces are halves that need a neighbour to look complete.
constexpr float out = PieceBuilder::half;
// The solid's 1.8 is the height of the drawn layers together: floor 0.5, glass 0.9 and roof 0.4.
constexpr float bridgeFoot = 3, bridgeHigh = 1.8f, bridgeHalf = 1.3f;  // cars pass under the bridges

/// A stretch of the covered bridge along z.
void bridge(PieceBuilder& m, float from, float to) {
    const float middle = (from + to) / 2, length = to - from;
    m.box(white, {0, bridgeFoot, middle}, {2 * bridgeHalf, 0.5f, length});
    m.box(glassLight, {0, bridgeFoot + 0.5f, middle}, {2 * bridgeHalf - 0.16f, 0.9f, length});
    m.box(white, {0, bridgeFoot + 1.4f, middle}, {2 * bridgeHalf + 0.2f, 0.4f, length}).ends(lightGrey);
    // Ribs start one unit in and repeat every two, so a stretch from 0 to 4 gets them at 1 and 3.
    // A stretch no longer than one unit gets none.
    for (float z = from + 1; z < to; z += 2) m.box(white, {0, bridgeFoot + 0.4f, z}, {2 * bridgeHalf, 1.1f, 0.16f});
    // Slightly wider and longer than the floor, so that its faces stand in front of the white ones
    // instead of sharing their plane.
    m.box(blue, {0, bridgeFoot + 0.12f, middle}, {2 * bridgeHalf + 0.06f, 0.2f, length + 0.02f});
    m.solid({0, bridgeFoot, middle}, {2 * bridgeHalf, bridgeHigh, length});
}

void pillar(PieceBuilder& m, float x, float z) {
    block(m, lightGrey, {x, 0, z}, {0.6f, bridgeFoot, 0.6f});
    m.box(yellow, {x, 0, z}, {0.7f, 0.6f, 0.7f});
}

void corridor(PieceBuilder& m) {
    slabs(m);
    // The bridge is drawn along z; the turn of 90 degrees lays it along x.
    m.place({0, 0, 0}, 90, [&] { bridge(m, -out, out); });
    pillar(m, 0, 0);
    for (float x : {-3.0f, 2.4f}) m.flat(yellow, {x, -3.2f}, {x + 0.6f, -1.8f}, 0.012f);
}

/// From -z to +x.
void corridorCorner(PieceBuilder& m) {
    slabs(m);
    // This arm runs on to bridgeHalf and so covers the whole corner square. The other arm starts
    // there, which leaves neither a hole nor an overlap.
    bridge(m, -out, bridgeHalf);
    m.place({0, 0, 0}, 90, [&] { bridge(m, bridgeHalf, out); });
    pillar(m, 0, 0);
}

/// A round lounge that bridges may reach from any side.
void lounge(PieceBuilder& m) {
    slabs(m);
    octagon(m, lightGrey, {0, 0, 0}, 1.4f, bridgeFoot);
    m.solid({0, 0, 0}, {2.6f, bridgeFoot, 2.6f});
    octagon(m, white, {0, bridgeFoot, 0}, out, 0.5f);
    octagon(m, glassLight, {0, bridgeFoot + 0.5f, 0}, out - 0.12f, 1.1f);
    // The band is 0.02 wider than the floor it wraps, or it would vanish inside it.
    octagon(m, blue, {0, bridgeFoot + 0.12f, 0}, out + 0.02f, 0.2f);
    octagon(m, white, {0, bridgeFoot + 1.6f, 0}, out + 0.1f, 0.4f);
    octagon(m, lightGrey, {0, bridgeFoot + 2, 0}, 2.9f, 0.5f, 0.8f);
    octagon(m, glassLight, {0, bridgeFoot + 2.5f, 0}, 1.6f, 0.3f, 0.7f);
    m.solid({0, bridgeFoot, 0}, {7, 2, 7});
    // Panels go on the diagonal sides alone, since the four straight ones may meet a bridge.
    for (float yaw : {45.0f, 135.0f, 225.0f, 315.0f})
        m.place({0, 0, 0}, yaw, [&] { m.box(yellow, {0, bridgeFoot + 0.65f, out - 0.08f}, {0.8f, 0.7f, 0.12f}); });
}

/// Where a bridge from -z ends: passengers go down to the field.
void gate(PieceBuilder& m) {
    slabs(m);
    // Ends at 0.6, a little inside the head of the stairs, which begins at z 0.4, so no gap shows.
    bridge(m, -out, 0.6f);
    pillar(m, 0, -2.6f);
    m.box(white, {0, bridgeFoot - 0.2f, 1.2f}, {3.2f, 2.4f, 1.6f}).bevel(0.1f);
    m.box(black, {0, bridgeFoot + 0.3f, 2}, {1.8f, 1.5f, 0.1f});
    m.box(yellow, {0, bridgeFoot + 2.2f, 1.3f}, {1.2f, 0.8f, 0.24f});
    m.box(black, {0, bridgeFoot + 2.36f, 1.3f}, {0.3f, 0.48f, 0.3f});
    // Each step is 0.4 lower and 0.25 further out, from height 2.5 down to 0.1. That slope is
    // atan(0.4 / 0.25), about 58 degrees, the angle of the handrails below; change them together.
    for (int i = 0; i < 7; ++i) m.box(metal, {0, 2.5f - i * 0.4f, 2.15f + i * 0.25f}, {1.5f, 0.14f, 0.3f});
    for (float x : {-0.8f, 0.8f}) m.box(white, {x, 1.5f, 2.9f}, {0.1f, 0.5f, 2.4f}).turn(0, 58);
    // A smooth wedge stands in for the steps: 2.8 high at z 2, down to the ground at z 3.8.
    m.solidHull({{-0.8f, 0, 2}, {0.8f, 0, 2}, {-0.8f, 2.8f, 2}, {0.8f, 2.8f, 2}, {-0.8f, 0, 3.8f}, {0.8f, 0, 3.8f}});
    // Luggage.
    m.box(darkMetal, {2.9f, 0.16f, 0.8f}, {1, 0.14f, 1.9f});
    const int cases[] = {red, blue, brown, green};
    // The remainders set two columns and three heights: the cases are 0.4, 0.54, 0.68 and 0.4
    // tall.
    for (int i = 0; i < 4; ++i)
        m.box(cases[i], {2.7f + i % 2 * 0.4f, 0.3f, 0.3f + i * 0.35f}, {0.36f, 0.4f + i % 3 * 0.14f, 0.3f});
}

/// Half of the terminal; the other half lies at -z. Streets pass it on one side, planes on the other.
void terminal(PieceBuilder& m) {
    slabs(m);
    // The hall spans z -4 to 3.5, off centre so that it reaches towards its other half and leaves
    // room at +z for a short piece of bridge.
    const float middle = -0.25f, length = 7.5f;
    block(m, white, {0, 0, middle}, {6, 5, length});
    for (float side : {-1.0f, 1.0f}) {
        m.box(glassLight, {side * 3, 0.4f, middle}, {0.16f, 4, length - 0.6f});
        for (float z = -3.6f; z < 3.4f; z += 1.4f) m.box(white, {side * 3.05f, 0.3f, z}, {0.14f, 4.2f, 0.16f});
        m.box(white, {side * 3.05f, 2.1f, middle}, {0.14f, 0.2f, length - 0.5f});
        // The door reaches x 3.14 and the window bars 3.12, so the door hides the bar that stands
        // at the same z.
        m.box(black, {side * 3.06f, 0, -2.2f}, {0.16f, 1.5f, 1.2f});
        m.box(blue, {side * 3.5f, 1.6f, -2.2f}, {1.2f, 0.18f, 2.6f});
    }
    bridge(m, length / 2 + middle, out);
    // A roof like a wing.
    m.place({0, 0, middle}, 90, [&] {
        // The outline is given as (across, up) and drawn out along the hall. Turned by 90 degrees,
        // its first coordinate runs along x.
        m.profile(white,
                  {{-3.9f, 5.1f},
                   {-3.9f, 5.35f},
                   {-1.6f, 6.1f},
                   {1, 6.3f},
                   {3.9f, 5.9f},
                   {3.9f, 5.65f},
                   {1, 5.6f},
                   {-1.6f, 5.4f}},
                  length + 0.5f);
    });
    // Fills the space between the flat top of the hall and the curved roof. Its top at 5.8 stays
    // below the roof's upper line, so it does not poke through.
    m.box(lightGrey, {0.2f, 5, middle}, {5, 0.8f, length});
    // The sign: a white plane on blue.
    m.box(metal, {0, 6, 1.2f}, {0.2f, 0.7f, 0.2f});
    m.box(blue, {0, 6.6f, 1.2f}, {2.2f, 2.2f, 0.24f}).turn(-45);
    // Same foot and turn as the blue board, so the white parts can be placed relative to it. The
    // board is 0.12 deep on each side of its middle, and the parts at 0.13 and 0.14 show on both
    // faces.
    m.place({0, 6.6f, 1.2f}, -45, [&] {
        for (float side : {-1.0f, 1.0f}) {
            m.box(white, {0, 0.3f, side * 0.13f}, {0.26f, 1.6f, 0.08f});
            m.box(white, {0, 0.95f, side * 0.14f}, {1.6f, 0.3f, 0.08f});
            m.box(white, {0, 0.36f, side * 0.14f}, {0.8f, 0.2f, 0.08f});
        }
    });
}

/// Two of them in a row make one long hall.
void hangar(PieceBuilder& m) {
    m.land(quay);
    m.flat(parking, {-out, -3.4f}, {out, 3.4f}, 0.008f);
    m.flat(yellow, {-out, -0.12f}, {out, 0.12f}, 0.012f);
    m.place({0, 0, 0}, 90, [&] {
        vault(m, lightGrey, {0, 0, 0}, 3.95f, 4.9f, 7.9f);
        // The ribs are a little wider and higher than the shell, so they stand out from it.
        for (float z : {-3.85f, 0.0f, 3.85f}) vault(m, blue, {0, 0, z}, 4, 4.98f, 0.3f, 0.5f);
    });
    // The skylight ends at 4.96: above the shell at 4.9, below the ribs at 4.98.
    m.box(windowLit, {0, 4.86f, 0}, {6, 0.1f, 1});
}

/// A road for planes, along z.
void taxiway(PieceBuilder& m) {
    m.land(quay);
    m.flat(road, {-3, -out}, {3, out});
    // Flat layers in this file get different heights where they overlap, here 0.012 for paint, so
    // that they do not flicker through each other.
    m.flat(yellow, {-0.1f, -out}, {0.1f, out}, 0.012f);
    for (float x : {-3.3f, 3.3f})
        for (float z : {-2.0f, 2.0f}) m.box(sirenBlue, {x, 0, z}, {0.18f, 0.16f, 0.18f});
}

/// From +x to +z.
void taxiwayCorner(PieceBuilder& m) {
    const vec2 middle(out, out);
    m.land(quay);
    // The arc turns round the cell's corner. Radii 1 to 7 give the straight taxiway's width of 6,
    // and the line at 3.9 to 4.1 its width of 0.2. They are plain numbers: they meet the middle of
    // the neighbours' edges only while out equals the mean radius, 4.
    flatArc(m, road, middle, 1, 7, 180, 270, 0.008f, 8);
    flatArc(m, yellow, middle, 3.9f, 4.1f, 180, 270, 0.012f, 8);
    for (float yaw : {200.0f, 225.0f, 250.0f}) {
        // 7.3 is 0.3 beyond the outer edge, as far as the lamps of the straight piece stand from
        // theirs.
        vec3 arm = platform::yawDirection(yaw) * 7.3f;
        m.box(sirenBlue, {out + arm.x, 0, out + arm.z}, {0.18f, 0.16f, 0.18f});
    }
}

/// Half a runway along z; the other half lies at -x.
void runway(PieceBuilder& m) {
    m.land(roadDark);
    m.flat(quay, {3.4f, -out}, {out, out}, 0.01f);
    m.flat(white, {2.9f, -out}, {3.1f, out}, 0.012f);
    for (float z : {-2.0f, 2.0f}) {
        // Only half the width of the centre line; the neighbour at -x draws the rest.
        m.flat(white, {-out, z - 1.2f}, {-3.82f, z + 1.2f}, 0.012f);
        m.box(lamp, {3.6f, 0, z}, {0.2f, 0.16f, 0.2f});
    }
}

void runwayEnd(PieceBuilder& m) {
    m.land(roadDark);
    m.flat(quay, {3.4f, -out}, {out, out}, 0.01f);
    // Stops at x 3.4, where the other strip begins, because both lie at height 0.01.
    m.flat(quay, {-out, 3.4f}, {3.4f, out}, 0.01f);
    m.flat(white, {2.9f, -out}, {3.1f, 3.1f}, 0.012f);
    for (int i = 0; i < 5; ++i) {
        // Bars start at x -3.2 and repeat every 1.25. The last covers 1.8 to 2.5 and so stays
        // clear of the edge line at 2.9.
        float x = -3.2f + i * 1.25f;
        m.flat(white, {x, -0.4f}, {x + 0.7f, 2.9f}, 0.012f);
        m.box(lightGreen, {x + 0.35f, 0, 3.6f}, {0.2f, 0.16f, 0.2f});
    }
}

/// A taxiway from -z runs into the runway, whose other half lies at +z.
void runwayEntry(PieceBuilder& m) {
    m.land(roadDark);
    for (float side : {-1.0f, 1.0f}) {
        m.flat(quay, {side * 3, -out}, {side * out, -3.4f}, 0.01f);
        // The edge line is left open between x -3 and 3, where the taxiway comes in.
        m.flat(white, {side * 3, -3.1f}, {side * out, -2.9f}, 0.012f);
        m.box(lamp, {side * 3.5f, 0, -3.6f}, {0.2f, 0.16f, 0.2f});
        m.flat(white, {side * 2 - 1.2f, 3.82f}, {side * 2 + 1.2f, out}, 0.012f);
    }
    m.flat(yellow, {-0.1f, -out}, {0.1f, 1}, 0.012f);
    for (float z : {-3.0f, -2.6f}) m.flat(yellow, {-2.9f, z}, {2.9f, z + 0.16f}, 0.012f);
}

/// Landing lights on masts, looking down the runway.
void lights(PieceBuilder& m) {
    slabs(m);
    block(m, yellow, {0, 0, 0}, {0.7f, 0.7f, 0.7f});
    m.cylinder(metal, {0, 0, 0}, 0.16f, 6.6f, Axis::y, 6);
    m.box(metal, {0, 6.4f, 0}, {0.2f, 0.2f, 2.8f});
    for (float z : {-1.1f, 0.0f, 1.1f}) {
        // The lamps sit on the -x side of their housings, so the runway has to lie that way.
        m.box(darkMetal, {-0.2f, 6.5f, z}, {0.5f, 0.7f, 0.8f});
        m.box(lamp, {-0.46f, 6.55f, z}, {0.08f, 0.6f, 0.66f});
    }
    for (float z : {-3.0f, 3.0f}) {
        m.box(red, {0, 0, z}, {0.3f, 0.5f, 0.3f}).ends(white);
        m.box(lamp, {0, 0.5f, z}, {0.26f, 0.2f, 0.26f});
    }
}

platform::Model windsock() {
    platform::ModelBuilder m;
    // Sections are 0.55 long and 0.55 apart, so they join. The sock begins beside the origin, not
    // around it, so turning the object swings it about the mast.
    for (int i = 0; i < 4; ++i)
        m.cylinder(i % 2 ? white : orange, {0, -0.32f + i * 0.04f, 0.35f + i * 0.55f}, 0.32f - i * 0.045f, 0.55f,
                   Axis::z, 7);
    return m.build();
}

/// A field of lights sunk into the ground between taxiway and runway, with the windsock.
void groundLights(PieceBuilder& m) {
    m.land(quay);
    m.flat(green, {-3.6f, -out}, {3.6f, out}, 0.008f);
    for (float x : {-2.0f, 0.0f, 2.0f})
        for (float z : {-2.4f, 2.4f}) {
            m.flat(quay, {x - 0.5f, z - 0.5f}, {x + 0.5f, z + 0.5f}, 0.014f);
            m.box(z < 0 ? lightRed : lamp, {x, 0, z}, {0.5f, 0.1f, 0.3f});
        }
    m.cylinder(white, {0, 0, 0}, 0.07f, 2.6f, Axis::y, 5);
    m.with([](SceneObject& piece) {
        // The sock is an object of its own because it carries a component; the rest of the piece
        // is still.
        addMoving(piece, "windsock", {0, 2.5f, 0}, windsock).add<game::globalRotator>().setRotation = 225;
    });
}

void tower(PieceBuilder& m) {
    slabs(m);
    block(m, white, {0, 0, 0}, {5.4f, 2.2f, 5.4f});
    m.box(blue, {0, 2, 0}, {5.6f, 0.4f, 5.6f}).ends(flatRoof);
    for (float yaw : {0.0f, 90.0f, 180.0f, 270.0f})
        m.place({0, 0, 0}, yaw, [&] { m.box(glassLight, {0, 0.6f, 2.7f}, {4, 0.9f, 0.1f}); });
    octagon(m, white, {0, 2.4f, 0}, 1.5f, 7.6f, 0.8f);
    // The shaft narrows from 1.5 to 1.2; at this height it is about 1.37, so a band of 1.42 just
    // stands out.
    octagon(m, blue, {0, 5.6f, 0}, 1.42f, 0.5f, 0.98f);
    octagon(m, white, {0, 9.6f, 0}, 1.5f, 0.9f, 1.6f);
    octagon(m, glass, {0, 10.5f, 0}, 2.3f, 1.3f, 1.18f);
    octagon(m, white, {0, 11.8f, 0}, 2.95f, 0.4f);
    octagon(m, lightGrey, {0, 12.2f, 0}, 1.4f, 0.4f);
    m.cylinder(metal, {0, 12.6f, 0}, 0.08f, 1.4f, Axis::y, 5);
    m.ball(sirenRed, {0, 13.9f, 0}, vec3(0.36f), 6);
    m.box(white, {0.9f, 12.3f, 0.6f}, {0.9f, 0.7f, 0.12f}).turn(40, -20);
}

}  // namespace

std::span<const SpecialRow> airportPieces() {
    // Static, because the returned span points into this array after the call has ended. The
    // functions are local to this file, so a new piece needs a row here to be reached.
    static constexpr SpecialRow rows[] = {
        {"airportItems/airportBuilding", terminal},
        {"airportItems/airportGang", corridor},
        {"airportItems/airportGangCorner", corridorCorner},
        {"airportItems/airportGangEntrance", gate},
        {"airportItems/airportGangX", lounge},
        {"airportItems/airportHangar", hangar},
        {"airportItems/airportLights", lights},
        {"airportItems/airportLightsDown", groundLights},
        {"airportItems/airportRoad", taxiway},
        {"airportItems/airportRoadCorner", taxiwayCorner},
        {"airportItems/airportRoadT", runwayEntry},
        {"airportItems/airportRunway", runway},
        {"airportItems/airportRunwayEnd", runwayEnd},
        {"airportItems/airportTower", tower},
    };
    return rows;
}

}  // namespace content
