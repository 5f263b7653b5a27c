/*
 * Composes the background of five places, each a score of 64 s built from two kinds of layers.
 * `lay` covers the whole time with overlapping noise, and `scatter` drops single events at random
 * moments. Both take a function that makes a wave from a seed and file the result under name and
 * seed, so a sound that comes back is reused. `perform` lets a place fill an empty score and then
 * sets the level of the whole. The seeds are fixed, so a place comes out the same each time.
 */
#include "content/sounds/surroundings.h"

#include <string>

#include "content/sounds/voice.h"
#include "platform/random.h"

namespace content {

namespace {

constexpr float minute = 64;

/// Something that never stops: long pieces of noise that fade into each other, different for each ear.
void lay(Score& score, const std::string& name, float gain, Wave (*make)(float seconds, uint32_t seed)) {
    constexpr float piece = 10, way = 8;  // eight ways make the minute
    // Where two pieces overlap, their powers add up to about one: half a second in, 0.38² + 0.92²
    // = 0.99. A straight fade would dip in the middle, since the two noises are unrelated.
    const Curve swell{{0, 0}, {0.5f, 0.38f}, {1, 0.71f}, {1.5f, 0.92f}, {2, 1},
                      {8, 1}, {8.5f, 0.92f}, {9, 0.71f}, {9.5f, 0.38f}, {10, 0}};
    for (int i = 0; static_cast<float>(i) * way < minute; ++i) {
        for (int ear = 0; ear < 2; ++ear) {
            // The last term runs 0, 2, 1, 0 and so on, so neighbours differ, and so do the eighth
            // piece and the first. The left ear gets seeds 1, 3 and 5, the right ear 2, 4 and 6:
            // six pieces fill sixteen places.
            const auto seed = static_cast<uint32_t>(1 + ear + 2 * (i * 2 % 3));
            const size_t note = score.note(name + std::to_string(seed), piece,
                                           [=] { return make(piece, seed).level(-24).shape(swell); });
            score.place(note, static_cast<float>(i) * way, gain, ear ? 0.8f : -0.8f);
        }
    }
}

/// Something that happens now and then, each time a little different in place and strength.
void scatter(Score& score, const std::string& name, int variants, float every, float gain,
             Wave (*make)(uint32_t seed)) {
    platform::Random random(std::hash<std::string>{}(name));
    // The gap averages `every`: for 5 it lies between 2 and 8 s, so about 13 cars pass in one
    // score.
    for (float at = random.range(0.0f, every); at < score.frames() / static_cast<float>(sampleRate);
         at += random.range(0.4f, 1.6f) * every) {
        const auto seed = static_cast<uint32_t>(random.range(0, variants)) + 1;
        // Levelling each event first leaves `gain` to decide how loud it is beside the others. The
        // name has to differ from those of the place's other layers, or their notes would share a
        // key.
        const size_t note = score.note(name + std::to_string(seed), 9, [=] { return make(seed).level(-24); });
        score.place(note, at, gain * random.range(0.4f, 1.0f), random.range(-0.9f, 0.9f));
    }
}

Wave traffic(float seconds, uint32_t seed) {
    Wave wave(seconds);
    wave.noise(Curve(1.0f).stray(0.5f, 0.5f, seed), seed).lowpass(260, 0.6f);
    Wave tyres(seconds);
    // With `lay`, this noise gets seeds 10 to 15 and the rumble 1 to 6, so the two are never the
    // same noise.
    return wave.add(tyres.noise(Curve(0.12f).stray(0.7f, 0.8f, seed + 5), seed + 9).bandpass(850, 0.5f));
}
Wave wind(float seconds, uint32_t seed) {
    Wave wave(seconds);
    // Strength and pitch wander by different seeds, so a gust isn't tied to one pitch.
    return wave.noise(Curve(1.0f).stray(0.6f, 0.7f, seed), seed).bandpass(Curve(480).stray(0.5f, 0.5f, seed + 3), 0.9f);
}
Wave leaves(float seconds, uint32_t seed) {
    Wave wave(seconds);
    return wave.noise(Curve(1.0f).stray(1.3f, 0.8f, seed), seed).bandpass(Curve(3400).stray(0.9f, 0.25f, seed), 0.5f);
}
Wave sea(float seconds, uint32_t seed) {
    Wave wave(seconds);
    return wave.noise(Curve(1.0f).stray(0.3f, 0.4f, seed), seed).lowpass(600, 0.5f);
}
Wave crickets(float seconds, uint32_t seed) {
    Wave wave(seconds);
    // In `lay` the odd seeds belong to the left ear, so each ear hears its own pitch. The second
    // tone lies 2 % higher and beats against the first.
    const float hz = seed % 2 ? 4300.0f : 4750.0f;
    wave.tone(Shape::sine, hz, Curve(0.5f).wobble(34, 1)).tone(Shape::sine, hz * 1.02f, Curve(0.3f).wobble(29, 1));
    // Three strokes, a rest, again.
    std::vector<Curve::Point> song;
    // The seed shifts the start: seed 3 begins at 0.3 s. A figure takes 0.34 s of each 0.62 s, so
    // the points stay in order of time.
    for (float at = 0.1f * static_cast<float>(seed); at < seconds; at += 0.62f)
        for (const auto& [later, loud] : {Curve::Point{0, 0}, {0.03f, 1}, {0.3f, 1}, {0.34f, 0}})
            song.push_back({at + later, loud});
    return wave.shape(Curve(std::move(song)));
}

// All traits are drawn from one generator in a fixed order, so an extra draw would change whatever
// comes after it in each bird. At most seven notes of 0.16 s, started 0.22 s apart, end at 1.48 s
// and fit the wave.
Wave bird(uint32_t seed) {
    platform::Random random(seed * 77);
    Wave wave(1.9f);
    const float base = random.range(2300.0f, 4600.0f), rise = random.range(0.7f, 1.5f),
                length = random.range(0.05f, 0.16f);
    const int notes = random.range(2, 8);
    for (int i = 0; i < notes; ++i) {
        Wave note(length);
        const float hz = base * (i % 2 ? 1.12f : 1.0f);
        note.tone(Shape::sine, Curve{{0, hz}, {length * 0.5f, hz * rise}, {length, hz * 0.95f}}.wobble(
                                   random.range(20.0f, 60.0f), 0.03f))
            .fadeEnds(length * 0.3f, length * 0.5f);
        wave.add(note, static_cast<float>(i) * (length + 0.06f), random.range(0.6f, 1.0f));
    }
    return wave.room(0.9f, 0.15f).fadeEnds(0.001f, 0.3f);
}
Wave gull(uint32_t seed) {
    Wave wave(2.4f);
    // Cries start 0.38 s apart and last 0.45 s, so each begins while the one before fades. Seed 3
    // gives five, the last at 52 % and over by 1.97 s.
    for (uint32_t i = 0; i < 2 + seed; ++i) {
        const float hz = 950.0f + 90.0f * static_cast<float>(seed);
        Wave cry(0.45f);
        cry.tone(Shape::saw, {{0, hz * 0.8f}, {0.09f, hz * 1.35f}, {0.42f, hz * 0.85f}})
            .bandpass(2100, 1.2f)
            .fadeEnds(0.04f, 0.2f);
        wave.add(cry, 0.38f * static_cast<float>(i), 1.0f - 0.12f * static_cast<float>(i));
    }
    return wave.room(1.2f, 0.2f).fadeEnds(0.001f, 0.3f);
}
Wave breaker(uint32_t seed) {  // a wave runs up the beach and back
    Wave wave(7);
    // The peak moves from 1.7 s for seed 1 to 2.9 s for seed 5. `peak + 0.6f` must stay below the
    // next point at 4.2 s, which holds up to seed 7.
    const float peak = 1.4f + 0.3f * static_cast<float>(seed);
    wave.noise({{0, 0}, {peak, 1}, {peak + 0.6f, 0.8f}, {4.2f, 0.25f}, {6.9f, 0}}, seed);
    return wave.bandpass({{0, 300}, {peak, 1300}, {4, 3000}, {7, 4200}}, 0.4f);
}
Wave carPasses(uint32_t seed) {
    Wave wave(5);
    wave.noise({{0, 0}, {2.2f, 0.6f}, {2.5f, 1}, {2.9f, 0.5f}, {4.9f, 0}}, seed)
        .lowpass({{0, 300}, {2.4f, 1600}, {4.9f, 250}}, 0.7f);
    // The engine's pitch falls as the car goes by, as the Doppler effect has it: for seed 1 from
    // about 93 to 81 Hz, around the moment the noise is loudest.
    const float hz = 70.0f + 17.0f * static_cast<float>(seed);
    return wave
        .tone(Shape::saw, {{0, hz * 1.07f}, {2.3f, hz * 1.07f}, {2.7f, hz * 0.93f}, {5, hz * 0.93f}},
              {{0, 0}, {2.4f, 0.16f}, {4.5f, 0}})
        .lowpass(1800);
}
Wave farHorn(uint32_t seed) {
    Wave wave(1.6f);
    const float hz = 330.0f + 40.0f * static_cast<float>(seed);
    // The second tone is a major third above the first. The blast ends at 0.42 s for seed 1 and at
    // 0.66 s for seed 3, which leaves the rest of the wave to the echo.
    wave.tone(Shape::saw, hz)
        .tone(Shape::saw, hz * 1.26f)
        .shape({{0, 0},
                {0.02f, 1},
                {0.2f + 0.12f * static_cast<float>(seed), 1},
                {0.3f + 0.12f * static_cast<float>(seed), 0}});
    return wave.lowpass(1100).room(1.4f, 0.4f).fadeEnds(0.001f, 0.3f);
}
Wave dog(uint32_t seed) {
    Wave wave(1.6f);
    // Seed 2 gives three barks, over by 0.82 s; the rest is left to the echo.
    for (uint32_t i = 0; i < 1 + seed; ++i) {
        Wave bark(0.2f);
        const float hz = 240.0f + 70.0f * static_cast<float>(seed);
        bark.tone(Shape::saw, Curve{{0, hz}, {0.04f, hz * 1.6f}, {0.18f, hz * 0.8f}}.stray(80, 0.1f))
            .noise(0.3f, 4)
            .drive(2)
            .mouth({{0, vowels::a}, {0.15f, vowels::o}}, 0.9f)
            .fadeEnds(0.01f, 0.1f);
        wave.add(bark, 0.31f * static_cast<float>(i));
    }
    return wave.lowpass(1900).room(1.1f, 0.3f).fadeEnds(0.001f, 0.3f);
}
// The seed plays no part, but `scatter` needs this signature. More than one variant would only
// make equal copies.
Wave farBell(uint32_t) {
    Wave wave(5);
    for (int i = 0; i < 3; ++i)
        wave.struck({{392, 2.6f, 1}, {466, 1.9f, 0.5f}, {784, 1.3f, 0.4f}, {196, 2.8f, 0.4f}},
                    0.9f * static_cast<float>(i));
    return wave.lowpass(1300).fadeEnds(0.02f, 0.6f);
}

constexpr Surroundings places[] = {
    {"ambientCity", minute,
     [](Score& score) {
         lay(score, "traffic", 1.0f, traffic);
         scatter(score, "car", 4, 5, 0.9f, carPasses);
         scatter(score, "horn", 3, 13, 0.35f, farHorn);
         scatter(score, "bird", 9, 9, 0.16f, bird);
     }},
    {"ambientCitySkirt", minute,
     [](Score& score) {
         lay(score, "traffic", 0.4f, traffic);
         lay(score, "leaves", 0.35f, leaves);
         scatter(score, "car", 4, 14, 0.6f, carPasses);
         scatter(score, "bird", 9, 2.6f, 0.4f, bird);
         scatter(score, "dog", 2, 21, 0.3f, dog);
         scatter(score, "bell", 1, 40, 0.25f, farBell);
     }},
    {"ambientRural", minute,
     [](Score& score) {
         lay(score, "wind", 0.6f, wind);
         lay(score, "leaves", 0.6f, leaves);
         scatter(score, "bird", 14, 1.5f, 0.55f, bird);
         scatter(score, "bell", 1, 45, 0.15f, farBell);
     }},
    {"ambientBeach", minute,
     [](Score& score) {
         lay(score, "sea", 0.7f, sea);
         scatter(score, "breaker", 5, 4.2f, 1.0f, breaker);
         scatter(score, "gull", 3, 8, 0.4f, gull);
     }},
    {"ambientNight", minute,
     [](Score& score) {
         lay(score, "wind", 0.5f, wind);
         lay(score, "crickets", 0.3f, crickets);
         scatter(score, "dog", 2, 25, 0.2f, dog);
         scatter(score, "car", 4, 22, 0.4f, carPasses);
     }},
};

}  // namespace

// The rows are static, so their addresses stay good for the clip readers and the shelf that hold
// on to them.
std::span<const Surroundings> surroundings() {
    return places;
}

Score perform(const Surroundings& place) {
    Score score(place.seconds);
    place.fill(score);
    // The whole is levelled last, so the gains within a place count only against each other.
    score.level(-23);
    return score;
}

}  // namespace content
