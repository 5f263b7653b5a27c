/*
 * Builds the podium of a match below the lobby's stage: three blocks with a spot for a figure on
 * each, a camera of their own, confetti and the screen before them. addPodium puts the parts
 * together and hands them to game::podium, which is given the blocks, the eye and the confetti to
 * work with. Blocks, eye and confetti are all lowered by the same depth, so they keep their places
 * relative to each other.
 */
#include "content/match/podium.h"

#include <array>

#include "content/models/palette.h"
#include "content/prizes.h"
#include "content/scenes/lobby.h"
#include "content/screens/screens.h"
#include "content/sounds/soundScene.h"
#include "online/lobbyPreviews.h"
#include "online/podium.h"
#include "platform/engine.h"
#include "platform/render/camera.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"

namespace content {

using game::SceneObject;
using platform::vec3;

namespace {

constexpr float deep = 90;        // units below the lobby's own models
constexpr float blockWidth = 12;  // units: so large that the screen shows all of their way up

/// Where the blocks end on the screen.
struct Place {
    vec3 position;
    Slot colour;
};
// In order of rank, the best in the middle and highest. At 15.6 units apart, plates 12.9 wide
// leave gaps of 2.7.
constexpr std::array places{Place{{0, -0.5f, 12}, gold}, Place{{-15.6f, -3.8f, 12}, lightGrey},
                            Place{{15.6f, -5.9f, 12}, rust}};

/// The box itself stands upright in the world, whatever the stage's slope.
SceneObject& addBlock(SceneObject& stage, const Place& place) {
    SceneObject& block = stage.scene().make("block", &stage);
    block.setLocalPosition(place.position - vec3(0, deep, 0));
    SceneObject& box = stage.scene().make("box", &block);
    platform::ModelBuilder m;
    constexpr float height = 80, plate = 0.6f;
    // Heights count from a box's foot: this one reaches from -80.6 to -0.6 and the plate from
    // there to 0, so the block's origin is the surface to stand on.
    m.box(place.colour, {0, -height - plate, 0}, {blockWidth, height, blockWidth});
    m.box(white, {0, -plate, 0}, {blockWidth + 0.9f, plate, blockWidth + 0.9f});
    platform::showModel(box, m.build(), platform::makeMaterial(makePalette()));
    box.setRotation(platform::noRotation);
    return block;
}

}  // namespace

void addPodium(SceneObject& canvas, SceneObject& stage, game::lobbyPreviews& previews) {
    auto& rules = canvas.add<game::podium>();
    rules.addRubySound = addSource(canvas, "addRubySound", 0.6f, 0);
    // Same order as places, and as many: the gold block belongs to first.
    game::lobbyPreviews::Spot* spots[] = {&previews.first, &previews.second, &previews.third};
    for (size_t i = 0; i < places.size(); ++i) {
        SceneObject& block = addBlock(stage, places[i]);
        rules.blocks[i] = block;
        *spots[i] = addSpot(block, vec3(0), 2.5f, 5);
    }
    SceneObject& eye = stage.scene().make("mpCamGameOver", &stage);
    // Level with the places before they were lowered: the gold block's top, at -90.5, is half a
    // unit below the middle of the view.
    eye.setLocalPosition({0, -deep, -20});
    eye.setActive(false);
    auto& camera = eye.add<platform::Camera>();
    camera.orthographic = true;
    camera.order = 61;  // after the backdrop
    // Clears depth but keeps the colours, so the backdrop stays visible behind the blocks.
    camera.clear = platform::Camera::Clear::depth;
    camera.farPlane = 120;
    camera.shadows = false;
    camera.countsAsEye = false;
    rules.eye = camera;
    SceneObject& confetti = stage.scene().make("podiumConfetti", &stage);
    confetti.setLocalPosition({0, 8 - deep, 0});
    addConfetti(confetti, 5);
    rules.confetti = confetti;
    addPodiumScreen(canvas, rules);
}

}  // namespace content
