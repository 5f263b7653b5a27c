#pragma once

#include "platform/widgets/selectable.h"

namespace platform {

/// On or off.
class Toggle : public Selectable {
public:
    Signal changed;         ///< gets the new state
    Ref<SceneObject> mark;  ///< shown while it is on

    bool isSet() const { return set_; }
    void set(bool on);  ///< tells `changed` when it differs

    void onUse() override { set(!set_); }

private:
    bool set_ = false;
};

}  // namespace platform
