#pragma once

#include "core/game.h"

namespace game {

class gameManager;

/// The cowboy whom a certain character meets on village roads, for a duel. Beside the coins (tag "moneyManager").
class cowboyManager : public Component {
public:
    // --- scene values
    Template cowboyPrefab = nullptr;

    void placeCowboy(float xPos, float zPos);  ///< world x and z

    void onStart() override;
    void onFrame() override;

private:
    Routine duel();

    Ref<game::gameManager> gameManager;
    Ref<SceneObject> instantiatedCowboy;  // none: nobody challenges this character
    bool eventstarted = false;            // once in a run
};

}  // namespace game
