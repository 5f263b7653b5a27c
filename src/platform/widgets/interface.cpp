/*
 * Turns touches, mouse, keys and gamepads into calls on widgets. Hit testing is the base:
 * elementsAt() collects what lies under a point in drawing order and reverses it, and touches, the
 * wheel, reachability and the search for an open list all look at its first element. update() lays
 * out the canvases, then handles the pointer, fingers, keys and stick in that order. Selection
 * does for keys what the finger methods do for touches, and each of the two remembers its last
 * press to tell a hasty second one. Signals may destroy their sender, so a Ref is tested again
 * after sending.
 */
#include "platform/widgets/interface.h"

#include <algorithm>
#include <cmath>

#include "platform/engine.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/scrollView.h"
#include "platform/widgets/typeface.h"

namespace platform {

namespace {

constexpr float dragBegins = 12;     // pixels that a finger may tremble
constexpr float sameSpot = 30;       // pixels between two taps that belong together
constexpr double twice = 0.35;       // s between two presses that do
constexpr double firstRepeat = 0.4;  // s that a direction is held before the selection moves on
constexpr double nextRepeat = 0.12;  // s between two more
constexpr double flash = 0.12;       // s that a widget looks pressed after keys used it

/// Calls `found` for every object under the point that takes fingers, in the order of drawing.
template <class Found>
void collect(SceneObject& object, vec3 point, vec2 pixels, std::vector<SceneObject*>& onTop, Found&& found) {
    if (!object.isActive()) return;
    auto* rect = object.get<RectTransform>();
    bool inside = rect && rect->local().contains(vec2(object.toLocal(point)));
    bool catches = false;
    for (const auto& component : object.components()) {
        if (!component->isOn()) continue;
        if (auto* widget = dynamic_cast<Widget*>(component.get())) {
            if (inside && widget->catchesPointer()) catches = true;
            auto* group = dynamic_cast<CanvasGroup*>(widget);
            // Returns before the children are visited, so the point passes through the whole
            // branch.
            if (group && !group->blocksTouches) return;
            if (!inside && dynamic_cast<ScrollView*>(widget)) return;  // what lies outside its window is not seen
        } else if (auto* filter = dynamic_cast<PointerFilter*>(component.get())) {
            // Clearing `inside` as well keeps widgets that come after the filter in the component
            // list from catching the point.
            if (!filter->accepts(pixels)) inside = catches = false;
        }
    }
    if (inside && catches) found(object);
    for (SceneObject* child : object.children()) {
        auto* childRect = child->get<RectTransform>();
        if (childRect && childRect->onTop)
            onTop.push_back(child);
        else
            collect(*child, point, pixels, onTop, found);
    }
}

vec2 directionOf(Direction direction) {
    // Indexed by the enum's value, so the rows must keep the order in which Direction lists its
    // values.
    static const vec2 directions[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};
    return directions[static_cast<int>(direction)];
}

}  // namespace

// ---- Selection

void Selection::submit() {
    auto* widget = selected_ ? selected_->get<Selectable>() : nullptr;
    long frame = engine_.clock.frame();
    if (submitted_ == frame) return;
    const double now = engine_.clock.realNow();
    if (!widget) {  // whoever presses on finds a button soon, but not in the moment in which it comes
        // A press on nothing counts as well: a widget that gets selected within the next 0.35 s
        // differs from the empty one noted here, so a second press in that time is dropped.
        last_ = {{}, now + twice};
        return;
    }
    submitted_ = frame;
    // The stored time is that of the last press plus 0.35 s, so it is smaller than now plus 0.35 s
    // unless both happen at the same moment. After a press at 10.0 the limit is 10.35: one at 10.2
    // on another widget is dropped, one at 10.4 counts. A dropped press does not extend the limit.
    const bool isSecond = last_.counts < now + twice;  // or the same press has just called the selection
    if (isSecond && now < last_.counts && last_.widget != widget) return;
    auto* list = widget->object().isActive() ? widget->object().getInParents<ScrollView>() : nullptr;
    if (list && !list->sees(widget->rect())) return list->show(widget->rect());  // nobody presses what he doesn't see
    if (!widget->isUsable()) {
        if (!widget->object().isActive()) return;
        Ref<Selectable> locked = widget;
        widget->refused.send(*widget);
        if (locked) locked->release.send(*locked);
        return;
    }
    last_ = {widget, now + twice};
    Interface& interface = engine_.interface;
    // Set before the signals go out, so isPressed() is already true for their listeners.
    interface.flashing_ = widget;
    interface.flashEnd_ = now + flash;
    Ref<Selectable> used = widget;
    widget->press.send(*widget);
    if (used) used->release.send(*used);
    if (used) used->onUse();
}

namespace {

/// Moves a list by a row or so; false when it is at its end, or doesn't move that way.
bool scroll(ScrollView& list, Direction direction) {
    const vec2 before = list.offset();
    // drag() takes the movement of a finger, which is opposite to the way one looks: to go down,
    // the finger moves up.
    list.drag(-directionOf(direction) * list.wheelStep);
    return list.offset() != before;
}

}  // namespace

/// What lies that way and takes keys. Who has just come from there gets back to where he was.
Selectable* Selection::nearest(const Selectable& from, vec2 way) const {
    const auto isOpen = [&](const Selectable& one) {
        return one.isUsable() && one.navigation.automatic && engine_.interface.isReachable(one);
    };
    // Without this, the way back could end at another widget that happens to score better from
    // here.
    if (step_.to.get() == &from && step_.way == -way && step_.from && isOpen(*step_.from)) return step_.from.get();
    const Rect start = from.rect().within(from.object().root());
    const bool isCovered = !engine_.interface.isReachable(from);  // by a window that has come since
    Selectable* nearest = nullptr;
    float best = 1e9f;
    for (Selectable* candidate : from.object().root().allInChildren<Selectable>()) {
        if (candidate == &from || !isOpen(*candidate)) continue;
        const vec2 offset = candidate->rect().within(from.object().root()).centre() - start.centre();
        const float ahead = glm::dot(offset, way);
        // Swapping the parts of the way gives the other axis. Going right, an offset of (100, 20)
        // is 100 ahead and 20 aside and scores 160, while (90, 60) scores 270 and loses. One at
        // (10, 40) is dropped, as 40 is more than three times 10.
        const float aside = std::abs(glm::dot(offset, vec2(way.y, way.x)));
        if (!isCovered && (ahead < 1 || aside > 3 * ahead)) continue;
        // What lies in the same row comes first; from below a window, whatever is next.
        const float distance = isCovered ? glm::length(offset) : ahead + 3 * aside;
        if (distance < best) best = distance, nearest = candidate;
    }
    return nearest;
}

void Selection::move(Direction direction) {
    // After a move the next press is meant for the new widget, so it must not be taken for a hasty
    // second one.
    last_ = {};
    auto* from = selected_ ? selected_->get<Selectable>() : nullptr;
    if (!from || from->onMove(direction)) return;
    ScrollView* ownList = from->object().getInParents<ScrollView>();
    // While the selected widget is out of sight, the keys first scroll its list; the selection
    // moves on only once the widget is seen or the list can go no further.
    if (ownList && !ownList->sees(from->rect()) && scroll(*ownList, direction)) return;

    Selectable* to = from->navigation.to(direction);
    // A link to something hidden leads on to where that one points.
    for (int hops = 0; to && !to->object().isActive() && hops < 16; ++hops) to = to->navigation.to(direction);
    if (to && !to->object().isActive()) to = nullptr;

    const vec2 way = directionOf(direction);
    if (!to && from->navigation.automatic && from->object().isActive()) to = nearest(*from, way);
    if (!to) {  // rows without buttons are looked at by the same keys
        if (ScrollView* list = engine_.interface.openList()) scroll(*list, direction);
        return;
    }
    // Remembered for nearest(), which leads back along this step when the opposite direction
    // follows.
    step_ = {from, to, way};
    set(to);
    if (auto* view = to->object().getInParents<ScrollView>()) view->show(to->rect());
}

// ---- Interface

Interface::Interface(Engine& engine)
    : selection(engine), sprites(engine.log), engine_(engine), typeface_(std::make_unique<Typeface>(engine.log)) {}
Interface::~Interface() = default;

vec2 Interface::screenSize() const {
    return {engine_.device.screenWidth(), engine_.device.screenHeight()};
}

std::vector<Canvas*> Interface::inOrder() const {
    std::vector<Canvas*> canvases = canvases_;
    // Overlays go behind all others in the list, which puts them in front on the screen. The sort
    // is stable, so canvases of equal order stay in the order in which they were enabled.
    std::stable_sort(canvases.begin(), canvases.end(), [](const Canvas* a, const Canvas* b) {
        bool aOver = a->place == Canvas::Place::overlay, bOver = b->place == Canvas::Place::overlay;
        return aOver != bOver ? bOver : a->order < b->order;
    });
    return canvases;
}

std::vector<SceneObject*> Interface::elementsAt(vec2 screenPoint) const {
    std::vector<SceneObject*> elements;
    auto found = [&](SceneObject& object) { elements.push_back(&object); };
    for (Canvas* canvas : inOrder()) {
        if (canvas->place == Canvas::Place::world) continue;
        // Mirrors the drawing: objects on top are appended and visited after the rest of the
        // canvas, by index because collect() makes the vector grow.
        std::vector<SceneObject*> later{&canvas->object()};
        for (size_t i = 0; i < later.size(); ++i)
            collect(*later[i], canvas->fromScreen(screenPoint), screenPoint, later, found);
    }
    std::reverse(elements.begin(), elements.end());
    return elements;
}

bool Interface::isPressed(const Selectable& widget) const {
    if (flashing_.get() == &widget && engine_.clock.realNow() < flashEnd_) return true;
    return std::any_of(fingers_.begin(), fingers_.end(),
                       [&](const Finger& finger) { return finger.widget.get() == &widget && !finger.scrolls; });
}

bool Interface::isReachable(const Selectable& widget) const {
    const SceneObject& object = widget.object();
    auto* canvas = object.getInParents<Canvas>();
    if (!canvas) return false;
    const auto topmostAt = [&](const SceneObject& on, vec2 place) {
        const std::vector<SceneObject*> under = elementsAt(canvas->toScreen(on.toWorld(vec3(place, 0))));
        return under.empty() ? nullptr : under.front();
    };
    if (const auto* view = object.getInParents<ScrollView>()) {  // then where it would come into sight
        const Rect window = view->rect().local();
        const vec2 middle = widget.rect().within(view->object()).centre();
        // Tests the spot inside the window that is nearest to the widget's centre, 1 unit off the
        // edge. In a window from -150 to 150, a row centred at -400 is tested at -149. The row
        // itself need not be there; it is enough that the list is topmost at that spot.
        const SceneObject* top = topmostAt(view->object(), glm::clamp(middle, window.min + 1.0f, window.max - 1.0f));
        return top && top->getInParents<ScrollView>() == view;
    }
    const SceneObject* top = topmostAt(object, widget.rect().local().centre());
    // What is hit may be a graphic inside the widget, so the search goes up through the parents.
    return top && top->getInParents<Selectable>() == &widget;
}

ScrollView* Interface::openList() const {
    for (const Canvas* canvas : inOrder())
        for (auto* view : canvas->object().allInChildren<ScrollView>()) {
            // A list that has no room to move is of no use to the keys or the stick.
            if (view->range() == vec2(0)) continue;
            const vec3 middle = view->object().toWorld(vec3(view->rect().local().centre(), 0));
            const std::vector<SceneObject*> under = elementsAt(canvas->toScreen(middle));
            if (!under.empty() && under.front()->getInParents<ScrollView>() == view) return view;
        }
    return nullptr;
}

void Interface::update() {
    // Comes first, so that the hit tests below see the widgets where they are now.
    for (Canvas* canvas : inOrder()) canvas->layOut();
    followPointer();
    for (const Touch& touch : engine_.input.touches()) {
        auto held = std::find_if(fingers_.begin(), fingers_.end(),
                                 [&](const Finger& finger) { return finger.finger == touch.finger; });
        if (touch.phase == TouchPhase::began) {
            // A finger that comes down again under a number still held replaces the old entry,
            // without a release for the old one.
            if (held != fingers_.end()) fingers_.erase(held);
            fingers_.push_back(touchDown(touch));
        } else if (held != fingers_.end()) {
            // Also runs for a finger that has just ended, so its last stretch still counts as
            // movement.
            touchMove(*held, touch);
            if (touch.phase != TouchPhase::ended) continue;
            // Copied and erased before touchUp() sends its signals, so that isPressed() no longer
            // counts this finger while the listeners run.
            Finger finger = *held;
            fingers_.erase(held);
            touchUp(finger, touch);
        }
    }
    followKeys();
    followStick();
}

std::vector<Touch> Interface::freeFingers() const {
    std::vector<Touch> result;
    for (const Touch& touch : engine_.input.touches())
        if (std::any_of(fingers_.begin(), fingers_.end(),
                        [&](const Finger& finger) { return finger.finger == touch.finger && !finger.isUsed; }))
            result.push_back(touch);
    return result;
}

void Interface::draw() {
    for (Canvas* canvas : inOrder()) {
        // Laid out a second time, since the rules have run after update() and may have changed the
        // widgets.
        canvas->layOut();
        canvas->draw();
    }
}

/// The second of two quick taps, while something else than the first one's widget has come to lie there.
bool Interface::isSlip(const Touch& touch, const std::vector<SceneObject*>& under) const {
    // Empty ground is something else too, unless the last tap itself fell on empty ground.
    const auto isOther = [&](const std::vector<SceneObject*>& elements) {
        if (elements.empty()) return !wasFreeTap_;
        const auto* widget = elements.front()->getInParents<Selectable>();
        return widget && lastTap_.widget != widget;
    };
    // Both places must have changed hands. If a tap opens a window over its button, a second tap
    // 0.2 s later and 10 pixels off is a slip. If the first button still lies where it was, the
    // second tap is meant for its neighbour and counts.
    return engine_.clock.realNow() < lastTap_.counts && glm::distance(touch.position, lastTapPlace_) <= sameSpot &&
           isOther(under) && isOther(elementsAt(lastTapPlace_));  // or else he means a neighbour
}

Interface::Finger Interface::touchDown(const Touch& touch) {
    Finger finger;
    finger.finger = touch.finger;
    finger.start = finger.last = touch.position;
    const std::vector<SceneObject*> under = elementsAt(touch.position);
    finger.isUsed = !under.empty();
    if (isSlip(touch, under)) {
        // Marked as used even over empty ground, so freeFingers() doesn't let it steer.
        finger.isUsed = finger.isSlip = true;
        return finger;
    }
    if (!finger.isUsed) return finger;
    finger.widget = under.front()->getInParents<Selectable>();
    finger.view = under.front()->getInParents<ScrollView>();
    // A touch on a list stops it before anything else is decided.
    if (finger.view) finger.view->stop();
    Ref<Selectable> widget = finger.widget;
    if (!widget) return finger;
    if (!widget->isUsable()) {
        // The finger keeps the widget, so touchUp() still sends a release, but onUse() runs only
        // if the widget is usable by then.
        widget->refused.send(*widget);
        return finger;
    }
    widget->press.send(*widget);
    if (widget) widget->onPress(touch.position);
    return finger;
}

void Interface::touchMove(Finger& finger, const Touch& touch) {
    vec2 moved = touch.position - finger.last;
    finger.last = touch.position;
    const bool isWorked = finger.widget && finger.widget->isUsable();
    // Past 12 pixels the finger belongs to the list, unless a usable widget under it wants the
    // drags for itself.
    if (finger.view && !finger.scrolls && !(isWorked && finger.widget->takesDrags()) &&
        glm::length(touch.position - finger.start) > dragBegins) {
        finger.scrolls = true;
        // Counts the whole way from the start, so the list doesn't lag behind the finger by the
        // distance that was waited for.
        moved = touch.position - finger.start;
        // Emptied before sending, so touchUp() can neither release the widget a second time nor
        // use it.
        if (Ref<Selectable> widget = std::exchange(finger.widget, {})) widget->release.send(*widget);
    }
    if (finger.scrolls && finger.view) {
        auto* canvas = finger.view->object().getInParents<Canvas>();
        float scale = canvas ? canvas->scale() : 1;
        finger.view->drag(moved / scale);
        // The lower bound avoids a division by zero in a frame that took no time.
        float time = std::max(engine_.clock.realFrameTime(), 0.001f);
        // Each frame takes over 40 % of the new speed, so one jerk before letting go doesn't
        // decide the throw: from rest, two frames at 1000 give 400 and then 640.
        finger.speed = glm::mix(finger.speed, moved / scale / time, 0.4f);
    } else if (isWorked) {
        finger.widget->onDrag(touch.position);
    }
}

void Interface::touchUp(Finger& finger, const Touch& touch) {
    if (finger.scrolls && finger.view) finger.view->letGo(finger.speed);
    Ref<Selectable> widget = finger.widget;
    if (!finger.isSlip) {  // a refused one counts for nothing: whoever goes on pressing has soon seen what came
        wasFreeTap_ = !finger.isUsed;
        // A scroll leaves an empty entry whose time is long over, so no tap after it can be a
        // slip.
        lastTap_ = finger.scrolls ? LastPress{} : LastPress{widget, engine_.clock.realNow() + twice};
        lastTapPlace_ = touch.position;
    }
    if (!widget) return;
    const std::vector<SceneObject*> under = elementsAt(touch.position);
    // Found out before the release is sent, because its listeners may move or hide things. A
    // finger that has slid off the widget releases it without using it.
    bool stillOn = !under.empty() && under.front()->getInParents<Selectable>() == widget.get();
    widget->release.send(*widget);
    if (widget && stillOn && widget->isUsable()) widget->onUse();
}

void Interface::followPointer() {
    const Input& input = engine_.input;
    vec2 pointer = input.pointer();
    if (!input.touches().empty())
        usesMouse_ = usesMouse_ && pointer == pointer_;  // a finger comes down elsewhere than where the mouse was
    else if (pointer != pointer_)
        usesMouse_ = pointer_.x >= 0;
    pointer_ = pointer;
    const std::vector<SceneObject*> under =
        usesMouse_ || input.wheel() != 0 ? elementsAt(pointer) : std::vector<SceneObject*>{};
    pointedAt_ = usesMouse_ && !under.empty() ? under.front()->getInParents<Selectable>() : nullptr;
    if (input.wheel() == 0 || under.empty()) return;
    lastTap_ = {};  // what it brings under the pointer is wanted there
    if (auto* view = under.front()->getInParents<ScrollView>()) {
        const float step = input.wheel() * view->wheelStep;
        view->drag(view->down ? vec2(0, -step) : vec2(step, 0));
    }
}

/// The right stick moves the list in sight, by two and a half windows a second.
void Interface::followStick() {
    constexpr float dead = 0.2f, speed = 2.5f;
    vec2 tilt(0);
    // The sticks of all gamepads add up, and the dead zone applies to their sum.
    for (int pad : engine_.input.devices())
        if (pad != Input::keyboard) tilt += engine_.input.stick(pad, Stick::right);
    if (glm::length(tilt) < dead) return;
    // A full tilt over a window of 400 units moves 1000 units a second, which is 20 in a frame of
    // 0.02 s.
    if (ScrollView* list = openList()) list->drag(-tilt * list->rect().size() * speed * engine_.clock.realFrameTime());
}

void Interface::followKeys() {
    const Input& input = engine_.input;
    const double now = engine_.clock.realNow();
    // While text is typed, the keys belong to it, and neither the selection nor the submit reacts.
    if (input.textInput()) return;
    bool submit = input.wentDown(Key::enter);
    for (int pad : input.devices()) submit |= pad != Input::keyboard && input.wentDown(pad, PadButton::south);
    vec2 held = input.way();
    constexpr float threshold = 0.6f;
    // Only the stronger axis counts, so a tilt of (0.7, 0.65) becomes (1, 0). On a tie the
    // vertical one wins.
    bool across = std::abs(held.x) > std::abs(held.y);
    if (std::max(std::abs(held.x), std::abs(held.y)) < threshold)
        held = vec2(0);
    else
        held = across ? vec2(held.x > 0 ? 1 : -1, 0) : vec2(0, held.y > 0 ? 1 : -1);

    // Whoever still drives when a screen comes doesn't mean it: he has to let go first.
    constexpr double never = 1e18;
    const SceneObject* selected = selection.get();
    if (held == vec2(0))
        nextRepeat_ = 0;
    else if (!selected || !selected->isActive())
        nextRepeat_ = never;

    bool isNew = held != heldKeys_;
    heldKeys_ = held;
    if (held != vec2(0) && nextRepeat_ < never && (isNew || now >= nextRepeat_)) {
        // A direction held from 0 s on moves at once, then at about 0.4, 0.52 and 0.64 s. A change
        // of direction starts anew.
        nextRepeat_ = now + (isNew ? firstRepeat : nextRepeat);
        selection.move(across ? (held.x > 0 ? Direction::right : Direction::left)
                              : (held.y > 0 ? Direction::up : Direction::down));
    }
    // Comes after the move, so that a press in the same frame uses the newly selected widget.
    if (submit) selection.submit();
}

}  // namespace platform
