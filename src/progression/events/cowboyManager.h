#pragma once

#include "world/gridListener.h"

namespace game {

class Run;

/// The cowboy whom a certain character meets on village roads, for a duel. Beside the coins (tag "moneyManager").
class cowboyManager : public GridListener {
public:
    // --- scene values
    Template cowboyPrefab = nullptr;

    void placeCowboy(float xPos, float zPos);  ///< world x and z

    void onStart() override;
    void onFrame() override;
    void onSpawn(const TileSpawn& thing) override;

private:
    Routine duel();

    Ref<Run> gameManager_;
    Ref<SceneObject> instantiatedCowboy_;  // none: nobody challenges this character
    bool eventstarted_ = false;            // once in a run
};

}  // namespace game
