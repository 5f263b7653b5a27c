#include "ui/map/mapView.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/render/camera.h"
#include "platform/render/meshRenderer.h"
#include "ui/gameGUI.h"
#include "world/Grid.h"

namespace game {

namespace {

constexpr float nearest = 1000;         // units: size of the picture of a small part of the map
constexpr float blend = 1000;           // units of size over which the map turns into the globe
constexpr float globeDistance = 20000;  // units
constexpr float steepest = 80;          // degrees that the globe tilts
constexpr float dragSpeed = 3.9f;       // sizes that a finger moves the map by on its way across the screen
constexpr float unitsPerDegree = 200;   // that the globe tilts
constexpr float mostTilt = 9.9f;        // degrees at once

}  // namespace

float mapView::size() const {
    return mapCamera->size;
}
vec3 mapView::place() const {
    return mapCamera->object().position();
}
bool mapView::showsGlobe() const {
    return size() > static_cast<float>(switchSize) && !gui_->limitMapGeneration;
}
float mapView::unitsPerPixel() const {
    return size() * dragSpeed / static_cast<float>(engine().device.screenWidth());
}

// --- coming and going

void mapView::takeOver(const platform::Camera& street) {
    gui_ = find<gameGUI>("mainGui");
    map_ = find<Grid>("gridManager");
    streetLight_ = engine().stage.ambient;
    measure();
    for (platform::Camera* camera : {mapCamera.get(), copyCamera.get()}) {
        camera->object().setPose(street.object().position(), street.object().rotation());
        camera->size = street.size;
        camera->object().setActive(true);
    }
    const auto width = static_cast<float>(map_->mapSizeX());
    copy_ = street.object().position().x < width / 2 ? width : 0;  // there is more of the map around it
    copyCamera->layers = normalMask;
    copyCamera->background = skyColor;
    realMap->setActive(!gui_->limitMapGeneration);
}

void mapView::giveBack() {
    for (platform::Camera* camera : {mapCamera.get(), copyCamera.get()}) camera->object().setActive(false);
    globeParent->setActive(false);
    realMap->setActive(false);
    if (lightManager) lightManager->setActive(true);
    engine().stage.ambient = streetLight_;
}

void mapView::fly(const vec3& place, float pitch, float yaw, float size) {
    for (platform::Camera* camera : {mapCamera.get(), copyCamera.get()}) {
        const float aside = camera == mapCamera ? copy_ : 0;
        camera->object().setPose(place + vec3(aside, 0, 0), platform::rotationOf(pitch, yaw));
        camera->size = size;
    }
}

vec3 mapView::placeNear(const vec3& street) {
    const auto width = static_cast<float>(map_->mapSizeX());
    copy_ = std::abs(place().x - street.x) > width / 2 ? width : 0;
    return place() - vec3(copy_, 0, 0);
}

float mapView::inside(float z, float size) const {
    const auto height = static_cast<float>(map_->mapSizeY()), edge = static_cast<float>(map_->edgeSize());
    const float up = std::min(size, height / 2);
    return std::clamp(z, up - edge, height - edge - up);
}

void mapView::setOpacity(float alpha) {
    copyCamera->onRequest = alpha >= 1;  // nobody draws what he can't see
    mapCamera->onRequest = alpha <= 0;
    if (alpha == std::exchange(alpha_, alpha)) return;
    for (auto* look : object().allInChildren<platform::MeshRenderer>(true)) look->material().colour.a = alpha;
    ground->material().surface = alpha < 1 ? platform::Surface::transparent : platform::Surface::solid;
}

// --- the player's hands

void mapView::measure() {
    const auto& device = engine().device;
    const int half = map_->mapSizeY() / 2;
    const float aspect = static_cast<float>(device.screenWidth()) / static_cast<float>(device.screenHeight());
    // On wide screens the whole world is in sight earlier: from there on, more of a flat map would only repeat it.
    switchSize =
        std::min(half - 1000, static_cast<int>(static_cast<float>(map_->edgeSize() + map_->mapSizeX() / 2) / aspect));
    maxCamSize = switchSize + half;
}

void mapView::fitScreen() {
    const auto before = static_cast<float>(switchSize);
    const bool isGlobe = showsGlobe();
    measure();
    const auto now = static_cast<float>(switchSize);
    if (now == before) return;
    mapCamera->size = isGlobe ? size() / before * now : std::min(size(), now);
    keepInside();
    checkCam();
}

/// Sideways the view goes on in the other copy of the world, up and down it ends.
void mapView::keepInside() {
    const auto width = static_cast<float>(map_->mapSizeX()), edge = static_cast<float>(map_->edgeSize());
    const float across = size() * mapCamera->currentAspect();
    vec3 place = this->place();
    if (place.x - across < -edge) place.x += width;
    if (place.x + across > 2 * width - edge) place.x -= width;
    place.z = inside(place.z, size());
    mapCamera->object().setPosition(place);
}

void mapView::moveMapNew(const vec2& units) {
    mapCamera->object().setPosition(place() + vec3(units.x, 0, units.y));
    keepInside();
    if (showsGlobe())
        turnGlobe({units.x / static_cast<float>(map_->mapSizeX()) * 360,
                   std::clamp(units.y / unitsPerDegree, -mostTilt, mostTilt)});
}

void mapView::turnGlobe(const vec2& degrees) {
    globeTurn_.x += degrees.x;
    globeTurn_.y = std::clamp(globeTurn_.y + degrees.y, -steepest, steepest);
    // Its north lies up on the screen, away from the viewer by a right angle.
    globe->setRotation(platform::rotationOf(90 - globeTurn_.y, 0) * platform::yawRotation(globeTurn_.x));
}

void mapView::zoomMapNew(float i, float speed) {
    const float after = size() - i * speed * size() / static_cast<float>(engine().device.screenWidth());
    const auto furthest = static_cast<float>(gui_->limitMapGeneration ? switchSize : maxCamSize);
    mapCamera->size = std::clamp(after, nearest, std::max(furthest, nearest));
    keepInside();
    checkCam();
}

// --- map or globe

/// Further away than switchSize the map fades and gives way to the globe.
void mapView::checkCam() {
    const bool isGlobe = showsGlobe();
    copyCamera->layers = isGlobe ? globeMask : normalMask;
    if (isGlobe != globeParent->isActive()) {
        globeParent->setActive(isGlobe);
        if (lightManager) lightManager->setActive(!isGlobe);
        if (!isGlobe) engine().stage.ambient = streetLight_;
        if (isGlobe) blendIntoGlobe(1);  // two quick fingers leap over the rest
    }
    const float beyond = size() - static_cast<float>(switchSize);
    setOpacity(isGlobe ? 1 - std::min(beyond / blend, 1.0f) : 1);
    if (!isGlobe) return;
    if (beyond < blend) blendIntoGlobe(1 - beyond / blend);
    copyCamera->size = size();
    const vec3 above = place();
    copyCamera->object().setPosition(above);
    globeParent->setPosition(above + copyCamera->object().forward() * globeDistance);
    const float far = std::min(beyond / static_cast<float>(maxCamSize - switchSize), 1.0f), space = std::sqrt(far);
    engine().stage.ambient = platform::lerp(streetLight_, planetColor, far);
    copyCamera->background = glm::mix(skyColor, spaceColor, space);
    for (platform::MeshRenderer* light : globeLight) light->material().colour.a = space;
}

/// The globe shows the side of the world that the map shows, the more so the nearer it is.
void mapView::blendIntoGlobe(float nearness) {
    const vec2 part =
        (vec2(place().x, place().z) + static_cast<float>(map_->edgeSize())) / vec2(map_->mapSizeX(), map_->mapSizeY());
    globeTurn_.x = 360 * part.x;
    globeTurn_.y = platform::lerp(globeTurn_.y, 180 * part.y - 90, nearness);
    turnGlobe(vec2(0));
}

}  // namespace game
