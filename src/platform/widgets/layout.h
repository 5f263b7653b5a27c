#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/widgets/rectTransform.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/text.h"

namespace platform {

class Selectable;

/// Where an element lies in its parent; see RectTransform.
struct Place {
    vec2 anchorMin{0.5f}, anchorMax{0.5f}, pivot{0.5f};
    vec2 position{0};  ///< of the pivot, seen from the anchors
    vec2 size{100};    ///< units beyond the distance of the anchors
};

/// Tied to a point of the parent: {0, 0} is its bottom left, {1, 1} its top right. The position is the element's
/// middle.
Place at(vec2 anchor, vec2 position, vec2 size);
/// The same, but the position is the element's own edge or corner at that point: {0, 0} touches the parent's.
Place edge(vec2 anchor, vec2 position, vec2 size);
/// Stretched over the parent, with margins.
Place fill(float left = 0, float right = 0, float top = 0, float bottom = 0);
/// Moves a widget there.
void placeAt(RectTransform& rect, const Place& place);

enum class ElementKind {
    panel,       ///< holds others; shows its sprite, if it has one
    image,       ///< a SpriteImage; without a sprite, a plain area
    rawImage,    ///< a RawImage
    text,        ///< a Text
    button,      ///< a Button with a picture, an icon and a text
    toggle,      ///< a Toggle with a text beside it
    slider,      ///< a Slider; or a gauge
    dropdown,    ///< a Dropdown
    textInput,   ///< a TextInput
    scrollView,  ///< a ScrollView; its children lie on the content, which is called "content"
};

/// One widget of a layout, as data. What a kind does not use is ignored.
///
/// Sprites are found by name. A button's further looks are the sprites called like its own with ".highlighted",
/// ".pressed", ".selected" or ".disabled" behind it, as far as there are any. Without a sprite, buttons and the like
/// take the sprite that is called like their kind.
struct Element {
    ElementKind kind = ElementKind::panel;
    std::string name = {};  ///< of the object; screens find their things by it
    std::string tag = {};
    Place place = {};
    bool active = true;
    std::string sprite = {};
    std::string icon = {};  ///< a sprite on a button, beside its text if it has one
    vec4 colour{1};
    bool touchable = false;  ///< panels, pictures and texts that stop fingers; buttons and the like always do
    bool radial = false;     ///< a picture that is filled by angle
    bool keepShape = false;  ///< a picture that is never distorted
    std::string text = {};
    float textSize = 20;  ///< units; the largest
    Text::Across across = Text::Across::centre;
    Text::Down down = Text::Down::middle;
    std::string click = {};    ///< an operation: "settings" of the owner, or "questManager.claim" by tag
    std::string press = {};    ///< the same, when a finger comes down
    std::string release = {};  ///< the same, when it lets go
    std::string changed = {};  ///< the same, when the player changes a value; it gets the value
    Values arguments = {};     ///< of these operations
    float min = 0, max = 1;    ///< of a slider
    float value = 0;           ///< of a slider, a toggle, a dropdown's choice, or how far a picture is filled by angle
    bool gauge = false;        ///< a slider that only shows
    std::vector<std::string> options = {};         ///< of a dropdown
    vec2 contentSize{0};                           ///< units, of a scroll view; 0: as large as the window
    bool scrollAcross = false;                     ///< a scroll view that moves sideways
    std::function<void(SceneObject&)> setUp = {};  ///< adds what only this element has: an animator, a layout, a fader
    std::vector<Element> children = {};
};

/// Gives a button or the like another sprite, with the looks that go with it.
void setFace(Selectable& widget, const std::string& sprite);

/// Builds an element with all that belongs to it. `owner` offers the operations of its buttons.
SceneObject& buildElement(SceneObject& parent, const Element& element, Component* owner = nullptr);
/// The same on an object that is there already, such as the root of a template.
void dressElement(SceneObject& object, const Element& element, Component* owner = nullptr);

}  // namespace platform
