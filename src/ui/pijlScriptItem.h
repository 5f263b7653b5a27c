#pragma once

#include "ui/pointingArrow.h"

namespace game {

/// The arrow that points at the care package: first at its helicopter, then at what it dropped.
class pijlScriptItem : public pointingArrow {
public:
    Ref<SceneObject> helicopter;    ///< the helicopter under way, or none
    Ref<SceneObject> droppedItem;   ///< what it has dropped, or none
    Ref<SceneObject> targetCircle;  ///< scene value: marks it

    void onLateFrame() override;
};

}  // namespace game
