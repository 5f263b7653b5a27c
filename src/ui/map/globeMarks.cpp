/*
 * Each frame turns the flat positions of the controlled object and of the map's pointer into
 * longitude and latitude, and sets their marks just off the globe.
 */
#include "ui/map/globeMarks.h"

#include <cmath>

#include "platform/render/camera.h"
#include "run/gameManager.h"
#include "ui/gameGUI.h"
#include "ui/map/mapObjectManager.h"

namespace game {

void globeMarks::onFrame() {
    const auto* run = find<gameManager>("gameManager");
    const SceneObject* driver = run ? run->controlled() : nullptr;
    const mapObjectManager* marks = run ? run->mapObjectManager : nullptr;
    // Also guards the front() below, since the list may be empty.
    const bool hasGoal = marks && marks->hasPointer();
    player->setActive(driver);
    goal->setActive(hasGoal);
    if (driver) place(*player, driver->position());
    if (hasGoal) place(*goal, marks->stickObjMaxi.front()->position());
}

/// The world goes once around the globe, from pole to pole, and begins where -z is.
void globeMarks::place(SceneObject& mark, const vec3& where) const {
    const auto* gui = find<gameGUI>("mainGui");
    if (!gui || !camera) return;
    constexpr float above = 0.52f, size = 0.09f;  // of the globe's width; of half the picture's height
    const float margin = static_cast<float>(gui->edgeSize) / 2;
    // With an edgeSize of 100 and a mapSizeX of 1100, x = -50 gives 0 and x = 950 gives 1.
    const vec2 part = (vec2(where.x, where.z) + margin) / (vec2(gui->mapSizeX, gui->mapSizeY) - 2 * margin);
    const float east = part.x * 360 * platform::degreesToRadians,
                north = (part.y * 180 - 90) * platform::degreesToRadians;
    // The middle, part (0.5, 0.5), gives east 180 and north 0 degrees, so +z.
    const vec3 way(std::cos(north) * std::sin(east), std::sin(north), -std::cos(north) * std::cos(east));
    mark.setPosition(object().toWorld(way * above));
    // Grows with the camera's view, so zooming leaves the mark's size on the screen alone.
    mark.setLocalScale(vec3(size * camera->size));
}

}  // namespace game
