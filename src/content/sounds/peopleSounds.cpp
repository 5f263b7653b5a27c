/*
 * Draws voices, whistles, a crowd, zombies and a clown into one table. Spoken entries give speak a
 * length, a speaker, a string of sounds and a slope; shout then roughens the result and sets it in
 * a room, while the lines from the car roof pass through megaphone instead. Sighs, whistles and
 * moans are built from tones and noise by their own helpers. Many names occur more than once, with
 * other lengths and voices, and the carChase entries also pick one of four strings by take.
 * Nothing is kept between calls.
 */
#include "content/sounds/soundTable.h"
#include "content/sounds/voice.h"

namespace content {

namespace {

// Speakers used by several entries have names; one-off voices are written in place with the same
// five values in the same order. Among these four, the lower the first value, the higher the
// second.
constexpr Speaker officer{125, 1.05f, 0.35f, 0.06f, 0.3f};
constexpr Speaker sergeant{98, 1.12f, 0.5f, 0.08f, 0.35f};
constexpr Speaker driver{140, 1.0f, 0.45f, 0.08f, 0.4f};
constexpr Speaker woman{225, 0.85f, 0.3f, 0.1f, 0.4f};

/// An officer on foot shouts with all his breath.
Wave shout(float seconds, const Speaker& speaker, std::string_view sounds, float slope) {
    // The fade comes last because the room adds a tail that would otherwise be cut off at the end
    // of the wave.
    return speak(seconds, speaker, sounds, slope).drive(1.6f).room(0.6f, 0.1f).fadeEnds(0.002f, 0.08f);
}

/// Long breath through an open mouth, with a little voice in it.
Wave sigh(float seconds, float hz, float head) {
    Wave wave(seconds);
    // Two breaths: a weak one in, peaking at 0.2 s, and a strong one out from 0.45 s. The times
    // are fixed, so seconds must be at least 1.15.
    wave.noise({{0, 0}, {0.2f, 0.35f}, {0.32f, 0.1f}, {0.45f, 1}, {1.15f, 0}}, 5);
    // The voice is silent until 0.4 s, so it is heard in the outgoing breath alone.
    wave.tone(Shape::saw, {{0, hz}, {0.45f, hz * 1.15f}, {1.1f, hz * 0.7f}},
              {{0, 0}, {0.4f, 0}, {0.5f, 0.28f}, {1.0f, 0}});
    return wave.mouth({{0, vowels::e}, {0.45f, vowels::a}, {1.1f, vowels::o}}, head).fadeEnds(0.01f, 0.06f);
}

Wave whistle(float seconds, std::initializer_list<Curve::Point> notes, std::initializer_list<Curve::Point> gain) {
    Wave wave(seconds);
    // The same notes steer the tone here and the band of the air below, and the same gain shapes
    // both, so the hiss follows the melody. The tone alone gets the wobble.
    wave.tone(Shape::sine, Curve(notes).wobble(5.5f, 0.008f), gain);
    Wave air(seconds);
    return wave.add(air.noise(gain, 4).bandpass(Curve(notes), 5), 0, 0.35f).room(0.7f, 0.1f).fadeEnds(0.003f, 0.08f);
}

/// The dead want something but have forgotten what.
Wave moan(float seconds, float hz, const std::vector<Spoken>& mouth, float growl) {
    Wave wave(seconds);
    // Pitch and loudness are laid out in fractions of the length, so a longer moan is a slower
    // one. At 78 Hz and 1.8 s it climbs to about 105 Hz at 0.54 s.
    wave.tone(Shape::saw,
              Curve{{0, hz}, {seconds * 0.3f, hz * 1.35f}, {seconds * 0.7f, hz * 1.1f}, {seconds, hz * 0.7f}}.stray(
                  24, 0.09f),
              Curve{{0, 0}, {seconds * 0.2f, 1}, {seconds * 0.75f, 0.8f}, {seconds * 0.97f, 0}}.wobble(growl, 0.6f));
    // The breath is added before the drive, which roughens voice and breath as one; the mouth then
    // shapes the result. Its points come from the caller in seconds and do not stretch with the
    // length.
    wave.noise({{0, 0}, {seconds * 0.3f, 0.25f}, {seconds, 0}}, 6).drive(2.2f);
    return wave.mouth(mouth, 1.2f).room(1.1f, 0.15f).fadeEnds(0.01f, 0.15f);
}

}  // namespace

std::vector<Sound> peopleSounds() {
    using namespace vowels;
    return {
        // Officers on foot.
        {"arrest", 0.95f, [](float s) { return shout(s, officer, "gU dabO", 0.8f); }},
        {"arrest", 1.25f, [](float s) { return shout(s, sergeant, "rodE gabu nAk", 0.75f); }},
        {"arrest", 0.8f,
         [](float s) {
             return shout(s, {155, 0.98f, 0.4f, 0.08f, 0.3f}, "tIbo dAd", 0.85f);
         }},
        {"openUp", 1.0f, [](float s) { return shout(s, officer, "OOmi lA", 1.15f); }},
        {"openUp", 1.35f, [](float s) { return shout(s, sergeant, "bidU lemO rAA", 1.05f); }},
        {"openUp", 0.9f,
         [](float s) {
             return shout(s, {150, 1, 0.45f, 0.1f, 0.25f}, "hEE bolu", 1.1f);
         }},
        {"runChase1", 1.05f, [](float s) { return shout(s, officer, "hEE tunO", 0.95f); }},
        {"runChase1", 1.3f, [](float s) { return shout(s, sergeant, "gabI solE mU", 0.9f); }},
        {"runChase1", 0.75f,
         [](float s) {
             return shout(s, {165, 0.97f, 0.5f, 0.12f, 0.5f}, "wAA ka", 1.2f);
         }},
        {"runChase2", 1.1f,
         [](float s) {
             return shout(s, {118, 1.08f, 0.4f, 0.08f, 0.45f}, "jobA nEE", 1.0f);
         }},
        {"runChase2", 0.95f,
         [](float s) {
             return shout(s, {108, 1.1f, 0.5f, 0.1f, 0.35f}, "dOO pike", 0.9f);
         }},
        {"runChase2", 1.4f,
         [](float s) {
             return shout(s, {132, 1.05f, 0.35f, 0.1f, 0.5f}, "luma tAdi gOO", 1.15f);
         }},

        // From the roof of a police car.
        {"surrounded", 1.9f, [](float s) { return megaphone(speak(s, officer, "edu sAlobi tonEmu", 0.85f)); }},
        {"surrounded", 2.3f, [](float s) { return megaphone(speak(s, sergeant, "obI turanE lo dumAki", 0.8f)); }},
        {"surrounded", 1.6f, [](float s) { return megaphone(speak(s, woman, "dimOla rE bato", 0.9f)); }},
        {"surrounded", 2.5f,
         [](float s) {
             return megaphone(speak(s, {112, 1.1f, 0.3f, 0.05f, 0.3f}, "nabolE si tudOra mei gA", 0.75f));
         }},
        {"carChase", 1.5f,
         [](float s, int take) {
             // take must be 0 to 3, one for each string. The three carChase entries have their own
             // sets, which makes twelve different lines.
             constexpr std::string_view lines[] = {"tAbo di lumE", "kapI to lAdu", "sudO pe tAki", "dItu fa gOme"};
             return megaphone(speak(s, officer, lines[take], 0.9f));
         }},
        {"carChase", 1.3f,
         [](float s, int take) {
             constexpr std::string_view lines[] = {"pIlo nadO", "tEsi kabU", "fAto dikE", "sOpa tilU"};
             return megaphone(speak(s, woman, lines[take], 1.1f));
         }},
        {"carChase", 1.8f,
         [](float s, int take) {
             constexpr std::string_view lines[] = {"hEE lubi dOna kI", "hAA tiko pEdu sA", "hEE safO tidu bA",
                                                   "hOO kipe tAlu dI"};
             return megaphone(speak(s, {145, 1, 0.4f, 0.06f, 0.5f}, lines[take], 0.95f));
         }},

        // Drivers and people on the pavement.
        {"angryMan", 0.9f, [](float s) { return shout(s, driver, "vubA dOgi", 0.85f); }},
        {"angryMan", 0.6f,
         [](float s) {
             return shout(s, {115, 1.1f, 0.7f, 0.1f, 0.2f}, "OOi", 1.25f);
         }},
        {"angryMan", 1.2f, [](float s) { return shout(s, driver, "mara budI tEga bu", 0.9f); }},
        {"angryWoman", 0.85f, [](float s) { return shout(s, woman, "lidO nEE", 1.15f); }},
        {"angryWoman", 1.15f,
         [](float s) {
             return shout(s, {250, 0.82f, 0.35f, 0.1f, 0.5f}, "ketI moba lA", 0.85f);
         }},
        {"angryWoman", 0.7f,
         [](float s) {
             return shout(s, {205, 0.88f, 0.5f, 0.12f, 0.3f}, "AAbu", 0.8f);
         }},
        {"taxiMan", 0.8f,
         [](float s) {
             return shout(s, {150, 1, 0.25f, 0.06f, 0.35f}, "lAA pii", 1.3f);
         }},
        {"taxiWoman", 0.8f,
         [](float s) {
             return shout(s, {240, 0.84f, 0.15f, 0.08f, 0.35f}, "lAA fii", 1.35f);
         }},
        {"fluit", 0.85f,
         [](float s) {
             // Two notes: one sweeps up to 2300 Hz, and the dip in loudness at 0.3 s covers the
             // jump down to 1500 from which the second falls away.
             return whistle(s, {{0, 1200}, {0.25f, 2300}, {0.3f, 1500}, {0.7f, 900}},
                            {{0, 0}, {0.04f, 1}, {0.25f, 0.9f}, {0.3f, 0.2f}, {0.36f, 1}, {0.7f, 0}});
         },
         -21},
        {"fluit", 1.5f,
         [](float s) {  // somebody in a good mood
             // The melody climbs over 1568 and 1760 to 2093 Hz and comes back. Each change of
             // pitch is a glide of 0.04 or 0.05 s, and the loudness dips at the start of it, so
             // the notes sound separate. Move a note and its dip together.
             return whistle(s,
                            {{0, 1568},
                             {0.16f, 1568},
                             {0.2f, 1760},
                             {0.36f, 1760},
                             {0.4f, 2093},
                             {0.7f, 2093},
                             {0.75f, 1760},
                             {0.9f, 1760},
                             {0.95f, 1568},
                             {1.3f, 1568}},
                            {{0, 0},
                             {0.03f, 1},
                             {0.17f, 0.3f},
                             {0.21f, 1},
                             {0.37f, 0.3f},
                             {0.41f, 1},
                             {0.7f, 0.4f},
                             {0.76f, 1},
                             {0.91f, 0.3f},
                             {0.96f, 0.9f},
                             {1.32f, 0}});
         },
         -21},
        {"fluit", 0.7f,
         [](float s) {
             return whistle(s, {{0, 2400}, {0.12f, 3100}, {0.5f, 2950}},
                            {{0, 0}, {0.02f, 1}, {0.45f, 0.9f}, {0.52f, 0}});
         },
         -21},
        {"zuchtF", 1.4f,
         [](float s) {  // she sighs twice, the second time with a little voice
             Wave wave(s);
             // The sigh is shorter than the entry; the hum starts at 0.95 s, while the breath is
             // still fading, and ends at 1.35.
             wave.add(sigh(1.2f, 255, 0.8f), 0);
             return wave.add(speak(0.4f, {250, 0.84f, 0.1f, 0.5f, 0.1f}, "hmm", 0.8f), 0.95f, 0.5f);
         },
         -21},
        {"zuchtM", 1.4f,
         [](float s) {  // he puffs and lets his lips flap
             Wave wave = sigh(s, 110, 1.1f);
             Wave lips(0.6f);
             // The wobble of the loudness at a rate of 21 is the flapping; the low cutoff takes
             // the hiss out of it.
             lips.noise({{0, 0}, {0.06f, 1}, {0.55f, 0}}, 9).lowpass(900).shape(Curve(0.5f).wobble(21, 1));
             // The gain lowers the sigh before the lips are added, so the flapping stands out.
             return wave.gain(0.7f).add(lips, 0.75f, 0.8f);
         },
         -21},
        {"hearth", 0.65f,
         [](float s) {  // a hit that goes to the heart: it beats once, in two halves, and the breath stops
             Wave wave(s);
             // The pitch drops an octave, from 110 to 55 Hz, within 0.08 s, which turns a plain
             // sine into a thump.
             wave.tone(Shape::sine, {{0, 110}, {0.08f, 55}}, {{0, 0}, {0.008f, 1.3f}, {0.16f, 0}});
             return wave.add(speak(0.3f, {135, 1, 0.4f, 0.3f, 0}, "U", 0.7f), 0.02f, 0.5f);
         },
         -26},
        {"hearth", 0.3f,
         [](float s) {  // the second half, as the red on the screen goes
             Wave wave(s);
             // The same thump, a little lower and softer than the first half and without the
             // voice.
             return wave.tone(Shape::sine, {{0, 90}, {0.08f, 46}}, {{0, 0}, {0.008f, 1}, {0.15f, 0}});
         },
         -28},
        {"cheerSound", 2.8f,
         [](float s) {  // a crowd: a dozen throats and many hands
             Wave wave(s);
             // Every throat has its own pitch, from 170 to 511 Hz at the start, and comes in a
             // little later than the one before. The rates and seeds of the straying differ as
             // well; with equal ones the twelve would move together and sound like one voice.
             for (int i = 0; i < 12; ++i) {
                 const auto k = static_cast<float>(i);
                 wave.tone(Shape::saw,
                           Curve{{0, 170 + 31 * k}, {0.5f, 240 + 37 * k}, {2.5f, 190 + 29 * k}}.stray(
                               7 + k, 0.07f, 3u + static_cast<uint32_t>(i)),
                           Curve{{0, 0}, {0.2f + 0.03f * k, 0.3f}, {1.6f, 0.25f}, {2.6f, 0}}.stray(
                               5 + k, 0.8f, 9u + static_cast<uint32_t>(i)));
             }
             // The mouth works on everything drawn so far, the throats as well as this breath. The
             // hands are added afterwards so that the vowels do not colour them.
             wave.noise({{0, 0}, {0.3f, 0.5f}, {2.6f, 0}}, 2).mouth({{0, e}, {0.5f, a}, {2.5f, a}}, 0.92f);
             Wave hands(s);
             // The claps grow from none to 160 a second at 0.4 s and thin out to 60 towards the
             // end.
             hands.crackle({{0, 0}, {0.4f, 160}, {2.6f, 60}}, 9, 3).bandpass(1500, 1.2f);
             return wave.add(hands, 0, 0.8f).room(1.3f, 0.15f).fadeEnds(0.01f, 0.4f);
         },
         -19},
        {"zombieHit", 0.7f,
         [](float s) {
             return moan(s, 125, {{0, e}, {0.4f, o}}, 31);
         }},
        {"zombieNoises", 1.8f,
         [](float s) {
             // In the zombie entries the growl rises with the pitch, from 17 at 62 Hz to 38 at 160
             // Hz, so small ones rattle faster than big ones. The last mouth point stays within
             // the length of the entry.
             return moan(s, 78, {{0, u}, {0.8f, o}, {1.7f, u}}, 21);
         },
         -20},
        {"zombieNoises", 1.3f,
         [](float s) {
             return moan(s, 105, {{0, e}, {0.6f, a}, {1.2f, closed}}, 27);
         },
         -20},
        {"zombieNoises", 2.3f,
         [](float s) {
             return moan(s, 62, {{0, o}, {1.0f, a}, {1.6f, o}, {2.2f, u}}, 17);
         },
         -20},
        {"zombieNoises", 1.1f,
         [](float s) {
             return moan(s, 160, {{0, a}, {0.5f, i}, {1.0f, e}}, 38);
         },
         -20},

        // The clown in the amusement park: a laugh, a kazoo, a squeeze horn, a slide flute, a giggle.
        {"clownSound", 1.5f,
         [](float s) {
             return speak(s, {210, 0.9f, 0.3f, 0.15f, 0.5f}, "hA ha hA ha hE hee", 0.7f);
         }},
        {"clownSound", 1.3f,
         [](float s) {
             Wave wave(s);
             // The kazoo plays 392, 494, 587 and 494 Hz with short glides between them.
             wave.tone(Shape::saw,
                       Curve{{0, 392},
                             {0.2f, 392},
                             {0.24f, 494},
                             {0.44f, 494},
                             {0.48f, 587},
                             {0.7f, 587},
                             {0.74f, 494},
                             {1.1f, 494}}
                           .wobble(7, 0.02f),
                       Curve{{0, 0}, {0.03f, 1}, {1.05f, 0.9f}, {1.2f, 0}}.wobble(4.2f, 0.3f));
             // The drive first adds the overtones that the band around 1700 Hz then picks out; the
             // melody itself lies far below that band.
             return wave.drive(2.5f).bandpass(1700, 1.3f);
         }},
        {"clownSound", 0.9f,
         [](float s) {
             Wave wave(s);
             // Two honks of 0.3 s, with 0.05 s of silence between them.
             for (float at : {0.0f, 0.35f}) {
                 Wave honk(0.3f);
                 // Pitch and band rise and fall together, as when the rubber ball is squeezed and
                 // let go.
                 honk.tone(Shape::pulse, {{0, 250}, {0.06f, 345}, {0.25f, 230}})
                     .bandpass({{0, 700}, {0.1f, 1500}, {0.25f, 600}}, 2.5f)
                     .fadeEnds(0.01f, 0.05f);
                 wave.add(honk, at);
             }
             return wave;
         }},
        {"clownSound", 1.3f,
         [](float s) {
             // Up from 500 to 1900 Hz, a short rest at the top, and down again to 420, lower than
             // it began.
             return whistle(s, {{0, 500}, {0.45f, 1900}, {0.6f, 1900}, {1.15f, 420}},
                            {{0, 0}, {0.05f, 1}, {1.0f, 0.9f}, {1.2f, 0}});
         }},
        {"clownSound", 1.2f,
         [](float s) {
             return speak(s, {340, 0.75f, 0.1f, 0.2f, 0.35f}, "hi hI hi hI hii", 1.3f);
         }},
    };
}

}  // namespace content
