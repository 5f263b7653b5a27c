/*
 * Lets a car drive itself through a small town and checks its way, its steering and where it
 * stops. SetUp builds the land, the town and the manager, runs one frame and only then spawns the
 * car with its first target. Tests put obstacles in front of it and step the engine in frames of
 * 0.02 s, so distances follow from where the car is at that moment.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "content/content.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "run/gameManager.h"
#include "testTown.h"
#include "vehicles/drivingInput.h"
#include "vehicles/vehiclePhysics.h"
#include "world/cells.h"

using namespace game;

namespace {

class LaneTest : public testing::Test {
protected:
    platform::Engine engine;
    SceneObject* car = nullptr;
    TestTown* town = nullptr;

    void SetUp() override {
        content::addContent(engine);
        applyLayers(engine.physics);
        engine.scene.makeTagged("land").add<platform::Land>(120, 120, 8.0f, [](int, int) { return true; });
        town = &engine.scene.makeTagged("gridManager").add<TestTown>();
        engine.scene.makeTagged("gameManager").add<gameManager>();
        engine.frame(0.02f);
        car = engine.scene.spawn(engine.resources.load("cars/player"), {8 * 48, 0.1f, 8 * 56},
                                 platform::yawRotation(180));
        auto& driver = *car->get<drivingInput>();
        driver.driveAsTraffic = true;
        // Cells are 8 units wide, and these two must name the same cell as currentTarget. The car
        // stands at z 448 in cell 56 and looks towards smaller z, so cell 55 at z 440 is the next
        // one ahead.
        driver.xPos = 48;
        driver.yPos = 55;
        driver.currentTarget = {8 * 48, 0, 8 * 55};
    }
    bool isOnRoad(const vec3& place) const {
        const Cell cell = cellAt(place);
        return town->wegMatrix(cell.i, cell.j);
    }
    void run(float seconds) {
        // Part frames are rounded up: a quarter of a second is 12.5 frames and runs 13.
        for (int i = 0; i < seconds * 50; ++i) engine.frame(0.02f);
    }
};

}  // namespace

TEST_F(LaneTest, ByItselfTheCarStaysOnTheRoadsAndTakesTurns) {
    float way = 0;
    int off = 0;
    std::vector<bool> headings(4);
    for (int i = 0; i < 240; ++i) {
        const vec3 before = car->position();
        run(0.25f);
        const vec3 place = car->position();
        way += glm::distance(before, place);
        off += !isOnRoad(place);
        // Headings of 0, 90, 180 and 270 become the places 0 to 3; a heading of 360 would lie past
        // the end of the vector.
        headings[static_cast<size_t>(car->get<drivingInput>()->currentDirection / 90)] = true;
    }
    EXPECT_GT(way, 400);
    EXPECT_LE(off, 1) << "moments off the road";
    EXPECT_GE(std::count(headings.begin(), headings.end(), true), 2);
}

TEST_F(LaneTest, ItSteersAwayFromWhoeverIsBesideItsNose) {
    run(1);
    for (const float side : {-1.0f, 1.0f}) {
        SceneObject& other = engine.scene.makeTagged("traffic");
        other.setPosition(car->toWorld({1.3f * side, 0, 2.3f}));
        other.add<platform::BoxCollider>(vec3(0.4f, 3, 0.4f));
        run(0.04f);
        // Steering has to be opposite in sign to the side of the obstacle, so the product is
        // negative for both: with the box at -1 the input must be positive.
        EXPECT_LT(car->get<vehiclePhysics>()->steerInput * side, 0);
        other.destroy();
        run(1);
    }
}

TEST_F(LaneTest, ItWaitsAtARedLightUntilThatIsGreen) {
    auto& streets = *engine.scene.find<gameManager>("gameManager");
    SceneObject& junction = engine.scene.make("junction");
    // The junction is mirrored in x, so the stop line also has to work below a negative scale.
    junction.setLocal(car->position() + car->forward() * 30.0f, platform::noRotation, vec3(-1, 1, 1));
    SceneObject& line = engine.scene.make("line", &junction);
    line.setTag("stoplicht");
    line.setLayer(stoplicht);
    line.setLocal(vec3(0), platform::noRotation);
    line.add<platform::BoxCollider>(vec3(12, 2, 0.5f), vec3(0, 1, 0), Collider::Role::trigger);
    const float start = car->position().z;
    const auto driven = [&](int green, float seconds) {
        for (int i = 0; i < seconds * 50; ++i) {
            // Set before every frame, so that the light stays as asked whatever the running
            // manager does with it.
            streets.allowedDirection = green;
            engine.frame(0.02f);
        }
        return start - car->position().z;
    };
    const float stopped = driven(90, 6);
    EXPECT_GT(stopped, 15);
    EXPECT_LT(stopped, 29);
    // Both calls measure from the same start, so 12 more seconds at red may add only half a unit.
    // The line is 30 units ahead, and the last check wants the car beyond it.
    EXPECT_NEAR(driven(90, 12), stopped, 0.5f) << "it loses patience";
    EXPECT_GT(driven(0, 4), 32);
}

TEST_F(LaneTest, ItStopsBehindWhatIsCloseAheadAndTouchesNothing) {
    for (const float length : {2.0f, 14.0f}) {  // a lorry is as long
        SceneObject& other = engine.scene.makeTagged("traffic");
        // Half the length is added so that the near face is 25 units ahead for both: the middle is
        // at 26 for the short one and at 32 for the long one.
        other.setPosition(car->position() + car->forward() * (25 + length / 2));
        other.add<platform::BoxCollider>(vec3(20, 3, length), vec3(0, 1.5f, 0));
        run(6);
        EXPECT_LT(std::abs(car->get<vehiclePhysics>()->speed()), 0.3f);
        const float gap = glm::distance(car->position(), other.position()) - length / 2;
        EXPECT_GT(gap, 2.5f) << "it touches it";
        EXPECT_LT(gap, 7);
        other.destroy();
    }
}

TEST_F(LaneTest, ItStopsForWater) {
    SceneObject& pond = engine.scene.makeTagged("water");
    pond.setPosition(car->position() + car->forward() * 25.0f);
    // A trigger doesn't hold a car up, so if it stands still the driver must have braked by
    // itself.
    pond.add<platform::BoxCollider>(vec3(30, 0.2f, 6), vec3(0, 0.2f, 0), Collider::Role::trigger);
    run(6);
    EXPECT_LT(std::abs(car->get<vehiclePhysics>()->speed()), 0.3f);
}
