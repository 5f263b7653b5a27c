#include "ui/leaveKey.h"

namespace game {

void leaveKey::press() {
    constexpr float patience = 3;  // s
    if (quitHint.isShown()) return engine().device.quit();
    quitHint.show(true);
    quitHint.showOnly(engine().input.deviceInHand() == platform::Input::keyboard ? 0 : 1);
    delay(&leaveKey::forget, patience);
}

}  // namespace game
