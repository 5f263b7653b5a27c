#pragma once

#include "core/game.h"

namespace game {

/// A box that flies out of a prize machine.
class prizeBox : public Component {
public:
    vec3 begin{0};  ///< scene value: in the machine

    void comeOut(const vec3& place);  ///< small at first
    void flyTo(const vec3& place);

    void onFrame() override;

private:
    vec3 target_{0};
};

}  // namespace game
