#pragma once

#include <array>

#include "core/game.h"
#include "core/layoutFields.h"
#include "online/matchScores.h"

namespace platform {
class AudioSource;
}

namespace game {

/// What follows a match: the best three rise on their blocks, the player's own points turn into rubies, and the lobby
/// opens again. It outlives the match's scene, and the connection too.
class podium : public Component, public LayoutFields {
public:
    std::array<Ref<SceneObject>, 3> blocks;  ///< scene value: the first place's, the second's, the third's
    float podiumMoveSpeed = 10;              ///< units/s
    Ref<platform::AudioSource> addRubySound;

    void moveUpPodiums();

    void onCreate() override;

private:
    Routine show();
    void setupTop3();
    Routine rise(int place);
    Routine showRubyReward();
    Routine count(const LayoutField& line, int points);
    void checkRubyCounter(int points);

    std::array<float, 3> heights_{};  // units, of the risen blocks
    matchScores::Result result_;
    int total_ = 0, rubyCounter_ = 0;

    LayoutField panelGameOver{this, "panelGameOver"};
    LayoutField firstName{this, "firstName"}, secondName{this, "secondName"}, thirdName{this, "thirdName"};
    LayoutField firstRankIcon{this, "firstRankIcon"}, secondRankIcon{this, "secondRankIcon"};
    LayoutField thirdRankIcon{this, "thirdRankIcon"};
    LayoutField rubyPanel{this, "rubyPanel"};
    LayoutField positionObj{this, "positionObj"};
    LayoutField scoreText{this, "scoreText"}, positionText{this, "positionText"};
    LayoutField survivalText{this, "survivalText"}, wantedPickupText{this, "wantedPickupText"};
    LayoutField totalText{this, "totalText"};
    LayoutField rubyAmountText{this, "rubyAmountText"};
};

}  // namespace game
