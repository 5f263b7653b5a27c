/*
 * Ties named fields to the objects of a layout and wraps what rules do with them. Fields register
 * by address as they are made, `bindFields` then points each at an object, and the operations look
 * the object up at every call. Before binding, or once the object is gone, they do nothing.
 */
#include "core/layoutFields.h"

#include <map>

#include "platform/animation/animator.h"
#include "platform/widgets/interface.h"
#include "platform/widgets/slider.h"
#include "platform/widgets/text.h"

namespace game {

void LayoutField::show(bool on) const {
    if (SceneObject* object = get()) object->setActive(on);
}

void LayoutField::showOnly(int child) const {
    // An index that no child has, such as -1, switches all the children off.
    if (SceneObject* object = get())
        for (int i = 0; i < static_cast<int>(object->children().size()); ++i)
            object->children()[i]->setActive(i == child);
}

bool LayoutField::isShown() const {
    const SceneObject* object = get();
    return object && object->isActive();
}

bool LayoutField::isEmpty() const {
    const SceneObject* object = get();
    // Also true for a bare object of the layout itself, one with neither components nor children.
    return !object || (object->components().empty() && object->children().empty());
}

void LayoutField::write(std::string_view text) const {
    if (SceneObject* object = get())
        if (auto* label = object->getInChildren<platform::Text>(true)) label->text = text;
}

void LayoutField::count(int waiting) const {
    constexpr int most = 99;  // more digits would shrink to dots
    show(waiting > 0);
    // 99 is written as "99" and 100 as "99+". At 0 or below the text is still written, but the
    // badge is hidden.
    write(waiting > most ? std::to_string(most) + "+" : std::to_string(waiting));
}

void LayoutField::colour(const vec4& colour) const {
    if (SceneObject* object = get())
        if (auto* label = object->getInChildren<platform::Text>(true)) label->colour = colour;
}

void LayoutField::value(float value) const {
    if (SceneObject* object = get())
        if (auto* slider = object->getInChildren<platform::Slider>(true)) slider->setValue(value);
}

void LayoutField::trigger(std::string_view name) const {
    if (SceneObject* object = get())
        if (auto* animator = object->getInChildren<platform::Animator>(true)) animator->setTrigger(name);
}

void LayoutField::select() const {
    if (SceneObject* object = get()) object->engine().interface.selection.set(object);
}

std::vector<std::string> LayoutFields::bindFields(SceneObject& layout) {
    std::map<std::string_view, SceneObject*> byName;
    // `emplace` keeps the first object met under a name, so later ones of the same name are passed
    // over. The keys are views into the objects' names, which must not change until the loop below
    // is done.
    layout.each([&](SceneObject& object) { byName.emplace(object.name, &object); });
    std::vector<std::string> missing;
    for (auto& [name, field] : fields_) {
        if (const auto found = byName.find(name); found != byName.end()) {
            *field = found->second;
            continue;
        }
        missing.emplace_back(name);
        // The map is not told of this object, so two fields that share a missing name get one
        // each, and the name is reported twice.
        SceneObject& empty = layout.scene().make(std::string(name), &layout);
        empty.setActive(false);
        *field = &empty;
    }
    return missing;
}

LayoutField* LayoutFields::field(std::string_view name) const {
    for (auto& [known, field] : fields_)
        if (known == name) return field;
    return nullptr;
}

}  // namespace game
