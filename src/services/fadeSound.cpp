/*
 * Lowers the volume a little each frame until it is 0; starting from 0.5 that takes 0.3 s.
 */
#include "services/fadeSound.h"

#include <algorithm>

namespace game {

Routine fadeSound(Engine& engine) {
    constexpr float time = 0.6f;  // s
    for (float left = engine.audio.volume.value(); left > 0; co_await endOfFrame()) {
        left = std::max(0.0f, left - engine.clock.frameTime() / time);
        engine.audio.volume.set("restart", left);
    }
}

}  // namespace game
