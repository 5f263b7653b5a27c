/*
 * Draws boxes and cards for each rarity, registers them as resources, and sets up the scene in
 * which a present is revealed. addPresentBox loads the boxes by path, so addPrizes must have run
 * before it. The boxes share one animated parent, and the reveal has a stage and a camera of its
 * own, far from the rest of the world. That camera draws just the layer for presents, so whatever
 * should be seen there has to be put on it. addSeal marks a rarity by shape as well as colour, for
 * use on other models too.
 */
#include "content/prizes.h"

#include <cmath>

#include "content/interface/style.h"
#include "content/models/palette.h"
#include "content/models/parts.h"
#include "content/screens/screens.h"
#include "core/layers.h"
#include "platform/animation/animator.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/camera.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/particleSystem.h"
#include "ui/presentBox.h"
#include "ui/presentReveal.h"
#include "ui/screenLabels.h"
#include "ui/wideView.h"

namespace content {

using namespace platform;

namespace {

Model box(int level) {
    ModelBuilder m;
    m.box(paint, {0, -0.85f, 0}, {1.5f, 1.2f, 1.5f}).bevel(0.04f);
    m.box(paintDark, {0, 0.33f, 0}, {1.66f, 0.32f, 1.66f}).bevel(0.05f);
    // The ribbon is 1.54 deep on a box of 1.5, so it stands out 0.02 on either side and its
    // surface never coincides with the box.
    m.box(cloth, {0, -0.86f, 0}, {0.34f, 1.22f, 1.54f});  // the ribbon
    m.box(cloth, {0, -0.86f, 0}, {1.54f, 1.22f, 0.34f});
    m.box(cloth, {0, 0.32f, 0}, {0.34f, 0.35f, 1.7f});
    m.box(cloth, {0, 0.32f, 0}, {1.7f, 0.35f, 0.34f});
    m.box(paintSecond, {0.3f, 0.66f, 0}, {0.52f, 0.3f, 0.3f}).taper(1, 1.3f).bevel(0.06f).turn(0, 0, 24).both();
    m.box(paintSecond, {0, 0.64f, 0}, {0.24f, 0.26f, 0.3f}).bevel(0.05f);
    // The seal goes right through the box: at 1.66 deep it stands 0.06 proud of the ribbon, front
    // and back.
    addSeal(m, level, {0, -0.2f, 0}, 0.3f, 1.66f);
    return m.build();
}

Model card(int rarity) {
    ModelBuilder m;
    m.box(paint, {0, -0.9f, 0}, {1.3f, 1.8f, 0.14f}).bevel(0.05f);
    m.box(cloth, {0, -0.74f, 0}, {0.98f, 1.48f, 0.18f});
    // Card, inner panel and seal are 0.14, 0.18 and 0.26 deep about the same middle, so both sides
    // of the card show the same picture.
    addSeal(m, rarity, {0, 0, 0}, 0.34f, 0.26f);
    return m.build();
}

std::shared_ptr<Texture> coloursOf(int rarity) {
    // The rarity indexes the styles directly and has to be within their range.
    const Colour colour = rgb(rarityStyles[rarity].colour);
    const auto darker = [](uint8_t channel) { return static_cast<uint8_t>(channel * 0.86f); };
    return makePalette({{paint, colour},
                        {paintDark, {darker(colour.red), darker(colour.green), darker(colour.blue), 255}},
                        {paintSecond, rarity == 3 ? rgb(0xE8542F) : rgb(0xFFC83A)}});
}

/// Where the box of a present is, seen from where it stands: at rest, on its way, rocking, about to burst.
std::shared_ptr<const StateMachine> boxMoves() {
    constexpr float comes = 0.75f, rocks = 1.2f, swells = 1;  // s
    // Each state starts from this turn of 24 degrees, so the box does not jump round when one
    // follows another.
    auto rest = [](Pose& pose) { pose[0].turn.y = 24; };
    auto slide = [](Pose& pose) {
        // The cubic makes it rush in and settle gently: at the start it is 9 units away, half way
        // through only 1.125. Clamping keeps it in place if the time runs past the end.
        const float way = std::min(pose.time / comes, 1.0f), left = std::pow(1 - way, 3.0f);
        // The cosine brings the box down at about 0.14, 0.43, 0.71 and 1 of the way. The
        // exponential lowers each hop, and the factor below makes the height exactly zero at the
        // end.
        const float bounce = std::exp(-5 * way) * std::abs(std::cos(way * 11));
        pose[0].move = {-9 * left, 0.9f * bounce * (1 - way), 0};
        pose[0].turn.z = -38 * left;
        pose[0].turn.y = 24;
    };
    auto rock = [](Pose& pose) {
        // Fades out within 0.6 s of a loop of 1.2 s, so each bout of rocking is followed by an
        // equally long rest.
        const float strength = std::max(0.0f, 1 - pose.time / 0.6f);
        pose[0].turn = {0, 24, 7 * strength * std::sin(pose.time * 26)};
        pose[0].move.y = 0.16f * std::abs(std::sin(pose.time * 13)) * strength;
    };
    auto swell = [](Pose& pose) {
        // The tremble grows from 1 to 6 degrees. Height grows with the square and ends at 1.3
        // against a width of 1.16, so the box stretches upwards late. Three different frequencies
        // keep the axes from swinging in step.
        const float grown = pose.time / swells, tremble = 1 + 5 * grown;
        pose[0].grow = vec3(1 + 0.16f * grown, 1 + 0.3f * grown * grown, 1 + 0.16f * grown);
        pose[0].turn = {tremble * 0.5f * std::sin(pose.time * 61), 24 + tremble * std::sin(pose.time * 47),
                        tremble * 0.6f * std::sin(pose.time * 53)};
    };
    // The one transition leads from "slides" to "rocks"; the other states have to be chosen by
    // whoever drives the Animator.
    return std::make_shared<const StateMachine>(
        StateMachine{.parts = {""},
                     .states = {{"rests", {.pose = rest}},
                                {"slides", {.length = comes, .pose = slide}},
                                {"rocks", {.length = rocks, .loops = true, .pose = rock}},
                                {"swells", {.length = swells, .pose = swell}}},
                     .transitions = {{"slides", "rocks", {}, true}}});
}

SceneObject& part(SceneObject& parent, const char* name) {
    SceneObject& object = parent.scene().make(name, &parent);
    // Without this layer the camera of the stage would not draw the object.
    object.setLayer(game::present);
    return object;
}

}  // namespace

void addSeal(ModelBuilder& m, int rarity, const vec3& middle, float size, float depth) {
    // Cylinders are placed by their lowest point, so going down by the radius centres them on the
    // middle.
    const vec3 foot = middle - vec3(0, size, 0);
    switch (rarity) {
        case 0:
            m.cylinder(paintSecond, foot, size, depth, Axis::z, 14);
            break;
        case 1:
            // A square of 1.5 times the size, stood on its corner, reaches 1.06 times the size
            // from the middle, about as far as the round seal.
            m.box(paintSecond, middle - vec3(0, size * 0.75f, 0), {size * 1.5f, size * 1.5f, depth}).turn(0, 0, 45);
            break;
        case 2:
            m.cylinder(paintSecond, foot, size, depth, Axis::z, 6);
            break;
        case 3:
            m.place(middle, 90, [&] { addStar(m, paintSecond, size * 1.2f, depth); });
            break;
        default:  // a question mark
            // Each pair is a cell of half the size. No cell has row -1, and that gap sets the dot
            // apart. Taking off half a row centres the sign, as a box grows upwards from its y.
            for (const auto& [row, column] : {std::pair{2, -1}, {2, 0}, {2, 1}, {1, 1}, {0, 0}, {-2, 0}}) {
                const float side = size * 0.5f;
                m.box(paintSecond, middle + vec3(column, row - 0.5f, 0) * side, {side, side, depth});
            }
    }
}

void addPrizes(Engine& engine) {
    for (int rarity = 0; rarity < static_cast<int>(rarityStyles.size()); ++rarity) {
        auto add = [&](const std::string& path, Model (*draw)(int)) {
            // Path, function and rarity are copied into the callback, because it outlives this
            // loop and its variables.
            engine.resources.add(path + std::to_string(rarity), [=](SceneObject& root) {
                Stage& stage = root.engine().stage;
                // Leaves out the path on purpose of sharing: box and card of one rarity ask for
                // the same material, while each has its own key for the model.
                const std::string look = "prizes/" + std::to_string(rarity);
                root.setLayer(game::present);
                showModel(root, *stage.model(path + std::to_string(rarity), [=] { return draw(rarity); }),
                          stage.material(look, [=] { return makeMaterial(coloursOf(rarity)); }));
            });
        };
        add("prizes/box", box);
        add("prizes/card", card);
    }
}

void addConfetti(SceneObject& object, float scale) {
    // Each colour gets a system of its own with 20 pieces, so a burst throws 100. Speed, size and
    // gravity follow the scale but lifetime does not, which keeps the flight alike at another
    // size.
    constexpr uint32_t colours[] = {0xFFD037, 0x41C74E, 0x74CCFF, 0xFF6FA8, 0xFFFFFF};
    for (uint32_t colour : colours) {
        auto& paper = part(object, "confetti").add<ParticleSystem>();
        const vec4 tint(vectorOf(colour));
        paper.shape = ParticleSystem::Shape::plate;
        paper.playOnEnable = paper.looping = false;
        // Runs on real time, as the Animator of the boxes does, so both keep going together when
        // game time is slowed or stopped.
        paper.unscaledTime = true;
        paper.rate = 0;
        paper.burst = 20;
        paper.lifetime = {1.4f, 2.6f};
        paper.speed = {4 * scale, 13 * scale};
        paper.spread = 180;
        paper.size = {0.13f * scale, 0.24f * scale};
        paper.endSize = 0.8f;
        paper.gravity = 3.2f * scale;
        paper.drag = 2.2f;
        paper.spin = 500;
        paper.colourA = paper.colourB = {tint, tint};
    }
}

game::presentBox& addPresentBox(SceneObject& object) {
    auto& present = object.add<game::presentBox>();
    SceneObject& boxes = part(object, "boxes");
    boxes.add<Animator>(boxMoves()).usesRealTime = true;
    // Spawned in order of rarity, so the position among the children of "boxes" is the level.
    for (size_t level = 0; level < rarityStyles.size(); ++level)
        object.scene()
            .spawn(object.engine().resources.load("prizes/box" + std::to_string(level)))
            ->setParent(&boxes, false);
    boxes.setActive(false);
    SceneObject& confetti = part(object, "confetti");
    addConfetti(confetti);
    present.boxes = boxes;
    present.confetti = confetti;
    return present;
}

void addPresents(Scene& scene) {
    constexpr vec3 farAway(0, -3000, 0);  // no other camera sees so deep
    constexpr float distance = 12;        // units, from the camera to the box
    const Scene::Birth birth(scene);
    SceneObject& root = scene.makeTagged("presentReveal");
    auto& reveal = root.add<game::presentReveal>();
    addPresentScreens(root, reveal);
    // The loop runs over the colours of the reveal, so there must be at least as many styles.
    for (size_t rarity = 0; rarity < reveal.rewardColor.size(); ++rarity)
        reveal.rewardColor[rarity] = vectorOf(rarityStyles[rarity].colour);

    SceneObject& stage = part(root, "presentStage");
    stage.setPosition(farAway);
    reveal.box = addPresentBox(part(stage, "present"));

    SceneObject& eye = part(stage, "presentCamera");
    // Turning the offset by the same 14 degrees keeps the camera aimed at the middle of the stage,
    // from about 2.9 units of height and 11.6 of level distance.
    eye.setLocal(rotationOf(14, 0) * vec3(0, 0, -distance), rotationOf(14, 0));
    auto& camera = eye.add<Camera>();
    camera.order = 75;  // behind it lies the backdrop
    // Clearing depth alone leaves the picture drawn before in place behind the box.
    camera.clear = Camera::Clear::depth;
    camera.layers = layerBit(game::present);
    camera.shadows = camera.countsAsEye = false;
    camera.inStudio = true;
    auto& view = eye.add<game::wideView>();
    view.room = {4.2f, 4.8f};
    view.distance = distance;

    // Comes after the screens and the stage are made, since fields are sought among the objects
    // below the root. What is not found is logged and the setup goes on.
    for (const std::string& name : reveal.bindFields(root)) scene.engine().log.error("presents lack " + name);
    root.add<game::screenLabels>();
    reveal.dismiss();
}

}  // namespace content
