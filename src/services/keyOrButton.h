#pragma once

#include <algorithm>

#include "platform/input/input.h"

namespace game {

/// In this frame, on the keyboard or on any gamepad.
inline bool wentDown(const platform::Input& input, platform::Key key, platform::PadButton button) {
    return input.wentDown(key) || std::ranges::any_of(input.devices(), [&](int device) {
               return device != platform::Input::keyboard && input.wentDown(device, button);
           });
}

}  // namespace game
