// Buildings that fill a city's blocks. Streets may lie on any side of them, and they are seen from above.

#include "content/models/parts.h"
#include "content/world/buildings/houses.h"

namespace content {

namespace {

using B = BuildingBuilder;

constexpr float shopHeight = 3.5f, storey = 2.75f, side = 15;

// --- a row of narrow houses, each with a front at either end

constexpr int rowHouses = 4;
constexpr float rowWidth = side / rowHouses;
constexpr int rowColours[rowHouses] = {wall, wallSecond, wallDark, brick};

float rowPlace(int i) {
    return (i - (rowHouses - 1) / 2.0f) * rowWidth;
}

void rowBottom(B& m) {
    for (int i = 0; i < rowHouses; ++i) {
        vec3 foot(0, -m.base, rowPlace(i)), size(side, shopHeight + m.base, rowWidth);
        m.box(rowColours[i], foot, size);
        for (float yaw : {-90.0f, 90.0f})
            m.onWall(foot + vec3(0, m.base, 0), size, yaw, [&](float) {
                m.entrance(1.15f, {0.9f, 2.1f});
                m.shopWindow(-0.6f, 2.1f, 1.9f);
                if ((i + m.variant) % 2)
                    m.shade(-0.6f, 2.95f, 2.3f);
                else
                    m.signboard(0, 2.6f, {2.8f, 0.5f}, i == 0 ? door : sign);
            });
    }
    for (float yaw : {0.0f, 180.0f})
        m.onWall({0, 0, 0}, {side, 3, side}, yaw, [&](float width) { m.windows(width, 1, {1.1f, 1.4f}, 5); });
    m.solid({0, 0, 0}, {side, shopHeight, side});
}

void rowStorey(B& m) {
    for (int i = 0; i < rowHouses; ++i) {
        vec3 foot(0, 0, rowPlace(i)), size(side, storey, rowWidth);
        m.box(rowColours[i], foot, size);
        for (float yaw : {-90.0f, 90.0f})
            m.onWall(foot, size, yaw, [&](float width) { m.windows(width * 0.94f, 0.75f, {0.8f, 1.3f}, 2); });
    }
    for (float yaw : {0.0f, 180.0f})
        m.onWall({0, 0, 0}, {side, 3, side}, yaw, [&](float width) { m.windows(width, 0.75f, {0.9f, 1.3f}, 5); });
    m.solid({0, 0, 0}, {side, storey, side});
}

void rowTop(B& m) {
    rowStorey(m);
    for (int i = 0; i < rowHouses; ++i) {
        float height = m.roofOver({0, storey, rowPlace(i)}, {rowWidth, side}, rowColours[i], 90);
        if (m.theme == meadowTheme || m.theme == winterTheme)
            m.chimney({i % 2 ? 3.0f : -4.0f, storey + height * 0.5f, rowPlace(i) + 0.7f}, height * 0.5f + 0.7f);
    }
}

// --- a large house around a court

constexpr float wing = 4.6f;

/// Calls with foot, size and yaw of each wing; two run through, two fill in between them.
template <class Draw>
void eachWing(float height, Draw draw) {
    constexpr float middle = (side - wing) / 2;
    for (float at : {-1.0f, 1.0f}) {
        draw(vec3(0, 0, at * middle), vec2(wing, side), 90.0f, height);
        draw(vec3(at * middle, 0, 0), vec2(wing, side - 2 * wing), 0.0f, height);
    }
}

void wings(B& m, float height, float below) {
    eachWing(height, [&](vec3 foot, vec2 plan, float yaw, float) {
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
    addTree(m, {1.2f, 0, 1.5f}, 4.4f, m.variant);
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
        m.signboard(0, 2.75f, {5, 0.65f}, awning);
    });
    m.solid({0, 0, 0}, {side, shopHeight, side});
}

void hallStorey(B& m) {
    m.box(wall, {0, 0, 0}, {side, storey, side});
    m.onAllWalls({0, 0, 0}, {side, 3, side}, [&](float width) { m.windows(width, 0.7f, {1.5f, 1.4f}, 5); });
    m.solid({0, 0, 0}, {side, storey, side});
}

void hallTop(B& m) {
    hallStorey(m);
    m.deck({0, storey, 0}, {side, side});
    vec3 at(0, storey, 0);
    m.box(wallSecond, at + vec3(3.5f, 0, 3.5f), {4.5f, 2, 4.5f});
    m.roofOver(at + vec3(3.5f, 2, 3.5f), {4.5f, 4.5f}, wallSecond);
    if (m.variant % 2) {  // a pool
        m.box(cornice, at + vec3(-2.5f, 0, -3), {6.4f, 0.3f, 4.4f});
        m.box(water, at + vec3(-2.5f, 0, -3), {5.6f, 0.34f, 3.6f});
    } else {  // a garden
        m.box(grass, at + vec3(-2.5f, 0, -3), {6.4f, 0.3f, 4.4f});
        addBush(m, at + vec3(-4, 0.3f, -4), 1.2f);
        addTree(m, at + vec3(-1.5f, 0.3f, -2.5f), 2.8f);
    }
    for (float z : {-5.0f, -3.6f, -2.2f}) m.box(lightGrey, at + vec3(5.4f, 0, z), {1.2f, 0.8f, 0.9f}).ends(darkGrey);
}

}  // namespace

std::span<const HouseType> cityHouses() {
    static constexpr int bottom = 28, middle = 22;  // shopHeight and storey
    static constexpr HouseType types[] = {
        {bottom, middle, rowBottom, rowStorey, rowTop},
        {bottom, middle, courtBottom, courtStorey, courtTop, 1},
        {bottom, middle, hallBottom, hallStorey, hallTop},
    };
    return types;
}

}  // namespace content
