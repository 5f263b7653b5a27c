#pragma once

#include "core/game.h"

namespace platform {
class RigidBody;
}

namespace game {

/// The upper end of a ramp: throws every vehicle that drives into it, and celebrates the player's jumps.
class vlonderJumpTrigger : public Component {
public:
    float minJumpSpeed = 25;  ///< scene value: units/s; slower vehicles jump at 20
    bool isTruck = false;     ///< scene value: the ramp of a lorry, which throws further than high

    void onTrigger(Collider& other) override;
    void invokedNotification();

private:
    void letPass();
    void stopOthers() { switchFenders(true); }
    void switchFenders(bool on) const;
    void launch(platform::RigidBody& body, bool isPlayers) const;
    float takeOffSpeed(float speed, bool isPlayers) const;
    void reward(platform::RigidBody& body);
    void celebrateBigAir(platform::RigidBody& body);
    void celebrateStunt();
    void showEvent(std::string text, int score);
    void suggestStunt();
};

}  // namespace game
