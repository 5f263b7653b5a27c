/*
 * Draws animals, weather, water and footsteps and returns them as one table. The furred animals
 * describe a call in a Cry that cry turns into sound; things that fall into water go through
 * splash, which calls bubbles for its drops; steps fill in a Step for footstep. The owl and the
 * weather are layered directly in their entries. Seeds are fixed numbers and no state survives a
 * call. Where an entry adds a layer or a room after a helper has faded the ends, it fades them
 * once more.
 */
#include "content/sounds/soundTable.h"
#include "content/sounds/voice.h"

namespace content {

namespace {

/// A throat for anything with fur: a rough tone through a mouth that opens and closes.
struct Cry {
    // The entries fill these fields by position, so a new field belongs at the end, or the numbers
    // in the calls shift to the wrong place.
    Curve hz;
    // Drives the voice and the breath alike, so the two swell and stop together.
    Curve gain;
    std::vector<Spoken> mouth;
    // Goes to the mouth filter; the table gives large animals large values, 1.35 for the cow
    // against 0.72 for the goat.
    float head = 1;
    float breath = 0.1f;
    float drive = 1.2f;
};

Wave cry(float seconds, const Cry& c) {
    Wave wave(seconds);
    // The voice is dulled before the breath is added, which leaves the hiss of the air bright.
    wave.tone(Shape::saw, c.hz, c.gain).lowpass(3500, 0.6f);
    Wave air(seconds);
    wave.add(air.noise(c.gain, 3), 0, c.breath);
    // The drive comes before the mouth, so that the overtones it creates are shaped by the vowels
    // too.
    return wave.drive(c.drive).mouth(c.mouth, c.head).fadeEnds(0.005f, 0.05f);
}

/// Air that escapes from water, one bubble after the other.
void bubbles(Wave& wave, float at, float seconds, int count, float hz, uint32_t seed, float gain) {
    // With a count of 0 the loop does not run, so the division by count is never reached;
    // diveWater relies on this.
    for (int i = 0; i < count; ++i) {
        // A small generator that wraps at 32 bits. The seed is a copy, so the same arguments give
        // the same bubbles on every call.
        seed = seed * 1664525u + 1013904223u;
        // Two separate groups of ten bits give a and b, each from 0 to 1. a sets the pitch; b sets
        // length, rise, delay and loudness, so longer bubbles are also louder.
        const float a = static_cast<float>(seed >> 16 & 1023) / 1023.0f,
                    b = static_cast<float>(seed >> 6 & 1023) / 1023.0f;
        Wave bubble(0.05f + 0.06f * b);
        // For an hz of 1100 the bubbles start between 660 and 1870 Hz, and each then rises to 1.4
        // to 2.2 times its start.
        const float from = hz * (0.6f + 1.1f * a);
        bubble.tone(Shape::sine, {{0, from}, {bubble.seconds(), from * (1.4f + 0.8f * b)}})
            .fadeEnds(0.004f, bubble.seconds() * 0.7f);
        // The bubbles are spread evenly over seconds, each up to 0.03 s late. The last may reach
        // almost 0.14 s past its slot, so leave that much room in the wave.
        wave.add(bubble, at + seconds * static_cast<float>(i) / static_cast<float>(count) + 0.03f * b,
                 gain * (0.5f + 0.5f * b));
    }
}

struct Splash {
    float body;     ///< Hz of the hollow that the thing leaves in the water
    float seconds;  ///< of spray
    // Scales the noise of the spray, not the hollow or the drops.
    float spray = 1;
    // Number of bubbles that rise afterwards; 0 for none.
    int drops = 14;
};

Wave splash(float seconds, const Splash& p, uint32_t seed) {
    Wave wave(seconds);
    // The spray needs p.seconds above 0.12 to keep its points in time order. Its gain is applied
    // before the other layers are added and so leaves them alone.
    wave.noise({{0, 0}, {0.02f, 1}, {0.12f, 0.55f}, {p.seconds, 0}}, seed)
        .bandpass({{0, 900}, {0.07f, 2600}, {p.seconds, 1300}}, 0.5f)
        .gain(p.spray);
    Wave hollow(0.4f);
    // The hollow closes and its pitch climbs: a body of 58 goes from about 41 over 58 to 110 Hz.
    // The cutoff follows the body, here at 406 Hz, so big things stay dull.
    hollow
        .tone(Shape::sine, {{0, p.body * 0.7f}, {0.12f, p.body}, {0.3f, p.body * 1.9f}},
              {{0, 0}, {0.03f, 0.35f}, {0.3f, 0}})
        .noise(Curve{{0, 1.6f}, {0.3f, 0}}.stray(40, 0.5f, seed), seed + 1)
        .lowpass(p.body * 7);
    wave.add(hollow, 0.01f, 1.3f);
    bubbles(wave, 0.18f, p.seconds, p.drops, 1100, seed, 0.28f);
    return wave.fadeEnds(0.001f, 0.1f);
}

struct Step {
    float heel;         ///< Hz
    float gritHz;       ///< what the sole grinds
    float grit;         ///< how much of it
    float seconds;      ///< of grinding
    float density = 0;  ///< single grains a second; 0 for an even rustle
};

/// Nobody sets his foot down twice in the same way: now harder, now with more of the sole.
Wave footstep(float seconds, Step p, int take) {
    // take indexes both tables and must be 0 to 3.
    constexpr float heels[] = {1, 1.14f, 0.9f, 1.05f}, soles[] = {1, 0.7f, 1.1f, 1.4f};
    p.heel *= heels[take];
    p.grit *= soles[take];
    // Read from the far end, so that a harder heel does not always come with the same grit. For
    // take 1 on concrete the heel is 188 Hz, the grit 0.245 and its pitch 3420 Hz.
    p.gritHz *= heels[3 - take];
    const uint32_t seed = 1 + 3 * static_cast<uint32_t>(take);
    Wave wave(seconds);
    Wave heel(0.09f);
    wave.add(heel.noise({{0, 1.5f}, {0.05f, 0}}, seed)
                 .bandpass(p.heel * 2.5f, 0.6f)
                 .tone(Shape::sine, {{0, p.heel * 1.8f}, {0.06f, p.heel}}, 0.3f)
                 .decay(0.001f, 0.08f),
             0, 0.9f);
    Wave grit(seconds);
    // Two swells, the second at 0.6 of the grinding time. On concrete they come at 0.012 and 0.06
    // s.
    const Curve roll{
        {0, 0}, {0.012f, 1}, {p.seconds * 0.45f, 0.25f}, {p.seconds * 0.6f, 0.7f}, {p.seconds, 0}};  // heel, then toe
    if (p.density > 0)
        grit.crackle(p.density, 3, seed);
    else
        grit.noise(1, seed);
    return wave.add(grit.bandpass(p.gritHz, 0.8f).shape(roll), 0, p.grit).fadeEnds(0.0005f, 0.02f);
}

}  // namespace

std::vector<Sound> natureSounds() {
    using namespace vowels;
    return {
        {"sheep", 1.15f,
         [](float s) {
             // Pitch and loudness wobble at the same rate, 8.5, which makes the bleat; change both
             // together.
             return cry(s, {Curve{{0, 290}, {0.15f, 345}, {1.0f, 285}}.wobble(8.5f, 0.07f),
                            Curve{{0, 0}, {0.06f, 0.7f}, {0.2f, 1}, {0.85f, 0.8f}, {1.1f, 0}}.wobble(8.5f, 0.45f),
                            {{0, closed}, {0.12f, e}, {0.9f, a}},
                            0.85f,
                            0.15f});
         }},
        {"goat", 0.95f,
         [](float s) {  // harsher and faster than a sheep
             return cry(s, {Curve{{0, 420}, {0.1f, 560}, {0.85f, 430}}.wobble(14, 0.1f),
                            Curve{{0, 0}, {0.02f, 1}, {0.7f, 0.9f}, {0.9f, 0}}.wobble(14, 0.6f),
                            {{0, a}, {0.3f, e}, {0.9f, a}},
                            0.72f,
                            0.25f,
                            2.2f});
         }},
        {"cow", 1.9f,
         [](float s) {
             // The mouth stays closed for the first 0.45 s, so the call starts as a hum and then
             // opens. The pitch strays irregularly here instead of wobbling.
             return cry(s, {Curve{{0, 88}, {0.5f, 128}, {1.3f, 122}, {1.85f, 92}}.stray(14, 0.02f),
                            {{0, 0}, {0.25f, 0.6f}, {0.6f, 1}, {1.4f, 0.9f}, {1.85f, 0}},
                            {{0, closed}, {0.45f, closed}, {0.75f, u}, {1.3f, o}, {1.85f, closed}},
                            1.35f,
                            0.08f,
                            1.5f});
         }},
        {"horse", 1.7f,
         [](float s) {  // a whinny falls in quick steps and ends in a snort
             Wave wave = cry(s, {Curve{{0, 640}, {0.15f, 1120}, {0.6f, 930}, {1.25f, 420}}.wobble(11.5f, 0.14f),
                                 Curve{{0, 0}, {0.04f, 1}, {1.0f, 0.8f}, {1.28f, 0}}.wobble(11.5f, 0.5f),
                                 {{0, e}, {0.2f, a}, {1.2f, a}},
                                 0.8f,
                                 0.3f,
                                 1.6f});
             // The snort starts at 1.3 s, just after the voice has fallen silent at 1.28, and
             // fills the rest of the 1.7 s.
             Wave snort(0.4f);
             return wave
                 .add(
                     snort.noise({{0, 0}, {0.03f, 1}, {0.35f, 0}}, 6).lowpass(1500).shape(Curve(0.6f).wobble(27, 0.8f)),
                     1.3f, 0.35f)
                 .fadeEnds(0.002f, 0.05f);
         }},
        {"deer", 0.7f,
         [](float s) {  // a short hoarse bark
             // The bark is over at 0.45 s; the rest of the entry is left for the room, whose tail
             // then needs the second fade.
             return cry(s, {Curve{{0, 260}, {0.07f, 410}, {0.4f, 210}}.stray(60, 0.12f),
                            {{0, 0}, {0.015f, 1}, {0.25f, 0.7f}, {0.45f, 0}},
                            {{0, a}, {0.4f, o}},
                            1.1f,
                            0.6f,
                            2.6f})
                 .room(0.8f, 0.18f)
                 .fadeEnds(0.002f, 0.1f);
         }},
        {"camel", 1.6f,
         [](float s) {  // a gargling groan
             return cry(s, {Curve{{0, 105}, {0.5f, 165}, {1.1f, 140}, {1.55f, 85}}.stray(33, 0.12f),
                            Curve{{0, 0}, {0.1f, 1}, {1.2f, 0.8f}, {1.55f, 0}}.wobble(24, 0.75f),
                            {{0, o}, {0.4f, a}, {0.9f, e}, {1.5f, o}},
                            1.3f,
                            0.3f,
                            2.4f});
         }},
        {"hoothootSound", 2.0f,
         [](float s) {
             Wave wave(s);
             // Start and length of each hoot. The last one ends at 1.5 s, which leaves half a
             // second for the room to die away.
             const float hoots[][2] = {{0, 0.22f}, {0.42f, 0.14f}, {0.62f, 0.14f}, {0.92f, 0.5f}};
             for (const auto& [at, length] : hoots) {
                 Wave hoot(length + 0.08f);
                 hoot.tone(Shape::sine, Curve{{0, 330}, {0.05f, 372}, {length, 350}}.wobble(6, 0.006f))
                     .tone(Shape::sine, {{0, 660}, {0.05f, 745}, {length, 702}}, 0.12f)
                     .noise(0.06f, 3)
                     .lowpass(900)
                     .fadeEnds(0.05f, 0.08f);
                 wave.add(hoot, at);
             }
             return wave.room(1.7f, 0.22f).fadeEnds(0.002f, 0.3f);
         },
         -20},
        {"thunder", 4.2f,
         [](float s) {
             Wave wave(s);
             // The cutoff sinks from 3500 to 95 Hz while the loudness swells again at 0.9 s, so
             // the clap turns into a roll.
             wave.noise(Curve{{0, 0.2f}, {0.12f, 1}, {0.5f, 0.55f}, {0.9f, 0.9f}, {2.0f, 0.45f}, {4.1f, 0}}.stray(
                            7, 0.7f, 5),
                        2)
                 .lowpass({{0, 3500}, {0.3f, 420}, {4.1f, 95}}, 0.8f)
                 .gain(2.2f);
             Wave crack(0.5f);
             crack.crackle({{0, 7000}, {0.4f, 500}}, {{0, 3}, {0.45f, 0}}, 4).bandpass(2400, 0.5f);
             // The crack is added before the drive, so both layers are pressed together into one
             // sound.
             return wave.add(crack, 0, 0.9f).drive(1.6f).room(2.2f, 0.1f).fadeEnds(0.001f, 0.6f);
         },
         -22},
        {"rumble", 6,  // a storm that comes nearer
         [](float s) {
             // The extra 0.6 s is the same number that goes to loop at the end. Both layers are
             // made that long; change all three places together.
             Wave wave(s + 0.6f);
             wave.noise(Curve(0.8f).stray(1.6f, 0.9f, 8), 4).lowpass(Curve(160).stray(2, 0.5f, 3), 0.8f);
             Wave roll(s + 0.6f);
             roll.noise({{0, 0}, {1.4f, 1}, {2.2f, 0.3f}, {3.4f, 0.9f}, {5, 0}}, 6).lowpass(330, 0.7f);
             return wave.add(roll, 0, 0.8f).drive(1.4f).loop(0.6f);
         },
         -24, true},

        {"vehEnterWat", 1.9f,
         [](float s) {
             return splash(s, {58, 1.4f, 1.1f, 22}, 10);
         },
         -17},
        {"waterSplash", 0.8f,
         [](float s) {
             return splash(s, {160, 0.5f, 0.8f, 8}, 20);
         }},
        {"diveWater", 1.2f,
         [](float s) {  // in head first, then quiet under water
             // No drops from splash here: the filter closes to 700 Hz to put the ear under water,
             // and the bubbles are added after it so that they stay clear. The last ends by 1.1 s.
             Wave wave = splash(s, {110, 0.5f, 0.8f, 0}, 30).lowpass({{0, 9000}, {0.3f, 5000}, {0.6f, 700}});
             bubbles(wave, 0.4f, 0.6f, 13, 330, 31, 0.45f);
             return wave.fadeEnds(0.001f, 0.1f);
         }},
        {"waterShoot", 0.5f,
         [](float s) {  // a ball of water leaves a nozzle
             Wave wave(s);
             wave.noise({{0, 0}, {0.02f, 1}, {0.35f, 0}}, 4).bandpass({{0, 700}, {0.08f, 1900}, {0.35f, 900}}, 1.3f);
             return wave.tone(Shape::sine, {{0, 160}, {0.1f, 430}}, {{0, 0}, {0.01f, 0.9f}, {0.12f, 0}});
         }},
        {"waterJet", 1.4f,
         [](float s) {
             // As with rumble, the 0.3 s added to both waves has to match the argument of loop.
             Wave wave(s + 0.3f);
             wave.noise(Curve(1.0f).stray(33, 0.25f), 8).bandpass(1700, 0.45f);
             Wave drops(s + 0.3f);
             return wave.add(drops.crackle(700, 2.5f, 9).bandpass(3300, 1.4f)).loop(0.3f);
         },
         -21, true},
        {"bubbels", 1.9f,
         [](float s) {
             Wave wave(s);
             // Large slow bubbles start at once, smaller ones at about twice the pitch join after
             // 0.3 s. Different seeds keep the two streams from rising in step.
             bubbles(wave, 0, 1.6f, 30, 240, 5, 0.8f);
             bubbles(wave, 0.3f, 1.4f, 16, 520, 8, 0.4f);
             return wave.lowpass(1600).fadeEnds(0.002f, 0.1f);
         },
         -20},

        {"concrete1", 0.2f,
         [](float s, int take) {
             return footstep(s, {165, 3800, 0.35f, 0.1f}, take);
         },
         -27},
        {"grass", 0.28f,
         [](float s, int take) {
             return footstep(s, {80, 5600, 0.7f, 0.22f}, take);
         },
         -28},
        {"sand", 0.3f,
         [](float s, int take) {
             // The density makes footstep use single grains here, where concrete and grass get the
             // even rustle.
             return footstep(s, {70, 2600, 0.9f, 0.26f, 9000}, take);
         },
         -28},
        {"swim", 0.75f,
         [](float s) {  // an arm goes in and pulls
             Wave wave(s);
             wave.noise({{0, 0}, {0.05f, 0.8f}, {0.16f, 0.3f}, {0.4f, 0.7f}, {0.7f, 0}}, 3)
                 .bandpass({{0, 1600}, {0.2f, 800}, {0.45f, 1300}, {0.7f, 600}}, 0.8f);
             bubbles(wave, 0.1f, 0.45f, 8, 420, 4, 0.35f);
             return wave;
         },
         -14},
    };
}

}  // namespace content
