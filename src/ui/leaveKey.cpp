/*
 * The first press starts a routine that shows the hint for a while; a press while it shows quits.
 */
#include "ui/leaveKey.h"

#include "ui/gameGUI.h"

namespace game {

void leaveKey::press() {
    if (quitHint.isShown()) return engine().device.quit();
    run(ask());
}

/// Who drives off meanwhile wants to stay.
Routine leaveKey::ask() {
    constexpr float patience = 3;  // s
    quitHint.show(true);
    quitHint.showOnly(engine().input.deviceInHand() == platform::Input::keyboard ? 0 : 1);
    // Any phase but "waiting" ends the loop without a wait.
    for (float time = 0; time < patience && get<gameGUI>()->gamePhase == "waiting"; time += engine().clock.frameTime())
        co_await nextFrame();
    quitHint.show(false);
}

}  // namespace game
