/*
 * Assembles the scene of the prize machine: two cameras, the machine with its wheels and knob,
 * three present boxes, the sounds and the screens. The parts are wired into one slotManager on the
 * root object, which also holds the input controller and the component that the screens are built
 * for. The order matters towards the end, because bindFields and the searches for buttons need
 * what the earlier steps have made.
 */
#include "collection/prizes/characterWinGui.h"
#include "collection/prizes/inputControllerWin.h"
#include "collection/prizes/prizeBox.h"
#include "collection/prizes/slotManager.h"
#include "collection/prizes/slotWheel.h"
#include "content/interface/style.h"
#include "content/prizeMachine.h"
#include "content/prizes.h"
#include "content/scenes/persistent.h"
#include "content/scenes/scenes.h"
#include "content/screens/screens.h"
#include "content/sounds/soundScene.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/camera.h"
#include "ui/presentBox.h"
#include "ui/screenLabels.h"
#include "ui/wideView.h"

namespace content {

using platform::Camera;
using platform::SceneObject;
using platform::vec2;
using platform::vec3;

namespace {

// What lies on the plane z 0 stands where the screen has its labels: a hundred of their units are one here.
constexpr vec2 room(7.2f, 4.5f);
constexpr float distance = 12;  // units, from the cameras to that plane

Camera& addEye(platform::Scene& scene, const char* tag, float order) {
    SceneObject& eye = scene.makeTagged(tag);
    eye.setPosition({0, 0, -distance});
    auto& camera = eye.add<Camera>();
    camera.order = order;
    // Clearing only the depth keeps the picture that is already there, so the present camera, with
    // order 10 against 0, draws over the main one.
    camera.clear = Camera::Clear::depth;
    camera.shadows = false;
    camera.inStudio = true;
    auto& view = eye.add<game::wideView>();
    view.room = room;
    view.distance = distance;
    return camera;
}

}  // namespace

void buildWinVehicle(platform::Scene& scene) {
    addPersistentObjects(scene);
    SceneObject& root = scene.makeTagged("slotManager");
    auto& machine = root.add<game::slotManager>();
    auto& ways = root.add<game::characterWinGui>();
    auto& keys = root.add<game::inputControllerWin>();
    machine.alternativeInputManager = keys;
    machine.mainCamera = addEye(scene, "MainCamera", 0);
    machine.presentCamera = addEye(scene, "presentCamera", 10);
    // This camera sees just the presents, so they cover whatever the main camera has drawn.
    machine.presentCamera->layers = platform::layerBit(game::present);

    const PrizeMachine parts = addPrizeMachine(scene);
    parts.body.setPose({0, -1.22f, 1.2f}, platform::rotationOf(-3, 168));
    parts.body.setLocalScale(vec3(0.87f));
    machine.raritySpinner = parts.rarityWheel;
    machine.categorySpinner = parts.categoryWheel;
    machine.buttonObj = parts.knob;
    machine.machine = parts.body;

    for (int i = 0; i < 3; ++i) {
        // side is -1, 0 and 1. The first place of the left box is thus x -1.5, y -0.7, and that of
        // the middle one x 0, y -0.9, both 1.6 nearer to the cameras than the plane of the labels.
        // The second place lies on that plane, at x -2.28 and 0.
        const auto side = static_cast<float>(i - 1);
        auto& slot = machine.slots[static_cast<size_t>(i)];
        SceneObject& box = scene.make("present");
        slot.present = addPresentBox(box);
        slot.present->prizeSize = 1.15f;
        slot.flight = box.add<game::prizeBox>();
        slot.flight->begin = {0, -0.6f, 0.4f};
        slot.moveLocFirst = {1.5f * side, -0.9f + 0.2f * std::abs(side), -1.6f};
        slot.moveLocSecond = {2.28f * side, 0.4f, 0};
    }
    for (int rarity = 0; rarity < 4; ++rarity) {
        const platform::vec4 colour = vectorOf(rarityStyles[rarity].colour);
        machine.ColorSet[static_cast<size_t>(rarity)] = platform::vec4(vec3(colour) * 0.52f, 1);
    }

    makeTaggedSounds(scene, {"addCoinSound", "btnPress", "btnRelease", "commonSound", "rareSound", "epicSound",
                             "legendarySound", "wooshSound", "openSound"});
    addPrizeScreens(ways);
    // bindFields returns the names it could not fill; they are logged and the scene is built all
    // the same.
    for (const std::string& name : machine.bindFields(root))
        scene.engine().log.error("the prize machine lacks " + name);
    keys.spinBtn = root.findNamed("spinButton");
    keys.spinBtnAd = root.findNamed("spinAdButton");
    keys.playBtn = root.findNamed("playBtn");
    keys.garageBtn = root.findNamed("garageBtn");
    root.add<game::screenLabels>();
}

}  // namespace content
