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

/// A pedestrian: the theme gives hat and colours, the crowd (`game::Crowd`) what else he wears and carries.
Look pedestrian(int theme, int crowd, int number);
inline constexpr int pedestrians = 20;  ///< of each crowd of a theme: its regions, beaches, markets and fairs

Look zombie();
Look cowboy();  ///< whom Tumble Tex meets

}  // namespace content
