/*
 * Checks the table of police units against itself and against the table of officers: when a unit
 * becomes outdated, whether there are enough of it for every star level, and whether its force has
 * officers.
 */
#include "police/policeUnits.h"

#include "content/police/policeTables.h"
#include "gameFixture.h"

using game::PoliceUnit;

TEST(PoliceUnits, SendAwayWhatTheLevelNoLongerAsksFor) {
    const game::PoliceUnits& units = content::policeUnits();
    struct Case {
        const char* type;
        int outdatedFrom;  // 11: never
    };
    for (auto [type, outdatedFrom] : {Case{"policeCar", 3},
                                      {"policeHeli", 3},
                                      {"swatSUV", 5},
                                      {"swatBus", 6},
                                      {"tliCar", 7},
                                      {"tliBus", 8},
                                      {"armyJeepOpen", 10},
                                      {"armyBomber", 10},
                                      {"armyJeep", 11},
                                      {"tank", 11},
                                      {"policeBoat", 11},
                                      {"roadBlockSwat", 11}}) {
        const PoliceUnit* unit = units.find(type);
        ASSERT_TRUE(unit) << type;
        for (int stars = 1; stars <= game::mostStars; ++stars) {
            // With 5, swatSUV must be current up to four stars and outdated from five on. The 11
            // means never only while mostStars stays below it.
            EXPECT_EQ(unit->isOutdated(stars), stars >= outdatedFrom) << type << " at " << stars;
            // wanted is indexed by the star count itself, not by stars - 1.
            EXPECT_GE(unit->amount(), unit->wanted.at(stars)) << type;
        }
    }
}

TEST(PoliceUnits, BelongToAForceThatHasOfficers) {
    for (const PoliceUnit& unit : content::policeUnits()) {
        // copType is the key that joins both tables.
        const game::Officer* officer = content::officers().find(unit.copType);
        ASSERT_TRUE(officer) << unit.type;
        EXPECT_GT(officer->amount, 0) << unit.type;
    }
}
