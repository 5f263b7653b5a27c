#pragma once

#include <array>

#include "core/game.h"
#include "core/layoutFields.h"
#include "online/matchScores.h"

namespace platform {
class AudioSource;
class Camera;
}  // namespace platform

namespace game {

/// What follows a match: the best three rise on their blocks, the player's own points turn into rubies, and the lobby
/// opens again. It outlives the match's scene, and the connection too.
class podium : public Component, public LayoutFields {
public:
    std::array<Ref<SceneObject>, 3> blocks;  ///< scene value: the first place's, the second's, the third's
    float podiumMoveSpeed = 10;              ///< units/s, on a wide screen
    Ref<platform::Camera> eye;               ///< scene value: films them
    Ref<SceneObject> confetti;               ///< scene value: flies for the winner
    Ref<platform::AudioSource> addRubySound;

    void moveUpPodiums();

    void onCreate() override;
    void onLateFrame() override;

private:
    Routine show();
    void setupTop3();
    Routine rise(int place, float speed);
    void celebrate();
    Routine playPodiumSoundDelayed(float pitch);
    Routine showRubyReward();
    void sparkleBeside(const LayoutField& line) const;
    Routine count(const LayoutField& line, int points);
    void checkRubyCounter(int points);

    std::array<float, 3> heights_{};  // units, of the risen blocks
    matchScores::Result result_;
    int total_ = 0, rubyCounter_ = 0;

    /// Tells on a block who stands on it.
    struct Sign {
        LayoutField top;   // where the block's top is on the screen
        LayoutField card;  // marked when it is the player's own
        LayoutField name, rankIcon;
    };
    std::array<Sign, 3> signs_{{
        {{this, "firstSign"}, {this, "firstCard"}, {this, "firstName"}, {this, "firstRankIcon"}},
        {{this, "secondSign"}, {this, "secondCard"}, {this, "secondName"}, {this, "secondRankIcon"}},
        {{this, "thirdSign"}, {this, "thirdCard"}, {this, "thirdName"}, {this, "thirdRankIcon"}},
    }};
    LayoutField panelGameOver{this, "panelGameOver"}, winnersCrown{this, "winnersCrown"};
    LayoutField rubyPanel{this, "rubyPanel"};
    LayoutField positionObj{this, "positionObj"};
    LayoutField scoreText{this, "scoreText"}, positionText{this, "positionText"};
    LayoutField survivalText{this, "survivalText"}, wantedPickupText{this, "wantedPickupText"};
    LayoutField totalText{this, "totalText"};
    LayoutField counterParticles{this, "counterParticles"};  // beside the line that is being counted
    LayoutField rubyAmountText{this, "rubiesWon"};           // the season pass beside it shows all that he has
};

}  // namespace game
