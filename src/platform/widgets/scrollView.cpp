/*
 * Shows part of a larger content by shifting the content's anchored position, so the offset is
 * never stored but measured from where the content lies. Drags, the run-on after a flick and the
 * bringing of a widget into sight all end in setOffset, which clamps the move to the range.
 * Arranging applies that clamp again and then places the bar from the result. Painting is clipped
 * to the window between begin and end.
 */
#include "platform/widgets/scrollView.h"

#include <cmath>

#include "platform/engine.h"
#include "platform/widgets/graphic.h"
#include "platform/widgets/painter.h"
#include "platform/widgets/rectTransform.h"

namespace platform {

vec2 ScrollView::offset() const {
    if (!content) return vec2(0);
    Rect window = rect().local(), inner = content->within(object());
    // Widget y runs upwards but the offset's y downwards, so y compares the top edges: a content
    // top 30 units above the window's gives 30.
    return {window.min.x - inner.min.x, inner.max.y - window.max.y};
}

vec2 ScrollView::range() const {
    return content ? glm::max(content->size() - rect().size(), vec2(0)) : vec2(0);
}

void ScrollView::setOffset(vec2 offset) {
    if (!content) return;
    vec2 change = glm::clamp(offset, vec2(0), range()) - this->offset();
    if (!across) change.x = 0;
    if (!down) change.y = 0;
    content->setAnchoredPosition(content->anchoredPosition() + vec2(-change.x, change.y));
}

void ScrollView::show(const RectTransform& widget) {
    constexpr float margin = 8;  // units
    Rect window = rect().local(), seen = widget.within(object());
    vec2 change(0);
    if (seen.max.y > window.max.y) change.y = window.max.y - seen.max.y - margin;
    // When a widget sticks out at both ends, this later test wins and its bottom is shown.
    if (seen.min.y < window.min.y) change.y = window.min.y - seen.min.y + margin;
    if (seen.min.x < window.min.x) change.x = seen.min.x - window.min.x - margin;
    if (seen.max.x > window.max.x) change.x = seen.max.x - window.max.x + margin;
    // A run-on that is still going would carry the widget away again.
    stop();
    setOffset(offset() + change);
}

bool ScrollView::sees(const RectTransform& widget) const {
    return rect().local().contains(widget.within(object()).centre());
}

void ScrollView::drag(vec2 distance) {
    setOffset(offset() + vec2(-distance.x, distance.y));
}

void ScrollView::onFrame() {
    if (speed_ == vec2(0)) return;
    float time = engine().clock.realFrameTime();  // lists move while the game stands still
    drag(speed_ * time);
    // Decay by elapsed time hardly depends on the frame rate; a speed of 400 runs on for about 100
    // units.
    speed_ *= std::exp(-4 * time);
    if (glm::length(speed_) < 5) stop();
}

void ScrollView::arrange() {
    if (!content) return;
    setOffset(offset());  // a screen that was turned has given the window another size
    if (!bar) return;
    if (SceneObject* track = bar->object().parent()) track->setActive(range() != vec2(0));
    // A window of 200 over a content of 800 gives a share of 0.25. At offset 300 of 600 the place
    // is 0.5 * 0.75 = 0.375, so the bar spans 0.375 to 0.625 of its track.
    vec2 seen = glm::clamp(rect().size() / glm::max(content->size(), vec2(1)), vec2(0.05f), vec2(1));
    vec2 place = glm::clamp(offset() / glm::max(range(), vec2(1)), vec2(0), vec2(1)) * (vec2(1) - seen);
    bar->setAnchors({across ? place.x : 0, down ? 1 - place.y - seen.y : 0},
                    {across ? place.x + seen.x : 1, down ? 1 - place.y : 1});
    bar->setOffsets(vec2(0), vec2(0));
    const SceneObject* selected = engine().interface.selection.get();
    const bool hasLostIt =
        selected && selected->getInParents<ScrollView>() == this && !sees(*selected->get<RectTransform>());
    bar->get<Graphic>()->stateSprite = hasLostIt ? selectedBar : nullptr;
}

void ScrollView::begin(Painter& painter) {
    painter.clip(rect().local());
}
void ScrollView::end(Painter& painter) {
    painter.endClip();
}

}  // namespace platform
