#pragma once

#include "platform/widgets/sprite.h"

namespace content {

/// What shines behind presents and prizes: "glow" and "rays".
void addPrizePictures(platform::Sprites& sprites);

}  // namespace content
