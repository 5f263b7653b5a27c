#pragma once

#include <vector>

#include "core/game.h"

namespace platform {
class Text;
}

namespace game {

/// A number that rises from where points were earned, and fades.
class scoreGuiEffect : public Component {
public:
    void show(std::string_view text, bool big);
    void setRandomDirection();

    void onCreate() override;
    void onFrame() override;

private:
    Ref<platform::Text> label_;
    float xDir_ = 0, zDir_ = 0;  // sideways drift along the world's axes
    float speed_ = 0;            // units/s, runs out
    float age_ = 0;              // s
    bool isBig_ = false;
};

/// The pop-ups of a scene, made once and used in turn.
class pointGui : public Component {
public:
    int cacheAmount = 10;         ///< scene value: pop-ups at once
    Ref<SceneObject> mainCamera;  ///< they face it

    void showScore(int scoreAmount, SceneObject* locationToShowAt);

    void onStart() override;

private:
    scoreGuiEffect* getGuiObject();

    std::vector<Ref<scoreGuiEffect>> guiObjects_;
};

}  // namespace game
