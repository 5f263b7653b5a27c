#pragma once

#include "robotPlayer.h"

namespace game {

/// The whole game, in a bare lobby: there is no world behind it, so that many find room in one process.
void loadLobby(platform::Engine& engine);

/// Plays online as a person does: looks for a match, flees while it is wanted, and else hunts whoever is. It drives by
/// keys; beside a wanted player who has come to a stand it gets out and arrests him.
class MatchPlayer {
public:
    explicit MatchPlayer(platform::Engine& engine, uint64_t seed = 1)
        : engine_(engine), driver_(engine, RobotPlayer::good, seed) {}

    void play();  ///< before each frame

private:
    void findMatch();
    SceneObject* prey() const;
    void drive();
    void walk();
    vec3 wayRound(const vec3& way);
    void walkTowards(const vec3& way);
    void press(platform::Key key);

    platform::Engine& engine_;
    RobotPlayer driver_;
    double nextThought_ = 0, gotOut_ = 0;           // s of game time
    vec3 stood_{0};                                 // where he was at his last look round
    double nextLook_ = 0;                           // s of game time
    float aside_ = 0;                               // degrees, round what stands in his way
    platform::Key pressed_ = platform::Key::other;  // let go in the next frame
};

}  // namespace game
