#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/game.h"

namespace game {

/// The things of a layout that a component works with. A field registers under its name when the component is made;
/// `bindFields` then looks for the object of that name, so that the layout stays plain data.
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
        void show(bool on) const {
            if (SceneObject* object = get()) object->setActive(on);
        }
    };

    /// Fills every field that is still empty. A name that finds nothing is returned; its field gets an empty object
    /// that is switched off, so that the rules need not ask.
    std::vector<std::string> bindFields(SceneObject& layout);

    /// The field of that name, for buttons and tests; none where there is none.
    Field* field(std::string_view name) const;

private:
    std::vector<std::pair<std::string_view, Field*>> fields_;
};

using LayoutField = LayoutFields::Field;

}  // namespace game
