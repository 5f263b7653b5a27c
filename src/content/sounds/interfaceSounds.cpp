/*
 * Builds the table of short cues for buttons, signals and game events. An entry pairs a name and a
 * length with a function that draws the sound; that function takes a length in seconds, layers
 * tones, noise and struck partials on a fresh Wave and returns it, so entries share no state. The
 * helpers pip and key supply beeps and clicks, and the pitched cues go through noteHz and the
 * instruments. Times inside the functions are absolute, so a new length in the table does not
 * stretch a sound: the last event still has to fit.
 */
#include "content/sounds/instruments.h"
#include "content/sounds/soundTable.h"

namespace content {

namespace {

/// A short tone with soft ends, for beeps and signals.
void pip(Wave& wave, Shape shape, float hz, float at, float seconds, float gain = 1) {
    // The pip gets a wave of its own so that the filter and the fades below touch this tone and
    // not what the caller has already drawn.
    Wave tone(seconds);
    // The cutoff follows the pitch, so pips keep a similar colour: a square at 196 Hz is cut at
    // 686 Hz, which leaves its third harmonic at 588 below the cutoff and the fifth at 980 above
    // it.
    tone.tone(shape, hz).lowpass(hz * 3.5f).fadeEnds(0.004f, 0.02f);
    wave.add(tone, at, gain);
}

/// A key that moves in its frame: a click with a little body.
Wave key(float seconds, float body, float click) {
    // The length sets the room for the sound, not its speed: both partials and the click have
    // fixed times, so a longer key just ends in more silence.
    Wave wave(seconds);
    wave.struck({{body, 0.05f, 1.0f}, {body * 2.7f, 0.02f, 0.5f}});
    Wave tap(0.012f);
    // The noise is down to zero at 10 ms, inside the 12 ms wave, so the click does not break off
    // at its end.
    tap.noise({{0, 1}, {0.01f, 0}}).bandpass(click, 1.5f);
    return wave.add(tap, 0, 1.4f);
}

}  // namespace

std::vector<Sound> interfaceSounds() {
    return {
        {"btnPop", 0.16f,
         [](float s) {
             Wave wave(s);
             wave.tone(Shape::sine, {{0, 900}, {0.03f, 2100}, {0.05f, 1900}},
                       {{0, 0}, {0.004f, 1}, {0.06f, 0.5f}, {0.15f, 0}});
             Wave lips(0.01f);
             lips.noise({{0, 1}, {0.008f, 0}}).bandpass(2400);
             return wave.add(lips, 0, 0.8f);
         },
         -22},
        {"btnPress", 0.09f, [](float s) { return key(s, 240, 2100); }, -24},
        {"btnRelease", 0.08f, [](float s) { return key(s, 410, 3600).gain(0.8f); }, -26},
        {"btnPressError", 0.3f,
         [](float s) {
             Wave wave(s);
             // The second pip falls from 196 to 147 Hz and starts 20 ms after the first has ended;
             // it is over at 0.28 s, just inside the 0.3 s of the entry.
             pip(wave, Shape::square, 196, 0, 0.1f);
             pip(wave, Shape::square, 147, 0.12f, 0.16f);
             return wave.add(key(0.09f, 180, 1500));
         },
         -23},
        {"tikSound", 0.07f,
         [](float s) {
             Wave wave(s);
             return wave.struck({{2350, 0.03f, 1}, {3900, 0.02f, 0.6f}, {820, 0.03f, 0.5f}});
         },
         -27},
        {"tik", 0.09f,
         [](float s) {
             Wave wave(s);
             return wave.struck({{1180, 0.07f, 1}, {1770, 0.05f, 0.5f}, {5100, 0.015f, 0.4f}});
         },
         -30},
        {"secondSound", 0.4f,
         [](float s) {  // tick, tock
             Wave wave(s);
             for (int beat = 0; beat < 2; ++beat) {
                 // The second beat lowers all three partials by the same factor, so it sounds like
                 // the same object but deeper: 1900 Hz becomes 1368 and 430 becomes about 310.
                 const float high = beat ? 0.72f : 1.0f;
                 wave.struck({{1900 * high, 0.05f, 1}, {3270 * high, 0.04f, 0.7f}, {430 * high, 0.09f, 0.9f}},
                             0.22f * static_cast<float>(beat));
             }
             return wave.room(0.3f, 0.1f);
         },
         -22},
        {"bleep", 0.24f,
         [](float s) {
             Wave wave(s);
             // Notes 83 and 88 are about 988 and 1319 Hz, a step upwards; the gap between the pips
             // is 15 ms.
             pip(wave, Shape::square, noteHz(83), 0, 0.07f);
             pip(wave, Shape::square, noteHz(88), 0.085f, 0.11f);
             return wave.lowpass(5000);
         },
         -23},
        {"lockSound", 0.62f,
         [](float s) {  // faster and faster, then steady: locked
             Wave wave(s);
             float at = 0;
             // The pips start at 0, 0.12, 0.21 and 0.28 s. After the loop at is 0.33, where the
             // long tone begins; it ends at 0.59, so longer gaps need a longer entry.
             for (float gap : {0.12f, 0.09f, 0.07f, 0.05f}) {
                 pip(wave, Shape::triangle, 1760, at, 0.03f);
                 at += gap;
             }
             pip(wave, Shape::triangle, 2349, at, 0.26f);
             return wave;
         }},
        {"raceCount", 1.75f,
         [](float s) {  // three low horns, and the high one when the grid is released
             Wave wave(s);
             for (int i = 0; i < 3; ++i) {
                 // The three low signals start at 0, 0.333 and 0.666 s, which puts the high one at
                 // 1.0 on the same even beat.
                 const float at = 0.333f * static_cast<float>(i);
                 pip(wave, Shape::pulse, noteHz(67), at, 0.16f);
                 pip(wave, Shape::square, noteHz(55), at, 0.16f, 0.6f);
             }
             // Both layers go up by 12 notes, from 67 to 79 and from 55 to 67, so the last signal
             // is the same horn an octave higher.
             pip(wave, Shape::pulse, noteHz(79), 1.0f, 0.6f);
             pip(wave, Shape::square, noteHz(67), 1.0f, 0.6f, 0.7f);
             return wave.room(0.9f, 0.12f);
         }},
        {"notification", 0.95f,
         [](float s) {
             Wave wave(s);
             marimba(wave, 79, 0);
             marimba(wave, 86, 0.11f);
             // The chime sits 12 notes above the second marimba stroke and starts with it, quiet
             // enough to colour that stroke instead of being heard as a third note.
             chime(wave, 98, 0.11f, 0.6f, 0.15f);
             return wave.room(0.6f, 0.12f).fadeEnds(0.001f, 0.1f);
         },
         -20},
        {"attentionSound", 0.8f,
         [](float s) {  // three rising calls of a glass bell
             Wave wave(s);
             for (int i = 0; i < 3; ++i) {
                 Wave call(0.3f);
                 // The calls are on notes 76, 80 and 84, and each slides up to its pitch from 6%
                 // below. They are 0.3 s long but start 0.13 s apart, so they overlap.
                 const float hz = noteHz(76.0f + 4.0f * static_cast<float>(i));
                 call.bell({{0, hz * 0.94f}, {0.05f, hz}}, 3.5f, {{0, 0.35f}, {0.2f, 0.02f}})
                     .decay(0.003f, 0.45f)
                     .fadeEnds();
                 wave.add(call, 0.13f * static_cast<float>(i));
             }
             // The echo comes before the fade, so that repeats still sounding at the end of the
             // wave are faded as well.
             return wave.echo(0.13f, 0.35f, 0.3f).fadeEnds(0.001f, 0.12f);
         },
         -19},
        {"playerJoin", 0.8f,
         [](float s) {  // a door opens in the lobby: two round plucks over a breath of air
             Wave wave(s);
             for (int i = 0; i < 2; ++i) {
                 Wave pluck(0.5f);
                 // Note 67 comes first and 72 follows 0.14 s later; the sine below adds the octave
                 // underneath for roundness.
                 const float hz = noteHz(i ? 72.0f : 67.0f);
                 pluck.tone(Shape::triangle, hz)
                     .tone(Shape::sine, hz * 0.5f, 0.6f)
                     .lowpass({{0, 4500}, {0.3f, 600}})
                     .decay(0.004f, 0.6f);
                 wave.add(pluck, 0.14f * static_cast<float>(i));
             }
             Wave air(s);
             air.noise({{0, 0}, {0.15f, 0.12f}, {0.5f, 0}}).bandpass({{0, 900}, {0.4f, 3800}});
             return wave.add(air).room(0.7f, 0.15f).fadeEnds(0.001f, 0.1f);
         }},
        {"slide", 0.62f,
         [](float s) {  // a heavy box slides in and comes to rest
             Wave wave(s);
             wave.noise({{0, 0}, {0.08f, 1}, {0.36f, 0.7f}, {0.42f, 0}}, 5).bandpass({{0, 500}, {0.4f, 1500}}, 1.2f);
             // This shakes the loudness of the scraping noise. It has to come before the knock is
             // struck, or the knock would be shaken too.
             wave.shape(Curve(1.0f).wobble(31, 0.35f));
             // The knock falls at 0.42 s, the moment the scraping reaches zero, so that the box
             // seems to stop against something.
             return wave.struck({{95, 0.2f, 1.3f}, {210, 0.12f, 0.7f}, {640, 0.05f, 0.3f}}, 0.42f);
         }},
        {"slideInSound", 0.55f,
         [](float s) {  // a slide whistle behind the panel that flies in
             Wave wave(s);
             // The sine wobbles while the triangle, about an octave above it, does not. Its points
             // are a hertz or two off the exact double, 841 against 840 and 3002 against 3000,
             // which keeps the two from fusing completely.
             wave.tone(Shape::sine, Curve{{0, 420}, {0.38f, 1500}, {0.44f, 1380}}.wobble(14, 0.01f),
                       {{0, 0}, {0.05f, 0.7f}, {0.38f, 0.8f}, {0.5f, 0}})
                 .tone(Shape::triangle, {{0, 841}, {0.38f, 3002}, {0.44f, 2760}},
                       {{0, 0}, {0.05f, 0.12f}, {0.4f, 0.05f}, {0.5f, 0}});
             Wave air(s);
             air.noise({{0, 0}, {0.3f, 0.5f}, {0.46f, 0}}).bandpass({{0, 900}, {0.4f, 4200}}, 1.5f);
             return wave.add(air);
         },
         -21},
        {"wooshSound", 0.6f,
         [](float s) {
             Wave wave(s);
             // Loudness peaks at 0.3 s and the band is highest at 0.28 s; the two together make
             // something rush past, so move them together.
             return wave.noise({{0, 0}, {0.2f, 0.6f}, {0.3f, 1}, {0.42f, 0.3f}, {0.58f, 0}}, 3)
                 .bandpass({{0, 260}, {0.28f, 2300}, {0.58f, 420}}, 1.6f)
                 .shape(Curve(1.0f).stray(40, 0.3f));
         },
         -20},
        {"gameOverClip", 2.6f,
         [](float s) {  // the band runs down like a motor out of fuel
             Wave wave(s);
             const float chords[3][3] = {{64, 67, 72}, {62, 65, 71}, {57, 60, 64}};
             // Three chords start 0.34 s apart, the last one held longer. The written notes are
             // lowered by 5 as they are played, so 64, 67, 72 sound as 59, 62, 67.
             for (int i = 0; i < 3; ++i)
                 for (float note : chords[i])
                     brass(wave, note - 5, 0.34f * static_cast<float>(i), i < 2 ? 0.28f : 0.5f, 0.7f);
             Wave last(1.5f);
             // The motor holds its pitch for 0.25 s and then drops 18 notes, from about 82 to 29
             // Hz. The upper saw starts 12.1 notes above and ends 11 above, so the pair grows more
             // out of tune as it falls.
             last.tone(Shape::saw, {{0, noteHz(40)}, {0.25f, noteHz(40)}, {1.4f, noteHz(22)}})
                 .tone(Shape::saw, {{0, noteHz(52.1f)}, {0.25f, noteHz(52.1f)}, {1.4f, noteHz(33)}}, 0.6f)
                 .lowpass({{0, 1800}, {1.4f, 160}}, 1.2f)
                 .shape({{0, 0}, {0.02f, 1}, {1.0f, 0.7f}, {1.45f, 0}});
             // The motor and the low stroke start at 0.68 s, together with the third chord.
             wave.add(last, 0.68f, 0.7f).struck({{58, 0.9f, 1.6f}, {87, 0.5f, 0.6f}}, 0.68f);
             return wave.room(1.4f, 0.12f).fadeEnds(0.001f, 0.3f);
         },
         -24},
        {"failMission", 1.55f,
         [](float s) {  // a trombone that lost heart
             Wave wave(s);
             // The last note is deliberately between two keys: 54.6 instead of 55 or 54.
             const float notes[4] = {58, 57, 56, 54.6f};
             for (int i = 0; i < 4; ++i) {
                 const float length = i < 3 ? 0.2f : 0.72f;
                 const float hz = noteHz(notes[i]);
                 // The first three slides last 0.25 s, exactly the distance between their starts,
                 // so they follow without overlap. The last runs from 0.75 to 1.52 s, within the
                 // 1.55 of the entry.
                 Wave slide(length + 0.05f);
                 // Each note slides down into its pitch from 4% above, while the band opens and
                 // closes once like a hand over the bell. The fourth note alone wobbles and sags
                 // to 90% of its pitch.
                 slide
                     .tone(Shape::saw, Curve{{0, hz * 1.04f}, {0.06f, hz}, {length, hz * (i < 3 ? 1.0f : 0.9f)}}.wobble(
                                           6, i < 3 ? 0 : 0.025f))
                     .bandpass(Curve{{0, 380}, {length * 0.4f, 1250}, {length, 420}}, 1.1f)
                     .fadeEnds(0.02f, 0.06f);
                 wave.add(slide, 0.25f * static_cast<float>(i));
             }
             return wave.room(0.7f, 0.1f).fadeEnds(0.001f, 0.1f);
         }},
    };
}

}  // namespace content
