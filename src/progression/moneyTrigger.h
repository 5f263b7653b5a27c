#pragma once

#include "core/game.h"

namespace game {

class gameManager;

/// A coin: whoever the player is takes it by touching it.
class moneyTrigger : public Component {
public:
    int rarity = 0;  ///< 0..3; worth one coin more than this

    void onCreate() override;
    void onFrame() override;
    void onTrigger(Collider& collider) override;

private:
    bool paysDouble(const Collider& collider) const;

    Ref<game::gameManager> gameManager_;
};

}  // namespace game
