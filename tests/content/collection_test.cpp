#include "content/content.h"
#include "people/characterTable.h"
#include "vehicles/vehicleTable.h"

/// Progress is stored by numbers, so new ones belong at the end of their list. Else whoever has won something would own
/// its neighbour.
TEST(Collection, KeepsItsNumbers) {
    platform::Engine engine;
    content::addContent(engine);
    const struct {
        size_t number;
        const char *vehicle, *character;
    } last[] = {{29, "Weekender", "Bea Bargain"},
                {13, "Detention", "Clara Hunch"},
                {9, "Crawler", "Maestro Boom"},
                {7, "Short Fuse", "Count Overdraft"},
                {14, "Demolisher", "Conrad"}};
    for (size_t rarity = 0; rarity < std::size(last); ++rarity) {
        const auto& [number, vehicle, character] = last[rarity];
        EXPECT_EQ(engine.tables.get<game::VehicleTable>()[rarity].at(number).name, vehicle);
        EXPECT_EQ(engine.tables.get<game::CharacterTable>()[rarity].at(number).name, character);
    }
    EXPECT_EQ(engine.tables.get<game::Paints>().size(), 8u * 13);
}
