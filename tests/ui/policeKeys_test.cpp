/*
 * Builds the least that an officer's two keys need: a car on test ground, a match, and a canvas
 * with the keys. It then checks which key shows in which state of the match, and how the boost
 * empties and loads again. The order of building counts, since the fields are bound by looking
 * through a canvas that must already hold the keys.
 */
#include "ui/policeKeys.h"

#include <gtest/gtest.h>

#include "core/onlinePart.h"
#include "online/networkMainData.h"
#include "platform/network/networkView.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/graphic.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/slider.h"
#include "vehicles/testGround.h"

using namespace game;
using platform::ElementKind;

/// An officer of a match, who has it to himself.
TEST(PoliceKeys, HelpOnceAndLoadAgain) {
    TestGround ground;
    Scene& scene = ground.engine.scene;
    SceneObject& lobby = scene.make("lobby");
    lobby.add<platform::NetworkView>();
    auto& match = lobby.add<networkMainData>();
    scene.makeTagged("networkManager").add<OnlineMode>().multiplayerCanvas = lobby;
    SceneObject& canvas = scene.make("canvas");
    canvas.add<platform::Canvas>();
    // The image comes first and the slider second. The light is read below from child 0, so this
    // order has to stay.
    for (const char* name : {"spawnCopBtn", "boostCopBtn"})
        platform::buildElement(canvas, {.name = name,
                                        .children = {{.kind = ElementKind::image},
                                                     {.kind = ElementKind::slider, .max = 100, .gauge = true}}});
    auto& keys = canvas.add<policeKeys>();
    keys.bindFields(canvas);
    auto& run = *scene.find<gameManager>("gameManager");
    run.playerCharacter = scene.make("character");
    const SceneObject &spawn = *canvas.findNamed("spawnCopBtn"), &boost = *canvas.findNamed("boostCopBtn");
    // A little time runs before reading, as the keys follow the state of the match in an update.
    const auto shown = [&] {
        ground.run(0.05f);
        return std::pair(spawn.isActive(), boost.isActive());
    };
    EXPECT_EQ(shown(), std::pair(false, false)) << "the match has not begun";
    match.isPlaying = true;
    // On foot he can call for help, and in a car he can boost. The two keys are never shown
    // together.
    for (const bool drives : {false, true}) {
        run.Person = drives;
        EXPECT_EQ(shown(), std::pair(!drives, drives));
    }

    const auto loaded = [&] { return boost.getInChildren<platform::Slider>(true)->value(); };
    const auto light = [&] { return boost.child(0)->get<platform::Graphic>()->colour.r; };
    const float usual = ground.physics().maxSpeedForward;
    EXPECT_EQ(loaded(), 100);
    EXPECT_EQ(light(), 1);
    // The first boost doubles the speed, the second comes too early and changes nothing, the third
    // works again. Loading takes about ten seconds: after 4 the gauge stands at 40, after 4 + 6.2
    // it is full.
    for (const bool isReady : {true, false, true}) {
        // Set back by hand, so that each round is compared with the same usual speed.
        ground.physics().maxSpeedForward = usual;
        keys.boost();
        EXPECT_FLOAT_EQ(ground.physics().maxSpeedForward, isReady ? 2 * usual : usual);
        EXPECT_EQ(ground.car->get<drivingInput>()->isBoosting, isReady);
        ground.run(isReady ? 4 : 6.2f);
        EXPECT_FALSE(ground.car->get<drivingInput>()->isBoosting);
        EXPECT_NEAR(loaded(), isReady ? 40 : 100, 2);
        // The image has its full light only when the gauge is full, so a glance tells whether the
        // key will work.
        EXPECT_EQ(light() == 1, !isReady);
    }
    // The match still counts as playing and he still sits in the car, but the end of his run hides
    // both keys.
    run.isGameOver = true;
    EXPECT_EQ(shown(), std::pair(false, false));
}
