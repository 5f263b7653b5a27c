/*
 * Opens a list with one entry per option and turns a click on an entry into a choice. open()
 * rebuilds the entries each time, close() hides the list, and onFrame() closes it when the player
 * goes back or touches something else. arrange() copies the choice into the label.
 */
#include "platform/widgets/dropdown.h"

#include "platform/engine.h"
#include "platform/input/backKey.h"
#include "platform/widgets/button.h"
#include "platform/widgets/text.h"

namespace platform {

void Dropdown::choose(int index) {
    if (index < 0 || index >= static_cast<int>(options.size()) || index == choice_) return;
    choice_ = index;
    changed.send(*this, index);
}

void Dropdown::open() {
    if (!list || !makeEntry || isOpen()) return;
    // Goes through a copy, since destroying a child may change the list's own children.
    for (SceneObject* old : std::vector(list->children())) old->destroy();
    Interface& interface = engine().interface;
    // The listeners hold a Ref, so a click that comes after the dropdown is gone does nothing.
    Ref<Dropdown> self = this;
    list->setActive(true);
    for (int i = 0; i < static_cast<int>(options.size()); ++i) {
        SceneObject& entry = makeEntry(*list, options[i]);
        if (auto* button = entry.get<Button>())
            button->click.listen([self, i](const Value&) {
                if (!self) return;
                self->close();
                self->choose(i);
            });
        if (i == choice_ && interface.selection.is(&object())) interface.selection.set(&entry);
    }
}

void Dropdown::close() {
    if (!isOpen()) return;
    Selection& selection = engine().interface.selection;
    // The selection returns to the dropdown only if it lies in the list that is about to be
    // hidden.
    for (const SceneObject* above = selection.get(); above; above = above->parent())
        if (above == list.get()) {
            selection.set(this);
            break;
        }
    list->setActive(false);
}

void Dropdown::onUse() {
    if (isOpen())
        close();
    else
        open();
}

void Dropdown::arrange() {
    Selectable::arrange();
    if (label) label->text = choice_ < static_cast<int>(options.size()) ? options[choice_] : "";
}

void Dropdown::onFrame() {
    if (!isOpen()) return;
    const Input& input = engine().input;
    bool leave = wentBack(input);
    for (const Touch& touch : input.touches()) {
        if (touch.phase != TouchPhase::began) continue;
        const auto under = engine().interface.elementsAt(touch.position);
        leave |= under.empty() || under.front()->getInParents<Dropdown>() != this;
    }
    if (leave) close();
}

}  // namespace platform
