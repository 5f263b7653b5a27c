#pragma once

#include <array>

#include "core/game.h"

namespace game {

/// The plain ground between the pieces of a special area. It looks like the area that it is laid in, and what stands on
/// it keeps clear of the pieces that are larger than their cell.
class areaGround : public Component {
public:
    enum Look { apron, wasteland, fairground, marble, lookCount };
    struct Part {
        Ref<SceneObject> ground, things;  ///< things may be none
    };
    std::array<Part, lookCount> parts;  ///< scene value

    void onEnable() override { run(choose()); }

private:
    Routine choose();
};

}  // namespace game
