/*
 * Makes the sounds of collisions and blows. impactSounds returns a table of names, lengths and
 * recipes; several rows may share a name, such as the three kinds of carHit. A recipe creates a
 * silent wave of the given length, and the helpers above mix their parts into it at a time and a
 * gain, so blows, debris and echoes can overlap. Recipes with a `take` use it to shift pitches,
 * times and seeds, and each recipe ends by fading the edges of the wave to avoid clicks.
 */
#include "content/sounds/soundTable.h"

namespace content {

namespace {

/// Things that are hit elsewhere ring higher or lower.
constexpr float places[] = {1, 0.9f, 1.13f, 1.05f};

// Takes lie 50 apart, further than the seeds within one recipe, so no take repeats the noise of
// another: a base of 21 gives 21, 71, 121 and 171. A take must be 0 to 3, since it is also the
// index into `places`.
uint32_t seedOf(int take) {
    return 50 * static_cast<uint32_t>(take);
}

/// A dull knock: the lower, the heavier. Mostly noise, since a pure tone sounds like a drum.
void knock(Wave& wave, float hz, float seconds, float gain, float at = 0) {
    Wave body(seconds);
    // The filter closes as the knock fades: at 62 Hz from 868 Hz to 310 and then 124. `seconds`
    // must be more than 0.05 to keep the points in order.
    body.noise(Curve(1.6f).stray(70, 0.5f, 4), 3).lowpass({{0, hz * 14}, {0.05f, hz * 5}, {seconds, hz * 2}});
    body.tone(Shape::sine, {{0, hz * 2.2f}, {0.03f, hz * 1.1f}, {seconds, hz * 0.8f}}, 0.55f);
    wave.add(body.decay(0.001f, seconds).fadeEnds(), at, gain);
}

/// Metal and plastic that give way: dense noise, more of it deep than sharp, which is gone after `seconds`.
void crunch(Wave& wave, float seconds, float sharp, float gain, uint32_t seed, float at = 0) {
    Wave body(seconds);
    // Slow, strong straying of the volume breaks the noise into lumps, which sounds like material
    // giving way in steps.
    body.noise(Curve(1.0f).stray(55, 0.7f, seed), seed).lowpass({{0, sharp}, {seconds, sharp * 0.3f}}).highpass(60);
    Wave depth(seconds);
    depth.noise(Curve(1.0f).stray(35, 0.5f, seed + 1), seed + 2).bandpass({{0, 170}, {seconds, 90}}, 0.6f);
    // The narrow, low band leaves little of the noise, hence the gain of 12. The decay is longer
    // than the wave, so the fade at the end has to close it.
    wave.add(body.add(depth, 0, 12).decay(0.001f, seconds * 1.5f).fadeEnds(0.0005f, 0.05f), at, gain);
}

/// Sheet metal that buckles: several bent tones and a scrape.
void buckle(Wave& wave, float hz, float seconds, float gain, uint32_t seed, float at = 0) {
    // The ratios are not whole numbers, so no clear note arises, and the higher a tone the sooner
    // it is gone.
    wave.struck({{hz, seconds, 1},
                 {hz * 1.47f, seconds * 0.8f, 0.8f},
                 {hz * 2.09f, seconds * 0.7f, 0.7f},
                 {hz * 2.83f, seconds * 0.5f, 0.6f},
                 {hz * 4.61f, seconds * 0.4f, 0.5f},
                 {hz * 6.9f, seconds * 0.25f, 0.35f}},
                at, gain);
    Wave scrape(seconds);
    // The scrape slides down along with the metal: for 340 Hz from 2380 to 1020.
    scrape.noise(Curve{{0, 1}, {seconds, 0}}.stray(90, 0.8f, seed), seed)
        .bandpass({{0, hz * 7}, {seconds, hz * 3}}, 0.8f);
    wave.add(scrape, at, gain);
}

/// Splinters of glass or wood that fall after the blow.
void shards(Wave& wave, float at, float seconds, float hz, float spread, int count, float ring, uint32_t seed,
            float gain) {
    for (int i = 0; i < count; ++i) {
        // A linear congruential step; the unsigned overflow is intended. `seed` is a copy, so the
        // same arguments give the same shards.
        seed = seed * 1664525u + 1013904223u;
        const float a = static_cast<float>(seed >> 16 & 1023) / 1023.0f,
                    b = static_cast<float>(seed >> 6 & 1023) / 1023.0f;
        const float pitch = hz * (1 + spread * b);
        // Squaring crowds the shards towards the blow: a = 0.5 falls after a quarter of the time.
        // Later ones are softer, from 1.1 down to 0.1. The last may start as late as at + seconds,
        // so the wave must have room for its ringing after that.
        wave.struck({{pitch, ring, 1}, {pitch * 1.63f, ring * 0.6f, 0.6f}}, at + seconds * a * a, gain * (1.1f - a));
    }
}

}  // namespace

std::vector<Sound> impactSounds() {
    return {
        {"carHit", 0.55f,  // into a wall
         [](float s, int take) {
             Wave wave(s);
             crunch(wave, 0.5f, 1400, 1, 11 + seedOf(take));
             // The take moves the pitch, here 340 Hz to 306 for take 1, while the crunch above
             // varies by its seed.
             buckle(wave, 340 * places[take], 0.16f, 0.5f, 3, 0.01f);
             shards(wave, 0.05f, 0.35f, 3300, 0.9f, 8, 0.05f, 4 + seedOf(take), 0.14f);
             return wave.drive(1.6f).fadeEnds(0.0005f, 0.05f);
         },
         -2},
        {"carHit", 0.95f,  // so hard that not much is left
         [](float s, int take) {
             Wave wave(s);
             crunch(wave, 0.7f, 1500, 1.3f, 21 + seedOf(take));
             // A second, smaller crunch soon after the first: the body folds once more. Its delay
             // varies with the take, from 0.099 to 0.124 s.
             crunch(wave, 0.4f, 1500, 0.8f, 25 + seedOf(take), 0.11f * places[take]);
             buckle(wave, 250 * places[take], 0.3f, 0.5f, 5, 0.02f);
             shards(wave, 0.08f, 0.7f, 3600, 0.9f, 18, 0.06f, 9 + seedOf(take), 0.2f);
             // The room comes after the distortion, so the echo stays clear, and before the fade,
             // which closes its tail.
             return wave.drive(1.9f).room(0.5f, 0.08f).fadeEnds(0.0005f, 0.1f);
         },
         -2},
        {"carHit", 0.6f,  // car against car
         [](float s, int take) {
             Wave wave(s);
             crunch(wave, 0.45f, 1400, 1, 31 + seedOf(take));
             // Shorter and brighter than the first crunch; no glass falls here.
             crunch(wave, 0.25f, 2200, 0.4f, 35 + seedOf(take), 0.06f * places[take]);
             buckle(wave, 370 * places[take], 0.2f, 0.5f, 7, 0.015f);
             return wave.drive(1.6f).fadeEnds(0.0005f, 0.08f);
         },
         -2},
        {"boomHit", 0.7f,  // a tree: trunk, then leaves
         [](float s) {
             Wave wave(s);
             wave.struck({{148, 0.16f, 1.6f}, {312, 0.1f, 1}, {505, 0.07f, 0.6f}});
             Wave leaves(0.6f);
             // The leaves swell instead of striking, and the straying makes them rustle.
             leaves.noise({{0, 0}, {0.06f, 1}, {0.55f, 0}}, 5).bandpass(4700, 0.6f).shape(Curve(1.0f).stray(26, 0.6f));
             return wave.add(leaves, 0.03f, 0.5f).fadeEnds(0.0005f, 0.05f);
         }},
        {"newpHit", 0.65f,  // a newspaper stand: thin box, fluttering pages
         [](float s) {
             Wave wave(s);
             wave.struck({{560, 0.06f, 1}, {1240, 0.05f, 0.7f}, {185, 0.08f, 1}});
             // Seven pages, 0.07 s apart and ever softer, from 0.8 to 0.32. Their pitch goes round
             // in threes (3100, 3400, 3700 Hz), so they do not sound like one page repeated. The
             // last ends at 0.54 of 0.65 s.
             for (int i = 0; i < 7; ++i) {
                 Wave page(0.07f);
                 page.noise({{0, 0}, {0.01f, 1}, {0.065f, 0}}, 20u + static_cast<uint32_t>(i))
                     .bandpass(3100.0f + 300.0f * static_cast<float>(i % 3), 1.1f);
                 wave.add(page, 0.05f + 0.07f * static_cast<float>(i), 0.8f - 0.08f * static_cast<float>(i));
             }
             return wave.fadeEnds(0.0005f, 0.04f);
         }},
        {"bikeHit", 0.9f,  // spokes and a bell
         [](float s) {
             Wave wave(s);
             // Six spokes are struck in turn, each higher than the one before, from 930 to 1795 Hz
             // within 0.11 s.
             for (int i = 0; i < 6; ++i)
                 wave.struck({{930.0f + 173.0f * static_cast<float>(i), 0.07f, 1},
                              {2450.0f + 260.0f * static_cast<float>(i), 0.05f, 0.6f}},
                             0.022f * static_cast<float>(i), 0.7f);
             wave.struck({{2740, 0.7f, 0.8f}, {5480, 0.4f, 0.4f}, {7390, 0.3f, 0.2f}}, 0.1f);
             knock(wave, 180, 0.1f, 0.6f);
             return wave.fadeEnds(0.0005f, 0.1f);
         },
         -20},
        {"trashHit", 0.85f,  // a dustbin and its lid
         [](float s) {
             Wave wave(s);
             wave.struck({{204, 0.22f, 1}, {331, 0.2f, 1}, {587, 0.18f, 0.8f}, {1043, 0.14f, 0.6f}});
             float at = 0.17f;
             // The lid settles: it lands at 0.17, 0.3, 0.4, 0.47, 0.52 and 0.555 s. The gain
             // follows the gap to the next landing, so the bounces get softer as they get quicker,
             // from 0.52 to 0.1.
             for (float gap : {0.13f, 0.1f, 0.07f, 0.05f, 0.035f, 0.025f}) {
                 wave.struck({{840, 0.12f, 1}, {1290, 0.1f, 0.8f}, {2210, 0.08f, 0.6f}}, at, 4.0f * gap);
                 at += gap;
             }
             return wave.fadeEnds(0.0005f, 0.08f);
         },
         -19},
        {"lpHit", 1.1f,  // a lamp post: a long hollow pole
         [](float s, int take) {
             Wave wave(s);
             const float hz = 172 * places[take];
             // These ratios are those of a bar that swings freely, which is why it rings like a
             // pole and not like a string.
             wave.struck({{hz, 0.8f, 1},
                          {hz * 2.76f, 0.7f, 0.9f},
                          {hz * 5.4f, 0.5f, 0.6f},
                          {hz * 8.93f, 0.35f, 0.5f},
                          {hz * 13.3f, 0.2f, 0.3f}});
             knock(wave, 110, 0.12f, 1);
             shards(wave, 0.12f, 0.35f, 4200, 0.6f, 8, 0.05f, 4 + seedOf(take), 0.2f);
             return wave.fadeEnds(0.0005f, 0.15f);
         },
         -19},
        {"thud", 0.45f,
         [](float s) {
             Wave wave(s);
             knock(wave, 62, 0.3f, 1.5f);
             Wave dust(0.25f);
             return wave.add(dust.noise({{0, 0.5f}, {0.2f, 0}}, 8).lowpass(600)).fadeEnds(0.0005f, 0.05f);
         }},
        {"crackWood", 0.8f,
         [](float s) {
             Wave wave(s);
             // The break in three parts: a dense burst of splinters within 0.12 s, fibres that
             // tear ever more sparsely, then softer pieces that fall.
             shards(wave, 0, 0.12f, 620, 1.4f, 9, 0.035f, 2, 1.2f);
             Wave tear(0.25f);
             tear.crackle({{0, 2600}, {0.2f, 300}}, {{0, 2}, {0.24f, 0}}, 3).bandpass(1700, 0.6f);
             wave.add(tear, 0.02f, 1.5f);
             shards(wave, 0.18f, 0.5f, 900, 1.1f, 10, 0.03f, 7, 0.45f);
             return wave.fadeEnds(0.0003f, 0.05f);
         }},
        {"hitChar", 0.45f,
         [](float s, int take) {  // cloth and body
             Wave wave(s);
             knock(wave, 88 * places[take], 0.18f, 1.4f);
             Wave slap(0.12f);
             // 3 - take picks another factor than the knock has, so the two do not shift together:
             // take 2 has a higher knock (1.13) with a lower slap (0.9).
             wave.add(slap.noise({{0, 1}, {0.1f, 0}}, 4 + seedOf(take)).bandpass(950 * places[3 - take], 0.7f), 0,
                      1.1f);
             // A second, softer knock about 0.2 s later, as the body comes down.
             knock(wave, 70, 0.14f, 0.6f, 0.2f * places[take]);
             return wave.fadeEnds(0.0005f, 0.04f);
         }},
        {"punchBoxing", 0.3f,
         [](float s) {
             Wave wave(s);
             knock(wave, 105, 0.14f, 1.5f);
             Wave glove(0.06f);
             return wave.add(glove.noise({{0, 1}, {0.05f, 0}}, 2).bandpass(1400, 0.8f)).fadeEnds(0.0005f, 0.03f);
         }},
        {"punchBoxing", 0.34f,
         [](float s) {  // after a swing through the air
             Wave wave(s);
             Wave swing(0.12f);
             // The rush of air climbs in pitch and peaks at 0.1 s, just before the fist lands at
             // 0.11.
             wave.add(swing.noise({{0, 0}, {0.1f, 0.5f}, {0.12f, 0}}, 5).bandpass({{0, 700}, {0.11f, 2200}}));
             knock(wave, 78, 0.17f, 1.6f, 0.11f);
             return wave.fadeEnds(0.001f, 0.03f);
         }},
        {"punchBoxing", 0.3f,
         [](float s) {  // on the jaw
             Wave wave(s);
             // Two very short, hard clicks stand for bone; the knock beneath is higher and shorter
             // than in the other punches.
             wave.struck({{690, 0.025f, 1.3f}, {1480, 0.02f, 0.9f}});
             knock(wave, 140, 0.1f, 1.1f);
             return wave.fadeEnds(0.0005f, 0.03f);
         },
         -20},
    };
}

}  // namespace content
