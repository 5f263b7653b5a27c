// Factories and yards, each on one cell, four of them together.

#include "content/world/specialPieces.h"
#include "platform/render/meshRenderer.h"
#include "platform/scene/sceneObject.h"
#include "world/building/setupContainerShip.h"

namespace content {

namespace {

/// The same as the quays that surround the factories.
void yard(PieceBuilder& m) {
    // Stopping 0.06 short of the edge leaves a concrete strip around the cell, which becomes a
    // joint of 0.12 between two yards.
    constexpr float side = PieceBuilder::half - 0.06f;
    m.land(concrete, Ground::hard, darkGrey);
    m.flat(quay, {-side, -side}, {side, side}, 0.005f);
}

void chimney(PieceBuilder& m, vec3 at, float height, float radius = 0.6f) {
    m.cylinder(brick, at, radius, height, Axis::y, 9).taper(0.7f, 0.7f);
    for (float share : {0.72f, 0.88f})
        m.cylinder(white, at + vec3(0, height * share, 0), radius * (1.03f - 0.3f * share), height * 0.07f, Axis::y, 9);
    m.cylinder(darkGrey, at + vec3(0, height - 0.05f, 0), radius * 0.76f, 0.2f, Axis::y, 9);
    m.solid(at, {radius * 1.7f, height / 2, radius * 1.7f});  // aircraft pass
}

/// A row of windows along a wall that faces +z.
void windowRow(PieceBuilder& m, float left, float right, float bottom, float height, float z, int count) {
    // The width is cut into equal steps, each with a window in its middle that fills 72% of it.
    // From -3.2 to 3.2 with five windows the step is 1.28 and the first centre is at -2.56. Every
    // third window is lit, beginning with the second.
    const float step = (right - left) / count;
    for (int i = 0; i < count; ++i)
        m.box(i % 3 == 1 ? windowLit : window, {left + (i + 0.5f) * step, bottom, z}, {step * 0.72f, height, 0.1f});
}

// Draws the same shapes four times around the middle of the cell. The shapes should be laid out
// for the side at +z, and a solid among them is repeated as well.
void fourSides(PieceBuilder& m, const std::function<void()>& shapes) {
    for (float yaw : {0.0f, 90.0f, 180.0f, 270.0f}) m.place({0, 0, 0}, yaw, shapes);
}

/// Halls under a saw-tooth roof.
void mill(PieceBuilder& m) {
    yard(m);
    block(m, brick, {0, 0, 0}, {7.2f, 3.2f, 7.2f});
    m.box(concrete, {0, 0, 0}, {7.4f, 0.5f, 7.4f});
    // Three wedges 2.4 deep cover the hall's 7.2 exactly. The glass is centred at 1.18 from each
    // wedge's middle and is 0.08 thick, so it sticks out 0.02 beyond the end at 1.2.
    for (float z : {-2.4f, 0.0f, 2.4f}) {
        m.wedge(roofDark, {0, 3.2f, z}, {7.2f, 1.5f, 2.4f});
        m.box(windowLit, {0, 3.4f, z + 1.18f}, {6.6f, 1, 0.08f});
    }
    fourSides(m, [&] { windowRow(m, -3.2f, 3.2f, 1.2f, 1.3f, 3.6f, 5); });
    // The door stands slightly further out than the windows, which fourSides also puts on this
    // wall, and so covers the one behind it.
    m.box(darkMetal, {2.1f, 0, 3.62f}, {1.7f, 2, 0.14f});
    // The foot is at 3, inside the hall that ends at 3.2, so that no gap shows at the roof.
    chimney(m, {-2.6f, 3, -2.7f}, 6.5f);
}

void tanks(PieceBuilder& m) {
    yard(m);
    m.box(quay, {0, 0, 0}, {7.6f, 0.35f, 7.6f});
    const struct {
        vec3 foot;
        float radius, height;
        int band;
    } all[] = {{{-1.7f, 0.3f, 1.7f}, 1.75f, 4.2f, red},
               {{1.9f, 0.3f, -1.5f}, 1.6f, 3.4f, blue},
               {{1.9f, 0.3f, 2.2f}, 1.2f, 5.4f, orange}};
    for (const auto& tank : all) {
        m.cylinder(white, tank.foot, tank.radius, tank.height, Axis::y, 12);
        m.cylinder(tank.band, tank.foot + vec3(0, tank.height * 0.7f, 0), tank.radius + 0.04f, 0.5f, Axis::y, 12);
        m.cylinder(lightGrey, tank.foot + vec3(0, tank.height, 0), tank.radius, 0.4f, Axis::y, 12).taper(0.2f, 0.2f);
        // A square of 1.7 times the radius stands in for the round tank: its sides lie within the
        // wall by 0.15 of the radius and its corners stick out by about 0.2.
        m.solid(tank.foot, {tank.radius * 1.7f, tank.height, tank.radius * 1.7f});
    }
    m.cylinder(yellow, {0.1f, 0.9f, -1.5f}, 0.16f, 6, Axis::x, 6);
    m.cylinder(yellow, {-1.7f, 0.9f, -0.7f}, 0.16f, 1.8f, Axis::z, 6);
    m.cylinder(yellow, {-2.9f, 0.3f, -1.5f}, 0.16f, 0.8f, Axis::y, 6);
    // Nine treads climb along +z, from 0.4 to 3.04. They are drawn only and add no solid to climb
    // on.
    for (int i = 0; i < 9; ++i) m.box(darkMetal, {3.3f, 0.4f + i * 0.33f, -2.7f + i * 0.3f}, {0.5f, 0.07f, 0.34f});
    m.solid({0, 0, 0}, {7.6f, 0.35f, 7.6f});
}

void silos(PieceBuilder& m) {
    yard(m);
    for (float x : {-2.2f, 0.2f})
        for (float z : {-1.2f, 1.2f}) {
            m.cylinder(lightGrey, {x, 0, z}, 1.15f, 6, Axis::y, 10);
            m.cylinder(metal, {x, 6, z}, 1.2f, 0.8f, Axis::y, 10).taper(0.2f, 0.2f);
            m.cylinder(green, {x, 4.4f, z}, 1.18f, 0.6f, Axis::y, 10);
        }
    // One box serves all four silos and also closes the narrow gaps between them. It ends at 6,
    // below the caps and the bridge.
    m.solid({-1, 0, 0}, {4.6f, 6, 4.6f});
    block(m, green, {2.6f, 0, 0}, {1.6f, 8.4f, 1.8f});
    m.box(white, {2.6f, 8.4f, 0}, {1.9f, 0.3f, 2.1f});
    m.box(windowLit, {2.6f, 7, 0}, {1.66f, 0.8f, 1.2f});
    m.box(metal, {-0.6f, 7.2f, 0}, {6, 0.5f, 0.7f});
    m.box(darkMetal, {2.6f, 0, -1.2f}, {1.2f, 1.6f, 0.8f});
    // The turn depends on x, so the three sacks lie at -48, -28 and -12 degrees and don't look
    // lined up.
    for (float x : {-2.4f, -1.4f, -0.6f}) m.box(cargo, {x, 0, -3}, {0.8f, 0.5f, 0.7f}).turn(x * 20).bevel(0.08f);
}

/// Trucks load at its gates.
void warehouse(PieceBuilder& m) {
    yard(m);
    // The hall reaches from z -3.5 to 2.7. The gates in front and the window row at the back are
    // placed by these two values, so they have to move with it.
    block(m, lightBlue, {0, 0, -0.4f}, {7.2f, 4, 6.2f});
    m.box(white, {0, 3.5f, -0.4f}, {7.4f, 0.7f, 6.4f}).ends(flatRoof);
    m.box(blue, {0, 0, -0.4f}, {7.3f, 0.9f, 6.3f});
    for (float x : {-2.3f, 0.0f, 2.3f}) {
        m.box(black, {x, 0.6f, 2.7f}, {1.7f, 1.9f, 0.16f});
        // The door comes 0.04 further forward than the black panel and is smaller, which leaves
        // the panel visible as a frame.
        m.box(white, {x, 0.75f, 2.72f}, {1.4f, 1.65f, 0.2f});
        m.box(yellow, {x, 2.6f, 3}, {1.9f, 0.16f, 0.9f});
        m.box(darkGrey, {x, 0, 2.95f}, {1.7f, 0.6f, 0.5f});
        m.flat(yellow, {x - 1.1f, 2.8f}, {x - 1, 4}, 0.014f);
    }
    for (float x : {-2, 1})
        for (float z : {-2, 1}) m.box(metal, {x, 4.2f, z}, {1.2f, 0.6f, 1}).ends(darkMetal);
    // The row is drawn at z 0 because place already puts it on the wall; the turn of 90 makes it
    // face +x. The extra 0.02 brings it out from the wall at 3.6.
    m.place({3.62f, 0, -0.4f}, 90, [&] { windowRow(m, -2.6f, 2.6f, 2.2f, 0.7f, 0, 5); });
    m.place({0, 0, -3.52f}, 180, [&] { windowRow(m, -3.2f, 3.2f, 2.2f, 0.7f, 0, 6); });
}

void coolingTower(PieceBuilder& m) {
    yard(m);
    m.cylinder(concrete, {-0.6f, 0, 0.6f}, 3, 4.4f, Axis::y, 14).taper(0.66f, 0.66f);
    // The upper half starts with the radius where the lower one ends: 3 * 0.66 = 1.98. Change one
    // and the waist shows a step. It then widens to about 2.3, just under the red band's 2.32.
    m.cylinder(concrete, {-0.6f, 4.4f, 0.6f}, 1.98f, 2.8f, Axis::y, 14).taper(1.16f, 1.16f).ends(white);
    m.cylinder(red, {-0.6f, 6.5f, 0.6f}, 2.32f, 0.4f, Axis::y, 14);
    m.cylinder(white, {-0.6f, 7.15f, 0.6f}, 1.9f, 0.12f, Axis::y, 14);
    m.pillar({-0.6f, 0, 0.6f}, 2.8f, 5);
    block(m, wallDark, {2.6f, 0, -2.4f}, {2.2f, 2.2f, 2.6f});
    m.box(flatRoof, {2.6f, 2.2f, -2.4f}, {2.4f, 0.2f, 2.8f});
    m.box(windowLit, {2.6f, 1, -2.4f}, {2.26f, 0.7f, 1.6f});
    m.cylinder(metal, {1.2f, 1, -1.2f}, 0.3f, 2.6f, Axis::z, 7);
}

/// Transformers behind a fence, under their wires.
void powerStation(PieceBuilder& m) {
    yard(m);
    m.flat(ballast, {-3.5f, -3.5f}, {3.5f, 3.5f}, 0.02f);
    for (float x : {-1.9f, 1.5f}) {
        block(m, green, {x, 0.2f, 1.2f}, {2, 1.7f, 1.5f});
        // The fins are 2 deep and the transformer 1.5, so they stick out 0.25 at the front and the
        // back.
        for (int i = 0; i < 4; ++i) m.box(darkMetal, {x - 0.75f + i * 0.5f, 0.4f, 1.2f}, {0.16f, 1.3f, 2});
        for (float side : {-0.6f, 0.0f, 0.6f}) {
            m.cylinder(brown, {x + side, 1.9f, 1.2f}, 0.12f, 0.8f, Axis::y, 5);
            m.ball(white, {x + side, 2.6f, 1.2f}, vec3(0.24f), 5);
        }
    }
    for (float x : {-3, 3}) {
        m.box(metal, {x, 0, -1.8f}, {0.26f, 5.6f, 0.26f}).taper(0.6f, 0.6f);
        m.solid({x, 0, -1.8f}, {0.4f, 5, 0.4f});
    }
    m.box(metal, {0, 5.1f, -1.8f}, {6.6f, 0.2f, 0.2f});
    // The insulators end at 5.15, just inside the crossbar that starts at 5.1, so they appear to
    // hang from it.
    for (float x : {-2, 0, 2}) m.cylinder(brown, {x, 4.5f, -1.8f}, 0.11f, 0.65f, Axis::y, 5);
    fourSides(m, [&] {
        // The loop stops before 3.6 and gives six posts a side, from -3.6 to 2.4. The corner post
        // at 3.6 is the first post of the neighbouring side; drawing it here would double it.
        for (float x = -3.6f; x < 3.6f; x += 1.2f) m.box(metal, {x, 0, 3.6f}, {0.08f, 1.1f, 0.08f});
        for (float y : {0.4f, 1.0f}) m.box(metal, {0, y, 3.6f}, {7.2f, 0.06f, 0.05f});
        m.box(yellow, {0, 0.5f, 3.64f}, {0.6f, 0.5f, 0.05f});
        m.box(black, {0, 0.62f, 3.68f}, {0.14f, 0.26f, 0.03f});
        // Being inside the shapes for fourSides, this wall closes off all four sides of the cell.
        m.solid({0, 0, 3.6f}, {7.2f, 1.1f, 0.12f});
    });
}

platform::Model containerIn(int colour) {
    platform::ModelBuilder m;
    m.box(colour, {0, 0, 0}, {3.9f, 1.8f, 1.7f});
    // Five ribs, from -1.6 to 1.6. They stand 0.04 out from the walls, and the white sign below is
    // 0.01 further out still, so that the ribs don't cut through it.
    for (float x = -1.6f; x < 1.8f; x += 0.8f) m.box(colour, {x, 0.1f, 0}, {0.3f, 1.62f, 1.78f});
    m.box(white, {0.5f, 1.1f, 0}, {1.2f, 0.36f, 1.8f});
    return m.build();
}

/// A crane over a yard that is never quite full.
void containerYard(PieceBuilder& m) {
    yard(m);
    for (float x : {-3.3f, 3.3f}) {
        for (float z : {-3.5f, 3.5f}) {
            m.box(yellow, {x, 0.3f, z}, {0.34f, 5.6f, 0.34f});
            m.box(darkMetal, {x, 0, z}, {0.9f, 0.4f, 0.5f});
            // Only the four legs are solid; the beams, the cabin and the load bar above are just
            // drawn.
            m.solid({x, 0, z}, {0.6f, 5.6f, 0.5f});
        }
        m.box(yellow, {x, 5.7f, 0}, {0.5f, 0.6f, 7.4f});
    }
    m.box(orange, {0, 6.1f, 0.6f}, {7, 0.5f, 0.9f});
    m.box(white, {1, 5.2f, 0.6f}, {1.1f, 1, 1.1f});
    m.box(window, {1, 5.5f, 0.6f}, {1.16f, 0.5f, 1.16f});
    m.box(black, {-0.6f, 3.9f, 0.6f}, {0.06f, 2.3f, 0.06f});
    // Two layers of containers reach 3.6, so the bar at 3.8 stays clear of them. Raise it if a
    // layer is added.
    m.box(darkMetal, {-0.6f, 3.8f, 0.6f}, {2.4f, 0.2f, 0.9f});
    m.with([](SceneObject& piece) {
        // addMoving takes a plain function without arguments, so each colour gets its own lambda
        // that captures nothing. The entries must keep the same order as the names, since the name
        // is also the key under which the model is requested.
        platform::Model (*const looks[])() = {[] { return containerIn(red); }, [] { return containerIn(blue); },
                                              [] { return containerIn(green); }, [] { return containerIn(orange); }};
        // Three containers stand on the ground and two at 1.8, the height of one container, each
        // resting across two of the lower ones.
        const vec3 places[] = {{0, 0, 2.2f}, {-0.3f, 0, 0.3f}, {0.2f, 0, -1.6f}, {0.1f, 1.8f, 1.3f}, {0, 1.8f, -0.8f}};
        constexpr const char* names[] = {"containerRed", "containerBlue", "containerGreen", "containerOrange"};
        auto& yard = piece.add<game::setupContainerShip>();
        for (int i = 0; i < 5; ++i) {
            // There are five places and four looks, so the last container is red again and shares
            // its name with the first.
            SceneObject& container = addMoving(piece, names[i % 4], places[i], looks[i % 4]);
            container.add<platform::BoxCollider>(vec3(3.9f, 1.8f, 1.7f), vec3(0, 0.9f, 0));
            yard.containers.emplace_back(container);
        }
    });
}

/// Boilers under three chimneys.
void furnace(PieceBuilder& m) {
    yard(m);
    block(m, darkMetal, {0, 0, 0.9f}, {7, 3.6f, 4.6f});
    m.box(rust, {0, 3.2f, 0.9f}, {7.2f, 0.5f, 4.8f}).ends(roofDark);
    for (float x : {-2.3f, 0.0f, 2.3f}) {
        // The middle chimney is the tallest. The feet at 3.6 lie within the roof edge, which ends
        // at 3.7.
        chimney(m, {x, 3.6f, 1.8f}, x == 0 ? 6.0f : 4.8f, 0.5f);
        m.cylinder(rust, {x, 0, -2.3f}, 0.8f, 2.4f, Axis::y, 9);
        m.ball(rust, {x, 1.9f, -2.3f}, {1.6f, 1, 1.6f}, 8);
        m.cylinder(metal, {x, 1.2f, -1.5f}, 0.24f, 1.4f, Axis::z, 6);
        m.box(lightAmber, {x, 0.4f, -3.06f}, {0.6f, 0.5f, 0.1f});
    }
    // One box spans the three boilers and the gaps between them, as their cylinders and balls are
    // only drawn.
    m.solid({0, 0, -2.3f}, {6.4f, 2.4f, 1.6f});
    m.place({3.5f, 0, 0.9f}, 90, [&] { windowRow(m, -2, 2, 1.4f, 1, 0, 4); });
    m.place({0, 0, 3.2f}, 0, [&] { windowRow(m, -3, 3, 1.4f, 1, 0, 6); });
}

}  // namespace

// Each path is completed with "gebieden/" by addSpecialPieces and is the name under which the
// piece is requested. A changed path therefore needs the same change wherever it is used.
std::span<const SpecialRow> industryPieces() {
    static constexpr SpecialRow rows[] = {
        {"industrieItems/buildings/iBuilding0", mill},          {"industrieItems/buildings/iBuilding1", tanks},
        {"industrieItems/buildings/iBuilding2", silos},         {"industrieItems/buildings/iBuilding3", warehouse},
        {"industrieItems/buildings/iBuilding4", coolingTower},  {"industrieItems/buildings/iBuilding5", powerStation},
        {"industrieItems/buildings/iBuilding6", containerYard}, {"industrieItems/buildings/iBuilding7", furnace},
    };
    return rows;
}

}  // namespace content
