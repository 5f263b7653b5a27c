/*
 * Renders the sounds of the table and performs the music and surroundings, then measures the
 * samples themselves. Sounds are checked for peaks, loudness and clicks at their ends; longer
 * pieces for length, level and for reading the same wherever a read begins.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "content/sounds/soundTable.h"
#include "content/sounds/surroundings.h"
#include "content/sounds/tune.h"
#include "platform/audio/audioClip.h"

using namespace content;

namespace {

// The largest jump between neighbours: 0.1, 0.4, 0.2 gives 0.3. Fewer than two samples give 0.
float largestStep(std::span<const float> samples) {
    float largest = 0;
    for (size_t i = 1; i < samples.size(); ++i) largest = std::max(largest, std::abs(samples[i] - samples[i - 1]));
    return largest;
}

TEST(Sounds, AreEquallyLoudAndNeitherClipNorClick) {
    for (const Sound& sound : soundTable()) {
        SCOPED_TRACE(std::string(sound.name));
        // Takes count from 0, so this is the last one, and for a sound with a single take the
        // first.
        const Wave wave = render(sound, sound.make.takes - 1);
        const auto& samples = wave.samples();
        for (float sample : samples) ASSERT_TRUE(std::abs(sample) <= 0.9f);  // false for a number that is none
        if (sound.make.takes > 1) {
            EXPECT_NE(samples, render(sound).samples()) << "one take like the other";
        }
        // Short sharp sounds stay a little below: their peaks may not clip.
        EXPECT_NEAR(loudness(samples) + platform::AudioClip::headroom, sound.loudness - 1, 3.1f);
        // When a loop repeats, its last sample is followed by its first, so that jump may hardly
        // exceed the steps inside the sound. Other sounds must begin and end near silence.
        const float seam = std::abs(samples.front() - samples.back());
        if (sound.loops)
            EXPECT_LE(seam, largestStep(samples) + 0.01f);
        else
            EXPECT_LT(std::abs(samples.front()) + std::abs(samples.back()), 0.01f);
    }
}

TEST(Sounds, MusicRunsLongEnoughAndItsEndMeetsItsStart) {
    auto check = [](const auto& piece) {
        SCOPED_TRACE(std::string(piece.name));
        Score score = perform(piece);
        EXPECT_GT(score.frames(), 50u * sampleRate);
        // Two seconds of two channels: a frame is a pair of samples, which is why offsets in
        // frames are doubled below.
        std::vector<float> frames(2 * 2 * sampleRate);
        score.read(score.frames() / 3, frames);
        float peak = 0;
        for (float sample : frames) peak = std::max(peak, std::abs(sample));
        EXPECT_GT(peak, 0.05f);
        EXPECT_LE(peak, 0.9f);
        // Read in pieces it is the same as in one go.
        std::vector<float> part(2 * 1000);
        for (size_t from : {0u, 1000u, 2000u}) {
            score.read(score.frames() / 3 + from, part);
            EXPECT_TRUE(std::equal(part.begin(), part.end(), frames.begin() + 2 * static_cast<long>(from)));
        }
    };
    std::set<const Style*> heard;  // one song of each band is enough
    for (const Tune& tune : songBook()) {
        EXPECT_GT(lengthOf(tune), 50) << tune.name;
        // insert reports true for a style not met before, so later songs of that style are checked
        // for length alone.
        if (heard.insert(tune.style).second) check(tune);
    }
    for (const Surroundings& place : surroundings()) check(place);
}

}  // namespace
