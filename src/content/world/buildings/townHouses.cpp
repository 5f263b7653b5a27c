// Houses of towns and villages, on plots of 8 by 8 units. The street is at -x.

#include "content/world/buildings/houses.h"
#include "content/world/items/furniture.h"
#include "content/world/wildPlants.h"

namespace content {

namespace {

using B = BuildingBuilder;

// The yaw of the wall that looks at -x, then the heights of the lowest floor and of those above
// it. The lists at the end give the same heights in eighths of a unit.
constexpr float street = -90, ground = 3, storey = 2.5f;

// --- a house in its garden

constexpr vec3 cottage(5.4f, 0, 5.6f), cottagePlace(0.9f, 0, 0.5f);

// Stretches the drawn wall down by `below` without moving its top, so that a house on uneven land
// has no gap under it. The lowest floor passes m.base, upper floors pass 0. The solid starts at
// the foot.
void walls(B& m, vec3 foot, vec3 size, int slot, float below) {
    m.box(slot, foot - vec3(0, below, 0), size + vec3(0, below, 0));
    m.solid(foot, size);
}

/// What a garden ends with at the street, as people of that island have it.
void border(B& m, float z, float length) {
    // Starts at the land, m.base under the floor of the house, and height adds the same amount.
    // The top is thus 0.7 above the floor however high the house stands.
    const vec3 at(-3.6f, -m.base, z);
    const float height = 0.7f + m.base;
    if (m.theme == winterTheme || m.theme == canyonTheme) {
        m.breakable(fence, at, {0.2f, height, length}, [&] {
            m.box(fence, at + vec3(0, m.base + 0.3f, 0), {0.1f, 0.14f, length});
            // Posts start 0.2 from the end and follow at 0.8: a length of 2.2 has them at -0.9,
            // -0.1 and 0.7.
            for (float x = -length / 2 + 0.2f; x < length / 2; x += 0.8f)
                m.box(fence, at + vec3(0, 0, x), {0.14f, height, 0.14f});
        });
    } else {
        const int slot = m.theme == desertTheme ? wallDark : hedge;
        const float width = m.theme == desertTheme ? 0.35f : 0.55f;
        m.breakable(slot, at, {width, height, length}, [&] { m.box(slot, at, {width, height, length}); });
    }
}

void garden(B& m) {
    // Leads from the edge of the plot at x -4 to the front wall at -1.8. The borders leave z -0.15
    // to 1.3 open for it, so moving the door means moving all three.
    m.box(path, {-2.9f, -m.base, 0.5f}, {2.2f, m.base + 0.02f, 1.1f});
    border(m, -1.95f, 3.6f);
    border(m, 2.6f, 2.6f);
    if (m.variant % 2)
        addTuft(m, hedge, {-2.6f, -m.base, -2.6f}, 1.2f);
    else
        addStreetTree(m, {-2.5f, -m.base, -2.7f}, 1, m.variant);
}

void cottageBottom(B& m) {
    // The plan constants have no height, so each part of a house adds that of its own floor.
    vec3 size = cottage + vec3(0, ground, 0);
    walls(m, cottagePlace, size, wall, m.base);
    m.onWall(cottagePlace, size, street, [&](float) {
        m.entrance(0);
        for (float x : {-1.75f, 1.75f}) m.place({x, 0, 0}, 0, [&] { m.windows(1, 0.85f, {0.85f, 1.2f}, 1); });
    });
    for (float yaw : {0.0f, 180.0f, 90.0f})
        m.onWall(cottagePlace, size, yaw, [&](float width) { m.windows(width, 0.85f, {0.9f, 1.2f}, 2); });
    garden(m);
}

void cottageTop(B& m) {
    // Each part is drawn from its own floor, so y 0 is the top of the walls here. The plan is
    // nearly square, and the same measures serve both directions of the roof.
    float height = m.roofOver(cottagePlace, {cottage.x, cottage.z}, wall, m.variant % 2 ? 90 : 0);
    // The chimney starts inside the roof at 0.4 of its height and ends 0.5 above it: a roof of 2
    // has it from 0.8 to 2.5.
    if (m.theme != desertTheme && m.theme != jungleTheme)
        m.chimney(cottagePlace + vec3(1.2f, height * 0.4f, 1.1f), height * 0.6f + 0.5f);
}

// --- a villa with a tower at its corner

constexpr vec3 villa(4.6f, 0, 6.4f), villaPlace(1.5f, 0, 0.2f), tower(-1.2f, 0, -1.6f);
constexpr float towerRadius = 1.5f;

void villaBottom(B& m) {
    const vec3 size = villa + vec3(0, ground, 0);
    walls(m, villaPlace, size, wallSecond, m.base);
    m.cylinder(wall, tower - vec3(0, m.base, 0), towerRadius, ground + m.base, Axis::y, 8);
    // A box in place of the round tower. It is 2.55 wide and not the full 3, so that its corners
    // stick out less.
    m.solid(tower, {1.7f * towerRadius, ground, 1.7f * towerRadius});
    // On this wall x runs towards +z. The tower covers the part left of the door, which is why
    // door and window are both on the right.
    m.onWall(villaPlace, size, street, [&](float) {
        m.entrance(0.7f);
        m.place({2.3f, 0, 0}, 0, [&] { m.windows(1, 0.85f, {0.9f, 1.3f}, 1); });
    });
    for (float yaw : {0.0f, 180.0f, 90.0f})
        m.onWall(villaPlace, size, yaw, [&](float width) { m.windows(width, 0.85f, {0.9f, 1.3f}, 2); });
    m.place(tower, street, [&] {
        // The flat sides of an eight-sided cylinder lie at cos 22.5 = 0.924 of its radius. At 0.93
        // the window is just outside the one that looks at the street.
        m.place({0, 0, towerRadius * 0.93f}, 0, [&] { m.windows(1, 0.9f, {0.7f, 1.3f}, 1); });
    });
    border(m, 2.8f, 2.2f);
    m.box(path, {-2.3f, -m.base, 1}, {3.2f, m.base + 0.02f, 1});
}

void villaTop(B& m) {
    m.roofOver(villaPlace, {villa.x, villa.z}, wallSecond);
    m.turret(tower, towerRadius, 1.7f);
    m.place(tower, street, [&] { m.place({0, 0, towerRadius * 0.93f}, 0, [&] { m.windows(1, 0.2f, {0.7f, 1}, 1); }); });
}

// --- a long house, half of it for the animals

constexpr vec3 longHouse(4.8f, 0, 7.2f), longPlace(1, 0, 0);

void longBottom(B& m) {
    const vec3 size = longHouse + vec3(0, ground, 0);
    const bool isTimber = m.theme == meadowTheme || m.theme == winterTheme || m.theme == canyonTheme;
    walls(m, longPlace, size, wall, m.base);
    // The animals' half is a second box over the first, 0.01 further out at front and back and
    // 0.05 at the end, or the two would share planes and flicker.
    m.box(isTimber ? wood : wallDark, longPlace + vec3(0, -m.base, -1.9f),
          {longHouse.x + 0.02f, ground + m.base, 3.5f});
    m.onWall(longPlace, size, street, [&](float) {
        m.entrance(0.55f);
        m.place({2.2f, 0, 0}, 0, [&] { m.windows(1, 0.85f, {0.9f, 1.2f}, 1); });
        // The gate reaches down to the land, while its top stays at 2.4 above the floor.
        m.panel({-1.25f, -m.base, 0.07f}, {2, 2.4f + m.base}, windowFrame);
        m.panel({-1.25f, -m.base, 0.09f}, {1.7f, 2.25f + m.base}, darkWood);
    });
    // The end at yaw 180 belongs to the animals and gets no windows.
    for (float yaw : {0.0f, 90.0f})
        m.onWall(longPlace, size, yaw, [&](float width) { m.windows(width, 0.85f, {0.9f, 1.1f}, 2); });
    m.box(path, {-2.6f, -m.base, 0}, {2.6f, m.base + 0.02f, 6});
    for (float x : {-1.9f, -2.8f}) m.cylinder(crop, {x, -m.base, -2.9f}, 0.5f, 0.8f, Axis::x, 7).ends(cropDark);
}

void longTop(B& m) {
    const float height = m.roofOver(longPlace, {longHouse.x, longHouse.z}, wall);
    // At z 2, over the half where people live. It ends 0.6 above the roof.
    if (m.theme != desertTheme && m.theme != jungleTheme)
        m.chimney(longPlace + vec3(0.8f, height * 0.5f, 2), height * 0.5f + 0.6f);
}

// --- houses that stand wall to wall

constexpr vec3 terrace(6.6f, 0, 8), terracePlace(0.5f, 0, 0);

// Two houses, each 4 along the street with their middles at z -2 and 2, fill the plot from border
// to border. One solid serves both.
void terraceWalls(B& m, float height, float below) {
    for (int i : {0, 1})
        m.box(i ? wallSecond : wall, terracePlace + vec3(0, -below, i * 4 - 2.0f), {terrace.x, height + below, 4});
    m.solid(terracePlace, terrace + vec3(0, height, 0));
}

void terraceBottom(B& m) {
    terraceWalls(m, ground, m.base);
    // Front and back only, since the ends touch the neighbours.
    for (float yaw : {street, -street})
        m.onWall(terracePlace, terrace, yaw, [&](float) {
            // Gives doors at -2.8 and 2.8 and windows at -1.2 and 1.2, so the two houses mirror
            // each other.
            for (float x : {-2.0f, 2.0f}) {
                m.entrance(x * 1.4f, {0.95f, 2.1f});
                m.place({x * 0.6f, 0, 0}, 0, [&] { m.windows(1, 0.8f, {1, 1.3f}, 1); });
            }
        });
}

void terraceMiddle(B& m) {
    terraceWalls(m, storey, 0);
    for (float yaw : {street, -street})
        m.onWall(terracePlace, terrace, yaw, [&](float width) { m.windows(width, 0.6f, {0.95f, 1.25f}, 4); });
}

/// Degrees. Palm roofs reach over their neighbours', and would share a plane with them.
float askew(const B& m) {
    return m.theme == jungleTheme ? 0.3f : 0;
}

void terraceTop(B& m) {
    // Turns both roofs about the middle of the house, so inside it z is measured from there.
    m.place(terracePlace, askew(m), [&] {
        for (int i : {0, 1}) {
            const float z = i * 4 - 2.0f;
            const float height = m.roofOver({0, 0, z}, {4, terrace.x}, i ? wallSecond : wall, 90);
            if (m.theme == meadowTheme) m.chimney({1.5f, height * 0.5f, z - 0.7f}, height * 0.5f + 0.6f);
        }
    });
}

// --- a shop with rooms above it

constexpr vec3 shop(7, 0, 7.4f), shopPlace(0.4f, 0, 0);

void shopBottom(B& m) {
    vec3 size = shop + vec3(0, ground, 0);
    walls(m, shopPlace, size, wallSecond, m.base);
    m.onWall(shopPlace, size, street, [&](float) {
        m.entrance(-2.7f);
        m.shopWindow(0.7f, 5, 1.8f);
        m.shade(0.7f, 2.75f, 5.2f);
    });
    for (float yaw : {0.0f, 180.0f, 90.0f})
        m.onWall(shopPlace, size, yaw, [&](float width) { m.windows(width, 0.85f, {0.9f, 1.2f}, 2); });
}

void shopMiddle(B& m) {
    vec3 size = shop + vec3(0, storey, 0);
    walls(m, shopPlace, size, wall, 0);
    m.onAllWalls(shopPlace, size, [&](float width) { m.windows(width, 0.6f, {0.95f, 1.25f}, 3); });
}

void shopTop(B& m) {
    m.roofOver(shopPlace, {shop.z, shop.x}, wall, 90 + askew(m));
    constexpr const char* trades[] = {"BREAD", "BOOKS", "TOYS", "HATS"};
    // The board belongs to the roof's part and so hangs above however many storeys are below it.
    m.onWall(shopPlace, shop, street, [&](float) {
        // The remainder keeps the index within the four words for a variant from 0 up.
        m.signboard(0, 0.1f, {3.6f, 0.85f}, awning, trades[m.variant % 4]);
    });
    if (m.theme == winterTheme || m.theme == heatherTheme) m.chimney(shopPlace + vec3(1.5f, 2, 1.7f), 2);
}

}  // namespace

std::span<const HouseType> townHouses() {
    // Eighths of a unit: 24 is the 3 of ground and 20 the 2.5 of storey. Change them together, or
    // the parts no longer meet. The village list repeats the 24.
    static constexpr int bottom = 24, middle = 20;  // ground and storey
    static constexpr HouseType types[] = {
        {bottom, 0, cottageBottom, nullptr, cottageTop},
        {bottom, middle, terraceBottom, terraceMiddle, terraceTop},
        {bottom, middle, shopBottom, shopMiddle, shopTop, 4},
        {bottom, 0, villaBottom, nullptr, villaTop},
    };
    return types;
}

std::span<const HouseType> villageHouses() {
    static constexpr HouseType types[] = {
        {24, 0, cottageBottom, nullptr, cottageTop, 3},
        {24, 0, longBottom, nullptr, longTop},
    };
    return types;
}

}  // namespace content
