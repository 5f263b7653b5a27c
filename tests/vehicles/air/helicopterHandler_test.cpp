/*
 * Flies the helicopter by keys and by touch through boarding, cruising, landing and being wrecked.
 * SetUp() places it in front of the player's car, and board() moves the player over. From then on
 * the tests mostly watch its height: about 1.4 when it stands and 10 when it cruises. Since
 * lifting off and coming down take time, each test waits for a height before its next order.
 */
#include "vehicles/air/helicopterHandler.h"

#include <cmath>

#include "avatar/characterInput.h"
#include "platform/physics/rigidBody.h"
#include "police/copsManager.h"
#include "vehicles/healthManager.h"
#include "worldFixture.h"

using namespace game;
using platform::Key;

namespace {

/// A helicopter stands in front of the player's car.
class Helicopter : public WorldTest {
protected:
    SceneObject* heli = nullptr;

    void SetUp() override {
        startRun(7);
        find<copsManager>("copsManager").disableActiveCops();
        const vec3 place = car().position() + car().forward() * 7.0f;
        heli = scene().spawn(engine.resources.load("aircraft/heli"), {place.x, 1.4f, place.z}, car().rotation());
        heli->get<healthManager>()->isInvinsible = true;
        press(Key::w);  // from now on it is flown by keys
    }
    void board() {
        manager->exitCar();
        manager->enterCar(*heli);
        manager->playerCharacter->setActive(false);
    }
    float height() { return heli->position().y; }
    float speed() { return glm::length(heli->get<platform::RigidBody>()->velocity()); }
};

TEST_F(Helicopter, StandsUntilSomebodyFliesItAndThenCruises) {
    seconds(1);
    EXPECT_NEAR(height(), 1.4f, 0.1f);
    board();
    EXPECT_TRUE(until([&] { return height() > 9.5f; }, 6));
    seconds(5);
    EXPECT_NEAR(height(), 10, 0.3f);
    EXPECT_NEAR(speed(), 16, 2);
    auto& health = *heli->get<healthManager>();
    health.isInvinsible = false;
    health.doDamage(10);
    EXPECT_LT(health.currentHealth, health.maxHealth) << "it is safe only as it lifts off";
    const float yaw = heli->angles().y;
    hold(Key::rightArrow);
    seconds(1);
    // The remainder keeps a turn across 0 degrees small: from 350 to 50 the difference is -300,
    // which becomes 60.
    EXPECT_NEAR(std::remainder(heli->angles().y - yaw, 360), 60, 30);
    EXPECT_GT(std::remainder(-heli->angles().z, 360), 10) << "leans into the turn";
}

TEST_F(Helicopter, AndAllElseThatFliesCanBeBoardedOnFoot) {
    heli->destroy();
    manager->exitCar();
    const quat facing = car().rotation();
    const vec3 place = manager->playerCharacter->position() + car().forward() * 8.0f;
    // Each craft is destroyed before the next one is spawned, as they all use the same place.
    for (const char* path : {"aircraft/heli", "aircraft/apache", "gebieden/airportItems/smallPlane"}) {
        SceneObject& craft = *scene().spawn(engine.resources.load(path), {place.x, 1.4f, place.z}, facing);
        manager->playerCharacter->get<characterInput>()->selectCar(&craft);
        EXPECT_TRUE(until([&] { return manager->controlled() == &craft; }, 15)) << path;
        if (manager->isInVehicle()) manager->exitCar();
        craft.destroy();
        seconds(1);
    }
}

TEST_F(Helicopter, BringsThePlayerDownAndLetsHimOut) {
    board();
    hold(Key::downArrow);
    // The down key is held from the start, yet it must not put the player out while the helicopter
    // hasn't risen.
    seconds(1.5f);
    EXPECT_TRUE(manager->isInVehicle()) << "he has only just sat down";
    release(Key::downArrow);
    ASSERT_TRUE(until([&] { return height() > 6; }, 6));
    hold(Key::downArrow);
    EXPECT_TRUE(until([&] { return !manager->isInVehicle(); }, 10));
    EXPECT_LT(height(), 2);
    release(Key::downArrow);
    // He boards again straight after landing, so what is left of the landing must not hold back
    // the new take-off.
    board();  // the rotors still run down
    EXPECT_TRUE(until([&] { return height() > 9.5f; }, 8)) << "the end of the landing stopped it";
    manager->gameOver(RunEnd::done);
    hold(Key::downArrow);
    EXPECT_TRUE(until([&] { return !manager->isInVehicle(); }, 12)) << "after the run he can't get out";
}

TEST_F(Helicopter, IsLeftAloneWhileTheFirstFingerPressesAButton) {
    board();
    tap(0.9f, 0.6f);  // from now on he flies by touch
    ASSERT_TRUE(until([&] { return height() > 9.5f; }, 8));
    const auto touchAt = [&](int finger, vec2 place) {
        engine.input.touch(finger, platform::TouchPhase::began, place);
        frames(1);
    };
    const vec2 screen(engine.device.screenWidth(), engine.device.screenHeight());
    const auto turned = [&] {
        const float yaw = heli->angles().y;
        seconds(1);
        return std::abs(platform::angleBetween(yaw, heli->angles().y));
    };
    const auto* door = widget("exitCarBtn").get<platform::RectTransform>();
    const auto* canvas = door->object().getInParents<platform::Canvas>();
    // Turns the middle of the button from its own coordinates into a place on the screen, so the
    // finger hits it wherever the layout puts it.
    touchAt(0, canvas->toScreen(door->object().toWorld(vec3(door->local().centre(), 0))));
    touchAt(1, screen * vec2(0.9f, 0.6f));
    EXPECT_LT(turned(), 3);
    // Both fingers are lifted before the second one touches the same place again. Alone it has to
    // steer, which shows that the button held it back before.
    for (const int finger : {1, 0}) engine.input.touch(finger, platform::TouchPhase::ended, screen / 2.0f);
    frames(1);
    touchAt(1, screen * vec2(0.9f, 0.6f));
    EXPECT_GT(turned(), 20);
}

TEST_F(Helicopter, ComesDownAloneWhereThePlayerLeavesItAndFallsWhenWrecked) {
    board();
    ASSERT_TRUE(until([&] { return height() > 9; }, 6));
    // Nobody gives orders from here on, so the loss of height has to come from the helicopter
    // itself.
    manager->exitCar();
    EXPECT_TRUE(until([&] { return height() < 9; }, 3));
    manager->enterCar(*heli);
    ASSERT_TRUE(until([&] { return height() > 9; }, 6));
    heli->get<healthManager>()->currentMainCar = false;  // or the run would end
    // The wreck is made in the air, after the height has been reached again, so that a fall can be
    // seen.
    heli->get<healthManager>()->setHealth(-1);
    EXPECT_TRUE(until([&] { return height() < 8; }, 3));
}

}  // namespace
