/*
 * Keeps the songs as plain data: styles with their instruments, three groups of bar patterns and a
 * form, then a table of tunes that point to a style and add chords and melodies of their own. The
 * function at the end hands out that table and computes nothing. In a row of sixteen signs,
 * counted from 0, the four beats fall on 0, 4, 8 and 12, so a snare with x on 4 and 12 plays beats
 * two and four. The first four rows of a group belong to the first four instruments by position,
 * the fifth to the bass.
 */
#include "content/sounds/tune.h"

namespace content {

namespace {

using namespace band;

// One row, one bar.
// clang-format off

// Taxis: quick and chatty, offbeats and brass.
const Style taxi{kick, snare, hat, tambourine, uprightBass, nullptr,
                 {{"x-------x-------", "----x-------x---", "x-x-x-x-x-x-x-x-", "--o---o---o---o-", "1...3...5...6...", "--x.--x.--x.--x."},
                  {"x--x----x-x-----", "----x--o-o--x---", "xoxoxoxoxoxoxoxo", "----x-------x---", "1.-1--8.7.--5.n.", "---x.-x----x.-x-"},
                  {"x---x---x---x---", "----x-------x--o", "x---x-x-x---x-x-", "----------------", "1...3...5...n...", "----x.----x.----"}},
                 0.06f, false, "iABAsbBAo"};

// Vans and lorries: guitars on the open road.
const Style truck{kick, snare, hat, shaker, fingerBass, organ,
                  {{"x-----x-x-------", "----x-------x---", "x-x-x-x-x-x-x-x-", "----------------", "1.1.1.1.1.1.1.n.", "x...--x.x.....--"},
                   {"x---x---x---x---", "----x-------x---", "x-x-x-x-x-x-x-x-", "--o---o---o---o-", "1.3.5.6.7.6.5.3.", "x.-.x.-.x.-.x.-."},
                   {"x-------x-x-----", "o-oox-o-o-oox-oo", "x---x---x---x---", "----------------", "1.......5.......", "----x.------x.--"}},
                  0.12f, false, "iABAsbBAo"};

// Fast cars: machines in a dark street.
const Style sport{clubKick, clap, hat, openHat, synthBass, pad,
                  {{"x---x---x---x---", "----x-------x---", "xoxoxoxoxoxoxoxo", "--x---x---x---x-", "-.1.-.1.-.1.-.8.", "x..x..x.-.x..x.."},
                   {"x-----x---x-----", "----x-------x-o-", "x-xox-xox-xox-xo", "------x-------x-", "1.11-.8.1.11-.7.", "x.....-.--x...--"},
                   {"x--x--x---x--x--", "----x--o----x---", "xoxxxoxxxoxxxoxx", "--x-------x-----", "1...1.8.--1.5.8.", "x..x..x..x..x.x."}},
                  0, false, "iABsAbBABo"};

// Buses: there is time. Latin and lounge.
const Style bus{softKick, rim, shaker, congaHigh, uprightBass, nullptr,
                {{"x-----x-x-----x-", "x--x--x---x--x--", "xoxoxoxoxoxoxoxo", "------o-------oo", "1.....5.5.....n.", "--x..-x..--x..x."},
                 {"--------x-------", "--------x-------", "x-o-x-o-x-o-x-o-", "--------------oo", "1...--3.5...--n.", "----x.------x.--"},
                 {"x-------x-------", "x--x--x---x--x--", "x-o-x-o-x-o-x-o-", "--x---xx--x---xx", "1.....5.....8...", "x.-xx.-x.-xx.-x."}},
                0, true, "iABsAbAo"};

// Everyday cars: windows down, and somebody whistles.
const Style casual{softKick, snare, hat, shaker, fingerBass, nullptr,
                   {{"x------x--x-----", "----x-------x---", "x-x-x-x-x-x-x-x-", "----------------", "1.....1.--5.7.--", "x.....-x..--x..."},
                    {"x-------x-x-----", "----x-------x---", "----------------", "xoxoxoxoxoxoxoxo", "1.1.1.1.1.1.5.n.", "x.--x.x.--x.x.x."},
                    {"x--x------x-----", "----x--o----x---", "x-x-x-x-x-x-xxx-", "----x-------x---", "1..1..--8..7..5.", "--x...x.--x...x."}},
                   0.08f, false, "iABAsbBAo"};

// Serves both tunes named menu. The groups differ in density: the first has the shaker on signs 2,
// 6, 10 and 14, halfway between the beats, the second fills all sixteen signs with it, and the
// third leaves it out and starts just two chords in the bar. In the second bass row the 1 on sign
// 3 comes right before the 8 on sign 4, and the 1 on sign 11 right before the 7 on sign 12. That
// pushes the bass into beats two and four, and moving a single sign would lose it.
const Style lounge{softKick, rim, ride, shaker, fingerBass, pad,
                   {{"x-----x---x-----", "----x-------x---", "x-o-x-o-x-o-x-o-", "--o---o---o---o-", "1..1..8.--7.5...", "--x..x..--x..x.."},
                    {"x---x---x---x---", "----x-------x--o", "x-o-x-o-x-o-x-o-", "xoxoxoxoxoxoxoxo", "1.-18.-.1.-17.n.", "x.....x...--x..."},
                    {"x-------x-------", "----x-------x---", "x---x---x---x---", "----------------", "1.......5...7...", "x.......x......."}},
                   0.04f, true, "iABsAbBAo"};
// The bass carries this one with a new note on every second sign: in the first group it climbs
// from 1 to 6, in the second it leaps to 8 and walks down step by step. The third group thins it
// out to one note a beat. Chords of the first group start on sign 0 and again on 14, just ahead of
// the next bar. The sixth instrument is nullptr although the sixth rows are written out, so an
// empty place there does not mean an empty row. No other form here has A twice in a row.
const Style heist{kick, snare, ride, congaHigh, uprightBass, nullptr,
                  {{"x-----x-----x---", "----o-------o---", "x---x-x-x---x-x-", "--xo--xo--xo-xxo", "1.1.3.3.5.5.6.5.", "x-------------x."},
                   {"x---x---x---x---", "----x--o----x--o", "x-x-x-x-x-x-x-x-", "--xo--xo--xo-xxo", "1.8.7.6.5.4.3.n.", "x.-x--x.-x--x.-x"},
                   {"x-------x-------", "----x-------x---", "x---x-x-x---x-x-", "xoxoxoxoxoxoxoxo", "1...5...8...n...", "----x.------x.--"}},
                  0, false, "iAABsbBAo"};
// An anvil stands in second place, where taxi has its snare, so the second row of each group is
// struck metal. It starts sparsely, with one o on sign 12, and in the second group plays beats two
// and four over a kick on all four. The first bass row stays on 1 and repeats its half bar, except
// for the n on sign 14 that leads into the next bar. The third group does the same with the low
// tom on signs 14 and 15. Its tune is the only Phrygian one, a scale whose second step is just a
// semitone above the first.
const Style undead{clubKick, anvil, woodBlock, tomLow, synthBass, strings,
                   {{"x-------x-------", "------------o---", "x---o---x---o-o-", "----------xo----", "1.-1-1--1.-1-1n.", "x.............--"},
                    {"x---x---x---x---", "----x-------x---", "x-o-x-o-x-o-x-o-", "--o---o---o--xoo", "1.1.8.1.1.1.7.n.", "x...x...x...x..."},
                    {"x-------x--x----", "----x-------x---", "x---o---x---o---", "--------------xx", "1...--1.7...--n.", "x......."}},
                   0, false, "iABsAbBAo"};
// There is no third drum: its place holds nullptr and the third row of each group is an empty
// string. Both have to stay, since instruments and rows are matched by position and closing the
// gap would give the bell's row to another place. Kick and brush are the same in all three groups.
// The first and the third group are equal throughout; the second moves the bell from sign 0 to
// sign 8, the middle of the bar, and lets the tuba go up to 8. The form is the shortest of all,
// with only A and B between i and o.
const Style funeral{softKick, brush, nullptr, bellTower, tuba, strings,
                    {{"x-------x-------", "--------o---o-oo", "", "x---------------", "1.......5.......", "----x.------x.--"},
                     {"x-------x-------", "--------o---o-oo", "", "--------x-------", "1.......8...5...", "----x.------x.--"},
                     {"x-------x-------", "--------o---o-oo", "", "x---------------", "1.......5.......", "----x.------x.--"}},
                    0, false, "iABo"};
// A waltz: its rows have twelve signs, three beats of four, where the kick or the bass takes sign
// 0 and the chords answer on 4 and 8. Its one tune, pretparkSong, is written to match, with melody
// bars of six signs, two to a beat, and it is the only entry in the table that closes with a 3. A
// row of sixteen signs from another style would not fit here, nor would this tune fit another
// style, so rows, melody and that closing value have to change together.
const Style fairground{softKick, snare, woodBlock, tambourine, tuba, nullptr,
                       {{"x-----------", "----o---o---", "x---o---o---", "------------", "1...--------", "----x.--x.--"},
                        {"x-----------", "----o---o-o-", "x---o---o---", "----o---o---", "1...--------", "----x.--x.--"},
                        {"x-----------", "----x---x---", "x-o-x-o-x-o-", "x-----------", "5...--------", "----x.--x.--"}},
                       0, false, "iABAsABAo"};

// Five of the names have six tunes each and menu has two, so whoever searches by name has to
// expect several. The value after the style runs from 0 to 2, as many as a style has groups, and
// within each set of six it occurs twice. A tune has two pairs of chords and melody, and in each
// pair the chords number the same as the bars: 1 6 2 5 goes with four groups of signs. A slash
// joins two chords into one entry, so 2/5 counts once. Bars of 8 and 16 signs can share a line, as
// in the Dorian taxi tune.
const Tune songs[] = {
    {"taxi", &taxi, 0, 118, 58, ionian, trumpet, saxophone, organ,
     "1 6 2 5", "5.5.6.5. 3.1.3... 4.4.6.4. 7.5.2...",
     "4 4 1 1 2 2 5 5", "A..6.4.. 6....... 5..3.1.. 3....... 4..2.4.6 A....... 7..5.7.B 5......."},
    {"taxi", &taxi, 1, 112, 53, ionian, steelDrum, marimbaNote, ukulele,
     "1 4 5 1", "3.5.5.3. 4.6.6.4. 5.7.B.7. A...5...", "4 1 5 1", "6.6.A.6. 5.5.3.5. 2.4.2.g. 1......."},
    {"taxi", &taxi, 1, 104, 52, dorian, saxophone, clarinet, mutedGuitar,
     "1 4 1 4", "1..1..3.4.3.1... 4..4..6.4.3.1.3. 5..5..7.5.4.3... 4.......--3.1...",
     "7 4 1 1", "2...4...7....... 6...4...1....... 3.4.5...7.5.4.3. 1......."},
    {"taxi", &taxi, 2, 124, 51, ionian, vibraphone, flute, piano,
     "1 3 6 2/5", "5...3.5. 7...5.7. A...6.3. 4.2.7...", "4 3 2 5", "6.A.6.4. 5.7.5.3. 4.6.4.2. 5......."},
    {"taxi", &taxi, 0, 114, 50, ionian, koto, flute, mutedGuitar,
     "1 6 4 5", "3.5.6.5. 6.5.3.1. A.6.5.6. 5...2...", "6 4 1 5", "A.6.A... A.6.5.6. 5.3.5.6. 5......."},
    {"taxi", &taxi, 2, 128, 57, harmonic, clarinet, accordion, guitar,
     "1 1 4 1 4 1 5 1", "5.3.5.3. 1...3... 4.6.4.6. 5....... 6.4.6.A. 5.3.1.3. 2.4.7.5. 1.......",
     "6 4 1 5", "A..7.A.. 6..5.4.. 3..5.3.. 2......."},

    {"vanOrTruck", &truck, 0, 102, 52, mixolydian, leadGuitar, harmonica, crunchGuitar,
     "1 7 4 1", "5.5.3.1. 4...2... 6.5.4.1. 3.......", "4 1 7 7", "6.6.A.6. 5...3... 4.4.7.4. 2......."},
    {"vanOrTruck", &truck, 2, 110, 55, ionian, harmonica, guitar, guitar,
     "1 4 1 5", "3.5.3.1. 4.6.4.1. 3.5.6.5. 2.......", "4 1 2 5", "A.6.A.6. 5.3.5.3. 4.2.4.6. 5......."},
    {"vanOrTruck", &truck, 1, 92, 57, dorian, twangGuitar, harmonica, crunchGuitar,
     "1 1 4 1 7 4 1 1", "1..34... 5..43... 4..6.A.. 5..43.1. 2..4.7.. 6..4.1.. 1..34.3. 1.......",
     "3 7 4 1", "5..7.... 4..2.... 6..4..3. 1......."},
    {"vanOrTruck", &truck, 2, 106, 48, ionian, flute, guitar, guitar,
     "1 5 6 4", "5.3.5... 2.5.7... A.7.6.3. 4.6.5.4.", "4 5 3 6", "6.4.6... 7.5.7... 5.7.5.3. 1......."},
    {"vanOrTruck", &truck, 0, 98, 59, aeolian, koto, leadGuitar, crunchGuitar,
     "1 4 7 1", "1.3.4... 4.3.1... 4.5.7... 5.......", "6 7 1 1", "A.7.5... 7.5.4... 5.4.3.1. 1......."},
    {"vanOrTruck", &truck, 1, 116, 53, ionian, accordion, clarinet, piano,
     "1 5 5 1", "3.3.4.5. 5.4.2... 4.4.5.6. 5.3.1...", "4 1 5 1", "6.A.6.A. 5...3... 4.2.g.2. 1......."},

    {"sport", &sport, 0, 128, 57, aeolian, sawLead, squareLead, stab,
     "1 6 3 7", "5..4.345 3..1.... 5..4.357 7..5.4.2", "4 6 1 7", "A..6.4.6 A..C.... C..B.A.5 7...2..."},
    {"sport", &sport, 1, 122, 50, mixolydian, steelDrum, sawLead, stab,
     "1 7 4 1", "1.3.5.6. 7.6.4.2. 4.6.A.6. 5.......", "2 4 1 5", "6.6.4.6. A.A.6.4. 5.5.3.5. 7..5.2.."},
    {"sport", &sport, 1, 132, 52, dorian, squareLead, twangGuitar, mutedGuitar,
     "1 4 1 7", "1...3.4.5...4.3. 4...6.4.1....... 5...7.5.4...3.1. 2...4...7.......",
     "3 7 4 1", "7.5.7.A. 7.4.2.4. 6.4.6.A. 5......."},
    {"sport", &sport, 2, 136, 50, aeolian, glassLead, sawLead, pad,
     "1 3 7 4", "1.2.3... 5.4.3... 2.1.g... 4...3.2.", "6 7 1 1", "3.3.1.3. 4.4.2.4. 5....7A. 5......."},
    {"sport", &sport, 2, 130, 49, aeolian, koto, sawLead, stab,
     "1 7 6 7", "5.5.7.5.4.3.4... 4...3...1....... 3.3.4.3.1.g.1... 4...5...4.3.1...",
     "6 7 1 3", "A...7.5.A....... 7...5.4.7....... 5.7.A.7.5.4.3.1. 3.......5......."},
    {"sport", &sport, 0, 126, 55, harmonic, clarinet, trumpet, stab,
     "1 1 4 5", "5.6.5.3. 1...3... 4.5.4.1. 7...5...", "6 4 1 5", "A...C... A...6... 5.4.3.5. 7...2..."},

    {"bus", &bus, 0, 96, 53, ionian, flute, vibraphone, guitar,
     "1 6 2 5", "5..3.5.. A..6.5.. 4..2.4.. 7..5....", "4 3 2 1", "6..A.6.. 5..7.5.. 4..6.4.. 3......."},
    {"bus", &bus, 1, 84, 48, ionian, organ, trumpet, guitar,
     "1 4 5 4", "5...3.5. 6...4.6. 7...5.2. 4.......", "6 4 1 5", "A.A.6... A.A.6.4. 5.5.3... 2......."},
    {"bus", &bus, 2, 100, 50, dorian, trumpet, flute, piano,
     "1 4 1 4", "5..5..3.1....... 6..6..4.1....... 7..7..5.3.4.5... 4.......6.......",
     "3 4 1 1", "7...5...3....... 6...4...1....... 5.4.3.1.3....... 1......."},
    {"bus", &bus, 0, 88, 51, lydian, vibraphone, clarinet, electricPiano,
     "1 2 1 2 6 2 5 1", "3..5.7.. 4..6.4.. 5...3... 6...4... A...6... 6.4.2... 7...5... 5.......",
     "6 3 2 1", "A...6... 7...5... 6.4.2.4. 5......."},
    {"bus", &bus, 1, 80, 55, ionian, kalimba, koto, electricPiano,
     "1 6 4 5", "3..2.1.. 1..f.... f..1.2.. 2.......", "4 1 2 5", "6..5.6.. 5..3.... 2..3.5.. 5......."},
    {"bus", &bus, 2, 104, 50, harmonic, accordion, clarinet, guitar,
     "1 1 5 5 5 5 1 1", "1.3.5... 6.5.3... 2.4.7... 5....... 7.5.4.2. 4....... 3.1.3.5. 1.......",
     "4 1 5 1", "6.4.6.A. 5.3.1... 7.5.2.4. 1......."},

    {"casual", &casual, 0, 96, 48, ionian, whistler, kalimba, electricPiano,
     "1 5 6 4", "3.3.5.3. 2...5... 1.1.3.1. 6....5..", "4 5 1 6", "A...6.A. 7...5... 5.6.5.3. 1......."},
    {"casual", &casual, 1, 108, 53, ionian, marimbaNote, whistler, ukulele,
     "1 3 4 5", "1.3.5.3. 5.3.7... 6.5.4.6. 5.......", "2 5 1 6", "4.6.4.2. 7.5.2... 3.5.3.1. 1...6..."},
    {"casual", &casual, 2, 100, 57, mixolydian, guitar, whistler, mutedGuitar,
     "1 7 4 4", "5.....65 4.....24 6...5.4. 1.......", "2 4 1 1", "4.4.6... A.6.4... 5.3.5.6. 5......."},
    {"casual", &casual, 0, 86, 52, aeolian, vibraphone, whistler, piano,
     "6 7 1 1", "3...1.3. 4...2.4. 5.4.3.1. 1.......", "4 5 6 7", "6...4... 5...2... A.6.3... 4......."},
    {"casual", &casual, 1, 104, 58, ionian, koto, whistler, ukulele,
     "1 6 2 5", "5.6.5.3. 3.2.1... 2.3.2.f. 2...5...", "4 5 3 6", "6...A... 5...2... 3.5.3... 3...1..."},
    {"casual", &casual, 2, 92, 55, dorian, clarinet, whistler, electricPiano,
     "1 4 7 3", "5..43... 4..6.4.. 2..4.2.. 3.......", "4 7 1 1", "A..6.4.. 7..4.2.. 5..3.4.5 1......."},

    {"menu", &lounge, 0, 104, 55, dorian, electricPiano, trumpet, guitar,
     "1 4 1 4", "5..5..7.5.4.3... 4.......3.4.6... 5..5..7.5.4.3... 1.......--3.4...",
     "3 7 4 1", "7...5...7...A... 7.......4....... 6...4...6...A... 5......."},
    {"menu", &lounge, 1, 92, 50, lydian, glassLead, vibraphone, electricPiano,
     "1 2 6 5", "5...7.5. 6...4... 3...5.6. 5.......", "4 3 2 1", "7.6.4... 7...5... 6.4.2... 3......."},
    {"lobbyMusic", &sport, 2, 112, 52, dorian, glassLead, electricPiano, electricPiano,
     "1 3 4 7", "1...5... 7...5... 6.5.4... 4...2...", "6 7 1 1", "3...5... 4...7... 5.4.3.1. 1......."},
    {"bankRoberyTrack", &heist, 0, 146, 52, harmonic, twangGuitar, trumpet, stab,
     "1 1 4 1", "1.....3. 5.6.5... 4.....6. 5.4.3...", "6 4 5 5", "A..A..6. 6..6..4. 7..5..2. 5......."},
    {"zombieMissionTrack", &undead, 0, 118, 49, phrygian, theremin, squareLead, organ,
     "1 2 1 7", "5.....4. 6....... 5...3... 2.......", "4 2 6 1", "A.....6. 6...4... 3...1... 1......."},
    {"zombieMissionFailTrack", &funeral, 0, 76, 48, harmonic, saxophone, clarinet, organ,
     "1 4 1 5", "5...5.5. 4...1... 3...2.1. 7.......", "6 4 5 1", "A...6... 6...4... 5.4.2... 1......."},
    {"pretparkSong", &fairground, 0, 172, 53, ionian, calliope, accordion, organ,
     "1 1 5 5 5 5 1 1", "3.4.5. 5.6.5. 4.5.7. 7..... 2.3.4. 4.5.4. 3.4.5. 5.....",
     "4 4 1 1 2 5 1 1", "A...6. 6.7.A. 5...3. 3.4.5. 4.6.4. 2.4.7. 1..... 1.....", 3},
};

// clang-format on

}  // namespace

// The array is hidden in the unnamed namespace, so other files reach the tunes through this view.
// Its size follows from the array: a new tune needs only its entry in the table, and a new style
// has to be defined above the table that points to it.
std::span<const Tune> songBook() {
    // Nothing is copied; the span stays valid as long as the program runs, because the array is
    // static. Initialisers of globals in other files should not call this, as the order in which
    // files are initialised is not fixed and the table may still be unfilled.
    return songs;
}

}  // namespace content
