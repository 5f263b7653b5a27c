#include "content/world/groundLooks.h"

#include <array>
#include <map>

#include "content/world/landmarks.h"
#include "content/world/pieceBuilder.h"
#include "content/world/themes.h"
#include "content/world/wildPlants.h"
#include "platform/random.h"

namespace content {

using Look = game::groundCover::Look;
using Place = game::groundCover::Place;

namespace {

enum Plot {
    bare,
    // countryside
    meadowLand,
    flowerLand,
    cornField,
    tilledField,
    vineyard,
    grove,
    orchard,
    sunflowers,
    pumpkins,
    stones,
    landmark,
    // gardens of a town
    lawn,
    flowerBeds,
    shrubs,
    garden,
    // squares of a city
    square,
    lawnSquare,
    planters
};

constexpr float out = PieceBuilder::half;
constexpr game::Cell nowhere = {0, 0};

/// Chances of a plot in percent; districts are large, so that one drives through farmland, then through woods.
struct Share {
    Plot plot;
    int percent;
};
using District = std::array<Share, 7>;
constexpr District farmland = {{{cornField, 22},
                                {tilledField, 14},
                                {meadowLand, 24},
                                {vineyard, 10},
                                {orchard, 12},
                                {sunflowers, 10},
                                {pumpkins, 8}}};
constexpr District woodland = {{{grove, 62}, {meadowLand, 22}, {stones, 8}, {flowerLand, 8}}};
constexpr District heath = {{{meadowLand, 50}, {flowerLand, 18}, {stones, 14}, {grove, 14}, {tilledField, 4}}};
constexpr District town = {{{lawn, 40}, {garden, 24}, {shrubs, 18}, {flowerBeds, 18}}};
constexpr District city = {{{square, 40}, {lawnSquare, 35}, {planters, 25}}};

/// What accompanies a country road for a while.
enum Roadside { openVerge, avenue, fenced, hedged, poles, roadsideKinds };

uint32_t drawAt(int a, int b) {
    return platform::Random((static_cast<uint64_t>(a) << 32) + static_cast<uint64_t>(b) + 17).next();
}

Plot plotAt(int region, const Place& place) {
    constexpr int districtSize = 18, plotSize = 3;  // cells
    constexpr int landmarks = 12;                   // in a thousand plots
    const uint32_t lot = drawAt(place.i / plotSize + 5000, place.j / plotSize);
    if (region >= 2 && lot % 1000 < landmarks) {
        const bool isMiddle = place.i % plotSize == 1 && place.j % plotSize == 1;
        return isMiddle && place.road == nowhere ? landmark : bare;
    }
    constexpr const District* countryside[] = {&farmland, &woodland, &heath};
    const District& district = region == 0   ? city
                               : region == 1 ? town
                                             : *countryside[drawAt(place.i / districtSize, place.j / districtSize) % 3];
    int draw = static_cast<int>(drawAt(place.i / plotSize, place.j / plotSize) % 100);
    for (const Share& share : district) {
        const bool isSummery = share.plot == sunflowers || share.plot == pumpkins;
        if ((draw -= share.percent) < 0) return isSummery && place.theme == winterTheme ? grove : share.plot;
    }
    return bare;
}

Roadside roadsideAt(const Place& place) {
    constexpr int stretch = 16;  // cells
    if (place.road == nowhere) return openVerge;
    const auto side = static_cast<Roadside>(drawAt(place.i / stretch, place.j / stretch + 9000) % roadsideKinds);
    const bool hasWires = place.road.i + place.road.j > 0;  // on one side of the road only
    return side == poles && !hasWires ? openVerge : side;
}

/// Darker and lighter places, so that a meadow is no carpet.
void patches(PieceBuilder& m, platform::Random& random) {
    for (int n = random.range(0, 4); n > 0; --n) {
        const float radius = random.range(0.5f, 1.7f), reach = 3.8f - radius;
        const vec3 at(random.range(-reach, reach), -0.05f, random.range(-reach, reach));
        m.cylinder(n % 2 ? meadow : grassDark, at, radius, 0.052f + 0.003f * n, Axis::y, 7).taper(0.98f, 0.98f);
    }
}

void tufts(PieceBuilder& m, platform::Random& random, int slot, int count, float size) {
    for (int n = 0; n < count; ++n)
        addTuft(m, slot, {random.range(-3.6f, 3.6f), 0, random.range(-3.6f, 3.6f)}, size * random.range(0.7f, 1.2f));
}

void rows(PieceBuilder& m, int slot, int count, vec2 size) {
    for (int n = 0; n < count; ++n) {
        const float x = (n + 0.5f) * 2 * out / count - out;
        m.box(slot, {x, -0.02f, 0}, {size.x, size.y, 2 * out}).taper(0.6f, 1);
    }
}

void draw(PieceBuilder& m, Plot plot, int theme, std::vector<vec2>& trunks) {
    platform::Random random(static_cast<uint64_t>(plot) * 100 + m.variant * 10 + 3);
    const int ground = m.region == 0 ? pavement : plot == cornField ? cropDark : plot == tilledField ? earth : grass;
    m.land(ground);
    auto tree = [&](vec2 at, float size) {
        addWildTree(m, theme, {at.x, 0, at.y}, size, m.variant * 5 + static_cast<int>(trunks.size()));
        trunks.push_back(at);
    };
    switch (plot) {
        case bare:
            return;
        case meadowLand:
            patches(m, random);
            tufts(m, random, grassDark, 4, 0.35f);
            if (m.variant == 0) tree(vec2(random.range(-2.5f, 2.5f), random.range(-2.5f, 2.5f)), 1.3f);
            return;
        case flowerLand:
            patches(m, random);
            tufts(m, random, flower, 7, 0.3f);
            return tufts(m, random, flowerSecond, 7, 0.26f);
        case cornField:
            return rows(m, crop, 8, {0.62f, 0.34f});
        case tilledField:
            return rows(m, tilled, 8, {0.6f, 0.13f});
        case vineyard:
            patches(m, random);
            return rows(m, hedge, 4, {0.6f, 0.5f});
        case grove:
            patches(m, random);
            tufts(m, random, hedge, 3, 0.5f);
            for (vec2 corner : {vec2(-1.9f, -2), vec2(2, -1.4f), vec2(-0.3f, 2)}) {
                const vec2 at = corner + vec2(random.range(-1.0f, 1.0f), random.range(-1.0f, 1.0f));
                tree(at, random.range(1.1f, 1.5f));
            }
            return;
        case orchard:
            for (float x : {-2.0f, 2.0f})
                for (float z : {-2.0f, 2.0f}) tree({x, z}, 0.95f);
            return;
        case sunflowers:
            for (float x = -3.5f; x < out; x += 1)
                for (float z = -3.5f; z < out; z += 1) {
                    const vec3 foot(x + random.range(-0.15f, 0.15f), 0, z + random.range(-0.15f, 0.15f));
                    m.box(leaf, foot, {0.34f, 0.5f, 0.34f}).taper(0.3f, 0.3f);
                    m.cylinder(yellow, foot + vec3(0, 0.5f, 0), 0.3f, 0.08f, Axis::y, 6).ends(yellow);
                    m.patch(brown, foot + vec3(0, 0.59f, 0), {0.24f, 0.24f});
                }
            return;
        case pumpkins:
            tufts(m, random, leafDark, 12, 0.8f);
            for (int n = 0; n < 7; ++n)
                m.ball(orange, {random.range(-3.4f, 3.4f), -0.1f, random.range(-3.4f, 3.4f)}, vec3(0.8f, 0.62f, 0.8f),
                       7);
            return;
        case landmark:
            return drawLandmark(m, m.variant, theme, trunks);
        case stones:
            patches(m, random);
            tufts(m, random, rock, 4, 0.6f);
            return tufts(m, random, rockDark, 3, 0.8f);
        case square:
            for (float x : {-2.0f, 2.0f})
                for (float z : {-2.0f, 2.0f}) m.flat(pavementLight, {x - 1.88f, z - 1.88f}, {x + 1.88f, z + 1.88f});
            return;
        case lawnSquare:
            m.flat(kerb, {-3.2f, -3.2f}, {3.2f, 3.2f}, 0.04f);
            return m.flat(grass, {-3, -3}, {3, 3}, 0.045f);
        case planters:
            for (float x : {-2.0f, 2.0f})
                for (float z : {-2.0f, 2.0f}) {
                    m.box(kerb, {x, -0.05f, z}, {1.6f, 0.2f, 1.6f});
                    m.box(hedge, {x, 0, z}, {1.3f, 0.18f, 1.3f}).taper(0.85f, 0.85f);
                }
            return;
        case lawn:
            return patches(m, random);
        case flowerBeds:
            for (float x : {-2.0f, 2.0f}) {
                m.box(hedge, {x, -0.02f, 0}, {1.5f, 0.18f, 5.6f}).taper(0.85f, 0.95f);
                for (float z = -2.4f; z < 2.6f; z += 0.8f)
                    addTuft(m, z < 0 ? flower : flowerSecond, {x, 0.14f, z}, 0.4f);
            }
            return;
        case shrubs:
            patches(m, random);
            tufts(m, random, hedge, 3, 0.9f);
            return tufts(m, random, leafLight, 2, 0.7f);
        case garden:
            patches(m, random);
            tufts(m, random, hedge, 2, 0.7f);
            return tree(vec2(random.range(-2.2f, 2.2f), random.range(-2.2f, 2.2f)), 1.35f);
    }
}

/// The piece's own +x lies at the road.
void drawRoadside(PieceBuilder& m, Roadside side, int theme, bool isOpen, Look& look) {
    constexpr float row = 2.7f, edge = 3.55f, length = 2 * out;
    platform::ModelBuilder fenceShape;
    switch (side) {
        case avenue:
            if (!isOpen) return;
            for (float z : {-2.0f, 2.0f}) {
                addWildTree(m, theme, {row, 0, z}, 1.45f, 3);
                look.trunks.emplace_back(row, z);
            }
            return;
        case poles:
            m.box(trunk, {edge, 0, 0}, {0.2f, 4.6f, 0.2f});
            for (float y : {3.7f, 4.2f}) m.box(trunk, {edge, y, 0}, {1.3f, 0.13f, 0.13f});
            for (float x : {-0.55f, 0.55f}) m.box(black, {edge + x, 4.32f, 0}, {0.035f, 0.035f, length});
            look.trunks.emplace_back(edge, 0);
            return;
        case fenced:
            for (float z = -3.5f; z < out; z += 1.4f) fenceShape.box(fence, {0, 0, z}, {0.16f, 0.85f, 0.16f});
            for (float y : {0.3f, 0.62f}) fenceShape.box(fence, {0, y, 0}, {0.08f, 0.13f, length});
            break;
        case hedged:
            fenceShape
                .box(theme == desertTheme || theme == canyonTheme ? rock : hedge, {0, 0, 0}, {0.6f, 0.75f, length})
                .taper(0.8f, 1);
            break;
        default:
            return;
    }
    look.fence = fenceShape.build().parts.front().mesh;
}

}  // namespace

GroundLooks groundLooks(int region) {
    auto looks = std::make_shared<std::map<std::array<int, 5>, Look>>();
    return [=](const Place& place) -> const Look& {
        constexpr int variants = landmarkKinds;
        const bool isFlat = region == 0;  // what stands in a city may stand on any of its squares
        const Plot plot = isFlat || place.isOpen ? plotAt(region, place) : bare;
        const Roadside side = region >= 2 ? roadsideAt(place) : openVerge;
        const int variant = static_cast<int>(drawAt(place.j, place.i) % variants);
        auto [known, isNew] = looks->try_emplace({plot, place.theme, variant, side, place.isOpen});
        Look& look = known->second;
        if (!isNew) return look;
        PieceBuilder m(region, variant);
        draw(m, plot, place.theme, look.trunks);
        drawRoadside(m, side, place.theme, place.isOpen, look);
        look.mesh = m.finish().parts.front().mesh;
        return look;
    };
}

GroundLooks blockLooks(int region, int manners, void (*draw)(PieceBuilder& m, int manner)) {
    auto looks = std::make_shared<std::map<std::pair<int, int>, Look>>();
    return [=](const Place& place) -> const Look& {
        constexpr int block = 12, variants = 5;  // cells
        const int manner = static_cast<int>(drawAt(place.i / block + 300, place.j / block) % manners);
        const int variant = static_cast<int>(drawAt(place.j, place.i) % variants);
        auto [known, isNew] = looks->try_emplace({manner, variant});
        if (isNew) {
            PieceBuilder m(region, variant);
            draw(m, manner);
            known->second.mesh = m.finish().parts.front().mesh;
        }
        return known->second;
    };
}

}  // namespace content
