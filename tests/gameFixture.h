#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "content/content.h"
#include "platform/engine.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/rectTransform.h"
#include "robotPlayer.h"

/// The real game without window, sound card and player: a test turns its clock, presses its keys and looks at what
/// came of it.
class GameTest : public testing::Test {
protected:
    static constexpr float frameTime = 1.0f / 60;  // s

    platform::Engine engine;

    GameTest() {
        engine.log.listener = [this](platform::Log::Level level, std::string_view text) {
            if (level < platform::Log::Level::warning) return;
            const bool isExpected = std::any_of(expected_.begin(), expected_.end(), [&](const std::string& part) {
                return text.find(part) != std::string_view::npos;
            });
            if (!isExpected) ADD_FAILURE() << "the game warns: " << text;
        };
        engine.log.printFrom = platform::Log::Level::error;
        content::addContent(engine);
    }

    /// From now on the game may warn with a text that has this part. Any other warning fails the test.
    void expectWarning(std::string_view part) { expected_.emplace_back(part); }

    platform::Scene& scene() { return engine.scene; }
    platform::Store& store() { return engine.store; }

    // --- time
    void frames(int count) {
        for (int i = 0; i < count; ++i) engine.frame(frameTime);
    }
    void seconds(float time) { frames(static_cast<int>(time / frameTime + 0.5f)); }
    /// Frames until something holds, for `atMost` seconds; false when it never did.
    template <class Condition>
    bool until(Condition&& holds, float atMost = 10) {
        for (float time = 0; time < atMost && !holds(); time += frameTime) frames(1);
        return holds();
    }

    /// Lets a robot play, from whatever screen shows.
    void play(game::RobotPlayer& robot, float time) {
        for (int i = 0; i < time / frameTime; ++i) {
            robot.play();
            frames(1);
        }
    }

    // --- scenes
    /// Loads a scene and gives it its first frame.
    void load(const std::string& name) {
        scene().load(name);
        frames(2);
    }
    /// The main screen of a player who has been through the lesson and his first run, ready for the next.
    void loadMainScreen() {
        store().set("tutCompleted", 1);
        store().set("bonus-0", 1);
        store().add("gamesPlayed", 1);
        load("splashScene");
        ASSERT_TRUE(until([&] { return scene().activeName() == "gameScene"; }));
        seconds(1.5f);
    }

    // --- the player's hands
    void hold(platform::Key key) { engine.input.pressKey(key); }
    void release(platform::Key key) { engine.input.releaseKey(key); }
    void press(platform::Key key) {
        hold(key);
        frames(2);
        release(key);
        frames(1);
    }
    /// A short touch at a place given as parts of the screen, from its lower left corner.
    void tap(float x, float y) {
        const glm::vec2 place(x * engine.device.screenWidth(), y * engine.device.screenHeight());
        engine.input.touch(0, platform::TouchPhase::began, place);
        frames(2);
        engine.input.touch(0, platform::TouchPhase::ended, place);
        frames(1);
    }
    /// The mouse presses a button of the interface.
    void click(std::string_view name) {
        const auto* button = widget(name).get<platform::RectTransform>();
        const auto* canvas = button->object().getInParents<platform::Canvas>();
        const glm::vec2 place = canvas->toScreen(button->object().toWorld(platform::vec3(button->local().centre(), 0)));
        engine.input.mouseMoved(place);
        engine.input.mouseButton(false, true, place);
        frames(3);
        engine.input.mouseButton(false, false, place);
        frames(2);
    }

    // --- what is there
    template <class T>
    T& find(std::string_view tag) {
        T* found = scene().find<T>(tag);
        if (!found) throw std::runtime_error("nothing of this kind is tagged " + std::string(tag));
        return *found;
    }
    /// Something of the interface, by name.
    platform::SceneObject& widget(std::string_view name) {
        platform::SceneObject* interface = scene().findTagged("mainGui");
        platform::SceneObject* found = interface ? interface->findNamed(name) : nullptr;
        if (!found) throw std::runtime_error("the interface has no " + std::string(name));
        return *found;
    }
    bool isShown(std::string_view name) { return widget(name).isActive(); }
    bool isSelected(std::string_view name) { return engine.interface.selection.is(&widget(name)); }

private:
    std::vector<std::string> expected_;
};
