// Buildings that fill a city's blocks. Streets may lie on any side of them, and they are seen from above.

#include "content/world/buildings/houses.h"
#include "content/world/wildPlants.h"

namespace content {

namespace {

using B = BuildingBuilder;

constexpr float shopHeight = 3.5f, storey = 2.75f, side = 15;

// --- two rows of narrow houses, back to back with their yards between them

constexpr int rowHouses = 4;
constexpr float rowWidth = side / rowHouses, rowDepth = 6.1f, yard = side - 2 * rowDepth;
constexpr int rowColours[] = {wall, wallSecond, wallDark, brick, wallSecond, wall};
constexpr int rowTiles[] = {roof, roofDark, roof, roof, roofDark};

/// Calls with place, colour and roof of each house, and the yaw of its front.
template <class Draw>
void eachRowHouse(Draw draw) {
    // The order is the same on each call, which keeps a house's colour from storey to storey and
    // lets callers count along. The first four stand at x -4.45, the others at 4.45, with their
    // backs to the yard.
    for (int i = 0; i < 2 * rowHouses; ++i) {
        const float front = i < rowHouses ? -1 : 1;
        const vec3 foot(front * (side - rowDepth) / 2, 0, (i % rowHouses - (rowHouses - 1) / 2.0f) * rowWidth);
        // Six colours and five roofs get out of step, so house 6 has the first colour again but
        // the second roof. The divisors must equal the lengths of the two arrays.
        draw(foot, rowColours[i % 6], rowTiles[i % 5], 90 * front);
    }
}

// Windows on the two ends of the block. Inside each wall the frame moves again, to x -4.45 and
// 4.45 where the rows end, so the gap of the yard stays free.
void rowEnds(B& m, float y) {
    for (float yaw : {0.0f, 180.0f})
        m.onWall({0, 0, 0}, {side, 0, side}, yaw, [&](float) {
            for (float x : {-1.0f, 1.0f})
                m.place({x * (side - rowDepth) / 2, 0, 0}, 0, [&] { m.windows(rowDepth, y, {0.9f, 1.3f}, 2); });
        });
}

void rowBottom(B& m) {
    // Starting from variant swaps shades and signs between the two looks.
    int number = m.variant;
    eachRowHouse([&](vec3 foot, int colour, int, float yaw) {
        const vec3 size(rowDepth, shopHeight, rowWidth);
        // The walls start lower by base and grow by as much, so their top stays at shopHeight for
        // the storey above.
        m.box(colour, foot - vec3(0, m.base, 0), size + vec3(0, m.base, 0));
        m.onWall(foot, size, yaw, [&](float) {
            m.entrance(1.15f, {0.9f, 2.1f});
            m.shopWindow(-0.6f, 2.1f, 1.9f);
            // number has already gone up when the colour is chosen: starting from 0, the first
            // house gets a sign with number at 1, the second a shade, and the third a sign in the
            // colour door, as number is then 3.
            if (number++ % 2)
                m.shade(-0.6f, 2.95f, 2.3f);
            else
                m.signboard(0, 2.6f, {2.8f, 0.5f}, number % 3 ? sign : door);
        });
    });
    rowEnds(m, 1);
    m.box(grassDark, {0, -m.base, 0}, {yard, m.base + 0.05f, side});
    for (float z : {-1.0f, 1.0f}) {
        m.box(wallDark, {0, -m.base, z * (side / 2 - 0.2f)}, {yard, m.base + 1.7f, 0.3f});
        addWildTree(m, m.theme, {0.2f * z, 0, z * 3.2f}, 0.9f, 3);
    }
    m.solid({0, 0, 0}, {side, shopHeight, side});
}

void rowStorey(B& m) {
    eachRowHouse([&](vec3 foot, int colour, int, float yaw) {
        const vec3 size(rowDepth, storey, rowWidth);
        m.box(colour, foot, size);
        m.onWall(foot, size, yaw, [&](float width) { m.windows(width * 0.94f, 0.75f, {0.8f, 1.3f}, 2); });
    });
    rowEnds(m, 0.75f);
    m.solid({0, 0, 0}, {side, storey, side});
}

void rowTop(B& m) {
    rowStorey(m);
    int number = 0;
    eachRowHouse([&](vec3 foot, int colour, int tiles, float) {
        // roofOver takes the roof colour from here, so this has to come first.
        m.tiles = tiles;
        // The eaves of two neighbours may overlap. Flat roofs have none, and lifted a little they'd show dark dots.
        const float lift = tiles == roofDark && m.theme != desertTheme ? 0.02f : 0;
        // At yaw 90 the ridge runs from street to yard, so the plan's x is the width of the house.
        // Taking lift off the length as well keeps the ends of neighbouring roofs out of one
        // plane.
        const float height = m.roofOver(foot + vec3(0, storey + lift, 0), {rowWidth, rowDepth - lift}, colour, 90);
        const bool hasChimney = m.theme == meadowTheme || m.theme == winterTheme || m.theme == heatherTheme;
        // Counting from 1, houses 1, 3, 5 and 7 get chimneys. Above 4 the second row begins, where
        // -1.5 instead of 1.5 leads towards the yard. Each starts inside the roof and ends 0.7
        // above the returned height.
        if (hasChimney && ++number % 2)
            m.chimney(foot + vec3(number > 4 ? -1.5f : 1.5f, storey + height * 0.5f, 0.7f), height * 0.5f + 0.7f);
        if (m.theme == desertTheme && ++number % 3 == 0)  // a room on the roof
            m.turret(foot + vec3(0.6f, storey, -0.4f), 0.95f, 0.9f, colour);
    });
}

// --- a large house around a court

constexpr float wing = 4.6f;

/// Calls with foot, size and yaw of each wing; two run through, two fill in between them.
template <class Draw>
void eachWing(float height, Draw draw) {
    // The middles of the wings lie 5.2 from the centre. The pair along x is 15 long and the other
    // 5.8, so they meet without overlapping.
    constexpr float middle = (side - wing) / 2;
    for (float at : {-1.0f, 1.0f}) {
        draw(vec3(0, 0, at * middle), vec2(wing, side), 90.0f, height);
        draw(vec3(at * middle, 0, 0), vec2(wing, side - 2 * wing), 0.0f, height);
    }
}

void wings(B& m, float height, float below) {
    eachWing(height, [&](vec3 foot, vec2 plan, float yaw, float) {
        // The box isn't turned, unlike the roof above it, so the plan's sides change places here
        // for the wings along x.
        vec3 size = yaw == 0 ? vec3(plan.x, height + below, plan.y) : vec3(plan.y, height + below, plan.x);
        m.box(wall, foot - vec3(0, below, 0), size);
    });
    m.solid({0, 0, 0}, {side, height, side});
}

void courtBottom(B& m) {
    wings(m, shopHeight, m.base);
    m.onAllWalls({0, 0, 0}, {side, 3, side}, [&](float) {
        m.entrance(0, {1.6f, 2.4f});
        for (float x : {-5.0f, 5.0f}) {
            m.shopWindow(x, 3.6f, 2);
            m.shade(x, 3, 4);
        }
    });
    constexpr float court = side - 2 * wing;
    m.box(grass, {0, -m.base, 0}, {court, m.base + 0.05f, court});
    m.box(path, {0, 0, 0}, {court, 0.08f, 1.2f});
    addWildTree(m, m.theme, {1.2f, 0, 1.5f}, 1.4f, m.variant);
}

void courtStorey(B& m) {
    wings(m, storey, 0);
    m.onAllWalls({0, 0, 0}, {side, 3, side}, [&](float width) { m.windows(width, 0.75f, {1, 1.35f}, 6); });
}

void courtTop(B& m) {
    courtStorey(m);
    eachWing(storey, [&](vec3 foot, vec2 plan, float yaw, float height) {
        m.roofOver(foot + vec3(0, height, 0), plan, wall, yaw);
    });
    // Centred 1.6 inside the walls with a radius of 1.5, the turrets' own walls stay within the
    // block, and starting 0.5 low they leave no gap at the roof. In the canyon x * z > 0 keeps two
    // opposite corners.
    for (float x : {-1.0f, 1.0f})
        for (float z : {-1.0f, 1.0f})
            if (m.theme != canyonTheme || x * z > 0)
                m.turret({x * (side / 2 - 1.6f), storey - 0.5f, z * (side / 2 - 1.6f)}, 1.5f, 2.2f, wallSecond);
}

// --- a large block with a roof to live on

void hallBottom(B& m) {
    m.box(wallSecond, {0, -m.base, 0}, {side, shopHeight + m.base, side});
    m.onAllWalls({0, 0, 0}, {side, 3, side}, [&](float) {
        m.shopWindow(-3.9f, 5.6f, 2.3f);
        m.shopWindow(3.9f, 5.6f, 2.3f);
        m.entrance(0, {1.5f, 2.3f});
        m.signboard(0, 2.7f, {4, 0.75f}, awning, m.variant % 2 ? "BANK" : "HOTEL");
    });
    m.solid({0, 0, 0}, {side, shopHeight, side});
}

void hallStorey(B& m) {
    m.box(wall, {0, 0, 0}, {side, storey, side});
    m.onAllWalls({0, 0, 0}, {side, 3, side}, [&](float width) { m.windows(width, 0.7f, {1.5f, 1.4f}, 5); });
    m.solid({0, 0, 0}, {side, storey, side});
}

/// What people have made of the roof.
void roofLife(B& m, vec3 at) {
    // The rim is a full block, not a ring, so the water has to lie 0.01 above its top to be seen.
    auto pool = [&](vec3 foot, vec2 size) {
        m.box(cornice, foot, {size.x + 0.8f, 0.3f, size.y + 0.8f});
        m.patch(water, foot + vec3(0, 0.31f, 0), size);
    };
    switch (m.theme) {
        case meadowTheme:  // kitchen gardens
            for (float x : {-5.0f, -2.6f, -0.2f}) {
                m.box(wood, at + vec3(x, 0, -2.5f), {1.6f, 0.4f, 6});
                for (int i = 0; i < 4; ++i) addTuft(m, i % 2 ? leaf : flower, at + vec3(x, 0.4f, i * 1.4f - 4.6f), 1);
            }
            break;
        case desertTheme:  // cushions under a large cloth
            m.patch(awning, at + vec3(-2.5f, 0.04f, -2.5f), {6.5f, 6.5f});
            m.patch(gold, at + vec3(-2.5f, 0.06f, -2.5f), {5.4f, 5.4f});
            m.patch(awning, at + vec3(-2.5f, 0.08f, -2.5f), {4.8f, 4.8f});
            for (float x : {-4.8f, -0.2f})
                for (float z : {-4.8f, -0.2f}) m.box(wood, at + vec3(x, 0, z), {0.16f, 2.2f, 0.16f});
            m.box(white, at + vec3(-2.5f, 2.1f, -3.7f), {5.4f, 0.7f, 2.7f}).taper(0.9f, 0.1f);
            break;
        case winterTheme:  // a greenhouse, and what the heating blows off
            m.box(leaf, at + vec3(-2.5f, 0, -2.5f), {5.2f, 0.9f, 7.2f});
            m.gable(glassLight, at + vec3(-2.5f, 0.9f, -2.5f), {5.4f, 1.8f, 7.4f});
            // Slightly larger than the glass, so that these ribs stand out from it.
            for (float z : {-6.0f, -2.5f, 1.0f}) m.gable(white, at + vec3(-2.5f, 0.94f, z), {5.5f, 1.85f, 0.2f});
            break;
        case jungleTheme:
            pool(at + vec3(-2.5f, 0, -3), {6, 4.4f});
            for (float x : {-6.0f, 1.2f}) addWildTree(m, jungleTheme, at + vec3(x, 0, 0.6f), 0.9f, 5);
            break;
        case canyonTheme:  // water tanks
            for (vec3 foot : {vec3(-4, 0, -4), vec3(-0.5f, 0, -3)}) {
                for (float x : {-0.8f, 0.8f})
                    for (float z : {-0.8f, 0.8f}) m.box(darkMetal, at + foot + vec3(x, 0, z), {0.16f, 1.2f, 0.16f});
                // The canyon's turret brings its own wooden tank, so a wall of 0.2 is enough here.
                m.turret(at + foot + vec3(0, 0.9f, 0), 1.05f, 0.2f, wood);
            }
            break;
        default:  // an observatory
            m.cylinder(wall, at + vec3(-2.5f, 0, -2.5f), 2.6f, 1.3f, Axis::y, 10);
            m.ball(lightBlue, at + vec3(-2.5f, -1, -2.5f), {5, 4.8f, 5}, 10);
            m.box(black, at + vec3(-2.5f, 2.6f, -1), {0.7f, 0.9f, 2}).turn(0, -35);
    }
}

void hallTop(B& m) {
    hallStorey(m);
    const vec3 at(0, storey, 0), hut(3.7f, 0, 3.7f);
    m.deck(at, {side, side});
    m.box(wallSecond, at + hut, {4.5f, 1.8f, 4.5f});
    // At 4.5 the hut is too small for the room that beamedRoof adds above 5 units.
    m.roofOver(at + hut + vec3(0, 1.8f, 0), {4.5f, 4.5f}, wallSecond);
    if (m.variant % 2)
        roofLife(m, at);
    else {
        for (float x : {-5.2f, -3.4f})
            for (float z : {-5.0f, -2.9f}) m.box(lightGrey, at + vec3(x, 0, z), {1.4f, 0.9f, 1.2f}).ends(darkGrey);
        m.box(glassLight, at + vec3(-3.5f, 0, 3), {3.2f, 1, 3.2f}).taper(0.5f, 0.5f);
        m.box(lightGrey, at + vec3(2.6f, 0, -4.6f), {0.5f, 0.7f, 5});
        m.box(lightGrey, at + vec3(0.2f, 0, -2.4f), {5.2f, 0.7f, 0.5f});
    }
}

}  // namespace

std::span<const HouseType> cityHouses() {
    // In twentieths of 2.5 units, 28 makes 3.5 and 22 makes 2.75. Change them together with
    // shopHeight and storey, or stacked blocks will overlap or leave gaps.
    static constexpr int bottom = 28, middle = 22;  // shopHeight and storey
    // Static, so the returned span stays valid after the call. The court sets variants to 1, while
    // the other two keep the default of 2.
    static constexpr HouseType types[] = {
        {bottom, middle, rowBottom, rowStorey, rowTop},
        {bottom, middle, courtBottom, courtStorey, courtTop, 1},
        {bottom, middle, hallBottom, hallStorey, hallTop},
    };
    return types;
}

}  // namespace content
