/*
 * Gathers the weapons at hand in each late frame and makes the key follow them. The first in the
 * list gives the slider and the picture, while the colour tells whether at least one of them can
 * shoot. shoot() gathers the list again, so a press acts on what is held at that moment.
 */
#include "ui/shootKey.h"

#include <algorithm>
#include <string>

#include "avatar/characterAddOnManager.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/spriteImage.h"
#include "run/gameManager.h"
#include "ui/gameGUI.h"
#include "weapons/carWeaponManager.h"

namespace game {

/// What the player has at hand. A vehicle's own weapon comes before what is mounted on it.
std::vector<keyWeapon*> shootKey::weapons() const {
    const gameManager* run = get<gameGUI>()->gameManager;
    const SceneObject* player = run ? run->controlled() : nullptr;
    if (!player || !run->isGameStarted || run->isGameOver) return {};
    std::vector<keyWeapon*> held{player->get<keyWeapon>(), find<carWeaponManager>("equipment"),
                                 find<characterAddOnManager>("equipment")};
    // This also drops what was not found, and keeps the order, so held[0] is the vehicle's own
    // weapon if it has one.
    std::erase_if(held, [](const keyWeapon* one) { return !one || !one->isMounted(); });
    return held;
}

void shootKey::shoot() {
    for (keyWeapon* one : weapons()) one->shoot();
}

void shootKey::onLateFrame() {
    const gameGUI& gui = *get<gameGUI>();
    const std::vector<keyWeapon*> held = weapons();
    gui.heliShootObj.show(!held.empty());
    if (held.empty()) return;
    gui.shootSlider.value(held[0]->loaded(engine().clock));
    const bool isReady = std::ranges::any_of(held, &keyWeapon::canShoot);
    if (isReady != looksReady_ || held[0]->icon() != icon_) paint(isReady, held[0]->icon());
}

void shootKey::paint(bool isReady, std::string_view icon) {
    // Both are stored before the key is looked for, so a missing key is not tried again in each
    // frame. icon_ is only a view: the text behind it has to outlive this call.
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
