/*
 * Registers the pieces of a street corner as templates and defines a scene that puts them
 * together. addStreetCorner pairs each path with a function that makes its model; spawning a
 * template asks the stage for the model under that path and shows it in one shared material. When
 * the scene is built, a sun and a tilted orthographic camera come first, then a grid of 7 by 7
 * ground pieces, each 8 units wide, and last the buildings, plants, vehicles and a person on top.
 * The pieces have to be registered before the scene is built.
 */
#include "content/scenes/streetCorner.h"

#include <cmath>

#include "content/models/palette.h"
#include "content/models/parts.h"
#include "platform/engine.h"
#include "platform/render/camera.h"
#include "platform/render/light.h"
#include "platform/render/meshRenderer.h"

namespace content {

using namespace platform;

namespace {

using Stands = ModelBuilder::Stands;

/// A pickup: the shape of a model in the game's own length of code.
Model truck() {
    // Lengths run along z with the front at +z. A profile lists pairs of z and height and is then
    // given its width in x. Parts with both() are placed at +x and repeated at -x.
    ModelBuilder m;
    m.profile(paint, {{-2.2f, 0.42f}, {2.1f, 0.42f}, {2.2f, 0.6f}, {2.14f, 0.98f}, {0.85f, 1.08f}, {-2.2f, 1.02f}},
              1.66f)
        .bevel(0.07f);
    m.profile(paint, {{-0.62f, 1}, {0.95f, 1}, {0.38f, 1.66f}, {-0.55f, 1.66f}}, 1.5f).taper(0.86f, 1).bevel(0.05f);
    m.profile(glass, {{0.4f, 1.04f}, {0.92f, 1.04f}, {0.44f, 1.58f}, {0.36f, 1.58f}}, 1.34f).taper(0.86f, 1);
    m.box(glass, {0, 1.1f, 0}, {1.52f, 0.42f, 0.78f}).taper(0.89f, 0.8f).lean(0, -0.05f);
    m.box(underbody, {0, 0.3f, 0}, {1.4f, 0.2f, 3.9f});
    m.box(trim, {0, 1.0f, -1.42f}, {1.4f, 0.06f, 1.42f});
    m.box(paint, {0.76f, 1, -1.42f}, {0.12f, 0.22f, 1.54f}).both();
    m.box(paint, {0, 1, -2.14f}, {1.4f, 0.22f, 0.1f});
    m.box(cargo, {-0.25f, 1.06f, -1.1f}, {0.66f, 0.5f, 0.66f}).turn(12);
    m.box(cargo, {0.4f, 1.06f, -1.65f}, {0.5f, 0.4f, 0.5f}).turn(-8).ends(wood);
    // At 1.69 it is wider than the body's 1.66, so the stripe stands 0.015 out on each side
    // instead of sharing the body's surface.
    m.box(stripe, {0, 0.72f, 0}, {1.69f, 0.1f, 4.1f});
    m.box(trim, {0.86f, 1.12f, 0.72f}, {0.16f, 0.16f, 0.1f}).both();
    // The dark discs reach to 0.72 + 0.135 = 0.855 in x, past the body's 0.83, and so show as
    // arches around the wheels.
    for (float z : {1.32f, -1.32f}) m.cylinder(trim, {0.72f, 0.02f, z}, 0.45f, 0.27f, Axis::x, 10).both();
    addWheels(m, 0.74f, 1.32f, -1.32f, 0.38f, 0.28f);
    addFrontAndRear(m, 2.2f, -2.22f, 0.8f, 0.82f);
    return m.build();
}

Model person() {
    ModelBuilder m;
    m.box(trousers, {0.08f, 0.04f, 0}, {0.13f, 0.27f, 0.15f}).both();
    m.box(shoes, {0.08f, 0, 0.02f}, {0.13f, 0.07f, 0.2f}).both();
    m.box(shirt, {0, 0.29f, 0}, {0.34f, 0.28f, 0.19f}).taper(0.9f, 0.95f);
    m.box(belt, {0, 0.28f, 0}, {0.32f, 0.04f, 0.2f});
    m.box(shirt, {0.21f, 0.4f, 0}, {0.1f, 0.16f, 0.13f}).both();
    m.box(skin, {0.21f, 0.27f, 0.01f}, {0.09f, 0.14f, 0.11f}).both();
    m.box(skin, {0, 0.58f, 0}, {0.25f, 0.22f, 0.23f}).bevel(0.03f);
    m.box(eye, {0.06f, 0.67f, 0.115f}, {0.035f, 0.05f, 0.01f}).both();
    m.box(hat, {0, 0.75f, -0.01f}, {0.28f, 0.1f, 0.26f}).taper(0.85f, 0.85f);
    m.box(hat, {0, 0.75f, 0.16f}, {0.24f, 0.03f, 0.14f});
    return m.build();
}

Model policeCar() {
    ModelBuilder m;
    m.profile(white,
              {{-2.1f, 0.36f},
               {2.1f, 0.36f},
               {2.2f, 0.55f},
               {2.12f, 0.88f},
               {1.0f, 0.98f},
               {-1.5f, 1},
               {-2.2f, 0.94f},
               {-2.2f, 0.5f}},
              1.66f)
        .bevel(0.08f);
    m.profile(glass, {{-1.42f, 0.97f}, {1.05f, 0.95f}, {0.4f, 1.46f}, {-0.85f, 1.46f}}, 1.46f).taper(0.84f, 1);
    m.profile(white, {{-0.9f, 1.42f}, {0.44f, 1.42f}, {0.36f, 1.52f}, {-0.8f, 1.52f}}, 1.26f).bevel(0.04f);
    m.box(white, {0, 0.96f, -0.22f}, {1.48f, 0.5f, 0.1f}).taper(0.86f, 1);
    m.box(trim, {0, 0.55f, 0}, {1.69f, 0.3f, 1.9f});
    m.box(underbody, {0, 0.26f, 0}, {1.4f, 0.2f, 3.8f});
    m.box(sirenRed, {-0.28f, 1.52f, -0.18f}, {0.5f, 0.14f, 0.24f}).bevel(0.03f);
    m.box(sirenBlue, {0.28f, 1.52f, -0.18f}, {0.5f, 0.14f, 0.24f}).bevel(0.03f);
    // yaw / 90 gives the side, 1 or -1, so the words are at x 0.85 and -0.85, just outside the
    // dark band, whose half width is 0.845.
    for (float yaw : {90.0f, -90.0f}) addLetters(m, gold, "POLICE", {yaw / 90 * 0.85f, 0.61f, 0}, 0.18f, yaw, 0.02f);
    for (float z : {1.3f, -1.3f}) m.cylinder(trim, {0.72f, 0, z}, 0.43f, 0.26f, Axis::x, 10).both();
    addWheels(m, 0.74f, 1.3f, -1.3f, 0.36f, 0.28f);
    addFrontAndRear(m, 2.2f, -2.22f, 0.8f, 0.74f);
    return m.build();
}

/// Half a road: the pavement is at -x, the other half lies at +x.
Model roadPiece() {
    ModelBuilder m(Stands::onGround);
    m.box(road, {0, -0.4f, 0}, {8, 0.4f, 8});
    // Only half of the middle line is drawn here: 0.14 wide and ending at x = 4, with another 0.14
    // on the turned piece beside it. Dashes 2 long at -2 and 2 leave gaps of 2, also across the
    // joint to the next piece along the road.
    for (float z : {-2.0f, 2.0f}) m.patch(roadLine, {3.93f, 0, z}, {0.14f, 2});
    m.patch(roadDark, {1.2f, 0, 2.4f}, {0.9f, 1.5f});
    return m.build();
}

Model crossing() {
    ModelBuilder m(Stands::onGround);
    m.box(road, {0, -0.4f, 0}, {8, 0.4f, 8});
    return m.build();
}

/// The begin of a road behind a crossing at -z, with stripes for people to walk on.
Model stripes() {
    ModelBuilder m(Stands::onGround);
    m.box(road, {0, -0.4f, 0}, {8, 0.4f, 8});
    for (int i = 0; i < 7; ++i) m.patch(roadLine, {-3.1f + i * 1.14f, 0, -2.3f}, {0.62f, 2.2f});
    m.patch(roadLine, {3.93f, 0, 2.4f}, {0.14f, 3.2f});
    m.patch(roadLine, {0.2f, 0, -0.6f}, {7.2f, 0.2f});
    m.cylinder(roadDark, {-1.2f, 0, 2}, 0.42f, 0.02f, Axis::y, 10);
    return m.build();
}

/// Lawn behind a pavement, whose kerb is at +x, on a corner also at -z.
Model pavementPiece(bool corner) {
    ModelBuilder m(Stands::onGround);
    m.box(corner ? pavement : grass, {0, -0.4f, 0}, {8, 0.46f, 8});
    if (!corner) m.patch(pavement, {2.1f, 0.06f, 0}, {3.8f, 8});
    // The test scatters lighter slabs in the same way on each piece: i = 4, j = 0 gives 20, which
    // divides by 4, while i = 3, j = 3 gives 33 and stays plain. Off the corner, columns 0 to 2
    // are left out because the lawn is there. Slabs of 1.24 at steps of 1.28 leave a joint of
    // 0.04.
    for (int i = 0; i < 6; ++i)
        for (int j = 0; j < 6; ++j)
            if ((i * 5 + j * 3 + i * j) % 4 == 0 && (corner || i > 2))
                m.patch(pavementLight, {-3.3f + i * 1.28f, 0.067f, -3.3f + j * 1.28f}, {1.24f, 1.24f});
    // The kerb starts at x = 3.72, where the last column of slabs ends. It lies 0.003 higher than
    // they do, which matters on a corner, where slabs reach under the second kerb.
    m.patch(kerb, {3.86f, 0.07f, 0}, {0.28f, 8});
    if (corner) m.patch(kerb, {0, 0.07f, -3.86f}, {8, 0.28f});
    return m.build();
}

Model shop() {
    ModelBuilder m(Stands::onGround);
    m.box(wall, {0, 0, 0}, {5.6f, 4.6f, 5.6f});
    m.box(brick, {0, 0, 0}, {5.74f, 0.4f, 5.74f});
    m.box(cornice, {0, 2.5f, 0}, {5.84f, 0.16f, 5.84f});
    m.box(cornice, {0, 4.5f, 0}, {6, 0.34f, 6});
    m.patch(flatRoof, {0, 4.84f, 0}, {5.5f, 5.5f});
    m.box(metal, {1.2f, 4.84f, 1}, {1.2f, 0.6f, 0.9f}).bevel(0.05f);
    m.box(darkMetal, {1.2f, 4.94f, 0.53f}, {0.9f, 0.36f, 0.05f});
    m.cylinder(darkMetal, {-1.4f, 4.84f, 1.5f}, 0.2f, 0.8f, Axis::y, 8);
    m.box(awning, {-1, 4.84f, -2.7f}, {3.2f, 0.9f, 0.16f});
    addLetters(m, lamp, "DINER", {-1, 5.0f, -2.78f}, 0.58f, 180);
    // Only the +x and -z walls get windows and doors, since the camera of this scene sees no
    // others.
    for (float yaw : {90.0f, 180.0f})
        m.place({0, 0, 0}, yaw, [&] {
            for (float x : {-1.75f, 0.0f, 1.75f})
                addWindow(m, {x, 3.02f, 2.8f}, {0.95f, 1.05f}, 0, x == 0 ? windowLit : window);
            addWindow(m, {-0.95f, 0.7f, 2.8f}, {2.6f, 1.2f}, 0, windowLit);
            addDoor(m, {1.5f, 0, 2.8f}, {0.95f, 1.8f}, 0, awning);
            // Each strip is a wedge: its depth shrinks to 0 at the top, at z = 3.3, and leaning by
            // -0.5 brings that edge back to the wall at 2.8, while the foot reaches out to 3.8.
            for (int i = 0; i < 10; ++i)
                m.box(i % 2 ? awning : awningSecond, {-2.32f + i * 0.5f, 2.06f, 3.3f}, {0.5f, 0.44f, 1})
                    .taper(1, 0)
                    .lean(0, -0.5f);
        });
    return m.build();
}

Model house() {
    ModelBuilder m(Stands::onGround);
    m.box(wallSecond, {0, 0, 0}, {5, 2.5f, 5.4f});
    m.box(concrete, {0, 0, 0}, {5.16f, 0.28f, 5.52f});
    m.gable(wallSecond, {0, 2.5f, 0}, {5, 1.7f, 5.3f});
    // 34.2 degrees is the slope of the gable, 1.7 high over half of 5, so a change of the gable
    // needs a new angle. A slab of 3.6 covers about 2.98 across: it passes the ridge by 0.07 and
    // overhangs the wall by about 0.4.
    for (float side : {-1.0f, 1.0f}) m.box(roof, {side * 1.42f, 3.2f, 0}, {3.6f, 0.22f, 6}).turn(0, 0, side * -34.2f);
    m.box(brick, {1.2f, 3.2f, 1.2f}, {0.6f, 1.7f, 0.6f});
    m.box(cornice, {1.2f, 4.85f, 1.2f}, {0.74f, 0.12f, 0.74f});
    addDoor(m, {0, 0, -2.7f}, {0.9f, 1.7f}, 180);
    for (float x : {-1.6f, 1.6f}) addWindow(m, {x, 0.85f, -2.7f}, {0.95f, 1}, 180, x < 0 ? windowLit : window);
    for (float z : {-1.4f, 1.4f}) addWindow(m, {2.5f, 0.85f, z}, {0.95f, 1}, 90, z < 0 ? windowLit : window);
    addWindow(m, {0, 2.75f, -2.66f}, {0.8f, 0.75f}, 180);
    return m.build();
}

Model garden() {
    ModelBuilder m(Stands::onGround);
    m.box(grass, {0, -0.4f, 0}, {8, 0.47f, 8});
    for (int i = 0; i < 5; ++i) m.patch(grassDark, {-3 + i * 1.7f, 0.07f, std::sin(i * 2.4f) * 3}, {0.8f, 0.6f});
    addTree(m, {-2.4f, 0, 1.6f}, 3.8f, 1);
    addPine(m, {2.2f, 0, 2.4f}, 4.2f);
    addBush(m, {-1, 0, -1.6f}, 1.1f);
    return m.build();
}

Model trees() {
    ModelBuilder m(Stands::onGround);
    addTree(m, {0, 0, 0}, 3.6f, 1);
    addTree(m, {-1.9f, 0, 1.8f}, 4.2f, 2);
    addBush(m, {0.4f, 0, 1.5f}, 1.1f);
    return m.build();
}

/// What stands on the pavement: a lamp, a letter box, a tree in a tub, a hydrant.
Model furniture() {
    ModelBuilder m(Stands::onGround);
    addStreetLamp(m, {0, 0, 0}, 90);
    m.box(darkWood, {0, 0, 3}, {1, 0.5f, 1}).taper(1.12f, 1.12f);
    m.ball(hedge, {0, 0.35f, 3}, {1.1f, 1, 1.1f});
    for (vec2 at : {vec2(0.3f, 2.7f), vec2(0.1f, 3.3f), vec2(-0.2f, 2.8f)})
        m.box(flower, {at.x, 1.1f, at.y}, vec3(0.14f));
    m.cylinder(red, {0.1f, 0, -1.7f}, 0.13f, 0.42f, Axis::y, 8);
    m.ball(red, {0.1f, 0.32f, -1.7f}, {0.3f, 0.26f, 0.3f}, 6);
    m.cylinder(red, {0.1f, 0.2f, -1.7f}, 0.07f, 0.4f, Axis::x, 6);
    return m.build();
}

SceneObject& put(Scene& scene, const char* path, vec3 at, float yaw = 0) {
    return *scene.spawn(scene.engine().resources.load(path), at, yawRotation(yaw));
}

void build(Scene& scene) {
    SceneObject& sun = scene.make("sun");
    sun.setRotation(rotationOf(48, 12));
    sun.add<Light>();

    SceneObject& eye = scene.make("camera");
    eye.setTag("MainCamera");
    eye.setRotation(rotationOf(38, -45));
    // Needs the rotation set above, since it steps back along the view from the point to be
    // centred. The 60 units do not change how large things look, as the camera is orthographic.
    eye.setPosition(vec3(2.9f, 1.2f, -0.7f) - eye.forward() * 60.0f);
    Camera& camera = eye.add<Camera>();
    camera.orthographic = true;
    camera.size = 6.9f;

    for (int i = -3; i <= 3; ++i)
        for (int j = -3; j <= 3; ++j) {
            vec3 at(i * 8, 0, j * 8);
            // Each road is two pieces wide, at x 8 and 16 and at z -8 and -16. The order of the
            // cases matters: a crossing also fits both road cases, and the row behind it would
            // otherwise become plain road. The second striped piece is mirrored and not turned,
            // because a half turn would move its stripes away from the crossing.
            bool alongZ = i == 1 || i == 2, alongX = j == -1 || j == -2;
            if (alongZ && alongX)
                put(scene, "corner/crossing", at);
            else if (alongZ && j == 0)
                put(scene, "corner/stripes", at).setLocalScale({i == 1 ? 1 : -1, 1, 1});
            else if (alongZ)
                put(scene, "corner/road", at, i == 1 ? 0 : 180);
            else if (alongX)
                put(scene, "corner/road", at, j == -1 ? 90 : -90);
            else if (i == 0 && j == 0)
                put(scene, "corner/pavementCorner", at);
            else if (i == 0 || j == 0)
                put(scene, "corner/pavement", at, i == 0 ? 0 : 90);
            else
                put(scene, "corner/garden", at, i * 90.0f);
        }
    put(scene, "corner/shop", {-0.9f, 0.06f, 0.9f});
    put(scene, "corner/house", {-10.6f, 0.06f, 1.9f});
    put(scene, "corner/house", {-1.8f, 0.06f, 10.6f}, 90);
    put(scene, "corner/trees", {-5.1f, 0.06f, -0.9f});
    put(scene, "corner/trees", {1.2f, 0.06f, 5.6f}, 200);
    put(scene, "corner/furniture", {3.35f, 0.06f, -0.4f});
    put(scene, "corner/truck", {7.0f, 0, 0.4f}, 8);
    put(scene, "corner/police", {7.9f, 0, -6.2f}, -9);
    put(scene, "corner/person", {2.6f, 0.06f, -2.9f}, 120);
}

}  // namespace

void addStreetCorner(Engine& engine) {
    auto plain = makeMaterial(makePalette());
    // Functions without arguments fit this table; the two pavements need one and are registered
    // below.
    const std::pair<const char*, Model (*)()> models[] = {
        {"truck", truck}, {"person", person},    {"road", roadPiece}, {"crossing", crossing},
        {"shop", shop},   {"house", house},      {"garden", garden},  {"furniture", furniture},
        {"trees", trees}, {"police", policeCar}, {"stripes", stripes}};
    for (auto [name, make] : models) {
        std::string path = std::string("corner/") + name;
        // The template outlives this call, so path, function and material are copied into it. The
        // function is handed on when a piece is spawned and is not run here.
        engine.resources.add(path, [=, make = make](SceneObject& root) {
            showModel(root, *root.engine().stage.model(path, make), plain);
        });
    }
    for (bool corner : {false, true}) {
        std::string path = corner ? "corner/pavementCorner" : "corner/pavement";
        engine.resources.add(path, [=](SceneObject& root) {
            showModel(root, *root.engine().stage.model(path, [=] { return pavementPiece(corner); }), plain);
        });
    }
    engine.scene.define("streetCorner", build);
}

}  // namespace content
