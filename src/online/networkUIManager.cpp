/*
 * Keeps btnRandom changing between red and green: flashButton flips flashOn_ and books its own
 * next call before it looks for the button.
 */
#include "online/networkUIManager.h"

#include "platform/widgets/layout.h"
#include "platform/widgets/selectable.h"

namespace game {

void networkUIManager::flashButton() {
    flashOn_ = !flashOn_;
    delay(&networkUIManager::flashButton, 0.55f);
    if (auto* button = btnRandom ? btnRandom->get<platform::Selectable>() : nullptr)
        platform::setFace(*button, flashOn_ ? "buttonRed" : "buttonGreen");
}

}  // namespace game
