#include "online/networkUIManager.h"

#include "platform/widgets/selectable.h"
#include "platform/widgets/spriteImage.h"

namespace game {

void networkUIManager::flashButton() {
    flashOn_ = !flashOn_;
    delay(&networkUIManager::flashButton, 0.55f);
    auto* button = btnRandom ? btnRandom->get<platform::Selectable>() : nullptr;
    auto* face = btnRandom ? btnRandom->get<platform::SpriteImage>() : nullptr;
    if (!button || !face) return;
    platform::Sprites& sprites = engine().interface.sprites;
    const std::string look = flashOn_ ? "buttonRed" : "buttonGreen";
    face->sprite = sprites.find(look);
    button->looks = {sprites.find(look + ".highlighted"), sprites.find(look + ".pressed"),
                     sprites.find(look + ".selected"), sprites.find(look + ".disabled")};
}

}  // namespace game
