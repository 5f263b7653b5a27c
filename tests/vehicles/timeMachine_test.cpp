/*
 * Races the player's car at fixed speeds and checks when its trail burns and when the thunder
 * comes.
 */
#include "vehicles/timeMachine.h"

#include "content/sounds/soundScene.h"
#include "heard.h"
#include "platform/render/particleSystem.h"
#include "vehicles/testGround.h"

namespace game {

TEST(TimeMachine, BurnsItsTracksBeforeItJumpsWithThunder) {
    TestGround ground(keys::legendary, 3);
    content::makeSoundManager(ground.engine.scene);
    ground.run(0.2f);
    const auto* trail = ground.car->findTagged("trail")->get<platform::ParticleSystem>();
    const auto race = [&](float speed, float seconds) {
        ground.place({40, 0.1f, 20}, 0, speed);
        ground.run(seconds, 60, [&] {
            ground.body().setVelocity({0, 0, speed});
            return false;
        });
        return trail->isPlaying();
    };
    EXPECT_FALSE(race(28, 2));
    EXPECT_TRUE(race(34, 1));
    EXPECT_FALSE(race(5, 0.2f)) << "too slow again";
    EXPECT_TRUE(race(34, 1));
    EXPECT_EQ(takeSounds(ground.engine, "thunder"), 0);
    // The run at 34 goes on from the call before, since race merely puts the car back at its
    // start. One second brought no thunder; with 0.4 more it has sounded once and the trail is
    // out.
    EXPECT_FALSE(race(34, 0.4f)) << "it has to cool down";
    EXPECT_EQ(takeSounds(ground.engine, "thunder"), 1);
}

}  // namespace game
