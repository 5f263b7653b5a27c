#pragma once

#include "platform/widgets/selectable.h"

namespace platform {

/// A window onto a larger content, moved by finger, wheel, bar or by the selection walking out of sight.
class ScrollView : public Widget {
public:
    Ref<RectTransform> content;
    bool across = false, down = true;  ///< the directions in which it moves
    Ref<RectTransform> bar;  ///< handle that shows (and takes) the place, in its parent's rectangle; may be none
    float wheelStep = 60;    ///< units to a notch

    /// How far the content is scrolled, 0..1 in each direction, from the top left.
    vec2 position() const;
    void setPosition(vec2 position);
    void show(RectTransform& widget);  ///< scrolls as little as needed to bring it into the window
    void stop() { speed_ = vec2(0); }

    void paint(Painter&) override;
    void paintAfter(Painter&) override;
    bool catchesPointer() const override { return true; }
    void onLateFrame() override;

    void drag(vec2 distance);  ///< units, by a finger
    void letGo(vec2 speed);    ///< units a second; the content runs on

private:
    vec2 range() const;  // units that the content is larger than the window
    vec2 speed_{0};
};

}  // namespace platform
