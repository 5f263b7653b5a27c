#include "ui/makeGuiSafe.h"

#include "platform/widgets/rectTransform.h"

namespace game {

void makeGuiSafe::onFrame() {
    if (engine().device.safeArea() != lastSafeArea) ApplySafeArea();
}

void makeGuiSafe::ApplySafeArea() {
    const platform::Device& device = engine().device;
    auto* panel = get<platform::RectTransform>();
    if (!panel) return;
    const platform::ScreenArea safe = device.safeArea();
    panel->setOffsets(vec2(0), vec2(0));  // measures the canvas and not what an earlier area has left of it
    float scale = panel->size().x / static_cast<float>(device.screenWidth());
    panel->setOffsets(
        vec2(safe.x, safe.y) * scale,
        -vec2(device.screenWidth() - safe.x - safe.width, device.screenHeight() - safe.y - safe.height) * scale);
    lastSafeArea = safe;
}

}  // namespace game
