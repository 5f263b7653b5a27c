/*
 * Keeps a line in the stage's list while it is enabled.
 */
#include "platform/render/lineRenderer.h"

#include "platform/engine.h"

namespace platform {

void LineRenderer::onEnable() {
    engine().stage.lines.push_back(this);
}
void LineRenderer::onDisable() {
    std::erase(engine().stage.lines, this);
}

}  // namespace platform
