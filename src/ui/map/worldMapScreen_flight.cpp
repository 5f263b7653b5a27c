#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <string>

#include "platform/render/camera.h"
#include "platform/widgets/canvasGroup.h"
#include "ui/gameGUI.h"
#include "ui/map/mapView.h"
#include "ui/map/worldMapScreen.h"

/// The way from the street up to the map, and back. It is counted in frames of a sixtieth of a second, since time
/// stands still.
namespace game {

namespace {

constexpr int framesUp = 120, framesDown = 60, framesFromGlobe = 60;
constexpr float climb = 1600, growth = 2000;  // units that the cameras rise, and that half their picture's height grows
constexpr float framesPerSize = 1 / 200.0f, framesPerWay = 1 / 300.0f;  // over the map, to where the player is
constexpr float streetYaw = -45;                                        // degrees

/// Half the height of what a camera shows of the ground, whether or not it shows far things smaller.
float sizeOf(const platform::Camera& street) {
    const vec3 place = street.object().position(), ahead = street.object().forward();
    if (street.orthographic || ahead.y > -0.1f) return street.size;
    return place.y / -ahead.y * std::tan(street.fieldOfView / 2 * platform::degreesToRadians);
}

}  // namespace

/// Since the last picture. A slow machine leaves some out, and is there as soon.
int worldMapScreen::framesPassed() const {
    return std::max(1, static_cast<int>(std::lround(60 * engine().clock.realFrameTime())));
}

Routine worldMapScreen::animateMapCamera() {
    gui_->animating = true;
    const vec3 place = street_->object().position();
    const float size = sizeOf(*street_), pitch = street_->object().angles().x;
    const float climbs = scene().isMatch ? climb / 4 : climb;
    // In a very wide window the map ends earlier.
    const float grows = std::min(scene().isMatch ? growth / 4 : growth, static_cast<float>(view_->switchSize) - size);
    const float north = view_->inside(place.z, size + grows) - place.z;

    for (int frame = gui_->limitMapGeneration ? framesUp : 1;; frame = std::min(frame + framesPassed(), framesUp)) {
        const float t = static_cast<float>(frame) / framesUp, q = t * t;
        engine().audio.volume.set("pause", savedVolume_ * (1 - t));
        blend(t);
        view_->fly(place + vec3(0, climbs, north) * q, platform::lerp(pitch, 90, q), streetYaw * (1 - q),
                   size + grows * q);
        if (frame == framesUp) break;
        co_await endOfFrame();
    }
    pauseReturn.show(true);
    if (gui_->usesController() && !gui_->exiting) pauseReturn.select();
    gui_->animating = false;
}

/// From the globe back to the map, then on.
Routine worldMapScreen::animateMapCameraBack() {
    gui_->animating = true;
    if (gui_->limitMapGeneration) {
        run(countDown());
        co_return;
    }
    const auto width = static_cast<float>(engine().device.screenWidth());
    constexpr float surely = 1;  // units, or rounding could leave the globe there all the way down
    const float tooFar = view_->size() - static_cast<float>(view_->switchSize) + surely;
    for (int left = view_->showsGlobe() ? framesFromGlobe : 0; left > 0;) {
        const int frames = std::min(framesPassed(), left);
        left -= frames;
        view_->zoomMapNew(tooFar * static_cast<float>(frames) / framesFromGlobe / view_->size() * width, 1);
        co_await endOfFrame();
    }
    run(flyDown());
}

/// Over the map to the player, then down.
Routine worldMapScreen::flyDown() {
    const vec3 street = street_->object().position(), from = view_->placeNear(street);
    const vec3 way(street.x - from.x, 0, street.z - from.z);
    const float pitch = street_->object().angles().x, streetSize = sizeOf(*street_);
    const float size = view_->size(), above = streetSize + growth;
    const int across = static_cast<int>(std::abs(size - above) * framesPerSize + glm::length(way) * framesPerWay);
    for (int frame = 1; frame <= across; frame += framesPassed()) {
        const float t = static_cast<float>(frame) / static_cast<float>(across);
        view_->fly(from + way * t, 90, 0, platform::lerp(size, above, t));
        co_await endOfFrame();
    }
    for (int frame = 1; frame <= framesDown; frame += framesPassed()) {
        const float t = static_cast<float>(frame) / framesDown, left = 1 - t, seen = std::min(2 * left, 1.0f);
        engine().audio.volume.set("pause", savedVolume_ * (1 - seen));
        blend(seen);
        view_->fly(street + vec3(0, climb * left, 0), platform::lerp(pitch, 90, left), streetYaw * t,
                   streetSize + growth * left);
        co_await endOfFrame();
    }
    run(countDown());
}

/// From the street (0) to the map (1).
void worldMapScreen::blend(float map) {
    view_->setOpacity(map);
    miniMap->get<platform::CanvasGroup>()->alpha = 1 - map;
}

/// The player sees where he is before time goes on. A match has not waited for him.
Routine worldMapScreen::countDown() {
    showStreet();
    if (!scene().isMatch) {
        transparantLayerPause.show(true);
        for (int left = 3; left > 0; --left) {
            pauseCounter.write(std::to_string(left));
            co_await realSeconds(0.5f);
        }
        transparantLayerPause.show(false);
    }
    driveOn();
}

void worldMapScreen::showStreet() {
    blend(0);
    view_->giveBack();
    street_->onRequest = false;
}

void worldMapScreen::driveOn() {
    gui_->animating = false;
    menu.show(!scene().isMatch);  // which has no main screen
    gui_->checkPhase();
    acting.show(true);
    const bool isOnMainScreen = gui_->gamePhase == Phase::waiting && !scene().isMatch;
    if (isOnMainScreen && gui_->usesController()) gui_->clearPauseBtn.select();
    engine().clock.clearScale("pause");
    engine().audio.volume.clear("pause");
}

}  // namespace game
