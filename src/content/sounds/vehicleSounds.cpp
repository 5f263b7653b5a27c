#include <cmath>

#include "content/sounds/instruments.h"
#include "content/sounds/soundTable.h"

namespace content {

namespace {

/// Something behind the motor that rings along: a pipe, a box, a bonnet.
struct Resonance {
    float hz = 100;
    float gain = 0;
    float narrow = 3;
};

/// What tells one motor from another. Pitch carries the speed, so each loop is made at a middling number of turns.
struct Motor {
    float firings;     ///< explosions a second
    int cylinders;     ///< explosions until the pattern repeats
    float unevenness;  ///< how much they differ from each other: 0 smooth, 1 a lumpy old engine
    float thump;       ///< Hz of a single explosion
    float length;      ///< s of it: short ones stand apart, long ones run together
    float crack;       ///< noise in it
    Resonance rings[3];
    float drive = 1.5f;     ///< overload
    float dullness = 4000;  ///< Hz, above which little gets out
    float hiss = 0.05f;     ///< air and gears
    float hissHz = 1500;
    float tick = 0;  ///< valves, pumps and chains that knock along
    float tickHz = 2000;
    float whine = 0;  ///< turbines, belts and gears that sing
    float whineHz = 0;
};

/// Single explosions, and all that rings along. Every part takes whole turns within the loop, so it has no seam.
Wave motor(float seconds, const Motor& m) {
    const auto cycles = std::max(1.0f, std::round(seconds * m.firings / static_cast<float>(m.cylinders)));
    const auto firings = static_cast<int>(cycles) * m.cylinders;
    const float period = seconds / static_cast<float>(firings);
    Wave dry(seconds * 2);
    for (int i = 0; i < 2 * firings; ++i) {
        const auto cylinder = static_cast<float>(i % m.cylinders);
        const float strength = 1.0f + 0.6f * m.unevenness * std::sin(cylinder * 2.4f + 0.7f);
        const float late = 0.25f * m.unevenness * (1 + std::cos(cylinder * 1.9f)) * period;
        Wave bang(m.length);
        bang.tone(Shape::sine, {{0, m.thump * 1.6f}, {m.length, m.thump * 0.7f}}, {{0, 1}, {m.length, 0}});
        bang.noise({{0, m.crack}, {m.length * 0.5f, 0}}, 100u + static_cast<uint32_t>(i % m.cylinders));
        const float at = static_cast<float>(i) * period + late;
        dry.add(bang, at, strength);
        if (m.tick > 0)
            dry.struck({{m.tickHz, 0.012f, 1}, {m.tickHz * 1.63f, 0.008f, 0.7f}}, at + 0.4f * period,
                       m.tick * strength);
    }
    Wave sound = dry;
    for (const Resonance& ring : m.rings)
        if (ring.gain > 0) sound.add(Wave(dry).bandpass(ring.hz, ring.narrow), 0, ring.gain);
    sound.drive(m.drive);
    // What small speakers can play of it: the growl above the thump.
    sound.highpass(90).add(Wave(sound).drive(8).highpass(330), 0, 1.2f);
    sound.lowpass(m.dullness).secondTurn();
    if (m.whine > 0) {
        const float turns = std::round(m.whineHz * seconds) / seconds;
        sound.tone(Shape::sine, turns, m.whine)
            .tone(Shape::triangle, std::round(turns * 1.5f * seconds) / seconds, m.whine * 0.4f);
    }
    Wave air(seconds + 0.2f);
    return sound.add(air.noise(m.hiss, 77).bandpass(m.hissHz, 0.6f).loop(0.2f));
}

/// Rotor blades: each one slaps the air.
Wave rotor(float seconds, float slaps, float thump, float swish, float engine) {
    const float turns = std::round(slaps * seconds) / seconds;
    Wave wave(seconds);
    const auto count = static_cast<int>(std::round(turns * seconds));
    Wave air(seconds + 0.25f);
    air.noise(1.0f, 21).bandpass(swish, 0.7f).loop(0.25f);
    air.shape(Curve(0.55f).wobble(turns, 0.8f));
    wave.add(air, 0, 0.8f);
    for (int i = 0; i < count; ++i) {
        Wave slap(0.09f);
        slap.tone(Shape::sine, {{0, thump * 1.8f}, {0.08f, thump}})
            .noise({{0, 0.5f}, {0.02f, 0}}, 5)
            .lowpass(2500)
            .decay(0.004f, 0.11f)
            .fadeEnds();
        wave.addAround(slap, static_cast<float>(i) / turns, 1.3f);
    }
    if (engine > 0)
        wave.tone(Shape::saw, std::round(engine * seconds) / seconds, 0.12f)
            .tone(Shape::sine, std::round(engine * 3.02f * seconds) / seconds, 0.08f);
    return wave;
}

/// A horn of two reeds behind one grille.
Wave horn(float seconds, float low, float high, Shape shape, float tone, const Curve& presses) {
    Wave wave(seconds);
    return wave.tone(shape, low)
        .tone(shape, high, 0.9f)
        .bandpass(tone, 0.7f)
        .drive(1.4f)
        .highpass(150)
        .lowpass(tone * 3)
        .shape(presses);
}

}  // namespace

std::vector<Sound> vehicleSounds() {
    return {
        // One list: a vehicle's stats name its engine by the place here.
        {"engineSound", 1.0f,
         [](float s) {  // 0 small family car: a soft hum behind a bonnet
             return motor(
                 s, {62, 4, 0.15f, 124, 0.016f, 0.05f, {{190, 0.9f, 2}, {480, 0.8f, 2}}, 1.2f, 1700, 0.09f, 1100});
         },
         -15, true},
        {"engineSound", 1.0f,
         [](float s) {  // 1 muscle car: eight lumps and a deep exhaust
             return motor(
                 s,
                 {46, 8, 1.0f, 55, 0.024f, 0.5f, {{85, 2.2f, 3}, {255, 1.2f, 4}, {610, 0.5f, 4}}, 3.2f, 3200, 0.02f});
         },
         -14, true},
        {"engineSound", 1.0f,
         [](float s) {  // 2 sports car: six smooth ones and an intake that sings
             return motor(s, {150,
                              6,
                              0.1f,
                              150,
                              0.007f,
                              0.25f,
                              {{420, 1.5f, 5}, {1180, 1.6f, 6}, {2300, 0.8f, 5}},
                              2.2f,
                              7000,
                              0.05f,
                              3000,
                              0,
                              0,
                              0.06f,
                              1450});
         },
         -14, true},
        {"engineSound", 1.0f,
         [](float s) {  // 3 lorry: a diesel knocks, its turbo whistles
             return motor(
                 s,
                 {36, 6, 0.3f, 70, 0.022f, 0.3f, {{120, 1.4f, 3}}, 1.8f, 5200, 0.22f, 900, 1.1f, 1750, 0.045f, 3100});
         },
         -14, true},
        {"engineSound", 1.0f,
         [](float s) {  // 4 bus: far at the back, under a big fan
             return motor(s, {42,
                              6,
                              0.1f,
                              84,
                              0.024f,
                              0.1f,
                              {{126, 1.2f, 2}, {390, 0.8f, 3}},
                              1.4f,
                              1500,
                              0.5f,
                              620,
                              0,
                              0,
                              0.09f,
                              336});
         },
         -15, true},
        {"engineSound", 1.2f,
         [](float s) {  // 5 old-timer: every single bang pops out of a thin pipe
             return motor(s, {15,
                              2,
                              0.7f,
                              230,
                              0.016f,
                              0.35f,
                              {{330, 2.0f, 9}, {1020, 0.9f, 8}},
                              1.7f,
                              4500,
                              0.03f,
                              2500,
                              0.35f,
                              2900});
         },
         -15, true},
        {"engineSound", 1.0f,
         [](float s) {  // 6 go-kart: two strokes, like a chain saw
             return motor(s, {88, 1, 0, 640, 0.006f, 0.9f, {{980, 2.4f, 5}, {2450, 1.5f, 5}}, 2.6f, 6500, 0.04f, 4000});
         },
         -16, true},
        {"engineSound", 1.0f,
         [](float s) {  // 7 heavy motorbike: two big bangs close together, then a gap
             return motor(
                 s,
                 {32, 2, 1.6f, 95, 0.02f, 0.8f, {{140, 1.8f, 4}, {720, 1.3f, 3}}, 3.6f, 4200, 0.03f, 2600, 0.5f, 3400});
         },
         -14, true},
        {"engineSound", 1.0f,
         [](float s) {  // 8 electric: poles and gears, no fire
             Wave wave(s);
             wave.tone(Shape::triangle, 120, 0.5f)
                 .tone(Shape::sine, 480, Curve(0.5f).wobble(12, 0.2f))
                 .tone(Shape::sine, 1321, 0.14f)
                 .tone(Shape::sine, 2640, 0.06f);
             Wave air(s + 0.2f);
             return wave.add(air.noise(0.2f, 3).bandpass(1900, 0.8f).loop(0.2f));
         },
         -17, true},
        {"engineSound", 1.0f,
         [](float s) {  // 9 race car: ten cylinders scream
             Wave wave = motor(
                 s, {240, 10, 0.05f, 250, 0.005f, 0.4f, {{1500, 2.0f, 4}, {3600, 2.2f, 4}}, 2.8f, 11000, 0.06f, 5000});
             return wave.tone(Shape::saw, 480, 0.25f).tone(Shape::saw, 1201, 0.12f);
         },
         -14, true},
        {"engineSound", 1.5f,
         [](float s) {  // 10 tank: a huge diesel and its tracks
             Wave wave =
                 motor(s, {26, 12, 0.5f, 50, 0.035f, 0.8f, {{64, 2, 3}, {180, 0.8f, 3}}, 2.4f, 2400, 0.25f, 500});
             constexpr int links = 14;  // every other one is worn, and squeals
             for (int i = 0; i < links; ++i) {
                 const float at = static_cast<float>(i) * s / links;
                 wave.struck({{370, 0.06f, 1}, {910, 0.05f, 1}, {2140, 0.03f, 0.8f}}, at, i % 2 ? 2.2f : 3);
                 if (i % 2) wave.struck({{1630, 0.09f, 0.5f}, {3270, 0.07f, 0.4f}}, at + 0.02f, 1.2f);
             }
             return wave;
         },
         -13, true},
        {"engineSound", 1.0f,
         [](float s) {  // 11 hovering things from elsewhere
             Wave wave(s);
             wave.bell(90, 1.5f, Curve(0.35f).wobble(6, 0.6f)).bell(181, 2.0f, Curve(0.2f).wobble(9, 0.8f), 0.5f);
             return wave.tone(Shape::sine, 725, Curve(0.12f).wobble(14, 0.9f));
         },
         -16, true},

        {"skid", 1.3f,
         [](float s) {  // rubber sings at a few pitches that never quite hold
             Wave wave(s + 0.3f);
             for (int i = 0; i < 3; ++i) {
                 constexpr float hz[] = {760, 1010, 1330};
                 wave.tone(
                     Shape::saw,
                     Curve(hz[i]).stray(22.0f + 7.0f * static_cast<float>(i), 0.035f, 3u + static_cast<uint32_t>(i)),
                     Curve(0.5f).stray(30, 0.6f, 8u + static_cast<uint32_t>(i)));
             }
             wave.bandpass(1150, 1.1f).noise(0.5f, 9);
             wave.shape(Curve(1).wobble(75, 0.6f));  // it sticks and slips
             return wave.lowpass(4200).loop(0.3f);
         },
         -20, true},
        {"offRoad", 1.7f,
         [](float s) {  // gravel under the wheels
             Wave wave(s + 0.3f);
             wave.crackle(900, 2.0f, 5).bandpass(2100, 0.8f);
             Wave rumble(s + 0.3f);
             rumble.noise(Curve(0.7f).stray(18, 0.7f), 6).lowpass(240);
             return wave.add(rumble, 0, 1.5f).loop(0.3f);
         },
         -21, true},

        {"roadNoise", 2.3f,
         [](float s) {  // tyres on asphalt, and the wind around the car
             Wave wave(s + 0.4f);
             wave.noise(Curve(1.0f).stray(14, 0.25f), 12).bandpass(620, 0.5f);
             Wave wind(s + 0.4f);
             return wave.add(wind.noise(Curve(0.5f).stray(3, 0.5f, 4), 13).bandpass(1500, 0.8f)).loop(0.4f);
         },
         -20, true},

        {"sirene", 3.2f,
         [](float s) {  // the long wail; whole turns from seam to seam
             Wave wave(s);
             wave.tone(Shape::square, {{0, 620}, {1.3f, 1480}, {1.7f, 1480}, {3.2f, 620}}, 0.7f)
                 .tone(Shape::saw, {{0, 622}, {1.3f, 1485}, {1.7f, 1485}, {3.2f, 622}}, 0.4f);
             wave.bandpass(1250, 0.9f).drive(1.5f).highpass(250);
             wave.fadeEnds(0.002f, 0.002f);
             Wave twice(2 * s);
             return twice.add(wave).add(wave, s).room(0.5f, 0.08f).secondTurn();
         },
         -19, true},
        {"sireneYelp", 1.28f,
         [](float s) {  // four quick cries: the car beside you
             Wave wave(s);
             wave.tone(Shape::square, {{0, 680},
                                       {0.16f, 1600},
                                       {0.32f, 680},
                                       {0.48f, 1600},
                                       {0.64f, 680},
                                       {0.8f, 1600},
                                       {0.96f, 680},
                                       {1.12f, 1600},
                                       {1.28f, 680}});
             return wave.bandpass(1400, 1.0f).drive(1.4f).fadeEnds(0.002f, 0.002f);
         },
         -19, true},
        {"sireneHiLo", 1.6f,
         [](float s) {  // fire engines keep to two horns
             Wave wave(s);
             wave.tone(Shape::saw, {{0, 435}, {0.78f, 435}, {0.8f, 580}, {1.58f, 580}, {1.6f, 435}})
                 .tone(Shape::pulse, {{0, 437}, {0.78f, 437}, {0.8f, 583}, {1.58f, 583}, {1.6f, 437}}, 0.6f);
             return wave.bandpass(900, 0.7f).drive(1.6f).highpass(250).fadeEnds(0.003f, 0.003f);
         },
         -19, true},
        {"sireneArmy", 4.0f,
         [](float s) {  // turned by hand: two rotors that wind up and run down
             Wave wave(s);
             const std::vector<Curve::Point> turns = {{0, 290}, {1.4f, 610}, {2.4f, 640}, {s, 290}};
             std::vector<Curve::Point> fifth = turns;
             for (auto& point : fifth) point.value *= 1.2f;
             wave.tone(Shape::saw, Curve(turns)).tone(Shape::saw, Curve(fifth), 0.7f);
             return wave.bandpass(1000, 0.6f).drive(1.5f).highpass(250).fadeEnds(0.003f, 0.003f);
         },
         -19, true},
        {"policeSirenSound", 1.5f,
         [](float s) {  // one car answers another: a whoop that dies away
             Wave wave(s);
             wave.tone(Shape::square, {{0, 480}, {0.45f, 1750}, {0.55f, 1700}, {1.2f, 560}},
                       {{0, 0}, {0.02f, 1}, {0.8f, 0.7f}, {1.3f, 0}});
             return wave.bandpass(1300, 0.9f)
                 .drive(1.4f)
                 .echo(0.19f, 0.3f, 0.25f)
                 .room(0.9f, 0.1f)
                 .fadeEnds(0.002f, 0.2f);
         }},
        {"bankSirene", 1.0f,
         [](float s) {  // an alarm bell on the wall, sixteen strokes a second
             Wave wave(2 * s);
             for (int i = 0; i < 32; ++i)
                 wave.struck({{1870, 0.35f, 1}, {2930, 0.3f, 0.8f}, {4410, 0.2f, 0.6f}, {6150, 0.1f, 0.5f}},
                             static_cast<float>(i) / 16.0f, i % 2 ? 0.8f : 1.0f);
             return wave.secondTurn();
         },
         -20, true},

        {"carHorn", 0.5f,
         [](float s) {
             return horn(s, 415, 523, Shape::saw, 1600, {{0, 0}, {0.015f, 1}, {0.42f, 1}, {0.47f, 0}});
         },
         -18},
        {"carHorn", 0.55f,
         [](float s) {
             return horn(s, 370, 466, Shape::pulse, 1200,
                         {{0, 0}, {0.01f, 1}, {0.12f, 1}, {0.15f, 0}, {0.21f, 0}, {0.22f, 1}, {0.46f, 1}, {0.5f, 0}});
         },
         -18},
        {"carHorn", 0.9f,
         [](float s) {  // a lorry: two trumpets of compressed air, the second comes late
             Wave wave(s);
             wave.tone(Shape::saw, {{0, 150}, {0.07f, 185}, {0.75f, 185}, {0.85f, 160}})
                 .noise(0.3f, 5)
                 .lowpass({{0, 400}, {0.1f, 2600}}, 1.3f);
             Wave second(s);
             wave.add(second.tone(Shape::saw, {{0, 200}, {0.14f, 233}, {0.85f, 228}}, {{0, 0}, {0.06f, 0}, {0.16f, 1}})
                          .bandpass(1100, 1.2f),
                      0, 1.3f);
             return wave.shape({{0, 0}, {0.04f, 1}, {0.74f, 1}, {0.86f, 0}}).room(0.5f, 0.1f);
         },
         -18},
        {"carHorn", 0.5f,
         [](float s) {  // an old bulb horn
             Wave wave(s);
             wave.tone(Shape::saw, {{0, 210}, {0.05f, 290}, {0.2f, 275}, {0.26f, 190}},
                       {{0, 0}, {0.02f, 1}, {0.2f, 0.9f}, {0.28f, 0}});
             return wave.bandpass({{0, 700}, {0.1f, 1250}, {0.28f, 600}}, 2.2f).drive(1.8f);
         },
         -18},
        {"treinHorn", 1.9f,
         [](float s) {  // five notes of compressed air
             Wave wave(s);
             for (float note : {51.0f, 54.0f, 58.0f, 60.0f, 63.0f})
                 wave.tone(Shape::saw,
                           {{0, noteHz(note) * 0.96f},
                            {0.12f, noteHz(note)},
                            {1.4f, noteHz(note)},
                            {1.6f, noteHz(note) * 0.95f}},
                           0.5f);
             wave.noise(0.1f, 4).lowpass(2300, 0.9f).shape({{0, 0}, {0.09f, 1}, {1.35f, 1}, {1.6f, 0}});
             return wave.room(1.3f, 0.15f).fadeEnds(0.002f, 0.2f);
         },
         -17},
        {"trainSound", 2.0f,
         [](float s) {  // two bogies over a rail joint, and the wheels on steel between
             Wave wave(s + 0.3f);
             wave.noise(0.9f, 3).lowpass(300, 0.9f);
             Wave steel(s + 0.3f);
             wave.add(steel.noise(0.12f, 4).bandpass(2700, 3.0f)).loop(0.3f);
             for (float at : {0.1f, 0.27f, 1.1f, 1.27f})
                 wave.struck({{105, 0.12f, 1.4f}, {240, 0.09f, 1}, {830, 0.08f, 0.7f}, {2350, 0.06f, 0.4f}}, at, 1.3f);
             return wave;
         },
         -19, true},

        {"heliSound", 1.0f, [](float s) { return rotor(s, 11, 62, 900, 220); }, -18, true},
        {"apacheSound", 1.0f,
         [](float s) { return rotor(s, 19, 48, 620, 410).tone(Shape::saw, 2410, 0.2f).tone(Shape::sine, 2890, 0.25f); },
         -18, true},
        {"planeSound", 1.0f,
         [](float s) {
             Wave wave = motor(s, {92, 4, 0.25f, 120, 0.01f, 0.3f, {{310, 1.4f, 3}, {850, 0.7f, 3}}, 2, 3000, 0.1f});
             wave.shape(Curve(0.8f).wobble(46, 0.6f));  // the propeller chops it
             Wave air(s + 0.2f);
             return wave.add(air.noise(0.7f, 5).bandpass(1500, 0.5f).loop(0.2f).shape(Curve(0.6f).wobble(46, 0.9f)));
         },
         -19, true},
        {"bomberSound", 1.6f,
         [](float s) {  // jets high above
             Wave wave(s + 0.4f);
             wave.noise(1.0f, 8).lowpass(950, 0.8f);
             Wave fans(s + 0.4f);
             fans.noise(0.5f, 9).bandpass(2850, 9);
             return wave.add(fans).loop(0.4f);
         },
         -20, true},
        {"ufoSound", 2.0f,
         [](float s) {
             Wave wave(s);
             wave.tone(Shape::sine, Curve(410).wobble(5, 0.16f), 0.7f)
                 .tone(Shape::sine, Curve(617).wobble(5, 0.16f), 0.4f);
             return wave.tone(Shape::triangle, 82, Curve(0.8f).wobble(2.5f, 0.4f));
         },
         -21, true},
        {"boatSound", 1.2f,
         [](float s) {  // an outboard that mumbles under water
             Wave wave = motor(s, {85, 3, 0.5f, 170, 0.009f, 0.3f, {{900, 3, 5}}, 2.2f, 2600, 0});
             for (int i = 0; i < 18; ++i) {  // exhaust that bubbles up
                 Wave bubble(0.06f);
                 const float hz = 260.0f + 61.0f * static_cast<float>(i * 7 % 11);
                 wave.addAround(bubble.tone(Shape::sine, {{0, hz}, {0.06f, hz * 1.7f}}).fadeEnds(0.006f, 0.04f),
                                s * static_cast<float>(i) / 18.0f, 0.35f);
             }
             Wave wash(s + 0.3f);
             wash.noise(Curve(0.8f).stray(9, 0.6f), 5).bandpass(750, 0.7f);
             return wave.add(wash.loop(0.3f), 0, 0.7f).fadeEnds(0.002f, 0.002f);
         },
         -20, true},

        {"openDoor", 0.6f,
         [](float s) {  // handle, latch, hinge
             Wave wave(s);
             wave.struck({{540, 0.05f, 1}, {1650, 0.03f, 0.8f}, {3100, 0.015f, 0.5f}})
                 .struck({{270, 0.08f, 1.1f}, {980, 0.05f, 0.8f}}, 0.075f);
             Wave hinge(0.4f);
             hinge
                 .tone(Shape::saw, Curve{{0, 230}, {0.35f, 330}}.stray(28, 0.2f, 7),
                       Curve{{0, 0}, {0.05f, 0.3f}, {0.36f, 0}}.stray(35, 0.8f))
                 .bandpass(1500, 3);
             return wave.add(hinge, 0.13f, 0.8f).fadeEnds();
         },
         -20},
        {"closeDoor", 0.5f,
         [](float s) {
             Wave wave(s);
             wave.noise(1.0f, 3).lowpass({{0, 1900}, {0.1f, 220}}).decay(0.001f, 0.16f);
             wave.struck({{82, 0.2f, 2.2f}, {163, 0.12f, 1.2f}, {395, 0.07f, 0.6f}})
                 .struck({{1270, 0.03f, 0.5f}, {2900, 0.02f, 0.4f}}, 0.03f);
             return wave.room(0.25f, 0.08f).fadeEnds(0.0005f, 0.03f);
         }},
        {"sprayVeh", 1.15f,
         [](float s) {  // shake the can, then paint
             Wave wave(s);
             for (int i = 0; i < 5; ++i)
                 wave.struck({{2750, 0.04f, 1}, {4300, 0.03f, 0.7f}, {1150, 0.03f, 0.6f}},
                             0.07f * static_cast<float>(i), i % 2 ? 0.6f : 1.0f);
             Wave spray(0.72f);
             spray.noise({{0, 0}, {0.03f, 1}, {0.6f, 0.85f}, {0.7f, 0}}, 2)
                 .highpass(2600)
                 .bandpass({{0, 7200}, {0.4f, 5200}, {0.7f, 6500}}, 0.5f);
             return wave.add(spray, 0.4f, 1.5f);
         },
         -21},
        {"copBoostSound", 1.5f,
         [](float s) {  // a turbo spools up and the exhaust takes over
             Wave wave(s);
             wave.tone(Shape::sine, {{0, 700}, {0.5f, 3900}, {1.3f, 4300}},
                       {{0, 0}, {0.35f, 0.3f}, {0.9f, 0.15f}, {1.3f, 0}});
             Wave blast(1.3f);
             blast.noise({{0, 0}, {0.06f, 1}, {0.7f, 0.6f}, {1.25f, 0}}, 6)
                 .lowpass({{0, 500}, {0.25f, 3200}, {1.2f, 400}}, 1.1f);
             blast.tone(Shape::saw, Curve{{0, 60}, {0.6f, 130}, {1.2f, 80}}, {{0, 0}, {0.05f, 0.5f}, {1.2f, 0}});
             return wave.add(blast, 0.12f).drive(1.3f).fadeEnds(0.002f, 0.05f);
         }},
        {"boosterSound", 1.0f,
         [](float s) {  // a jump pad throws the car up: spring and air
             Wave wave(s);
             wave.tone(Shape::saw, Curve{{0, 90}, {0.25f, 520}, {0.7f, 760}}.wobble(19, 0.05f),
                       {{0, 0.8f}, {0.3f, 0.5f}, {0.75f, 0}});
             wave.lowpass({{0, 600}, {0.3f, 3600}}, 2);
             Wave air(0.9f);
             air.noise({{0, 0}, {0.12f, 0.9f}, {0.8f, 0}}, 4).bandpass({{0, 500}, {0.7f, 3000}});
             return wave.add(air).struck({{72, 0.25f, 1.4f}}).fadeEnds(0.001f, 0.1f);
         }},
        {"bullBarSound", 0.7f,
         [](float s) {  // a ring of force leaves the car
             Wave wave(s);
             wave.tone(Shape::sine, {{0, 260}, {0.12f, 75}, {0.5f, 38}}, {{0, 1}, {0.15f, 0.9f}, {0.6f, 0}});
             wave.bell({{0, 900}, {0.4f, 240}}, 1.41f, {{0, 0.6f}, {0.4f, 0.1f}}, {{0, 0.4f}, {0.45f, 0}});
             Wave air(0.5f);
             return wave.add(air.noise({{0, 1}, {0.4f, 0}}, 2).bandpass({{0, 3500}, {0.4f, 300}}))
                 .fadeEnds(0.001f, 0.08f);
         }},
        {"oilDrip", 0.3f,
         [](float s) {  // thick and low
             Wave wave(s);
             wave.tone(Shape::sine, {{0, 240}, {0.05f, 210}, {0.11f, 430}},
                       {{0, 0}, {0.005f, 1}, {0.1f, 0.5f}, {0.15f, 0}});
             return wave.struck({{130, 0.1f, 0.8f}}, 0.02f);
         },
         -24},
        {"jetpackSound", 1.0f,
         [](float s) {
             Wave wave(s + 0.25f);
             wave.noise(Curve(1.0f).stray(45, 0.5f), 3).lowpass(1900, 0.9f);
             Wave hiss(s + 0.25f);
             return wave.add(hiss.noise(0.5f, 7).bandpass(5200, 1.2f)).drive(1.6f).loop(0.25f);
         },
         -19, true},
    };
}

}  // namespace content
