#pragma once

#include "core/game.h"

namespace platform {
class Camera;
}

namespace game {

class Run;

/// The follow camera (tag "MainCamera"). What it follows is what the rest of the game takes for the player.
class cameraScript : public Component {
public:
    Ref<SceneObject> mainCar;        ///< the followed vehicle or character; none before the player exists
    Ref<SceneObject> boarded;        ///< what the player steps into; counts as him, for what may hide him
    Ref<SceneObject> audioListener;  ///< carries the ears; moves along
    bool useThisScript = false;      ///< scene value: follow at all
    bool mainScene = true;           ///< scene value: camera of a run
    bool gameStarted = false;        ///< the run has started
    float targetSize = 8;            ///< units: half the height of the picture at rest
    float zoomSpeed = 10;            ///< 1/s: how quickly size and field of view follow
    float maxZoomSize = 14;          ///< units: the size at full speed ends here
    float targetFOVSet = 37;         ///< degrees, in a vehicle
    float targetFOVSetWalk = 18;     ///< degrees, on foot
    float afstandXbegin = 1;         ///< 1 angled view, 0 straight down
    float afstandZbegin = 1;         ///< 1 angled view, 0 straight down

    void setPosition(SceneObject& playerToSetAt);  ///< jumps to its place over the followed object
    void changeCamToCar(SceneObject& carToEnter);
    void changeCamToPlayer();
    void showOldFilm(bool on);  ///< its look, for the car that has it
    void changeTime();          ///< the look of an old film on, then off
    void shakeCam(int shakeAmount);
    void startGame() { gameStarted = true; }

    int startPriority() const override { return -10; }  ///< others place it when they start
    void onStart() override;
    void onLateFrame() override;

private:
    void checkQuestProgress();
    float followedSpeed() const;
    vec3 groundPoint() const;
    void stand();
    void zoom(float time);
    void follow(SceneObject* target, float size, float fieldOfView);
    Routine shake(int count);

    Ref<platform::Camera> camera_;
    Ref<Run> gameManager_;
    vec3 ground_{0};        // the point that it looks at, smoothed
    float distance_ = 0;    // units from that point to the camera, level
    float followRate_ = 0;  // 1/s
    float targetFOV_ = 50;  // degrees
    float shakeX_ = 0;      // units
    bool useFixedCamSize_ = false, presentTime_ = true;
};

}  // namespace game
