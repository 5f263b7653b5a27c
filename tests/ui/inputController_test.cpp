/*
 * Tests the input controller in a small scene built by hand, with a single object standing in for
 * car, boat and walker. Simulated keys, touches and sticks go in through the engine; the tests
 * read the mode the controller is in, what it selects, how it links the buttons and what it passes
 * on to the vehicle. Each press or release runs one frame, so its effect can be read at once.
 * build() is called by the tests and not by the fixture, which leaves room to prepare the scene
 * first.
 */
#include "ui/inputController.h"

#include <gtest/gtest.h>

#include "avatar/characterInput.h"
#include "platform/widgets/button.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/spriteImage.h"
#include "progression/questManager.h"
#include "run/gameManager.h"
#include "services/inputReminder.h"
#include "ui/gameGUI.h"
#include "vehicles/boatInput.h"
#include "vehicles/drivingInput.h"
#include "vehicles/vehiclePhysics.h"

using namespace game;
using platform::Button;
using platform::Key;
using platform::Selectable;
using platform::SpriteImage;
using platform::Stick;
using platform::TouchPhase;

namespace {

/// A gameplay scene with a controller, its neighbours and its buttons, and a vehicle that the camera follows.
class InputControllerTest : public testing::Test {
protected:
    // Stored before build() creates a component, so whatever reads it at the start finds it.
    InputControllerTest() { engine.store.set("tutCompleted", 1); }

    inputController& build() {
        // Lives until build() returns and so spans the making of all objects and the binding of
        // the fields.
        platform::Scene::Birth birth(engine.scene);
        reminder = &add<game::inputReminder>("inputReminder");
        gui = &add<gameGUI>("mainGui");
        manager = &add<gameManager>("gameManager");
        add<questManager>("questManager");
        vehicle = &engine.scene.make("vehicle");
        // One object serves as car and as character. A test decides what it is by adding
        // vehiclePhysics, boatInput or characterInput.
        manager->carPlayer = manager->playerCharacter = vehicle;
        auto& controller = add<inputController>("controllerManager");
        controller.object().add<platform::Canvas>();
        // Raised by 50 before each use, so the thirteen buttons stand at 50, 100 and so on to 650.
        // Being 40 wide, they keep a gap of 10 and have a clear order from left to right.
        float x = 0;
        for (const char* name : {"exitCarBtn", "enterVehicleBtn", "swapVehicleBtn", "cancelBtn", "winFromMainBtn",
                                 "characterSelectBtn", "returnBtn", "btnVideoAd", "restartBtn", "btnWinCharacter",
                                 "barDailyCompProgress", "barDailyCompDone", "btnPlayNew"}) {
            SceneObject& button = engine.scene.make(name, &controller.object());
            button.add<Button>();
            button.add<SpriteImage>().rect().setSize({40, 40});
            button.get<platform::RectTransform>()->setAnchoredPosition({x += 50, 0});
        }
        // Comes after the loop, because the buttons must exist before fields can be bound to them.
        controller.bindFields(controller.object());
        return controller;
    }
    template <class T>
    T& add(const char* tag) {
        return engine.scene.makeTagged(tag).add<T>();
    }
    void frame() { engine.frame(0.02f); }
    void press(Key key) {
        engine.input.pressKey(key);
        frame();
    }
    void release(Key key) {
        engine.input.releaseKey(key);
        frame();
    }
    // The finger comes and goes within the same frame, and the touch must still be noticed.
    void tap() {
        engine.input.touch(0, TouchPhase::began, {640, 300});
        engine.input.touch(0, TouchPhase::ended, {640, 300});
        frame();
        frame();
    }
    SceneObject* selected() { return engine.interface.selection.get(); }

    Engine engine;
    game::inputReminder* reminder = nullptr;
    gameGUI* gui = nullptr;
    gameManager* manager = nullptr;
    SceneObject* vehicle = nullptr;
};

}  // namespace

TEST_F(InputControllerTest, KeysAndTouchesTakeTurns) {
    inputController& controller = build();
    // Three different colours, so that a check can tell which of them was used.
    controller.disabledColor = {0, 0, 0, 1};
    controller.enabledColor1 = {1, 0, 0, 1};
    controller.enabledColor2 = {0, 1, 0, 1};
    const auto colour = [&](size_t i) { return controller.enterExitButtons[i]->get<SpriteImage>()->colour; };
    frame();
    EXPECT_TRUE(controller.connected);
    EXPECT_FALSE(controller.hasUsedController);
    // Not released in this test. The tap must win the mode although W is down, and a new key must
    // win it back.
    press(Key::w);
    EXPECT_TRUE(controller.hasUsedController && reminder->lsaInput);
    EXPECT_EQ(colour(0), controller.disabledColor);
    tap();
    EXPECT_FALSE(controller.hasUsedController || reminder->lsaInput);
    EXPECT_FALSE(controller.playBtn->isActive());
    EXPECT_EQ(colour(1), controller.enabledColor1);
    EXPECT_EQ(colour(2), controller.enabledColor2);
    press(Key::d);
    EXPECT_TRUE(controller.hasUsedController) << "although W was held all the time";
    engine.input.connectKeyboard(false);
    // 60 frames of 0.02 seconds give the controller 1.2 seconds to notice the change.
    for (int i = 0; i < 60; ++i) frame();
    EXPECT_FALSE(controller.connected);
    press(Key::a);
    for (int i = 0; i < 60; ++i) frame();
    EXPECT_TRUE(controller.connected) << "a key that is pressed has a keyboard";
}

TEST_F(InputControllerTest, StartsInTheModeOfTheSceneBefore) {
    SceneObject& kept = engine.scene.make("reminder");
    kept.setTag("inputReminder");
    // Set before the controller exists. Key mode and the selected play button must be there when
    // build() returns, without a frame in between.
    kept.add<game::inputReminder>().lsaInput = true;
    inputController& controller = build();
    EXPECT_TRUE(controller.hasUsedController);
    EXPECT_EQ(selected(), controller.playBtn);
}

TEST_F(InputControllerTest, DrivesACar) {
    inputController& controller = build();
    auto& car = vehicle->add<vehiclePhysics>();
    vehicle->add<drivingInput>();
    manager->isGameStarted = true;
    // Throttle first, brake second.
    const auto pedals = [&] { return vec2(car.throttleInput, car.brakeInput); };
    // A key without a meaning for driving: it switches to key mode and leaves the pedals at rest.
    press(Key::other);
    release(Key::other);
    EXPECT_EQ(pedals(), vec2(0, 0.1f)) << "nobody drives";
    press(Key::w);
    EXPECT_EQ(pedals(), vec2(1, 0.1f));
    // W is still down, so this also shows that the brake wins over the gas.
    press(Key::s);
    EXPECT_EQ(pedals(), vec2(-1, 0)) << "standing: the brake reverses";
    // The end of the run overrules both held keys: no throttle and full brake.
    manager->isGameOver = true;
    frame();
    EXPECT_EQ(pedals(), vec2(0, 1));
    manager->isGameOver = false;
    tap();
    // A value set by hand; if the controller still wrote to the car, the next frame would replace
    // it.
    car.throttleInput = 0.5f;
    frame();
    EXPECT_EQ(car.throttleInput, 0.5f) << "in touch mode the vehicle looks after itself";
    EXPECT_FALSE(controller.hasUsedController);
}

TEST_F(InputControllerTest, WalksAlongTheDiagonalOfTheCamera) {
    inputController& controller = build();
    manager->isGameStarted = true;
    auto& character = vehicle->add<characterInput>();
    // Away from the origin, so a target that forgot to add the position would be found out.
    vehicle->setPosition({10, 0, 10});
    const auto way = [&] { return character.targetPosition - vec3(10, 0, 10); };
    // Half the square root of two: a step of length 1 has this much on each of the two axes.
    const float k = 0.70710677f;
    const auto expectWay = [&](float x, float z, const char* what) {
        EXPECT_NEAR(way().x, x, 1e-4f) << what;
        EXPECT_NEAR(way().z, z, 1e-4f) << what;
    };
    press(Key::d);
    expectWay(k, k, "right");
    // D is still held, so both directions are down at once.
    press(Key::a);
    expectWay(k, k, "right wins over left");
    release(Key::a);
    release(Key::d);
    press(Key::w);
    press(Key::s);
    expectWay(0, 0, "up and down cancel out");
    EXPECT_FALSE(controller.usingArrows);
    release(Key::s);
    expectWay(-k, k, "up");
    EXPECT_TRUE(controller.usingArrows);
    release(Key::w);
    // Pushed halfway, the stick gives a step half as long: k / 2 on each axis.
    engine.input.moveStick(0, Stick::left, {0.5f, 0});
    frame();
    expectWay(k / 2, k / 2, "stick half right");
    EXPECT_FALSE(controller.usingArrows);
}

TEST_F(InputControllerTest, DrivesWhateverThePlayerHasEntered) {
    build();
    manager->isGameStarted = true;
    // Added after build(), so the controller has to find out what it drives while the game runs.
    auto& boat = vehicle->add<boatInput>();
    press(Key::s);
    press(Key::a);
    EXPECT_TRUE(boat.isBraking);
    EXPECT_EQ(boat.steerAmount, -1);
    // Steering returns to the middle at once, while S is still held.
    release(Key::a);
    EXPECT_EQ(boat.steerAmount, 0);
}

TEST_F(InputControllerTest, WiresTheMenusForTheSelection) {
    inputController& controller = build();
    // Any key will do to enter key mode before the links are read.
    press(Key::other);
    const auto button = [](const LayoutField& field) { return field->get<Selectable>(); };
    EXPECT_EQ(button(controller.btnGarage)->navigation.right, button(controller.btnSlotMachine));
    // A hidden button is left out of the chain: its neighbours on both sides are linked to each
    // other.
    controller.btnSlotMachine.show(false);
    frame();
    EXPECT_EQ(button(controller.btnGarage)->navigation.right, button(controller.playBtn));
    EXPECT_EQ(button(controller.playBtn)->navigation.left, button(controller.btnGarage));

    gui->gamePhase = Phase::gameover;
    // With nothing selected, the controller has to choose for itself, and at the end of a run it
    // takes restart.
    engine.interface.selection.clear();
    // Leaves just one bar between video and restart, and both must point to it. Once that is
    // hidden as well, the two point to each other.
    controller.btnWinChar.show(false);
    controller.btnDailyCompProgress.show(false);
    frame();
    EXPECT_EQ(selected(), controller.btnRestart);
    EXPECT_EQ(button(controller.btnVideo)->navigation.down, button(controller.btnDailyCompDone));
    EXPECT_EQ(button(controller.btnRestart)->navigation.up, button(controller.btnDailyCompDone));
    controller.btnDailyCompDone.show(false);
    frame();
    EXPECT_EQ(button(controller.btnVideo)->navigation.down, button(controller.btnRestart));
    EXPECT_EQ(button(controller.btnRestart)->navigation.up, button(controller.btnVideo));
}
