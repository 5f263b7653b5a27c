/*
 * Fades a panel's opacity in or out over several frames, as a routine that replaces the one still
 * running. Touches are switched at the end of a fade, once the opacity has reached its limit.
 */
#include "services/fadePanel.h"

#include <algorithm>

#include "platform/widgets/canvasGroup.h"

namespace game {

namespace {
constexpr float speed = 5;  // of the opacity, per second
}

void fadePanel::fadeMe() {
    start(fade());
}
void fadePanel::defadeMe() {
    start(deFade());
}

/// The last wish counts: two fades against each other would never end.
void fadePanel::start(Routine routine) {
    endRoutine(running_);
    running_ = run(std::move(routine));
}

// Adds the canvas group on first use, so a panel without one can fade too.
platform::CanvasGroup& fadePanel::group() {
    auto* group = get<platform::CanvasGroup>();
    return group ? *group : object().add<platform::CanvasGroup>();
}

Routine fadePanel::fade() {
    while (group().alpha > 0) {
        group().alpha -= speed * engine().clock.frameTime();
        co_await nextFrame();
    }
    group().interactable = group().blocksTouches = false;
    if (shouldDeactivate) object().setActive(false);
}

Routine fadePanel::deFade() {
    co_await seconds(0.2f);
    group().interactable = false;
    while (group().alpha < 1) {
        // Held at exactly 1. From 0 the way up takes 0.2 s, after the wait of 0.2 s.
        group().alpha = std::min(group().alpha + speed * engine().clock.frameTime(), 1.0f);
        co_await nextFrame();
    }
    group().interactable = group().blocksTouches = true;
}

}  // namespace game
