/*
 * Lays out a small town of 11 by 11 blocks with four houses each, one car that can be driven and
 * six that stand as traffic. Blocks and houses are models built in code that share one material.
 * addStandInWorld hands the car to the game manager, the camera and the money manager, and then
 * has gameReady called after a short delay. Until the game has started, StandInDriver circles the
 * middle block by itself; from then on it obeys keys and touches.
 */
#include "content/scenes/standIn.h"

#include <algorithm>

#include "content/models/palette.h"
#include "content/models/parts.h"
#include "core/cameraScript.h"
#include "core/healthManager.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "progression/moneyManager.h"

namespace content {

using namespace platform;
using game::gameManager;

namespace {

constexpr int blocks = 5;        // to each side of the middle
constexpr float blockSize = 48;  // units, half of it road and pavement

// The layers end at different heights so that each shows: the road at 0, the pavement at -0.3 +
// 0.36 = 0.06 and the grass at 0.1, which is where the houses are set. Road lines lie on the +x
// and +z edges alone, since the neighbouring blocks draw the other two.
Model block() {
    ModelBuilder m(ModelBuilder::Stands::onGround);
    m.box(road, {0, -0.4f, 0}, {blockSize, 0.4f, blockSize});
    m.box(pavement, {0, -0.3f, 0}, {32, 0.36f, 32});
    m.box(grass, {0, -0.3f, 0}, {27, 0.4f, 27});
    for (int i = -5; i <= 5; ++i) {
        m.box(roadLine, {i * 4.0f, 0, 24}, {2, 0.01f, 0.24f});
        m.box(roadLine, {24, 0, i * 4.0f}, {0.24f, 0.01f, 2});
    }
    for (float side : {-15.0f, 15.0f}) addStreetLamp(m, {side, 0.06f, side}, 0);
    return m.build();
}

Model building(int seed) {
    ModelBuilder m(ModelBuilder::Stands::onGround);
    // Gives 3, 4.6, 6.2 or 7.8. One step is also the distance between rows of windows, so these
    // heights get one, two, three and four rows.
    const float height = 3.0f + seed % 4 * 1.6f;
    const int colour = seed % 3 == 0 ? wall : seed % 3 == 1 ? brick : wallSecond;
    m.box(colour, {0, 0, 0}, {9, height, 9});
    m.box(cornice, {0, height, 0}, {9.5f, 0.35f, 9.5f});
    for (float yaw : {0.0f, 90.0f, 180.0f, 270.0f})
        m.place({0, 0, 0}, yaw, [&] {
            for (float y = 0.9f; y + 1.4f < height; y += 1.6f)
                for (float x : {-2.8f, 0.0f, 2.8f}) addWindow(m, {x, y, 4.5f}, {1.2f, 1.2f}, 0);
        });
    return m.build();
}

/// Drives round the block, or as the player steers, and keeps the camera above.
class StandInDriver : public game::Component {
public:
    Ref<gameManager> manager;  // only of the player's car

    void onPhysicsStep() override {
        auto* body = get<RigidBody>();
        // Above a height of 1 the car is left to the physics. A healthManager must be on the same
        // object, as addCar sees to.
        if (!body || object().position().y > 1 || get<game::healthManager>()->destroyed) return;
        const bool isSteered = manager && manager->isGameStarted;
        vec3 ahead = object().forward();
        ahead.y = 0;
        ahead = normalized(ahead);
        const vec3 velocity = body->velocity();
        const float speed = glm::dot(velocity, ahead), fastest = isSteered ? 20.0f : 6.0f;
        const Hands hands = isSteered ? player() : autopilot(speed);
        const float throttle = manager && manager->isGameOver ? 0 : hands.brakes ? -14.0f : 7.0f;
        // Braking goes on through zero into reverse, down to -6. The upper limit acts at once:
        // under the autopilot a speed above 6 is cut in a single step.
        const float next = std::clamp(speed + throttle * Clock::physicsStep, -6.0f, fastest);
        body->setVelocity(vec3(ahead.x * next, velocity.y, ahead.z * next));
        // Steering fades with speed: at 3 the car turns half as fast, 1.1 instead of 2.2, and at
        // rest not at all.
        body->setAngularVelocity({0, hands.steer * std::min(std::abs(next) / 6, 1.0f) * 2.2f, 0});
    }

    void onLateFrame() override {
        if (!manager) return;
        SceneObject& eye = manager->cameraPlayer->object();
        eye.setPosition(object().position() - eye.forward() * 50.0f);
    }

private:
    struct Hands {
        float steer = 0;
        bool brakes = false;
    };

    Hands player() const {
        const Input& input = engine().input;
        Hands hands{input.axis("Horizontal"), input.axis("Vertical") < 0};
        bool left = false, right = false;
        for (const Touch& touch : input.touches())
            (touch.position.x < engine().device.screenWidth() / 2.0f ? left : right) = true;
        if (left != right) hands.steer = left ? -1 : 1;
        hands.brakes |= left && right;
        return hands;
    }

    Hands autopilot(float speed) {
        constexpr float near = 20;  // the right-hand lanes around the middle block, clockwise
        // The middle block spans 0 to 48 and its pavement 8 to 40, so 4 and 44 are the middles of
        // the lanes along its sides. The car starts near the third corner and heads for the last.
        const vec3 corners[] = {{near + 24, 0, near + 24}, {near + 24, 0, 4}, {4, 0, 4}, {4, 0, near + 24}};
        const vec3 way = corners[corner_] - object().position();
        if (glm::length(vec2(way.x, way.z)) < 5) corner_ = (corner_ + 1) % 4;
        const float turn = angleBetween(object().angles().y, yawOf(way));
        // A turn of 10 degrees steers by 0.4, and from 25 on the steering is full. Beyond 30 the
        // car also brakes until it is down to 4.
        return {std::clamp(turn / 25, -1.0f, 1.0f), std::abs(turn) > 30 && speed > 4};
    }

    int corner_ = 3;
};

SceneObject& addCar(Scene& scene, const vec3& place, float yaw, const char* look) {
    SceneObject& car = scene.make("car");
    car.setPose(place, yawRotation(yaw));
    car.setTag("mainCar");
    if (SceneObject* body = scene.spawn(scene.engine().resources.load(look))) body->setParent(&car, false);
    car.add<RigidBody>(1000.0f).angularDrag = 0.5f;
    car.add<BoxCollider>(vec3(1.6f, 1.1f, 3.6f), vec3(0, 0.56f, 0));
    car.add<game::healthManager>();
    return car;
}

}  // namespace

void addStandInWorld(Scene& scene, gameManager& manager) {
    Engine& engine = scene.engine();
    auto plain = makeMaterial(makePalette());
    SceneObject& ground = scene.make("ground");
    constexpr float size = (2 * blocks + 1) * blockSize;
    ground.add<BoxCollider>(vec3(size, 1, size), vec3(0, -0.5f, 0));
    for (int i = -blocks; i <= blocks; ++i)
        for (int j = -blocks; j <= blocks; ++j) {
            SceneObject& piece = scene.make("block", &ground);
            piece.setLocalPosition({i * blockSize + blockSize / 2, 0, j * blockSize + blockSize / 2});
            showModel(piece, *engine.stage.model("standIn/block", block), plain);
            for (int corner = 0; corner < 4; ++corner) {
                // The 100 keeps the sum from going negative: at i = j = -5 and corner 0 it is
                // exactly 0, so more blocks need a larger number. The twelve seeds pair each of
                // the four heights with each of the three colours once.
                const int seed = (i * 7 + j * 13 + corner * 5 + 100) % 12;
                SceneObject& house = scene.make("house", &piece);
                house.setLocalPosition({corner % 2 ? 7 : -7, 0.1f, corner / 2 ? 7 : -7});
                showModel(house,
                          *engine.stage.model("standIn/house" + std::to_string(seed), [=] { return building(seed); }),
                          plain);
                house.add<BoxCollider>(vec3(9, 6, 9), vec3(0, 3, 0));
            }
        }

    SceneObject& car = addCar(scene, {4, 0.1f, 6}, 0, "vehicles/common1");
    car.get<game::healthManager>()->currentMainCar = true;
    car.add<StandInDriver>().manager = manager;
    manager.carPlayer = car;
    manager.cameraPlayer->mainCar = car;
    manager.moneyManager->mainChar = car;
    for (int i = 0; i < 6; ++i)
        addCar(scene, {-4.5f, 0.3f, 20.0f + i * 30}, 180, i % 2 ? "vehicles/common3" : "vehicles/rare2")
            .setTag("trafficParent");
    manager.delay(&gameManager::gameReady, 0.3f);
}

}  // namespace content
