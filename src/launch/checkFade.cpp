/*
 * Checks the cover each frame until its alpha is down to 0, then reports once and switches itself
 * off.
 */
#include "launch/checkFade.h"

#include "platform/widgets/canvasGroup.h"
#include "run/gameManager.h"

namespace game {

void checkFade::onFrame() {
    const auto* cover = get<platform::CanvasGroup>();
    if (!cover || cover->alpha > 0) return;
    if (auto* manager = find<gameManager>("gameManager")) manager->sceneLoaded = true;
    switchOn(false);
}

}  // namespace game
