#include "content/scenes/streetCorner.h"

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
    m.box(stripe, {0, 0.72f, 0}, {1.69f, 0.1f, 4.1f});
    m.box(trim, {0.86f, 1.12f, 0.72f}, {0.16f, 0.16f, 0.1f}).both();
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

/// Half a road with its pavement: the kerb is at -x, the other half lies at +x.
Model roadPiece() {
    ModelBuilder m(Stands::onGround);
    m.box(road, {0, -0.4f, 0}, {8, 0.4f, 8});
    m.box(roadLine, {3.94f, -0.1f, 2}, {0.12f, 0.108f, 1.8f});
    m.box(roadLine, {3.94f, -0.1f, -2}, {0.12f, 0.108f, 1.8f});
    m.box(kerb, {-3.86f, 0, 0}, {0.28f, 0.07f, 8});
    return m.build();
}

Model crossing() {
    ModelBuilder m(Stands::onGround);
    m.box(road, {0, -0.4f, 0}, {8, 0.4f, 8});
    return m.build();
}

Model pavementPiece(bool corner) {
    ModelBuilder m(Stands::onGround);
    m.box(pavement, {0, -0.4f, 0}, {8, 0.46f, 8});
    for (int i = 0; i < 4; ++i)
        for (int j = 0; j < 4; ++j)
            if ((i + j) % 2) m.box(pavementLight, {-3 + i * 2, 0, -3 + j * 2}, {1.94f, 0.065f, 1.94f});
    m.box(kerb, {3.86f, 0, 0}, {0.28f, 0.1f, 8});
    if (corner) m.box(kerb, {0, 0, -3.86f}, {8, 0.1f, 0.28f});
    return m.build();
}

Model shop() {
    ModelBuilder m(Stands::onGround);
    m.box(wall, {0, 0, 0}, {7, 5.6f, 7});
    m.box(brick, {0, 0, 0}, {7.16f, 0.5f, 7.16f});
    m.box(cornice, {0, 2.6f, 0}, {7.3f, 0.18f, 7.3f});
    m.box(cornice, {0, 5.4f, 0}, {7.5f, 0.3f, 7.5f});
    m.box(flatRoof, {0, 5.7f, 0}, {7.1f, 0.04f, 7.1f});
    m.box(metal, {1.6f, 5.7f, 1.4f}, {1.3f, 0.8f, 1}).bevel(0.05f);
    m.box(darkMetal, {1.6f, 5.9f, 0.88f}, {0.9f, 0.4f, 0.05f});
    m.box(brick, {-2.2f, 5.7f, 2}, {0.7f, 1, 0.7f});
    for (float yaw : {90.0f, 180.0f})
        m.place({0, 0, 0}, yaw, [&] {
            for (float x : {-2.2f, 0.0f, 2.2f})
                addWindow(m, {x, 3.4f, 3.5f}, {1.1f, 1.4f}, 0, x == 0 ? windowLit : window);
            addWindow(m, {-1.7f, 0.75f, 3.5f}, {2.6f, 1.4f}, 0, glassLight);
            addDoor(m, {1.6f, 0, 3.5f}, {1.1f, 2}, 0);
            for (int i = 0; i < 7; ++i)
                m.box(i % 2 ? awning : awningSecond, {-3.1f + i * 0.46f, 2.1f, 4}, {0.46f, 0.5f, 1.1f})
                    .taper(1, 0)
                    .lean(0, -0.55f);
        });
    return m.build();
}

Model house() {
    ModelBuilder m(Stands::onGround);
    m.box(wallSecond, {0, 0, 0}, {6, 3.1f, 6.4f});
    m.box(concrete, {0, 0, 0}, {6.2f, 0.35f, 6.6f});
    m.gable(wallSecond, {0, 3.1f, 0}, {6, 2, 6.3f});
    for (float side : {-1.0f, 1.0f}) m.box(roof, {side * 1.72f, 3.87f, 0}, {4.2f, 0.24f, 7.1f}).turn(0, 0, side * -34);
    m.box(brick, {1.5f, 3.7f, 1.4f}, {0.7f, 2.2f, 0.7f});
    m.box(cornice, {1.5f, 5.85f, 1.4f}, {0.85f, 0.14f, 0.85f});
    for (float yaw : {90.0f, 180.0f})
        m.place({0, 0, 0}, yaw, [&] {
            float wallAt = yaw == 90 ? 3.0f : 3.2f;
            addWindow(m, {-1.7f, 1.05f, wallAt}, {1.1f, 1.2f}, 0);
            addWindow(m, {1.8f, 1.05f, wallAt}, {1.1f, 1.2f}, 0, windowLit);
            addDoor(m, {0.1f, 0, wallAt}, {0.95f, 1.9f}, 0);
        });
    addWindow(m, {0, 3.55f, -3.15f}, {0.9f, 0.9f}, 180);
    return m.build();
}

Model garden() {
    ModelBuilder m(Stands::onGround);
    m.box(grass, {0, -0.4f, 0}, {8, 0.47f, 8});
    m.box(path, {0.1f, 0, 0}, {1.2f, 0.09f, 8});
    for (int i = 0; i < 9; ++i)
        if (i != 4) m.box(fence, {-3.6f + i * 0.9f, 0, -3.7f}, {0.14f, 0.75f, 0.1f}).taper(0.6f, 1);
    m.box(fence, {-2.1f, 0.42f, -3.68f}, {3.2f, 0.1f, 0.06f});
    m.box(fence, {2.1f, 0.42f, -3.68f}, {3.2f, 0.1f, 0.06f});
    addTree(m, {2.4f, 0, 0.6f}, 3.6f, 1);
    addBush(m, {-2.2f, 0, -2.6f}, 1);
    addBush(m, {-3, 0, 1}, 1.2f);
    return m.build();
}

Model lampAndHydrant() {
    ModelBuilder m(Stands::onGround);
    addStreetLamp(m, {0, 0, 0}, 90);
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
    eye.setRotation(rotationOf(42, -45));
    eye.setPosition(vec3(3, 0, 2) - eye.forward() * 50.0f);
    Camera& camera = eye.add<Camera>();
    camera.orthographic = true;
    camera.size = 7.2f;

    for (int i = -3; i <= 3; ++i)
        for (int j = -3; j <= 3; ++j) {
            vec3 at(i * 8, 0, j * 8);
            bool alongZ = i == 1 || i == 2, alongX = j == -1 || j == -2;
            if (alongZ && alongX)
                put(scene, "corner/crossing", at);
            else if (alongZ)
                put(scene, "corner/road", at, i == 1 ? 0 : 180);
            else if (alongX)
                put(scene, "corner/road", at, j == -1 ? 90 : -90);
            else if (i == 0)
                put(scene, j == 0 ? "corner/pavementCorner" : "corner/pavement", at, j == -3 ? 90 : 0);
            else if (j == 0)
                put(scene, "corner/pavement", at, i < 1 ? 90 : 90);
            else
                put(scene, "corner/garden", at);
        }
    put(scene, "corner/shop", {-1.2f, 0.06f, 1.2f});
    put(scene, "corner/house", {-8, 0.06f, 1.5f});
    put(scene, "corner/house", {-1, 0.06f, 9.5f}, 90);
    put(scene, "corner/truck", {6.2f, 0, 1}, 0);
    put(scene, "corner/person", {3.1f, 0.06f, -2.2f}, 140);
    put(scene, "corner/lamp", {3.4f, 0.06f, -3.3f});
}

}  // namespace

void addStreetCorner(Engine& engine) {
    auto plain = makeMaterial(makePalette());
    const std::pair<const char*, Model (*)()> models[] = {
        {"truck", truck}, {"person", person}, {"road", roadPiece}, {"crossing", crossing},
        {"shop", shop},   {"house", house},   {"garden", garden},  {"lamp", lampAndHydrant}};
    for (auto [name, make] : models) {
        std::string path = std::string("corner/") + name;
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
