/*
 * Writes a place as a number, with an ending only in English: 22 gives 22nd.
 */
#include "services/placeName.h"

namespace game {

std::string placeName(const Engine& engine, int place) {
    const std::string number = std::to_string(place);
    if (engine.texts.selected().code != "en") return number;
    constexpr const char* endings[] = {"th", "st", "nd", "rd"};
    // True for 10 to 19 in each hundred, so 11 and 112 get th.
    const bool isTeen = place / 10 % 10 == 1;
    const int last = place % 10;
    return number + endings[last < 4 && !isTeen ? last : 0];
}

}  // namespace game
