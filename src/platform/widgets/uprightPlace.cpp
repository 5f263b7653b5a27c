/*
 * Switches a widget between two places by the screen's shape, and acts only when shape or scale
 * changes.
 */
#include "platform/widgets/uprightPlace.h"

#include <algorithm>

#include "platform/engine.h"

namespace platform {

void UprightPlace::arrange() {
    const vec2 screen = engine().interface.screenSize();
    const bool isUpright = screen.y > screen.x;
    // With scale 1.5 and tall 2, a 1000 by 1600 screen gives 1.5 * 0.8 = 1.2.
    const float grown = isUpright ? scale_ * std::min(screen.y / (screen.x * tall_), 1.0f) : 1;
    if (isUpright == isUpright_ && grown == grown_) return;
    isUpright_ = isUpright;
    grown_ = grown;
    placeAt(rect(), isUpright ? upright_ : lying_);
    object().setLocalScale(vec3(grown));
}

}  // namespace platform
