// The bank: a temple of money, larger than its cell, with its front at +z.

#include "content/world/specialPieces.h"

namespace content {

namespace {

// Builds the bank from the ground up: stepped base, hall with columns, gable, dome and great coin,
// then treasure and flags around it. bank does all this in one pass and calls coins, bars and
// greatCoin for the money. Heights hang on floor, the top of the steps, and on high, the height of
// the walls, so walls, gable and dome move along with them. bankPieces offers the result as its
// single row.
void coins(PieceBuilder& m, vec3 at, int count, float radius = 0.7f) {
    for (int i = 0; i < count; ++i) {
        // i * 7 % 3 runs 0, 1, 2 and i * 5 % 3 runs 0, 2, 1, so the coins shift by -0.06, 0 or
        // 0.06 in a fixed round of three: untidy, yet the same each time.
        vec3 place = at + vec3((i * 7 % 3 - 1) * 0.06f, i * 0.24f, (i * 5 % 3 - 1) * 0.06f);
        m.cylinder(i % 2 ? yellow : gold, place, radius, 0.22f, Axis::y, 10);
    }
    m.solid(at, {radius * 1.7f, count * 0.24f, radius * 1.7f});
}

void bars(PieceBuilder& m, vec3 at, float yaw) {
    m.place(at, yaw, [&] {
        // Rows of three, two and one, centred by (2 - row) / 2: the lowest has its middles at
        // -0.66, 0 and 0.66, the next at -0.33 and 0.33.
        for (int row = 0; row < 3; ++row)
            for (int i = 0; i < 3 - row; ++i)
                m.box((row + i) % 2 ? yellow : gold, {(i - (2 - row) * 0.5f) * 0.66f, row * 0.34f, 0},
                      {0.6f, 0.32f, 1.2f})
                    .taper(0.7f, 0.85f);
        m.solid({0, 0, 0}, {1.9f, 0.9f, 1.2f});
    });
}

/// A coin that stands, with a stroked S on both faces.
void greatCoin(PieceBuilder& m, vec3 foot, float radius) {
    m.cylinder(gold, foot, radius, 0.5f, Axis::z, 16);
    m.cylinder(yellow, foot + vec3(0, radius * 0.16f, 0), radius * 0.84f, 0.6f, Axis::z, 16);
    const vec3 middle = foot + vec3(0, radius, 0);
    const float unit = radius * 0.2f;
    for (float side : {-1.0f, 1.0f}) {
        auto stroke = [&](float x, float y, float wide, float high) {
            // Multiplying x by side makes the S read correctly from behind too; taking off high /
            // 2 makes y the middle of the stroke.
            m.box(green, middle + vec3(x * side * unit, (y - high / 2) * unit, side * 0.3f),
                  {wide * unit, high * unit, 0.12f});
        };
        for (float y : {-1.8f, 0.0f, 1.8f}) stroke(0, y, 2.6f, 0.7f);
        stroke(-1, 0.9f, 0.7f, 2);
        stroke(1, -0.9f, 0.7f, 2);
        stroke(0, 0, 0.5f, 5.6f);
    }
}

void bank(PieceBuilder& m) {
    marble(m);
    // All four slabs start on the ground, each higher and smaller than the last, which leaves the
    // steps. The fourth is 1 high and so matches floor.
    for (int i = 0; i < 4; ++i)
        m.box(i % 2 ? white : cornice, {0, 0, -0.8f}, {13.6f - i * 0.5f, 0.25f + i * 0.25f, 11.6f - i * 0.7f});
    for (int i = 0; i < 4; ++i) m.box(green, {0, 0, 4.97f - i * 0.35f}, {2.6f, 0.28f + i * 0.25f, 0.4f});
    m.flat(green, {-1.3f, 5}, {1.3f, 8}, 0.025f);
    m.solid({0, 0, -0.8f}, {13, 1, 10.4f});

    constexpr float floor = 1, high = 5;
    block(m, white, {0, floor, -1.6f}, {11.4f, high, 7.4f});
    m.box(beige, {0, floor, -1.6f}, {11.6f, 0.6f, 7.6f});
    for (float x : {-5.2f, -3.1f, -1.5f, 1.5f, 3.1f, 5.2f}) {
        m.box(cornice, {x, floor, 3.4f}, {1, 0.3f, 1});
        m.cylinder(white, {x, floor + 0.3f, 3.4f}, 0.4f, high - 0.7f, Axis::y, 9).taper(0.86f, 0.86f);
        m.box(gold, {x, floor + high - 0.45f, 3.4f}, {1, 0.45f, 1});
    }
    m.box(gold, {0, floor, 2.1f}, {2.6f, 3.6f, 0.24f});
    m.box(darkWood, {0, floor, 2.16f}, {2.1f, 3.2f, 0.24f});
    m.box(gold, {0.2f, floor + 1.4f, 2.3f}, {0.12f, 0.6f, 0.12f}).both();
    for (float x : {-4, 4}) m.box(windowLit, {x, floor + 1, 2.1f}, {1.3f, 2.4f, 0.14f});
    for (float yaw : {90.0f, 270.0f})
        m.place({0, floor, -1.6f}, yaw, [&] {
            for (float x : {-2.6f, 0.0f, 2.6f}) {
                m.box(gold, {x, 0.9f, 5.7f}, {1.5f, 2.9f, 0.1f});
                m.box(windowLit, {x, 1.05f, 5.74f}, {1.2f, 2.6f, 0.1f});
                for (float bar : {-0.3f, 0.0f, 0.3f}) m.box(darkMetal, {x + bar, 1.05f, 5.8f}, {0.06f, 2.56f, 0.08f});
            }
        });

    // The gable with its coin, and a golden dome.
    m.box(cornice, {0, floor + high, -0.7f}, {12.6f, 0.6f, 9.8f});
    m.box(gold, {0, floor + high + 0.15f, -0.7f}, {12.7f, 0.16f, 9.9f});
    m.gable(white, {0, floor + high + 0.6f, -0.7f}, {12, 2.2f, 9.2f});
    // The slabs follow the gable's slope: 2.2 high over half of 12 gives atan(2.2 / 6), about 20.1
    // degrees.
    for (float side : {-1.0f, 1.0f})
        m.box(green, {side * 3.15f, floor + high + 1.63f, -0.7f}, {6.9f, 0.24f, 9.84f}).turn(0, 0, side * -20.1f);
    m.cylinder(gold, {0, floor + high + 0.75f, 3.95f}, 0.75f, 0.24f, Axis::z, 12);
    octagon(m, white, {0, floor + high + 1, -1.6f}, 2.5f, 2.2f);
    octagon(m, gold, {0, floor + high + 3, -1.6f}, 2.7f, 0.3f);
    // The ball reaches from 7.2 to 11.6 and is widest at 9.4, just above the gold ring, so its
    // lower half hides in the drum and a dome remains. The coin's foot at 11.4 sinks into its top.
    m.ball(gold, {0, floor + high + 1.2f, -1.6f}, {4.8f, 4.4f, 4.8f}, 14);
    greatCoin(m, {0, floor + high + 5.4f, -1.6f}, 1.5f);

    coins(m, {-5.6f, 0, 6.2f}, 7);
    coins(m, {-4.2f, 0, 6.9f}, 4);
    coins(m, {-6.8f, 0, 7.1f}, 2);
    coins(m, {4.4f, 0, 6.9f}, 3);
    bars(m, {5.9f, 0, 6.3f}, 15);
    for (float x : {-2.4f, 2.4f}) {
        m.cylinder(gold, {x, 0, 7.2f}, 0.12f, 1.1f, Axis::y, 6);
        m.ball(gold, {x, 1, 7.2f}, vec3(0.3f), 6);
    }
    addFlag(m, {-7, 0, -6.2f}, green, 5);
    addFlag(m, {7, 0, -6.2f}, green, 5);
}

}  // namespace

std::span<const SpecialRow> bankPieces() {
    static constexpr SpecialRow rows[] = {{"bankItems/bank", bank}};
    return rows;
}

}  // namespace content
