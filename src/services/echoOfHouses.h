#pragma once

#include "core/game.h"

namespace game {

/// Lets the player hear when he is between tall houses. Sits on the ears; the middles of such places have the tag
/// "reverb".
class echoOfHouses : public Component {
public:
    float radius = 100;      ///< units around such a middle where houses stand on all sides
    float strongest = 0.5f;  ///< 0..1, share of the sound that comes back there

    void onFrame() override;
};

}  // namespace game
