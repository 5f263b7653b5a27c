#pragma once

#include <functional>
#include <string>

#include "content/content.h"
#include "content/models/palette.h"
#include "core/keys.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/camera.h"
#include "platform/render/light.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "run/gameManager.h"
#include "services/cameraScript.h"
#include "ui/inputController.h"
#include "vehicles/drivingInput.h"
#include "vehicles/vehiclePhysics.h"
#include "vehicles/vehicleTable.h"

namespace game {

/// A piece of world to drive on: streets 16 wide with kerbs, ramps, a wall, a hill, a quay and things to knock over.
/// The car is driven by keys, sticks or touches, through all that stands between them and the wheels.
///
/// Streets run along x at z = 40, 120, 200 ... and along z at x = 40, 120, 200 ...; the water begins at z = 596.
class TestGround {
public:
    platform::Engine engine;
    SceneObject* car = nullptr;
    bool isDrawn;

    explicit TestGround(int rarity = 0, int number = 0, bool isDrawn = false) : isDrawn(isDrawn) {
        content::addContent(engine);
        applyLayers(engine.physics);
        engine.store.set(keys::selectedRarity, rarity);
        engine.store.set(keys::selectedNumber, number);
        engine.store.set("tutCompleted", 1);
        platform::Scene::Birth birth(engine.scene);
        engine.scene.makeTagged("land").add<platform::Land>(100, 100, 8.0f, [](int, int j) { return j < 75; });
        auto& manager = engine.scene.makeTagged("gameManager").add<gameManager>();
        manager.isGameStarted = true;
        car = engine.scene.spawn(engine.resources.load("cars/player"), {40, 0.3f, 20});
        manager.carPlayer = *car;
        car->get<drivingInput>()->driveAsTraffic = false;
        SceneObject& camera = engine.scene.makeTagged("MainCamera");
        camera.setPose({0, 50, 0}, platform::rotationOf(50, -45));
        auto& view = camera.add<platform::Camera>();
        view.orthographic = true;
        view.size = 8;
        auto& follow = camera.add<cameraScript>();
        follow.useThisScript = true;
        follow.mainCar = *car;
        engine.scene.makeTagged("controllerManager").add<inputController>();
        buildStreets();
    }

    vehiclePhysics& physics() { return *car->get<vehiclePhysics>(); }
    platform::RigidBody& body() { return *car->get<platform::RigidBody>(); }
    float speed() { return physics().speed(); }

    /// Puts the car somewhere, at rest or rolling, and lets its springs settle.
    void place(const vec3& position, float yaw, float speed = 0) {
        car->setPose(position, platform::yawRotation(yaw));
        body().setVelocity(car->forward() * speed);
        body().setAngularVelocity(vec3(0));
    }

    /// Runs until the time is over or `done` says so; the seconds that it took.
    float run(float seconds, int framesPerSecond = 60, const std::function<bool()>& done = {}) {
        float time = 0;
        for (; time < seconds && !(done && done()); time += 1.0f / static_cast<float>(framesPerSecond))
            engine.frame(1.0f / static_cast<float>(framesPerSecond));
        return time;
    }
    void press(platform::Key key) { engine.input.pressKey(key); }
    void release(platform::Key key) { engine.input.releaseKey(key); }

    /// Ramps, crates, a wall and a hill along the first street.
    void addObstacles() {
        ramp({37, 0, 60}, {5, 1.2f, 6}, 0);
        for (int i = 0; i < 3; ++i)
            for (int k = 0; k < 3; ++k)
                block({42 + 1.05f * static_cast<float>(i), static_cast<float>(k), 80}, vec3(1), content::wood, 60);
        for (int i = 0; i < 6; ++i)
            block({33 + 2.4f * static_cast<float>(i), 0, 140}, {0.4f, 0.8f, 0.4f}, content::orange, 15);
        block({46.5f, 0, 180}, {0.6f, 1.2f, 30}, content::brick);
        ramp({40, 0, 230}, {14, 2.5f, 24}, 0);
        ramp({40, 0, 254}, {14, 2.5f, 24}, 180);
    }

    /// A block that stands on its lower side; with a mass it can be knocked over.
    SceneObject& block(const vec3& foot, const vec3& size, content::Slot colour, float mass = 0, float yaw = 0) {
        SceneObject& object = engine.scene.make("block");
        object.setPose(foot, platform::yawRotation(yaw));
        object.add<platform::BoxCollider>(size, vec3(0, size.y / 2, 0));
        if (mass > 0) object.add<platform::RigidBody>(mass);
        show(object, [&](platform::ModelBuilder& m) { m.box(colour, vec3(0), size); });
        return object;
    }

    /// A ramp that rises along its +z.
    SceneObject& ramp(const vec3& foot, const vec3& size, float yaw) {
        SceneObject& object = engine.scene.make("ramp");
        object.setPose(foot, platform::yawRotation(yaw));
        const float x = size.x / 2, z = size.z / 2, y = size.y;
        object.add<platform::HullCollider>(
            std::vector<vec3>{{-x, 0, -z}, {x, 0, -z}, {-x, 0, z}, {x, 0, z}, {-x, y, z}, {x, y, z}});
        show(object, [&](platform::ModelBuilder& m) { m.profile(content::wood, {{-z, 0}, {z, 0}, {z, y}}, size.x); });
        return object;
    }

private:
    template <class Draw>
    void show(SceneObject& object, Draw&& draw) {
        if (!isDrawn) return;
        platform::ModelBuilder builder(platform::ModelBuilder::Stands::onGround);
        draw(builder);
        static const auto material = platform::makeMaterial(content::makePalette());
        platform::showModel(object, builder.build(), material);
    }

    void buildStreets() {
        constexpr float street = 16, distance = 80, kerb = 0.07f;
        for (int i = 0; i < 7; ++i)
            for (int j = 0; j < 7; ++j) {
                const vec3 middle(distance * static_cast<float>(i + 1), 0, distance * static_cast<float>(j + 1));
                const float side = distance - street;
                block(middle, {side, kerb, side}, content::pavement);
                if ((i + j) % 2) block(middle, {side - 16, 6, side - 16}, content::wallSecond);
            }
        if (!isDrawn) return;
        SceneObject& road = engine.scene.make("road");
        road.setPosition({400, -0.4f, 298});
        show(road, [](platform::ModelBuilder& m) { m.box(content::road, vec3(0), {800, 0.4f, 596}); });
        SceneObject& sun = engine.scene.make("sun");
        sun.setRotation(platform::rotationOf(50, 20));
        sun.add<platform::Light>();
    }
};

}  // namespace game
