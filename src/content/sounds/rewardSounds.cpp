/*
 * Builds the sounds of winning, opening and improving things as a table. An entry holds a name, a
 * length in seconds, a function that makes the wave and sometimes a last value, which otherwise
 * stays at Sound's default. Building the table renders nothing: a lambda works when it is called,
 * and since none captures anything, entries share no state. A lambda creates its Wave, layers
 * tones, noise and the helpers at fixed times, and mostly closes with room and fadeEnds. The order
 * of calls counts, since a filter or envelope can work only on what the wave holds by then and
 * leaves later layers alone.
 */
#include "content/sounds/instruments.h"
#include "content/sounds/soundTable.h"

namespace content {

namespace {

/// Glittering dust: tiny bells at random places of a scale, thinner towards the end.
void glitter(Wave& wave, float at, float seconds, float lowest, float gain, uint32_t seed) {
    // A major pentatonic over two octaves: no two of its steps are a semitone or a tritone apart,
    // so bells that overlap at random still agree. The 11 in the index below is the size of this
    // table and has to follow it.
    constexpr float scale[] = {0, 2, 4, 7, 9, 12, 14, 16, 19, 21, 24};
    // The place runs from 0 to 1 over the stretch, which lets the gain sink from full to just
    // above 0.3 of it. The stretch must be positive, since the step is divided by it and a
    // negative one would never reach 1.
    for (float place = 0; place < 1.0f;) {
        // Unsigned arithmetic wraps, so a seed gives the same glitter on every run. The note is
        // taken from the high bits and the step from middle ones, because the lowest bits of such
        // a generator repeat after a few turns.
        seed = seed * 1664525u + 1013904223u;
        const float note = lowest + scale[(seed >> 20) % 11];
        chime(wave, note, at + place * seconds, 0.25f, gain * (1.0f - 0.7f * place));
        // Between two bells lie 0.02 to 0.07 seconds, turned into a share of the stretch and up to
        // doubled towards the end. With a stretch of 0.8 seconds the first step is 0.025 to
        // 0.0875.
        place += (0.02f + 0.05f * static_cast<float>((seed >> 8) & 255) / 255.0f) / seconds * (1.0f + place);
    }
}

// Each note gets the full gain, so a chord grows louder with every note added to the list.
void chord(Wave& wave, std::initializer_list<float> notes, float at, float seconds, float gain) {
    for (float note : notes) brass(wave, note, at, seconds, gain);
}

/// A soft burst with a deep body: presents and boxes that open.
void puff(Wave& wave, float at, float gain) {
    // The burst has a wave of its own, so that its filter and decay leave alone what the caller
    // has already mixed.
    Wave burst(0.5f);
    burst.noise(1.0f, 11).lowpass({{0, 5200}, {0.3f, 350}}).decay(0.002f, 0.4f);
    // This comes after the lowpass and the decay: the body, falling from 170 to 52 Hz, follows its
    // own envelope and only the hiss is muffled.
    burst.tone(Shape::sine, {{0, 170}, {0.2f, 52}}, {{0, 1.4f}, {0.3f, 0}});
    wave.add(burst, at, gain);
}

/// A ratchet that turns `clicks` times.
void ratchet(Wave& wave, float at, float seconds, int clicks, float hz) {
    // The last click falls one interval before the end of the stretch: 8 clicks in 0.34 seconds
    // from 0.05 on are 42.5 ms apart and stop at 0.3475. With no clicks the loop is skipped, and
    // so is the division.
    for (int i = 0; i < clicks; ++i)
        wave.struck({{hz, 0.03f, 1}, {hz * 1.71f, 0.02f, 0.7f}, {hz * 3.3f, 0.01f, 0.5f}},
                    at + seconds * static_cast<float>(i) / static_cast<float>(clicks), 0.5f);
}

/// Rubber under a thumb: a stick-slip squeak.
Wave squeak(float seconds, float from, float to) {
    Wave wave(seconds);
    // Pitch and loudness each stray on their own, so their jerks need not coincide. The filter
    // comes after and climbs along with the squeak.
    wave.tone(Shape::saw, Curve{{0, from}, {seconds, to}}.stray(45, 0.13f, 4), Curve(1.0f).stray(60, 0.7f, 9))
        .bandpass({{0, 1300}, {seconds, 2100}}, 2.0f)
        .fadeEnds(0.02f, 0.05f);
    return wave;
}

}  // namespace

std::vector<Sound> rewardSounds() {
    // Times inside the lambdas are plain seconds and do not scale with the length, so a change to
    // one asks for a look at the other.
    return {
        {"muntSound", 0.75f,
         [](float s) {  // a coin dropped on a counter, spinning to rest
             Wave wave(s);
             float at = 0, gap = 0.15f, gain = 1;
             // Gaps shrink by a constant factor, so the strikes can never go beyond 0.15 / 0.24 =
             // 0.625 seconds, which fits in 0.75. Ten strikes pass the test, the last at about
             // 0.57 with a gain of 0.13.
             while (gap > 0.012f) {
                 wave.struck({{3170, 0.16f, 1}, {4890, 0.12f, 0.8f}, {6630, 0.1f, 0.6f}, {9200, 0.05f, 0.4f}}, at,
                             gain);
                 at += gap;
                 gap *= 0.76f;
                 gain *= 0.8f;
             }
             return wave;
         },
         -21},
        {"addCoinSound", 0.45f,
         [](float s) {  // it rings on two notes, a fourth apart
             Wave wave(s);
             wave.struck({{noteHz(95), 0.12f, 0.8f}, {2 * noteHz(95), 0.06f, 0.4f}});
             // The second note enters after 65 ms, while the first is still ringing.
             wave.struck({{noteHz(100), 0.4f, 1}, {2 * noteHz(100), 0.25f, 0.4f}, {3.01f * noteHz(100), 0.1f, 0.2f}},
                         0.065f);
             // The lambda's deduced return type is a plain value, so the result of the chain is
             // handed out by value and nothing refers to the local wave afterwards.
             return wave.fadeEnds(0.0005f, 0.05f);
         },
         -22},
        {"addRubySound", 0.42f,
         [](float s) {  // a jewel on glass
             Wave wave(s);
             // The decay shapes the bell alone, as the two high partials are struck after it.
             wave.bell(noteHz(91), 2.76f, {{0, 0.25f}, {0.08f, 0.02f}}).decay(0.001f, 0.5f);
             wave.struck({{noteHz(103), 0.3f, 0.4f}, {noteHz(110), 0.2f, 0.2f}});
             return wave.fadeEnds();
         },
         -22},
        {"titleLetter", 0.95f,
         [](float s) {  // found it: a quick run up the harp
             Wave wave(s);
             const float notes[] = {72, 76, 79, 84, 88};
             // The five notes start 55 ms apart, the last at 0.22, just ahead of the chime at
             // 0.25.
             for (int i = 0; i < 5; ++i) wave.string(noteHz(notes[i]), 0.6f, 0.35f, 1, 0.055f * static_cast<float>(i));
             chime(wave, 96, 0.25f, 0.6f, 0.3f);
             return wave.room(0.8f, 0.12f).fadeEnds(0.001f, 0.12f);
         },
         -19},
        {"balloon", 1.0f,
         [](float s) {  // a balloon is blown up, with a squeak at the knot
             Wave wave(s);
             for (int i = 0; i < 2; ++i) {
                 Wave breath(0.36f);
                 // A different second argument for each breath keeps the noise from being the same
                 // twice; the second breath also lies higher, from 750 to 1400 Hz instead of 500
                 // to 1000.
                 breath.noise({{0, 0}, {0.05f, 1}, {0.28f, 0.8f}, {0.35f, 0}}, 8u + static_cast<uint32_t>(i))
                     .bandpass({{0, 500.0f + 250.0f * static_cast<float>(i)},
                                {0.35f, 1000.0f + 400.0f * static_cast<float>(i)}},
                               2.5f);
                 wave.add(breath, 0.34f * static_cast<float>(i), 1.3f);
             }
             // The second breath ends at 0.34 + 0.36 = 0.7, exactly where the squeak sets in.
             return wave.add(squeak(0.26f, 620, 1150), 0.7f, 1.2f);
         },
         -20},
        {"balloonPop", 0.5f,
         [](float s) {
             Wave wave(s);
             wave.noise(1.0f, 2).highpass(400).decay(0.0003f, 0.07f);
             wave.struck({{330, 0.05f, 1.2f}, {720, 0.04f, 1}});
             Wave shreds(0.3f);  // the rubber flutters away
             // The wobble in the envelope makes the noise flutter while it fades out, all within
             // the 0.3 seconds of this wave.
             shreds.noise(0.4f, 6).bandpass(2600).shape(Curve{{0, 1}, {0.28f, 0}}.wobble(43, 0.9f));
             return wave.add(shreds, 0.05f, 0.5f).room(0.5f, 0.2f).fadeEnds(0.0002f, 0.05f);
         },
         -20},
        {"boomSound", 1.5f,
         [](float s) {
             Wave wave(s);
             puff(wave, 0, 1);
             glitter(wave, 0.06f, 0.8f, 84, 0.22f, 5);
             return wave.room(1.1f, 0.15f).fadeEnds(0.001f, 0.2f);
         }},
        {"openSound", 1.1f,
         [](float s) {  // a lid springs up
             Wave wave(s);
             wave.struck({{520, 0.06f, 1}, {1330, 0.04f, 0.7f}});
             wave.tone(Shape::triangle, Curve{{0, 180}, {0.3f, 520}}.wobble(26, 0.12f),
                       {{0, 0}, {0.03f, 0.7f}, {0.45f, 0}});
             // The puff waits 80 ms, so that the click of the latch is heard before it.
             puff(wave, 0.08f, 0.5f);
             return wave.room(0.6f, 0.12f).fadeEnds(0.001f, 0.15f);
         }},
        {"getUpgrade", 1.5f,
         [](float s) {
             Wave wave(s);
             for (int i = 0; i < 9; ++i) {
                 // Two octaves of a major seventh chord. The loop count of 9 has to match this
                 // list; its last note sounds at 0.4, before the chord at 0.46.
                 constexpr float run[] = {60, 64, 67, 71, 72, 76, 79, 83, 84};
                 marimba(wave, run[i], 0.05f * static_cast<float>(i), 0.5f + 0.05f * static_cast<float>(i));
             }
             chord(wave, {60, 67, 76}, 0.46f, 0.5f, 0.6f);
             glitter(wave, 0.5f, 0.6f, 84, 0.12f, 17);
             return wave.room(1.0f, 0.12f).fadeEnds(0.001f, 0.25f);
         }},
        {"rankUpgrade", 2.2f,
         [](float s) {  // a roll on the snare that lifts towards the new rank
             Wave wave(s);
             // This makes 37 strokes, from 0 to about 1.87 seconds, and the gain grows with the
             // time from 0.25 to almost 1.
             for (float at = 0; at < 1.9f; at += 0.052f) {
                 Wave stroke(0.09f);
                 // The noise takes its second argument from the time, so no two strokes are alike
                 // and the roll does not sound like one sample repeated.
                 stroke.noise(1.0f, static_cast<uint32_t>(at * 1000) + 3).bandpass(2300, 0.6f).decay(0.001f, 0.08f);
                 wave.add(stroke, at, 0.25f + 0.4f * at);
             }
             wave.tone(Shape::saw, {{0, noteHz(43)}, {1.9f, noteHz(67)}}, {{0, 0}, {1.8f, 0.3f}, {1.95f, 0}});
             // Now that both the roll and the two-octave glide are in the wave, one opening filter
             // lifts them together. The final hit is struck after it and keeps its full tone.
             wave.lowpass({{0, 700}, {1.9f, 7000}}, 0.9f);
             return wave.struck({{130, 0.3f, 1.5f}, {196, 0.2f, 1}}, 1.9f).room(0.8f, 0.08f).fadeEnds(0.01f, 0.1f);
         }},
        {"rankUpSound", 2.6f,
         [](float s) {
             Wave wave(s);
             chord(wave, {60, 64, 67}, 0, 0.12f, 0.8f);
             chord(wave, {60, 64, 67}, 0.16f, 0.12f, 0.8f);
             chord(wave, {65, 69, 72}, 0.32f, 0.3f, 0.9f);
             // The closing chord starts together with the low drum below and lasts to 1.88, which
             // leaves the rest of the 2.6 seconds to the hall.
             chord(wave, {60, 67, 72, 76, 79}, 0.68f, 1.2f, 0.9f);
             wave.struck({{65, 0.8f, 1.5f}, {98, 0.5f, 0.7f}}, 0.68f);
             glitter(wave, 0.7f, 1.3f, 84, 0.14f, 23);
             return wave.room(1.5f, 0.14f).fadeEnds(0.001f, 0.3f);
         }},
        {"podiumFanfare", 3.6f,
         [](float s) {
             Wave wave(s);
             const float rhythm[][2] = {{0, 67},    {0.2f, 67}, {0.3f, 67}, {0.4f, 72},
                                        {0.8f, 67}, {1.0f, 72}, {1.2f, 76}, {1.6f, 79}};
             for (const auto& [at, note] : rhythm) {
                 // The test for equality is exact because 79 is copied straight from the table.
                 // Only the last note is held, from 1.6 to 3.0; the others are short enough to
                 // sound detached or barely overlap.
                 const float length = note == 79 ? 1.4f : 0.16f;
                 brass(wave, note, at, length);
                 // The second voice moves a fourth below the tune and the third an octave below
                 // it, both softer so that the tune stays on top.
                 brass(wave, note - 5, at, length, 0.7f);
                 brass(wave, note - 12, at, length, 0.6f);
             }
             for (float at : {0.0f, 0.4f, 0.8f, 1.2f, 1.6f}) wave.struck({{73, 0.7f, 1}, {110, 0.4f, 0.6f}}, at, 1.2f);
             return wave.room(1.8f, 0.15f).fadeEnds(0.001f, 0.4f);
         }},
        {"wantedSound", 1.6f,
         [](float s) {  // a poster is nailed to the wall
             Wave wave(s);
             for (float at : {0.0f, 0.26f})
                 wave.struck({{1250, 0.06f, 1}, {2870, 0.04f, 0.8f}, {150, 0.1f, 1.6f}}, at, 1.2f);
             // The two lowest notes are a tritone apart, which makes the chord a diminished one;
             // it lands together with the deep stroke at 0.5.
             for (float note : {38.0f, 44.0f, 50.0f, 53.0f}) brass(wave, note, 0.5f, 0.7f, 0.9f);
             return wave.struck({{58, 0.6f, 1.8f}}, 0.5f).room(1.1f, 0.14f).fadeEnds(0.0005f, 0.2f);
         }},
        {"wantedPickupSound", 1.3f,
         [](float s) {  // the role is yours: a heartbeat under a rising chord
             Wave wave(s);
             wave.tone(Shape::saw, {{0, noteHz(45)}, {0.5f, noteHz(57)}, {1.2f, noteHz(57)}},
                       {{0, 0}, {0.4f, 0.5f}, {1.15f, 0}});
             // This voice climbs 15 semitones against 12 for the other, so the pair widens from a
             // minor third to a tritone.
             wave.tone(Shape::saw, {{0, noteHz(48)}, {0.5f, noteHz(63)}, {1.2f, noteHz(63)}},
                       {{0, 0}, {0.4f, 0.5f}, {1.15f, 0}});
             wave.lowpass({{0, 300}, {0.5f, 4200}, {1.2f, 700}}, 1.2f);
             // The heartbeats follow the filter, which would otherwise open and close over them as
             // well.
             wave.struck({{62, 0.25f, 2}}, 0.05f).struck({{58, 0.25f, 1.6f}}, 0.27f);
             return wave.room(0.9f, 0.12f).fadeEnds(0.002f, 0.15f);
         }},
        {"podiumUp", 1.1f,
         [](float s) {  // stone rises from the floor with a kettle drum that is tuned up
             Wave wave(s);
             wave.noise({{0, 0}, {0.1f, 0.9f}, {0.7f, 0.7f}, {0.95f, 0}}, 12).lowpass({{0, 180}, {0.9f, 520}}, 1.1f);
             // The shaking is applied before the drum is added, so only the rumble trembles.
             wave.shape(Curve(1.0f).stray(38, 0.5f));
             wave.tone(Shape::sine, Curve{{0, 98}, {0.8f, 196}}, {{0, 0}, {0.02f, 1.2f}, {0.5f, 0.5f}, {0.95f, 0}});
             // The stroke falls at 0.8, when the glide has reached 196 Hz; 294 lies a fifth above
             // that and 147 an octave below 294.
             return wave.struck({{294, 0.3f, 0.7f}, {147, 0.5f, 1}}, 0.8f).room(0.9f, 0.12f).fadeEnds(0.002f, 0.08f);
         }},
        {"upgradeChar", 1.3f,
         [](float s) {  // a small choir takes a step up
             Wave wave(s);
             constexpr Vowel ah{{730, 1090, 2440}, {1, 0.6f, 0.25f}}, oo{{310, 870, 2240}, {1, 0.35f, 0.1f}};
             for (int i = 0; i < 3; ++i) {
                 constexpr float low[] = {60, 64, 67}, high[] = {65, 69, 72};
                 // Each voice holds its low note until 0.3 and is a fourth higher by 0.36. The
                 // rates 5.1, 5.5 and 5.9 keep the three from wobbling in step.
                 wave.tone(Shape::saw,
                           Curve{{0, noteHz(low[i])}, {0.3f, noteHz(low[i])}, {0.36f, noteHz(high[i])}}.wobble(
                               5.1f + 0.4f * static_cast<float>(i), 0.008f),
                           {{0, 0}, {0.06f, 0.5f}, {0.9f, 0.5f}, {1.25f, 0}});
             }
             // One mouth shapes all three voices and opens around the step in pitch. The glitter
             // is added later, so the bells keep their brightness.
             wave.mouth({{0, oo}, {0.25f, oo}, {0.42f, ah}});
             glitter(wave, 0.38f, 0.5f, 89, 0.05f, 3);
             return wave.room(1.2f, 0.15f).fadeEnds(0.005f, 0.2f);
         }},
        {"upgradeVeh", 1.25f,
         [](float s) {  // an impact wrench, and the engine answers
             Wave wave(s);
             Wave wrench(0.42f);
             wrench.tone(Shape::saw, Curve{{0, 150}, {0.12f, 420}, {0.4f, 380}}, 0.5f)
                 .noise(0.5f, 4)
                 .bandpass(1900, 0.8f);
             wrench.shape(Curve{{0, 0}, {0.05f, 1}, {0.36f, 1}, {0.41f, 0}}.wobble(24, 0.7f));
             wave.add(wrench);
             ratchet(wave, 0.05f, 0.34f, 8, 1450);
             Wave power(0.8f);
             for (float note : {40.0f, 47.0f, 52.0f, 59.0f}) power.tone(Shape::saw, noteHz(note), 0.4f);
             // Driving the four notes together creates new overtones, which the lowpass then
             // tames; the other way round they would stay harsh. It needs a separate wave, or the
             // wrench would be distorted too.
             power.drive(2.2f).lowpass({{0, 900}, {0.1f, 4200}, {0.7f, 700}}).shape({{0, 0}, {0.01f, 1}, {0.75f, 0}});
             return wave.add(power, 0.45f, 0.8f).room(0.7f, 0.08f).fadeEnds(0.002f, 0.08f);
         }},
        {"uitbouw", 1.45f,
         [](float s) {  // a part swings out on its motor and locks
             Wave wave(s);
             wave.tone(Shape::pulse, {{0, 90}, {0.25f, 310}, {0.75f, 330}, {0.95f, 140}},
                       {{0, 0}, {0.08f, 0.5f}, {0.85f, 0.45f}, {0.98f, 0}});
             // The second voice runs at about three times the pitch of the first all the way, so
             // the two are heard as one motor.
             wave.tone(Shape::saw, {{0, 271}, {0.25f, 934}, {0.75f, 990}, {0.95f, 420}},
                       {{0, 0}, {0.08f, 0.25f}, {0.85f, 0.2f}, {0.98f, 0}});
             wave.lowpass(2600);
             ratchet(wave, 0.1f, 0.75f, 14, 2100);
             // The lock falls at 1.0, after the motor has faded out at 0.98 and the last of the 14
             // clicks has passed at about 0.8.
             wave.struck(
                 {{310, 0.3f, 1.5f}, {527, 0.25f, 1}, {1210, 0.2f, 0.8f}, {2950, 0.1f, 0.6f}, {85, 0.15f, 1.5f}}, 1.0f);
             return wave.room(0.5f, 0.1f).fadeEnds(0.002f, 0.06f);
         }},
        {"uitbouwPerson", 1.2f,
         [](float s) {  // a zip, a tug at the cloth, done
             Wave wave(s);
             // The gaps shrink, so the zip speeds up while its pitch rises with the time. All gaps
             // together reach 0.014 / 0.025 = 0.56 seconds, beyond the limit of 0.42; with a
             // factor of 0.966 they would stop short at 0.41 and the loop would not end.
             for (float at = 0, gap = 0.014f; at < 0.42f; at += gap, gap *= 0.975f)
                 wave.struck({{2600 + at * 4200, 0.012f, 1}, {5200, 0.006f, 0.6f}}, at, 0.7f);
             Wave cloth(0.3f);
             cloth.noise({{0, 0}, {0.04f, 1}, {0.1f, 0.2f}, {0.16f, 0.9f}, {0.28f, 0}}, 14).bandpass(1500, 0.8f);
             wave.add(cloth, 0.45f, 0.8f);
             chime(wave, 84, 0.72f, 0.5f, 0.6f);
             chime(wave, 91, 0.72f, 0.5f, 0.5f);
             return wave.room(0.5f, 0.1f).fadeEnds(0.001f, 0.1f);
         },
         -20},
        {"commonSound", 0.9f,
         [](float s) {
             Wave wave(s);
             marimba(wave, 67, 0);
             marimba(wave, 72, 0.09f);
             marimba(wave, 76, 0.18f);
             return wave.room(0.6f, 0.1f).fadeEnds(0.001f, 0.1f);
         }},
        {"rareSound", 1.4f,
         [](float s) {
             Wave wave(s);
             const float notes[] = {62, 66, 69, 74, 78};
             for (int i = 0; i < 5; ++i)
                 wave.string(noteHz(notes[i]), 0.75f, 0.5f, 0.9f, 0.07f * static_cast<float>(i));
             // The brass enters just after the last string, which is plucked at 0.28.
             chord(wave, {62, 69}, 0.3f, 0.45f, 0.5f);
             return wave.room(1.0f, 0.14f).fadeEnds(0.001f, 0.2f);
         }},
        {"epicSound", 2.0f,
         [](float s) {
             Wave wave(s);
             // The filter stands before the chord, so it opens over the run-up only, which is
             // silent by 0.42 when chord and drum strike.
             wave.tone(Shape::saw, {{0, noteHz(45)}, {0.4f, noteHz(57)}}, {{0, 0}, {0.35f, 0.4f}, {0.42f, 0}})
                 .lowpass({{0, 400}, {0.4f, 6000}});
             chord(wave, {57, 64, 69, 73}, 0.42f, 0.9f, 0.8f);
             wave.struck({{55, 0.9f, 1.6f}, {110, 0.5f, 0.7f}}, 0.42f);
             glitter(wave, 0.45f, 0.9f, 81, 0.16f, 31);
             return wave.room(1.5f, 0.15f).fadeEnds(0.005f, 0.3f);
         }},
        {"legendarySound", 3.1f,
         [](float s) {  // a gong, a choir and the whole band
             Wave wave(s);
             // The higher a partial, the sooner it dies: the gong starts bright and ends as a hum
             // at 98 Hz.
             wave.struck({{98, 2.6f, 1},
                          {147.5f, 2.2f, 0.7f},
                          {233, 1.8f, 0.6f},
                          {351, 1.5f, 0.5f},
                          {562, 1.0f, 0.35f},
                          {871, 0.7f, 0.25f}},
                         0, 1);
             // The choir needs its own wave, since mouth and shape would otherwise reshape the
             // gong too. Added at 0.3, it ends at 2.7.
             Wave choir(2.4f);
             for (float note : {55.0f, 62.0f, 67.0f, 71.0f})
                 choir.tone(Shape::saw, Curve(noteHz(note)).wobble(5, 0.007f), 0.4f);
             choir.mouth({{0, {{570, 840, 2410}, {1, 0.6f, 0.2f}}}, {0.8f, {{730, 1090, 2440}, {1, 0.7f, 0.3f}}}});
             choir.shape({{0, 0}, {0.3f, 1}, {1.7f, 0.9f}, {2.35f, 0}});
             wave.add(choir, 0.3f, 1.6f);
             chord(wave, {55, 62, 67, 74}, 0.3f, 0.25f, 0.8f);
             chord(wave, {60, 67, 72, 76}, 0.6f, 0.25f, 0.8f);
             chord(wave, {55, 67, 71, 74, 79}, 0.9f, 1.3f, 0.8f);
             glitter(wave, 0.9f, 1.5f, 86, 0.15f, 41);
             return wave.room(2.0f, 0.16f).fadeEnds(0.002f, 0.5f);
         }},
    };
}

}  // namespace content
