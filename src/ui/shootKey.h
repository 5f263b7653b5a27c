#pragma once

#include <vector>

#include "core/game.h"

namespace game {

class keyWeapon;

/// The shoot key, beside the `gameGUI`: shows whenever the player has something to shoot with, what, and how far
/// it has loaded. It asks anew in each frame, so nobody else shows or hides it. One press fires all that is loaded.
class shootKey : public Component {
public:
    void shoot();

    void onLateFrame() override;

private:
    std::vector<keyWeapon*> weapons() const;
    void paint(bool isReady, std::string_view icon);

    bool looksReady_ = true;
    std::string_view icon_;
};

}  // namespace game
