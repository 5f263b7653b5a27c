#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/game.h"

namespace game {

/// The things of a layout that a component works with. A field registers under its name when the component is made;
/// `bindFields` then looks for the object of that name, so that a layout stays plain data and may serve several owners.
class LayoutFields {
public:
    class Field : public Ref<SceneObject> {
    public:
        Field(LayoutFields* owner, std::string_view name) { owner->fields_.emplace_back(name, this); }
        Field(const Field&) = delete;
        Field& operator=(SceneObject* object) {
            Ref<SceneObject>::operator=(object);
            return *this;
        }

        // What rules do with them. Nothing happens where the field is empty or has no such part.
        void show(bool on) const;
        void showOnly(int child) const;  ///< of its children, which stand for one thing each
        bool isShown() const;
        bool isEmpty() const;                       ///< the layout has nothing of that name
        void write(std::string_view text) const;    ///< into its text, or the first one below
        void count(int waiting) const;              ///< a badge: written into it, or hidden at 0
        void colour(const vec4& colour) const;      ///< of the same
        void value(float value) const;              ///< of its slider
        void trigger(std::string_view name) const;  ///< of its animator, or the first one below
        void select() const;                        ///< for keys and gamepads
    };

    /// Fills each field with the object of its name below `layout`. Names that find nothing are returned; their fields
    /// get an empty object that is switched off, so that the rules need not ask.
    std::vector<std::string> bindFields(SceneObject& layout);
    /// The field of that name; none where there is none.
    Field* field(std::string_view name) const;

private:
    std::vector<std::pair<std::string_view, Field*>> fields_;
};

using LayoutField = LayoutFields::Field;

}  // namespace game
