/*
 * Builds a small staged scene, a country road with one fast car and two police cars, and registers
 * it as the resource "screens/gameClip". buildClip hangs land, cars and a camera under a single
 * stage object and hands those three, with the shots, to the gameClip component. The clip's screen
 * is added only after the component holds them, and then the fields are bound and each one that is
 * lacking is logged by name.
 */
#include "ui/gameClip.h"

#include "content/models/palette.h"
#include "content/models/parts.h"
#include "content/police/unitModels.h"
#include "content/screens/screens.h"
#include "platform/engine.h"
#include "platform/render/camera.h"
#include "platform/render/meshRenderer.h"
#include "ui/screenLabels.h"
#include "vehicles/dressedVehicle.h"

namespace content {

using platform::SceneObject;

namespace {

constexpr float landLength = 60, pieceLength = 10;  // units

/// A stretch of a country road that leads along z.
platform::Model stretch(int number) {
    ModelBuilder m(ModelBuilder::Stands::onGround);
    m.box(grass, {0, -0.4f, 0}, {60, 0.4f, pieceLength});
    m.box(road, {0, -0.3f, 0}, {8, 0.34f, pieceLength});
    // The two dashes keep an even beat across the seams: they lie 5 apart within a piece, and the
    // next piece's first one is at 10 - 2.5 = 7.5, again 5 further on.
    m.patch(roadLine, {0, 0.05f, -2.5f}, {0.2f, 2.4f});
    m.patch(roadLine, {0, 0.05f, 2.5f}, {0.2f, 2.4f});
    for (float side : {-1.0f, 1.0f}) {
        m.patch(kerb, {side * 3.8f, 0.05f, 0}, {0.16f, pieceLength});
        // The shift varies the planting without chance, so a piece looks the same on every build:
        // number 2 gives 14 % 5 = 4 on side -1 and 17 % 5 = 2 on side 1. It stays between 0 and 4,
        // which keeps the plants' places within z -2 and 3, well inside their own piece.
        const auto shift = static_cast<float>((number * 7 + (side > 0 ? 3 : 0)) % 5);
        addTree(m, {side * (6.5f + shift), 0, shift - 2}, 3 + 0.3f * shift, number);
        addBush(m, {side * (5.4f + 0.5f * shift), 0, 3 - shift});
        if (number % 2) addPine(m, {side * (12 + shift), 0, 2 - shift}, 5);
    }
    return m.build();
}

void addLand(SceneObject& land) {
    const auto look = platform::makeMaterial(makePalette());
    for (int i = 0; i < static_cast<int>(landLength / pieceLength); ++i) {
        SceneObject& piece = land.scene().make("stretch", &land);
        // Six places from z = -30 to z = 20, one piece length apart, so that neighbours meet
        // without a gap.
        piece.setLocalPosition({0, 0, pieceLength * static_cast<float>(i) - landLength / 2});
        showModel(piece, *land.engine().stage.model("clip/stretch" + std::to_string(i), [i] { return stretch(i); }),
                  look);
    }
}

/// Somebody in a fast car, and two who want to talk to him.
void addCars(SceneObject& cars) {
    platform::Scene& scene = cars.scene();
    // When no vehicle comes back, the clip goes on with the police cars alone.
    if (SceneObject* hero = game::makeVehicle(scene, game::keys::epic, 0)) {
        hero->setParent(&cars, false);
        hero->setLocalPosition({0, 0, 4});
    }
    const auto look = platform::makeMaterial(makePalette(
        {{paint, rgb(0xF4F6F8)}, {paintDark, rgb(0x2466D8)}, {paintSecond, rgb(0x2466D8)}, {stripe, rgb(0x2466D8)}}));
    for (float z : {-3.0f, -8.0f}) {
        SceneObject& police = scene.make("police", &cars);
        police.setLocalPosition({0, 0, z});
        showModel(police, *scene.engine().stage.model("clip/police", policeCar), look);
    }
}

void buildClip(SceneObject& root) {
    platform::Scene& scene = root.scene();
    auto& clip = root.add<game::gameClip>();
    clip.landLength = landLength;
    clip.shots = {{{-5.5f, 1.5f, 13}, {-3, 1.1f, 10}, {0, 0.7f, 2}},
                  {{13, 15, -13}, {10, 14, -9}, {0, 0, 0}},
                  {{7, 1.3f, -6}, {6, 1.1f, 6}, {0, 0.7f, 0}},
                  {{1.5f, 3.6f, -15}, {-1, 2.4f, -12}, {0, 0.6f, 4}}};
    SceneObject& stage = scene.make("clipStage", &root);
    stage.setPosition({0, -4000, 0});  // no other camera sees so deep
    clip.land = scene.make("land", &stage);
    clip.cars = scene.make("cars", &stage);
    clip.eye = scene.make("clipCamera", &stage);
    addLand(*clip.land);
    addCars(*clip.cars);
    auto& camera = clip.eye->add<platform::Camera>();
    camera.order = 90;
    camera.fieldOfView = 42;
    camera.farPlane = 80;
    camera.background = {0.74f, 0.86f, 0.92f, 1};
    camera.shadows = camera.countsAsEye = false;
    camera.inStudio = true;
    addClipScreen(root, clip);
    for (const std::string& name : clip.bindFields(root)) root.engine().log.error("the clip lacks " + name);
    root.add<game::screenLabels>();
}

}  // namespace

void addGameClip(platform::Resources& resources) {
    resources.add("screens/gameClip", buildClip);
}

}  // namespace content
