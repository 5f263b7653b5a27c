#pragma once

#include "platform/math.h"

/// Where things are tied to what holds them: parts of its width and height.
namespace content::anchors {

using platform::vec2;

inline constexpr vec2 topLeft(0, 1), top(0.5f, 1), topRight(1, 1);
inline constexpr vec2 left(0, 0.5f), middle(0.5f), right(1, 0.5f);
inline constexpr vec2 bottomLeft(0, 0), bottom(0.5f, 0), bottomRight(1, 0);

}  // namespace content::anchors
