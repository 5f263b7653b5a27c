#pragma once

#include <optional>

#include "core/game.h"

namespace game {

/// Blends the main camera between the angled view, which has no perspective, and the view from above, which has one.
class cameraProjectionChange : public Component {
public:
    float ProjectionChangeTime = 0.5f;  ///< s
    bool alwaysTD = false;              ///< the player has fixed the view from above
    bool alwaysAV = false;              ///< the player has fixed the angled view

    void changeView();  ///< to the other view, unless the player has fixed one or the zombies are out

    int startPriority() const override { return -20; }  // reads the camera's place before anybody moves it
    void onStart() override;
    void onPhysicsStep() override;

private:
    void show(float above);

    bool isChanging_ = false;     // the other view is wanted
    std::optional<float> blend_;  // 0..1 while it blends
    float height_ = 50;           // units: height of the angled view
    float baseAngleX_ = 50;       // degrees: its pitch
    static constexpr float heightAbove = 50;
};

}  // namespace game
