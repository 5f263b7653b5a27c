#pragma once

#include <vector>

#include "core/game.h"

namespace game {

/// Strips of an island's ground that reach over the edge of the land between two islands, each as far as it likes.
class borderEdgeScript : public Component {
public:
    std::vector<Ref<SceneObject>> objectsToSet;  ///< strips, 2 units long at scale 1

    void onEnable() override;
};

}  // namespace game
