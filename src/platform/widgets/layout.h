#pragma once

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <variant>
#include <vector>

#include "platform/widgets/listLayout.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/text.h"

namespace platform {

struct StateMachine;

/// Where an element lies in its parent; see RectTransform.
struct Place {
    vec2 anchorMin{0.5f}, anchorMax{0.5f}, pivot{0.5f};
    vec2 position{0};  ///< of the pivot, seen from the anchors
    vec2 size{100};    ///< units beyond the distance of the anchors
};

/// Tied to a point of the parent: {0, 0} is its bottom left, {1, 1} its top right. The pivot is the element's middle.
Place at(vec2 anchor, vec2 position, vec2 size);
/// The same, but the pivot is the element's own edge or corner at that point.
Place edge(vec2 anchor, vec2 position, vec2 size);
/// Stretched over the parent, with margins.
Place fill(float left = 0, float right = 0, float top = 0, float bottom = 0);

enum class ElementKind { panel, image, rawImage, text, button, toggle, slider, dropdown, scrollView, textInput };

/// One widget of a layout, as data. What a kind does not use is ignored.
struct Element {
    ElementKind kind = ElementKind::panel;
    std::string field = {};  ///< the owner's field that it fills, and the object's name
    std::string name = {};   ///< the object's name when it fills no field
    std::string tag = {};
    Place place = {};
    bool active = true;
    std::string sprite = {};  ///< by name; for a button, its face
    vec4 colour{1};
    bool touchable = false;  ///< panels and pictures that stop fingers; buttons and the like always do
    bool radial = false;     ///< a picture that is filled by angle
    bool keepShape = false;
    std::string text = {};    ///< of a text, a button or a text field
    std::string textId = {};  ///< entry of the string table that replaces it
    float textSize = 20;
    Text::Across across = Text::Across::centre;
    Text::Down down = Text::Down::middle;
    std::string click = {}, press = {},
                release = {};               ///< operations: "settings" of the owner, or "questManager.claim" by tag
    Values arguments = {};                  ///< of these operations
    float min = 0, max = 1, value = 0;      ///< of a slider
    bool gauge = false;                     ///< a slider that the player cannot move
    std::vector<std::string> options = {};  ///< of a dropdown
    bool scrollAcross = false;              ///< a scroll view that moves sideways
    std::function<void(SceneObject&)> setUp = {};  ///< adds what only this element has: an animator, a layout, a fader
    std::vector<Element> children = {};
};

/// A field of a screen's owner that a layout fills: a widget, an object, a list of them in order, or a sprite.
class Field {
public:
    template <class T>
    Field(std::string name, Ref<T>& field)
        : name(std::move(name)), fill([&field](SceneObject& object) {
              if constexpr (std::is_same_v<T, SceneObject>)
                  field = object;
              else
                  field = object.get<T>();
              return field.exists();
          }) {}
    template <class T>
    Field(std::string name, std::vector<Ref<T>>& list)
        : name(std::move(name)), isList(true), fill([&list](SceneObject& object) {
              Ref<T> entry;
              if constexpr (std::is_same_v<T, SceneObject>)
                  entry = object;
              else
                  entry = object.get<T>();
              list.push_back(entry);
              return entry.exists();
          }) {}
    Field(std::string name, SpritePtr& sprite) : name(std::move(name)), sprite(&sprite) {}

    std::string name;
    bool isList = false;
    std::function<bool(SceneObject&)> fill;  ///< false when the object has no such component
    SpritePtr* sprite = nullptr;
};

/// A name in a layout that finds no field, or a field that finds no widget.
struct LayoutError : std::runtime_error {
    using runtime_error::runtime_error;
};

/// Builds the elements under `parent` and fills the owner's fields, each by the element of its name. Throws a
/// LayoutError that names every field and element left over.
void buildLayout(SceneObject& parent, const std::vector<Element>& elements, Component& owner,
                 const std::vector<Field>& fields);
/// Elements without fields: a card or a row of a list.
SceneObject& buildElement(SceneObject& parent, const Element& element, Component* owner = nullptr);

}  // namespace platform
