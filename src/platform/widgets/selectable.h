#pragma once

#include "platform/widgets/signal.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/widget.h"

namespace platform {

class Graphic;
class Selectable;

enum class Direction { up, down, left, right };

/// Where the selection goes from a widget. Each link can be changed by itself at any time.
struct Navigation {
    Ref<Selectable> up, down, left, right;
    bool automatic = true;  ///< where there is no link (or its widget is hidden), go to the nearest in that direction

    Ref<Selectable>& operator[](Direction direction);
};

/// A widget that can be pointed at, selected by keys and used.
class Selectable : public Widget {
public:
    enum class State { normal, highlighted, pressed, selected, disabled };

    /// The sprites that the face shows instead of its own; none: its own, tinted.
    struct Looks {
        SpritePtr highlighted, pressed, selected, disabled;
    };

    bool interactable = true;
    Navigation navigation;
    Looks looks;
    Ref<Graphic> face;  ///< what shows the state; none: the graphic on the object itself

    Signal press;    ///< a finger comes down on it
    Signal release;  ///< the finger lets go
    Signal refused;  ///< a press while it cannot be used

    /// Usable now: active, and neither it nor a group above it is locked.
    bool isUsable() const;
    State state() const;

    virtual void onPress(vec2) {}  ///< place of the finger, in pixels, here and below
    virtual void onDrag(vec2) {}
    virtual void onRelease(vec2) {}
    virtual void onUse() {}                           ///< a finger came down and up on it, or it was submitted by keys
    virtual bool onMove(Direction) { return false; }  ///< takes a key for itself, as a slider does

    bool catchesPointer() const override { return true; }
    void onDisable() override;
};

}  // namespace platform
