/*
 * Lays out and draws a tree of widgets, and converts between its units and pixels. Both walks
 * start at the canvas's own object and skip inactive branches. Layout goes down through the rects
 * and arranges widgets on the way back up; drawing calls begin, paint, the children and end, and
 * puts off rects marked as on top. Enabling adds the canvas to the interface's list, and disabling
 * takes it out.
 */
#include "platform/widgets/canvas.h"

#include <algorithm>

#include "platform/engine.h"
#include "platform/render/canvasRenderer.h"
#include "platform/widgets/painter.h"
#include "platform/widgets/rectTransform.h"

namespace platform {

namespace {

constexpr int overlayOrder = 10000;  // in front of any camera

template <class Call>
void eachWidget(SceneObject& object, Call&& call) {
    for (const auto& component : object.components())
        if (component->isOn())
            if (auto* widget = castTo<Widget>(component.get())) call(*widget);
}

// Rects follow on the way down, and widgets are arranged after their children, so a container can
// measure children that are already laid out.
void layOut(SceneObject& object) {
    if (!object.isActive()) return;
    if (auto* rect = object.get<RectTransform>()) rect->follow();
    for (size_t i = 0; i < object.children().size(); ++i) layOut(*object.children()[i]);
    eachWidget(object, [](Widget& widget) { widget.arrange(); });
}

/// Draws an object and all below it, but puts off what lies on top of all else.
void paintTree(SceneObject& object, Painter& painter, std::vector<SceneObject*>& onTop) {
    if (!object.isActive()) return;
    auto stage = [&](auto operation) {
        painter.moveTo(object);
        eachWidget(object, [&](Widget& widget) { (widget.*operation)(painter); });
    };
    stage(&Widget::begin);
    stage(&Widget::paint);
    for (SceneObject* child : object.children()) {
        auto* rect = child->get<RectTransform>();
        if (rect && rect->onTop)
            onTop.push_back(child);
        else
            paintTree(*child, painter, onTop);
    }
    stage(&Widget::end);
}

void paintAll(SceneObject& object, Painter& painter) {
    std::vector<SceneObject*> trees{&object};
    // paintTree() appends to the list being walked, so this goes by index: a push_back may
    // invalidate iterators.
    for (size_t i = 0; i < trees.size(); ++i) paintTree(*trees[i], painter, trees);
}

}  // namespace

Canvas::Canvas() = default;
Canvas::~Canvas() = default;

float Canvas::scale() const {
    if (place == Place::world) return 1;
    vec2 pixels = engine().interface.screenSize() * viewport.size();
    float across = reference.x > 0 ? pixels.x / reference.x : 1e9f;
    float down = reference.y > 0 ? pixels.y / reference.y : 1e9f;
    // The smaller ratio wins, so the whole reference fits: 1600 x 1200 pixels against 800 x 450
    // units give 2 and 2.67, so the scale is 2 and the size 800 x 600.
    float scale = std::min(across, down);
    return scale > 0 && scale < 1e9f ? scale : 1;
}

vec2 Canvas::size() const {
    if (place == Place::world) return rect().size();
    return engine().interface.screenSize() * viewport.size() / scale();
}

vec2 Canvas::toScreen(vec3 point) const {
    return engine().interface.screenSize() * viewport.centre() + vec2(object().toLocal(point)) * scale();
}

vec3 Canvas::fromScreen(vec2 screenPoint) const {
    return object().toWorld(vec3((screenPoint - engine().interface.screenSize() * viewport.centre()) / scale(), 0));
}

void Canvas::arrange() {
    if (place == Place::world) return;
    // toScreen() and fromScreen() put the object's origin at the viewport's centre, so the pivot
    // has to be in the middle.
    rect().setPivot(vec2(0.5f));
    rect().setSizeDelta(size());
}

void Canvas::layOut() {
    arrange();
    platform::layOut(object());
}

void Canvas::draw() {
    if (!renderer_) renderer_ = std::make_unique<CanvasRenderer>(engine().stage);
    renderer_->visible = true;
    renderer_->order = place == Place::overlay ? overlayOrder + order : order;
    renderer_->layer = object().layer();
    renderer_->clear();
    mat4 toCanvas = glm::inverse(object().matrix());
    if (place == Place::world) {
        renderer_->worldPose = object().matrix();
        Painter painter(*renderer_, toCanvas, 0);
        return paintAll(object(), painter);
    }
    renderer_->worldPose.reset();
    vec2 middle = engine().interface.screenSize() * viewport.centre();
    mat4 toScreen(scale());
    // Replaces the whole column, which also sets its last element back from the scale to 1.
    toScreen[3] = vec4(middle, 0, 1);
    Painter painter(*renderer_, toScreen * toCanvas, scale());
    paintAll(object(), painter);
}

void Canvas::onEnable() {
    engine().interface.add(*this);
}

void Canvas::onDisable() {
    engine().interface.remove(*this);
    if (renderer_) renderer_->visible = false;
}

}  // namespace platform
