/*
 * Adds recurring pieces to a model under construction: wheels, lamps, windows, doors, lettering,
 * stars and plants. Each function describes its piece by simple solids around a local origin or
 * the vehicle's own, and the ModelBuilder collects them; where a piece has a place and a yaw,
 * m.place applies both. Heights count from the foot of a solid, and colours are palette slots, so
 * the same shape can look different under another palette.
 */
#include "content/models/parts.h"

#include <cmath>
#include <iterator>
#include <vector>

#include "platform/random.h"

namespace content {

using platform::Axis;

// The wheels stand at -track and +track, so track is half the distance between left and right.
// Each is a part of its own with its pivot at the hub, one radius above the ground.
void addWheels(ModelBuilder& m, float track, float frontZ, float rearZ, float radius, float width) {
    const struct {
        const char* name;
        float x, z;
    } wheels[] = {
        {"wheelFL", -track, frontZ}, {"wheelFR", track, frontZ}, {"wheelRL", -track, rearZ}, {"wheelRR", track, rearZ}};
    for (const auto& wheel : wheels)
        m.part(wheel.name, {wheel.x, radius, wheel.z}, [&] {
            m.cylinder(tyre, {wheel.x, 0, wheel.z}, radius, width, Axis::x, 10);
            float out = wheel.x > 0 ? width / 2 : -width / 2;
            // On the outer face, and concentric with the tyre: at radius 0.5 its foot is at 0.21
            // and its own radius 0.29, which puts the middle at 0.5.
            m.cylinder(rim, {wheel.x + out, radius * 0.42f, wheel.z}, radius * 0.58f, 0.04f, Axis::x, 6);
        });
}

void addFrontAndRear(ModelBuilder& m, float front, float rear, float halfWidth, float height) {
    m.box(headlight, {halfWidth * 0.72f, height - 0.08f, front}, {halfWidth * 0.4f, 0.16f, 0.06f}).both();
    m.box(tailLight, {halfWidth * 0.74f, height - 0.07f, rear}, {halfWidth * 0.36f, 0.14f, 0.06f}).both();
    m.box(trim, {0, height - 0.08f, front}, {halfWidth * 0.9f, 0.14f, 0.04f});
    for (float z : {front, rear}) {
        m.box(trim, {0, height - 0.36f, z}, {halfWidth * 2.02f, 0.17f, 0.14f});
        // Deeper than the bumper by 0.03, so it shows on the outside at either end.
        m.box(plate, {0, height - 0.33f, z}, {0.42f, 0.11f, 0.17f});
    }
}

void addWindow(ModelBuilder& m, vec3 at, vec2 size, float yaw, int pane) {
    m.place(at, yaw, [&] {
        m.box(windowFrame, {0, -0.07f, 0.03f}, {size.x + 0.22f, 0.08f, 0.2f});
        m.box(windowFrame, {0, 0, 0}, {size.x + 0.14f, size.y + 0.07f, 0.08f});
        // Two panes: at width 1 each reaches from 0.03 to 0.49, and the frame shows through the
        // gap of 0.06 between. Their front at 0.06 lies before the frame's at 0.04, or the faces
        // would flicker.
        m.box(pane, {size.x * 0.26f, 0.03f, 0.03f}, {size.x * 0.46f, size.y - 0.03f, 0.06f}).both();
    });
}

void addDoor(ModelBuilder& m, vec3 at, vec2 size, float yaw, int colour) {
    // The fronts step outwards, frame 0.05, door 0.08, glass 0.09 and knob 0.12, so that no two
    // share a plane.
    m.place(at, yaw, [&] {
        m.box(windowFrame, {0, 0, 0}, {size.x + 0.18f, size.y + 0.09f, 0.1f});
        m.box(colour, {0, 0, 0.03f}, {size.x, size.y, 0.1f});
        m.box(glass, {0, size.y * 0.62f, 0.06f}, {size.x * 0.6f, size.y * 0.26f, 0.06f});
        m.box(gold, {size.x * 0.36f, size.y * 0.45f, 0.08f}, {0.07f, 0.07f, 0.08f});
        m.box(concrete, {0, 0, 0.2f}, {size.x + 0.4f, 0.1f, 0.5f});
    });
}

namespace {

/// Five rows from the top, each a number whose bits are the blocks, the leftmost the highest.
struct Letter {
    char sign;
    int width;
    int rows[5];
};
constexpr Letter letters[] = {
    {'A', 3, {7, 5, 7, 5, 5}},      {'B', 3, {6, 5, 6, 5, 6}},      {'C', 3, {7, 4, 4, 4, 7}},
    {'D', 3, {6, 5, 5, 5, 6}},      {'E', 3, {7, 4, 6, 4, 7}},      {'F', 3, {7, 4, 6, 4, 4}},
    {'G', 4, {15, 8, 11, 9, 15}},   {'H', 3, {5, 5, 7, 5, 5}},      {'I', 1, {1, 1, 1, 1, 1}},
    {'J', 3, {1, 1, 1, 5, 7}},      {'K', 3, {5, 5, 6, 5, 5}},      {'L', 3, {4, 4, 4, 4, 7}},
    {'M', 5, {17, 27, 21, 17, 17}}, {'N', 4, {9, 13, 11, 9, 9}},    {'O', 3, {7, 5, 5, 5, 7}},
    {'P', 3, {7, 5, 7, 4, 4}},      {'Q', 4, {14, 10, 10, 14, 3}},  {'R', 3, {7, 5, 6, 5, 5}},
    {'S', 3, {7, 4, 7, 1, 7}},      {'T', 3, {7, 2, 2, 2, 2}},      {'U', 3, {5, 5, 5, 5, 7}},
    {'V', 3, {5, 5, 5, 5, 2}},      {'W', 5, {17, 17, 21, 27, 17}}, {'X', 3, {5, 5, 2, 5, 5}},
    {'Y', 3, {5, 5, 7, 2, 2}},      {'Z', 3, {7, 1, 2, 4, 7}},      {'0', 3, {7, 5, 5, 5, 7}},
    {'1', 2, {3, 1, 1, 1, 1}},      {'2', 3, {7, 1, 7, 4, 7}},      {'3', 3, {7, 1, 3, 1, 7}},
    {'4', 3, {5, 5, 7, 1, 1}},      {'5', 3, {7, 4, 7, 1, 7}},      {'6', 3, {7, 4, 7, 5, 7}},
    {'7', 3, {7, 1, 1, 1, 1}},      {'8', 3, {7, 5, 7, 5, 7}},      {'9', 3, {7, 5, 7, 1, 7}},
    {'!', 1, {1, 1, 1, 0, 1}},      {'-', 2, {0, 0, 3, 0, 0}},      {' ', 2, {0, 0, 0, 0, 0}},
};

const Letter& letterOf(char sign) {
    for (const Letter& letter : letters)
        if (letter.sign == sign) return letter;
    // The space, which must stay last in the table: a sign without an entry, such as a small
    // letter, leaves a gap.
    return letters[std::size(letters) - 1];
}

}  // namespace

void addLetters(ModelBuilder& m, int colour, std::string_view text, vec3 at, float height, float yaw, float depth) {
    float unit = height / 5;
    // Counted in blocks, with one between letters but none after the last, hence the -1. "HI" is 3
    // + 1 + 1 = 5 wide; at height 1 a block is 0.2, so the text spans 1 and starts at 0.5.
    int width = -1;
    for (char sign : text) width += letterOf(sign).width + 1;
    // Whoever reads stands opposite and has +x on the left.
    m.place(at, yaw, [&] {
        float left = width * unit / 2;
        for (char sign : text) {
            const Letter& letter = letterOf(sign);
            for (int row = 0; row < 5; ++row)
                for (int from = 0, to; from < letter.width; from = to + 1) {
                    // The bound is checked first, as a column past the end would shift by a
                    // negative number.
                    auto filled = [&](int column) {
                        return column < letter.width && (letter.rows[row] >> (letter.width - 1 - column) & 1);
                    };
                    // Neighbouring blocks become one solid: a row of 7 (111) gives one box three
                    // wide, a row of 5 (101) gives two.
                    for (to = from; filled(to); ++to) {
                    }
                    if (to == from) continue;
                    // The middle of the run, going towards -x. Row 0 is the top one, so row 4
                    // stands on the ground.
                    const vec3 foot(left - (from + to) * unit / 2, (4 - row) * unit, 0);
                    if (depth > 0)
                        m.box(colour, foot, {(to - from) * unit, unit, depth});
                    else
                        m.panel(foot, {(to - from) * unit, unit}, colour);
                }
            left -= (letter.width + 1) * unit;
        }
    });
}

void addStar(ModelBuilder& m, int colour, float reach, float depth) {
    std::vector<vec2> outline;
    for (int i = 0; i < 10; ++i) {
        // A tenth of a full turn per point, starting straight up; tips at full reach alternate
        // with notches at 0.46 of it.
        const float angle = 0.62832f * static_cast<float>(i), length = reach * (i % 2 ? 0.46f : 1);
        outline.emplace_back(length * std::sin(angle), length * std::cos(angle));
    }
    m.profile(colour, outline, depth);
}

void addTree(ModelBuilder& m, vec3 at, float height, int seed) {
    // The seed decides only the turn, so the same seed gives the same tree again.
    platform::Random random(static_cast<uint64_t>(seed) + 3);
    m.place(at, random.range(0.0f, 360.0f), height / 3.2f, [&] {
        m.box(trunk, {0, 0, 0}, {0.26f, 1.5f, 0.26f}).taper(0.7f, 0.7f);
        m.ball(leaf, {0, 0.95f, 0}, {1.9f, 1.7f, 1.9f});
        m.ball(leafLight, {0.3f, 1.85f, -0.25f}, {1.3f, 1.25f, 1.3f}, 6);
        m.ball(leafDark, {-0.6f, 0.95f, 0.4f}, {1.1f, 1, 1.1f}, 6);
    });
}

void addPine(ModelBuilder& m, vec3 at, float height) {
    // Three cones, each 1.35 high but only 0.85 above the last, so they overlap by 0.5. The tip is
    // at 3.55, which the divisor brings close to the height asked for.
    m.place(at, 0, height / 3.6f, [&] {
        m.box(trunk, {0, 0, 0}, {0.24f, 0.6f, 0.24f});
        for (int i = 0; i < 3; ++i)
            m.cylinder(i % 2 ? leaf : leafDark, {0, 0.5f + i * 0.85f, 0}, 0.95f - i * 0.22f, 1.35f, Axis::y, 7)
                .taper(0.08f, 0.08f);
    });
}

void addBush(ModelBuilder& m, vec3 at, float size) {
    // The turn comes from the place, so bushes differ along x without a seed. Both balls start
    // below zero to sit in the ground.
    m.place(at, at.x * 50, size, [&] {
        m.ball(hedge, {0, -0.15f, 0}, {1, 0.85f, 1}, 6);
        m.ball(leaf, {0.35f, -0.12f, 0.2f}, {0.65f, 0.6f, 0.65f}, 5);
    });
}

void addStreetLamp(ModelBuilder& m, vec3 at, float yaw) {
    m.place(at, yaw, [&] {
        m.box(pole, {0, 0, 0}, {0.26f, 0.3f, 0.26f});
        m.cylinder(pole, {0, 0, 0}, 0.07f, 3.4f, Axis::y, 6);
        m.box(pole, {0, 3.32f, 0.35f}, {0.09f, 0.09f, 0.9f});
        m.box(pole, {0, 3.26f, 0.75f}, {0.3f, 0.12f, 0.5f}).taper(0.7f, 0.8f);
        // Hangs 0.06 below the head, at the arm's end towards +z. It must keep this slot, as
        // lampLights() ties the light to it.
        m.box(lamp, {0, 3.2f, 0.75f}, {0.22f, 0.07f, 0.4f});
    });
}

}  // namespace content
