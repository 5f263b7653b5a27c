/*
 * Turns the interface's selection and pointer into one state and shows it as a sprite, a tint and
 * a lift. Arranging looks the state up and stores the wanted lift. Painting then moves the actual
 * lift towards it by the time passed, and enlarges what is drawn between begin and end.
 */
#include "platform/widgets/selectable.h"

#include <algorithm>

#include "platform/engine.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/graphic.h"
#include "platform/widgets/painter.h"
#include "platform/widgets/rectTransform.h"

namespace platform {

Selectable* Navigation::to(Direction direction) const {
    return direction == Direction::up     ? up
           : direction == Direction::down ? down
           : direction == Direction::left ? left
                                          : right;
}

bool Selectable::isUsable() const {
    if (!interactable || !isOn() || !object().isActive()) return false;
    // The walk starts at the object itself, and one locked group at any height is enough.
    for (const SceneObject* above = &object(); above; above = above->parent())
        if (auto* group = above->get<CanvasGroup>(); group && !group->interactable) return false;
    return true;
}

Selectable::State Selectable::state() const {
    const Interface& interface = engine().interface;
    const bool isSelected = interface.selection.is(&object());
    // The order of the tests settles overlaps: a locked widget never looks pressed, and one that
    // is both selected and pointed at looks selected.
    if (!isUsable()) return isSelected ? State::selectedDisabled : State::disabled;
    if (interface.isPressed(*this)) return State::pressed;
    if (isSelected) return State::selected;
    if (interface.isPointedAt(*this)) return State::highlighted;
    return State::normal;
}

void Selectable::arrange() {
    struct Look {
        SpritePtr Looks::*sprite;
        vec4 tint;   // without a sprite of its own
        float lift;  // units
    };
    // Indexed by the number of the State, so the rows must keep the order of that enum.
    static const Look states[] = {
        {nullptr, vec4(1), 0},
        {&Looks::highlighted, vec4(1), 1},
        {&Looks::pressed, vec4(0.85f, 0.85f, 0.85f, 1), -2},
        {&Looks::selected, vec4(1), 2},
        {&Looks::disabled, vec4(0.6f, 0.6f, 0.6f, 0.7f), 0},
        {&Looks::selectedDisabled, vec4(0.6f, 0.6f, 0.6f, 0.7f), 2},
    };
    const Look& look = states[static_cast<int>(state())];
    wantedLift_ = look.lift;

    Graphic* shown = face ? face.get() : get<Graphic>();
    if (!shown) return;
    shown->stateSprite = look.sprite ? looks.*look.sprite : nullptr;
    shown->stateTint = shown->stateSprite ? vec4(1) : look.tint;
}

void Selectable::begin(Painter& painter) {
    constexpr float speed = 30;  // units a second
    lift_ = moveTowards(lift_, wantedLift_, speed * engine().clock.realFrameTime());
    Rect place = rect().local();
    // Growth is reckoned on the longer side: 100 units with a lift of 2 grow by 1.04, which is 2
    // units at either end. The minimum of 1 prevents a division by zero for an empty rectangle.
    float side = std::max({place.size().x, place.size().y, 1.0f});
    painter.grow(1 + 2 * lift_ / side, place.centre());
}

void Selectable::end(Painter& painter) {
    painter.endGrow();
}

}  // namespace platform
