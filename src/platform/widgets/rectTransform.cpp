/*
 * Keeps a widget's local position in step with its parent's rectangle. follow() compares the
 * anchors' point with the one it saw last and shifts the object by the difference; the setters and
 * anchoredPosition() call it first, so they work on current values.
 */
#include "platform/widgets/rectTransform.h"

namespace platform {

RectTransform& Widget::rect() const {
    if (!rect_) rect_ = get<RectTransform>();
    if (!rect_) rect_ = &object().add<RectTransform>();
    return *rect_;
}

// The remembered rectangle counts only while the parent is the one follow() saw last.
RectTransform* RectTransform::parentRect() const {
    SceneObject* parent = object().parent();
    if (!parent) return nullptr;
    if (parent != parent_ || !parentRect_) return parent->get<RectTransform>();
    return parentRect_;
}

void RectTransform::follow() const {
    SceneObject& object = this->object();
    RectTransform* around = parentRect();
    // Between separate anchors the pivot picks the point. At anchor 1 in a parent with a centred
    // pivot, widening it from 200 to 300 moves the origin from 100 to 150, and the widget by 50.
    vec2 anchor = anchorMin_ + (anchorMax_ - anchorMin_) * pivot_;
    vec2 origin = around ? around->size() * (anchor - around->pivot_) : vec2(0);
    vec2 position(object.localPosition());
    // Hung under another parent in its old place of the world, it stays there; otherwise it keeps to its anchors.
    bool placed = object.parent() != parent_ && position != position_;
    if (!placed && origin != origin_) {
        position += origin - origin_;
        object.setLocalPosition(vec3(position, object.localPosition().z));
    }
    origin_ = origin;
    position_ = position;
    parent_ = object.parent();
    parentRect_ = around;
}

void RectTransform::setAnchors(vec2 min, vec2 max) {
    // Settles older changes under the old anchors; the second call then shifts the object, so the
    // anchored position stays the same.
    follow();
    anchorMin_ = min;
    anchorMax_ = max;
    follow();
}

void RectTransform::setPivot(vec2 pivot) {
    follow();
    pivot_ = pivot;
    follow();
}

vec2 RectTransform::anchoredPosition() const {
    follow();
    return vec2(object().localPosition()) - origin_;
}

void RectTransform::setAnchoredPosition(vec2 position) {
    follow();
    position_ = origin_ + position;
    object().setLocalPosition(vec3(position_, object().localPosition().z));
}

vec2 RectTransform::size() const {
    if (anchorMin_ == anchorMax_) return sizeDelta_;
    RectTransform* around = parentRect();
    return sizeDelta_ + (around ? around->size() * (anchorMax_ - anchorMin_) : vec2(0));
}

void RectTransform::setSize(vec2 size) {
    // Adding the difference works for stretched widgets too, as the parent's share stays the same.
    sizeDelta_ += size - this->size();
}

void RectTransform::setOffsets(vec2 min, vec2 max) {
    sizeDelta_ = max - min;
    setAnchoredPosition(min + sizeDelta_ * pivot_);
}

Rect RectTransform::local() const {
    vec2 size = this->size();
    return {-size * pivot_, size * (vec2(1) - pivot_)};
}

Rect RectTransform::within(const SceneObject& other) const {
    Rect own = local();
    vec2 a(other.toLocal(object().toWorld(vec3(own.min, 0)))), b(other.toLocal(object().toWorld(vec3(own.max, 0))));
    return {glm::min(a, b), glm::max(a, b)};
}

}  // namespace platform
