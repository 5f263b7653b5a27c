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

    Selectable* to(Direction direction) const;
};

/// A widget that can be pointed at, selected by keys and used.
class Selectable : public Widget {
public:
    enum class State { normal, highlighted, pressed, selected, disabled, selectedDisabled };

    /// The sprites that the face shows instead of its own; none: its own, tinted.
    struct Looks {
        SpritePtr highlighted, pressed, selected, disabled, selectedDisabled;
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

    virtual void onPress(vec2) {}                      ///< place of the finger, in pixels
    virtual void onDrag(vec2) {}                       ///< the finger moves, still down
    virtual void onUse() {}                            ///< a finger came down and up on it, or it was submitted by keys
    virtual bool onMove(Direction) { return false; }   ///< true when it takes the key for itself, as a slider does
    virtual bool takesDrags() const { return false; }  ///< a moving finger belongs to it and not to a list around it

    bool catchesPointer() const override { return true; }
    void arrange() override;
    void begin(Painter& painter) override;
    void end(Painter& painter) override;

private:
    float lift_ = 0, wantedLift_ = 0;  // units by which it stands out, or is pushed in
};

}  // namespace platform
