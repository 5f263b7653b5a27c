/*
 * Computes the offset from the clock's total time instead of adding to it each frame, so frame
 * rate doesn't change the speed.
 */
#include "older/scrollTexture.h"

#include "platform/render/meshRenderer.h"

namespace game {

void scrollTexture::onFrame() {
    const auto time = static_cast<float>(engine().clock.now());
    if (auto* surface = get<platform::MeshRenderer>())
        surface->material().textureOffset = vec2(time * xScroll, time * zScroll);
}

}  // namespace game
