#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/activities.h"
#include "core/layoutFields.h"
#include "world/gridListener.h"

namespace game {

class activityEvent;
class gameManager;

/// The activity events (tag "activityEventManager"). Each game is a component beside this one; here is what they share:
/// the beginning, the panel, the clock, the outcome, and that all is afterwards as it was before. One runs at a time.
class ActivityEventManager : public GridListener, public Activities, public LayoutFields {
public:
    int score = 0;     ///< its points, paid into the run at its end
    int timeLeft = 0;  ///< s
    bool runs(Activity activity) const override;

    std::vector<vec2> targetPoints;       ///< route of the race in cells, from the finish on; from the world map
    std::vector<vec3> firePositionsList;  ///< where it may burn; from the world map

    bool begin(Activity activity, SceneObject& vehicle) override;
    void doDeed(Activity activity) override;
    void endWithRun() override;
    void activateCowboyEvent();  ///< a duel, from which the police keep away

    void smashZombie() override;
    void failZombies() override;
    void addCopDestroyedByTank() override;
    void stopRobbers() override;

    // --- for the games
    void addScore(int amount);
    void showScore(const std::string& text);
    void showTime(const std::string& text);
    void showProgress(const std::string& text);
    void succeedMission();
    void failMission(std::string_view outcome = "mission failed");
    void finish(std::string_view outcome);  ///< over, neither won nor lost

    void onStart() override;
    void onFrame() override;
    void onMap(const Grid& map) override;

    LayoutField activityScore{this, "activityScore"};

private:
    bool start(activityEvent& event, SceneObject& vehicle);
    void counter();
    void enableActivityGui();
    Routine stopEvent();
    void giveBackStreets();
    void leadTo(SceneObject* goal);  // the arrow does; to none, it is gone
    void callOffPolice(bool on);
    void resetCops();
    void showTitle(std::string_view text);

    Ref<game::gameManager> run_;
    Ref<activityEvent> current_;  // until all is as before

    LayoutField activityGuiObj{this, "activityGuiObj"};        // the panel
    LayoutField activityTimer{this, "activityTimer"};          // time, place in the race, or the outcome
    LayoutField activityClock{this, "activityClock"};          // tells that it is the time
    LayoutField activityRightText{this, "activityRightText"};  // how far the game has got
    LayoutField copStars{this, "copStars"};
};

}  // namespace game
