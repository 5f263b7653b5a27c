/*
 * Draws engines, carriages and freight, and makes them available to the railways. addTrains
 * registers a builder under a path for each piece, each freight colour and the bare parent of a
 * train, and addRailways loads pieces and parents by name into the pools of game::railways.
 * buildPiece leaves the collider, sounds and freight it made in setupTrain for the traffic code.
 * Names tie these steps together, so a renamed piece has to change in pieces and in addRailways
 * alike.
 */
#include "content/vehicles/trains.h"

#include <string>

#include "content/models/palette.h"
#include "content/sounds/soundScene.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/particleSystem.h"
#include "traffic/railways.h"
#include "traffic/setupTrain.h"
#include "traffic/trainBehaviour.h"

namespace content {

using namespace platform;

namespace {

constexpr float length = 7.6f, width = 1.94f, foot = 0.45f;  // two trains pass each other

/// What all of them roll on.
void bogies(ModelBuilder& m) {
    m.box(underbody, {0, 0.3f, 0}, {width - 0.5f, 0.3f, length - 0.4f});
    for (float z : {-2.5f, 2.5f}) {
        m.box(black, {0, 0.14f, z}, {width - 0.2f, 0.34f, 1.7f});
        for (float axle : {-0.55f, 0.55f}) m.cylinder(darkMetal, {0, 0.06f, z + axle}, 0.26f, 1.1f, Axis::x, 8);
    }
    // The couplings are centred 0.05 past the ends, so they stick out of the body as far as 4.02.
    for (float z : {-1.0f, 1.0f}) m.box(black, {0, 0.4f, z * (length / 2 + 0.05f)}, {0.3f, 0.2f, 0.34f});
}

// One pane fills the band, and slightly wider pillars cut it into windows. From -2.6 to 2.6 they
// stand at -1.5, -0.4, 0.7 and 1.8; the next, at 2.9, is past the limit of 2.3, which keeps a
// pillar from crowding the end.
void windowBand(ModelBuilder& m, float from, float to) {
    m.box(glass, {0, 1.3f, (from + to) / 2}, {width + 0.02f, 0.55f, to - from});
    for (float z = from + 1.1f; z < to - 0.3f; z += 1.1f) m.box(paint, {0, 1.28f, z}, {width + 0.03f, 0.6f, 0.2f});
}

Model passengerEngine() {
    ModelBuilder m;
    bogies(m);
    constexpr float end = length / 2, roof = 2.35f;
    m.profile(paint, {{-end, foot}, {-end, roof}, {end - 1.9f, roof}, {end - 0.5f, 1.35f}, {end, 0.95f}, {end, foot}},
              width)
        .bevel(0.07f);
    m.profile(glass,
              {{end - 1.75f, roof - 0.08f}, {end - 0.62f, 1.5f}, {end - 0.72f, 1.4f}, {end - 1.9f, roof - 0.14f}},
              width - 0.3f);
    windowBand(m, -end + 0.5f, end - 2.1f);
    m.box(stripe, {0, 0.72f, -0.3f}, {width + 0.03f, 0.3f, length - 1});
    for (float x : {-0.62f, 0.62f}) m.box(headlight, {x, 0.78f, end - 0.02f}, {0.3f, 0.18f, 0.08f});
    m.box(grey, {0, roof, -1}, {1.1f, 0.18f, 2.6f}).bevel(0.05f);
    return m.build();
}

Model passengerCarriage() {
    ModelBuilder m;
    bogies(m);
    m.box(paint, {0, foot, 0}, {width, 1.9f, length}).bevel(0.07f);
    windowBand(m, -2.6f, 2.6f);
    m.box(stripe, {0, 0.72f, 0}, {width + 0.03f, 0.3f, length - 0.1f});
    for (float z : {-3.1f, 3.1f}) m.box(paintSecond, {0, 0.55f, z}, {width + 0.04f, 1.45f, 0.7f});
    m.box(grey, {0, 2.35f, 0}, {0.9f, 0.14f, 3.4f}).bevel(0.05f);
    return m.build();
}

Model goodsEngine() {
    ModelBuilder m;
    bogies(m);
    constexpr float end = length / 2;
    m.box(paintSecond, {0, foot, 0}, {width, 0.35f, length});
    m.box(paint, {0, 0.8f, -1.1f}, {1.45f, 1.15f, 5}).bevel(0.06f);  // the engine's hood
    for (float z = -3.1f; z < 1; z += 0.7f) m.box(trim, {0, 1.1f, z}, {1.48f, 0.5f, 0.35f});
    m.box(paint, {0, 0.8f, 2.1f}, {width, 1.6f, 1.5f}).bevel(0.05f);
    // The first pane is wider than the cab and shows at its sides; the second is longer, 1.54
    // against 1.5, and shows at front and rear.
    m.box(glass, {0, 1.6f, 2.1f}, {width + 0.02f, 0.5f, 1.1f});
    m.box(glass, {0, 1.6f, 2.1f}, {width - 0.4f, 0.5f, 1.54f});
    m.box(paintSecond, {0, 2.4f, 2.1f}, {width + 0.1f, 0.12f, 1.7f});
    m.box(paint, {0, 0.8f, 3.25f}, {1.45f, 0.65f, 0.95f}).bevel(0.06f);
    // -1 % 2 is -1 in C++, which still counts as true, so the colours alternate across zero and
    // both outer stripes are yellow.
    for (int n = -2; n <= 2; ++n)  // warning stripes
        m.box(n % 2 ? black : yellow, {0.38f * n, foot + 0.02f, end}, {0.38f, 0.31f, 0.06f});
    for (float x : {-0.5f, 0.5f}) m.box(headlight, {x, 1.1f, end - 0.06f}, {0.24f, 0.18f, 0.08f});
    m.cylinder(darkMetal, {0, 1.95f, -0.6f}, 0.16f, 0.4f, Axis::y, 8);
    return m.build();
}

Model flatCarriage() {
    ModelBuilder m;
    bogies(m);
    m.box(paintSecond, {0, foot, 0}, {width, 0.2f, length});
    for (float z : {-3.75f, 0.0f, 3.75f}) m.box(paint, {0, foot + 0.2f, z}, {width, 0.1f, 0.1f});
    return m.build();
}

Model freight() {
    ModelBuilder m;
    // Slightly above the flat carriage's deck, 0.45 + 0.2 = 0.65, so that the two faces do not
    // flicker. The box is 3.5 long and fits the 3.65 between two of the deck's cross bars.
    constexpr float floor = foot + 0.22f;
    m.box(paint, {0, floor, 0}, {width - 0.06f, 1.55f, 3.5f});
    for (float z = -1.5f; z < 1.6f; z += 0.5f) m.box(paintDark, {0, floor + 0.08f, z}, {width - 0.02f, 1.4f, 0.12f});
    m.box(paintDark, {0, floor + 1.55f, 0}, {width - 0.3f, 0.03f, 3.2f});
    return m.build();
}

struct Piece {
    const char* name;
    Model (*draw)();
    bool isEngine;
    // These become paint, paintSecond and stripe in the palette of buildPiece.
    uint32_t body, second, band;
    bool hasFreight = false;
};
constexpr Piece pieces[] = {
    {"passengerEngine", passengerEngine, true, 0xF7C531, 0x2A56A8, 0x2A56A8},
    {"passengerCarriage", passengerCarriage, false, 0xF7C531, 0x2A56A8, 0x2A56A8},
    {"goodsEngine", goodsEngine, true, 0xE2622E, 0x4C5560, 0xF2D45C},
    {"flatCarriage", flatCarriage, false, 0x8A6A4E, 0x5E6168, 0xF2D45C, true},
};
constexpr uint32_t freightColours[] = {0xC9483C, 0x2F7FA8, 0x3F9A62, 0xE8A33A, 0xE9E4D6};

std::string pathOf(const char* name) {
    return std::string("trains/") + name;
}

ParticleSystem& addPuff(SceneObject& root) {
    SceneObject& chimney = root.scene().make("puff", &root);
    chimney.setLocal({0, 2.5f, -0.6f}, rotationOf(-90, 0));
    auto& smoke = chimney.add<ParticleSystem>();
    smoke.playOnEnable = smoke.looping = false;
    smoke.rate = 0;
    smoke.burst = 16;
    smoke.lifetime = {0.8f, 1.6f};
    smoke.speed = {1, 3};
    smoke.size = {0.4f, 0.8f};
    smoke.endSize = 1.6f;
    smoke.drag = 1;
    smoke.colourA = {vec4(0.95f, 0.95f, 0.95f, 1), vec4(0.75f, 0.75f, 0.75f, 1)};
    smoke.colourB = {vec4(0.8f, 0.8f, 0.8f, 1), vec4(0.6f, 0.6f, 0.6f, 1)};
    return smoke;
}

void buildPiece(SceneObject& root, const Piece& piece) {
    Stage& stage = root.engine().stage;
    const std::string path = pathOf(piece.name);
    showModel(root, *stage.model(path, piece.draw), stage.material(path, [&] {
        return makeMaterial(
            makePalette({{paint, rgb(piece.body)}, {paintSecond, rgb(piece.second)}, {stripe, rgb(piece.band)}}));
    }));
    root.setLayer(game::train);
    // The collider starts at 0.1, so it ends at 2.3 with freight and at 2.4 without. Its length
    // comes from trainBehaviour, not from the drawn length.
    const float height = piece.hasFreight ? 2.2f : 2.3f;
    auto& setup = root.add<game::setupTrain>();
    setup.colliderTrain =
        root.add<BoxCollider>(vec3(width, height, game::trainBehaviour::carriage), vec3(0, 0.1f + height / 2, 0));
    // Loads trains/freight0 to trains/freight4, the names under which addTrains registers the
    // colours.
    if (piece.hasFreight)
        for (size_t n = 0; n < std::size(freightColours); ++n)
            setup.container.push_back(root.engine().resources.load(pathOf("freight") + std::to_string(n)));
    // Carriages are done here, so smoke, horn and rolling sound stay unset in their setupTrain.
    if (!piece.isEngine) return;
    setup.rook = addPuff(root);
    setup.treinHorn = addSource(root.scene().make("horn", &root), "treinHorn", 0.6f);
    setup.treinHorn->loop = false;
    setup.trainSound = addSource(root.scene().make("rolling", &root), "trainSound", 0.5f);
    setup.trainSound->playOnEnable = true;
}

}  // namespace

void addTrains(Engine& engine) {
    // A builder can run after this function has returned. piece refers to an element of a
    // constexpr array that lives as long as the program, but path and n below are locals of their
    // loop and have to be copied.
    for (const Piece& piece : pieces)
        engine.resources.add(pathOf(piece.name), [&piece](SceneObject& root) { buildPiece(root, piece); });
    for (size_t n = 0; n < std::size(freightColours); ++n) {
        const std::string path = pathOf("freight") + std::to_string(n);
        engine.resources.add(path, [path, n](SceneObject& root) {
            Stage& stage = root.engine().stage;
            // The colours share one model key and differ in the material, whose key carries the
            // number.
            showModel(root, *stage.model("trains/freight", freight), stage.material(path, [n] {
                return makeMaterial(
                    makePalette({{paint, rgb(freightColours[n])}, {paintDark, rgb(freightColours[n])}}));
            }));
        });
    }
    engine.resources.add("trains/train", [](SceneObject& root) {
        root.setLayer(game::train);
        // Kinematic, so the train is moved by code and not pushed about by what it hits.
        root.add<RigidBody>(100000).setKinematic(true);
        root.add<game::trainBehaviour>();
    });
}

void addRailways(SceneObject& traffic) {
    // Enough for eight carriages behind each of the eight trains.
    constexpr int trains = 8, carriages = 64;  // of each kind
    auto& resources = traffic.engine().resources;
    auto& railways = traffic.add<game::railways>();
    const auto stockUp = [&](game::PiecePool& pool, const char* name, int amount) {
        pool.templates = {resources.load(pathOf(name))};
        pool.amount = amount;
    };
    // A row belongs to the entry of railways.stock with the same index, engine first. The loop
    // runs to stock.size(), so another kind of stock needs another row, or it reads past the end.
    const char* kinds[][2] = {{"passengerEngine", "passengerCarriage"}, {"goodsEngine", "flatCarriage"}};
    for (size_t kind = 0; kind < railways.stock.size(); ++kind) {
        stockUp(railways.stock[kind].front, kinds[kind][0], trains);
        stockUp(railways.stock[kind].unit, kinds[kind][1], carriages);
        stockUp(railways.stock[kind].trainParent, "train", trains);
    }
}

}  // namespace content
