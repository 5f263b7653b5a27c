/*
 * Builds the things beside the road that cars can break or knock over: fences, walls, trees, cacti
 * and loose items. Breakable objects get a fenceTrigger and a particle source for splinters;
 * things that fall or fly get a RigidBody with positionerVeg and itemDrijver, and a cactus gets
 * both. Walls and breakable objects of a suitable height are also tagged and layered for climbing.
 * The helpers read an object's parent and position, so it must be in its place before they are
 * called.
 */
#include "content/world/breakables.h"

#include "content/models/slots.h"
#include "content/world/themes.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/physics/collider.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/particleSystem.h"
#include "world/building/fenceTrigger.h"
#include "world/building/itemDrijver.h"
#include "world/building/positionerVeg.h"
#include "world/building/resetFence.h"

namespace content {

using namespace platform;

namespace {

// The model, the spacing of the parts and their colliders all rest on these two, so a change here
// keeps them in step.
constexpr float partLength = 2, height = 1.5f;
}  // namespace

Model wireFence() {
    ModelBuilder m(ModelBuilder::Stands::onGround);
    // One post at the -z end is enough, as the next part brings the post for the other end.
    m.box(pole, {0, 0, -partLength / 2 + 0.06f}, {0.12f, height, 0.12f});
    for (float y : {0.1f, 0.75f, height - 0.1f}) m.box(metal, {0, y, 0}, {0.05f, 0.06f, partLength});
    for (float z : {-0.5f, 0.0f, 0.5f}) m.box(metal, {0, 0.1f, z}, {0.03f, height - 0.2f, 0.04f});
    return m.build();
}

namespace {

SceneObject& addSplinters(SceneObject& parent, const vec3& at, const vec4& colour) {
    SceneObject& splinters = parent.scene().make("splinters", &parent);
    splinters.setLocal(at + vec3(0, 0.6f, 0), rotationOf(-60, 0));
    auto& particles = splinters.add<ParticleSystem>();
    // Nothing flows by itself: the source waits until it is played and then throws its burst of 14
    // pieces at once, since the rate is 0.
    particles.playOnEnable = particles.looping = false;
    particles.rate = 0;
    particles.burst = 14;
    particles.speed = {2, 5};
    particles.spread = 60;
    particles.gravity = 9.8f;
    particles.size = {0.08f, 0.25f};
    particles.colourA = particles.colourB = {colour, vec4(vec3(colour) * 0.7f, 1)};
    return splinters;
}

}  // namespace

void addFence(SceneObject& parent, const vec3& at, float yaw, float length, const FenceLook& look) {
    Stage& stage = parent.engine().stage;
    SceneObject& fence = parent.scene().make("fence", &parent);
    fence.setLocal(at, yawRotation(yaw));
    // z is the middle of a part, measured from the start of the fence. A length of 6 gives 1, 3
    // and 5, which become -2, 0 and 2 around the centre. Other lengths round to whole parts: 5
    // gives two parts, and 1 or less gives none.
    for (float z = partLength / 2; z < length; z += partLength) {
        SceneObject& part = parent.scene().make("fencePart", &fence);
        part.setTag("hek");
        part.setLocal(vec3(0, 0, z - length / 2), noRotation);
        showModel(part, *stage.model(look.name, look.build), plainMaterial(stage));
        part.add<BoxCollider>(vec3(0.15f, height, partLength), vec3(0, height / 2, 0));
        part.add<game::fenceTrigger>();
    }
    fence.add<game::resetFence>();
    SceneObject& splinters = addSplinters(parent, at, vec4(0.6f, 0.63f, 0.66f, 1));
    // All parts share one source, so this has to wait until the loop has made them.
    for (auto* part : fence.allInChildren<game::fenceTrigger>()) part->fenceParticles = splinters;
}

bool isClimbable(float top) {
    constexpr float knee = 0.35f, chest = 1.05f;  // units
    // Both ends count. A roadside fence of 0.8 passes, the wire fence of 1.5 doesn't.
    return top >= knee && top <= chest;
}

namespace {

void letPeopleClimb(SceneObject& object) {
    object.setTag("Jump");
    object.setLayer(game::climb);
}

}  // namespace

SceneObject& addWall(SceneObject& piece, float top) {
    // The caller gets the piece itself back when nobody can climb the wall. Otherwise the tag and
    // layer go to a child, so that the rest of the piece keeps its own.
    if (!isClimbable(top)) return piece;
    SceneObject& wall = piece.scene().make("wall", &piece);
    wall.setLocal(vec3(0), noRotation);
    letPeopleClimb(wall);
    return wall;
}

void makeBreakable(SceneObject& object, const vec3& size, const vec4& splinterColour) {
    if (isClimbable(size.y)) letPeopleClimb(object);
    object.add<BoxCollider>(size, vec3(0, size.y / 2, 0));
    // The splinters hang on the parent, beside the object and not below it, so the object needs a
    // parent, which is used unchecked.
    object.add<game::fenceTrigger>().fenceParticles =
        addSplinters(*object.parent(), object.localPosition(), splinterColour);
}

SceneObject& addRoadsideFence(SceneObject& piece) {
    SceneObject& fence = piece.scene().make("roadside", &piece);
    fence.setLocal(vec3(3.55f, 0, 0), noRotation);
    // An empty mesh gives the caller a renderer to fill.
    fence.add<MeshRenderer>().mesh = std::make_shared<Mesh>();
    makeBreakable(fence, vec3(0.3f, 0.8f, 8), vec4(0.62f, 0.5f, 0.36f, 1));
    return fence;
}

void letFall(SceneObject& part, float mass, const vec3& size) {
    part.add<BoxCollider>(size, vec3(0, size.y / 2, 0));
    part.add<RigidBody>(mass, 0.3f, 1.0f);
    part.add<game::positionerVeg>();
    part.add<game::itemDrijver>();
}

/// The crown lags behind when the trunk is hit, so that the tree topples and isn't pushed along upright.
void letTreeFall(SceneObject& tree) {
    letFall(tree, 300, {0.4f, 2.4f, 0.4f});
    // High up in a trunk box of 2.4. The body comes from letFall, so the order matters.
    tree.get<RigidBody>()->setCentreOfMass({0, 2, 0});
}

namespace {

/// One source serves all cacti: it moves to whichever bursts.
SceneObject& cactusSplinters(Scene& scene) {
    constexpr const char* tag = "cactusSplinters";
    // The first cactus of a scene makes the source, and later ones find it by its tag.
    if (SceneObject* known = scene.findTagged(tag)) return *known;
    SceneObject& source = scene.makeTagged(tag);
    // Takes the ordinary splinters and overrides them with more, larger pieces, spread over the
    // size of a cactus.
    auto& pieces = *addSplinters(source, vec3(0, 0.6f, 0), vec4(0.35f, 0.57f, 0.27f, 1)).get<ParticleSystem>();
    pieces.burst = 30;
    pieces.size = {0.15f, 0.45f};
    pieces.area = {0.9f, 1.4f, 0.9f};
    pieces.spread = 90;
    return source;
}

}  // namespace

/// It has a weight of its own, since a post that stands firm would spin the car round before it breaks.
void letCactusBurst(SceneObject& cactus) {
    letFall(cactus, 300, {0.5f, 2, 0.5f});
    auto& trigger = cactus.add<game::fenceTrigger>();
    trigger.isCactus = true;
    trigger.lightest = 500;  // vehicles only, or it would burst on the ground that it stands on
    trigger.fenceParticles = cactusSplinters(cactus.scene());
}

SceneObject& addLoose(SceneObject& parent, const char* name, const vec3& at, float mass, Model (*build)()) {
    Stage& stage = parent.engine().stage;
    SceneObject& thing = parent.scene().make(name, &parent);
    thing.setLocal(at, noRotation);
    // The name serves both the object and its model, so things of different shape need different
    // names.
    showModel(thing, *stage.model(name, build), plainMaterial(stage));
    thing.add<RigidBody>(mass, 0.3f, 0.5f);
    thing.add<game::positionerVeg>();
    thing.add<game::itemDrijver>();
    return thing;
}

}  // namespace content
