/*
 * Checks how the screens switch between controller and touch, and what the controller then has
 * selected. Key, stick and touch events go into engine.input, a frame lets the router components
 * react, and the result is read from the interface's selection, the slider and the reminder's
 * lsaInput. That flag sits in the inputReminder, which all the routers of a scene share.
 */
#include <gtest/gtest.h>

#include "platform/widgets/slider.h"
#include "services/inputControllerPolicy.h"
#include "services/inputControllerTransitionScene.h"
#include "services/inputReminder.h"

using namespace game;
using platform::Key;
using platform::Slider;
using platform::Stick;
using platform::TouchPhase;

namespace {

class ScreenRoutersTest : public testing::Test {
protected:
    // A base constructor runs before that of ConsentTest, so the tagged reminder is there before
    // any router is made.
    ScreenRoutersTest() {
        SceneObject& object = engine.scene.make("reminder");
        object.setTag("inputReminder");
        reminder = &object.add<inputReminder>();
    }
    void frame() { engine.frame(0.01f); }
    SceneObject* selected() { return engine.interface.selection.get(); }

    Engine engine;
    inputReminder* reminder;
};

class ConsentTest : public ScreenRoutersTest {
protected:
    ConsentTest() {
        // Lives to the end of the constructor, so it spans the making of the objects as well as
        // the filling in of the router's fields.
        platform::Scene::Birth birth(engine.scene);
        router = &engine.scene.make("router").add<inputControllerPolicy>();
        slider = &engine.scene.make("slider").add<Slider>();
        slider->min = 0;
        slider->max = 100;
        slider->wholeNumbers = true;
        router->sliderObj = slider;
        router->sliderSelectObject = slider->object();
        router->acceptButton = engine.scene.make("accept");
        router->acceptButton->setActive(false);
        router->confirmAgeButton = engine.scene.make("confirm");
    }
    inputControllerPolicy* router;
    Slider* slider;
};

}  // namespace

TEST_F(ConsentTest, AHeldPressMovesTheSliderFasterAndFaster) {
    const auto playSeconds = [&](float time) {
        // Frames last 0.01 s; the 0.5 rounds to the nearest count, since a product such as 0.28 *
        // 100 may fall just short of a whole number and would be cut.
        for (int i = 0; i < static_cast<int>(time * 100 + 0.5f); ++i) frame();
        return slider->value();
    };
    slider->setValue(50);
    router->moveRight(true);
    EXPECT_EQ(slider->value(), 51);
    // The press itself has moved one step. Summed up, the next steps fall between 0.28 and 0.32 s,
    // 0.53 and 0.58 s, and 0.73 and 0.79 s, so the waits shrink from about 0.3 to 0.25 and then
    // 0.2 s.
    const std::pair<float, float> steps[]{{0.28f, 51}, {0.04f, 52}, {0.21f, 52}, {0.05f, 53}, {0.15f, 53}, {0.06f, 54}};
    for (const auto& [time, value] : steps) EXPECT_EQ(playSeconds(time), value);
    playSeconds(4);
    EXPECT_EQ(slider->value(), 100) << "and no further";
    router->moveRight(false);
    slider->setValue(50);
    EXPECT_EQ(playSeconds(1), 50);
    router->moveRight(true);
    EXPECT_EQ(playSeconds(0.28f), 51) << "the next press begins slowly again";
    router->moveRight(false);
    slider->object().setActive(false);
    // The value is still 51 from the last press, so an obeyed step would show as 50.
    router->sliderLeft();
    EXPECT_EQ(slider->value(), 51) << "hidden";
}

TEST_F(ConsentTest, StickAndKeysMoveTheSliderByAYear) {
    slider->setValue(51);
    engine.input.pressKey(Key::leftArrow);
    frame();
    engine.input.releaseKey(Key::leftArrow);
    frame();
    EXPECT_EQ(slider->value(), 50);
    engine.input.moveStick(0, Stick::left, {-1, 0});
    frame();
    EXPECT_EQ(slider->value(), 49);
    frame();
    EXPECT_EQ(slider->value(), 49);
    // With the two frames before, the stick has been held for 0.42 s: one step at once and one
    // repeat.
    for (int i = 0; i < 40; ++i) frame();
    EXPECT_EQ(slider->value(), 48);
    engine.input.moveStick(0, Stick::left, {0, 0});
    for (int i = 0; i < 100; ++i) frame();
    EXPECT_EQ(slider->value(), 48);
}

TEST_F(ConsentTest, AControllerAlwaysHasSomethingSelected) {
    frame();
    EXPECT_EQ(selected(), nullptr);
    engine.input.pressKey(Key::d);
    frame();
    EXPECT_TRUE(reminder->lsaInput);
    EXPECT_EQ(selected(), router->sliderSelectObject);
    // What was selected disappears and another button shows up; the selection has to move on
    // without a new key press.
    router->sliderSelectObject->setActive(false);
    router->acceptButton->setActive(true);
    frame();
    EXPECT_EQ(selected(), router->acceptButton);
    engine.input.touch(0, TouchPhase::began, {500, 500});
    frame();
    EXPECT_EQ(selected(), nullptr);
    EXPECT_FALSE(reminder->lsaInput);
    engine.input.pressKey(Key::escape);
    frame();
    EXPECT_TRUE(engine.device.quitRequested());
}

TEST_F(ConsentTest, EnterGoesOnFromABoxThatTheMouseHasTicked) {
    router->sliderSelectObject->setActive(false);
    router->acceptButton->setActive(true);
    router->okButton = engine.scene.make("ok");
    // The touch ends the controller mode, so Enter finds nothing selected and has to choose by
    // itself. It takes okButton although acceptButton is active too.
    engine.input.touch(0, TouchPhase::began, {500, 500});
    frame();
    engine.input.touch(0, TouchPhase::ended, {500, 500});
    frame();
    engine.input.pressKey(Key::enter);
    frame();
    EXPECT_EQ(selected(), router->okButton);
}

TEST_F(ScreenRoutersTest, TheModeSurvivesTheChangeOfScenes) {
    auto& router = engine.scene.make("transition").add<inputControllerTransitionScene>();
    frame();
    EXPECT_FALSE(router.hasUsedController);
    // Something is selected on purpose, so that the null below is the router's doing and not
    // simply the state at the start.
    engine.interface.selection.set(&reminder->object());
    engine.input.pressKey(Key::d);
    frame();
    EXPECT_TRUE(router.hasUsedController && reminder->lsaInput);
    EXPECT_EQ(selected(), nullptr) << "there is nothing to press";
    engine.interface.selection.set(&reminder->object());
    // A second router stands in for the one of the next scene. It has seen no input itself, and
    // the mode must still hold because the reminder keeps it.
    EXPECT_TRUE(engine.scene.make("next").add<inputControllerTransitionScene>().isLive());
    frame();
    EXPECT_TRUE(reminder->lsaInput);
    EXPECT_EQ(selected(), nullptr);
}
