/*
 * Turns note numbers into frequencies and adds short struck or blown notes to a wave that the
 * caller owns.
 */
#include "content/sounds/instruments.h"

#include <cmath>

namespace content {

float noteHz(float note) {
    // Note 69 gives 440 Hz and 81 gives 880; fractions work too, so 54.6 lies between two keys.
    return 440.0f * std::exp2((note - 69.0f) / 12.0f);
}

void chime(Wave& wave, float note, float at, float seconds, float gain) {
    const float hz = noteHz(note);
    wave.struck({{hz, seconds, 1.0f},
                 {hz * 2.0f, seconds * 0.7f, 0.35f},
                 {hz * 2.98f, seconds * 0.45f, 0.25f},
                 {hz * 5.4f, seconds * 0.2f, 0.15f}},
                at, gain);
}

void marimba(Wave& wave, float note, float at, float gain) {
    const float hz = noteHz(note);
    wave.struck({{hz, 0.55f, 1.0f}, {hz * 3.93f, 0.16f, 0.35f}, {hz * 9.5f, 0.05f, 0.2f}}, at, gain);
}

void brass(Wave& wave, float note, float at, float seconds, float gain) {
    const float hz = noteHz(note);
    // The extra 0.08 s holds the release, which reaches zero at seconds + 0.07. Keep seconds above
    // 0.12, or the points of the shape below run backwards in time.
    Wave horn(seconds + 0.08f);
    horn.tone(Shape::saw, Curve{{0, hz * 0.97f}, {0.04f, hz}}.wobble(5.2f, 0.004f))
        .tone(Shape::saw, hz * 1.004f, 0.7f)
        .lowpass({{0, hz * 1.5f}, {0.05f, hz * 6.0f}, {seconds, hz * 3.5f}}, 0.8f)
        .shape({{0, 0}, {0.025f, 1}, {0.12f, 0.75f}, {seconds, 0.65f}, {seconds + 0.07f, 0}});
    wave.add(horn, at, 0.5f * gain);
}

}  // namespace content
