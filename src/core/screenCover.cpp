/*
 * Switches lower overlay canvases off and remembers them for lift.
 */
#include "core/screenCover.h"

#include "platform/widgets/canvas.h"

namespace game {

using platform::Canvas;

void screenCover::put(const Canvas& over) {
    lift();
    for (auto* canvas : over.scene().all<Canvas>())
        if (canvas->isOn() && canvas->place == Canvas::Place::overlay && canvas->order < over.order)
            covered_.emplace_back(canvas);
    for (Canvas* canvas : covered_) canvas->switchOn(false);
}

void screenCover::lift() {
    for (Canvas* canvas : covered_)
        if (canvas) canvas->switchOn(true);
    covered_.clear();
}

}  // namespace game
