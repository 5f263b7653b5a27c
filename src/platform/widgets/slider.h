#pragma once

#include "platform/widgets/selectable.h"

namespace platform {

class RectTransform;

/// A value between two limits, shown as a filled bar; the player can change it, unless it is only a gauge.
class Slider : public Selectable {
public:
    float min = 0, max = 1;
    bool wholeNumbers = false;
    bool isGauge = false;       ///< only shows
    float step = 0.1f;          ///< of the range, for keys; whole numbers go by 1 at least. 0: others move it
    Ref<RectTransform> filled;  ///< stretched from the left edge of its parent to the value
    Ref<RectTransform> knob;    ///< stands at the value
    Signal changed;             ///< gets the new value

    float value() const { return value_; }
    void setValue(float value);  ///< held within the limits; tells `changed` when it differs
    float fraction() const { return max > min ? (value_ - min) / (max - min) : 0; }

    void onPress(vec2 point) override { onDrag(point); }
    void onDrag(vec2 point) override;
    bool onMove(Direction direction) override;
    bool takesDrags() const override { return !isGauge; }
    bool catchesPointer() const override { return !isGauge; }
    void arrange() override;  ///< the bar follows, also when the limits were changed

private:
    float value_ = 0;
};

}  // namespace platform
