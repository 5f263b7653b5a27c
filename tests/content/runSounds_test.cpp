/*
 * Plays through runs of the game and checks which sounds come with which events. The main test
 * goes from the main screen over a crash and a pause to the end of a run, so its steps depend on
 * each other. The others cover leaving the car and passing traffic. Sounds that set in or fade
 * after a delay are awaited with until() and a limit in seconds.
 */
#include "gameFixture.h"
#include "heard.h"
#include "platform/physics/rigidBody.h"
#include "progression/moneyManager.h"
#include "run/gameManager.h"
#include "services/soundManager.h"
#include "traffic/driveTrafficCar.h"
#include "ui/gameGUI.h"
#include "vehicles/healthManager.h"

using platform::AudioSource;

namespace {

class RunSounds : public GameTest {
protected:
    void SetUp() override { loadMainScreen(); }

    game::gameManager& manager() { return find<game::gameManager>("gameManager"); }
    game::soundManager& sounds() { return find<game::soundManager>("soundManager"); }
    // Compares the clip that the effect source holds, not whether it is still playing, so even a
    // short effect is found afterwards.
    bool hasEffect(const char* name) { return sounds().fxSource->clip == engine.audio.clip(name); }
};

TEST_F(RunSounds, FromTheMainScreenToTheEnd) {
    EXPECT_TRUE(until([&] { return engine.audio.volume.value() == manager().volumeTarget; }));
    EXPECT_TRUE(isHeard(engine, "sport")) << "music";
    EXPECT_TRUE(isHeard(engine, "engineSound"));
    find<game::gameGUI>("mainGui").object().findNamed("settingsBtn")->get<platform::Selectable>()->onUse();
    EXPECT_TRUE(hasEffect("btnPop"));
    find<game::gameGUI>("mainGui").goBack();

    manager().startGame();
    seconds(1);
    EXPECT_TRUE(isHeard(engine, "sport"));
    manager().addMoney(1, true);
    frames(1);
    EXPECT_TRUE(isHeard(engine, "addCoinSound"));

    platform::SceneObject& car = *manager().carPlayer;
    platform::SceneObject& wall = scene().make("wall");
    // The wall stands 8 units ahead and the car gets a speed of 20 towards it, so they meet in
    // less than half a second, well within the limit of 2.
    wall.setPose(car.position() + car.forward() * 8.0f, car.rotation());
    wall.add<platform::BoxCollider>(platform::vec3(20, 8, 2));
    car.get<platform::RigidBody>()->setVelocity(car.forward() * 20.0f);
    EXPECT_TRUE(until([&] { return isHeard(engine, "carHit"); }, 2)) << "a crash";

    find<game::gameGUI>("mainGui").togglePause();
    frames(2);
    EXPECT_FALSE(isHeard(engine, "engineSound")) << "motors rest during the pause";
    find<game::gameGUI>("mainGui").togglePause();

    // A health below zero ends the run. The explosion, the closing effect and the fading music are
    // awaited in this order.
    car.get<game::healthManager>()->setHealth(-1);
    EXPECT_TRUE(until([&] { return isHeard(engine, "explosions"); }, 2));
    EXPECT_TRUE(until([&] { return hasEffect("gameOverClip"); }, 5));
    EXPECT_TRUE(until([&] { return !isHeard(engine, "sport"); }, 2)) << "the music fades";
}

TEST_F(RunSounds, OnFootTheSurroundingsAreHeard) {
    manager().startGame();
    seconds(1);
    manager().exitCar();
    EXPECT_TRUE(until([&] { return !isHeard(engine, "sport"); }, 3));
    // rfind() with position 0 can only match at the start, so this demands a clip whose name
    // begins with "ambient".
    EXPECT_EQ(sounds().musicSource->clip->name.rfind("ambient", 0), 0u) << sounds().musicSource->clip->name;
}

TEST_F(RunSounds, TrafficIsHeardToo) {
    manager().startGame();
    EXPECT_TRUE(until(
        [&] {
            // One audible source on any traffic car will do. Volume is checked as well, since a
            // source may play at 0.
            for (auto* driver : scene().all<game::driveTrafficCar>())
                for (auto* source : driver->object().allInChildren<AudioSource>())
                    if (source->isPlaying() && source->volume > 0) return true;
            return false;
        },
        20));
}

}  // namespace
