#include "matchFixture.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/slider.h"
#include "services/soundManager.h"
#include "ui/gameGUI.h"
#include "vehicles/vehiclePhysics.h"

namespace {

class PoliceKeys : public MatchTest {};

/// One makes the car faster for a moment, the other brings a new one to whoever has lost his.
TEST_F(PoliceKeys, HelpOnceAndLoadAgain) {
    startMatch(4);
    leaveAlone();
    const size_t officer = (wantedPlayer() + 1) % 4;
    auto& gui = *scene(officer).find<game::gameGUI>("mainGui");
    const auto part = [&](const char* name) -> platform::SceneObject& { return *gui.object().findNamed(name); };
    const auto loaded = [&](const char* key) { return part(key).getInChildren<platform::Slider>(true)->value(); };
    const auto press = [&](const char* key) { part(key).getInChildren<platform::Selectable>(true)->onUse(); };
    ASSERT_TRUE(until([&] { return loaded("boostCopBtn") == 100; }, 11));
    EXPECT_FALSE(part("spawnCopBtn").isActive()) << "he has a car";
    const auto speed = [&] { return run(officer).carPlayer->get<game::vehiclePhysics>()->maxSpeedForward; };
    const float usual = speed();
    press("boostCopBtn");
    EXPECT_FLOAT_EQ(speed(), 2 * usual);
    EXPECT_EQ(scene(officer).find<game::soundManager>("soundManager")->fxSource->clip->name, "copBoostSound");
    frames(2);
    EXPECT_LT(loaded("boostCopBtn"), 1);
    seconds(3);
    EXPECT_FLOAT_EQ(speed(), usual);
    EXPECT_NEAR(loaded("boostCopBtn"), 30, 3);
    press("boostCopBtn");
    EXPECT_FLOAT_EQ(speed(), usual) << "not yet";

    const platform::SceneObject& lost = *run(officer).carPlayer;
    run(officer).exitCar();
    frames(3);
    ASSERT_TRUE(part("spawnCopBtn").isActive());
    EXPECT_FALSE(part("boostCopBtn").isActive());
    EXPECT_EQ(loaded("spawnCopBtn"), 100);
    press("spawnCopBtn");
    ASSERT_TRUE(until([&] { return run(officer).Person; }, 3));
    EXPECT_NE(run(officer).carPlayer, &lost);
    run(officer).exitCar();
    frames(3);
    press("spawnCopBtn");
    seconds(0.5f);
    EXPECT_FALSE(run(officer).Person) << "one at a time";
}

}  // namespace
