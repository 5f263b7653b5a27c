#pragma once

#include <string>
#include <vector>

#include "content/characters/body.h"

/// How those look who are not in the collection.
namespace content {

/// The officers of one of the police's forces, whom one knows by their hats.
struct Force {
    std::string type;  ///< "police"
    std::vector<Look> looks;
};
const std::vector<Force>& forces();

/// A pedestrian: the theme gives hat and colours, the region (0 city, 1 town, 2 country) what else he wears.
Look pedestrian(int theme, int region, int number);
inline constexpr int pedestrians = 20;  ///< in each region of a theme

Look zombie();
Look cowboy();  ///< whom Tumble Tex meets

}  // namespace content
