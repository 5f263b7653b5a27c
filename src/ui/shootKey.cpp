#include "ui/shootKey.h"

#include <string>

#include "avatar/characterAddOnManager.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/spriteImage.h"
#include "run/gameManager.h"
#include "ui/gameGUI.h"
#include "weapons/carWeaponManager.h"

namespace game {

/// A vehicle's own weapon comes before what is mounted on it.
keyWeapon* shootKey::weapon() const {
    const gameManager* run = get<gameGUI>()->gameManager;
    const SceneObject* player = run ? run->controlled() : nullptr;
    if (!player || !run->isGameStarted || run->isGameOver) return nullptr;
    for (keyWeapon* one : {player->get<keyWeapon>(), static_cast<keyWeapon*>(run->carWeaponManager.get()),
                           static_cast<keyWeapon*>(run->characterAddOnManager.get())})
        if (one && one->isMounted()) return one;
    return nullptr;
}

void shootKey::shoot() {
    if (keyWeapon* held = weapon()) held->shoot();
}

void shootKey::onLateFrame() {
    const gameGUI& gui = *get<gameGUI>();
    const keyWeapon* held = weapon();
    gui.heliShootObj.show(held);
    if (!held) return;
    gui.shootSlider.value(held->loaded(engine().clock));
    if (held->canShoot() != looksReady_ || held->icon() != icon_) paint(held->canShoot(), held->icon());
}

void shootKey::paint(bool isReady, std::string_view icon) {
    looksReady_ = isReady;
    icon_ = icon;
    SceneObject* key = get<gameGUI>()->heliShootButton;
    auto* face = key ? key->get<platform::SpriteImage>() : nullptr;
    auto* button = key ? key->get<platform::Selectable>() : nullptr;
    if (!face || !button) return;
    auto& sprites = engine().interface.sprites;
    const std::string look = isReady ? "buttonRed" : "buttonGrey";
    face->sprite = sprites.find(look);
    button->looks.pressed = sprites.find(look + ".pressed");
    button->looks.highlighted = button->looks.selected = nullptr;
    if (SceneObject* picture = key->findNamed("icon"))
        picture->get<platform::SpriteImage>()->sprite = sprites.find(icon);
}

}  // namespace game
