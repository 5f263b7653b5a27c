#pragma once

#include "core/layoutFields.h"

namespace platform {
class Camera;
}

namespace game {

class gameGUI;
class mapObjectManager;
class mapView;

/// The pause, beside the `gameGUI`: the view rises from the street until the whole world lies below, and sinks back
/// when the player drives on. Time stands still meanwhile, except in a match.
class worldMapScreen : public Component, public LayoutFields {
public:
    void toggle();       ///< opens or closes; whoever can't wait for the view is taken to where it leads
    void toggleExit();   ///< asks whether to give up, or no longer
    void closeAtOnce();  ///< without a way back

    bool isAtRest() const;  ///< the player's hands move the map

    void onStart() override;
    void onFrame() override;
    void onApplicationPause(bool paused) override;

private:
    bool canOpen() const;
    bool canGiveUp() const;  // there is a run, or a match
    void open();
    void showRun(bool on);
    void showHints();

    // worldMapScreen_flight.cpp
    Routine animateMapCamera();
    Routine animateMapCameraBack();
    Routine flyDown();
    Routine countDown();
    int framesPassed() const;
    void showStreet();
    void returnToStreet();

    Ref<gameGUI> gui_;
    Ref<mapView> view_;
    Ref<mapObjectManager> marks_;
    Ref<platform::Camera> street_;

    LayoutField menu{this, "menu"};  // all that shows before a run
    LayoutField hud{this, "hud"};    // all that shows during one
    LayoutField mapPanel{this, "mapPanel"};
    LayoutField mapHint{this, "mapHint"};  // tells how to set a goal, then what waits there
    LayoutField mapTask{this, "mapTask"};
    LayoutField mapCross{this, "mapCross"};
    LayoutField stopGameBtn{this, "stopGameBtn"};
    LayoutField exitPanel{this, "exitPanel"};  // asks whether to give up
    LayoutField cancelExitBtn{this, "cancelExitBtn"};
    LayoutField pauseReturn{this, "pauseReturn"};
    LayoutField transparantLayerPause{this, "transparantLayerPause"};  // dims the street for the count-down
    LayoutField pauseCounter{this, "pauseCounter"};
};

}  // namespace game
