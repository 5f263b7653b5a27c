#pragma once

#include "core/game.h"
#include "world/generation/worldMap.h"

namespace game {

/// The ground of the mini-map: a square plane that lies where the player is, with a picture of the streets there.
class miniMapGround : public Component {
public:
    static constexpr int reach = 32;  ///< cells from its middle to its edges; the mini-map shows 19

    void onLateFrame() override;

private:
    Cell middle_{-reach, -reach};
};

}  // namespace game
