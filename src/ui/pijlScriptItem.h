#pragma once

#include "core/game.h"

namespace game {

/// The arrow that points at the care package: first at its helicopter, then at what it dropped.
class pijlScriptItem : public Component {
public:
    Ref<SceneObject> helicopter;   ///< the helicopter under way, or none
    Ref<SceneObject> droppedItem;  ///< what it has dropped, or none
};

}  // namespace game
