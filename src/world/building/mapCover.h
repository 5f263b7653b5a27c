#pragma once

#include <array>
#include <functional>
#include <memory>
#include <vector>

#include "core/game.h"
#include "platform/render/meshRenderer.h"
#include "world/generation/worldMap.h"

namespace game {

/// Ground that follows from the map around it, so that rocks, sand and mud go on from cell to cell instead of beginning
/// anew. It lies along the map, however its piece is turned. Switched on whenever its piece is laid.
class mapCover : public Component {
public:
    using Look = std::function<std::shared_ptr<const platform::Mesh>(const WorldMap& map, int i, int j)>;
    Look look;                                                               ///< scene value
    std::array<std::shared_ptr<platform::Material>, levelThemes> materials;  ///< scene value
    std::vector<Ref<platform::MeshRenderer>> painted;                        ///< what else takes the island's colours

    void onEnable() override { run(lay()); }

private:
    Routine lay();
};

}  // namespace game
