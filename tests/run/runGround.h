/*
 * Builds a run in a small scene: the test ground brings engine, car and manager, the constructor
 * makes plain widgets under one layout, and SetUp binds manager and hearts to them before the
 * first frames. Helpers let time pass, add a walker and read what is shown.
 */
#pragma once

#include <gtest/gtest.h>

#include "avatar/characterInput.h"
#include "content/sounds/soundScene.h"
#include "heard.h"
#include "listeners.h"
#include "platform/animation/animator.h"
#include "platform/render/camera.h"
#include "platform/widgets/slider.h"
#include "platform/widgets/spriteImage.h"
#include "run/playerHearts.h"
#include "services/soundManager.h"
#include "vehicles/testGround.h"

namespace game {

/// A run on the test ground with nobody else in it, and what the player sees, hears and loses by it.
class RunGround : public testing::Test {
protected:
    // The members below depend on this order: each reference is taken from the ground or from a
    // member declared above it.
    TestGround ground;
    Engine& engine = ground.engine;
    Scene& scene = engine.scene;
    gameManager& run = *scene.find<gameManager>("gameManager");
    SceneObject &car = *ground.car, &layout = scene.make("layout");
    playerHearts& hearts = run.object().add<playerHearts>();
    ToldDeeds& deeds = ToldDeeds::in(scene);
    ToldScreen& screen = ToldScreen::in(scene);
    platform::Camera& camera = *scene.find<platform::Camera>("MainCamera");

    RunGround() {
        for (const char* row : {"hearths", "lostHearths"}) {
            SceneObject& icons = scene.make(row, &layout);
            for (int n = 0; n < 10; ++n) scene.make("icon", &icons).add<platform::SpriteImage>();
        }
        for (const char* field :
             {"swimBalkje", "restrictedPanel", "tankerSlider", "tutMain", "leftTut", "rightTut", "bothTut"})
            scene.make(field, &layout).add<platform::Slider>().max = 100;
        // Hidden at first, so that a lesson is visible only if the run has opened it.
        for (const char* field : {"tutMain", "leftTut"}) layout.findNamed(field)->setActive(false);
    }
    void SetUp() override {
        content::makeSoundManager(scene);
        run.bindFields(layout);
        hearts.bindFields(layout);
        ground.place({200, 0.1f, 200}, 0);
        seconds(0.2f);
    }
    soundManager& sounds() { return *scene.find<soundManager>("soundManager"); }
    void seconds(float time) { ground.run(time); }
    template <class Holds>
    bool until(Holds&& holds, float atMost) {
        // Plays at most this many seconds at 60 frames each. The condition is asked once more for
        // the result, so it must bear being called again.
        ground.run(atMost, 60, holds);
        return holds();
    }
    characterInput& makeCharacter() {
        // He starts 10 units behind the car, with his hearts reset.
        run.playerCharacter = scene.spawn(engine.resources.load("people/player"), {200, 0, 190});
        run.resetCharHealth();
        auto& walker = *run.playerCharacter->get<characterInput>();
        walker.gameManager = run;
        return walker;
    }
    bool isShown(const char* field) { return layout.findNamed(field)->isActive(); }
    int icons(const char* row) {
        int count = 0;
        for (const SceneObject* icon : layout.findNamed(row)->children()) count += icon->isActive();
        return count;
    }
};

}  // namespace game
