#pragma once

#include <cstdint>

#include "platform/image/image.h"

/// The colours that models are made of. A palette gives each slot its colour, so a theme, a paint job, a skin or a
/// burnt wreck is another palette for the same model. Name, then the colour in the plain palette; a third value is its
/// glow, a fourth says when it shines. Add new slots at the end of their group; there may be 128.
// clang-format off
#define MODEL_SLOTS(SLOT)                                                                             \
    /* anything */                                                                                    \
    SLOT(white, 0xF4F1E8) SLOT(lightGrey, 0xC4C3BE) SLOT(grey, 0x8C8D8E) SLOT(darkGrey, 0x55585D)     \
    SLOT(black, 0x2B2D33) SLOT(red, 0xD9483B) SLOT(orange, 0xEE8A36) SLOT(yellow, 0xF5C443)           \
    SLOT(green, 0x5E9E4A) SLOT(blue, 0x3F78B8) SLOT(lightBlue, 0x86C2DE) SLOT(purple, 0x7C5AA6)       \
    SLOT(pink, 0xE78FA8) SLOT(brown, 0x8A5F42) SLOT(beige, 0xDDC79E) SLOT(gold, 0xE0AC3E)             \
    SLOT(metal, 0xA9AFB5) SLOT(darkMetal, 0x686E77) SLOT(rust, 0xA5603C) SLOT(wood, 0xB0825A)         \
    SLOT(darkWood, 0x7B5740) SLOT(rope, 0xC9AE7C) SLOT(olive, 0x6F7750) SLOT(khaki, 0xB5A97C)         \
    /* vehicles; paint is white where rules tint the part */                                          \
    SLOT(paint, 0xE2553F) SLOT(paintDark, 0xB23E31) SLOT(paintSecond, 0xF4F1E8) SLOT(stripe, 0xF4F1E8)\
    SLOT(trim, 0x3A3D44) SLOT(chrome, 0xD5DADD) SLOT(glass, 0x4A6B7E) SLOT(glassLight, 0x8FBCCB)      \
    SLOT(tyre, 0x2E3036) SLOT(rim, 0xBFC5CA) SLOT(seat, 0x6B4A3A) SLOT(underbody, 0x33363C)           \
    SLOT(headlight, 0xFFF3CC, 0.95f, atNight)                                                         \
    SLOT(tailLight, 0xF0352C, 0.9f, atNight) SLOT(indicator, 0xF29A2E)                                \
    SLOT(plate, 0xF2D85C) SLOT(sirenRed, 0xF03A30, 0.8f) SLOT(sirenBlue, 0x3A6FF0, 0.8f)              \
    SLOT(canvas, 0x8C8F6A) SLOT(cargo, 0xB98A5B)                                                      \
    /* people and animals */                                                                          \
    SLOT(skin, 0xE8B48C) SLOT(skinDark, 0xC98F68) SLOT(hair, 0x5A3B2B) SLOT(eye, 0x2A2A30)            \
    SLOT(shirt, 0x4F8FC0) SLOT(shirtDark, 0x3C6F98) SLOT(trousers, 0x4A5268) SLOT(shoes, 0x33302F)    \
    SLOT(hat, 0xC9483C) SLOT(accent, 0xF5C443) SLOT(belt, 0x3A2E28) SLOT(badge, 0xE8C04A)             \
    SLOT(fur, 0xB98A5B) SLOT(furDark, 0x7B5740) SLOT(bone, 0xEFE6CF) SLOT(cloth, 0xF4F1E8)            \
    /* land */                                                                                        \
    SLOT(grass, 0x86B04F) SLOT(grassDark, 0x6E9A44) SLOT(meadow, 0x9CBF58) SLOT(earth, 0xB08A5C)      \
    SLOT(field, 0xD3B65A) SLOT(sand, 0xE8D19A) SLOT(rock, 0xA39E96) SLOT(rockDark, 0x7E7A75)          \
    SLOT(water, 0x4FA3B8) SLOT(foam, 0xD8EEEE) SLOT(leaf, 0x5C9648) SLOT(leafDark, 0x467D3E)          \
    SLOT(leafLight, 0x83B24E) SLOT(trunk, 0x7D5A41) SLOT(flower, 0xE87B6A) SLOT(hedge, 0x4F8443)      \
    SLOT(crop, 0xD9B94F) SLOT(cropDark, 0xC19F3E) SLOT(tilled, 0x97734C) SLOT(mud, 0x7D6A55)          \
    SLOT(puddle, 0x6E8C93) SLOT(flowerSecond, 0xF2D46B) SLOT(sandDark, 0xD9BD84) SLOT(seabed, 0x2F6F86)\
    /* streets */                                                                                     \
    SLOT(road, 0x5E6168) SLOT(roadDark, 0x50535A) SLOT(roadLine, 0xEDE8DA) SLOT(kerb, 0xC9C4B8)       \
    SLOT(pavement, 0xB5AFA4) SLOT(pavementLight, 0xC7C1B5) SLOT(path, 0xD2B889) SLOT(track, 0x7C7068) \
    SLOT(fence, 0xE9E2D2) SLOT(pole, 0x4C5560) SLOT(lamp, 0xFFE9AE, 1, atNight) SLOT(sign, 0x3E7FB5)  \
    SLOT(parking, 0x6B6E75) SLOT(quay, 0xA8A49B) SLOT(ballast, 0x968C82) SLOT(sleeper, 0x6B5546)      \
    SLOT(lightRed, 0xF0483A, 0.8f) SLOT(lightAmber, 0xF5B02E, 0.8f) SLOT(lightGreen, 0x4ED06A, 0.8f)  \
    /* buildings; wall is white where rules tint the part */                                          \
    SLOT(wall, 0xEBD9B8) SLOT(wallDark, 0xCDB48D) SLOT(wallSecond, 0xD98E66) SLOT(brick, 0xB9664C)    \
    SLOT(concrete, 0xB9B6AE) SLOT(cornice, 0xF4EEDF) SLOT(roof, 0xA9503F) SLOT(roofDark, 0x84403A)    \
    SLOT(flatRoof, 0x8F8C88) SLOT(window, 0x5F8396) SLOT(windowLit, 0xFFC262, 0.95f, atNight)         \
    SLOT(windowFrame, 0xF4EEDF) SLOT(door, 0x5B7F6B) SLOT(awning, 0xD9483B) SLOT(awningSecond, 0xF4EEDF)\
    SLOT(signLight, 0xFFF1D0, 0.9f, atNight) SLOT(neon, 0xFF5FA8, 1, atNight)
// clang-format on

namespace content {

enum Slot : uint8_t {
#define MODEL_SLOT_NAME(name, ...) name,
    MODEL_SLOTS(MODEL_SLOT_NAME)
#undef MODEL_SLOT_NAME
        slotCount
};

}  // namespace content
