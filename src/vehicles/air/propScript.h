#pragma once

#include "core/game.h"

namespace game {

/// A rotor or propeller: turns about one of its axes.
class propScript : public Component {
public:
    vec3 axis{0, 1, 0};  ///< scene value: of its own frame
    float snelheid = 0;  ///< speed: 50 carries a helicopter, 80 a plane

    void onFrame() override;
};

}  // namespace game
