/*
 * Passes touches on to the gameManager of the same object until the game starts, unless the gui is
 * paused. Fingers are told one by one, then two or more together.
 */
#include "ui/touchListener.h"

#include "run/gameManager.h"
#include "ui/gameGUI.h"

namespace game {

bool touchListener::PointIsOverUI(int x, int y) const {
    return engine().interface.isOver({static_cast<float>(x), static_cast<float>(y)});
}

void touchListener::onFrame() {
    auto* manager = get<gameManager>();
    const auto* gui = find<gameGUI>("mainGui");
    if (!manager || manager->isGameStarted || (gui && gui->pause)) return;
    const auto middle = static_cast<float>(engine().device.screenWidth() / 2);
    const auto touches = engine().input.touches();
    for (const platform::Touch& touch : touches) {
        const vec2 place = touch.position;
        // One finger on the interface ends the frame's work: later fingers and touchBoth() are
        // dropped, earlier ones have been told already.
        if (mpMenuActive || PointIsOverUI(static_cast<int>(place.x), static_cast<int>(place.y))) return;
        if (useTouchBegin && touch.phase == platform::TouchPhase::began) manager->onTouchBegin();
        if (useLeftTouch && place.x < middle) manager->leftTouch();
        if (useRightTouch && place.x > middle) manager->rightToucht();
    }
    if (touches.size() >= 2) manager->touchBoth();
}

}  // namespace game
