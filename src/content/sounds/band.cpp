/*
 * Synthesises the notes and drum strokes of the band. A player makes a Wave as long as the note
 * plus its dying away, lays tones, noise, strings or struck partials into it, then filters it and
 * gives it a course of volume. The order of these calls is part of the sound: what is added after
 * a filter escapes it, and distortion before the volume curve stays even through the note. The
 * helpers at the top serve families of instruments. Nothing is kept between calls.
 */
#include "content/sounds/band.h"

#include <algorithm>

namespace content::band {

namespace {

/// Swells up, holds and lets go.
Curve held(float attack, float seconds, float release, float sag = 0.8f) {
    // Raises a very short note to just past its attack, so that the points stay in order of time.
    // The volume does not stand still while held but sinks from 1 to `sag`: a trumpet note of 0.4
    // s peaks at 0.025, is at 0.8 by 0.4 and silent at 0.47. Callers make their wave slightly
    // longer than seconds + release, or the end would be cut off.
    seconds = std::max(seconds, attack + 0.01f);
    return {{0, 0}, {attack, 1}, {seconds, sag}, {seconds + release, 0}};
}

/// Vibrato that sets in once a note has stood for a moment.
Curve alive(float hz, float depth, float rate = 5.3f) {
    // The slight straying stays even with a depth of 0, which callers pass for short notes, so
    // these are not quite rigid either.
    return Curve(hz).wobble(rate, depth).stray(9, 0.0015f);
}

/// A breathing reed or lip: a rich tone through a filter that opens with the breath.
Wave blown(float hz, float seconds, Shape shape, float bright, float breath, float attack, float vibrato) {
    Wave wave(seconds + 0.09f);
    wave.tone(shape, alive(hz, seconds > 0.25f ? vibrato : 0));
    // For a trumpet at 440 Hz and 0.4 s, the filter opens from 528 Hz to 2860 at 0.05 s and closes
    // to 2002 by the end.
    wave.lowpass({{0, hz * 1.2f}, {attack * 2, hz * bright}, {seconds, hz * bright * 0.7f}}, 0.9f);
    if (breath > 0) {
        Wave air(seconds + 0.09f);
        // Breath joins after the lowpass, which would otherwise dull it, but before the volume
        // curve, so it swells and ends with the tone. The pitch is the seed: different notes get
        // different noise, and a repeated note the same.
        wave.add(air.noise(breath, static_cast<uint32_t>(hz)).bandpass(hz * 2, 1.5f));
    }
    return wave.shape(held(attack, seconds, 0.07f));
}

// The string dies away by itself, so the curve stays at 1 for the whole note and only damps what
// still rings in the release.
Wave plucked(float hz, float seconds, float bright, float ring, float release = 0.08f) {
    Wave wave(seconds + release);
    return wave.string(hz, bright, ring).shape({{0, 1}, {seconds, 1}, {seconds + release, 0}});
}

// A drum: a sine that drops quickly, then settles, with a short slap of noise on top. The kick
// goes from 150 Hz to 59.8 at 0.03 s and to 52 at its end. `fall` is also the length of the wave
// and must be more than 0.03. The slap is added after the decay, since it has its own.
Wave skin(float from, float to, float fall, float slap, float slapHz) {
    Wave wave(fall);
    wave.tone(Shape::sine, {{0, from}, {0.03f, to * 1.15f}, {fall, to}}).decay(0.001f, fall);
    Wave hand(0.04f);
    return wave.add(hand.noise({{0, slap}, {0.035f, 0}}, 7).bandpass(slapHz, 0.8f)).fadeEnds(0.0003f, 0.01f);
}

// Cymbals and the like: noise with five square tones that share no common pitch, cut to the band
// between `from` and `to`. For the hat, which starts at 6500 Hz, the three lower tones are heard
// mainly through their overtones.
Wave metal(float seconds, float from, float to, uint32_t seed) {
    Wave wave(seconds);
    wave.noise(0.7f, seed);
    for (float hz : {3170.0f, 4230.0f, 5410.0f, 6870.0f, 8120.0f}) wave.tone(Shape::square, hz, 0.18f);
    return wave.highpass(from).lowpass(to).decay(0.0008f, seconds).fadeEnds(0.0003f, 0.01f);
}

}  // namespace

Wave fingerBass(float hz, float seconds) {
    Wave wave(seconds + 0.05f);
    // The saw gives the pluck its edge and falls back within 0.15 s, which leaves mostly the
    // triangle.
    wave.tone(Shape::triangle, hz).tone(Shape::saw, hz, {{0, 0.5f}, {0.15f, 0.15f}});
    return wave.lowpass({{0, hz * 12}, {0.12f, hz * 5}, {1, hz * 3}}).shape(held(0.004f, seconds, 0.045f, 0.55f));
}
Wave uprightBass(float hz, float seconds) {
    // Long notes stop at 0.7 s. The sine below takes the same limit, so string and body end
    // together; it starts 2 % sharp and settles within 0.04 s.
    Wave wave = plucked(hz, std::min(seconds, 0.7f), 0.3f, 0.35f, 0.1f);
    return wave.tone(Shape::sine, {{0, hz * 1.02f}, {0.04f, hz}}, held(0.006f, std::min(seconds, 0.7f), 0.09f, 0.25f))
        .lowpass(900);
}
Wave synthBass(float hz, float seconds) {
    Wave wave(seconds + 0.04f);
    // The square lies an octave below the written note.
    wave.tone(Shape::saw, hz, 0.7f).tone(Shape::square, hz * 0.5f, 0.5f);
    return wave.lowpass({{0, hz * 14}, {0.16f, hz * 4}, {1, hz * 3}}, 1.4f).shape(held(0.003f, seconds, 0.035f, 0.7f));
}
Wave tuba(float hz, float seconds) {
    return blown(hz, seconds, Shape::saw, 4, 0.05f, 0.03f, 0);
}

Wave organ(float hz, float seconds) {
    Wave wave(seconds + 0.03f);
    // Partials 1, 2, 3, 4 and 6, as drawbars would mix them. A sag of 1 keeps the note level, and
    // the wobble of the volume is the tremolo.
    wave.tone(Shape::sine, hz, 0.8f)
        .tone(Shape::sine, hz * 2, 0.6f)
        .tone(Shape::sine, hz * 3, 0.4f)
        .tone(Shape::sine, hz * 4, 0.2f)
        .tone(Shape::sine, hz * 6, 0.15f);
    return wave.drive(0.9f).shape(held(0.005f, seconds, 0.025f, 1).wobble(6.6f, 0.12f));
}
Wave electricPiano(float hz, float seconds) {
    Wave wave(seconds + 0.15f);
    // The curves of the second bell run out after 0.12 and 0.2 s, so it colours nothing but the
    // attack.
    wave.bell(hz, 1, {{0, 0.22f}, {0.5f, 0.06f}}).bell(hz, 14, {{0, 0.05f}, {0.12f, 0}}, {{0, 0.35f}, {0.2f, 0}});
    return wave.decay(0.002f, 2.6f).shape(held(0.002f, seconds, 0.14f, 1).wobble(4.6f, 0.12f));
}
Wave piano(float hz, float seconds) {
    Wave wave(seconds + 0.12f);
    // Two strings slightly apart beat against each other: at 440 Hz they differ by 0.66 Hz, a slow
    // swell of about 1.5 s.
    wave.string(hz, 0.55f, 0.8f).string(hz * 1.0015f, 0.45f, 0.8f, 0.8f);
    wave.struck({{hz, 1.6f, 0.25f}, {hz * 2.003f, 1.0f, 0.1f}});
    // The fixed 900 Hz keep low notes from turning dull: 55 Hz still gets 1395 Hz, where nine
    // times the pitch would be 495.
    return wave.lowpass(hz * 9 + 900).shape(held(0.002f, seconds, 0.11f, 0.9f));
}
Wave guitar(float hz, float seconds) {
    return plucked(hz, seconds, 0.6f, 0.7f);
}
Wave mutedGuitar(float hz, float seconds) {
    return plucked(hz, std::min(seconds, 0.11f), 0.5f, 0.12f, 0.05f);
}
Wave crunchGuitar(float hz, float seconds) {
    Wave wave(seconds + 0.06f);
    wave.string(hz, 0.7f, 1).string(hz * 0.5f, 0.6f, 1, 0.6f);
    // The lowpass follows the distortion to tame the overtones that it makes. The second string
    // above sounds an octave lower.
    return wave.drive(7).lowpass(3400, 0.8f).highpass(90).shape(held(0.002f, seconds, 0.05f, 0.8f));
}
Wave ukulele(float hz, float seconds) {
    return plucked(hz, std::min(seconds, 0.5f), 0.75f, 0.22f, 0.1f).highpass(200);
}
Wave pad(float hz, float seconds) {
    Wave wave(seconds + 0.5f);
    wave.tone(Shape::saw, hz * 0.996f).tone(Shape::saw, hz * 1.004f).tone(Shape::triangle, hz * 0.5f, 0.6f);
    // The attack takes at most 40 % of the note, so a short one still reaches its full volume: 0.5
    // s gives 0.2 instead of 0.3. The long release lets one chord run into the next.
    return wave.lowpass(Curve(900 + hz).wobble(0.3f, 0.25f), 0.8f)
        .shape(held(std::min(0.3f, seconds * 0.4f), seconds, 0.45f, 0.9f));
}
Wave strings(float hz, float seconds) {
    Wave wave(seconds + 0.25f);
    // Three players, a little apart in pitch and also in vibrato: their rates are 4.46, 4.7 and
    // 4.94, so they drift against each other instead of swaying as one.
    for (float detune : {0.994f, 1.0f, 1.006f})
        wave.tone(Shape::saw, alive(hz * detune, 0.004f, 4.7f + 40 * (detune - 1)));
    return wave.lowpass(2600 + hz, 0.6f)
        .highpass(150)
        .shape(held(std::min(0.12f, seconds * 0.4f), seconds, 0.22f, 0.9f));
}
Wave stab(float hz, float seconds) {
    Wave wave(seconds + 0.1f);
    wave.tone(Shape::saw, hz * 0.995f).tone(Shape::saw, hz * 1.005f).tone(Shape::square, hz, 0.4f);
    // The filter closes to a fixed 1200 Hz within 0.2 s whatever the pitch, which makes the stroke
    // bright and the rest dark.
    return wave.lowpass({{0, 7000}, {0.2f, 1200}}, 1.1f).shape(held(0.003f, seconds, 0.09f, 0.5f));
}

Wave trumpet(float hz, float seconds) {
    return blown(hz, seconds, Shape::saw, 6.5f, 0.03f, 0.025f, 0.006f);
}
Wave saxophone(float hz, float seconds) {
    Wave wave = blown(hz, seconds, Shape::pulse, 5.5f, 0.25f, 0.03f, 0.008f);
    // The distortion comes after the volume curve here, so the loud part of the note is rougher
    // than its end.
    return wave.drive(1.3f);
}
Wave clarinet(float hz, float seconds) {
    return blown(hz, seconds, Shape::square, 4, 0.04f, 0.035f, 0.003f);
}
Wave flute(float hz, float seconds) {
    Wave wave(seconds + 0.1f);
    wave.tone(Shape::sine, alive(hz, 0.006f)).tone(Shape::sine, hz * 2, 0.2f).tone(Shape::sine, hz * 3, 0.06f);
    Wave air(seconds + 0.1f);
    // A puff of air at the start, falling to a faint hiss after 0.06 s.
    wave.add(air.noise({{0, 0.5f}, {0.06f, 0.12f}}, 5).bandpass(hz * 2.1f, 2));
    return wave.shape(held(0.05f, seconds, 0.08f, 0.85f));
}
Wave whistler(float hz, float seconds) {
    Wave wave(seconds + 0.06f);
    wave.tone(Shape::sine, Curve{{0, hz * 0.95f}, {0.04f, hz}}.wobble(5.6f, 0.007f));
    Wave air(seconds + 0.06f);
    return wave.add(air.noise(0.15f, 5).bandpass(hz, 6)).shape(held(0.03f, seconds, 0.05f, 0.9f));
}
Wave accordion(float hz, float seconds) {
    Wave wave(seconds + 0.06f);
    // Two reeds out of tune on purpose: at 440 Hz they beat about three times a second.
    wave.tone(Shape::pulse, hz * 0.997f, 0.6f).tone(Shape::pulse, hz * 1.004f, 0.6f).tone(Shape::saw, hz * 2, 0.2f);
    return wave.lowpass(3200).highpass(180).shape(held(0.03f, seconds, 0.05f, 0.95f));
}
Wave harmonica(float hz, float seconds) {
    Wave wave(seconds + 0.06f);
    // The square slides up from 4 % flat while the saw stands still, so the two rub at the start.
    // Volume and pitch then waver at the same rate.
    wave.tone(Shape::square, Curve{{0, hz * 0.96f}, {0.07f, hz}}.wobble(5.8f, 0.006f), 0.6f)
        .tone(Shape::saw, hz * 1.003f, 0.5f);
    return wave.bandpass(1700, 0.6f).shape(held(0.035f, seconds, 0.05f, 0.85f).wobble(5.8f, 0.2f));
}
Wave twangGuitar(float hz, float seconds) {
    Wave wave = plucked(hz, seconds, 0.9f, 0.9f);
    return wave.shape(Curve(1).wobble(6.2f, 0.3f)).room(1.2f, 0.12f);
}
Wave leadGuitar(float hz, float seconds) {
    Wave wave(seconds + 0.09f);
    // Bends up from a semitone below (a factor of 0.944) within 0.05 s. Vibrato is kept for notes
    // longer than 0.3 s; the string adds the pick.
    wave.tone(Shape::saw, Curve{{0, hz * 0.944f}, {0.05f, hz}}.wobble(5.5f, seconds > 0.3f ? 0.008f : 0))
        .string(hz, 0.8f, 1, 0.8f);
    return wave.drive(3).lowpass(2700, 0.9f).shape(held(0.006f, seconds, 0.08f, 0.8f));
}
Wave vibraphone(float hz, float seconds) {
    // At least 0.3 s, since the bars need time to ring. The volume curve below must use the same
    // limit to fit the wave.
    Wave wave(std::max(seconds, 0.3f) + 0.5f);
    wave.struck({{hz, 2.4f, 1}, {hz * 4, 0.7f, 0.2f}, {hz * 9.9f, 0.08f, 0.15f}});
    return wave.shape(held(0.002f, std::max(seconds, 0.3f), 0.48f, 1).wobble(5, 0.3f));
}
// The written length is ignored, as for the steel drum, kalimba and tower bell: what is struck
// rings for its own time. The parameter stays because Instrument asks for it.
Wave marimbaNote(float hz, float) {
    Wave wave(0.6f);
    return wave.struck({{hz, 0.7f, 1}, {hz * 3.93f, 0.18f, 0.3f}, {hz * 9.5f, 0.05f, 0.2f}}).fadeEnds(0.0005f, 0.1f);
}
Wave steelDrum(float hz, float) {
    Wave wave(0.9f);
    wave.struck({{hz, 1.0f, 1}, {hz * 2.005f, 0.8f, 0.7f}, {hz * 3.01f, 0.5f, 0.25f}, {hz * 4.1f, 0.3f, 0.2f}});
    return wave.shape(Curve(1).wobble(7, 0.12f)).fadeEnds(0.002f, 0.15f);
}
Wave kalimba(float hz, float) {
    Wave wave(0.9f);
    return wave.struck({{hz, 1.1f, 1}, {hz * 2.02f, 0.3f, 0.12f}, {hz * 5.8f, 0.1f, 0.25f}, {hz * 0.5f, 0.06f, 0.5f}})
        .fadeEnds(0.0005f, 0.15f);
}
Wave koto(float hz, float seconds) {
    Wave wave = plucked(hz, std::max(seconds, 0.3f), 0.95f, 0.6f, 0.2f);
    return wave.struck({{hz * 2, 0.4f, 0.15f}}).highpass(150);
}
Wave squareLead(float hz, float seconds) {
    Wave wave(seconds + 0.04f);
    return wave.tone(Shape::square, alive(hz, seconds > 0.2f ? 0.006f : 0))
        .lowpass(hz * 6, 0.8f)
        .shape(held(0.004f, seconds, 0.035f, 0.75f));
}
Wave sawLead(float hz, float seconds) {
    Wave wave(seconds + 0.12f);
    wave.tone(Shape::saw, alive(hz * 0.997f, 0.005f)).tone(Shape::saw, hz * 1.004f, 0.8f);
    return wave.lowpass({{0, hz * 9}, {0.3f, hz * 5}}, 1.1f).shape(held(0.008f, seconds, 0.11f, 0.8f));
}
Wave glassLead(float hz, float seconds) {
    Wave wave(seconds + 0.3f);
    wave.bell(hz, 2, {{0, 0.3f}, {0.4f, 0.08f}}).tone(Shape::sine, hz * 1.004f, 0.5f);
    return wave.shape(held(0.004f, seconds, 0.28f, 0.6f));
}
Wave theremin(float hz, float seconds) {
    Wave wave(seconds + 0.15f);
    // Both tones take the same slide and wobble, so they move as one voice.
    wave.tone(Shape::sine, Curve{{0, hz * 0.86f}, {0.12f, hz}}.wobble(6.3f, 0.022f))
        .tone(Shape::triangle, Curve{{0, hz * 0.86f}, {0.12f, hz}}.wobble(6.3f, 0.022f), 0.3f);
    return wave.shape(held(0.07f, seconds, 0.14f, 0.9f));
}
Wave calliope(float hz, float seconds) {
    Wave wave(seconds + 0.05f);
    wave.tone(Shape::triangle, alive(hz, 0.004f, 7))
        .tone(Shape::sine, hz * 2.005f, 0.5f)
        .tone(Shape::sine, hz * 4, 0.15f);
    Wave air(seconds + 0.05f);
    return wave.add(air.noise({{0, 0.8f}, {0.04f, 0.1f}}, 4).bandpass(hz * 3, 1.5f))
        .shape(held(0.02f, seconds, 0.04f, 1));
}
Wave bellTower(float hz, float) {
    Wave wave(3.2f);
    // The partial at 1.19 is close to a minor third, which gives a bell its dark colour. The
    // lowest one outlasts the wave of 3.2 s, so the long fade has to end it.
    return wave
        .struck({{hz * 0.5f, 3.5f, 0.6f},
                 {hz, 2.8f, 1},
                 {hz * 1.19f, 2.0f, 0.6f},
                 {hz * 1.5f, 1.6f, 0.4f},
                 {hz * 2, 1.4f, 0.6f},
                 {hz * 2.66f, 0.8f, 0.3f}})
        .fadeEnds(0.0005f, 0.6f);
}

Wave kick(float, float) {
    return skin(150, 52, 0.32f, 0.5f, 2600);
}
Wave softKick(float, float) {
    return skin(105, 58, 0.28f, 0.12f, 900);
}
Wave clubKick(float, float) {
    return skin(230, 47, 0.4f, 0.7f, 3600).drive(1.6f);
}
Wave snare(float, float) {
    Wave wave(0.24f);
    wave.noise(1, 3).bandpass(3100, 0.45f).decay(0.001f, 0.24f);
    // The two tones of the drum's body come after the bandpass around 3100 Hz, which would take
    // most of them away.
    return wave.struck({{186, 0.12f, 0.8f}, {331, 0.09f, 0.5f}}).fadeEnds(0.0003f, 0.02f);
}
Wave brush(float, float) {
    Wave wave(0.2f);
    return wave.noise({{0, 0}, {0.02f, 1}, {0.06f, 0.4f}, {0.18f, 0}}, 8).bandpass(4200, 0.5f);
}
Wave clap(float, float) {
    Wave wave(0.28f);
    // Three bursts, at 0, 0.011 and 0.022 s, are the hands that do not quite meet; the last one
    // runs out into the tail.
    wave.noise(Curve{{0, 1}, {0.008f, 0.1f}, {0.011f, 1}, {0.019f, 0.1f}, {0.022f, 1}, {0.05f, 0.35f}, {0.26f, 0}}, 6);
    return wave.bandpass(1500, 0.9f);
}
Wave rim(float, float) {
    Wave wave(0.07f);
    return wave.struck({{1720, 0.04f, 1}, {2630, 0.03f, 0.7f}, {480, 0.05f, 0.7f}}).fadeEnds(0.0003f, 0.01f);
}
Wave hat(float, float) {
    return metal(0.07f, 6500, 15000, 5);
}
Wave openHat(float, float) {
    return metal(0.32f, 5800, 14000, 6);
}
Wave ride(float, float) {
    // Halved, so that the two clear tones of the stick stand out from the wash.
    Wave wave = metal(0.6f, 4200, 11000, 7).gain(0.5f);
    return wave.struck({{3360, 0.3f, 0.5f}, {5230, 0.2f, 0.4f}});
}
Wave crash(float, float) {
    return metal(1.6f, 2600, 13000, 8);
}
Wave shaker(float, float) {
    Wave wave(0.09f);
    // Swells for 0.025 s instead of starting with a blow, as grains take a moment to reach the
    // wall.
    return wave.noise({{0, 0}, {0.025f, 1}, {0.085f, 0}}, 9).bandpass(7200, 0.7f);
}
Wave tambourine(float, float) {
    Wave wave = metal(0.16f, 7500, 16000, 10);
    return wave.struck({{8900, 0.1f, 0.4f}, {10700, 0.08f, 0.3f}});
}
Wave congaHigh(float, float) {
    // The pitch falls by little, 370 to 318 Hz, so the stroke is heard as a note; the kick falls
    // to about a third.
    return skin(370, 318, 0.18f, 0.5f, 1700);
}
Wave tomHigh(float, float) {
    return skin(260, 160, 0.3f, 0.3f, 1900);
}
Wave tomLow(float, float) {
    return skin(170, 95, 0.38f, 0.3f, 1500);
}
Wave woodBlock(float, float) {
    Wave wave(0.08f);
    return wave.struck({{930, 0.07f, 1}, {1490, 0.04f, 0.5f}}).fadeEnds(0.0003f, 0.01f);
}
Wave anvil(float, float) {
    Wave wave(0.5f);
    return wave.struck({{1310, 0.5f, 0.7f}, {2170, 0.45f, 0.8f}, {3490, 0.3f, 0.6f}, {5630, 0.15f, 0.5f}})
        .fadeEnds(0.0003f, 0.05f);
}

}  // namespace content::band
