/*
 * Keeps a fixed pool of pop-ups and lends one out for each score. showScore() takes an inactive
 * one, places it with the camera's rotation and starts it; its onFrame() then moves, scales and
 * fades it. At the end of its life the pop-up switches itself off, and that alone returns it to
 * the pool.
 */
#include "ui/pointGui.h"

#include <algorithm>

#include "platform/render/camera.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/text.h"

namespace game {

namespace {
constexpr float lifetime = 1.3f;  // s
constexpr vec4 white(1), gold(1, 0.82f, 0.2f, 1);
}  // namespace

// --- one pop-up

void scoreGuiEffect::onCreate() {
    auto& canvas = object().add<platform::Canvas>();
    canvas.place = platform::Canvas::Place::world;
    canvas.rect().setSizeDelta(vec2(12, 6));
    SceneObject& line = scene().make("points", &object());
    auto& text = line.add<platform::Text>();
    text.rect().setAnchors(vec2(0), vec2(1));
    text.rect().setSizeDelta(vec2(0));
    text.touchable = false;
    text.outline = 0.06f;
    label_ = text;
}

// The position must be set before, since the onFrame() at the end already moves it. That call also
// replaces the scale and colour left from the last use.
void scoreGuiEffect::show(std::string_view text, bool big) {
    label_->text = text;
    label_->size = big ? 1.5f : 0.9f;
    isBig_ = big;
    age_ = 0;
    setRandomDirection();
    onFrame();
}

// Half the pop-ups drift along z only, a quarter along x only, and a quarter diagonally at half
// strength on both axes.
void scoreGuiEffect::setRandomDirection() {
    platform::Random& random = engine().random;
    speed_ = 2;
    xDir_ = random.range(0, 100) < 50 ? -1.0f : 1.0f;
    if (random.range(0, 100) < 50) xDir_ = 0;
    zDir_ = random.range(0, 100) < 50 ? -1.0f : 1.0f;
    if (xDir_ == 0) return;
    if (random.range(0, 100) > 49) {
        xDir_ *= 0.5f;
        zDir_ *= 0.5f;
    } else {
        zDir_ = 0;
    }
}

void scoreGuiEffect::onFrame() {
    const float time = engine().clock.frameTime();
    age_ += time;
    // The speed falls from 2 to 0.7 within the 1.3 s, which with the factor 3 makes a rise of
    // about 5.3 units.
    speed_ = std::max(speed_ - time, 0.0f);
    object().setPosition(object().position() + vec3(xDir_, 3, zDir_) * (speed_ * time));

    // Grows to 1.25 in 0.12 s, then shrinks back to 1 by about 0.25 s.
    const float pop = age_ < 0.12f ? age_ / 0.12f * 1.25f : std::max(1.0f, 1.25f - (age_ - 0.12f) * 2);
    object().setLocalScale(vec3(std::max(pop, 0.01f)));
    label_->colour = isBig_ ? gold : white;
    // Opaque until the last third of a second: at an age of 1.1 s the alpha is 0.6.
    label_->colour.a = std::clamp((lifetime - age_) * 3, 0.0f, 1.0f);
    if (age_ >= lifetime) object().setActive(false);
}

// --- all of them

void pointGui::onStart() {
    for (int i = 0; i < cacheAmount; ++i) {
        platform::Scene::Birth birth(scene());
        SceneObject& popUp = scene().make("pop-up");
        guiObjects_.emplace_back(popUp.add<scoreGuiEffect>());
        popUp.setActive(false);
    }
}

// When all are busy the score is not shown; no running pop-up is cut short.
scoreGuiEffect* pointGui::getGuiObject() {
    for (const auto& popUp : guiObjects_)
        if (popUp && !popUp->object().isActive()) {
            popUp->object().setActive(true);
            return popUp;
        }
    engine().log.information("no gui object available to show score at location");
    return nullptr;
}

void pointGui::showScore(int scoreAmount, SceneObject* locationToShowAt) {
    SceneObject* eye = mainCamera ? mainCamera.get() : scene().findTagged("MainCamera");
    if (!locationToShowAt || !eye) return;
    scoreGuiEffect* popUp = getGuiObject();
    if (!popUp) return;

    const auto* camera = eye->get<platform::Camera>();
    const vec3 place = locationToShowAt->position();
    popUp->object().setPose(camera && camera->orthographic ? (eye->position() + place) * 0.5f : place, eye->rotation());
    const std::string number = std::to_string(scoreAmount);
    const bool isRound = scoreAmount == 25 || scoreAmount == 75 || scoreAmount == 100;
    // 27 gives a big "smash" above the number, 25 a big number alone, and 30 a small white one.
    const bool isSmash = scoreAmount >= 21 && scoreAmount <= 29 && !isRound;
    popUp->show(isSmash ? "smash\n" + number : number, isSmash || isRound);
}

}  // namespace game
