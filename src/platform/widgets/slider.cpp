/*
 * Keys and drags both end in setValue, which rounds, clamps and reports a change. Arranging turns
 * the value into a share of the range and sets the anchors of bar and knob from it.
 */
#include "platform/widgets/slider.h"

#include <algorithm>
#include <cmath>

#include "platform/engine.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/rectTransform.h"

namespace platform {

void Slider::setValue(float value) {
    if (wholeNumbers) value = std::round(value);
    // std::clamp must not get an upper limit below the lower one, hence the inner maximum.
    value = std::clamp(value, min, std::max(min, max));
    // This also ends the circle when a listener sets the same value again.
    if (value == value_) return;
    value_ = value;
    changed.send(*this, value);
}

void Slider::onDrag(vec2 point) {
    auto* canvas = object().getInParents<Canvas>();
    const SceneObject* bar = filled ? filled->object().parent() : nullptr;
    if (isGauge || !canvas || !bar) return;
    const Rect place = bar->get<RectTransform>()->local();
    const float x = bar->toLocal(canvas->fromScreen(point)).x;
    // On a bar from -100 to 100, x = 50 is a share of 0.75; with limits 0 and 10 that sets 7.5, or
    // 8 in whole numbers.
    if (place.size().x > 0) setValue(min + (max - min) * std::clamp((x - place.min.x) / place.size().x, 0.0f, 1.0f));
}

bool Slider::onMove(Direction direction) {
    if (isGauge || direction == Direction::up || direction == Direction::down) return false;
    // The key counts as taken although nothing moves here.
    if (step <= 0) return true;
    float change = (max - min) * step;
    if (wholeNumbers) change = std::max(change, 1.0f);
    setValue(value_ + (direction == Direction::right ? change : -change));
    return true;
}

void Slider::arrange() {
    Selectable::arrange();
    // Limits can change without the value being clamped anew: a value of 8 under a maximum lowered
    // to 5 would give 1.6.
    float share = std::clamp(fraction(), 0.0f, 1.0f);
    if (filled) {
        filled->setAnchors({0, 0}, {share, 1});
        filled->object().setActive(share > 0);
    }
    if (knob) knob->setAnchors({share, 0.5f});
}

}  // namespace platform
