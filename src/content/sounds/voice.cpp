/*
 * Turns a string of letters into speech-like sound without words. One pass over the letters
 * gathers timed points for pitch, voicing, breath and mouth position, while the hisses of sharp
 * consonants collect in a wave of their own. Only then is a saw tone with breath noise made from
 * those points and sent through the mouth filter, and the hisses join after it. A second routine
 * roughens a finished wave into loudspeaker sound.
 */
#include "content/sounds/voice.h"

#include <cctype>

namespace content {

namespace {

const Vowel* vowelOf(char letter) {
    switch (letter) {
        case 'a':
            return &vowels::a;
        case 'e':
            return &vowels::e;
        case 'i':
            return &vowels::i;
        case 'o':
            return &vowels::o;
        case 'u':
            return &vowels::u;
        default:
            return nullptr;
    }
}

/// Share of the time that a sound takes, against a vowel.
float lengthOf(char letter) {
    if (vowelOf(letter)) return 1.0f;
    if (letter == ' ') return 0.9f;
    return std::string_view("ptkbdg").find(letter) != std::string_view::npos ? 0.5f : 0.65f;
}

/// Where the air of a sharp consonant hisses, in Hz; 0 for a soft one.
float hissOf(char letter) {
    switch (letter) {
        case 'p':
            return 1100;
        case 't':
            return 4300;
        case 'k':
            return 2100;
        case 's':
            return 6200;
        case 'f':
            return 3600;
        case 'h':
            return 1500;
        default:
            return 0;
    }
}

}  // namespace

Wave speak(float seconds, const Speaker& speaker, std::string_view sounds, float slope) {
    // Shares are scaled so that the letters and this tail fill the whole time: "ma" over 0.9 s has
    // 0.65 + 1 + 0.6 = 2.25 shares, so a unit is 0.4 s and the letters end at 0.66 s.
    float shares = 0.6f;  // the last sound dies away
    for (char letter : sounds) shares += lengthOf(static_cast<char>(std::tolower(letter)));
    const float unit = seconds / shares;

    std::vector<Curve::Point> pitch, voiced, air;
    std::vector<Spoken> mouth;
    Wave hisses(seconds);
    float at = 0;
    auto mark = [&](float length, float tone, float level, float breath, Vowel vowel) {
        // The edge stays within 0.3 of the length, which keeps the points of even a short sound in
        // rising time order, as Curve needs them.
        const float edge = std::min(0.025f, length * 0.3f);
        const float base = speaker.hz * (1.0f + (slope - 1.0f) * at / seconds);
        pitch.push_back({at + edge, base * tone});
        voiced.push_back({at + edge, level});
        voiced.push_back({at + length - edge * 0.5f, level * 0.9f});
        air.push_back({at + edge, breath});
        mouth.push_back({at + edge, vowel});
        mouth.push_back({at + length - edge, vowel});
        at += length;
    };
    voiced.push_back({0, 0});
    for (char letter : sounds) {
        const char low = static_cast<char>(std::tolower(letter));
        const bool stressed = low != letter;
        const float length = lengthOf(low) * unit;
        if (const Vowel* vowel = vowelOf(low)) {
            mark(length, stressed ? 1.0f + speaker.melody : 1.0f, stressed ? 1.0f : 0.75f, speaker.breath, *vowel);
        } else if (const float hz = hissOf(low); hz > 0) {
            const bool burst = low == 'p' || low == 't' || low == 'k';
            Wave hiss(burst ? 0.03f : length);
            // The start time seeds the noise, so a repeated letter hisses differently, yet the
            // same call gives the same sound.
            hiss.noise(1.0f, static_cast<uint32_t>(at * 1000) + 1)
                .bandpass(hz * (2.0f - speaker.head), burst ? 1.0f : 1.6f);
            hiss.fadeEnds(burst ? 0.001f : length * 0.3f, burst ? 0.02f : length * 0.3f);
            hisses.add(hiss, burst ? at + length - 0.03f : at, burst ? 1.1f : 0.6f);
            // The voice is silent here and the mouth keeps its last position, so the formants do
            // not jump; at the very start e stands in.
            mark(length, 1, 0, low == 'h' ? speaker.breath + 0.2f : 0, mouth.empty() ? vowels::e : mouth.back().vowel);
        } else {
            mark(length, 0.95f, low == ' ' ? 0 : 0.3f, 0, vowels::closed);
        }
    }
    voiced.push_back({std::min(at + 0.5f * unit, seconds), 0});
    air.push_back({std::min(at + 0.5f * unit, seconds), 0});

    Wave voice(seconds);
    const Curve hz = Curve(std::move(pitch)).stray(30, 0.015f + 0.08f * speaker.rough, 5);
    voice.tone(Shape::saw, hz, Curve(std::move(voiced)).stray(70, speaker.rough, 3));
    voice.lowpass(4500, 0.6f).noise(Curve(std::move(air)), 8);
    if (speaker.rough > 0.3f) voice.drive(1.0f + 2.0f * speaker.rough);
    return voice.mouth(mouth, speaker.head).add(hisses).fadeEnds(0.002f, 0.01f);
}

Wave megaphone(Wave wave) {
    // Levelling comes first, so that the overload bites equally on quiet and loud input.
    wave.level(-12).highpass(480).lowpass(3100, 0.9f).drive(3.2f);
    Wave horn = wave;
    wave.add(horn.bandpass(1350, 3.5f), 0, 0.9f);
    return wave.echo(0.14f, 0.2f, 0.2f).highpass(300);
}

}  // namespace content
