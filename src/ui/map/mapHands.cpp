#include "ui/map/mapHands.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "services/keyOrButton.h"
#include "ui/gameGUI.h"
#include "ui/map/mapObjectManager.h"
#include "ui/map/mapView.h"
#include "ui/map/worldMapScreen.h"

namespace game {

namespace {

using platform::Input;
using platform::Key;
using platform::PadButton;
using platform::Touch;
using platform::TouchPhase;

constexpr float tapLasts = 0.3f;      // s, at most
constexpr float tapTrembles = 0.01f;  // of the screen's width
constexpr float pinchSpeed = 2;
constexpr float keySpeed = 1.2f;                // sizes of the picture a second
constexpr float keyZoom = 900;                  // pixels a second that two fingers would move apart
constexpr float mapSlows = 10, globeSlows = 5;  // 1/s, when it has been let go

/// Nearer (1) or further (-1): R and F, the triggers or the right stick.
float zoomOf(const Input& input) {
    auto zoom = static_cast<float>(input.isHeld(Key::r) - input.isHeld(Key::f));
    for (int pad : input.devices()) {
        if (pad == Input::keyboard) continue;
        zoom += input.trigger(pad, platform::Trigger::right) - input.trigger(pad, platform::Trigger::left);
        zoom += input.stick(pad, platform::Stick::right).y;
    }
    return std::clamp(zoom, -1.0f, 1.0f);
}

}  // namespace

void mapHands::onStart() {
    screen_ = get<worldMapScreen>();
    marks_ = find<mapObjectManager>("worldMap");
    view_ = marks_ ? marks_->get<mapView>() : nullptr;
}

void mapHands::onFrame() {
    if (!view_ || !screen_->isAtRest() || scene().isMatch) {  // the map of a match stands still
        panFingerId_ = -1;
        continueMove_ = wasZoomingLastFrame_ = false;
        return;
    }
    touchMap2();
    useKeys();
    if (continueMove_) coast();
}

// --- fingers, the mouse and its wheel

void mapHands::touchMap2() {
    const auto& touches = engine().input.touches();
    if (touches.size() == 2) return pinch(touches[0], touches[1]);
    wasZoomingLastFrame_ = false;
    if (touches.size() == 1) drag(touches[0]);
}

void mapHands::drag(const Touch& touch) {
    if (touch.phase == TouchPhase::began) {
        continueMove_ = false;
        panFingerId_ = engine().interface.isOver(touch.position) ? -1 : touch.finger;
        touchBegan_ = lastPanPosition_ = touch.position;
        touchTimeBegin_ = engine().clock.realNow();
        continueMoveVector_ = vec2(0);
    }
    if (touch.finger != panFingerId_) return;
    const vec2 way = (lastPanPosition_ - touch.position) * view_->unitsPerPixel();
    lastPanPosition_ = touch.position;
    if (way != vec2(0)) {
        view_->moveMapNew(way);
        continueMoveVector_ = way / std::max(engine().clock.realFrameTime(), 0.001f);
    }
    if (touch.phase != TouchPhase::ended) return;
    panFingerId_ = -1;
    continueMove_ = true;
    if (isTap(touch)) marks_->setPointer(touch.position);
}

bool mapHands::isTap(const Touch& touch) const {
    const float way = glm::distance(touch.position, touchBegan_) / static_cast<float>(engine().device.screenWidth());
    return engine().clock.realNow() - touchTimeBegin_ < tapLasts && way < tapTrembles && !view_->showsGlobe() &&
           !cantSetPointer;
}

/// Two fingers move the map with their middle and bring it nearer as they part. The wheel puts down two of its own.
void mapHands::pinch(const Touch& first, const Touch& second) {
    const std::array<vec2, 2> now{first.position, second.position};
    const vec2 middle = (now[0] + now[1]) / 2.0f;
    continueMove_ = false;
    panFingerId_ = -1;  // the finger that stays drags no further
    if (std::exchange(wasZoomingLastFrame_, true)) {
        const auto& before = lastZoomPositions_;
        const float apart = glm::distance(now[0], now[1]) - glm::distance(before[0], before[1]);
        const vec2 way = (before[0] + before[1]) / 2.0f - middle;
        if (way != vec2(0)) view_->moveMapNew(way * view_->unitsPerPixel());
        if (apart != 0) view_->zoomMapNew(apart, pinchSpeed);
    }
    lastZoomPositions_ = now;
}

void mapHands::coast() {
    const float time = engine().clock.realFrameTime();
    view_->moveMapNew(continueMoveVector_ * time);
    continueMoveVector_ *= std::exp(-(view_->showsGlobe() ? globeSlows : mapSlows) * time);
    continueMove_ = glm::length(continueMoveVector_) > view_->unitsPerPixel();
}

Routine mapHands::resetPointerCR() {
    cantSetPointer = true;
    co_await realSeconds(0.2f);
    cantSetPointer = false;
}

// --- keys and gamepads

void mapHands::useKeys() {
    const Input& input = engine().input;
    const float time = engine().clock.realFrameTime();
    if (const vec2 way = input.way(); way != vec2(0)) view_->moveMapNew(way * (keySpeed * view_->size() * time));
    if (const float zoom = zoomOf(input); zoom != 0) view_->zoomMapNew(zoom * keyZoom * time, 1);
    if (!view_->showsGlobe() && wentDown(input, Key::space, PadButton::west))
        marks_->setPointer(vec2(engine().device.screenWidth(), engine().device.screenHeight()) / 2.0f);
}

}  // namespace game
