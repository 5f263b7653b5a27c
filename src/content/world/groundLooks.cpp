/*
 * Decides what the ground of each cell looks like and draws it when it is first needed. The
 * choices come from random numbers seeded with the coordinates, so they need not be stored. Plot,
 * theme, variant and roadside form the keys of maps in which finished looks are kept. The
 * functions handed out hold these maps through a shared pointer: copies of a function fill the
 * same maps, and a returned reference lasts as long as one of the copies does.
 */
#include "content/world/groundLooks.h"

#include <array>
#include <map>

#include "content/world/facets.h"
#include "content/world/landmarks.h"
#include "content/world/pieceBuilder.h"
#include "content/world/plots.h"
#include "content/world/themes.h"
#include "platform/random.h"

namespace content {

using Look = game::groundCover::Look;
using Place = game::groundCover::Place;

namespace {

constexpr game::Cell nowhere = {0, 0};

/// Chances of a plot in percent; districts are large, so that one drives through farmland, then through woods.
struct Share {
    Plot plot;
    int percent;
};
using District = std::array<Share, 7>;
// The shares of each district add up to 100, so that a draw from 0 to 99 lands on one of them.
// Entries left out at the end of an array are zero and take nothing.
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

// The first number fills the upper half of the seed, so (1, 2) and (2, 1) draw differently.
// Callers add an offset such as 5000 or swap the coordinates to get another draw for the same
// place.
uint32_t drawAt(int a, int b) {
    return platform::Random((static_cast<uint64_t>(a) << 32) + static_cast<uint64_t>(b) + 17).next();
}

Plot plotAt(int region, const Place& place) {
    constexpr int districtSize = 18, plotSize = 3;  // cells
    constexpr int landmarks = 12;                   // in a thousand plots
    const uint32_t lot = drawAt(place.i / plotSize + 5000, place.j / plotSize);
    // A landmark takes a whole plot of three by three cells. It stands on the middle one, such as
    // (4, 7), where both remainders are 1, and the other eight stay bare. If a road touches the
    // middle cell, that one stays bare too.
    if (region >= 2 && lot % 1000 < landmarks) {
        const bool isMiddle = place.i % plotSize == 1 && place.j % plotSize == 1;
        return isMiddle && place.road == nowhere ? landmark : bare;
    }
    constexpr const District* countryside[] = {&farmland, &woodland, &heath};
    const District& district = region == 0   ? city
                               : region == 1 ? town
                                             : *countryside[drawAt(place.i / districtSize, place.j / districtSize) % 3];
    int draw = static_cast<int>(drawAt(place.i / plotSize, place.j / plotSize) % 100);
    // Takes off share after share until the draw falls below zero. In farmland a draw of 40 leaves
    // 18 after the corn, 4 after the tilled field and -20 after the meadow, so it is a meadow.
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
    // A road at {1, 0} sums to 1 and keeps its poles; one at {-1, 0} sums to -1 and gets an open
    // verge.
    const bool hasWires = place.road.i + place.road.j > 0;  // on one side of the road only
    return side == poles && !hasWires ? openVerge : side;
}

/// Adds what stands at the road to a plot.
Look joined(const Look& plot, const Look& side) {
    auto add = [](const platform::Mesh& ground, const platform::Mesh& beside) {
        Facets mesh;
        mesh.add(ground);
        mesh.add(beside);
        return mesh.finish();
    };
    Look both{add(*plot.mesh, *side.mesh), side.fence, plot.trees, nullptr, plot.hasLandmark};
    both.trees.insert(both.trees.end(), side.trees.begin(), side.trees.end());
    // Trees from either look call for a cleared mesh, and then both looks must bring one, even the
    // one that has no trees.
    if (!both.trees.empty()) both.cleared = add(*plot.cleared, *side.cleared);
    return both;
}

}  // namespace

GroundLooks groundLooks(int region) {
    using Looks = std::map<std::array<int, 4>, Look>;
    struct Known {
        Looks plots, sides, both;
    };
    auto known = std::make_shared<Known>();
    return [=](const Place& place) -> const Look& {
        constexpr int variants = landmarkKinds;
        // Calls `make` only if the key is new. A map leaves its entries where they are when it
        // grows, so references found earlier stay good.
        auto find = [](Looks& looks, const std::array<int, 4>& key, auto make) -> const Look& {
            auto found = looks.find(key);
            return found != looks.end() ? found->second : looks.emplace(key, make()).first->second;
        };
        const bool isFlat = region == 0;  // what stands in a city may stand on any of its squares
        const Plot plot = isFlat || place.isOpen ? plotAt(region, place) : bare;
        // Plots without plants are filed under theme 0, so that all themes share one mesh.
        const int theme = hasPlants(plot) ? place.theme : 0;  // palettes do the rest
        const int variant = static_cast<int>(drawAt(place.j, place.i) % variants);
        const Look& ground =
            find(known->plots, {plot, theme, variant}, [&] { return drawPlot(region, plot, theme, variant); });

        const Roadside side = region >= 2 ? roadsideAt(place) : openVerge;
        if (side == openVerge || (side == avenue && !place.isOpen)) return ground;
        const Look& beside = find(known->sides, {side, place.theme}, [&] { return drawRoadside(side, place.theme); });
        // The key holds the theme of the place rather than `theme`, which may be 0, because the
        // roadside is drawn for the real one.
        return find(known->both, {plot, place.theme, variant, side}, [&] { return joined(ground, beside); });
    };
}

GroundLooks blockLooks(int region, int manners, void (*draw)(PieceBuilder& m, int manner)) {
    auto looks = std::make_shared<std::map<std::pair<int, int>, Look>>();
    return [=](const Place& place) -> const Look& {
        constexpr int block = 12, variants = 5;  // cells
        // All cells of a block of 12 by 12 share a manner, while the variant changes from cell to
        // cell.
        const int manner = static_cast<int>(drawAt(place.i / block + 300, place.j / block) % manners);
        const int variant = static_cast<int>(drawAt(place.j, place.i) % variants);
        auto [known, isNew] = looks->try_emplace({manner, variant});
        if (isNew) {
            PieceBuilder m(region, variant);
            draw(m, manner);
            // Only the first part is kept, so `draw` must put all its shapes there.
            known->second.mesh = m.finish().parts.front().mesh;
        }
        return known->second;
    };
}

}  // namespace content
