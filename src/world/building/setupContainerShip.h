#pragma once

#include <vector>

#include "core/game.h"

namespace game {

/// Loads a ship, or a yard, with some of its containers; never with all.
class setupContainerShip : public Component {
public:
    std::vector<Ref<SceneObject>> containers;  ///< scene value: in the order of loading

    void onEnable() override {
        int loaded = engine().tileRandom.range(0, static_cast<int>(containers.size()));
        for (const auto& container : containers) container->setActive(loaded-- > 0);
    }
};

}  // namespace game
