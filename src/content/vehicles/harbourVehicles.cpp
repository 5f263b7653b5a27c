/*
 * Builds what stands and drives in the harbour: a container ship with its cargo, a quay crane, a
 * golf kart and a forklift. Each has a function that draws its model and one that fills a scene
 * object with that model, colliders and game components. Models and materials are asked from the
 * stage by name. The two vehicles share addModel, which comes last because the chassis has to be
 * on the root by then. The only way in is addHarbourVehicles, which registers the builders.
 */
#include "content/vehicles/harbourVehicles.h"

#include "content/models/palette.h"
#include "content/vehicles/cars.h"
#include "content/vehicles/families.h"
#include "content/vehicles/vehicleBody.h"
#include "content/vehicles/vehicleRow.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/setupTrafficCar.h"
#include "vehicles/healthManager.h"
#include "vehicles/heftruckInput.h"
#include "vehicles/vehicleModel.h"
#include "vehicles/vehiclePhysics.h"
#include "world/building/setupContainerShip.h"

namespace content {

using namespace platform;

namespace {

constexpr float seaLevel = -1.2f;

// The colours are not part of the key, so every pair of colours needs a name of its own; the
// containers put the colour number in theirs.
std::shared_ptr<Material> looks(Stage& stage, const char* name, uint32_t body, uint32_t second) {
    return stage.material(std::string("harbour/") + name, [=] {
        return makeMaterial(makePalette({{paint, rgb(body)}, {paintSecond, rgb(second)}}));
    });
}

// --- the container ship lies along z; its bow is at +z

constexpr float shipLength = 34, beam = 6.6f, shipDeck = 1.4f;

Model containerShip() {
    ModelBuilder m;
    constexpr float stern = -shipLength / 2;
    // Draws one flat slice of the hull. The outline is given as seen from above, with its points
    // as (z, x), and the quarter turn lays it down so that its thickness becomes the height. It is
    // centred on its origin, hence foot + height / 2. A share below 1 shrinks length and beam
    // together.
    auto layer = [&](int slot, float share, float foot, float height) {
        const float half = beam / 2 * share, end = shipLength / 2 * share;
        m.place({0, foot + height / 2, 0}, 0, [&] {
            m.profile(
                 slot,
                 {{-end, -half}, {end * 0.55f, -half}, {end, -0.3f}, {end, 0.3f}, {end * 0.55f, half}, {-end, half}},
                 height)
                .turn(0, 0, 90);
        });
    };
    layer(paintSecond, 0.98f, seaLevel - 0.6f, 1);
    // Goes from -0.8, where the slice below ends, up to 1.7. That is shipDeck + 0.3, the height at
    // which the bridge, the funnel and the containers stand.
    layer(paint, 1, seaLevel + 0.4f, shipDeck - seaLevel - 0.1f);
    layer(white, 1.005f, shipDeck, 0.14f);
    layer(grey, 0.96f, shipDeck + 0.1f, 0.22f);
    m.box(white, {0, shipDeck + 0.3f, stern + 2.6f}, {5.4f, 3.4f, 2.8f}).bevel(0.08f);  // the bridge
    m.box(white, {0, shipDeck + 3.7f, stern + 2.8f}, {6.4f, 1, 2}).bevel(0.06f);
    m.box(glass, {0, shipDeck + 3.95f, stern + 2.8f}, {6.2f, 0.5f, 2.06f});
    for (float y : {1.0f, 2.1f}) m.box(glass, {0, shipDeck + y, stern + 2.6f}, {4.4f, 0.45f, 2.86f});
    m.box(paintSecond, {0, shipDeck + 0.3f, stern + 0.8f}, {1.6f, 4.2f, 1}).taper(0.8f, 0.8f);  // funnel
    m.box(white, {0, shipDeck + 3.4f, stern + 0.8f}, {1.42f, 0.4f, 0.9f});
    m.cylinder(white, {0, shipDeck + 0.3f, shipLength / 2 - 2.2f}, 0.1f, 3, Axis::y, 6);
    return m.build();
}

const vec3 unit(2, 1.75f, 4);  // a container with its gap

void buildContainerShip(SceneObject& root) {
    constexpr uint32_t colours[] = {0xC7503E, 0x3F78B8, 0xE0A23C, 0x5E9E6A, 0xE9E4D6};
    Stage& stage = root.engine().stage;
    showModel(root, *stage.model("harbour/containerShip", containerShip),
              looks(stage, "containerShip", 0x2C4A6E, 0xB23A32));
    const float low = seaLevel - 0.6f;
    root.setTag("climbCollider");
    // Ends at z 10.2, near where the hull begins to taper; a box this wide would stick out beside
    // the bow. The next one is half as wide and runs the full 34, so it covers the bow.
    root.add<BoxCollider>(vec3(beam, shipDeck - low, shipLength * 0.8f),
                          vec3(0, (shipDeck + low) / 2, -0.1f * shipLength));
    root.add<BoxCollider>(vec3(beam * 0.5f, shipDeck - low, shipLength), vec3(0, (shipDeck + low) / 2, 0));
    root.add<BoxCollider>(vec3(5.4f, 4, 3), vec3(0, shipDeck + 2, -shipLength / 2 + 2.6f));
    auto& cargo = root.add<game::setupContainerShip>();
    const Model& box = *stage.model("harbour/container", [] {
        ModelBuilder m;
        m.box(paint, {0, 0, 0}, unit - vec3(0.06f));
        // Nine ribs from -1.6 to 1.6. The limit is 1.7 so that rounding in the repeated 0.4 cannot
        // drop the last one.
        for (float z = -1.6f; z < 1.7f; z += 0.4f)
            m.box(paintSecond, {0, 0.1f, z}, {unit.x - 0.02f, unit.y - 0.25f, 0.1f});
        return m.build();
    });
    // The lower fifteen containers come first in cargo.containers, then the upper fifteen.
    for (int storey = 0; storey < 2; ++storey)
        for (int row = 0; row < 5; ++row)
            for (int column = -1; column <= 1; ++column) {
                SceneObject& container = root.scene().make("container", &root);
                container.setLocal(
                    {unit.x * static_cast<float>(column), shipDeck + 0.3f + unit.y * static_cast<float>(storey),
                     -9.4f + unit.z * static_cast<float>(row) * 1.04f},
                    noRotation);
                // The + 2 makes up for column -1, so the index starts at 0 and is never negative.
                // Neighbours across, along and on top differ by 2, 3 and 1, so with five colours
                // no two of them match.
                const uint32_t colour = colours[(row * 3 + column * 2 + storey + 2) % std::size(colours)];
                // The ribs get the same colour with 0x14 less in each channel. That works as long
                // as no channel is below 0x14, or it would borrow from the next; the lowest in the
                // list is 0x3C.
                showModel(container, box,
                          looks(stage, ("container" + std::to_string(colour)).c_str(), colour, colour - 0x141414));
                cargo.containers.emplace_back(container);
            }
}

/// Stands on the quay and reaches over the ship, which lies at +z.
Model quayCrane() {
    ModelBuilder m;
    constexpr float high = 9, half = 2.9f;
    for (float x : {-half, half}) {
        for (float z : {-2.6f, 2.6f}) {
            m.box(paint, {x, 0, z}, {0.5f, high, 0.5f});
            m.box(darkMetal, {x, 0, z}, {0.6f, 0.5f, 1.3f});
        }
        m.box(paint, {x, 4, 0}, {0.36f, 0.4f, 5.2f});
        m.box(paint, {x, high - 0.2f, 0}, {0.5f, 0.5f, 5.7f});
    }
    for (float z : {-2.6f, 2.6f}) m.box(paint, {0, high - 0.2f, z}, {2 * half, 0.5f, 0.5f});
    for (float x : {-0.7f, 0.7f}) m.box(paint, {x, high + 0.2f, 4}, {0.3f, 0.5f, 16});  // the boom
    // Eight ties, the last at -3.5 + 2.2 * 7 = 11.9, just inside the boom's end at 12.
    for (float z = -3.5f; z < 12; z += 2.2f) m.box(paint, {0, high + 0.25f, z}, {1.6f, 0.2f, 0.2f});
    m.box(white, {0, high + 0.6f, -2.4f}, {2.4f, 1.3f, 2.4f}).bevel(0.06f);
    m.box(paint, {0, high, 1.2f}, {0.4f, 3.4f, 0.4f});
    m.box(darkMetal, {0, high + 1.9f, 6}, {0.1f, 0.1f, 10}).turn(0, 16);
    m.box(glass, {1.3f, high - 1, 7}, {0.9f, 0.9f, 0.9f});
    m.box(white, {1.3f, high - 0.1f, 7}, {1, 0.2f, 1});
    // The cables hang between boom and grab: 5.6 is the top of the yellow bar, and 5.6 + 3.6 = 9.2
    // is the foot of the boom.
    for (float x : {-0.5f, 0.5f}) m.box(black, {x, 5.6f, 8}, {0.05f, high - 5.4f, 0.05f});
    m.box(yellow, {0, 5.3f, 8}, {1.8f, 0.3f, 0.9f});
    return m.build();
}

void buildQuayCrane(SceneObject& root) {
    Stage& stage = root.engine().stage;
    showModel(root, *stage.model("harbour/quayCrane", quayCrane), looks(stage, "quayCrane", 0xE8742E, 0xE8742E));
    // Only the legs are solid, so there is room to pass between them. The places repeat those of
    // the legs in quayCrane and have to move with them.
    for (float x : {-2.9f, 2.9f})
        for (float z : {-2.6f, 2.6f}) root.add<BoxCollider>(vec3(0.6f, 8, 0.9f), vec3(x, 4, z));
}

// --- on wheels

Model golfKart() {
    CarKit c({.length = 2.6f,
              .width = 1.4f,
              .sill = 0.3f,
              .nose = 0.66f,
              .bonnet = 0.72f,
              .belt = 0.6f,
              .tail = 0.62f,
              .roof = 1.6f,
              .screenFoot = 0.8f,
              .frontAxle = 0.85f,
              .rearAxle = -0.8f,
              .wheelRadius = 0.27f,
              .wheelWidth = 0.2f});
    c.body();
    c.openSeats(-0.25f, 0.45f);
    for (float z : {0.75f, -0.75f}) c.box(white, {0.58f, 0.6f, z}, {0.07f, 1.1f, 0.07f}).both();
    c.box(cloth, {0, 1.68f, 0}, {1.5f, 0.1f, 1.9f}).bevel(0.03f);
    // Two bags in different colours, which is why they are drawn one by one and not with both.
    for (float x : {-0.25f, 0.2f}) c.box(x < 0 ? red : blue, {x, 0.6f, -1.05f}, {0.24f, 0.75f, 0.24f}).turn(0, -8);
    c.lights(Lights::round, Lights::round);
    c.wheels();
    return c.finish();
}

Model forklift() {
    CarKit c({.length = 2.2f,
              .width = 1.3f,
              .sill = 0.26f,
              .nose = 0.8f,
              .bonnet = 0.82f,
              .belt = 0.84f,
              .tail = 1,
              .roof = 1.9f,
              .screenFoot = 0.75f,
              .frontAxle = 0.7f,
              .rearAxle = -0.65f,
              .wheelRadius = 0.28f,
              .wheelWidth = 0.22f});
    c.body();
    c.openSeats(-0.1f, 0.7f);
    // The posts end at 2.0, a little inside the roof plate that starts at 1.98.
    for (float z : {0.6f, -0.7f}) c.box(trim, {0.55f, 0.8f, z}, {0.08f, 1.2f, 0.08f}).both();
    c.box(trim, {0, 1.98f, -0.05f}, {1.25f, 0.08f, 1.45f});
    c.box(darkMetal, {0.3f, 0.15f, 1.22f}, {0.1f, 2.2f, 0.12f}).both();
    c.box(darkMetal, {0, 0.5f, 1.3f}, {0.9f, 0.4f, 0.06f});
    c.box(metal, {0.28f, 0.16f, 1.75f}, {0.12f, 0.06f, 0.95f}).both();
    c.box(black, {0, 0.4f, -1.05f}, {1.2f, 0.5f, 0.2f}).bevel(0.04f);
    c.wheels();
    return c.finish();
}

// Hangs the drawn shape under the root as a child, gives it a body and fits the root to it. The
// rider and the upgrade parts are switched off last, because they are looked for below the root
// and must exist by then. A model without a rider is fine.
void addModel(SceneObject& root, const char* name, Model (*draw)(), uint32_t body, uint32_t second) {
    Stage& stage = root.engine().stage;
    const Model& shape = *stage.model(std::string("harbour/") + name, draw);
    SceneObject& model = root.scene().make("model", &root);
    showModel(model, shape, looks(stage, name, body, second));
    addBody(model, bodyOf(shape));
    game::fitModel(root, model);
    if (SceneObject* rider = root.findTagged("Helm", true)) rider->setActive(false);
    root.each([](SceneObject& part) {
        if (part.tag().starts_with("update")) part.setActive(false);
    });
}

// The chassis comes before the engine sound is set: the pointer to vehiclePhysics is used
// unchecked and relies on addChassis having put it there.
void buildGolfKart(SceneObject& root) {
    root.setTag("trafficParent");
    root.setLayer(game::trafficParent);
    addChassis(root, "casual", 600).maxHealth = 500;
    root.get<game::vehiclePhysics>()->engineSound.clip = kartEngine;
    root.add<game::driveTrafficCar>().isGolfKart = true;
    root.add<game::setupTrafficCar>();
    addModel(root, "golfKart", golfKart, 0xF4EEDF, 0x3F9A62);
}

void buildForklift(SceneObject& root) {
    root.setTag("industrialVehicle");
    root.setLayer(game::autos);
    addChassis(root, "vanOrTruck", 1500).maxHealth = 1200;
    auto& physics = *root.get<game::vehiclePhysics>();
    // Set after addChassis, so these slow, strong values replace what the chassis came with.
    physics.maxSpeedForward = 6;
    physics.maxDriveForce = 9000;
    physics.engineSound.clip = kartEngine;
    root.add<game::heftruckInput>();
    addModel(root, "forklift", forklift, 0xF2B52E, 0x3A3F48);
}

}  // namespace

// Only hands over the functions; nothing is built here. The names are the same as those of the
// models, but they go to the engine's resources and not to the stage.
void addHarbourVehicles(Engine& engine) {
    engine.resources.add("harbour/containerShip", buildContainerShip);
    engine.resources.add("harbour/quayCrane", buildQuayCrane);
    engine.resources.add("harbour/golfKart", buildGolfKart);
    engine.resources.add("harbour/forklift", buildForklift);
}

}  // namespace content
