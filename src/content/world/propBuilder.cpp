/*
 * Collects, beside the shapes of a prop, the steps that later give its object colliders and parts
 * that come loose. Shapes are drawn at once under the placement then in force, whereas the steps
 * wait in additions. They have to run after the model is shown, because they look up its parts by
 * name.
 */
#include "content/world/propBuilder.h"

#include <glm/common.hpp>
#include <string>
#include <string_view>

#include "content/world/breakables.h"
#include "platform/engine.h"
#include "platform/physics/collider.h"
#include "platform/render/material.h"
#include "platform/scene/scene.h"
#include "world/building/resetFence.h"

namespace content {

using platform::vec4;

namespace {

void standPartsUpAgain(SceneObject& thing) {
    // Several parts of one thing may ask for this, and one component is enough.
    if (!thing.get<game::resetFence>()) thing.add<game::resetFence>();
}

}  // namespace

void PropBuilder::solid(vec3 foot, vec3 size, const char* tag) {
    // Turned by quarters at most, so it stays a box along the axes.
    const vec3 half(size.x / 2, 0, size.z / 2), low = placed(foot - half);
    const vec3 high = placed(foot + half + vec3(0, size.y, 0));
    // A quarter turn can swap the corners' order along an axis, hence abs. A size of (2, 1, 4) may
    // give the corners (-2, 0, 1) and (2, 1, -1), and so the extent (4, 1, 2).
    const vec3 middle = (low + high) * 0.5f, extent = glm::abs(high - low);
    addSolid(tag, [=](SceneObject& bearer) { bearer.add<platform::BoxCollider>(extent, middle); });
}

void PropBuilder::pillar(vec3 foot, float radius, float height, const char* tag) {
    const vec3 middle = placed(foot + vec3(0, height / 2, 0));
    addSolid(tag, [=](SceneObject& bearer) { bearer.add<platform::CylinderCollider>(radius, height, middle); });
}

void PropBuilder::addSolid(const char* tag, std::function<void(SceneObject&)> addShape) {
    with([=](SceneObject& thing) {
        // The tag is kept as a bare pointer until the step runs, so it must live that long, as a
        // literal does.
        if (std::string_view(tag) == "") return addShape(thing);
        SceneObject& bearer = thing.scene().make(tag, &thing);
        bearer.setTag(tag);
        // The shape's middle is given in the thing's coordinates, so the child has to sit at its
        // origin.
        bearer.setLocal(vec3(0), platform::noRotation);
        addShape(bearer);
    });
}

void PropBuilder::loose(const char* tag, float mass, vec3 foot, vec3 size, const std::function<void()>& shapes) {
    addLoose(tag, foot, shapes, [=](SceneObject& part) { letFall(part, mass, size); });
}

void PropBuilder::tree(vec3 foot, const std::function<void()>& shapes) {
    addLoose("boom", foot, shapes, letTreeFall);
}

void PropBuilder::cactus(vec3 foot, const std::function<void()>& shapes) {
    addLoose("boom", foot, shapes, letCactusBurst);
    with(standPartsUpAgain);
}

void PropBuilder::addLoose(const char* tag, vec3 foot, const std::function<void()>& shapes,
                           std::function<void(SceneObject&)> letGo) {
    // The counter is shared with breakable and keeps names unique within a thing.
    const std::string name = "loose" + std::to_string(partsOfTheirOwn_++);
    part(name, foot, shapes).tag = tag;
    with([=](SceneObject& thing) { letGo(*thing.findNamed(name)); });
}

void PropBuilder::breakable(int slot, vec3 foot, vec3 size, const std::function<void()>& shapes) {
    const std::string name = "breakable" + std::to_string(partsOfTheirOwn_++);
    part(name, foot, shapes).tag = "hek";
    // The theme is copied, since the builder may be gone when this runs.
    with([=, theme = theme](SceneObject& thing) {
        const platform::Colour colour = themeMaterial(thing.engine().stage, theme)->texture->image().at(slot, 0);
        makeBreakable(*thing.findNamed(name), size, vec4(colour.red, colour.green, colour.blue, 255) / 255.0f);
    });
    with(standPartsUpAgain);
}

}  // namespace content
