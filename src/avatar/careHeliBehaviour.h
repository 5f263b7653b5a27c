#pragma once

#include "core/game.h"

namespace game {

/// The helicopter that brings a care package: it starts when its object is switched on.
class careHeliBehaviour : public Component {
public:
    void setRotSpeedFull();
};

}  // namespace game
