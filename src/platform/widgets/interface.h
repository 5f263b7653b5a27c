#pragma once

#include <memory>
#include <vector>

#include "platform/widgets/rect.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/sprite.h"

namespace platform {

class Canvas;
class Engine;
class ScrollView;
class Typeface;
struct Touch;

/// What a hand has pressed last. By a second press, a moment later, it means the same widget, not what the first one
/// has brought in its place.
struct LastPress {
    Ref<Selectable> widget;
    double counts = 0;  ///< s of real time, until when
};

/// The one widget that keys and gamepads act on.
class Selection {
public:
    explicit Selection(Engine& engine) : engine_(engine) {}

    /// None when nothing is selected. It may be hidden: whoever selected it may show it later.
    SceneObject* get() const { return selected_; }
    void set(SceneObject* widget) { selected_ = widget; }
    void set(Component* widget) { selected_ = widget ? &widget->object() : nullptr; }
    void clear() { selected_ = {}; }
    bool is(const SceneObject* widget) const { return widget && selected_.get() == widget; }

    /// Uses the selected widget, as a click does. Nothing when it is hidden or locked, was used in this frame already,
    /// or has just taken the place of another. What has left the window of its list only comes back into sight.
    void submit();
    void move(Direction direction);

private:
    /// The last step, so that the opposite one leads back.
    struct Step {
        Ref<Selectable> from, to;
        vec2 way{0};
    };

    Selectable* nearest(const Selectable& from, vec2 way) const;

    Engine& engine_;
    Ref<SceneObject> selected_;
    Step step_;
    long submitted_ = -1;  // frame of the last submit
    LastPress last_;
};

/// The whole interface of a game: what the player's hands touch, what is selected, and how it is drawn.
class Interface {
public:
    explicit Interface(Engine& engine);
    ~Interface();

    Selection selection;
    Sprites sprites;

    /// Everything under a point of the screen that takes fingers, the topmost first. Pixels, origin bottom left.
    std::vector<SceneObject*> elementsAt(vec2 screenPoint) const;
    bool isOver(vec2 screenPoint) const { return !elementsAt(screenPoint).empty(); }

    /// The fingers that nothing has used since they came down, in the order in which they did: they steer.
    std::vector<Touch> freeFingers() const;

    vec2 screenSize() const;  ///< pixels
    Typeface& typeface() const { return *typeface_; }

    /// A finger holds it down; or keys have just used it.
    bool isPressed(const Selectable& widget) const;
    /// The mouse is over it.
    bool isPointedAt(const Selectable& widget) const { return pointedAt_.get() == &widget; }

    /// A finger could use it: nothing lies over it, though a list may have to be scrolled first.
    bool isReachable(const Selectable& widget) const;
    /// The list in sight that can be moved; none where there is none.
    ScrollView* openList() const;

    // --- for the game loop
    /// Fingers, mouse, keys and gamepads act on the widgets; once a frame, before the rules.
    void update();
    /// Draws all canvases; once a frame, after the rules.
    void draw();

private:
    friend class Canvas;
    friend class Selection;

    /// A finger on the screen.
    struct Finger {
        int finger = 0;
        bool isUsed = false;  // came down on the interface, or has done something else
        bool isSlip = false;  // came down on what the last tap had brought there
        Ref<Selectable> widget;
        Ref<ScrollView> view;
        vec2 start{0}, last{0};  // pixels
        vec2 speed{0};           // pixels a second
        bool scrolls = false;
    };

    void add(Canvas& canvas) { canvases_.push_back(&canvas); }
    void remove(Canvas& canvas) { std::erase(canvases_, &canvas); }
    std::vector<Canvas*> inOrder() const;  // from back to front
    Finger touchDown(const Touch& touch);
    bool isSlip(const Touch& touch, const std::vector<SceneObject*>& under) const;
    void touchMove(Finger& finger, const Touch& touch);
    void touchUp(Finger& finger, const Touch& touch);
    void followPointer();
    void followKeys();
    void followStick();

    Engine& engine_;
    std::unique_ptr<Typeface> typeface_;
    std::vector<Canvas*> canvases_;  // the enabled ones
    std::vector<Finger> fingers_;
    LastPress lastTap_;
    vec2 lastTapPlace_{0};  // pixels
    bool wasFreeTap_ = false;
    Ref<Selectable> pointedAt_, flashing_;
    double flashEnd_ = 0;  // s of real time
    vec2 pointer_{-1};
    bool usesMouse_ = false;
    vec2 heldKeys_{0};       // direction that keys or sticks hold, -1..1
    double nextRepeat_ = 0;  // s of real time
};

}  // namespace platform
