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
    void toggle();       ///< opens or closes, but not while the view flies
    void toggleExit();   ///< asks whether to give up, or no longer
    void closeAtOnce();  ///< without a way back

    bool isAtRest() const;  ///< the player's hands move the map

    void onStart() override;
    void onFrame() override;
    void onApplicationPause(bool paused) override { isAside_ = paused; }

private:
    bool canOpen() const;
    bool canGiveUp() const;  // there is a run, or a match
    void open();
    void close();
    void hideMap();

    // worldMapScreen_flight.cpp
    Routine animateMapCamera();
    Routine animateMapCameraBack();
    Routine flyDown();
    Routine countDown();
    int framesPassed() const;
    void blend(float map);
    void showStreet();
    void driveOn();

    Ref<gameGUI> gui_;
    Ref<mapView> view_;
    Ref<mapObjectManager> marks_;
    Ref<platform::Camera> street_;

    float savedVolume_ = 1;  // 0..1, of the street
    bool isAside_ = false;   // the window is

    LayoutField menu{this, "menu"};      // all that shows before a run
    LayoutField acting{this, "acting"};  // the keys and prompts of a run
    LayoutField score{this, "score"};
    LayoutField money{this, "money"};
    LayoutField miniMap{this, "map"};
    LayoutField mapPanel{this, "mapPanel"};
    LayoutField mapCross{this, "mapCross"};
    LayoutField stopGameBtn{this, "stopGameBtn"};
    LayoutField exitPanel{this, "exitPanel"};  // asks whether to give up
    LayoutField cancelExitBtn{this, "cancelExitBtn"};
    LayoutField pauseReturn{this, "pauseReturn"};
    LayoutField transparantLayerPause{this, "transparantLayerPause"};  // dims the street for the count-down
    LayoutField pauseCounter{this, "pauseCounter"};
};

}  // namespace game
