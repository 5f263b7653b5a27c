#pragma once

#include <vector>

#include "core/game.h"

namespace game {

/// A few flat stones in the sand of most beaches, never twice the same.
class rockRandomizerBeach : public Component {
public:
    std::vector<Ref<SceneObject>> rocks;  ///< blocks of 1 by 1 by 1

    void onEnable() override;
};

}  // namespace game
