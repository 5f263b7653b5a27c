/*
 * Checks that a sound source keeps time, loops, stops and restarts although nothing is ever heard.
 * The clip is exactly one second long, so the time that pass() plays translates directly into a
 * sample position or an end. Clips are found by name, so one must be added before a source can be
 * given it.
 */
#include <gtest/gtest.h>

#include "platform/audio/audioSource.h"
#include "platform/engine.h"

using namespace platform;

namespace {

/// A game without a sound card, with one source and a clip of one second.
struct AudioTest : testing::Test {
    Engine engine;
    AudioSource* source = nullptr;

    void SetUp() override {
        AudioClip clip;
        clip.name = "tone";
        clip.samples = AudioClip::rate;
        clip.read = [](size_t, std::span<float>, int) { FAIL() << "made samples that nobody can hear"; };
        engine.audio.add(clip);
        source = &engine.scene.make("speaker").add<AudioSource>();
        source->clip = engine.audio.clip("tone");
    }

    void pass(float seconds) {
        // The small remainder left by rounding must not count as one more frame.
        for (; seconds > 0.001f; seconds -= 0.05f) engine.frame(0.05f);
    }
};

TEST_F(AudioTest, KeepsTimeWithoutASoundCard) {
    source->play();
    pass(0.5f);
    EXPECT_TRUE(source->isPlaying());
    EXPECT_NEAR(static_cast<double>(source->samplePosition()), AudioClip::rate / 2, 100);
    pass(0.6f);
    EXPECT_FALSE(source->isPlaying());

    source->pitch = 2;
    source->play();
    pass(0.6f);
    EXPECT_FALSE(source->isPlaying()) << "twice as fast, half as long";
}

TEST_F(AudioTest, PlaysOnWhileTheGameIsPaused) {
    engine.clock.setScale("pause", 0);
    source->play();
    // The game's clock stands still, yet 1.1 seconds of frames bring the clip of one second to its
    // end.
    pass(1.1f);
    EXPECT_FALSE(source->isPlaying());
}

TEST_F(AudioTest, LoopsUntilItIsStopped) {
    source->loop = true;
    source->play();
    pass(2.5f);
    EXPECT_TRUE(source->isPlaying());
    // After 2.5 seconds it is half way through its third round.
    EXPECT_NEAR(static_cast<double>(source->samplePosition()), AudioClip::rate / 2, 200);
    source->stop();
    source->play();  // in the same frame: must not run at double speed
    // At double speed it would have played a whole second by now and be back near the beginning.
    pass(0.5f);
    EXPECT_NEAR(static_cast<double>(source->samplePosition()), AudioClip::rate / 2, 200);
}

TEST_F(AudioTest, FallsSilentWhenSwitchedOffAndStartsByItselfIfAsked) {
    source->playOnEnable = true;
    source->play();
    source->object().setActive(false);
    EXPECT_FALSE(source->isPlaying());
    source->play();
    EXPECT_FALSE(source->isPlaying()) << "a source that is off can't play";
    // playOnEnable starts it at once, before another frame has passed.
    source->object().setActive(true);
    EXPECT_TRUE(source->isPlaying());
    // It is still playing when it is destroyed, and the frames after that must cope with its
    // absence.
    source->object().destroy();
    pass(0.1f);
}

TEST_F(AudioTest, ClipsOfOneNameAreAList) {
    AudioClip second;
    second.name = "tone";
    second.samples = 5;
    engine.audio.add(second);
    EXPECT_EQ(engine.audio.clips("tone").size(), 2u);
    EXPECT_EQ(engine.audio.clip("tone", 1)->samples, 5u);
    // An index past the end gives null, just like an unknown name.
    EXPECT_EQ(engine.audio.clip("tone", 2), nullptr);
    EXPECT_EQ(engine.audio.clip("nothing"), nullptr);
    EXPECT_TRUE(engine.log.contains("no sound named nothing"));
}

}  // namespace
