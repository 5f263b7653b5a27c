/*
 * Gives a scene its manager of pedestrians, with a limit of 20 active ones, and the ring that it
 * uses for taxi customers. The ring is made once, hidden, and handed to the manager.
 */
#include "content/characters/peopleScene.h"

#include "platform/render/lineRenderer.h"
#include "traffic/peasantManager.h"

namespace content {

using platform::SceneObject;
using platform::vec4;

namespace {

/// A ring on the ground around who waits for a taxi.
SceneObject& addTaxiCircle(platform::Scene& scene) {
    SceneObject& circle = scene.make("taxiCircle");
    auto& line = circle.add<platform::LineRenderer>();
    // The points are relative to the circle object, so moving that moves the whole ring.
    line.inWorld = false;
    line.startWidth = line.endWidth = 0.16f;
    line.startColour = line.endColour = vec4(1, 0.8f, 0.2f, 1);
    constexpr int corners = 24;
    // Runs to 24 inclusive: the 25th point, at 360 degrees, falls on the first and closes the
    // ring.
    for (int i = 0; i <= corners; ++i)
        line.points.push_back(platform::yawDirection(360.0f * static_cast<float>(i) / corners) * 1.1f);
    circle.setActive(false);
    return circle;
}

}  // namespace

void addPassersBy(platform::Scene& scene) {
    auto& people = scene.makeTagged("peasantManager").add<game::peasantManager>();
    people.maxActiveAmount = 20;
    people.taxiPeasantCircle = addTaxiCircle(scene);
}

}  // namespace content
