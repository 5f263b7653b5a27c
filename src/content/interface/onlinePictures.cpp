/*
 * Draws the rank shields, a wheel and a plus sign in units and registers, under a name for each, a
 * function that turns the finished drawing into a sprite. The rank number alone decides a shield:
 * divided by three it picks the metal, and the remainder gives the chevrons, except that the last
 * rank bears a gem. These functions hold their rank by value, so they don't lean on the loop that
 * made them.
 */
#include "content/interface/onlinePictures.h"

#include <cmath>
#include <string>

#include "content/interface/style.h"

namespace content {

namespace {

constexpr float pixels = 2;  // to a unit

struct Metal {
    Ink face, rim;
};
constexpr Metal metals[] = {
    {0x9C5B37, 0xE39A66}, {0x7C89A8, 0xCFDAF2}, {0xC78A12, 0xFFD44F}, {0x1D9482, 0x68EBD2}, {0x3D7BE0, 0xA5D2FF}};

void shield(Drawing& d, Ink ink, float margin) {
    const float m = margin;
    // The lower tip rises by 1.3 margins, since a sharp corner must move further than a side to
    // keep the rim about even.
    d.shape({{50, 8 + m * 1.3f},
             {16 + m, 32 + m * 0.6f},
             {12 + m, 84 - m},
             {50, 94 - m},
             {88 - m, 84 - m},
             {84 - m, 32 + m * 0.6f}},
            4, ink);
}

}  // namespace

void addOnlinePictures(platform::Sprites& sprites) {
    constexpr int perMetal = 3, count = 13;
    for (int rank = 0; rank < count; ++rank)
        sprites.add("rank." + std::to_string(rank), [rank] {
            // Rank 12 gives 12 / 3 = 4, the last of the five metals, so a higher count needs
            // another metal too.
            const Metal& metal = metals[rank / perMetal];
            Drawing d;
            shield(d, metal.rim, 0);
            shield(d, metal.face, 9);
            if (rank == count - 1) {
                d.shape({{50, 28}, {28, 56}, {38, 70}, {62, 70}, {72, 56}}, 2, ink::white);
            } else {
                const int chevrons = rank % perMetal + 1;
                // Keeps the stack balanced around 42: three chevrons lie at 58, 42 and 26, two at
                // 50 and 34, one at 42.
                const float first = 42 + 8 * static_cast<float>(chevrons - 1);
                for (int i = 0; i < chevrons; ++i) {
                    const float y = first - 16 * static_cast<float>(i);
                    d.line({{33, y + 10}, {50, y}, {67, y + 10}}, 8, ink::white);
                }
            }
            return platform::spriteOf(d.draw(pixels));
        });
    sprites.add("hubcap", [] {
        Drawing d;
        d.disc({50, 50}, 44, ink::steel).disc({50, 50}, 34, ink::white).disc({50, 50}, 27, ink::grey);
        for (int i = 0; i < 5; ++i) {
            // A fifth of a full turn for each spoke; at 28 long they reach past the grey disc of
            // 27 into the white ring.
            const float angle = 1.2566f * static_cast<float>(i);
            d.line({{50, 50}, {50 + 28 * std::sin(angle), 50 + 28 * std::cos(angle)}}, 10, ink::white);
        }
        d.disc({50, 50}, 9, ink::yellow);
        return platform::spriteOf(d.draw(pixels));
    });
    sprites.add("plus", [] {
        Drawing d;
        d.line({{50, 20}, {50, 80}}, 18, ink::white).line({{20, 50}, {80, 50}}, 18, ink::white);
        return platform::spriteOf(d.draw(pixels));
    });
}

}  // namespace content
