#pragma once

#include "core/layoutFields.h"
#include "platform/widgets/scrollView.h"

namespace game {

/// The list of the daily competition, which glides to the player's place.
class competitionScreen : public Component, public LayoutFields {
public:
    void setupLeaderboardGui();  ///< lists everybody afresh

    void onEnable() override { setupLeaderboardGui(); }
    void onFrame() override;

private:
    SceneObject* addRow(const char* path);
    void beginGliding(int rank);

    LayoutField timeText{this, "timeText"};
    LayoutField leaderboardHolder{this, "leaderboardHolder"};  // the rows

    Ref<SceneObject> ownRow_;
    bool isGliding_ = false;
    float glidesTo_ = 0, glided_ = 0;  // units from the top of the list
};

}  // namespace game
