/*
 * Pairs registered names with the layout's objects; lookups walk the same list in order of
 * registration.
 */
#include "ui/layoutFields.h"

namespace game {

std::vector<std::string> LayoutFields::bindFields(SceneObject& layout) {
    std::vector<std::string> missing;
    for (auto& [name, field] : fields_) {
        if (field->exists()) continue;
        *field = layout.findNamed(name);
        if (field->exists()) continue;
        missing.emplace_back(name);
        // Keeps the missing name and fills the field, so a later call skips it and reports
        // nothing.
        SceneObject& stand = layout.scene().make(std::string(name), &layout);
        stand.setActive(false);
        *field = &stand;
    }
    return missing;
}

LayoutFields::Field* LayoutFields::field(std::string_view name) const {
    for (auto& [known, field] : fields_)
        if (known == name) return field;
    return nullptr;
}

}  // namespace game
