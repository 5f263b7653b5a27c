#include "content/interface/rewardPictures.h"

#include <string>

#include "content/interface/style.h"

namespace content {

namespace {

constexpr float pixels = 2;  // to a unit

/// The shape that stands for a rarity, `size` times as large as a picture.
void drawShape(Drawing& d, int rarity, vec2 middle, float size, Ink ink) {
    const auto scaled = [&](std::vector<vec2> corners) {
        for (vec2& corner : corners) corner = middle + corner * size;
        return corners;
    };
    switch (rarity) {
        case 0:
            d.disc(middle, 34 * size, ink);
            break;
        case 1:
            d.shape(scaled({{0, 40}, {-40, 0}, {0, -40}, {40, 0}}), 3 * size, ink);
            break;
        case 2:
            d.shape(scaled({{0, 40}, {-35, 20}, {-35, -20}, {0, -40}, {35, -20}, {35, 20}}), 3 * size, ink);
            break;
        case 3:
            d.star(middle - vec2(0, 2) * size, 42 * size, ink);
            break;
        default:
            d.box(middle - 38 * size, middle + 38 * size, 12 * size, ink);
            d.arc(middle + vec2(0, 10) * size, 13 * size, -80, 130, 10 * size, ink::white);
            d.line(scaled({{8, 0}, {0, -8}}), 10 * size, ink::white)
                .disc(middle - vec2(0, 24) * size, 6 * size, ink::white);
    }
}

/// A white box with a bow, and the shape of its level on the front.
void drawPresent(Drawing& d, int level) {
    const Ink ink = rarityStyles[level].colour;
    d.ring({37, 80}, 10, 8, ink).ring({63, 80}, 10, 8, ink);
    d.box({18, 10}, {82, 56}, 5, 0xF3F0E6).box({12, 50}, {88, 72}, 5, ink::white);
    d.box({43, 54}, {57, 72}, 0, ink);
    drawShape(d, level, {50, 31}, 0.4f, ink);
}

/// How far an upgrade has come: a stripe for each step, and a star at the top.
void drawStage(Drawing& d, int stage) {
    constexpr int top = 3;
    constexpr Ink inks[top + 1] = {ink::steel, ink::teal, ink::purple, 0xE08A00};
    d.shape({{50, 6}, {14, 28}, {14, 92}, {86, 92}, {86, 28}}, 4, inks[stage]);
    if (stage == top) d.star({50, 54}, 30, ink::white);
    for (int stripe = 0; stripe <= stage && stage < top; ++stripe) {
        const float y = 50 + 10 * static_cast<float>(stage) - 20 * static_cast<float>(stripe);
        d.line({{32, y + 10}, {50, y}, {68, y + 10}}, 10, ink::white);
    }
}

/// A card for the workshop, with the shape of its rarity.
void drawCard(Drawing& d, int rarity) {
    const Ink ink = rarityStyles[rarity].colour;
    d.box({20, 6}, {80, 94}, 9, ink).box({28, 14}, {72, 86}, 5, ink::white);
    drawShape(d, rarity, {50, 50}, 0.44f, ink);
}

}  // namespace

void addRewardPictures(platform::Sprites& sprites) {
    const auto add = [&](const std::string& name, int number, void (*draw)(Drawing&, int)) {
        sprites.add(name + std::to_string(number), [=] {
            Drawing drawing;
            draw(drawing, number);
            return platform::spriteOf(drawing.draw(pixels));
        });
    };
    for (int stage = 0; stage < 4; ++stage) add("stage.", stage, drawStage);
    for (int level = 0; level < static_cast<int>(rarityStyles.size()); ++level) {
        const RarityStyle& style = rarityStyles[level];
        sprites.add(style.badge, [=, ink = style.colour] {
            Drawing drawing;
            drawShape(drawing, level, {50, 50}, 1, ink);
            return platform::spriteOf(drawing.draw(pixels));
        });
        add("reward.", level, drawPresent);
        add("upgrade.", level, drawCard);
    }
}

}  // namespace content
