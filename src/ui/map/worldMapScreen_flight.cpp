#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "managers/gameGUI.h"
#include "managers/gameManager.h"
#include "platform/render/camera.h"
#include "ui/map/mapView.h"
#include "ui/map/worldMapScreen.h"

/// The way from the street up to the map, and back. It is counted in frames, since time stands still.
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

Routine worldMapScreen::animateMapCamera() {
    gui_->animating = true;
    const vec3 place = street_->object().position();
    const float size = sizeOf(*street_), pitch = street_->object().angles().x;
    const float end = view_->inside(place.z, size + growth);
    platform::Lowest& volume = engine().audio.volume;

    view_->setOpacity(0);
    for (int frame = gui_->limitMapGeneration || scene().isMatch ? framesUp : 1; frame <= framesUp; ++frame) {
        const float t = static_cast<float>(frame) / framesUp, q = t * t;
        volume.set("pause", 1 - t);
        view_->setOpacity(t);
        view_->fly(place + vec3(0, climb, end - place.z) * q, platform::lerp(pitch, 90, q), streetYaw * (1 - q),
                   size + growth * q);
        if (frame < framesUp) co_await endOfFrame();
    }
    arrive();
}

Routine worldMapScreen::animateMapCameraBack() {
    gui_->animating = true;
    mapPanel.show(false);
    const bool flies = !gui_->limitMapGeneration && !scene().isMatch;
    const vec3 street = street_->object().position();
    const float pitch = street_->object().angles().x, streetSize = sizeOf(*street_);
    const vec2 middle(engine().device.screenWidth() / 2, engine().device.screenHeight() / 2);

    if (flies && view_->showsGlobe()) {
        const float tooFar = view_->size() - static_cast<float>(view_->switchSize);
        for (int frame = 0; frame < framesFromGlobe; ++frame) {
            const float pixels =
                tooFar / framesFromGlobe / view_->size() * static_cast<float>(engine().device.screenWidth());
            view_->zoomMapNew(pixels, 1, middle);
            co_await endOfFrame();
        }
    }
    if (flies) {
        // First over the map to the player, then down.
        const vec3 from = view_->placeNear(street);
        const float size = view_->size(), above = streetSize + growth;
        const vec2 way(street.x - from.x, street.z - from.z);
        const int across = static_cast<int>(std::abs(size - above) * framesPerSize + glm::length(way) * framesPerWay);
        for (int frame = 1; frame <= across; ++frame) {
            const float t = static_cast<float>(frame) / static_cast<float>(across);
            view_->fly(from + vec3(way.x, 0, way.y) * t, 90, 0, platform::lerp(size, above, t));
            co_await endOfFrame();
        }
        for (int frame = 1; frame <= framesDown; ++frame) {
            const float t = static_cast<float>(frame) / framesDown, left = 1 - t,
                        seen = std::clamp(2 * left, 0.0f, 1.0f);
            engine().audio.volume.set("pause", 1 - seen);
            view_->setOpacity(seen);
            view_->fly(street + vec3(0, climb * left, 0), platform::lerp(pitch, 90, left), streetYaw * t,
                       streetSize + growth * left);
            co_await endOfFrame();
        }
    }
    if (!scene().isMatch) {
        view_->giveBack();
        street_->onRequest = false;
        showRun(true);
        transparantLayerPause.show(true);
        for (const char* number : {"3", "2", "1"}) {
            pauseCounter.write(number);
            co_await realSeconds(0.5f);
        }
    }
    returnToStreet();
}

/// Everything as it was before the pause.
void worldMapScreen::returnToStreet() {
    view_->giveBack();
    street_->onRequest = false;
    showRun(true);
    for (LayoutField* part : {&mapPanel, &exitPanel, &transparantLayerPause}) part->show(false);
    gui_->pause = gui_->exiting = gui_->animating = false;
    engine().clock.clearScale("pause");
    engine().audio.volume.clear("pause");
    gui_->checkPhase();
}

}  // namespace game
