/*
 * Draws what makes a head somebody's: whole heads that replace the human one, hair, and faces.
 * `Figure::drawHead` calls them in the space of the head, with the neck at y 0 and the face
 * towards +z. A piece from `heads` ends the drawing there, so it must bring its own eyes;
 * otherwise hair comes first, then the skin box, then one face. Details are flat boxes that must
 * reach a little beyond the surface below them, or they vanish in it, which is why most depths
 * here differ by a hundredth or so.
 */
#include "content/characters/wardrobe.h"

namespace content {

namespace {

// The surface of the human face, z 0.2. A box centred on it shows half its depth.
constexpr float front = Figure::headDepth / 2;

// `apart` is the distance of one eye from the middle, not between the two, and `height` is the
// lower edge: by default the eyes reach from 0.17 to 0.265, just under the lowest hats. Heads with
// another surface pass their own z.
void eyes(Figure& f, float height = 0.17f, float apart = 0.095f, float z = front, int slot = eye) {
    f.box(slot, {apart, height, z}, {0.065f, 0.095f, 0.02f}).both();
}

/// A head of its own shape, as large as a human's.
platform::ModelBuilder::Shape& block(Figure& f, int slot, float height = Figure::headHeight, float width = 0.44f) {
    // The depth is the same for all, so the front is at z 0.215 and features must come further out
    // than on a human face.
    return f.box(slot, {0, 0, 0}, {width, height, 0.43f}).bevel(0.06f);
}

}  // namespace

namespace heads {

void knight(Figure& f) {
    block(f, metal, 0.48f, 0.47f);
    // The slit reaches z 0.22, only 0.005 out of the helmet.
    f.box(black, {0, 0.2f, 0.2f}, {0.34f, 0.05f, 0.04f});
    f.box(metal, {0, 0.04f, 0.21f}, {0.3f, 0.14f, 0.07f}).taper(0.8f, 0.6f);
    f.box(accent, {0, 0.44f, -0.04f}, {0.09f, 0.22f, 0.36f}).taper(1, 0.6f).lean(0, -0.08f);
}

void space(Figure& f) {
    f.ball(hat, {0, -0.03f, -0.02f}, {0.66f, 0.62f, 0.62f}, 9);
    // The visor's ball is smaller but set forward: it comes out in front, at z 0.33 against 0.29,
    // and is hidden in the helmet at the sides.
    f.ball(accent, {0, 0.07f, 0.1f}, {0.48f, 0.4f, 0.46f}, 8);
}

void alien(Figure& f) {
    f.box(skin, {0, 0.05f, 0}, {0.5f, 0.42f, 0.46f}).bevel(0.1f);
    // The narrow jaw reaches 0.07 up into the skull, which starts at 0.05.
    f.box(skin, {0, 0, 0}, {0.3f, 0.12f, 0.34f});
    f.box(eye, {0.12f, 0.16f, 0.22f}, {0.13f, 0.12f, 0.03f}).turn(0, 0, -18).both();
}

void robot(Figure& f) {
    // The head is drawn in the shirt's slot, so it matches the body and not the skin.
    f.box(shirt, {0, 0, 0}, {0.48f, 0.42f, 0.44f});
    f.box(accent, {0, 0.15f, 0.21f}, {0.36f, 0.13f, 0.04f});
    f.box(metal, {0.25f, 0.12f, 0}, {0.06f, 0.16f, 0.16f}).both();
    hats::antenna(f);
}

void snowman(Figure& f) {
    f.ball(skin, {0, -0.03f, 0}, {0.52f, 0.5f, 0.5f}, 8);
    eyes(f, 0.2f, 0.09f, 0.21f);
    f.cylinder(orange, {0, 0.1f, 0.34f}, 0.05f, 0.28f, Axis::z, 6).taper(0.1f, 0.1f);
}

void pumpkin(Figure& f) {
    f.ball(skin, {0, -0.02f, 0}, {0.64f, 0.5f, 0.6f}, 8);
    // Narrower than the pumpkin but deeper and higher, this ball comes through as a rib in the
    // middle: z 0.32 against 0.3.
    f.ball(skinDark, {0, -0.015f, 0}, {0.28f, 0.51f, 0.64f}, 6);
    // Narrowing the width to a tenth makes the box a triangle.
    f.box(accent, {0.12f, 0.2f, 0.27f}, {0.12f, 0.1f, 0.05f}).taper(0.1f, 1).both();
    f.box(accent, {0, 0.08f, 0.28f}, {0.26f, 0.06f, 0.05f});
    f.box(green, {0, 0.46f, 0}, {0.09f, 0.13f, 0.09f}).lean(0.05f, 0);
}

void yeti(Figure& f) {
    f.box(skin, {0, 0, 0}, {0.54f, 0.46f, 0.5f}).bevel(0.05f);
    f.box(accent, {0, 0.04f, 0.24f}, {0.34f, 0.25f, 0.04f});
    f.box(skin, {0, 0.42f, -0.02f}, {0.4f, 0.12f, 0.36f}).taper(0.5f, 0.5f);
    // The face plate ends at z 0.26, so the eyes lie further out than the fur's front at 0.25.
    eyes(f, 0.17f, 0.08f, 0.265f);
}

void banana(Figure& f) {
    block(f, hat, 0.44f, 0.48f);
    f.box(skin, {0, 0.03f, 0.2f}, {0.36f, 0.28f, 0.05f});
    eyes(f, 0.15f, 0.09f, 0.23f);
    f.box(hat, {0, 0.42f, 0}, {0.42f, 0.16f, 0.4f}).taper(0.4f, 0.4f).lean(0, -0.06f);
    // The stalk is set back by 0.06, as far as the tip below it leans.
    f.box(brown, {0, 0.56f, -0.06f}, {0.14f, 0.12f, 0.14f});
}

void shark(Figure& f) {
    block(f, skin, 0.44f, 0.48f);
    f.box(skin, {0, 0.16f, 0.28f}, {0.4f, 0.2f, 0.26f}).taper(0.8f, 0.7f);
    f.box(cloth, {0, 0.06f, 0.24f}, {0.34f, 0.09f, 0.12f});
    // The eyes are on the sides of the snout, at x 0.21, where its half width is 0.2 at most.
    f.box(eye, {0.21f, 0.24f, 0.26f}, {0.04f, 0.08f, 0.08f}).both();
    f.box(skin, {0, 0.4f, -0.06f}, {0.08f, 0.28f, 0.3f}).taper(1, 0.3f).lean(0, -0.1f);
}

void ghost(Figure& f) {
    // Begins below the neck, so the head overlaps the body.
    f.box(skin, {0, -0.06f, 0}, {0.52f, 0.56f, 0.48f}).bevel(0.1f);
    f.box(eye, {0.11f, 0.16f, 0.24f}, {0.1f, 0.15f, 0.02f}).both();
    f.box(eye, {0, 0.03f, 0.24f}, {0.1f, 0.08f, 0.02f});
}

void skull(Figure& f) {
    f.box(skin, {0, 0.1f, 0}, {0.44f, 0.36f, 0.42f}).bevel(0.07f);
    f.box(skin, {0, 0, 0.02f}, {0.3f, 0.14f, 0.34f});
    f.box(eye, {0.1f, 0.17f, 0.205f}, {0.12f, 0.12f, 0.02f}).both();
    f.box(eye, {0, 0.11f, 0.205f}, {0.04f, 0.06f, 0.02f});
    // Dark lines on the jaw, whose front is at z 0.19; what is left between them looks like teeth.
    for (float x : {-0.07f, 0.0f, 0.07f}) f.box(eye, {x, 0.02f, 0.19f}, {0.02f, 0.06f, 0.02f});
}

void chicken(Figure& f) {
    f.box(skin, {0, 0, 0}, {0.42f, 0.48f, 0.42f}).taper(0.8f, 0.8f);
    f.box(accent, {0, 0.44f, 0}, {0.1f, 0.24f, 0.42f}).taper(1, 0.7f);
    f.box(orange, {0, 0.14f, 0.26f}, {0.15f, 0.1f, 0.18f}).taper(0.8f, 0.6f);
    f.box(accent, {0, 0.01f, 0.22f}, {0.09f, 0.13f, 0.06f});
    // At this height the tapered head is about 0.185 to the side, so eyes reaching x 0.21 stand
    // out.
    f.box(eye, {0.19f, 0.25f, 0.1f}, {0.04f, 0.08f, 0.08f}).both();
}

void cactus(Figure& f) {
    f.cylinder(skin, {0, 0, 0}, 0.26f, 0.42f, Axis::y, 8);
    // Same radius as the trunk below, so the rounding starts without a step.
    f.cylinder(skin, {0, 0.42f, 0}, 0.26f, 0.1f, Axis::y, 8).taper(0.6f, 0.6f);
    eyes(f, 0.18f, 0.09f, 0.235f);
    f.box(eye, {0, 0.1f, 0.235f}, {0.13f, 0.03f, 0.02f});
    f.ball(accent, {0.05f, 0.48f, 0}, {0.2f, 0.16f, 0.2f}, 6);
}

void ape(Figure& f) {
    block(f, skin, 0.42f, 0.46f);
    f.box(skinDark, {0, 0.02f, 0.21f}, {0.3f, 0.16f, 0.1f});
    f.box(skinDark, {0, 0.16f, 0.2f}, {0.34f, 0.12f, 0.04f});
    eyes(f, 0.18f, 0.08f, 0.22f);
    f.box(skinDark, {0.27f, 0.14f, 0}, {0.1f, 0.16f, 0.06f}).both();
}

void cone(Figure& f) {
    f.box(hat, {0, 0, 0}, {0.48f, 0.3f, 0.46f}).taper(0.72f, 0.72f);
    // The three pieces make one slope: 0.48 * 0.72 is 0.346 and goes on with 0.36, then 0.36 *
    // 0.76 is 0.274 and goes on with 0.275.
    f.box(cloth, {0, 0.3f, 0}, {0.36f, 0.1f, 0.345f}).taper(0.76f, 0.76f);
    f.box(hat, {0, 0.4f, 0}, {0.275f, 0.24f, 0.265f}).taper(0.3f, 0.3f);
    f.box(black, {0, -0.03f, 0}, {0.72f, 0.05f, 0.7f});
    f.box(white, {0.1f, 0.09f, 0.205f}, {0.12f, 0.12f, 0.03f}).both();
    f.box(eye, {0.1f, 0.11f, 0.22f}, {0.06f, 0.08f, 0.02f}).both();
}

}  // namespace heads

// Hair is drawn a little outside the head, and under hats only below them.
namespace hairs {

void underHat(Figure& f) {
    // Ends at 0.33, where a brim begins by default, and stays behind the face. Other haircuts use
    // it as their back.
    f.box(hair, {0, 0.08f, -0.13f}, {0.45f, 0.25f, 0.18f});
}

void shaggy(Figure& f) {
    // As high as `underHat`, but it hangs 0.1 below the neck.
    f.box(hair, {0, -0.1f, -0.14f}, {0.452f, 0.43f, 0.18f});
}

void cut(Figure& f) {
    // Reaches 0.05 above the head's top and overlaps the back of the hair by 0.01, so no skin
    // shows between them.
    f.box(hair, {0, 0.32f, -0.01f}, {0.45f, 0.17f, 0.44f});
    underHat(f);
}

void bob(Figure& f) {
    f.box(hair, {0, 0.33f, 0}, {0.48f, 0.16f, 0.46f});
    f.box(hair, {0, 0.02f, -0.09f}, {0.48f, 0.33f, 0.28f});
}

void longHair(Figure& f) {
    f.box(hair, {0, 0.33f, 0}, {0.47f, 0.16f, 0.45f});
    // Falls 0.22 below the neck, and at z -0.24 lies outside the back of the chest.
    f.box(hair, {0, -0.22f, -0.16f}, {0.452f, 0.58f, 0.16f});
}

void bun(Figure& f) {
    cut(f);
    // Sunk 0.05 into the hair, whose top is at 0.49.
    f.ball(hair, {0, 0.44f, -0.08f}, {0.24f, 0.22f, 0.24f}, 6);
}

void ponytail(Figure& f) {
    cut(f);
    f.box(hair, {0, 0.08f, -0.3f}, {0.15f, 0.36f, 0.15f}).turn(0, -14);
    f.box(accent, {0, 0.36f, -0.25f}, {0.17f, 0.08f, 0.1f});
}

void afro(Figure& f) {
    // Takes effect because the hair is drawn before the head's box.
    f.headTop = 0.36f;  // no corner sticks out
    f.ball(hair, {0, 0.14f, -0.1f}, {0.74f, 0.56f, 0.62f}, 8);
}

void puffs(Figure& f) {
    f.ball(hair, {0.27f, 0.1f, -0.04f}, {0.3f, 0.34f, 0.36f}, 6).both();
    underHat(f);
}

void mohawk(Figure& f) {
    f.box(hair, {0, 0.4f, -0.03f}, {0.11f, 0.24f, 0.46f}).taper(0.8f, 0.85f);
    // Goes on down the back of the head; it meets the comb between 0.4 and 0.42.
    f.box(hair, {0, 0.1f, -0.2f}, {0.11f, 0.32f, 0.1f});
}

void spikes(Figure& f) {
    f.box(hair, {0, 0.32f, -0.02f}, {0.46f, 0.14f, 0.45f});
    // Nine points whose feet are 0.01 inside the hair below them.
    for (float x : {-0.15f, 0.0f, 0.15f})
        for (float z : {-0.16f, -0.01f, 0.14f}) f.box(hair, {x, 0.45f, z}, {0.13f, 0.14f, 0.13f}).taper(0.1f, 0.1f);
    underHat(f);
}

void quiff(Figure& f) {
    cut(f);
    f.box(hair, {0, 0.42f, 0.13f}, {0.36f, 0.14f, 0.22f}).lean(0, 0.07f);
}

void ring(Figure& f) {
    // Ends at 0.28 and leaves the top of the head bare.
    f.box(hair, {0, 0.16f, -0.05f}, {0.46f, 0.12f, 0.36f});
}

}  // namespace hairs

namespace faces {

// What `drawHead` falls back on when an outfit names no face.
void plain(Figure& f) {
    eyes(f);
}

void glasses(Figure& f) {
    // Frame, lens and eye are layers that end at z 0.215, 0.225 and 0.2325. Bring one forward and
    // it hides those behind it.
    f.box(black, {0.1f, 0.14f, front}, {0.17f, 0.15f, 0.03f}).both();
    f.box(white, {0.1f, 0.165f, front + 0.01f}, {0.11f, 0.1f, 0.03f}).both();
    f.box(eye, {0.095f, 0.18f, front + 0.02f}, {0.05f, 0.07f, 0.025f}).both();
    f.box(black, {0, 0.2f, front}, {0.06f, 0.03f, 0.03f});
}

void sunglasses(Figure& f) {
    // Draws no eyes, as the glass would cover them.
    f.box(black, {0, 0.17f, front}, {0.42f, 0.1f, 0.04f});
}

void moustache(Figure& f) {
    // The eyes move up from 0.17 to make room below.
    eyes(f, 0.19f);
    f.box(hair, {0, 0.09f, front}, {0.25f, 0.07f, 0.05f}).taper(0.7f, 1);
}

void beard(Figure& f) {
    eyes(f, 0.2f);
    f.box(hair, {0, -0.02f, 0.12f}, {0.44f, 0.16f, 0.2f});
}

void fullBeard(Figure& f) {
    eyes(f, 0.2f);
    f.box(hair, {0, -0.14f, 0.14f}, {0.44f, 0.3f, 0.2f}).taper(1, 1);
}

void mask(Figure& f) {
    f.box(accent, {0, 0.15f, front - 0.01f}, {0.43f, 0.13f, 0.04f});
    f.box(white, {0.1f, 0.175f, front + 0.01f}, {0.09f, 0.08f, 0.02f}).both();
    f.box(eye, {0.1f, 0.18f, front + 0.02f}, {0.045f, 0.07f, 0.02f}).both();
}

void covered(Figure& f) {
    // Goes all round the head in the hat's colour and ends at 0.15, under the eyes.
    f.box(hat, {0, -0.01f, -0.01f}, {0.45f, 0.16f, 0.44f});
    eyes(f, 0.18f);
}

void goggles(Figure& f) {
    f.box(black, {0, 0.14f, 0}, {0.43f, 0.06f, 0.42f});
    f.box(accent, {0, 0.12f, front - 0.01f}, {0.36f, 0.15f, 0.07f});
}

void clown(Figure& f) {
    f.box(white, {0, 0.02f, front - 0.01f}, {0.3f, 0.14f, 0.04f});
    f.box(red, {0, 0.05f, front}, {0.2f, 0.05f, 0.05f});
    f.ball(red, {0, 0.11f, front + 0.04f}, {0.13f, 0.13f, 0.13f}, 6);
    eyes(f, 0.21f, 0.1f);
}

void eyepatch(Figure& f) {
    // One eye only, so `eyes`, which draws a pair, is of no use here.
    f.box(eye, {-0.1f, 0.17f, front}, {0.065f, 0.095f, 0.02f});
    f.box(black, {0.1f, 0.14f, front}, {0.14f, 0.14f, 0.03f});
    f.box(black, {0, 0.27f, 0}, {0.43f, 0.03f, 0.42f});
    f.box(hair, {0, -0.04f, 0.13f}, {0.42f, 0.14f, 0.18f});
}

void vampire(Figure& f) {
    f.box(red, {0.095f, 0.18f, front}, {0.07f, 0.08f, 0.02f}).both();
    f.box(black, {0, 0.08f, front}, {0.18f, 0.03f, 0.02f});
    f.box(white, {0.06f, 0.03f, front}, {0.03f, 0.06f, 0.025f}).both();
}

void stern(Figure& f) {
    eyes(f, 0.16f);
    // The tilt is mirrored along with the brow, so the two slope against each other.
    f.box(hair, {0.1f, 0.26f, front}, {0.12f, 0.04f, 0.03f}).turn(0, 0, 14).both();
}

}  // namespace faces

}  // namespace content
