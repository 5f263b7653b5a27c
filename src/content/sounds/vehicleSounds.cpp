#include "content/sounds/instruments.h"
#include "content/sounds/soundTable.h"

#include <cmath>

namespace content {

namespace {

/// What tells one motor from another. Pitch carries the speed, so each loop is made at a middling number of turns.
struct Motor {
    float firings;      ///< explosions a second
    int cylinders;      ///< explosions until the pattern repeats
    float unevenness;   ///< how much they differ from each other: 0 smooth, 1 a lumpy old engine
    float pipe;         ///< Hz, where the exhaust rings
    float sharpness;    ///< 0 a dull thud, 1 a hard crack
    float drive = 1.5f; ///< overload
    float hiss = 0.1f;  ///< air and gears
    float whine = 0;    ///< turbine or supercharger
    float whineHz = 0;
};

/// Single explosions into an exhaust pipe. All parts take whole turns within the loop, so the seam can't be heard.
Wave motor(float seconds, const Motor& m) {
    const auto cycles = std::max(1.0f, std::round(seconds * m.firings / static_cast<float>(m.cylinders)));
    const auto firings = static_cast<int>(cycles) * m.cylinders;
    const float period = seconds / static_cast<float>(firings);
    Wave twice(seconds * 2);
    for (int i = 0; i < 2 * firings; ++i) {
        const auto cylinder = static_cast<float>(i % m.cylinders);
        const float character = std::sin(cylinder * 2.4f + 0.7f);
        const float strength = 1.0f + 0.5f * m.unevenness * character;
        const float late = 0.18f * m.unevenness * std::cos(cylinder * 1.9f) * period;
        const float length = std::min(period * 1.6f, 0.03f);
        Wave bang(length);
        bang.tone(Shape::sine, {{0, m.pipe * 1.6f}, {length, m.pipe * 0.7f}}, {{0, 1}, {length, 0}});
        bang.noise({{0, m.sharpness}, {length * 0.5f, 0}}, 100u + static_cast<uint32_t>(i % m.cylinders));
        twice.add(bang, std::max(0.0f, static_cast<float>(i) * period + late), strength);
    }
    twice.lowpass(500 + 5000 * m.sharpness);
    Wave body = twice;
    body.bandpass(m.pipe, 2.5f);
    twice.add(body, 0, 1.2f).drive(m.drive).highpass(35);
    Wave& wave = twice.secondTurn();
    if (m.whine > 0) {
        const float turns = std::round(m.whineHz * seconds) / seconds;
        wave.tone(Shape::sine, turns, m.whine).tone(Shape::triangle, std::round(turns * 1.5f * seconds) / seconds, m.whine * 0.4f);
    }
    Wave air(seconds + 0.2f);
    air.noise(m.hiss, 77).bandpass(m.pipe * 9, 0.6f);
    return wave.add(air.loop(0.2f));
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
        slap.tone(Shape::sine, {{0, thump * 1.8f}, {0.08f, thump}}).noise({{0, 0.5f}, {0.02f, 0}}, 5).decay(0.004f, 0.11f).fadeEnds();
        wave.addAround(slap, static_cast<float>(i) / turns, 1.3f);
    }
    if (engine > 0) wave.tone(Shape::saw, std::round(engine * seconds) / seconds, 0.12f).tone(Shape::sine, std::round(engine * 3.02f * seconds) / seconds, 0.08f);
    return wave;
}

/// A horn of two reeds behind one grille.
Wave horn(float seconds, float low, float high, Shape shape, float tone, const Curve& presses) {
    Wave wave(seconds);
    return wave.tone(shape, low).tone(shape, high, 0.9f).bandpass(tone, 0.7f).drive(1.4f).lowpass(tone * 3).shape(presses);
}

}  // namespace

std::vector<Sound> vehicleSounds() {
    return {
        // One list: a vehicle's stats name its engine by the place here.
        {"engineSound", 1.0f, [](float s) { return motor(s, {60, 4, 0.25f, 150, 0.25f}); }, -20, true},             // 0 small family car
        {"engineSound", 1.0f, [](float s) { return motor(s, {48, 8, 0.8f, 95, 0.35f, 2.6f, 0.08f}); }, -19, true},  // 1 muscle car
        {"engineSound", 1.0f, [](float s) { return motor(s, {150, 6, 0.12f, 310, 0.4f, 2.0f, 0.12f, 0.05f, 1450}); }, -19, true},  // 2 sports car
        {"engineSound", 1.0f, [](float s) { return motor(s, {36, 6, 0.35f, 110, 0.75f, 1.8f, 0.3f, 0.04f, 900}); }, -19, true},  // 3 lorry, diesel
        {"engineSound", 1.0f, [](float s) { return motor(s, {42, 6, 0.15f, 70, 0.2f, 1.3f, 0.35f}); }, -20, true},   // 4 bus
        {"engineSound", 1.2f, [](float s) { return motor(s, {18, 2, 0.9f, 190, 0.5f, 1.6f, 0.15f}); }, -20, true},   // 5 old-timer
        {"engineSound", 1.0f, [](float s) { return motor(s, {85, 1, 0, 420, 0.6f, 1.7f, 0.1f}); }, -21, true},       // 6 go-kart, two-stroke
        {"engineSound", 1.0f, [](float s) { return motor(s, {40, 2, 0.7f, 130, 0.55f, 2.4f, 0.05f}); }, -19, true},  // 7 heavy motorbike
        {"engineSound", 1.0f,
         [](float s) {  // 8 electric: poles and gears, no fire
             Wave wave(s);
             wave.tone(Shape::triangle, 120, 0.5f).tone(Shape::sine, 480, Curve(0.5f).wobble(12, 0.2f)).tone(Shape::sine, 1321, 0.14f).tone(Shape::sine, 2640, 0.06f);
             Wave air(s + 0.2f);
             return wave.add(air.noise(0.2f, 3).bandpass(1900, 0.8f).loop(0.2f));
         },
         -22, true},
        {"engineSound", 1.0f, [](float s) { return motor(s, {240, 10, 0.08f, 620, 0.55f, 2.8f, 0.1f, 0.03f, 2900}); }, -19, true},  // 9 race car
        {"engineSound", 1.5f,
         [](float s) {  // 10 tank: a huge diesel and its tracks
             Wave wave = motor(s, {26, 12, 0.5f, 60, 0.8f, 2.2f, 0.3f});
             for (int i = 0; i < 15; ++i)
                 wave.struck({{370, 0.05f, 1}, {910, 0.04f, 0.7f}, {2140, 0.02f, 0.5f}}, static_cast<float>(i) * s / 15.0f, 0.25f);
             return wave;
         },
         -18, true},
        {"engineSound", 1.0f,
         [](float s) {  // 11 hovering things from elsewhere
             Wave wave(s);
             wave.bell(90, 1.5f, Curve(0.35f).wobble(6, 0.6f)).bell(181, 2.0f, Curve(0.2f).wobble(9, 0.8f), 0.5f);
             return wave.tone(Shape::sine, 725, Curve(0.12f).wobble(14, 0.9f));
         },
         -21, true},

        {"skid", 1.3f,
         [](float s) {  // rubber sings at a few pitches that never quite hold
             Wave wave(s + 0.3f);
             for (int i = 0; i < 3; ++i) {
                 constexpr float hz[] = {760, 1010, 1330};
                 wave.tone(Shape::saw, Curve(hz[i]).stray(22.0f + 7.0f * static_cast<float>(i), 0.035f, 3u + static_cast<uint32_t>(i)), Curve(0.5f).stray(30, 0.6f, 8u + static_cast<uint32_t>(i)));
             }
             wave.bandpass(1150, 1.1f).noise(0.16f, 9);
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

        {"sirene", 3.2f,
         [](float s) {  // the long wail; whole turns from seam to seam
             Wave wave(s);
             wave.tone(Shape::square, {{0, 620}, {1.3f, 1480}, {1.7f, 1480}, {3.2f, 620}}, 0.7f).tone(Shape::saw, {{0, 622}, {1.3f, 1485}, {1.7f, 1485}, {3.2f, 622}}, 0.4f);
             wave.bandpass(1250, 0.9f).drive(1.5f);
             wave.fadeEnds(0.002f, 0.002f);
             Wave twice(2 * s);
             return twice.add(wave).add(wave, s).room(0.5f, 0.08f).secondTurn();
         },
         -19, true},
        {"sireneYelp", 1.28f,
         [](float s) {  // four quick cries: the car beside you
             Wave wave(s);
             wave.tone(Shape::square, {{0, 680}, {0.16f, 1600}, {0.32f, 680}, {0.48f, 1600}, {0.64f, 680}, {0.8f, 1600}, {0.96f, 680}, {1.12f, 1600}, {1.28f, 680}});
             return wave.bandpass(1400, 1.0f).drive(1.4f).fadeEnds(0.002f, 0.002f);
         },
         -19, true},
        {"sireneHiLo", 1.6f,
         [](float s) {  // fire engines keep to two horns
             Wave wave(s);
             wave.tone(Shape::saw, {{0, 435}, {0.78f, 435}, {0.8f, 580}, {1.58f, 580}, {1.6f, 435}}).tone(Shape::pulse, {{0, 437}, {0.78f, 437}, {0.8f, 583}, {1.58f, 583}, {1.6f, 437}}, 0.6f);
             return wave.bandpass(900, 0.7f).drive(1.6f).fadeEnds(0.003f, 0.003f);
         },
         -19, true},
        {"policeSirenSound", 1.5f,
         [](float s) {  // one car answers another: a whoop that dies away
             Wave wave(s);
             wave.tone(Shape::square, {{0, 480}, {0.45f, 1750}, {0.55f, 1700}, {1.2f, 560}}, {{0, 0}, {0.02f, 1}, {0.8f, 0.7f}, {1.3f, 0}});
             return wave.bandpass(1300, 0.9f).drive(1.4f).echo(0.19f, 0.3f, 0.25f).room(0.9f, 0.1f).fadeEnds(0.002f, 0.2f);
         }},
        {"bankSirene", 1.0f,
         [](float s) {  // an alarm bell on the wall, sixteen strokes a second
             Wave wave(2 * s);
             for (int i = 0; i < 32; ++i)
                 wave.struck({{1870, 0.35f, 1}, {2930, 0.3f, 0.8f}, {4410, 0.2f, 0.6f}, {6150, 0.1f, 0.5f}}, static_cast<float>(i) / 16.0f, i % 2 ? 0.8f : 1.0f);
             return wave.secondTurn();
         },
         -20, true},

        {"carHorn", 0.5f, [](float s) { return horn(s, 415, 523, Shape::saw, 1600, {{0, 0}, {0.015f, 1}, {0.42f, 1}, {0.47f, 0}}); }, -18},
        {"carHorn", 0.55f,
         [](float s) { return horn(s, 370, 466, Shape::pulse, 1200, {{0, 0}, {0.01f, 1}, {0.12f, 1}, {0.15f, 0}, {0.21f, 0}, {0.22f, 1}, {0.46f, 1}, {0.5f, 0}}); },
         -18},
        {"carHorn", 0.9f,
         [](float s) { return horn(s, 208, 262, Shape::saw, 700, {{0, 0}, {0.03f, 1}, {0.78f, 1}, {0.86f, 0}}).room(0.4f, 0.08f); },
         -18},  // a lorry
        {"carHorn", 0.5f,
         [](float s) {  // an old bulb horn
             Wave wave(s);
             wave.tone(Shape::saw, {{0, 210}, {0.05f, 290}, {0.2f, 275}, {0.26f, 190}}, {{0, 0}, {0.02f, 1}, {0.2f, 0.9f}, {0.28f, 0}});
             return wave.bandpass({{0, 700}, {0.1f, 1250}, {0.28f, 600}}, 2.2f).drive(1.8f);
         },
         -18},
        {"treinHorn", 1.9f,
         [](float s) {  // five notes of compressed air
             Wave wave(s);
             for (float note : {51.0f, 54.0f, 58.0f, 60.0f, 63.0f}) wave.tone(Shape::saw, {{0, noteHz(note) * 0.96f}, {0.12f, noteHz(note)}, {1.4f, noteHz(note)}, {1.6f, noteHz(note) * 0.95f}}, 0.5f);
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
        {"apacheSound", 1.0f, [](float s) { return rotor(s, 19, 48, 620, 410); }, -18, true},
        {"planeSound", 1.0f,
         [](float s) {
             Wave wave = motor(s, {92, 4, 0.3f, 170, 0.3f, 2.2f, 0.25f});
             return wave.shape(Curve(1.0f).wobble(46, 0.35f));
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
             wave.tone(Shape::sine, Curve(410).wobble(5, 0.16f), 0.7f).tone(Shape::sine, Curve(617).wobble(5, 0.16f), 0.4f);
             return wave.tone(Shape::triangle, 82, Curve(0.8f).wobble(2.5f, 0.4f));
         },
         -21, true},
        {"boatSound", 1.2f,
         [](float s) {  // an outboard that mumbles under water
             Wave wave = motor(s, {30, 3, 0.5f, 105, 0.3f, 1.6f, 0.1f}).lowpass(900);
             Wave wash(s + 0.3f);
             wash.noise(Curve(0.8f).stray(9, 0.6f), 5).bandpass(750, 0.7f);
             return wave.add(wash.loop(0.3f), 0, 0.7f).fadeEnds(0.002f, 0.002f);
         },
         -20, true},

        {"openDoor", 0.6f,
         [](float s) {  // handle, latch, hinge
             Wave wave(s);
             wave.struck({{540, 0.05f, 1}, {1650, 0.03f, 0.8f}, {3100, 0.015f, 0.5f}}).struck({{270, 0.08f, 1.1f}, {980, 0.05f, 0.8f}}, 0.075f);
             Wave hinge(0.4f);
             hinge.tone(Shape::saw, Curve{{0, 230}, {0.35f, 330}}.stray(28, 0.2f, 7), Curve{{0, 0}, {0.05f, 0.3f}, {0.36f, 0}}.stray(35, 0.8f)).bandpass(1500, 3);
             return wave.add(hinge, 0.13f, 0.8f).fadeEnds();
         },
         -20},
        {"closeDoor", 0.5f,
         [](float s) {
             Wave wave(s);
             wave.noise(1.0f, 3).lowpass({{0, 1900}, {0.1f, 220}}).decay(0.001f, 0.16f);
             wave.struck({{82, 0.2f, 2.2f}, {163, 0.12f, 1.2f}, {395, 0.07f, 0.6f}}).struck({{1270, 0.03f, 0.5f}, {2900, 0.02f, 0.4f}}, 0.03f);
             return wave.room(0.25f, 0.08f).fadeEnds(0.0005f, 0.03f);
         }},
        {"sprayVeh", 1.15f,
         [](float s) {  // shake the can, then paint
             Wave wave(s);
             for (int i = 0; i < 5; ++i) wave.struck({{2750, 0.04f, 1}, {4300, 0.03f, 0.7f}, {1150, 0.03f, 0.6f}}, 0.07f * static_cast<float>(i), i % 2 ? 0.6f : 1.0f);
             Wave spray(0.72f);
             spray.noise({{0, 0}, {0.03f, 1}, {0.6f, 0.85f}, {0.7f, 0}}, 2).highpass(2600).bandpass({{0, 7200}, {0.4f, 5200}, {0.7f, 6500}}, 0.5f);
             return wave.add(spray, 0.4f, 1.5f);
         },
         -21},
        {"copBoostSound", 1.5f,
         [](float s) {  // a turbo spools up and the exhaust takes over
             Wave wave(s);
             wave.tone(Shape::sine, {{0, 700}, {0.5f, 3900}, {1.3f, 4300}}, {{0, 0}, {0.35f, 0.3f}, {0.9f, 0.15f}, {1.3f, 0}});
             Wave blast(1.3f);
             blast.noise({{0, 0}, {0.06f, 1}, {0.7f, 0.6f}, {1.25f, 0}}, 6).lowpass({{0, 500}, {0.25f, 3200}, {1.2f, 400}}, 1.1f);
             blast.tone(Shape::saw, Curve{{0, 60}, {0.6f, 130}, {1.2f, 80}}, {{0, 0}, {0.05f, 0.5f}, {1.2f, 0}});
             return wave.add(blast, 0.12f).drive(1.3f).fadeEnds(0.002f, 0.05f);
         }},
        {"boosterSound", 1.0f,
         [](float s) {  // a jump pad throws the car up: spring and air
             Wave wave(s);
             wave.tone(Shape::saw, Curve{{0, 90}, {0.25f, 520}, {0.7f, 760}}.wobble(19, 0.05f), {{0, 0.8f}, {0.3f, 0.5f}, {0.75f, 0}});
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
             return wave.add(air.noise({{0, 1}, {0.4f, 0}}, 2).bandpass({{0, 3500}, {0.4f, 300}})).fadeEnds(0.001f, 0.08f);
         }},
        {"oilDrip", 0.3f,
         [](float s) {  // thick and low
             Wave wave(s);
             wave.tone(Shape::sine, {{0, 240}, {0.05f, 210}, {0.11f, 430}}, {{0, 0}, {0.005f, 1}, {0.1f, 0.5f}, {0.15f, 0}});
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
