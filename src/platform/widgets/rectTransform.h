#pragma once

#include "platform/widgets/widget.h"

namespace platform {

/// The place of a widget: a rectangle tied to its parent's rectangle.
///
/// The anchors are fractions of the parent's rectangle: both at one point, and the widget keeps its size and its
/// distance to that point; apart, and it stretches with the parent. All else is in units of the canvas, y up. The
/// object's local position is the pivot seen from the parent's pivot; writing that moves the widget just as well.
class RectTransform : public Widget {
public:
    vec2 anchorMin() const { return anchorMin_; }
    vec2 anchorMax() const { return anchorMax_; }
    void setAnchors(vec2 min, vec2 max);
    void setAnchors(vec2 point) { setAnchors(point, point); }

    /// The point within the widget (as fractions) that is placed, and about which it turns and grows.
    vec2 pivot() const { return pivot_; }
    void setPivot(vec2 pivot);

    /// The pivot, seen from the anchors.
    vec2 anchoredPosition() const;
    void setAnchoredPosition(vec2 position);

    vec2 size() const;
    void setSize(vec2 size);
    /// The size beyond the distance of the anchors.
    void setSizeDelta(vec2 delta) { sizeDelta_ = delta; }

    /// The corners, seen from the lower and the upper anchor.
    vec2 offsetMin() const { return anchoredPosition() - sizeDelta_ * pivot_; }
    vec2 offsetMax() const { return anchoredPosition() + sizeDelta_ * (vec2(1) - pivot_); }
    void setOffsets(vec2 min, vec2 max);

    /// The rectangle seen from the pivot.
    Rect local() const;
    /// Its corners in another widget, seen from that one's pivot.
    Rect within(const SceneObject& other) const;

    bool onTop = false;  ///< drawn above all else on its canvas, as an opened list is

    /// Follows the parent's rectangle. Everything here does so by itself; the object's own pose does once a frame.
    void follow() const;

private:
    RectTransform* parentRect() const;

    vec2 anchorMin_{0.5f}, anchorMax_{0.5f}, pivot_{0.5f}, sizeDelta_{100};
    // What follow() saw last: the anchors' point from the parent's pivot, the local position, the parent.
    mutable vec2 origin_{0}, position_{0};
    mutable SceneObject* parent_ = nullptr;
    mutable RectTransform* parentRect_ = nullptr;
};

}  // namespace platform
