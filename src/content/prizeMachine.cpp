/*
 * Builds the prize machine out of models drawn in code and hangs all its parts below one object.
 * The constants for the windows and the wheels place the openings in the body as well as the
 * wheels behind them, so both move together. Each wheel carries four things twice, once at its
 * stop and once as a filler between stops. The caller gets references to both wheels and the knob
 * and has to drive them itself; only the lamps run on their own Animator.
 */
#include "content/prizeMachine.h"

#include "collection/prizes/slotWheel.h"
#include "content/interface/style.h"
#include "content/models/palette.h"
#include "content/models/parts.h"
#include "content/prizes.h"
#include "content/sounds/soundScene.h"
#include "platform/animation/animator.h"
#include "platform/engine.h"
#include "platform/render/meshRenderer.h"

namespace content {

using namespace platform;

namespace {

constexpr float windowX = 0.62f, windowY = 1.55f;           // middle of a window
constexpr float windowWidth = 0.96f, windowHeight = 1.24f;  //
constexpr float front = 0.72f;                              // of the body
// A face lies at z 0.64 when it looks straight out, and its edges reach about 0.70 as the wheel
// turns. The front panel ends at 0.73, so the plates never poke through the window.
constexpr float wheelRadius = 0.78f, wheelDepth = -0.14f;   // its middle lies so far back

Model body() {
    ModelBuilder m;
    m.box(paintDark, {0, 0, 0}, {3.1f, 0.3f, 1.8f}).bevel(0.05f);
    m.box(paint, {0, 0.3f, -0.62f}, {2.7f, 2.5f, 0.2f});
    m.box(paint, {1.28f, 0.3f, 0}, {0.16f, 2.5f, 1.42f}).both();
    // The front around the windows.
    const float low = windowY - windowHeight / 2, high = windowY + windowHeight / 2;
    // A box grows upwards from its y. The windows span y 0.93 to 2.17, so this strip fills 0.3 to
    // 0.93 and the next one 2.17 to 2.8, where the crown begins.
    m.box(paint, {0, 0.3f, front - 0.06f}, {2.7f, low - 0.3f, 0.14f});
    m.box(paint, {0, high, front - 0.06f}, {2.7f, 2.8f - high, 0.14f});
    // These are 0.14 and 1.10: the post between the windows is 0.28 wide, and those outside fill
    // 1.10 to 1.35, the edge of the body.
    const float inner = windowX - windowWidth / 2, outer = windowX + windowWidth / 2;
    m.box(paint, {0, low, front - 0.06f}, {inner * 2, windowHeight, 0.14f});
    m.box(paint, {(outer + 1.35f) / 2, low, front - 0.06f}, {1.35f - outer, windowHeight, 0.14f}).both();
    for (float x : {-windowX, windowX}) {  // golden frames
        m.box(gold, {x, low - 0.07f, front + 0.03f}, {windowWidth + 0.14f, 0.08f, 0.1f});
        m.box(gold, {x, high - 0.01f, front + 0.03f}, {windowWidth + 0.14f, 0.08f, 0.1f});
        for (float side : {-1.0f, 1.0f})
            m.box(gold, {x + side * (windowWidth / 2 + 0.03f), low, front + 0.03f}, {0.08f, windowHeight, 0.1f});
        m.box(black, {x, low, -0.5f}, {windowWidth + 0.1f, windowHeight, 0.04f});
        for (float side : {-1.0f, 1.0f})  // what one has to look at
            m.wedge(white, {x + side * (windowWidth / 2 - 0.03f), windowY - 0.07f, front + 0.06f},
                    {0.1f, 0.14f, 0.06f});
    }
    m.box(black, {0, 0.38f, front + 0.02f}, {1.7f, 0.42f, 0.04f});  // where the boxes come out
    m.box(gold, {0, 0.34f, front + 0.1f}, {1.86f, 0.08f, 0.24f}).bevel(0.02f);
    // The crown with the name.
    m.box(gold, {0, 2.8f, 0.02f}, {3.1f, 0.72f, 1.72f}).bevel(0.08f);
    addLetters(m, white, "PRIZES", {0, 2.96f, 0.9f}, 0.42f, 0, 0.08f);
    // The lever's rail, at the right hand of who stands before it.
    m.box(darkMetal, {-1.46f, 0.82f, 0.1f}, {0.14f, 1.1f, 0.34f}).bevel(0.03f);
    return m.build();
}

/// Small lamps along the crown, every other one.
Model bulbs(int first) {
    ModelBuilder m;
    // Starting at 0 gives five columns and at 1 the four between them, together evenly spread from
    // x -1.36 to 1.36.
    for (int i = first; i < 9; i += 2)
        for (float y : {2.8f, 3.44f})
            m.ball(lightAmber, {-1.36f + 0.34f * static_cast<float>(i), y, 0.9f}, {0.12f, 0.12f, 0.12f}, 6);
    return m.build();
}

Model knob() {
    ModelBuilder m;
    m.box(metal, {0, -0.06f, 0}, {0.2f, 0.12f, 0.12f});
    m.ball(red, {-0.24f, -0.19f, 0.1f}, {0.38f, 0.38f, 0.38f}, 9);
    return m.build();
}

// --- the wheels: eight faces, of which every other one can win. Between them lie others, which only pass.

void drawCard(ModelBuilder& m) {
    m.box(white, {0, -0.17f, 0}, {0.26f, 0.34f, 0.05f});
    m.box(gold, {0, -0.07f, 0}, {0.14f, 0.14f, 0.08f});
}
void drawVehicle(ModelBuilder& m) {
    m.box(white, {0, -0.1f, 0}, {0.54f, 0.14f, 0.06f});
    m.box(white, {-0.03f, 0.04f, 0}, {0.3f, 0.12f, 0.06f});
    m.cylinder(black, {0.16f, -0.17f, 0}, 0.07f, 0.08f, Axis::z, 8).both();
}
void drawCharacter(ModelBuilder& m) {
    m.box(white, {0, 0.06f, 0}, {0.16f, 0.15f, 0.06f});
    m.box(white, {0, -0.08f, 0}, {0.28f, 0.12f, 0.06f});
    m.box(white, {0.05f, -0.2f, 0}, {0.07f, 0.12f, 0.06f}).both();
}
void drawPresent(ModelBuilder& m) {
    m.box(white, {0, -0.18f, 0}, {0.36f, 0.24f, 0.05f});
    m.box(white, {0, 0.07f, 0}, {0.42f, 0.08f, 0.07f});
    m.box(red, {0, -0.18f, 0}, {0.08f, 0.34f, 0.09f});
    m.box(red, {0.07f, 0.15f, 0}, {0.12f, 0.06f, 0.07f}).turn(0, 0, 25).both();
}

/// What lies on the wheel at the stops of the machine, and at what angle one sees it.
constexpr float stops[] = {-90, 90, 180, 0};

// Lays eight plates round the x axis and lets the callback draw on each. It is called with a thing
// from 0 to 3, which also picks the colour and the stop, so these three orders have to match.
template <class Draw>
game::slotWheel& addWheel(SceneObject& machine, float x, const std::array<Ink, 4>& colours, const Draw& draw) {
    Scene& scene = machine.scene();
    SceneObject& wheel = scene.make("wheel", &machine);
    wheel.setLocalPosition({x, windowY, wheelDepth});
    for (int face = 0; face < 8; ++face) {
        const int thing = face % 4;
        // The first four faces lie at 90, -90, -180 and 0 degrees, the others at 225, 45, -45 and
        // 135. Together they fill every step of 45 degrees without overlap.
        const float between = face < 4 ? 0 : 135;  // it passes beside its opposite
        ModelBuilder m;
        // Slightly narrower than the window so that it clears the frame, with its outer surface at
        // local z 0.
        m.box(paint, {0, -0.32f, -0.05f}, {windowWidth - 0.02f, 0.64f, 0.1f});
        // Moved out from the surface, so that a shape 0.05 deep spans z 0.005 to 0.055 instead of
        // being half buried.
        m.place({0, 0, 0.03f}, 0, [&] { draw(m, thing); });
        SceneObject& plate = scene.make("face", &wheel);
        const quat turn = rotationOf(-stops[thing] + between, 0);
        // The turn is applied to the offset as well, so each plate is pushed out along the way it
        // faces.
        plate.setLocal(turn * vec3(0, 0, wheelRadius), turn);
        // Seals are drawn with paintSecond, hence the white here. Paint differs from thing to
        // thing, so each face gets its own material.
        showModel(plate, m.build(),
                  makeMaterial(makePalette({{paint, rgb(colours[thing])}, {paintSecond, rgb(0xFFFFFF)}})));
    }
    return wheel.add<game::slotWheel>();
}

/// The lamps blink in turns.
std::shared_ptr<const StateMachine> blinking() {
    return std::make_shared<const StateMachine>(StateMachine{
        .parts = {"bulbs0", "bulbs1"}, .states = {{"blinks", {.length = 0.9f, .loops = true, .pose = [](Pose& pose) {
                                                                  const bool first = pose.time < 0.45f;
                                                                  // The bool serves as an index: bulbs1 sink during
                                                                  // the first half and bulbs0 during the second. Their
                                                                  // fronts go from z 0.96 back to 0.88, level with the
                                                                  // crown, which hides them without changing any
                                                                  // light.
                                                                  pose[first].move.z = -0.08f;
                                                              }}}}});
}

}  // namespace

PrizeMachine addPrizeMachine(Scene& scene) {
    SceneObject& machine = scene.make("machine");
    const auto look =
        makeMaterial(makePalette({{paint, rgb(0xE23B32)}, {paintDark, rgb(0xA8272B)}, {gold, rgb(0xFFB92E)}}));
    showModel(machine, body(), look);
    for (int i : {0, 1}) {
        // These names must match the parts listed in blinking().
        SceneObject& lamps = scene.make("bulbs" + std::to_string(i), &machine);
        showModel(lamps, bulbs(i), look);
    }
    machine.add<Animator>(blinking());
    SceneObject& lever = scene.make("knob", &machine);
    lever.setLocalPosition({-1.56f, 1.575f, 0.12f});
    showModel(lever, knob(), look);

    std::array<Ink, 4> rarityColours{};
    for (int i = 0; i < 4; ++i) rarityColours[i] = rarityStyles[i].colour;
    constexpr std::array<void (*)(ModelBuilder&), 4> things = {drawCard, drawVehicle, drawCharacter, drawPresent};
    // The category wheel is on the side away from the lever, the rarity wheel on the side of it.
    auto& category = addWheel(machine, windowX, {ink::teal, ink::orange, ink::pink, 0x3D53B8},
                              [&](ModelBuilder& m, int thing) { things[thing](m); });
    addSource(category.object(), "btnPress", 1, 0);
    // The number of the thing is used as the rarity here, so seal and colour on a face belong
    // together.
    auto& rarity = addWheel(machine, -windowX, rarityColours, [](ModelBuilder& m, int thing) {
        addSeal(m, thing, {0, 0, 0}, 0.2f, 0.08f);
    });
    // The result holds plain references, valid only while the scene keeps these objects.
    return {machine, rarity, category, lever};
}

}  // namespace content
