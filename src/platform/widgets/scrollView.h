#pragma once

#include "platform/widgets/sprite.h"
#include "platform/widgets/widget.h"

namespace platform {

/// A window onto a larger content, moved by finger, by wheel, and by the selection when it leaves the window.
class ScrollView : public Widget {
public:
    Ref<RectTransform> content;
    bool across = false, down = true;  ///< the directions in which it moves
    Ref<RectTransform> bar;            ///< shows the place and the share that is seen, along its parent; may be none
    SpritePtr selectedBar;             ///< what the bar looks like while the selected row is out of sight
    float wheelStep = 60;              ///< units to a notch

    /// How far the content is moved, in units from its top left. Moving the content itself does as well.
    vec2 offset() const;
    void setOffset(vec2 offset);                   ///< held so that no edge comes into sight
    vec2 range() const;                            ///< units by which the content is larger than the window
    void show(const RectTransform& widget);        ///< scrolls as little as needed to bring it into the window
    bool sees(const RectTransform& widget) const;  ///< its middle

    void drag(vec2 distance);                   ///< units that a finger moves
    void letGo(vec2 speed) { speed_ = speed; }  ///< units a second; the content runs on and slows down
    void stop() { speed_ = vec2(0); }

    bool catchesPointer() const override { return true; }
    void arrange() override;
    void begin(Painter& painter) override;
    void end(Painter& painter) override;
    void onFrame() override;
    void onDisable() override { stop(); }

private:
    vec2 speed_{0};
};

}  // namespace platform
