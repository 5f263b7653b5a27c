#pragma once

#include <vector>

#include "core/game.h"

namespace game {

/// Heaps up the top of a rock anew whenever its piece is laid: two flat slabs, then smaller blocks.
class rockRandomizer : public Component {
public:
    std::vector<Ref<SceneObject>> rocks;  ///< blocks of 1 by 1 by 1
    bool is4Sided = false;                ///< rock goes on beyond all edges of the piece

    void onEnable() override;
};

}  // namespace game
