// Houses of towns and villages, on plots of 8 by 8 units. The street is at -x.

#include "content/models/parts.h"
#include "content/world/buildings/houses.h"

namespace content {

namespace {

using B = BuildingBuilder;

constexpr float street = -90, ground = 3, storey = 2.5f;

// --- a house in its garden

constexpr vec3 cottage(5.4f, 0, 5.6f), cottagePlace(0.9f, 0, 0.5f);

void walls(B& m, vec3 foot, vec3 size, int slot, float below) {
    m.box(slot, foot - vec3(0, below, 0), size + vec3(0, below, 0));
    m.solid(foot, size);
}

void garden(B& m) {
    m.box(path, {-2.9f, -m.base, 0.5f}, {2.2f, m.base + 0.02f, 1.1f});
    auto border = [&](float z, float length) {
        switch (m.theme) {
            case meadowTheme:
            case jungleTheme:
            case heatherTheme:
                m.box(hedge, {-3.6f, -m.base, z}, {0.55f, 0.95f, length});
                break;
            case desertTheme:
                m.box(wallDark, {-3.6f, -m.base, z}, {0.35f, 0.9f, length});
                break;
            default:
                m.box(fence, {-3.6f, 0.25f, z}, {0.1f, 0.14f, length});
                for (float x = -length / 2 + 0.2f; x < length / 2; x += 0.8f)
                    m.box(fence, {-3.6f, -m.base, z + x}, {0.14f, 0.95f, 0.14f});
        }
    };
    border(-1.95f, 3.6f);
    border(2.6f, 2.6f);
    if (m.variant % 2)
        addBush(m, {-2.6f, -m.base, -2.6f}, 1.1f);
    else
        addTree(m, {-2.5f, -m.base, -2.7f}, 2.6f, m.variant);
}

void cottageBottom(B& m) {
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

void cottageMiddle(B& m) {
    vec3 size = cottage + vec3(0, storey, 0);
    walls(m, cottagePlace, size, wall, 0);
    m.onAllWalls(cottagePlace, size, [&](float width) { m.windows(width, 0.6f, {0.9f, 1.2f}, 2); });
}

void cottageTop(B& m) {
    float height = m.roofOver(cottagePlace, {cottage.x, cottage.z}, wall, m.variant % 2 ? 90 : 0);
    if (m.theme != desertTheme && m.theme != jungleTheme)
        m.chimney(cottagePlace + vec3(1.2f, height * 0.4f, 1.1f), height * 0.6f + 0.5f);
}

// --- houses that stand wall to wall

constexpr vec3 terrace(6.6f, 0, 8), terracePlace(0.5f, 0, 0);

void terraceWalls(B& m, float height, float below) {
    for (int i : {0, 1})
        m.box(i ? wallSecond : wall, terracePlace + vec3(0, -below, i * 4 - 2.0f), {terrace.x, height + below, 4});
    m.solid(terracePlace, terrace + vec3(0, height, 0));
}

void terraceBottom(B& m) {
    terraceWalls(m, ground, m.base);
    for (float yaw : {street, -street})
        m.onWall(terracePlace, terrace, yaw, [&](float) {
            for (float x : {-2.0f, 2.0f}) {
                m.entrance(x * 1.4f, {0.95f, 2.1f});
                m.place({x * 0.65f, 0, 0}, 0, [&] { m.windows(1, 0.8f, {1.2f, 1.3f}, 1); });
            }
        });
}

void terraceMiddle(B& m) {
    terraceWalls(m, storey, 0);
    for (float yaw : {street, -street})
        m.onWall(terracePlace, terrace, yaw, [&](float width) { m.windows(width, 0.6f, {0.95f, 1.25f}, 4); });
}

void terraceTop(B& m) {
    for (int i : {0, 1}) {
        int slot = i ? wallSecond : wall;
        float height = m.roofOver(terracePlace + vec3(0, 0, i * 4 - 2.0f), {4, terrace.x}, slot, 90);
        if (m.theme == meadowTheme)
            m.chimney(terracePlace + vec3(1.5f, height * 0.5f, i * 4 - 2.7f), height * 0.5f + 0.6f);
    }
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
    m.roofOver(shopPlace, {shop.z, shop.x}, wall, 90);
    m.onWall(shopPlace, shop, street, [&](float) { m.signboard(0, 0.15f, {4, 0.7f}, awning); });
}

}  // namespace

std::span<const HouseType> townHouses() {
    static constexpr int bottom = 24, middle = 20;  // ground and storey
    static constexpr HouseType types[] = {
        {bottom, 0, cottageBottom, cottageMiddle, cottageTop},
        {bottom, middle, terraceBottom, terraceMiddle, terraceTop},
        {bottom, middle, shopBottom, shopMiddle, shopTop},
    };
    return types;
}

std::span<const HouseType> villageHouses() {
    static constexpr HouseType types[] = {
        {24, 0, cottageBottom, cottageMiddle, cottageTop, 3},
    };
    return types;
}

}  // namespace content
