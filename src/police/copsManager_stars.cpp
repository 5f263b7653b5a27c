// The wanted level and the row of stars that shows it.

#include <algorithm>

#include "core/deeds.h"
#include "core/moments.h"
#include "core/run.h"
#include "platform/render/camera.h"
#include "platform/widgets/rectTransform.h"
#include "police/copsManager.h"
#include "police/policeLightScriptGui.h"
#include "world/Grid.h"

namespace game {

namespace {

constexpr int inLine = 5;                            // stars
constexpr float starWidth = 40, lineHeight = 42;     // units
constexpr float blinkTime = 0.5f, blinksFor = 2.5f;  // s
constexpr float darkness = 0.3f, darkens = 0.5f;     // of the alien level's corners, and 1/s

}  // namespace

void copsManager::addStar() {
    if (!raiseLevel(1) || currentLevel < maxPossibleLevel) return;
    tellDeed(scene(), mainQuests::alienInvasion);
    run(addVignette());
}

void copsManager::startRoyale() {
    raiseLevel(2 - currentLevel);
}
void copsManager::nextRoyale() {
    raiseLevel(2);
}

/// False when it is as high as it gets.
bool copsManager::raiseLevel(int steps) {
    if (currentLevel >= maxPossibleLevel) return false;
    currentLevel = std::min(currentLevel + steps, maxPossibleLevel);
    if (auto* map = find<Grid>("gridManager")) map->wantedLevel = currentLevel;
    positionStars();
    if (!starsBlinking) blinkStars();
    return true;
}

/// Each line of the shown stars stays in the middle. Two lines are smaller: news and warnings come below them.
void copsManager::positionStars() {
    const float size = currentLevel > inLine ? 0.75f : 1;
    for (int i = 0; i < currentLevel; ++i) {
        SceneObject* star = stars->child(i);
        if (!star) break;
        star->setActive(true);
        const int line = i / inLine, count = std::min(currentLevel - line * inLine, inLine);
        const float fromMiddle = static_cast<float>(i % inLine) - static_cast<float>(count - 1) / 2;
        if (auto* place = star->get<platform::RectTransform>())
            place->setAnchoredPosition(size * vec2(starWidth * fromMiddle, -lineHeight * static_cast<float>(line)));
        star->setLocalScale(vec3(size));
        auto* light = star->get<policeLightScriptGui>();
        if (light && currentLevel == maxPossibleLevel) light->turnAlien();
    }
}

void copsManager::blinkStars() {
    starsBlinking = true;
    delay(&copsManager::stopBlinking, blinksFor);
    blinkOFF();
}

void copsManager::blinkOFF() {
    if (canBlink) stars.show(false);
    delay(&copsManager::blinkON, blinkTime);
}

void copsManager::blinkON() {
    const bool isRunOver = gameManager && gameManager->isGameOver;  // its screen has no stars
    const auto* title = find<Moments>("MainCamera");
    if (canBlink && !isRunOver && !(title && title->coversStars)) stars.show(true);
    if (starsBlinking) delay(&copsManager::blinkOFF, blinkTime);
}

Routine copsManager::addVignette() {
    co_await endOfFrame();
    Ref<platform::Camera> eye = find<platform::Camera>("MainCamera");
    if (!eye) co_return;
    platform::ScreenEffect& corners = eye->effects.vignette;
    corners = {true, 0};
    while (eye && corners.intensity < darkness) {
        corners.intensity = std::min(corners.intensity + darkens * engine().clock.frameTime(), darkness);
        co_await endOfFrame();
    }
}

}  // namespace game
