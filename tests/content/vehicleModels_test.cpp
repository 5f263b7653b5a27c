#include "content/vehicles/vehicleModels.h"

#include <gtest/gtest.h>

#include <set>

#include "platform/engine.h"
#include "vehicles/vehicleTable.h"

using namespace platform;

TEST(VehicleModels, HaveTheCountsThatRulesNameByNumber) {
    const size_t counts[] = {30, 14, 10, 8, 15};
    for (int rarity = 0; rarity < 5; ++rarity) EXPECT_EQ(game::vehicleTable(rarity).size(), counts[rarity]);
    EXPECT_EQ(game::paintColours().size(), 8u * 13);
}

// Rules look for these parts by tag: a car without them cannot be driven, entered, painted or upgraded.
TEST(VehicleModels, HaveEveryPartThatRulesLookFor) {
    for (int rarity = 0; rarity < 5; ++rarity)
        for (size_t number = 0; number < game::vehicleTable(rarity).size(); ++number) {
            const game::VehicleStats& stats = game::vehicleTable(rarity)[number];
            SCOPED_TRACE(stats.name);
            const Model& model = content::vehicleModel(rarity, static_cast<int>(number));
            std::multiset<std::string> tags;
            for (const ModelPart& part : model.parts) tags.insert(part.tag);
            for (const char* wheel : {"wheelFL", "wheelFR", "wheelRL", "wheelRR"})
                EXPECT_EQ(tags.count(wheel), 1u) << wheel;
            for (const char* door : {"leftDoor", "rightDoor", "leftDoorPoint", "rightDoorPoint"})
                EXPECT_EQ(tags.count(door), 1u) << door;
            if (rarity < 4) {
                EXPECT_TRUE(tags.count("color")) << "takes no paint";
                for (std::string level : {"update1", "update2", "update3"}) EXPECT_TRUE(tags.count(level)) << level;
            }
            EXPECT_LT(model.triangles(), 2500u);
            Bounds bounds = model.bounds();
            EXPECT_GT(bounds.min.y, -0.1f) << "sinks into the road";
            EXPECT_LT(bounds.size().x, 2.9f) << "wider than a lane";
        }
}

TEST(VehicleModels, AreOfferedByPathWithTheirWheelsOnTheGround) {
    Engine engine;
    content::addVehicleModels(engine.resources);
    EXPECT_EQ(engine.resources.loadAll("vehicles").size(), 77u);
    SceneObject* car = engine.scene.spawn(engine.resources.load("vehicles/Rare3"));
    ASSERT_TRUE(car);
    SceneObject* left = car->findTagged("wheelFL");
    SceneObject* right = car->findTagged("wheelRR");
    ASSERT_TRUE(left && right);
    EXPECT_LT(left->position().x, 0);
    EXPECT_GT(left->position().z, 0);
    EXPECT_GT(right->position().x, 0);
    EXPECT_LT(right->position().z, 0);
}
