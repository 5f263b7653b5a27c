/*
 * Checks the ending that placeName puts after a number: the last digit decides, as in 21st, except
 * that 11 and 13 take th, and another chosen language gives the bare number.
 */
#include "services/placeName.h"

#include "gameFixture.h"

namespace {

TEST_F(GameTest, NamesPlacesAsOneSaysThem) {
    for (const auto& [place, name] : {std::pair(1, "1st"),
                                      {2, "2nd"},
                                      {3, "3rd"},
                                      {4, "4th"},
                                      {11, "11th"},
                                      {13, "13th"},
                                      {21, "21st"},
                                      {100, "100th"}})
        EXPECT_EQ(game::placeName(engine, place), name);
    engine.texts.select(2);
    EXPECT_EQ(game::placeName(engine, 3), "3") << "German has no such endings";
}

}  // namespace
