/*
 * Lets a walker take one step on each of four grounds and checks the print he leaves and the sound
 * he makes. The grounds differ in their ColorHolder: flagged as grass, as gravel, as neither, or
 * none at all.
 */
#include "people/animatorScript.h"

#include <gtest/gtest.h>

#include "content/content.h"
#include "platform/audio/audioSource.h"
#include "platform/engine.h"
#include "platform/physics/collider.h"
#include "platform/render/particleSystem.h"
#include "world/building/ColorHolder.h"
#include "world/building/moduleBuilderScript.h"

using namespace game;

TEST(AnimatorScript, PrintsHaveTheColourOfTheGroundAndStepsItsSound) {
    constexpr int theme = 3;
    platform::Engine engine;
    content::addContent(engine);
    engine.scene.makeTagged("moduleBuilder").add<moduleBuilderScript>().activeLevel = theme;
    SceneObject& walker = engine.scene.make("walker");
    engine.scene.make("shinL", &walker);
    auto& feet = walker.add<animatorScript>();
    auto& prints = walker.add<platform::ParticleSystem>();
    // The system emits nothing by itself, so the particles counted below come from the step alone.
    prints.rate = 0;
    feet.sourceAudio = walker.add<platform::AudioSource>();
    feet.canPlayAudio = true;
    feet.levelColorGrass[theme] = {100, 0, 0, 255};
    feet.levelColorGravel[theme] = {0, 100, 0, 255};

    enum Mark { none, grass, gravel, other };
    // A print is expected to have nine tenths of the ground's colour: 100 becomes 90. Without a
    // ColorHolder there is a sound but no print.
    const struct {
        Mark mark;
        vec3 colour;
        const char* sound;
    } grounds[] = {{grass, {90, 0, 0}, "grass"},
                   {gravel, {0, 90, 0}, "sand"},
                   {other, {0, 0, 90}, "grass"},
                   {none, {}, "concrete1"}};
    float x = 0;
    for (const auto& ground : grounds) {
        SceneObject& land = engine.scene.make("land");
        // The box is 1 high, so its top is at 0, where the walker stands. Lands are 8 wide and 20
        // apart, so only one is under him.
        land.setPosition({x, -0.5f, 0});
        land.add<platform::BoxCollider>(vec3(8, 1, 8));
        if (ground.mark != none) {
            auto& mark = land.add<ColorHolder>();
            mark.isLevelColorGrass = ground.mark == grass;
            mark.isLevelColorGravel = ground.mark == gravel;
            // Set on flagged grounds too, where the colour of the level must win over it.
            mark.setColor = {0, 0, 100, 255};
        }
        walker.setPosition({x, 0, 0});
        engine.frame(1.0f / 60);
        prints.clear();
        feet.footStepParticle(0);
        ASSERT_EQ(prints.particles().size(), ground.mark == none ? 0u : 1u) << ground.sound;
        if (ground.mark != none) {
            const vec3 colour = vec3(prints.particles()[0].colour) * 255.0f;
            for (int part = 0; part < 3; ++part) EXPECT_NEAR(colour[part], ground.colour[part], 0.5f) << ground.mark;
        }
        EXPECT_EQ(feet.sourceAudio->clip, engine.audio.clip(ground.sound)) << ground.mark;
        x += 20;
    }
}
