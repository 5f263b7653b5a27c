#pragma once

#include "core/game.h"

namespace game {

/// Stands still whenever it is put on a beach anew.
class resetParasol : public Component {
public:
    void onEnable() override;
};

}  // namespace game
