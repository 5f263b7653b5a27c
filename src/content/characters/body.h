#pragma once

#include <string>

#include "content/characters/characterRow.h"
#include "content/characters/moveSets.h"

namespace platform {
class SceneObject;
}

namespace content {

/// How somebody looks and speaks: a row of the tables of officers and passers-by.
struct Look {
    Outfit outfit;
    Colours colours;
    Voice voice = man;
    float hatGlow = 0, skinGlow = 0;  ///< so that one sees them at night
};

/// Hangs somebody's body below `root`, feet on the ground: an object whose animator moves its parts. Whoever has the
/// same `key` looks the same, and shares the model.
platform::SceneObject& addBody(platform::SceneObject& root, const std::string& key, const Look& look,
                               const MoveSet& moves);
/// Lets the body leave footprints.
void addFootprints(platform::SceneObject& body);

/// The same for somebody who walks by himself, and whom vehicles and rays meet. What he does is a component that the
/// caller adds, such as `copCharacterInput`.
platform::SceneObject& addWalker(platform::SceneObject& root, const std::string& key, const Look& look,
                                 const MoveSet& moves, const std::string& tag, int layer);

}  // namespace content
