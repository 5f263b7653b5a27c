#include "content/match/matchObjects.h"

#include "content/models/palette.h"
#include "content/models/parts.h"
#include "content/police/units.h"
#include "content/sounds/soundScene.h"
#include "online/networkCarValues.h"
#include "online/networkCharValues.h"
#include "online/sharedCar.h"
#include "online/sharedWalker.h"
#include "online/wantedItem.h"
#include "platform/engine.h"
#include "platform/network/networkView.h"
#include "platform/render/light.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/particleSystem.h"
#include "police/policeLightsScript.h"
#include "vehicles/setupVehicle.h"

namespace content {

using namespace platform;

namespace {

/// A template of the single run, made one that all games of a match have. Who it is comes before its own set-up.
template <class Values, class Motion>
Values& addShared(SceneObject& root, const char* path) {
    root.add<NetworkView>();
    auto& values = root.add<Values>();
    root.engine().resources.load(path)->build(root);
    root.add<Motion>();
    return values;
}

/// In police colours while a police player flies it, else as it always looks.
void buildHelicopter(SceneObject& root, const char* path) {
    auto& values = addShared<game::networkCarValues, game::sharedCar>(root, path);
    auto* body = root.findNamed("model")->getInChildren<MeshRenderer>();
    values.wantedLook = body->sharedMaterial();
    values.copLook = root.engine().stage.material("policeHelicopter", [] {
        return makeMaterial(
            makePalette({{paint, rgb(0xF4F6F8)}, {paintSecond, rgb(0x2466D8)}, {stripe, rgb(0x2466D8)}}));
    });
}

/// Red and blue by turns, on the roof of whatever a police player drives.
void buildPoliceLights(SceneObject& root) {
    auto& lights = root.add<game::policeLightsScript>();
    ModelBuilder foot;
    foot.box(trim, {0, 0.04f, 0}, {0.9f, 0.08f, 0.26f});
    showModel(root, foot.build(), makeMaterial(makePalette()));
    const auto addLamp = [&](Slot colour, float x) -> SceneObject& {
        SceneObject& lamp = root.scene().make("lamp", &root);
        ModelBuilder m;
        m.box(colour, {x, 0.15f, 0}, {0.4f, 0.16f, 0.24f});
        showModel(lamp, m.build(), makeMaterial(makePalette()));
        return lamp;
    };
    lights.redLight = {addLamp(sirenRed, -0.22f)};
    lights.blueLight = {addLamp(sirenBlue, 0.22f)};
    lights.red = {addSirenLight(*lights.redLight[0], 0xF03A30, -1)};
    lights.blue = {addSirenLight(*lights.blueLight[0], 0x3A6FF0, 1)};
    addSource(root, "sirene", 0.12f).playOnEnable = true;
}

/// A ring of light with a star over it, to be seen from afar.
void buildWantedItem(SceneObject& root) {
    root.setTag("wantedItem");
    root.add<NetworkView>().mayBeTaken = false;
    root.add<platform::BoxCollider>(vec3(1, 2, 1), vec3(0), platform::Collider::Role::trigger);  // down to who swims
    root.add<game::wantedItem>();
    const auto look =
        makeMaterial(makePalette({{red, glowing(rgb(0xFF3B2E), 0.8f)}, {gold, glowing(rgb(0xFFC83A), 0.7f)}}));
    SceneObject& ring = root.scene().make("ring", &root);
    ModelBuilder band;
    constexpr int parts = 16;
    for (int i = 0; i < parts; ++i)
        band.place(vec3(0), 360.0f / parts * static_cast<float>(i), [&] {
            band.box(red, {0, 0.12f, 0.45f}, {0.2f, 0.16f, 0.1f});  // a unit wide, as what one touches
        });
    showModel(ring, band.build(), look);
    SceneObject& sign = root.scene().make("star", &root);
    ModelBuilder star;
    star.place({0, 1.7f, 0}, 45, [&] { addStar(star, gold, 0.8f, 0.24f); });
    showModel(sign, star.build(), look);
}

void buildBoost(SceneObject& root) {
    for (const float side : {-0.5f, 0.5f}) {
        SceneObject& flame = root.scene().make("flame", &root);
        flame.setTag("particles");
        flame.setLocal({side, 0.4f, -1.9f}, rotationOf(0, 180));
        auto& fire = flame.add<ParticleSystem>();
        fire.rate = 70;
        fire.lifetime = {0.15f, 0.35f};
        fire.speed = {3, 6};
        fire.size = {0.14f, 0.3f};
        fire.spread = 8;
        fire.glows = 1;
        fire.colourA = {vec4(0.9f, 1.6f, 2.2f, 1), vec4(0.2f, 0.6f, 1.6f, 1)};
        fire.colourB = {vec4(1.2f, 1.6f, 2, 1), vec4(0.3f, 0.4f, 1, 1)};
    }
}

}  // namespace

void addMatchObjects(Engine& engine) {
    Resources& resources = engine.resources;
    resources.add("royale/policeLights", buildPoliceLights);
    resources.add("royale/wantedItem", buildWantedItem);
    resources.add("effects/boost", buildBoost);
    resources.add("royale/Royale_Main", [](SceneObject& root) {
        addShared<game::networkCarValues, game::sharedCar>(root, "cars/player").isMainCar = true;
        root.get<game::setupVehicle>()->policeLights = root.engine().resources.load("royale/policeLights");
    });
    resources.add("royale/CHARACTER_Royale", [](SceneObject& root) {
        addShared<game::networkCharValues, game::sharedWalker>(root, "people/player");
    });
    resources.add("royale/Royale_Heli", [](SceneObject& root) { buildHelicopter(root, "aircraft/heli"); });
    resources.add("royale/Royale_Apache", [](SceneObject& root) { buildHelicopter(root, "aircraft/apache"); });
    // One body, and a car whenever the last is wrecked or left behind. Who loads for long hears of some at once.
    engine.network.rooms.playersObjects = {{"royale/CHARACTER_Royale", {1, 0}}, {"royale/Royale_Main", {4, 0.2}}};
    engine.network.rooms.roomsObjects = {
        {"royale/Royale_Heli", {6, 0}}, {"royale/Royale_Apache", {6, 0}}, {"royale/wantedItem", {8, 1}}};
}

}  // namespace content
