#pragma once

#include <algorithm>

#include "platform/input/input.h"

namespace platform {

/// The player wants to leave where he is: Escape, or a gamepad's key for it.
inline bool wentBack(const Input& input) {
    return std::any_of(input.devices().begin(), input.devices().end(), [&](int device) {
        return device == Input::keyboard ? input.wentDown(Key::escape) : input.wentDown(device, PadButton::east);
    });
}

}  // namespace platform
