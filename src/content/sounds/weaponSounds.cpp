/*
 * Builds a table of synthesised weapon, blast and impact sounds. A row names a sound, gives a
 * length in seconds and holds a function that renders a wave of that length. Larger bangs start
 * from blast() and gunshots from shot(), and the row then layers its own character on top; other
 * rows begin with an empty wave. Wave methods change the wave in place and return it, so order
 * matters: a filter, drive or echo works on whatever has been mixed in before it. Breakpoint times
 * are written for the row's length and have to move with it.
 */
#include "content/sounds/instruments.h"
#include "content/sounds/soundTable.h"

namespace content {

namespace {

// The recipe for one explosion, filled by position. {48, 1.9f} sets depth and seconds and keeps
// the defaults for the rest.
struct Blast {
    // The tone glides around this value: 48 starts at 168 Hz, passes 62.4 Hz after 0.09 s and
    // sinks to 33.6 Hz.
    float depth;          ///< Hz of the pressure wave
    float seconds;        ///< until the rumble is gone
    float crack = 1;      ///< the first moment
    // Zero silences the falling layer, as the alien, zombie and clown blasts do.
    float debris = 0.3f;  ///< what falls afterwards
    float debrisHz = 1400;
};

Wave blast(float seconds, const Blast& b, uint32_t seed) {
    Wave wave(seconds);
    wave.noise(1.0f, seed)
        .lowpass({{0, 9000}, {0.06f, 2600}, {b.seconds * 0.5f, 420}, {b.seconds, 130}}, 0.8f)
        .decay(0.002f, b.seconds);
    // A gain that strays around 1 breaks up the roar, which would otherwise fade as evenly as a
    // hiss.
    wave.shape(Curve(1.0f).stray(24, 0.45f, seed));
    Wave crack(0.05f);
    // The highpass keeps the crack out of the range where pressure and rumble work.
    wave.add(crack.noise({{0, 1}, {0.045f, 0}}, seed + 1).highpass(900), 0, b.crack);
    Wave pressure(seconds);
    pressure.tone(Shape::sine, {{0, b.depth * 3.5f}, {0.09f, b.depth * 1.3f}, {b.seconds, b.depth * 0.7f}})
        .decay(0.002f, b.seconds * 0.8f);
    // Most of its depth is noise too: a pure tone would be a drum.
    Wave rumble(seconds);
    rumble.noise(Curve(2.6f).stray(30, 0.5f, seed + 3), seed + 4)
        .bandpass({{0, b.depth * 5}, {b.seconds, b.depth * 2}}, 0.6f)
        .decay(0.004f, b.seconds * 0.9f);
    // Roar, crack, rumble and pressure are driven together, so they distort as one bang. The
    // debris joins afterwards and stays undistorted.
    wave.add(rumble).add(pressure, 0, 0.8f).drive(1.9f);
    Wave falling(seconds);
    // Nothing falls for the first 0.1 s; the crackle is densest at 0.25 s and thins out until the
    // rumble ends.
    falling.crackle({{0.1f, 0}, {0.25f, 260}, {b.seconds, 12}}, {{0, 0}, {0.2f, 3}, {b.seconds, 0.5f}}, seed + 2)
        .bandpass(b.debrisHz, 1.6f);
    return wave.add(falling, 0, b.debris * 2).fadeEnds(0.0005f, 0.25f);
}

// A gunshot: noise whose lowpass falls from snap, over a short thump at body Hz. With body 150 the
// cutoff reaches 900 Hz at 0.05 s and 300 Hz at the end, while the thump drops from 375 to 150 Hz.
// The noise seed is fixed, so shots differ by their arguments alone.
Wave shot(float seconds, float snap, float body, float tail) {
    Wave wave(seconds);
    wave.noise(1.0f, 5).lowpass({{0, snap}, {0.05f, body * 6}, {seconds, body * 2}}, 0.8f).decay(0.0006f, tail);
    Wave push(0.14f);
    wave.add(push.tone(Shape::sine, {{0, body * 2.5f}, {0.05f, body}}).decay(0.001f, 0.13f), 0, 1.4f);
    return wave.drive(2.0f);
}

}  // namespace

// Rows may share a name: the four "explosions" are variants of one sound, with seeds far enough
// apart to give each its own noise.
std::vector<Sound> weaponSounds() {
    return {
        // Three cars, then the tanker.
        {"explosions", 2.2f,
         [](float s) {
             // The rumble is gone at 1.9 s of 2.2, which leaves time for the room. The second fade
             // is needed because the room rings on past the fade inside blast().
             return blast(s, {48, 1.9f}, 10).room(1.0f, 0.07f).fadeEnds(0.0005f, 0.3f);
         },
         -15},
        {"explosions", 1.9f,
         [](float s) {
             return blast(s, {60, 1.4f, 1.3f, 0.6f, 2300}, 20);
         },
         -15},
        {"explosions", 2.4f,
         [](float s) {  // two bangs: the tank goes a moment later
             Wave wave = blast(s, {54, 1.2f, 0.8f, 0.3f}, 30);
             // The second blast is shortened by 0.22 s and starts at 0.21 s, so it ends at 2.39 s,
             // just inside the 2.4 s wave.
             return wave.add(blast(s - 0.22f, {41, 1.9f, 1.1f, 0.5f, 1000}, 33), 0.21f, 1.1f).fadeEnds(0.0005f, 0.3f);
         },
         -15},
        {"explosions", 3.8f,
         [](float s) {
             Wave wave = blast(s, {33, 3.4f, 1.2f, 0.5f, 800}, 40);
             Wave fire(s);  // burning fuel rolls over the street
             // The fire swells to its peak at 0.5 s, after the bang has made its point, and its
             // filter opens and closes with it.
             fire.noise(Curve{{0, 0}, {0.5f, 1}, {3.6f, 0}}.stray(11, 0.6f), 44)
                 .lowpass({{0, 200}, {0.7f, 900}, {3.6f, 200}});
             return wave.add(fire, 0, 0.8f).room(1.8f, 0.08f).fadeEnds(0.0005f, 0.5f);
         },
         -14},
        {"rockExplosion", 1.7f,
         [](float s) {  // stone on stone
             Wave wave = blast(s, {70, 0.8f, 0.7f, 0.2f, 600}, 50);
             // A fixed start makes the same 22 stones fall in each rendering. The multiplication
             // wraps around, which is well defined for unsigned numbers.
             uint32_t seed = 5;
             for (int i = 0; i < 22; ++i) {
                 seed = seed * 1664525u + 1013904223u;
                 // Ten bits of the seed give a from 0 to 1, and nine lower ones give a pitch from
                 // 260 to 771 Hz.
                 const float a = static_cast<float>(seed >> 16 & 1023) / 1023.0f;
                 const float hz = 260.0f + static_cast<float>(seed >> 8 & 511);
                 // Late stones are quieter: a = 0 strikes at 0.12 s with 0.77, a = 1 at 1.42 s
                 // with 0.07. The second partial at 2.31 times the first is no harmonic, so it
                 // sounds like stone rather than a note.
                 wave.struck({{hz, 0.05f, 1}, {hz * 2.31f, 0.03f, 0.7f}}, 0.12f + 1.3f * a, 0.7f * (1.1f - a));
             }
             return wave;
         },
         -16},
        {"explodeAlien", 1.6f,
         [](float s) {
             Wave wave = blast(s, {55, 0.9f, 0.5f, 0}, 60);
             Wave torn(s);
             torn.bell({{0, 1900}, {0.5f, 220}, {1.4f, 70}}, 1.37f, {{0, 1.2f}, {1.2f, 0.2f}},
                       {{0, 1}, {0.3f, 0.6f}, {1.4f, 0}});
             // Crushing comes before the mix, so it roughens the torn layer and leaves the blast
             // alone; the echo then repeats both.
             return wave.add(torn.crush(40, 3), 0, 0.9f).echo(0.09f, 0.4f, 0.35f).fadeEnds(0.0005f, 0.2f);
         },
         -16},
        {"spaceWarp", 1.6f,
         [](float s) {  // space folds and snaps back
             Wave wave(s);
             // The saw falls while the sine below climbs, until 0.7 s; then both turn back, and
             // after 1.1 s they part again. The lowpass follows the saw, nearly closing at 0.7 s
             // and springing open at 1.1 s.
             wave.tone(Shape::saw, Curve{{0, 1500}, {0.7f, 110}, {1.1f, 900}, {1.4f, 60}}.wobble(17, 0.12f),
                       {{0, 0}, {0.05f, 0.8f}, {1.1f, 0.7f}, {1.5f, 0}});
             wave.tone(Shape::sine, Curve{{0, 90}, {0.7f, 1400}, {1.1f, 200}, {1.4f, 2000}},
                       {{0, 0}, {0.3f, 0.6f}, {1.4f, 0}});
             return wave.lowpass({{0, 6000}, {0.7f, 900}, {1.1f, 5000}, {1.5f, 500}}, 2.5f)
                 .echo(0.11f, 0.45f, 0.4f)
                 .fadeEnds(0.003f, 0.2f);
         }},
        {"jetPackExplosion", 1.1f,
         [](float s) {  // ignition: a slap of fire, then thrust
             Wave wave(s);
             wave.noise({{0, 0.3f}, {0.09f, 1}, {0.9f, 0}}, 4).lowpass({{0, 700}, {0.1f, 5200}, {1.0f, 500}}, 1.2f);
             Wave slap(0.3f);
             // The slap lands at 0.05 s, just before the noise peaks at 0.09 s, so both read as
             // one ignition.
             return wave.add(slap.tone(Shape::sine, {{0, 190}, {0.2f, 50}}).decay(0.002f, 0.3f), 0.05f, 1.5f)
                 .drive(1.5f)
                 .fadeEnds(0.001f, 0.1f);
         }},
        {"tankShoot", 1.7f,
         [](float s) {
             Wave wave = shot(s, 7000, 62, 0.6f);
             wave.struck({{231, 0.4f, 0.6f}, {389, 0.35f, 0.4f}, {811, 0.2f, 0.25f}}, 0.01f);  // the barrel rings
             // The cut at 110 Hz takes most of the 62 Hz thump but spares the barrel's partials,
             // the lowest of which is 231 Hz. The second drive then distorts what is left.
             wave.highpass(110).drive(2.5f);  // the depth belongs to what it hits
             return wave.room(1.2f, 0.1f).fadeEnds(0.0003f, 0.3f);
         },
         -18},
        {"bullet", 0.55f,
         [](float s, int take) {  // from another barrel each time
             constexpr float barrels[] = {150, 132, 168, 141};
             // take indexes barrels, so it has to lie between 0 and 3. The opening cutoff follows
             // the pitch: 150 gives 10800 Hz, 132 gives 9504 Hz.
             return shot(s, 72 * barrels[take], barrels[take], 0.22f).room(0.5f, 0.1f).fadeEnds(0.0003f, 0.1f);
         },
         -17},
        {"bulletImpact", 0.45f,
         [](float s) {  // a spark and a whine
             Wave wave(s);
             wave.struck({{2900, 0.05f, 1.2f}, {4700, 0.04f, 0.9f}, {7100, 0.02f, 0.7f}});
             // The whine fades in over 0.02 s to let the spark be heard first.
             return wave.tone(Shape::sine, {{0, 3600}, {0.4f, 1500}}, {{0, 0}, {0.02f, 0.35f}, {0.4f, 0}});
         },
         -20},
        {"alienBullet", 0.42f,
         [](float s) {
             Wave wave(s);
             wave.tone(Shape::pulse, Curve{{0, 2300}, {0.3f, 260}}.wobble(48, 0.1f), {{0, 1}, {0.36f, 0}});
             return wave.lowpass({{0, 7000}, {0.35f, 1200}}, 1.5f).fadeEnds();
         }},
        {"alienLaser", 1.3f,
         [](float s) {  // a beam that eats its way down
             Wave wave(s);
             // The two saws lie almost a fifth apart. The third harmonic of 233 is 699 Hz and the
             // second of 350.5 is 701 Hz, so they beat slowly; the bell sits at four times 233.
             wave.tone(Shape::saw, Curve(233).wobble(31, 0.05f), 0.6f)
                 .tone(Shape::saw, Curve(350.5f).wobble(23, 0.06f), 0.5f)
                 .bell(932, 3.03f, Curve(0.5f).wobble(7, 0.7f), 0.5f);
             // The envelope comes last: applied before the drive, it would make the distortion
             // change with the loudness.
             return wave.drive(1.5f)
                 .bandpass(Curve(1500).wobble(9, 0.5f), 1.2f)
                 .shape({{0, 0}, {0.04f, 1}, {0.95f, 0.9f}, {1.25f, 0}});
         }},
        {"rocketLaunch", 1.5f,
         [](float s) {  // ignition, then it is gone
             Wave wave(s);
             wave.noise({{0, 0}, {0.04f, 1}, {0.4f, 0.8f}, {1.4f, 0}}, 9)
                 .bandpass({{0, 500}, {0.2f, 1900}, {1.4f, 380}}, 0.7f);
             // Added after the bandpass, so that the filter shapes the noise and leaves this low
             // growl whole.
             wave.tone(Shape::saw, {{0, 130}, {0.3f, 210}, {1.3f, 75}}, {{0, 0}, {0.05f, 0.45f}, {1.2f, 0}});
             return wave.shape(Curve(1.0f).stray(55, 0.4f)).drive(1.5f).fadeEnds(0.002f, 0.15f);
         },
         -17},
        {"bombFall", 2.2f,
         [](float s) {  // the whistle that makes people look up
             Wave wave(s);
             // Pitch falls while loudness still grows, and the short closing fade breaks it off
             // where the bomb would land.
             wave.tone(Shape::triangle, Curve{{0, 1400}, {2.1f, 410}}.stray(9, 0.012f),
                       {{0, 0}, {0.3f, 0.4f}, {2.1f, 0.6f}});
             Wave air(s);  // its fins tear at the air, which gives it weight
             air.noise(Curve{{0, 0}, {2.1f, 1.6f}}.stray(26, 0.4f), 3).bandpass({{0, 900}, {2.1f, 260}}, 1.1f);
             return wave.add(air).fadeEnds(0.01f, 0.05f);
         },
         -20},
        {"zombieDmg", 1.2f,
         [](float s) {  // a wet bomb
             Wave wave = blast(s, {66, 0.6f, 0.4f, 0}, 70);
             for (int i = 0; i < 9; ++i) {
                 Wave blob(0.1f);
                 // i * 5 % 9 visits 0, 5, 1, 6, 2, 7, 3, 8, 4: each step once, in a scattered
                 // order, from 240 to 800 Hz.
                 const float hz = 240.0f + 70.0f * static_cast<float>(i * 5 % 9);
                 blob.tone(Shape::sine, {{0, hz}, {0.09f, hz * 2.1f}}).fadeEnds(0.004f, 0.05f);
                 // One blob each 0.09 s, fading from 0.55 to 0.15, so the last starts at 0.79 s.
                 wave.add(blob, 0.07f + 0.09f * static_cast<float>(i), 0.55f - 0.05f * static_cast<float>(i));
             }
             return wave;
         }},
        {"zombieExp", 0.9f,
         [](float s) {  // puff, and nothing but dust is left
             Wave wave(s);
             wave.noise({{0, 1}, {0.12f, 0.5f}, {0.8f, 0}}, 6).bandpass({{0, 2600}, {0.25f, 700}, {0.8f, 300}}, 0.6f);
             wave.tone(Shape::triangle, Curve{{0, 620}, {0.5f, 190}}.wobble(23, 0.15f), {{0, 0.6f}, {0.5f, 0}});
             return wave.room(0.7f, 0.14f).fadeEnds(0.001f, 0.12f);
         }},
        {"clownWoosh", 0.75f,
         [](float s) {  // a present flies off with a slide flute
             Wave wave(s);
             wave.tone(Shape::triangle, Curve{{0, 520}, {0.3f, 1350}, {0.65f, 880}}.wobble(9, 0.02f),
                       {{0, 0}, {0.04f, 0.6f}, {0.4f, 0.5f}, {0.7f, 0}});
             Wave air(s);
             return wave.add(air.noise({{0, 0}, {0.15f, 0.8f}, {0.6f, 0}}, 3)
                                 .bandpass({{0, 500}, {0.3f, 2300}, {0.6f, 900}}, 1.4f));
         }},
        {"clownBoom", 1.3f,
         [](float s) {  // the jack jumps out of the box: bang, spring, toot
             Wave wave = blast(s, {80, 0.45f, 0.8f, 0}, 80);
             // The gain lowers the blast before the spring is added. The spring is silent until
             // 0.12 s, out of the way of the bang.
             wave.gain(0.8f).tone(Shape::saw, Curve{{0, 180}, {1.0f, 330}}.wobble(17, 0.3f),
                                  {{0, 0}, {0.12f, 0}, {0.16f, 0.6f}, {0.9f, 0}});
             Wave toot(0.22f);
             toot.tone(Shape::saw, {{0, 330}, {0.04f, 440}, {0.2f, 400}}).bandpass(1300, 2).fadeEnds(0.01f, 0.03f);
             return wave.add(toot, 0.62f, 1.2f).lowpass(6000).fadeEnds(0.0005f, 0.1f);
         }},
        {"westernShort", 2.0f,
         [](float s) {  // high noon: a lonely whistle and a string
             Wave wave(s);
             const float notes[] = {81, 86, 81, 86, 81};
             for (int i = 0; i < 5; ++i) {
                 // Notes start 0.13 s apart, so the short ones end before the next. The last
                 // starts at 0.52 s, together with the string below, and is the one that wobbles.
                 const float length = i < 4 ? 0.12f : 0.9f;
                 Wave whistle(length);
                 whistle.tone(Shape::sine, Curve(noteHz(notes[i])).wobble(5.5f, i < 4 ? 0 : 0.012f))
                     .noise(0.05f, 4)
                     .fadeEnds(0.015f, 0.03f);
                 wave.add(whistle, 0.13f * static_cast<float>(i), 0.5f);
             }
             wave.string(noteHz(38), 0.8f, 0.8f, 1.2f, 0.52f);
             return wave.room(1.6f, 0.2f).fadeEnds(0.001f, 0.3f);
         }},
        {"westernShot", 1.3f,
         [](float s) {  // an old revolver in a wide valley
             Wave wave = shot(s, 8000, 105, 0.3f);
             // The lowpass follows the echo and closes over time: the first repeat, at 0.31 s,
             // already meets a cutoff near 2600 Hz and sounds far away.
             return wave.echo(0.31f, 0.4f, 0.35f)
                 .lowpass({{0, 12000}, {0.3f, 2600}, {1.2f, 1100}})
                 .fadeEnds(0.0003f, 0.2f);
         },
         -17},
    };
}

}  // namespace content
