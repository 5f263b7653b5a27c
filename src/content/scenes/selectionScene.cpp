/*
 * Builds the scene where the player chooses a vehicle or a character. One light serves two columns
 * that stand 100 units apart, each a list with its own orthographic camera and halo. Both come
 * from the same template, and afterwards only the characters get two sizes of their own. The
 * screen comes last because it is handed both finished lists.
 */
#include "collection/selection/carSelector.h"
#include "collection/selection/personSelector.h"
#include "content/interface/style.h"
#include "content/scenes/scenes.h"
#include "content/screens/selectionScreen.h"
#include "content/sounds/soundScene.h"
#include "platform/engine.h"
#include "platform/render/camera.h"
#include "platform/render/light.h"
#include "platform/render/stage.h"

namespace content {

using platform::SceneObject;
using platform::vec3;
using platform::vec4;

namespace {

constexpr float apart = 100;  // units between the columns, so that no camera sees the other's

void addLight(platform::Scene& scene) {
    SceneObject& sun = scene.make("sun");
    sun.setRotation(platform::rotationOf(42, 28));
    auto& light = sun.add<platform::Light>();
    light.colour = {1.04f, 0.98f, 0.88f};
    platform::Stage& stage = scene.engine().stage;
    stage.ambient = {0.56f, 0.6f, 0.7f};  // whatever the hour was in the streets
    stage.lampsOn = 0;
}

template <class List>
List& addList(platform::Scene& scene, bool isRight) {
    SceneObject& column = scene.make(isRight ? "characters" : "vehicles");
    column.setPosition({isRight ? apart : 0, 0, 0});
    auto& list = column.add<List>();
    list.isRight = isRight;
    platform::Resources& resources = scene.engine().resources;
    list.dice = resources.load("collection/dice");
    list.plate = resources.load("collection/plate");
    list.newMark = resources.load("collection/new");
    // Darkens each style colour to 62 percent and sets alpha to 1 whatever the style holds: a
    // channel of 0.5 becomes 0.31. The list's colours need room for as many entries as
    // rarityStyles has.
    for (size_t rarity = 0; rarity < rarityStyles.size(); ++rarity)
        list.colours[rarity] = vec4(vec3(vectorOf(rarityStyles[rarity].colour)) * 0.62f, 1);

    SceneObject& eye = scene.make("camera", &column);
    eye.setTag(isRight ? "Camera2" : "Camera1");
    auto& camera = eye.add<platform::Camera>();
    camera.orthographic = true;
    // The halo hangs 25 units ahead of the camera, so this range must stay larger than that or the
    // halo is cut off.
    camera.farPlane = 30;
    camera.shadows = false;
    list.camera = camera;
    list.halo = scene.spawn(resources.load("collection/halo"));
    list.halo->setParent(&eye, false);
    list.halo->setLocalPosition({0, 0, 25});
    return list;
}

}  // namespace

void buildSelectionScene(platform::Scene& scene) {
    makeTaggedSounds(scene, {"tikSound", "btnPress", "btnPressError", "btnRelease"});
    addLight(scene);
    auto& vehicles = addList<game::carSelector>(scene, false);
    auto& characters = addList<game::personSelector>(scene, true);
    characters.usualSize = 2.1f;
    characters.shownSize = 3.4f;
    addSelectionScreen(vehicles, characters);
}

}  // namespace content
