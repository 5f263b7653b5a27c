#include "vehicles/healthManager.h"

#include "platform/render/material.h"
#include "vehicles/testGround.h"
#include "worldFixture.h"

namespace game {

namespace {

/// How light the model is on the whole, 0 .. 255.
float lightness(const SceneObject& vehicle) {
    double sum = 0, count = 0;
    for (const auto* part : vehicle.allInChildren<platform::MeshRenderer>(true)) {
        if (!part->look().texture) continue;
        for (const Colour& pixel : part->look().texture->image().pixels) {
            sum += pixel.red + pixel.green + pixel.blue;
            count += 3;
        }
    }
    return static_cast<float>(sum / std::max(count, 1.0));
}

}  // namespace

TEST(HealthManager, AWreckedPoliceCarPaysAndIsBlackUntilItIsUsedAgain) {
    TestGround ground;
    ground.run(0.1f);
    SceneObject& police = *ground.engine.scene.spawn(ground.engine.resources.load("police/policeCar"), {200, 0.1f, 90});
    auto& health = *police.get<healthManager>();
    const auto& score = ground.engine.scene.find<gameManager>("gameManager")->score;
    ground.run(0.1f);
    const float clean = lightness(police);
    health.setHealth(1);
    EXPECT_EQ(score, 0);
    EXPECT_EQ(lightness(police), clean);
    health.setHealth(-1);
    EXPECT_EQ(score, health.scoreOnDestroy);
    EXPECT_GT(score, 0);
    EXPECT_LT(lightness(police), 0.7f * clean);
    police.setActive(false);
    police.setActive(true);
    EXPECT_EQ(lightness(police), clean);
}

/// Until he has once done so.
TEST_F(WorldTest, WhoeverIsAlmostWreckedIsToldToGetOut) {
    startRun(7);
    seconds(1);
    auto& health = *car().get<healthManager>();
    health.setHealth(health.maxHealth / 2);
    EXPECT_FALSE(isShown("almostWreckedPanel"));
    health.setHealth(health.maxHealth / 20);
    EXPECT_TRUE(isShown("almostWreckedPanel"));
    EXPECT_LT(engine.clock.scale(), 1);
}

}  // namespace game
