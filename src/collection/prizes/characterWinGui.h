#pragma once

#include "core/game.h"

namespace game {

/// The ways out of the prize machine: into the next run or into the garage. Whatever was won is the player's already.
class characterWinGui : public Component {
public:
    Ref<SceneObject> curtain;  ///< scene value: closes before the game begins

    void playBtn();
    void garageButton();

    characterWinGui();
    void onStart() override;
    void onFrame() override;

private:
    Routine LoadMainScene();
    void moveCurtain(std::string_view way);

    bool isLeaving_ = false;
};

}  // namespace game
