/*
 * Turns a tree of Element data into scene objects with their widgets. buildElement makes a new
 * object and dressElement takes a present one; both hand it to a Builder, whose dress() places it,
 * adds the components of its kind, binds its operations and then builds the children in the same
 * way. Compound widgets such as sliders get further child objects for their parts, and the widget
 * is told which of them are its face, mark, knob, label or list. The Place values for elements and
 * parts alike reach a RectTransform through placeAt.
 */
#include "platform/widgets/layout.h"

#include "platform/engine.h"
#include "platform/widgets/button.h"
#include "platform/widgets/dropdown.h"
#include "platform/widgets/listLayout.h"
#include "platform/widgets/rawImage.h"
#include "platform/widgets/scrollView.h"
#include "platform/widgets/slider.h"
#include "platform/widgets/spriteImage.h"
#include "platform/widgets/textInput.h"
#include "platform/widgets/toggle.h"

namespace platform {

Place at(vec2 anchor, vec2 position, vec2 size) {
    return {anchor, anchor, vec2(0.5f), position, size};
}
Place edge(vec2 anchor, vec2 position, vec2 size) {
    return {anchor, anchor, anchor, position, size};
}
// The pivot is the middle, so it moves by half the difference of the margins while the size
// shrinks by their sum. fill(10, 30) gives position x -10 and size x -40: in a parent 200 wide the
// element is 160 wide around 90 and spans 10 to 170.
Place fill(float left, float right, float top, float bottom) {
    return {{0, 0}, {1, 1}, {0.5f, 0.5f}, vec2(left - right, bottom - top) / 2.0f, {-left - right, -top - bottom}};
}
// The setters for anchors and pivot carry an existing anchored position along; the last call
// replaces it, so the result does not depend on where the widget was before.
void placeAt(RectTransform& rect, const Place& place) {
    rect.setAnchors(place.anchorMin, place.anchorMax);
    rect.setPivot(place.pivot);
    rect.setSizeDelta(place.size);
    rect.setAnchoredPosition(place.position);
}

namespace {

constexpr float rim = 0.08f;  // around letters, of their size: they read well on any ground
const vec4 rimColour{0.07f, 0.09f, 0.2f, 1};

// A state without a sprite of its own gets a null look; has() is asked first, so find() only sees
// names that exist. The list fills Looks by position, so its order has to match the fields there.
Selectable::Looks looksOf(Sprites& sprites, const std::string& name) {
    const auto look = [&](const char* state) {
        return sprites.has(name + state) ? sprites.find(name + state) : nullptr;
    };
    return {look(".highlighted"), look(".pressed"), look(".selected"), look(".disabled"), look(".selected.disabled")};
}

class Builder {
public:
    Builder(Scene& scene, Component* owner)
        : sprites_(scene.engine().interface.sprites), scene_(scene), owner_(owner) {}

    SceneObject& build(SceneObject& parent, const Element& element) {
        SceneObject& object = scene_.make(element.name, &parent);
        dress(object, element);
        return object;
    }

    // The order matters: the RectTransform is there before any widget part, the children come
    // after the widget that holds them, and setUp runs when the whole subtree stands, so it can
    // look for things inside.
    void dress(SceneObject& object, const Element& element) {
        placeAt(object.add<RectTransform>(), element.place);
        if (!element.tag.empty()) object.setTag(element.tag);
        // Where the children go: the object itself, except for a scroll view, whose children have
        // to lie on its moving content.
        SceneObject* inner = &object;
        switch (element.kind) {
            case ElementKind::panel:
                if (!element.sprite.empty()) image(object, element);
                break;
            case ElementKind::image:
                image(object, element);
                break;
            case ElementKind::rawImage: {
                auto& picture = object.add<RawImage>();
                picture.colour = element.colour;
                picture.touchable = element.touchable;
                break;
            }
            case ElementKind::text:
                text(object, element);
                break;
            case ElementKind::button:
                button(object, element);
                break;
            case ElementKind::toggle:
                toggle(object, element);
                break;
            case ElementKind::slider:
                slider(object, element);
                break;
            case ElementKind::dropdown:
                dropdown(object, element);
                break;
            case ElementKind::textInput:
                textInput(object, element);
                break;
            case ElementKind::scrollView:
                inner = &scrollView(object, element);
                break;
        }
        // Covers every kind whose widget is a Selectable; for the other kinds press and release
        // are ignored.
        if (auto* usable = object.get<Selectable>()) {
            bind(usable->press, element.press, element.arguments);
            bind(usable->release, element.release, element.arguments);
        }
        for (const Element& child : element.children) build(*inner, child);
        if (element.setUp) element.setUp(object);
        // Last, so that children and setUp have worked on the object before it is switched off.
        if (!element.active) object.setActive(false);
    }

private:
    SceneObject& make(SceneObject& parent, const std::string& name, const Place& place) {
        SceneObject& object = scene_.make(name, &parent);
        placeAt(object.add<RectTransform>(), place);
        return object;
    }

    // `standard` is the sprite for an element that names none; if both are empty, the image stays
    // without a sprite. Only a radial element passes on its value, as the filled share.
    SpriteImage& image(SceneObject& object, const Element& element, const std::string& standard = {}) {
        auto& image = object.add<SpriteImage>();
        const std::string& name = element.sprite.empty() ? standard : element.sprite;
        if (!name.empty()) image.sprite = sprites_.find(name);
        image.colour = element.colour;
        image.touchable = element.touchable;
        image.keepShape = element.keepShape;
        if (element.radial) {
            image.fill = SpriteImage::Fill::radial;
            image.fillAmount = element.value;
        }
        return image;
    }

    /// A part that belongs to a widget, with a sprite of its own.
    SpriteImage& part(SceneObject& parent, const std::string& name, const Place& place, const std::string& sprite) {
        auto& image = make(parent, name, place).add<SpriteImage>();
        image.sprite = sprites_.find(sprite);
        // A part does not stop fingers, so a touch on it is left to the widget it belongs to.
        image.touchable = false;
        return image;
    }

    Text& text(SceneObject& object, const Element& element) {
        auto& text = object.add<Text>();
        text.text = element.text;
        text.size = element.textSize;
        text.across = element.across;
        text.down = element.down;
        // The colour of a compound element belongs to its picture, so its label is white instead
        // of being tinted too. For the same reason a label is never touchable, whatever the
        // element says.
        text.colour = element.kind == ElementKind::text ? element.colour : vec4(1);
        // In units, growing with the letters: a size of 20 gives 1.6.
        text.outline = rim * element.textSize;
        text.outlineColour = rimColour;
        text.touchable = element.kind == ElementKind::text && element.touchable;
        return text;
    }

    void looks(Selectable& widget, const Element& element, const std::string& standard) {
        widget.looks = looksOf(sprites_, element.sprite.empty() ? standard : element.sprite);
    }

    // The first dot splits the name: "questManager.claim" becomes the tag "questManager" and the
    // operation "claim". A name without a dot needs an owner; if that is null, nothing is bound
    // and the signal stays silent.
    void bind(Signal& signal, const std::string& operation, const Values& arguments) {
        if (operation.empty()) return;
        if (size_t dot = operation.find('.'); dot != std::string::npos)
            signal.bind(operation.substr(0, dot), operation.substr(dot + 1), arguments);
        else if (owner_)
            signal.bind(*owner_, operation, arguments);
    }

    void button(SceneObject& object, const Element& element) {
        image(object, element, "button");
        auto& button = object.add<Button>();
        looks(button, element, "button");
        bind(button.click, element.click, element.arguments);
        // This is the size beyond the anchors, so it is the real height only if both anchors have
        // the same y. Toggle, slider and dropdown measure their parts from it in the same way.
        const float height = element.place.size.y;
        if (!element.icon.empty()) {
            // At a height of 100 an icon alone is 62 wide and centred. Beside a text it is 55 wide
            // around x 50, so it ends at 77.5, and the text begins at 85.
            float side = height * (element.text.empty() ? 0.62f : 0.55f);
            part(object, "icon",
                 element.text.empty() ? at({0.5f, 0.54f}, {0, 0}, vec2(side))
                                      : at({0, 0.54f}, {height * 0.5f, 0}, vec2(side)),
                 element.icon)
                .keepShape = true;
        }
        if (!element.text.empty())
            text(make(object, "text", fill(element.icon.empty() ? 10 : height * 0.85f, 10, 4, 8)), element);
    }

    // The box is a square at the left edge, as high as the element, and the mark is a child of the
    // box, so both move together. The object itself gets no image.
    void toggle(SceneObject& object, const Element& element) {
        const float side = element.place.size.y;
        auto& toggle = object.add<Toggle>();
        looks(toggle, element, "toggle");
        SpriteImage& box = part(object, "box", edge({0, 0.5f}, {0, 0}, vec2(side)), "toggle");
        toggle.face = box;
        // At a side of 50 the margins are 8 units each, which leaves a mark of 34.
        SpriteImage& mark =
            part(box.object(), "mark", fill(side * 0.16f, side * 0.16f, side * 0.16f, side * 0.16f), "toggle.mark");
        toggle.mark = mark.object();
        toggle.set(element.value != 0);
        // Brings the mark in line with the starting state, since a new part is active.
        mark.object().setActive(toggle.isSet());
        // Bound after the starting value is set, so that setting it cannot call the operation. The
        // slider and the dropdown keep the same order.
        bind(toggle.changed, element.changed, element.arguments);
        if (element.text.empty()) return;
        // The text starts 10 units right of the box and is always aligned left, whatever the
        // element asks for.
        text(make(object, "text", fill(side + 10, 0, 0, 0)), element).across = Text::Across::left;
    }

    void slider(SceneObject& object, const Element& element) {
        auto& slider = object.add<Slider>();
        looks(slider, element, "slider");
        slider.isGauge = element.gauge;
        // The range comes before the value, so that the value is set against the limits it belongs
        // to.
        slider.min = element.min;
        slider.max = element.max;
        slider.setValue(element.value);
        bind(slider.changed, element.changed, element.arguments);
        const float height = element.place.size.y;
        // The knob is higher than the bar and stands out at its ends, where fingers have to find it too.
        const float above = element.gauge ? 0 : height * 0.22f, beside = element.gauge ? 0 : height / 2;
        // At a height of 40 the bar keeps 20 units free at each end and 8.8 above and below. The
        // knob is 40 wide and centred on a point of the bar, so at the bar's end it just reaches
        // the edge of the element. A gauge has no knob, and its bar takes the whole place.
        SpriteImage& bar = part(object, "bar", fill(beside, beside, above, above), "slider");
        slider.face = bar;
        SpriteImage& filled = part(bar.object(), "fill", fill(), "slider.fill");
        // A slider that can be moved has a fill colour of its own. White, the default of an
        // element, counts as no choice here, so only another colour replaces it.
        if (!element.gauge) filled.colour = {0.4f, 0.85f, 1, 1};
        if (element.colour != vec4(1)) filled.colour = element.colour;
        slider.filled = filled.rect();
        if (!element.gauge)
            slider.knob = part(bar.object(), "knob", at({0, 0.5f}, {0, 0}, vec2(height)), "slider.knob").rect();
    }

    void dropdown(SceneObject& object, const Element& element) {
        image(object, element, "dropdown");
        auto& dropdown = object.add<Dropdown>();
        looks(dropdown, element, "dropdown");
        // The options have to be there before one is chosen by its index. The value loses its
        // fraction: 2.9 chooses index 2.
        dropdown.options = element.options;
        dropdown.choose(static_cast<int>(element.value));
        bind(dropdown.changed, element.changed, element.arguments);
        const vec2 size = element.place.size;
        // The right margin is as wide as the dropdown is high, which keeps the text off the arrow:
        // at a height of 50 the arrow covers 15 to 35 units from the right edge and the text ends
        // at 50.
        Text& label = text(make(object, "text", fill(14, size.y, 2, 6)), element);
        label.across = Text::Across::left;
        dropdown.label = label;
        part(object, "arrow", at({1, 0.54f}, {-size.y / 2, 0}, vec2(size.y * 0.4f)), "dropdown.arrow").keepShape = true;

        // Hangs by its top edge 4 units below the dropdown and is as wide as it. The height of 40
        // is only a start, because the ListLayout grows or shrinks it to fit the entries.
        SceneObject& list = part(object, "list", {{0, 0}, {1, 0}, {0.5f, 1}, {0, -4}, {0, 40}}, "panel").object();
        // Undoes what part() sets, so that the list stops fingers between its entries as well.
        list.get<SpriteImage>()->touchable = true;
        list.get<RectTransform>()->onTop = true;
        auto& entries = list.add<ListLayout>();
        entries.spacing = 2;
        entries.padding = {6, 6, 6, 6};
        entries.stretch = true;
        list.setActive(false);
        dropdown.list = list;
        // Called after this element may be gone, so the text size and the height are captured as
        // copies. An entry is 80% as high as the dropdown; its width of 0 is replaced by the
        // stretching layout. It gets no owner and no operation here.
        dropdown.makeEntry = [textSize = element.textSize, height = size.y * 0.8f](
                                 SceneObject& list, const std::string& option) -> SceneObject& {
            return buildElement(list, {.kind = ElementKind::button,
                                       .place = at({0, 1}, {0, 0}, {0, height}),
                                       .sprite = "entry",
                                       .text = option,
                                       .textSize = textSize});
        };
    }

    void textInput(SceneObject& object, const Element& element) {
        image(object, element, "textInput");
        auto& input = object.add<TextInput>();
        looks(input, element, "textInput");
        // The element's text is the placeholder, and the label starts out showing it.
        input.placeholder = element.text;
        bind(input.changed, element.changed, element.arguments);
        // A text input has no click, so the element's click operation is what runs when the input
        // has ended.
        bind(input.ended, element.click, element.arguments);
        Text& label = text(make(object, "text", fill(14, 14, 2, 2)), element);
        label.across = Text::Across::left;
        label.wraps = false;
        input.label = label;
    }

    // Returns the content, on which dress() then builds the children. The content hangs from the
    // top edge and is as wide as the view; if it scrolls across, it starts at the left edge and is
    // as high as the view.
    SceneObject& scrollView(SceneObject& object, const Element& element) {
        if (!element.sprite.empty()) image(object, element);
        auto& view = object.add<ScrollView>();
        view.across = element.scrollAcross;
        view.down = !element.scrollAcross;
        vec2 size = element.contentSize;
        Place place{{0, 1}, {1, 1}, {0.5f, 1}, {0, 0}, {0, size.y}};  // as wide as the window
        if (element.scrollAcross) place = {{0, 0}, {0, 1}, {0, 0.5f}, {0, 0}, {size.x, 0}};
        SceneObject& content = make(object, "content", place);
        view.content = content.get<RectTransform>();
        if (view.down) {
            // The bar belongs to the view and not to the content, so it stays in place while that
            // moves. It is 8 wide, 2 units in from the right edge, and its size of -8 leaves 4
            // units free at the top and the bottom.
            SpriteImage& track = part(object, "scrollBar", {{1, 0}, {1, 1}, {1, 0.5f}, {-2, 0}, {8, -8}}, "scrollBar");
            view.bar = part(track.object(), "handle", fill(), "scrollBar.handle").rect();
            view.selectedBar = looksOf(sprites_, "scrollBar.handle").selected;
        }
        return content;
    }

    Sprites& sprites_;
    Scene& scene_;
    Component* owner_;
};

}  // namespace

void setFace(Selectable& widget, const std::string& sprite) {
    Sprites& sprites = widget.engine().interface.sprites;
    widget.looks = looksOf(sprites, sprite);
    // Toggles and sliders carry their pictures on parts, so for them only the looks change.
    if (auto* image = widget.get<SpriteImage>()) image->sprite = sprites.find(sprite);
}

SceneObject& buildElement(SceneObject& parent, const Element& element, Component* owner) {
    // Lives until the function returns and so spans the making of the whole subtree.
    Scene::Birth birth(parent.scene());
    Builder builder(parent.scene(), owner);
    return builder.build(parent, element);
}

// The object keeps its name; element.name is not used here.
void dressElement(SceneObject& object, const Element& element, Component* owner) {
    Scene::Birth birth(object.scene());
    Builder(object.scene(), owner).dress(object, element);
}

}  // namespace platform
