#pragma once

#include <vector>

#include "platform/widgets/rect.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/sprite.h"

namespace platform {

class Canvas;
class Engine;
class Input;
class Painter;
class ScrollView;
class Typeface;

/// The one widget that keys and gamepads act on.
class Selection {
public:
    /// None when nothing is selected. It may be hidden: whoever selected it may show it later.
    SceneObject* get() const { return selected_; }
    void set(SceneObject* widget) { selected_ = widget; }
    void set(Component* widget) { selected_ = widget ? &widget->object() : nullptr; }
    void clear() { selected_ = {}; }
    bool is(const SceneObject* widget) const { return widget && selected_.get() == widget; }

    /// Uses the selected widget, as a click does. Nothing when it is hidden or locked, or was used in this frame
    /// already.
    void submit();
    void move(Direction direction);

private:
    Ref<SceneObject> selected_;
    long lastSubmit_ = -1;  // frame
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

    void setScreenSize(vec2 pixels) { screenSize_ = pixels; }
    vec2 screenSize() const { return screenSize_; }

    Typeface& typeface() const { return *typeface_; }

    /// Fingers, mouse, keys and gamepads act on the widgets; once a frame, before the frame calls.
    void update(Input& input);

private:
    friend class Canvas;

    Engine& engine_;
    std::unique_ptr<Typeface> typeface_;
    std::vector<Canvas*> canvases_;  // the enabled ones, from back to front
    vec2 screenSize_{1280, 720};
};

}  // namespace platform
