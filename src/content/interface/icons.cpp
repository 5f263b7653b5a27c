/*
 * Holds the table of icons, each a name with a function that lays shapes on a Drawing of 100 by
 * 100 units. Pieces that come back in several icons, such as the car, the heart or the arrow, are
 * helpers that take a place, a size or an ink and add their shapes to the same Drawing. Since
 * later shapes cover earlier ones, the order of calls inside an icon decides what is in front.
 * Nothing can be cut out again, so holes are shapes in a darker ink. icons() makes the table on
 * its first call and hands out that one copy from then on.
 */
#include "content/interface/icons.h"

#include <cmath>

#include "content/interface/style.h"

namespace content {

using namespace ink;

namespace {

// Pieces that several icons share.

void car(Drawing& d, Ink body, float y = 0) {
    // The body comes after the cabin and hides its lower edge, and the windows and wheels go on
    // top of both. The wheels reach down to 26 - 11 = 15, moved by y, so -10 is the lowest shift
    // that still leaves the default rim of 5 inside the picture.
    d.shape({{26, 46 + y}, {36, 66 + y}, {66, 66 + y}, {78, 46 + y}}, 4, body);
    d.box({12, 26 + y}, {88, 50 + y}, 9, body);
    d.shape({{36, 48 + y}, {41, 60 + y}, {49, 60 + y}, {49, 48 + y}}, 1, sky);
    d.shape({{55, 48 + y}, {55, 60 + y}, {62, 60 + y}, {69, 48 + y}}, 1, sky);
    for (float x : {30.0f, 70.0f}) d.disc({x, 26 + y}, 11, navy).disc({x, 26 + y}, 5, white);
}

void person(Drawing& d, vec2 at, float size, Ink body) {
    // The place is a point in the upper body, with the head 30 sizes above it. The head ends at 30
    // - 13 = 17 and the rounded shoulders at 8 + 7 = 15, and the small gap between them is filled
    // by the rim, which sets the head apart.
    d.disc(at + vec2(0, 30) * size, 13 * size, cream);
    d.shape({at + vec2(-16, -14) * size, at + vec2(-13, 8) * size, at + vec2(13, 8) * size, at + vec2(16, -14) * size},
            7 * size, body);
}

void heart(Drawing& d, vec2 at, float size, Ink ink) {
    std::vector<vec2> corners;
    // Forty steps of 0.15708 make one full turn, and the outline closes itself from the last
    // corner to the first. The turn starts in the notch at 13 - 5 - 2 - 1 = 5 above the place and
    // has the lower tip halfway, 17 below it. The sides reach 16 out, so a size of 2.3 makes a
    // heart 73.6 wide. The power of 3 keeps the sign of the sine, which gives both halves.
    for (int i = 0; i < 40; ++i) {
        float t = static_cast<float>(i) * 0.15708f;
        corners.push_back(at +
                          size * vec2(16 * std::pow(std::sin(t), 3.0f),
                                      13 * std::cos(t) - 5 * std::cos(2 * t) - 2 * std::cos(3 * t) - std::cos(4 * t)));
    }
    d.shape(std::move(corners), 0, ink);
}

void arrow(Drawing& d, vec2 from, vec2 to, float width, Ink ink) {
    // The two ends must differ, since a zero length has no direction to normalise. The shaft stops
    // one width before the end, inside the head, which starts 1.3 widths before it. The head's
    // corner goes 0.4 widths past the given end and its rounding 0.15 more: with width 17 and an
    // end at x = 20, pointing left, the colour ends near x = 10.7.
    vec2 along = glm::normalize(to - from), aside(-along.y, along.x);
    d.line({from, to - along * width}, width, ink);
    d.shape({to + along * width * 0.4f, to - along * width * 1.3f + aside * width * 1.5f,
             to - along * width * 1.3f - aside * width * 1.5f},
            width * 0.15f, ink);
}

void speaker(Drawing& d) {
    // The cone ends at x = 53 with its rounding, which leaves the right side free for the cross of
    // "mute" and the waves of "sound".
    d.shape({{16, 40}, {30, 40}, {50, 22}, {50, 78}, {30, 60}, {16, 60}}, 3, white);
}

void bolt(Drawing& d, vec2 at, float size, Ink ink) {
    // With its rounding the bolt reaches 37 sizes up and down from its place. At 1.2 that is 44.4,
    // so around y = 50 it still leaves room for the default rim.
    d.shape({at + vec2(6, 34) * size, at + vec2(-18, -4) * size, at + vec2(-3, -4) * size, at + vec2(-8, -34) * size,
             at + vec2(18, 8) * size, at + vec2(3, 8) * size},
            3 * size, ink);
}

void questionMark(Drawing& d, vec2 at, float size, Ink ink) {
    // The hook runs from the left over the top and ends at 130 degrees, about {11.5, 4.4} from the
    // place. The stem starts at {9, 4} with the same width, so the round ends melt into one
    // stroke. The stem ends at -16.5 and the dot begins at -21, which keeps them apart.
    d.arc(at + vec2(0, 14) * size, 15 * size, -80, 130, 11 * size, ink);
    d.line({at + vec2(9, 4) * size, at + vec2(0, -5) * size, at + vec2(0, -11) * size}, 11 * size, ink);
    d.disc(at + vec2(0, -28) * size, 7 * size, ink);
}

void present(Drawing& d, Ink paper, Ink ribbon) {
    // The ribbon is laid over box and lid together, up to the lid's top at 68. The loops reach
    // down to 77 - 12.5 = 64.5, so they overlap the lid and do not float above it.
    d.box({18, 14}, {82, 56}, 6, paper).box({12, 50}, {88, 68}, 5, paper);
    d.box({43, 14}, {57, 68}, 1, ribbon);
    d.ring({37, 77}, 9, 7, ribbon).ring({63, 77}, 9, 7, ribbon);
}

/// Its tip is the place, at the middle of the lower edge.
void pin(Drawing& d, Ink ink) {
    // The two upper corners lie 26.7 from the middle of the disc, within its radius of 28, so the
    // point grows out of the round head without a step.
    d.shape({{24, 58}, {76, 58}, {50, 8}}, 4, ink).disc({50, 64}, 28, ink).disc({50, 64}, 11, white);
}

void lens(Drawing& d) {
    // The handle goes first because its upper end is only 28.3 from the middle of the glass, whose
    // radius is 32, and is hidden under it.
    d.line({{62, 38}, {84, 14}}, 14, brown).disc({42, 58}, 32, white).disc({42, 58}, 24, sky);
    // This bar alone makes the minus sign of "further".
    d.line({{28, 58}, {56, 58}}, 8, navy);
}

void flame(Drawing& d, vec2 at, float size) {
    // Both flames have their lowest corners 20 sizes below the place, but the outer one is rounded
    // by 7 and the inner by 4, so an orange edge 3 sizes wide remains beneath the yellow.
    d.shape({at + vec2(0, 36) * size, at + vec2(-20, 2) * size, at + vec2(-14, -20) * size, at + vec2(14, -20) * size,
             at + vec2(20, 2) * size, at + vec2(10, 12) * size},
            7 * size, orange);
    d.shape({at + vec2(0, 12) * size, at + vec2(-8, -8) * size, at + vec2(-5, -20) * size, at + vec2(6, -20) * size,
             at + vec2(9, -6) * size},
            4 * size, yellow);
}

void gear(Drawing& d) {
    for (int i = 0; i < 8; ++i) {
        // An eighth of a turn, 0.7854, for each of the eight teeth.
        float angle = static_cast<float>(i) * 0.7854f;
        vec2 way(std::sin(angle), std::cos(angle));
        // The teeth start 18 from the middle, well under the disc of 29 that follows, and end at
        // 35 + 7.5 = 42.5, so 13.5 of each shows.
        d.line({vec2(50) + way * 18.0f, vec2(50) + way * 35.0f}, 15, white);
    }
    d.disc({50, 50}, 29, white).disc({50, 50}, 12, steel);
}

void shield(Drawing& d, Ink ink) {
    d.shape({{50, 88}, {18, 76}, {18, 46}, {30, 24}, {50, 12}, {70, 24}, {82, 46}, {82, 76}}, 4, ink);
}

void globe(Drawing& d) {
    // Nothing trims the land to the ball, so its corners have to stay near or inside the radius of
    // 36, rounding included: {30, 72} lies 29.7 out and reaches 33.7.
    d.disc({50, 50}, 36, blue);
    d.shape({{30, 72}, {24, 52}, {38, 44}, {50, 56}, {46, 74}}, 4, green);
    d.shape({{56, 44}, {52, 30}, {62, 20}, {74, 34}, {72, 50}}, 4, green);
}

void paper(Drawing& d) {
    d.box({24, 12}, {76, 88}, 6, white);
    for (float y : {70.0f, 54.0f, 38.0f}) d.line({{36, y}, {64, y}}, 6, grey);
}

void alien(Drawing& d, Ink skin) {
    d.shape({{50, 14}, {18, 50}, {22, 78}, {50, 88}, {78, 78}, {82, 50}}, 6, skin);
    // The eyes mirror each other around x = 50: each x of one is 100 minus the x of the other, as
    // with 28 and 72, so a change to one belongs in both.
    d.shape({{28, 60}, {42, 48}, {40, 40}, {28, 48}}, 3, dark).shape({{72, 60}, {58, 48}, {60, 40}, {72, 48}}, 3, dark);
}

}  // namespace

const std::vector<Icon>& icons() {
    // A name here is the sprite's name without its "icon." in front: the gallery asks for
    // "icon.play" where the table has "play". Renaming an entry therefore means changing each
    // place that asks for it. The functions capture nothing and depend only on the Drawing they
    // are given.
    static const std::vector<Icon> all = {
        // Screens
        {"settings", [](Drawing& d) { gear(d); }},
        {"back",
         [](Drawing& d) {
             arrow(d, {80, 50}, {20, 50}, 17, white);
         }},
        {"forward",
         [](Drawing& d) {
             arrow(d, {20, 50}, {80, 50}, 17, white);
         }},
        {"close",
         [](Drawing& d) {
             d.line({{26, 26}, {74, 74}}, 17, white).line({{26, 74}, {74, 26}}, 17, white);
         }},
        {"check",
         [](Drawing& d) {
             d.line({{20, 50}, {42, 28}, {80, 72}}, 17, white);
         }},
        {"play",
         [](Drawing& d) {
             // The triangle looks centred because its centre of mass is, with (32 + 32 + 80) / 3 =
             // 48; its middle between left and right edge would be 56.
             d.shape({{32, 22}, {32, 78}, {80, 50}}, 7, white);
         }},
        {"pause",
         [](Drawing& d) {
             d.box({24, 20}, {43, 80}, 6, white).box({57, 20}, {76, 80}, 6, white);
         }},
        {"again",
         [](Drawing& d) {
             // The ring stays open for 80 degrees at the top. It ends at 320 degrees, near {32.6,
             // 68.7}, and that is where the arrowhead is set, its back at x = 33 and its tip
             // towards the gap.
             d.arc({50, 48}, 27, 40, 320, 13, white);
             d.shape({{33, 88}, {33, 56}, {58, 72}}, 3, white);
         }},
        {"home",
         [](Drawing& d) {
             d.box({24, 14}, {76, 54}, 5, white).shape({{12, 50}, {50, 84}, {88, 50}}, 4, orange);
             d.box({42, 14}, {58, 40}, 3, brown);
         }},
        {"garage",
         [](Drawing& d) {
             d.shape({{10, 60}, {50, 88}, {90, 60}, {90, 14}, {10, 14}}, 3, grey).box({18, 14}, {82, 58}, 3, navy);
             // The car is 76 wide and the opening 64, so it covers the door frame and appears to
             // stand in front of it.
             car(d, red, -4);
         }},
        {"quests",
         [](Drawing& d) {
             d.box({20, 10}, {80, 84}, 8, brown).box({28, 16}, {72, 76}, 4, cream).box({36, 74}, {64, 92}, 5, grey);
             d.line({{37, 46}, {47, 34}, {64, 60}}, 9, green);
         }},
        {"prizeMachine",
         [](Drawing& d) {
             d.box({14, 12}, {76, 88}, 10, red).box({22, 42}, {68, 72}, 5, white).box({26, 20}, {64, 32}, 4, yellow);
             d.line({{80, 34}, {88, 40}, {88, 62}}, 7, grey).disc({88, 68}, 8, yellow);
             d.star({34, 56}, 9, yellow);
             // At size 0.55 the heart is 17.6 wide, from 48.2 to 65.8, which fits beside the star
             // in the window that ends at 68.
             heart(d, {57, 57}, 0.55f, red);
         }},
        {"online",
         [](Drawing& d) {
             person(d, {28, 40}, 0.85f, green);
             person(d, {72, 40}, 0.85f, orange);
             // The middle figure comes last and is larger, so it stands in front of the other two.
             person(d, {50, 32}, 1.1f, blue);
         }},
        {"leaderboard",
         [](Drawing& d) {
             // The middle step is laid last and is one unit wider on both sides than the room
             // between its neighbours, so no seam shows.
             d.box({12, 12}, {38, 40}, 3, grey).box({62, 12}, {88, 32}, 3, brown).box({37, 12}, {63, 56}, 3, yellow);
             d.star({50, 76}, 15, yellow);
         }},
        {"trophy",
         [](Drawing& d) {
             // The handles are whole rings. The cup is drawn after them and hides their inner
             // halves.
             d.ring({26, 66}, 12, 8, yellow).ring({74, 66}, 12, 8, yellow).box({34, 10}, {66, 22}, 4, brown);
             d.line({{50, 22}, {50, 44}}, 11, yellow)
                 .shape({{28, 84}, {32, 56}, {50, 42}, {68, 56}, {72, 84}}, 4, yellow);
             d.star({50, 68}, 11, white);
         }},
        {"crown",
         [](Drawing& d) {
             d.shape({{18, 24}, {14, 68}, {34, 50}, {50, 78}, {66, 50}, {86, 68}, {82, 24}}, 4, yellow);
             d.disc({50, 36}, 7, red).disc({30, 34}, 5, blue).disc({70, 34}, 5, blue);
         }},
        {"video",
         [](Drawing& d) {
             d.box({12, 20}, {88, 80}, 10, red).shape({{42, 35}, {42, 65}, {67, 50}}, 3, white);
         }},
        {"gift", [](Drawing& d) { present(d, purple, yellow); }},
        {"coin",
         [](Drawing& d) {
             d.disc({50, 50}, 40, orange).disc({50, 50}, 32, yellow);
             d.star({50, 50}, 20, orange);
         }},
        {"ruby",
         [](Drawing& d) {
             d.shape({{26, 78}, {74, 78}, {90, 56}, {50, 14}, {10, 56}}, 3, red);
             d.shape({{36, 56}, {64, 56}, {50, 22}}, 1, pink).shape({{34, 74}, {66, 74}, {60, 62}, {40, 62}}, 1, pink);
         }},
        {"card",
         [](Drawing& d) {
             d.box({22, 12}, {78, 88}, 9, blue).box({30, 20}, {70, 80}, 5, white);
             d.star({50, 50}, 17, yellow);
         }},
        {"lock",
         [](Drawing& d) {
             // The bow is the upper half of a ring and ends at x = 31 and x = 69, where two
             // straight lines carry it down to y = 46. That is below the top of the body at 54, so
             // the body drawn next covers their ends.
             d.arc({50, 56}, 19, -90, 90, 12, grey)
                 .line({{31, 56}, {31, 46}}, 12, grey)
                 .line({{69, 56}, {69, 46}}, 12, grey);
             d.box({22, 14}, {78, 54}, 8, yellow).disc({50, 37}, 7, brown).line({{50, 34}, {50, 26}}, 6, brown);
         }},
        {"new",
         [](Drawing& d) {
             d.disc({50, 50}, 38, red).line({{50, 70}, {50, 48}}, 13, white).disc({50, 30}, 7, white);
         }},
        {"spray",
         [](Drawing& d) {
             d.box({34, 10}, {70, 60}, 8, teal).box({42, 60}, {62, 74}, 4, grey).box({40, 28}, {64, 44}, 2, white);
             d.disc({24, 74}, 5, yellow).disc({14, 84}, 5, pink).disc({12, 66}, 5, sky);
         }},
        {"shirt",
         [](Drawing& d) {
             d.shape(
                 {{34, 84}, {66, 84}, {94, 64}, {82, 46}, {72, 52}, {72, 14}, {28, 14}, {28, 52}, {18, 46}, {6, 64}}, 5,
                 orange);
             d.disc({50, 86}, 11, cream);
         }},
        {"steering",
         [](Drawing& d) {
             d.ring({50, 50}, 34, 11, grey).line({{20, 52}, {80, 52}}, 9, grey).line({{50, 50}, {50, 20}}, 9, grey);
             d.disc({50, 50}, 12, white);
         }},
        {"runner",
         [](Drawing& d) {
             d.disc({64, 84}, 11, cream).line({{56, 66}, {44, 42}}, 16, sky);
             d.line({{56, 62}, {76, 54}, {86, 64}}, 8, cream).line({{50, 62}, {30, 64}, {22, 50}}, 8, cream);
             d.line({{46, 40}, {66, 30}, {62, 10}}, 10, blue).line({{42, 40}, {30, 22}, {10, 22}}, 10, blue);
         }},
        {"swimmer",
         [](Drawing& d) {
             d.disc({74, 58}, 12, cream)
                 .line({{58, 50}, {30, 42}}, 15, red)
                 .line({{56, 54}, {40, 74}, {64, 80}}, 9, cream);
             // Two waves made of straight pieces, 14 along and 8 up or down each; the round joints
             // of the line soften them.
             for (float y : {28.0f, 12.0f})
                 d.line({{8, y}, {22, y + 8}, {36, y}, {50, y + 8}, {64, y}, {78, y + 8}, {92, y}}, 8, sky);
         }},
        {"hubcap",
         [](Drawing& d) {
             d.disc({50, 50}, 42, navy).disc({50, 50}, 31, grey);
             // A step of 1.2566 is a fifth of a turn. The limit lies just below the full turn of
             // 6.283, so the loop ends after five spokes and does not draw a sixth over the first.
             for (float turn = 0; turn < 6.2f; turn += 1.2566f)
                 d.line({{50, 50}, vec2(50) + 24.0f * vec2(std::sin(turn), std::cos(turn))}, 9, white);
             d.disc({50, 50}, 9, yellow);
         }},
        {"wrench",
         [](Drawing& d) {
             // The arc leaves out the quarter from 0 to 90 degrees, so the jaws open to the upper
             // right, in line with the handle.
             d.line({{26, 24}, {62, 60}}, 17, grey).arc({70, 70}, 15, 90, 360, 12, grey).disc({26, 24}, 5, navy);
         }},

        // Settings
        {"mute",
         [](Drawing& d) {
             speaker(d), d.line({{62, 38}, {86, 62}}, 9, red).line({{62, 62}, {86, 38}}, 9, red);
         }},
        {"sound",
         [](Drawing& d) {
             // Angles go clockwise from the top, so 45 to 135 is the quarter to the right of the
             // speaker.
             speaker(d), d.arc({50, 50}, 17, 45, 135, 8, white).arc({50, 50}, 33, 45, 135, 8, white);
         }},
        {"music",
         [](Drawing& d) {
             d.line({{38, 28}, {38, 78}, {76, 84}, {76, 36}}, 9, white)
                 .disc({28, 26}, 12, white)
                 .disc({66, 33}, 12, white);
         }},
        {"battery",
         [](Drawing& d) {
             d.box({14, 28}, {80, 72}, 7, white).box({80, 40}, {90, 60}, 3, white).box({21, 35}, {73, 65}, 4, navy);
             // The charge fills 22 of the 44 units that lie between even margins of 4 in the dark
             // part, from 25 to 69, so it reads as half full.
             d.box({25, 39}, {47, 61}, 2, green);
         }},
        {"angledView",
         [](Drawing& d) {
             // Three sides of a block that share the corner {50, 42}. Their edges are the same
             // lines, and the rounding of 2 makes them overlap, so no gap opens between them.
             d.shape({{50, 82}, {14, 62}, {50, 42}, {86, 62}}, 2, green)
                 .shape({{14, 62}, {14, 34}, {50, 14}, {50, 42}}, 2, brown);
             d.shape({{50, 42}, {50, 14}, {86, 34}, {86, 62}}, 2, orange);
         }},
        {"topView",
         [](Drawing& d) {
             d.box({14, 14}, {86, 86}, 6, green).box({42, 14}, {58, 86}, 0, grey).box({14, 42}, {86, 58}, 0, grey);
             d.box({44, 22}, {56, 40}, 3, red);
         }},
        {"classic",
         [](Drawing& d) {
             // The dark ring is 13 wide and the grey one over it 8, which leaves a dark edge of
             // 2.5 inside and outside.
             d.ring({50, 50}, 31, 13, navy).ring({50, 50}, 31, 8, grey).disc({50, 50}, 10, grey);
             d.line({{20, 50}, {80, 50}}, 9, grey).line({{50, 50}, {50, 20}}, 9, grey);
         }},
        {"language",
         [](Drawing& d) {
             d.box({10, 34}, {62, 84}, 10, white).shape({{20, 38}, {20, 22}, {38, 36}}, 2, white);
             d.box({44, 22}, {92, 64}, 10, yellow).shape({{84, 28}, {84, 10}, {66, 26}}, 2, yellow);
             d.line({{26, 48}, {36, 72}, {46, 48}}, 6, navy).line({{30, 56}, {42, 56}}, 5, navy);
             d.line({{58, 50}, {80, 50}}, 5, navy)
                 .line({{69, 57}, {69, 50}, {58, 34}}, 5, navy)
                 .line({{69, 50}, {80, 34}}, 5, navy);
         }},
        {"credits",
         [](Drawing& d) {
             d.disc({50, 50}, 38, blue).disc({50, 72}, 7, white).line({{50, 54}, {50, 30}}, 13, white);
         }},
        {"privacy",
         [](Drawing& d) {
             shield(d, blue), d.line({{36, 50}, {47, 38}, {66, 62}}, 10, white);
         }},
        {"terms", [](Drawing& d) { paper(d); }},
        {"globe", [](Drawing& d) { globe(d); }},
        {"link",
         [](Drawing& d) {
             d.box({14, 14}, {72, 72}, 8, white).box({25, 25}, {61, 61}, 3, navy);
             arrow(d, {46, 42}, {84, 84}, 12, yellow);
         }},

        // A run
        {"star",
         [](Drawing& d) {
             // The tips are rounded outwards by 0.07 of the radius, so the top one reaches 48 + 42
             // + 2.9 = 92.9. The red and blue stars share these numbers and change size together
             // with this one only if all three are edited.
             d.star({50, 48}, 42, yellow);
         }},
        {"starRed",
         [](Drawing& d) {
             d.star({50, 48}, 42, red).star({50, 48}, 19, white);
         }},
        {"starBlue",
         [](Drawing& d) {
             d.star({50, 48}, 42, blue).star({50, 48}, 19, white);
         }},
        {"alien", [](Drawing& d) { alien(d, green); }},
        {"alienPurple", [](Drawing& d) { alien(d, purple); }},
        {"heart",
         [](Drawing& d) {
             heart(d, {50, 52}, 2.3f, red), d.disc({33, 64}, 6, pink);
         }},
        {"heartEmpty",
         [](Drawing& d) {
             heart(d, {50, 52}, 2.3f, steel);
         }},
        {"exitCar",
         [](Drawing& d) {
             // The arrow starts on the door and leads away from it. "enterCar" has the door on the
             // other side and an arrow that ends on it, so the two can be told apart by place as
             // well as direction.
             d.box({12, 14}, {50, 86}, 5, steel).box({20, 48}, {42, 78}, 3, sky).disc({40, 40}, 4, yellow);
             arrow(d, {46, 50}, {88, 50}, 14, green);
         }},
        {"enterCar",
         [](Drawing& d) {
             d.box({50, 14}, {88, 86}, 5, steel).box({58, 48}, {80, 78}, 3, sky).disc({60, 40}, 4, yellow);
             arrow(d, {10, 50}, {54, 50}, 14, green);
         }},
        {"swapCar",
         [](Drawing& d) {
             arrow(d, {18, 66}, {84, 66}, 14, yellow);
             arrow(d, {82, 34}, {16, 34}, 14, sky);
         }},
        {"shoot",
         [](Drawing& d) {
             d.ring({50, 50}, 28, 10, white).disc({50, 50}, 7, red);
             // Each bar runs from 22 to 41 from the middle and so crosses the ring, which covers
             // 23 to 33.
             for (vec2 way : {vec2(0, 1), vec2(0, -1), vec2(1, 0), vec2(-1, 0)})
                 d.line({vec2(50) + way * 22.0f, vec2(50) + way * 41.0f}, 10, white);
         }},
        {"policeCar",
         [](Drawing& d) {
             car(d, white, -4), d.box({12, 30}, {88, 38}, 2, blue);
             // With the shift of -4 the roof ends at 66, so lamps that start at 62 sit on it. They
             // meet at x = 51, and a change to the car's shift has to move them and the blue band
             // too.
             d.box({38, 62}, {51, 74}, 3, red).box({51, 62}, {64, 74}, 3, blue);
         }},
        {"boost",
         [](Drawing& d) {
             bolt(d, {50, 50}, 1.2f, yellow);
         }},
        {"car", [](Drawing& d) { car(d, red); }},
        {"wreck",
         [](Drawing& d) {
             // The flame is laid after the car. It starts near y = 47.8 and the lowered roof ends
             // at 60, so it burns in front of the cabin.
             car(d, steel, -10), flame(d, {50, 68}, 0.75f);
         }},
        {"timer",
         [](Drawing& d) {
             d.box({43, 80}, {57, 94}, 3, grey).disc({50, 45}, 37, grey).disc({50, 45}, 28, white);
             d.line({{50, 64}, {50, 45}, {62, 38}}, 7, red);
         }},
        {"arrow",
         [](Drawing& d) {
             // The corner at {50, 34} lies above the two lower ones and makes the notch in the
             // tail.
             d.shape({{50, 88}, {18, 20}, {50, 34}, {82, 20}}, 4, yellow);
         }},
        {"stick",
         [](Drawing& d) {
             d.shape({{3, 50}, {21, 66}, {21, 34}}, 3, yellow).shape({{97, 50}, {79, 66}, {79, 34}}, 3, yellow);
             d.disc({50, 50}, 27, blue).disc({50, 53}, 17, cream);
         }},
        {"hand",
         [](Drawing& d) {
             d.box({26, 10}, {76, 50}, 14, cream).line({{42, 44}, {42, 82}}, 13, cream);
             for (float x : {54.0f, 65.0f}) d.line({{x, 44}, {x, 54}}, 11, cream);
             d.line({{30, 30}, {20, 46}}, 12, cream);
         }},

        // Power-ups, in their order
        {"item.heart",
         [](Drawing& d) {
             // The same heart as "heart", so the two match in size; the white cross alone marks
             // the power-up.
             heart(d, {50, 52}, 2.3f, red),
                 d.line({{50, 70}, {50, 36}}, 11, white).line({{33, 53}, {67, 53}}, 11, white);
         }},
        {"item.armour",
         [](Drawing& d) {
             shield(d, grey), d.shape({{50, 78}, {28, 70}, {28, 48}, {50, 24}}, 2, white);
         }},
        {"item.engine",
         [](Drawing& d) {
             d.box({22, 22}, {74, 62}, 5, red).box({32, 62}, {64, 76}, 4, grey).box({74, 32}, {88, 52}, 3, grey);
             d.box({10, 36}, {22, 48}, 3, grey), bolt(d, {48, 42}, 0.5f, yellow);
         }},
        {"item.speed",
         [](Drawing& d) {
             d.shape({{30, 78}, {30, 42}, {84, 34}, {88, 24}, {84, 18}, {30, 18}, {26, 26}}, 4, orange);
             d.line({{30, 17}, {84, 17}}, 8, white)
                 .line({{44, 54}, {56, 60}}, 6, white)
                 .line({{52, 46}, {64, 52}}, 6, white);
             for (float y : {34.0f, 52.0f, 70.0f}) d.line({{6, y}, {18, y}}, 7, sky);
         }},
        {"item.gloves",
         [](Drawing& d) {
             d.disc({54, 58}, 28, red)
                 .disc({30, 46}, 13, red)
                 .box({40, 14}, {76, 34}, 5, white)
                 .arc({56, 58}, 16, 200, 300, 5, dark);
         }},
        {"item.bullBar",
         [](Drawing& d) {
             d.box({12, 28}, {88, 42}, 6, grey).box({12, 56}, {88, 70}, 6, grey);
             for (float x : {26.0f, 50.0f, 74.0f}) d.line({{x, 22}, {x, 78}}, 12, grey);
         }},
        {"item.jetpack",
         [](Drawing& d) {
             // The flames reach up to 39.5 and the tanks, drawn after them, begin at 30, so only
             // the lower parts show beneath.
             flame(d, {32, 18}, 0.5f), flame(d, {68, 18}, 0.5f);
             d.box({20, 30}, {44, 86}, 12, sky).box({56, 30}, {80, 86}, 12, sky).box({40, 48}, {60, 66}, 3, steel);
         }},
        {"item.rocket",
         [](Drawing& d) {
             flame(d, {28, 28}, 0.55f);
             d.shape({{84, 84}, {58, 78}, {32, 48}, {48, 32}, {78, 58}}, 5, white).disc({62, 62}, 8, sky);
             d.shape({{34, 50}, {20, 52}, {34, 66}}, 3, red).shape({{50, 34}, {52, 20}, {66, 34}}, 3, red);
         }},
        {"item.none",  // the crate that brings one
         [](Drawing& d) {
             // The plank runs between the corners of the dark panel, and its round ends merge with
             // the frame of the same ink.
             d.box({18, 18}, {82, 82}, 6, steel).box({30, 30}, {70, 70}, 2, navy).line({{30, 30}, {70, 70}}, 11, steel);
         }},

        // Missions on the map, and what happens in the streets
        {"mission.army",
         [](Drawing& d) {
             d.box({14, 26}, {86, 48}, 11, green)
                 .box({32, 46}, {64, 66}, 6, green)
                 .line({{62, 58}, {90, 64}}, 8, green),
                 d.star({48, 56}, 8, white);
             for (float x : {28.0f, 43.0f, 58.0f, 73.0f}) d.disc({x, 30}, 6, navy);
         }},
        {"mission.airport",
         [](Drawing& d) {
             d.line({{50, 18}, {50, 82}}, 15, white)
                 .shape({{50, 62}, {10, 38}, {10, 30}, {50, 42}, {90, 30}, {90, 38}}, 2, sky);
             d.shape({{50, 28}, {32, 16}, {68, 16}}, 2, sky);
         }},
        {"mission.fire",
         [](Drawing& d) {
             flame(d, {50, 44}, 1.3f);
         }},
        {"mission.zombie",
         [](Drawing& d) {
             d.box({22, 18}, {78, 84}, 16, green)
                 .disc({37, 58}, 10, white)
                 .disc({64, 56}, 8, white)
                 .disc({37, 58}, 4, dark)
                 .disc({64, 56}, 3, dark);
             d.line({{34, 34}, {66, 34}}, 7, dark)
                 .line({{44, 34}, {44, 40}}, 5, white)
                 .line({{58, 34}, {58, 28}}, 5, white);
         }},
        {"mission.race",
         [](Drawing& d) {
             d.line({{20, 10}, {20, 88}}, 8, grey).box({24, 40}, {88, 86}, 2, white);
             // Four by three squares of 16 by 15.3 fill the flag from x = 24 to 88 and up to 85.9,
             // just under its top at 86. Only squares with an odd sum are drawn, six of the
             // twelve, and the white flag shows through as the others.
             for (int x = 0; x < 4; ++x)
                 for (int y = 0; y < 3; ++y)
                     if ((x + y) % 2) d.box({24 + x * 16, 40 + y * 15.3f}, {40 + x * 16, 55.3f + y * 15.3f}, 0, dark);
         }},
        {"mission.clown",
         [](Drawing& d) {
             d.disc({22, 56}, 16, orange).disc({78, 56}, 16, orange).disc({50, 48}, 32, cream).disc({50, 46}, 9, red);
             // An arc from 110 to 250 degrees passes through 180, straight down, and so curves up
             // at both ends as a smile.
             d.disc({38, 60}, 5, dark).disc({62, 60}, 5, dark).arc({50, 46}, 18, 110, 250, 7, red);
         }},
        {"mission.bank",
         [](Drawing& d) {
             d.shape({{10, 62}, {50, 88}, {90, 62}}, 3, white).box({12, 12}, {88, 24}, 3, white);
             for (float x : {24.0f, 41.0f, 59.0f, 76.0f}) d.line({{x, 26}, {x, 56}}, 9, white);
             d.disc({50, 71}, 6, yellow);
         }},
        {"mission.unknown",
         [](Drawing& d) {
             questionMark(d, {50, 52}, 1.2f, yellow);
         }},
        {"taxi",
         [](Drawing& d) {
             car(d, yellow, -4), d.box({38, 62}, {62, 76}, 3, white);
         }},
        {"tractor",
         [](Drawing& d) {
             // Both wheels stand on the same ground: 32 - 20 = 12 for the large one and 24 - 12 =
             // 12 for the small one. A new radius needs a new height.
             d.box({30, 34}, {86, 58}, 5, green)
                 .box({26, 54}, {54, 82}, 4, sky)
                 .disc({34, 32}, 20, navy)
                 .disc({34, 32}, 9, yellow)
                 .disc({76, 24}, 12, navy)
                 .disc({76, 24}, 5, yellow);
         }},
        {"bomb",
         [](Drawing& d) {
             // The fuse ends at 360 degrees, right above its middle at {76, 86}, and the spark is
             // set beside that end.
             d.disc({46, 42}, 32, navy).box({56, 66}, {70, 80}, 3, grey).arc({76, 74}, 12, 200, 360, 6, brown),
                 d.star({82, 86}, 11, yellow, 6);
         }},
        {"cowboy",
         [](Drawing& d) {
             d.shape({{30, 40}, {34, 76}, {50, 70}, {66, 76}, {70, 40}}, 5, brown)
                 .box({6, 30}, {94, 42}, 6, brown)
                 .box({31, 42}, {69, 50}, 1, yellow);
         }},
        {"garbage",
         [](Drawing& d) {
             d.box({24, 12}, {76, 68}, 6, green).box({16, 66}, {84, 80}, 5, green).box({40, 78}, {60, 90}, 4, green);
             for (float x : {38.0f, 50.0f, 62.0f}) d.line({{x, 22}, {x, 56}}, 5, navy);
         }},
        {"buyMore",
         [](Drawing& d) {
             d.box({18, 6}, {82, 94}, 9, steel)
                 .line({{32, 50}, {68, 50}}, 14, yellow)
                 .line({{50, 32}, {50, 68}}, 14, yellow);
         }},
        {"mapPin", [](Drawing& d) { pin(d, red); }},
        {"mapPinMission", [](Drawing& d) { pin(d, purple); }},
        {"nearer",
         [](Drawing& d) {
             lens(d);
             // An upright bar as long and as wide as the level one in lens, crossing it at y = 58,
             // turns the minus into a plus. "further" uses lens itself as its function, so changes
             // to that helper show in both.
             d.line({{42, 44}, {42, 72}}, 8, navy);
         }},
        {"further", lens},
        {"aim",
         [](Drawing& d) {
             d.ring({50, 50}, 26, 8, white);
             // Each turn draws two bars: -1 the left and the lower, 1 the right and the upper.
             for (float side : {-1.0f, 1.0f})
                 d.line({{50 + side * 20, 50}, {50 + side * 42, 50}}, 8, white)
                     .line({{50, 50 + side * 20}, {50, 50 + side * 42}}, 8, white);
         }},
        {"package",
         [](Drawing& d) {
             // The half ring only gives the canopy its round top; the shape laid over it fills the
             // inside, and the cords start at y = 62 and end at 34, within the crate that reaches
             // up to 38 and is drawn after them.
             d.arc({50, 62}, 30, -90, 90, 8, orange)
                 .shape({{20, 64}, {50, 90}, {80, 64}}, 4, orange)
                 .line({{22, 62}, {40, 34}}, 4, white)
                 .line({{78, 62}, {60, 34}}, 4, white)
                 .box({32, 8}, {68, 38}, 3, brown)
                 .box({32, 20}, {68, 26}, 0, yellow);
         }},
    };
    return all;
}

}  // namespace content
