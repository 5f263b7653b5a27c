#include "content/match/podium.h"

#include <array>

#include "content/models/palette.h"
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

constexpr float deep = 30;       // units below the lobby's own models
constexpr float blockWidth = 4;  // units

/// Where the blocks are on the screen; the names of `addPodiumScreen` stand below them.
struct Place {
    vec3 position;
    Slot colour;
};
constexpr std::array places{Place{{0, -0.6f, 12}, gold}, Place{{-5.2f, -1.7f, 12}, lightGrey},
                            Place{{5.2f, -2.4f, 12}, rust}};

/// The box itself stands upright in the world, whatever the stage's slope.
SceneObject& addBlock(SceneObject& stage, const Place& place) {
    SceneObject& block = stage.scene().make("block", &stage);
    block.setLocalPosition(place.position - vec3(0, deep, 0));
    SceneObject& box = stage.scene().make("box", &block);
    platform::ModelBuilder m;
    constexpr float height = 14;
    m.box(place.colour, {0, -height - 0.2f, 0}, {blockWidth, height, blockWidth});
    m.box(white, {0, -0.2f, 0}, {blockWidth + 0.3f, 0.2f, blockWidth + 0.3f});
    platform::showModel(box, m.build(), platform::makeMaterial(makePalette()));
    box.setRotation(platform::noRotation);
    return block;
}

}  // namespace

void addPodium(SceneObject& canvas, SceneObject& stage, game::lobbyPreviews& previews) {
    auto& rules = canvas.add<game::podium>();
    rules.addRubySound = addSource(canvas, "addRubySound", 0.6f, 0);
    game::lobbyPreviews::Spot* spots[] = {&previews.first, &previews.second, &previews.third};
    for (size_t i = 0; i < places.size(); ++i) {
        SceneObject& block = addBlock(stage, places[i]);
        rules.blocks[i] = block;
        *spots[i] = addSpot(block, vec3(0), 0.85f, 1.7f);
    }
    SceneObject& eye = stage.scene().make("mpCamGameOver", &stage);
    eye.setLocalPosition({0, -deep, -20});
    eye.setActive(false);
    auto& camera = eye.add<platform::Camera>();
    camera.orthographic = true;
    camera.size = 5.4f;
    camera.order = 61;
    camera.farPlane = 60;
    camera.background = {0.16f, 0.22f, 0.48f, 1};
    camera.shadows = false;
    camera.countsAsEye = false;
    addPodiumScreen(canvas, rules);
}

}  // namespace content
