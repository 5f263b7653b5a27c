#pragma once

#include <cstdint>

namespace platform {

/// The keys of a keyboard by their place on an English one; `other` is any key without a name of its own.
// clang-format off
enum class Key : uint8_t {
    other,
    a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t, u, v, w, x, y, z,
    digit0, digit1, digit2, digit3, digit4, digit5, digit6, digit7, digit8, digit9,
    f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12,
    upArrow, downArrow, leftArrow, rightArrow,
    space, enter, escape, tab, backspace, deleteKey, home, end,
    leftShift, rightShift, leftCtrl, rightCtrl, leftAlt, rightAlt,
    count
};

/// The buttons of a gamepad by their place, so that they mean the same on every maker's pad.
enum class PadButton : uint8_t {
    south, east, west, north,
    start, select,
    leftShoulder, rightShoulder,
    leftStick, rightStick,  ///< pressing the stick itself
    up, down, left, right,  ///< the direction cross
    count
};

// clang-format on

enum class Stick : uint8_t { left, right, count };
enum class Trigger : uint8_t { left, right, count };

}  // namespace platform
