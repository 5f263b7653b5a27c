#include "managers/gameManager.h"
#include "vehicles/testGround.h"

using namespace game;

/// Whoever drives into a street's furniture goes on, a little slower by its weight, and is paid for the heavy things.
TEST(FurnitureTest, FallsByItsWeightAndPays) {
    const struct {
        const char *what, *item;
        int part;
        bool pays;
    } rows[] = {
        {"lamp", "region0/veg/stoepVB/1", 0, true},    {"bin", "region0/veg/stoepVB/2", 1, false},
        {"tree", "region0/veg/stoepVB/3", 1, true},    {"tub", "region0/veg/stoepVB/5", 0, true},
        {"light", "region0/veg/stoplicht/1", 0, true},
    };
    for (const auto& row : rows) {
        TestGround ground(0, 5);
        ground.run(1.2f);  // new vehicles can't be hurt
        SceneObject& thing = *ground.engine.scene.spawn(
            ground.engine.resources.load(std::string("building modules/level1/") + row.item), {200, 0, 60});
        SceneObject& part = *thing.findNamed("loose" + std::to_string(row.part));
        for (const platform::RigidBody* other : thing.allInChildren<platform::RigidBody>())
            if (&other->object() != &part) other->object().setActive(false);
        const vec3 foot = part.position();
        ground.place({foot.x + 0.3f, 0.1f, foot.z - 6}, 0, 16);
        ground.press(platform::Key::upArrow);
        float slowest = 16;
        ground.run(1, 60, [&] {
            slowest = std::min(slowest, glm::length(ground.body().velocity()));
            return false;
        });
        EXPECT_GT(slowest, 11) << row.what;
        EXPECT_GT(glm::distance(part.position(), foot) + 1 - part.up().y, 0.5f) << row.what << " stands";
        EXPECT_EQ(ground.engine.scene.all<gameManager>()[0]->score, row.pays ? 3 : 0) << row.what;
    }
}
