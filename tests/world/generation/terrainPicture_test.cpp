/*
 * Paints a strip of map with one kind of place per column and compares the colours in the pictures
 * made from it. The two large maps must keep the places apart pair by pair, while the mini-map is
 * held to a stronger contrast between ways and land.
 */
#include "world/generation/terrainPicture.h"

#include <gtest/gtest.h>

using namespace game;

/// Whoever looks for his way has to tell them apart, on both maps.
TEST(TerrainPicture, ShowsWhatLiesWhere) {
    enum Place { sea, meadow, river, street, lane, town, city, beach, harbour, places };
    WorldMap map;
    map.allocate(places, 3);
    // Column 0 is skipped and so remains sea, as allocate leaves it.
    for (int i = meadow; i < places; ++i) {
        map.continentNumber.set(i, 1, 0);
        map.landMatrix.set(i, 1, i != river);
        map.waterMatrix.set(i, 1, false);
    }
    map.riverMatrix.set(river, 1, true);
    map.wegMatrix.set(street, 1, true);
    map.villageRoad.set(lane, 1, true);
    map.townZoneMatrix.set(town, 1, true);
    map.cityZoneMatrix.set(city, 1, true);
    map.gebied.set(beach, 1, Area::beach);
    map.gebied.set(harbour, 1, Area::yachtHarbour);
    constexpr int edge = 2;
    const platform::Image simple = paintMap(map, {}, edge), detailed = paintDetailedMap(map, {}, edge);
    const auto isSame = [](platform::Colour a, platform::Colour b) {
        return a.red == b.red && a.green == b.green && a.blue == b.blue;
    };
    const auto isPaved = [](int place) { return place == street || place == lane || place == harbour; };
    for (int a = 0; a < places; ++a)
        for (int b = 0; b < a; ++b) {
            // River may look like sea, and the paved places may look like each other. Since b < a,
            // one order of the pair is enough.
            if ((a == river && b == sea) || (isPaved(a) && isPaved(b))) continue;
            SCOPED_TRACE(testing::Message() << a << " and " << b);
            for (const platform::Image* picture : {&simple, &detailed})
                EXPECT_FALSE(isSame(picture->at(a + edge, 1 + edge), picture->at(b + edge, 1 + edge)));
        }

    // A driver has only a glance for the mini-map.
    const platform::Image around = paintStreets(map, {}, {town, 1}, places);
    const auto brightness = [&](int place) {
        // The picture is centred on town, so street, two columns to its left, is at x = 3 - 5 + 9
        // = 7.
        const platform::Colour colour = around.at(place - town + places, places);
        return colour.red + colour.green + colour.blue;
    };
    for (const int land : {meadow, town, city, beach, river})
        for (const int way : {street, lane}) EXPECT_LT(2 * brightness(way), brightness(land)) << land;
    // The corner lies nine cells from the centre both ways, at column -4.
    EXPECT_TRUE(isSame(around.at(0, 0), mapWater)) << "beyond the map is the sea";
}
