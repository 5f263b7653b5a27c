/*
 * Turns a tune, with its chords, melodies and a style full of rhythm patterns, into a finished
 * score. The style's form is a string of section letters; `arrange` plays them in order and moves
 * `bar_` on by the length of each. Apart from the closing one, a section lays down its
 * accompaniment bar by bar and then any melody. Every note ends up in `put`, which works out its
 * time and hands it to the score. Counters, key and random generator carry over between sections,
 * so the order of calls shapes the result.
 */
#include "content/sounds/tune.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <string>

#include "content/sounds/instruments.h"
#include "platform/random.h"

namespace content {

namespace {

constexpr int barsOfSection = 8;

// Empty words are dropped, so double spaces do no harm. The views point into `text`, which has to
// outlive them.
std::vector<std::string_view> wordsOf(std::string_view text, char between = ' ') {
    std::vector<std::string_view> words;
    while (!text.empty()) {
        const size_t end = std::min(text.find(between), text.size());
        if (end > 0) words.push_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return words;
}

// Both `arrange` and `lengthOf` count with this, so the length given to the clip fits what is
// played. A letter without a case of its own gets eight bars.
int barsOf(char section) {
    return section == 'o' ? 2 : section == 'i' || section == 'b' ? 4 : barsOfSection;
}

struct Chord {
    std::array<int, 4> tones{};  // semitones above the key: root, third, fifth, seventh
    int sixth = 0;

    // The seventh is left out, so a melody note on it doesn't count as a chord tone. Octaves don't
    // matter, and negative differences work too: -12 % 12 is 0.
    bool has(int semitone) const {
        return std::any_of(tones.begin(), tones.end() - 1, [&](int tone) { return (semitone - tone) % 12 == 0; });
    }
};

/// Arranges one tune. Steps are sixteenths of a bar of four beats.
class Arranger {
public:
    // Seeding with the name makes a tune come out the same each time it is performed, which
    // matters because a score dropped from the shelf is made again.
    explicit Arranger(const Tune& tune)
        : tune_(tune),
          style_(*tune.style),
          steps_(tune.beats * 4),
          beat_(60.0f / tune.beatsPerMinute),
          score_(lengthOf(tune)),
          random_(std::hash<std::string_view>{}(tune.name)) {}

    Score arrange() {
        for (char section : style_.form) {
            play(section);
            // For the form "iABbBo" the sections begin at bars 0, 4, 12, 20, 24 and 32, and the
            // piece ends at bar 34.
            bar_ += barsOf(section);
            if (section == 'b') key_ += 2;  // after the break all comes back a tone higher
        }
        score_.setHall(0.2f);
        score_.level(-28);  // crashes and engines come first, and the rules play them at a third of their volume
        // The score is moved out, so an arranger is good for one call.
        return std::move(score_);
    }

private:
    struct Line {
        Instrument instrument;
        float gain;
        float pan;
    };

    void play(char section) {
        if (section == 'o') return end();
        // The solo has no chords of its own and runs over those of the second part.
        const bool second = section == 'B' || section == 's';
        const int bars = barsOf(section);
        for (int bar = 0; bar < bars; ++bar) {
            const bool last = bar == bars - 1;
            const Groove groove = grooveOf(second, bar);
            if (section != 'b') {
                // The intro starts with hat and extra alone; kick, snare and bass join in its
                // third bar.
                drums(groove, bar, last, section == 'i' && bar < 2);
                if (section != 'i' || bar >= 2) bass(groove, second, bar);
            } else {
                hits(groove.hat, style_.hat, bar, 0.16f, 0.3f);
                hits(groove.kick, style_.kick, bar, 0.35f, 0);
            }
            chords(groove, second, bar, section == 'b' ? 0.7f : 1.0f);
            if (second || section == 'b') pads(second, bar);
        }
        switch (section) {
            case 'A':
                melody(tune_.melodyA, false, {tune_.lead, 0.42f, 0.1f}, 0);
                // `verses_` is raised after the bars were laid down, so `grooveOf` still saw the
                // count of earlier verses. The second voice joins from the second verse on, two
                // scale degrees lower, which is a third.
                if (++verses_ > 1) melody(tune_.melodyA, false, {tune_.answer, 0.17f, -0.45f}, -2);  // a second voice
                break;
            case 'B':
                // Odd choruses are led by the lead instrument, even ones by the answer.
                melody(tune_.melodyB, true, {++choruses_ % 2 ? tune_.lead : tune_.answer, 0.42f, 0.05f}, 0);
                if (choruses_ > 1) melody(tune_.melodyB, true, {tune_.lead, 0.17f, 0.45f}, -2);
                break;
            case 's':
                solo({tune_.answer, 0.4f, -0.15f});
                break;
            default:
                break;
        }
    }

    /// Home, and all of them let it ring.
    void end() {
        const Chord home = chordOf("1");
        // A bar and a quarter of the two bars is held, and the remaining three quarters are there
        // to ring out.
        const float held = 1.25f * static_cast<float>(steps_);
        put({style_.kick, 0.6f, 0}, 0, 0, 0, 1, true);
        put({style_.bass, 0.46f, 0}, low(home.tones[0]), 0, 0, held);
        for (float pan : {-0.8f, 0.8f}) voices(home, 57, {tune_.chords, 0.2f, pan}, 0, pan > 0 ? apart_ : 0, held);
        put({tune_.lead, 0.42f, 0.1f}, 12, 0, 0, held);
    }

    /// What the repeat of a part keeps is its beat; the rest of the rhythm section tries something else.
    Groove grooveOf(bool second, int bar) const {
        const int part = tune_.groove + (second ? 1 : 0);
        Groove groove = style_.grooves[part % 3];
        if (bar < barsOfSection / 2) return groove;
        // One or two is added modulo 3, so this is never the groove of the first half: part 0
        // borrows from 1 or from 2, depending on the verses so far. Kick, snare and bass stay.
        const Groove& other = style_.grooves[(part + 1 + verses_ % 2) % 3];
        groove.hat = other.hat;
        groove.extra = other.extra;
        groove.chords = other.chords;
        return groove;
    }

    // --- time and pitch

    float timeOf(int bar, float step) const {
        const float whole = std::floor(step / 4), part = step / 4 - whole;
        // Swing moves the middle of each beat and stretches both halves to fit. With a swing of
        // 0.1, steps 0, 1, 2 and 3 fall at 0, 0.3, 0.6 and 0.8 of the beat.
        const float middle = 0.5f + style_.swing;
        const float swung = part < 0.5f ? part * 2 * middle : middle + (part - 0.5f) * 2 * (1 - middle);
        // A step beyond the bar simply runs on into the next one, which `put` relies on to find
        // where a long note ends.
        return (static_cast<float>((bar_ + bar) * tune_.beats) + whole + swung) * beat_;
    }

    int semitoneOf(int degree) const {  // 0 is the key
        // Rounds down for negative degrees, so the index stays within 0 to 6: degree -1 gives
        // octave -1 and the seventh step, degree 9 gives octave 1 and the third step.
        const int octave = degree >= 0 ? degree / 7 : (degree - 6) / 7;
        return tune_.scale.steps[degree - octave * 7] + 12 * octave;
    }

    Chord chordOf(std::string_view text) const {
        const int root = text[0] - '1';
        Chord chord;
        // Every second degree from the root gives a chord that belongs to the scale: "5" takes
        // degrees 4, 6, 8 and 10.
        for (int i = 0; i < 4; ++i) chord.tones[static_cast<size_t>(i)] = semitoneOf(root + 2 * i);
        chord.sixth = semitoneOf(root + 5);
        // An M forces a major third. For "5M" in natural minor the root is 7, and the third goes
        // from 10 to 11.
        if (text.find('M') != std::string_view::npos) chord.tones[1] = chord.tones[0] + 4;
        return chord;
    }
    Chord chordAt(bool second, int bar, float step) const {
        // A short list starts over, so four words serve eight bars. It must hold at least one
        // chord, for its size is the divisor.
        const auto bars = wordsOf(second ? tune_.chordsB : tune_.chordsA);
        const auto parts = wordsOf(bars[static_cast<size_t>(bar) % bars.size()], '/');
        // The parts share the bar evenly: in "4/5" with 16 steps, step 8 gives 8 * 2 / 16 = 1, the
        // second chord. The minimum keeps a step at or past the bar's end on the last one.
        return chordOf(parts[std::min(parts.size() - 1, static_cast<size_t>(step * static_cast<float>(parts.size()) /
                                                                            static_cast<float>(steps_)))]);
    }

    // --- notes

    void put(const Line& line, int semitone, int bar, float step, float length, bool drum = false) {
        // Each note stops 15 ms early so that the next one is heard as a new stroke, but lasts at
        // least 50 ms.
        const float at = timeOf(bar, step), seconds = std::max(timeOf(bar, step + length) - at - 0.015f, 0.05f);
        // Equal notes are made once, so lengths come in even portions.
        const float held = std::ceil(seconds * 20) / 20;
        const auto key = std::to_string(reinterpret_cast<uintptr_t>(line.instrument)) + " " + std::to_string(semitone) +
                         " " + std::to_string(held);
        const float hz = noteHz(static_cast<float>(key_ + semitone));
        const Instrument instrument = line.instrument;
        // The strength of a drum lies in its first moment, which a long window would average away.
        const float window = drum ? 0.05f : 0.18f;
        const size_t note = score_.note(key, held + 3.5f, [=] { return balanced(instrument(hz, held), window); });
        // Up to 4 ms early or late, and the first note of the piece is kept from starting before
        // 0. Each note draws from the shared generator, so one more note changes all random
        // choices after it.
        const float human = random_.range(-0.004f, 0.004f);
        score_.place(note, std::max(0.0f, at + human), line.gain * random_.range(0.9f, 1.06f), line.pan);
    }

    /// Brings every instrument to the same strength, whatever its build.
    static Wave balanced(Wave wave, float seconds) {
        const auto window = static_cast<size_t>(seconds * sampleRate);
        float loudest = 0;
        for (size_t from = 0; from < wave.size(); from += window) {
            float sum = 0;
            for (size_t i = from; i < std::min(from + window, wave.size()); ++i)
                sum += wave.samples()[i] * wave.samples()[i];
            // The last window may be cut short but is still divided by the full length, so a brief
            // remainder can't pass for the loudest.
            loudest = std::max(loudest, sum / static_cast<float>(window));
        }
        // The loudest window ends at an RMS of 0.25: a wave that reaches 0.1 is raised 2.5 times.
        // Silence is returned as it is, since there is nothing to divide by.
        return loudest > 0 ? wave.gain(0.25f / std::sqrt(loudest)) : wave;
    }

    void hits(std::string_view pattern, Instrument drum, int bar, float gain, float pan) {
        // A style may do without a drum or a pattern; that part is then silent.
        if (pattern.empty() || !drum) return;
        for (int step = 0; step < steps_; ++step) {
            // Here a character is one step and a short pattern repeats, while `eachNote` stretches
            // the pattern over the bar.
            const char hit = pattern[static_cast<size_t>(step) % pattern.size()];
            if (hit == 'x' || hit == 'o')
                put({drum, hit == 'x' ? gain : 0.45f * gain, pan}, 0, bar, static_cast<float>(step), 1, true);
        }
    }

    void drums(const Groove& groove, int bar, bool fill, bool thin) {
        hits(groove.hat, style_.hat, bar, 0.17f, 0.3f);
        hits(groove.extra, style_.extra, bar, 0.2f, -0.4f);
        if (thin) return;
        hits(groove.kick, style_.kick, bar, 0.6f, 0);
        if (!fill) {
            hits(groove.snare, style_.snare, bar, 0.4f, 0.05f);
            return;
        }
        // The last beat before a new part belongs to the toms.
        std::string cut(groove.snare);
        // A pattern of four characters or fewer is silenced whole.
        for (size_t i = cut.size() > 4 ? cut.size() - 4 : 0; i < cut.size(); ++i) cut[i] = '-';
        hits(cut, style_.snare, bar, 0.4f, 0.05f);
        // One fill in three leaves out the second stroke.
        const int kind = random_.range(0, 3);
        for (int i = 0; i < 4; ++i)
            if (kind != 1 || i != 1)
                put({i < 2 ? band::tomHigh : band::tomLow, 0.3f, i < 2 ? 0.25f : -0.25f}, 0, bar,
                    static_cast<float>(steps_ - 4 + i), 1, true);
        // The crash falls on the first beat of the next section, hence `bar + 1`.
        put({band::crash, 0.13f, -0.3f}, 0, bar + 1, 0, 1, true);
    }

    /// Calls `note(character, step, length)` for each note of a pattern that fills the bar.
    template <class Play>
    void eachNote(std::string_view pattern, Play note) const {
        // A dot holds the note before it and a dash is a rest. In a bar of 16 steps, "1..5" gives
        // the 1 at step 0 for 12 steps and the 5 at step 12 for 4.
        const float size = static_cast<float>(steps_) / static_cast<float>(pattern.size());
        for (size_t i = 0; i < pattern.size(); ++i) {
            if (pattern[i] == '.' || pattern[i] == '-') continue;
            size_t end = i + 1;
            while (end < pattern.size() && pattern[end] == '.') ++end;
            note(pattern[i], static_cast<float>(i) * size, static_cast<float>(end - i) * size);
        }
    }

    /// Into an octave that small speakers still play.
    int low(int semitone) const {
        while (key_ + semitone >= 45) semitone -= 12;
        while (key_ + semitone < 33) semitone += 12;
        // The sum with the key now lies between 33 and 44, twelve values, so each tone has just
        // one place.
        return semitone;
    }

    void bass(const Groove& groove, bool second, int bar) {
        eachNote(groove.bass, [&](char which, float step, float length) {
            const Chord chord = chordAt(second, bar, step);
            // Only the root is brought into the low octave. The other tones are added as intervals
            // above it, so the line keeps its shape even where it leaves that octave.
            int semitone = low(chord.tones[0]);
            switch (which) {
                case '3':
                    semitone += chord.tones[1] - chord.tones[0];
                    break;
                case '5':
                    semitone += chord.tones[2] - chord.tones[0];
                    break;
                case '6':
                    semitone += chord.sixth - chord.tones[0];
                    break;
                case '7':
                    semitone += chord.tones[3] - chord.tones[0];
                    break;
                case '8':
                    semitone += 12;
                    break;
                case 'n':
                    // A semitone below the root of the next bar, to lead into it. In the last bar
                    // of a section this reads on in the same chord list, not in that of the
                    // section to come.
                    semitone = low(chordAt(second, bar + 1, 0).tones[0]) - 1;
                    break;
                default:
                    break;
            }
            put({style_.bass, 0.46f, 0}, semitone, bar, step, length);
        });
    }

    /// The notes of a chord, gathered around one pitch, so that the hands move little.
    void voices(const Chord& chord, int middle, const Line& line, int bar, float step, float length) {
        // With sevenths the root is dropped and third, fifth and seventh remain; otherwise all
        // three tones of the triad are played.
        const int count = style_.sevenths ? 4 : 3;
        for (int i = style_.sevenths ? 1 : 0; i < count; ++i) {  // the bass has the root
            // Each tone is moved by octaves into the twelve values from `middle - 6` to `middle +
            // 5`. Around 57 in key 60, a chord of 0, 4 and 7 sounds at 60, 52 and 55.
            int semitone = chord.tones[static_cast<size_t>(i)];
            while (key_ + semitone > middle + 5) semitone -= 12;
            while (key_ + semitone < middle - 6) semitone += 12;
            put({line.instrument, line.gain, line.pan + 0.12f * static_cast<float>(i - 1)}, semitone, bar, step,
                length);
        }
    }
    void chords(const Groove& groove, bool second, int bar, float gain) {
        eachNote(groove.chords, [&](char, float step, float length) {
            // Two players, left and right, are never quite together: that makes the band wide.
            for (float pan : {-0.8f, 0.8f})
                voices(chordAt(second, bar, step), 57, {tune_.chords, 0.15f * gain, pan}, bar,
                       pan > 0 ? step + apart_ : step, length);
        });
    }
    void pads(bool second, int bar) {
        // Pads take the chord at the start of the bar and hold it throughout, even if the bar has
        // two chords.
        if (!style_.pad) return;
        for (float pan : {-0.7f, 0.7f})
            voices(chordAt(second, bar, 0), 66, {style_.pad, 0.13f, pan}, bar, pan > 0 ? apart_ : 0,
                   static_cast<float>(steps_));
    }

    /// Moves a note that would rub against the chord to the tone beside it.
    int fitted(int semitone, const Chord& chord) const {
        if (chord.has(semitone)) return semitone;
        if (chord.has(semitone - 1)) return semitone - 1;
        // Over the tones 0, 4 and 7, a 5 goes down to 4 and an 11 goes up to 12. In a style with
        // sevenths the 11 stays, for there it may be the seventh of the chord.
        if (!style_.sevenths && chord.has(semitone + 1)) return semitone + 1;
        return semitone;
    }

    void sing(const Line& line, int degree, const Chord& chord, int bar, float step, float length) {
        int semitone = semitoneOf(degree);
        // Only notes that last a beat or start on one are fitted to the chord; short ones between
        // beats may pass through.
        const bool stands = length >= 4 || std::fmod(step, 4.0f) == 0;
        if (stands) semitone = fitted(semitone, chord);
        put(line, semitone + 12, bar, step, length);
        // The echo comes three steps later at 22 % on the other side: a line at 0.1 is answered at
        // -0.5. Shorter notes get none.
        if (length >= 3)
            put({line.instrument, line.gain * 0.22f, -2 * line.pan - 0.3f}, semitone + 12, bar, step + 3,
                length);  // an echo
    }

    void melody(std::string_view text, bool second, const Line& line, int shift) {
        const auto words = wordsOf(text);
        for (int bar = 0; bar < barsOfSection; ++bar) {
            // True only when the text is shorter than the section and is therefore heard again.
            const bool end = bar == barsOfSection - 1 && words.size() < barsOfSection;
            eachNote(words[static_cast<size_t>(bar) % words.size()], [&](char letter, float step, float length) {
                // Digits are the middle octave, capitals the one above and small letters the one
                // below: '3' is 2, 'C' is 9 and 'c' is -5.
                const int degree = letter >= 'a' ? letter - 'a' - 7 : letter >= 'A' ? letter - 'A' + 7 : letter - '1';
                if (end && step >= static_cast<float>(steps_) / 2) return;  // the repeat comes to rest earlier
                // The closing note is held to three quarters of the bar: from step 4 of 16 it gets
                // 8 steps.
                if (end && step + length >= static_cast<float>(steps_) / 2)
                    length = static_cast<float>(steps_) * 0.75f - step;
                const Chord chord = chordAt(second, bar, step);
                if (bar >= 4 && length >= 6 && random_.range(0, 2) == 0) {  // the repeat is sung a little freer
                    // The last two steps of the note go to a neighbouring degree, so its own
                    // length has to shrink before it is sung below.
                    length -= 2;
                    sing(line, degree + shift + random_.range(0, 2) * 2 - 1, chord, bar, step + length, 2);
                }
                sing(line, degree + shift, chord, bar, step, length);
            });
        }
    }

    /// An invention over the second part: two rhythms in turn, and steps that lean towards the chord.
    void solo(const Line& line) {
        constexpr std::string_view rhythms[] = {"x.x.xxx.", "x..x..x.", "-xx.x.x.", "x.xx.x..", "xxx.x...", "-x.xx.x."};
        const std::string_view chosen[] = {rhythms[random_.range(0, 6)], rhythms[random_.range(0, 6)], "x...x..."};
        int degree = 7;
        for (int bar = 0; bar < barsOfSection; ++bar) {
            // Four bars run first, second, first, and then the calm closing rhythm.
            const std::string_view rhythm = chosen[bar % 4 == 3 ? 2 : bar % 2];
            eachNote(rhythm, [&](char, float step, float length) {
                const Chord chord = chordAt(true, bar, step);
                // Outside degrees 3 to 11 the line is turned back; within them it goes up or down
                // by chance.
                const int way = degree > 11 ? -1 : degree < 3 ? 1 : random_.range(0, 2) * 2 - 1;
                degree += way * (random_.range(0, 4) == 0 ? 2 : 1);
                if (std::fmod(step, 8.0f) == 0)
                    while (!chord.has(semitoneOf(degree))) degree += way;
                // At the start of every eighth step the degree has already moved on to a chord
                // tone. That search ends, because the root of each chord is itself a degree of the
                // scale.
                sing(line, degree, chord, bar, step, length);
            });
        }
    }

    const Tune& tune_;
    const Style& style_;
    int steps_;                    // of a bar
    float beat_;                   // s
    // Members are initialised in the order they are declared, so this has to stay below `beat_`.
    float apart_ = 0.06f / beat_;  // steps between two players of one part: 15 ms
    int bar_ = 0;                  // where the present section begins
    int key_ = tune_.key;
    int verses_ = 0, choruses_ = 0;
    Score score_;
    platform::Random random_;
};

}  // namespace

// Needs no score, so a clip can be announced before its music is made. Twenty-six bars of four
// beats at 120 beats a minute give 52 s.
float lengthOf(const Tune& tune) {
    int bars = 0;
    for (char section : tune.style->form) bars += barsOf(section);
    return static_cast<float>(bars * tune.beats) * 60.0f / tune.beatsPerMinute;
}

Score perform(const Tune& tune) {
    return Arranger(tune).arrange();
}

}  // namespace content
