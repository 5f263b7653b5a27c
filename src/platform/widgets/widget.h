#pragma once

#include "platform/scene/component.h"
#include "platform/widgets/rect.h"

namespace platform {

class Painter;
class RectTransform;

/// What all components of the interface have in common. They are drawn parents first, later children on top.
class Widget : public Component {
public:
    /// The object's rectangle; every widget has one.
    RectTransform& rect() const;

    /// Brings its children and looks in order: before fingers act, and before drawing. Children come first.
    virtual void arrange() {}

    virtual void begin(Painter&) {}                        ///< changes how the object and all below it are drawn
    virtual void paint(Painter&) {}                        ///< draws itself, below its children
    virtual void end(Painter&) {}                          ///< ends what begin() began
    virtual bool catchesPointer() const { return false; }  ///< a finger on its rectangle touches the interface

private:
    mutable RectTransform* rect_ = nullptr;
};

/// Keeps fingers from touching the object that it sits on.
class PointerFilter : public Component {
public:
    virtual bool accepts(vec2 screenPoint) const = 0;  ///< pixels, origin bottom left
};

}  // namespace platform
