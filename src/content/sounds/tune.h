#pragma once

#include <span>
#include <string_view>

#include "content/sounds/band.h"
#include "content/sounds/score.h"

namespace content {

/// Semitones of the seven steps of a scale.
struct Scale {
    int steps[7];
};
inline constexpr Scale ionian{{0, 2, 4, 5, 7, 9, 11}}, dorian{{0, 2, 3, 5, 7, 9, 10}}, phrygian{{0, 1, 3, 5, 7, 8, 10}},
    lydian{{0, 2, 4, 6, 7, 9, 11}}, mixolydian{{0, 2, 4, 5, 7, 9, 10}}, aeolian{{0, 2, 3, 5, 7, 8, 10}},
    harmonic{{0, 2, 3, 5, 7, 8, 11}};

/// What the rhythm section does in one bar of sixteen steps (twelve in a waltz). In all of these a dot holds the last
/// note and a dash is a rest.
struct Groove {
    std::string_view kick, snare, hat, extra;  ///< x loud, o soft
    std::string_view bass;                     ///< of the chord: 1 root, 3, 5, 7, 6, 8 octave; n leads to the next one
    std::string_view chords;                   ///< x
};

/// The band of a kind of music.
struct Style {
    Instrument kick, snare, hat, extra, bass, pad;
    Groove grooves[3];
    float swing = 0;        ///< how late the notes between two beats come, as a share of a beat
    bool sevenths = false;  ///< chords of four notes
    std::string_view form;  ///< i intro, A and B the tune, s solo, b break, o way out
};

/// A song as a musician would jot it down.
struct Tune {
    std::string_view name;
    const Style* style;
    int groove;  ///< of the first part; the second one takes the next
    float beatsPerMinute;
    int key;  ///< MIDI note of step 1, 48..59
    Scale scale;
    Instrument lead, answer, chords;
    /// One chord a bar, by the step of the scale that it stands on; a slash divides a bar; M makes it major.
    std::string_view chordsA;
    /// One word a bar, of 8 or 16 steps: 1-7 the scale, a-g the octave below, A-G the one above.
    std::string_view melodyA;
    std::string_view chordsB, melodyB;
    int beats = 4;  ///< in a bar
};

/// Every song, by the name of its clip.
std::span<const Tune> songBook();

/// The tune arranged for its band.
Score perform(const Tune& tune);
float lengthOf(const Tune& tune);  ///< s

}  // namespace content
