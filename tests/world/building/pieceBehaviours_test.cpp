#include <gtest/gtest.h>

#include <set>

#include "content/content.h"
#include "content/world/breakables.h"
#include "platform/engine.h"
#include "platform/physics/collider.h"
#include "platform/physics/rigidBody.h"
#include "run/gameManager.h"
#include "world/building/activityTrigger.h"
#include "world/building/armyBaseDoorTrigger.h"
#include "world/building/lightManagerNew.h"
#include "world/building/positionerVeg.h"
#include "world/building/rockRandomizerBeach.h"

using namespace game;

namespace {

struct PieceBehaviours : testing::Test {
    platform::Engine engine;

    void run(float seconds) {
        for (; seconds > 0; seconds -= 1.0f / 60) engine.frame(1.0f / 60);
    }
};

TEST_F(PieceBehaviours, AFenceBreaksUnderACarAndStandsAgainWhenItsPieceIsLaidAnew) {
    SceneObject& piece = engine.scene.make("piece");
    content::addFence(piece, vec3(0, 0, 5), 90, 8);
    SceneObject& car = engine.scene.make("car");
    auto& body = car.add<platform::RigidBody>(1000.0f, 0.0f);
    body.gravity = false;
    car.add<platform::BoxCollider>(vec3(1.6f, 1, 3.6f), vec3(0, 0.6f, 0));
    run(0.05f);
    body.setVelocity(vec3(0, 0, 12));
    auto standing = [&] { return piece.allTagged("hek").size(); };
    ASSERT_EQ(standing(), 4u);

    run(1);
    EXPECT_LT(standing(), 4u);
    EXPECT_GT(standing(), 0u) << "only what it ran into breaks";
    EXPECT_GT(car.position().z, 7) << "it drives on";
    EXPECT_GT(body.velocity().z, 7) << "though it ran into two parts at once";

    piece.setActive(false);
    piece.setActive(true);
    EXPECT_EQ(standing(), 4u);
}

TEST_F(PieceBehaviours, AFenceHardlySlowsACarThatGrazesIt) {
    content::addFence(engine.scene.make("piece"), vec3(0), 0, 40);
    SceneObject& car = engine.scene.make("car");
    car.setPosition(vec3(1.2f, 0, -16));
    auto& body = car.add<platform::RigidBody>(1000.0f, 0.0f);
    body.gravity = false;
    car.add<platform::BoxCollider>(vec3(1.6f, 1, 3.6f), vec3(0, 0.6f, 0));
    run(0.05f);
    body.setVelocity(vec3(-2, 0, 15));
    run(1);
    EXPECT_GT(body.velocity().z, 10);
}

TEST_F(PieceBehaviours, PlantsStrayNoFurtherFromTheirPlaceHoweverOftenTheyAreLaid) {
    SceneObject* plant = nullptr;
    {
        platform::Scene::Birth birth(engine.scene);
        plant = &engine.scene.make("plant");
        plant->setLocalPosition(vec3(2, 0, 1));
        auto& spot = plant->add<positionerVeg>();
        spot.x = {true, -1, 1};
        spot.scaleY = {true, 0, 0.5f};
    }
    std::set<float> places;
    for (int n = 0; n < 50; ++n) {
        plant->setActive(false);
        plant->setActive(true);
        places.insert(plant->localPosition().x);
        EXPECT_NEAR(plant->localPosition().x, 2, 1.0f);
        EXPECT_EQ(plant->localPosition().z, 1);
        EXPECT_NEAR(plant->localScale().y, 1.25f, 0.25f);
    }
    EXPECT_GT(places.size(), 40u) << "all gardens are alike";
}

TEST_F(PieceBehaviours, StonesLieOnSixBeachesOutOfTen) {
    SceneObject& beach = engine.scene.make("beach");
    SceneObject& stone = engine.scene.make("stone", &beach);
    beach.add<rockRandomizerBeach>().rocks = {stone};
    int laid = 0;
    for (int n = 0; n < 1000; ++n) {
        beach.setActive(false);
        beach.setActive(true);
        laid += stone.isActive();
    }
    EXPECT_NEAR(laid, 600, 60);
}

TEST_F(PieceBehaviours, TheArmysDoorOpensOnceAndForItsOwnVehiclesOnly) {
    SceneObject &hinge = engine.scene.make("hinge"), &car = engine.scene.make("car");
    auto& nose = car.add<platform::BoxCollider>(vec3(1));
    auto& door = engine.scene.make("door").add<armyBaseDoorTrigger>();
    door.scharnier = hinge;
    const auto openAfter = [&](float seconds) {
        door.onTrigger(nose);
        run(seconds);
        return std::abs(platform::angleBetween(0, hinge.angles().y));
    };
    EXPECT_EQ(openAfter(1), 0);
    car.setTag("eventVehicle");
    const float ajar = openAfter(2);
    EXPECT_GT(ajar, 30);
    EXPECT_GT(openAfter(0.5f), ajar) << "it shuts before whoever touches it again";
    EXPECT_NEAR(openAfter(4), 90, 1);
}

TEST_F(PieceBehaviours, EerieGroundChangesTheLightOnlyWhileThePlayerIsThere) {
    auto& light = engine.scene.makeTagged("lightPivot").add<lightManagerNew>();
    auto& manager = engine.scene.makeTagged("gameManager").add<gameManager>();
    SceneObject& player = engine.scene.makeTagged("mainCar");
    manager.carPlayer = player;
    manager.Person = true;
    auto& ground = engine.scene.make("ground").add<activityTrigger>();
    ground.targetColor = {0.3f, 0.2f, 0.5f};
    const vec3 storm(1, 0, 0);
    for (const bool isHere : {false, true, false, true}) {
        player.setPosition({isHere ? 5 : 500, 0, 0});
        run(0.05f);
        EXPECT_EQ(light.mood.has_value(), isHere);
    }
    light.mood = storm;
    player.setPosition({500, 0, 0});
    run(0.05f);
    EXPECT_TRUE(light.mood == storm) << "it was changed for another reason";
}

}  // namespace
