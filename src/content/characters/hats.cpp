/*
 * Draws the hats that an `Outfit` can name, as a few boxes, cylinders and balls in the space of
 * the head, with the neck at y 0. A y given to a shape is its foot, so a shape stacked on another
 * starts at or a little under the other's top, which leaves no gap. Hats that would let the
 * corners of the head through call `roundOff`, directly or by way of `brim`; this works because
 * `Figure::drawHead` runs the hat before it reads `headTop`. Colours are slots, filled by the look
 * and not by the hat.
 */
#include <cmath>

#include "content/characters/wardrobe.h"

// The crown of the head is at 0.44, the eyes lie below 0.27, the face at z 0.2.
namespace content::hats {

namespace {

/// A crown over the whole upper head.
platform::ModelBuilder::Shape& dome(Figure& f, int slot, float foot, float height, float width = 0.48f) {
    // One width serves for both directions: 0.48 covers z from -0.25 to 0.23 and so stands 0.03 in
    // front of the face.
    return f.box(slot, {0, foot, -0.01f}, {width, height, width});
}

/// A round hat has no room for the corners of a head, which ends under its brim.
void roundOff(Figure& f) {
    // Shortens the human head box from 0.44 to 0.36. Heads of their own bring their own heights
    // and do not heed it.
    f.headTop = 0.36f;
}

// The foot must keep 0.36, the shortened head's top, within the 0.05 of the brim: the default
// spans 0.33 to 0.38. A foot above 0.36 would show a gap over the head, one below 0.31 would let
// the head stick out of the brim.
platform::ModelBuilder::Shape& brim(Figure& f, int slot, float radius, float foot = 0.33f, int sides = 10) {
    roundOff(f);
    return f.cylinder(slot, {0, foot, 0}, radius, 0.05f, Axis::y, sides);
}

}  // namespace

void cap(Figure& f) {
    dome(f, hat, 0.31f, 0.2f).taper(0.86f, 0.86f);
    // The peak begins at z 0.18, inside the crown, so that the tilt opens no slit between them.
    f.box(hat, {0, 0.3f, 0.3f}, {0.44f, 0.05f, 0.24f}).turn(0, 8);
}

void backwards(Figure& f) {
    // The half turn holds for the cap alone. The accent comes after it and therefore stays in
    // front, above the forehead.
    f.place({0, 0, 0}, 180, [&] { cap(f); });
    f.box(accent, {0, 0.36f, 0.21f}, {0.16f, 0.08f, 0.05f});
}

// The crown widens upwards, from 0.47 to 0.564, and its foot at 0.37 sinks 0.01 into the band,
// which ends at 0.38.
void peaked(Figure& f) {
    dome(f, hat, 0.37f, 0.17f, 0.47f).taper(1.2f, 1.2f);
    f.box(accent, {0, 0.3f, -0.01f}, {0.47f, 0.08f, 0.46f});
    f.box(black, {0, 0.31f, 0.25f}, {0.4f, 0.04f, 0.12f}).turn(0, 10);
}

void pillbox(Figure& f) {
    // Sits on top of the head instead of around it, so the head keeps its full height; the foot at
    // 0.42 is sunk 0.02 into the crown. The x of 0.05 sets it askew.
    f.cylinder(accent, {0.05f, 0.42f, 0.02f}, 0.2f, 0.05f);
    f.cylinder(hat, {0.05f, 0.46f, 0.02f}, 0.2f, 0.16f).taper(1.1f, 1.1f);
}

void flat(Figure& f) {
    f.box(hat, {0, 0.32f, 0.04f}, {0.5f, 0.15f, 0.56f}).taper(0.9f, 0.8f).lean(0, -0.04f);
}

void nurse(Figure& f) {
    f.box(hat, {0, 0.42f, 0.02f}, {0.4f, 0.16f, 0.3f}).taper(1.1f, 1);
    // Two strips make a cross, once on the top of the cap at 0.58 and once on its front. On the
    // front half the height is taken off because y is the foot: 0.5 - 0.085 and 0.5 - 0.03 put
    // both middles at 0.5.
    for (vec2 arm : {vec2(0.06f, 0.17f), vec2(0.17f, 0.06f)}) {
        f.patch(accent, {0, 0.58f, 0.02f}, arm);
        f.box(accent, {0, 0.5f - arm.y / 2, 0.17f}, {arm.x, arm.y, 0.02f});
    }
}

void hardHat(Figure& f) {
    roundOff(f);
    f.ball(hat, {0, 0.14f, -0.01f}, {0.56f, 0.5f, 0.58f}, 8);
    f.box(hat, {0, 0.32f, 0.04f}, {0.54f, 0.05f, 0.62f});
    // The ridge ends at 0.67, 0.03 above the shell, whose top is 0.14 + 0.5 = 0.64.
    f.box(cloth, {0, 0.36f, -0.01f}, {0.1f, 0.31f, 0.44f});
}

void chef(Figure& f) {
    roundOff(f);
    f.cylinder(hat, {0, 0.33f, -0.01f}, 0.29f, 0.26f, Axis::y, 8);
    // The ball starts at 0.5, inside the band that ends at 0.59, and at 0.68 wide it bulges over
    // the band's 0.58.
    f.ball(hat, {0, 0.5f, -0.01f}, {0.68f, 0.36f, 0.68f}, 8);
}

void straw(Figure& f) {
    brim(f, hat, 0.42f);
    // The ribbon is 0.005 wider than the crown; with equal radii the two would share a surface
    // where they overlap, from 0.43 to 0.44.
    f.cylinder(accent, {0, 0.37f, 0}, 0.27f, 0.07f);
    f.cylinder(hat, {0, 0.43f, 0}, 0.265f, 0.12f).taper(0.8f, 0.8f);
}

void sun(Figure& f) {
    brim(f, cloth, 0.6f, 0.35f, 12);
    // A flat cone from radius 0.55 to 0.275, which ends just outside the crown's 0.26. It has
    // twelve sides like the brim, so that their corners line up.
    f.cylinder(hat, {0, 0.38f, 0}, 0.55f, 0.05f, Axis::y, 12).taper(0.5f, 0.5f);
    f.cylinder(accent, {0, 0.41f, 0}, 0.26f, 0.16f, Axis::y, 8).taper(0.6f, 0.6f);
}

void boater(Figure& f) {
    brim(f, hat, 0.38f, 0.34f);
    f.cylinder(accent, {0, 0.38f, 0}, 0.27f, 0.06f);
    f.cylinder(hat, {0, 0.44f, 0}, 0.27f, 0.07f);
}

void bowler(Figure& f) {
    brim(f, hat, 0.36f, 0.33f);
    // The ball begins far below the brim so that its widest level, 0.43, comes out above the
    // brim's top at 0.38.
    f.ball(hat, {0, 0.2f, 0}, {0.54f, 0.46f, 0.54f}, 8);
}

void top(Figure& f) {
    brim(f, hat, 0.36f, 0.34f);
    f.cylinder(accent, {0, 0.38f, 0}, 0.25f, 0.07f);
    f.cylinder(hat, {0, 0.45f, 0}, 0.25f, 0.27f).taper(1.1f, 1.1f);
}

void cowboy(Figure& f) {
    f.box(hat, {0, 0.32f, 0}, {0.5f, 0.05f, 0.74f});
    // One rolled-up side of the brim; `both` mirrors it with its tilt, so the two rise alike.
    f.box(hat, {0.32f, 0.33f, 0}, {0.2f, 0.05f, 0.62f}).turn(0, 0, 28).both();
    f.box(accent, {0, 0.36f, 0}, {0.45f, 0.06f, 0.47f});
    f.box(hat, {0, 0.41f, 0}, {0.44f, 0.18f, 0.46f}).taper(0.65f, 0.85f);
}

void bobble(Figure& f) {
    dome(f, accent, 0.29f, 0.12f, 0.5f);
    dome(f, hat, 0.4f, 0.15f).taper(0.7f, 0.7f);
    f.ball(accent, {0, 0.52f, -0.01f}, {0.2f, 0.2f, 0.2f}, 6);
}

void night(Figure& f) {
    dome(f, accent, 0.31f, 0.1f, 0.5f);
    // The crown leans to +x, and the tail and its ball follow on that side only. Change the lean
    // and these two must move with it.
    dome(f, hat, 0.4f, 0.2f).taper(0.5f, 0.6f).lean(0.1f, 0);
    f.box(hat, {0.26f, 0.42f, -0.02f}, {0.3f, 0.13f, 0.2f}).turn(0, 0, -30);
    f.ball(accent, {0.42f, 0.24f, -0.02f}, {0.17f, 0.17f, 0.17f}, 6);
}

void rain(Figure& f) {
    roundOff(f);
    // Set 0.05 back, the brim reaches further over the neck than over the face: z -0.48 against
    // 0.38.
    f.cylinder(hat, {0, 0.27f, -0.05f}, 0.43f, 0.14f, Axis::y, 9).taper(0.65f, 0.65f);
    f.ball(hat, {0, 0.22f, -0.03f}, {0.5f, 0.4f, 0.5f}, 7);
}

void beret(Figure& f) {
    f.cylinder(hat, {0.04f, 0.35f, -0.01f}, 0.35f, 0.13f, Axis::y, 9).taper(0.8f, 0.8f);
    f.box(hat, {0.04f, 0.47f, -0.01f}, {0.05f, 0.06f, 0.05f});
}

void headband(Figure& f) {
    dome(f, accent, 0.3f, 0.08f, 0.46f);
    f.box(accent, {0.03f, 0.18f, -0.26f}, {0.08f, 0.18f, 0.04f}).turn(0, -20);
}

void hood(Figure& f) {
    // The upper part stops at 0.26 and the next box stays behind z 0, which leaves the face open.
    f.box(hat, {0, 0.26f, -0.02f}, {0.46f, 0.24f, 0.45f}).bevel(0.06f);
    f.box(hat, {0, -0.01f, -0.12f}, {0.46f, 0.3f, 0.24f});
    f.box(accent, {0, 0.3f, -0.01f}, {0.47f, 0.06f, 0.46f});
    f.box(accent, {0.04f, 0.12f, -0.28f}, {0.1f, 0.2f, 0.04f}).turn(0, -20);
}

void fire(Figure& f) {
    roundOff(f);
    f.ball(hat, {0, 0.14f, -0.02f}, {0.54f, 0.52f, 0.56f}, 8);
    f.cylinder(hat, {0, 0.3f, -0.06f}, 0.37f, 0.05f, Axis::y, 9);
    f.box(accent, {0, 0.36f, -0.03f}, {0.09f, 0.34f, 0.5f});
}

void veil(Figure& f) {
    roundOff(f);
    f.cylinder(hat, {0, 0.34f, 0}, 0.45f, 0.05f, Axis::y, 9);
    f.cylinder(hat, {0, 0.38f, 0}, 0.28f, 0.15f, Axis::y, 9).taper(0.75f, 0.75f);
    // The cloth hangs behind the head up to z 0.03; the low box after it goes all round but ends
    // at 0.08, below the eyes.
    f.box(cloth, {0, -0.02f, -0.12f}, {0.56f, 0.37f, 0.3f});
    f.box(cloth, {0, -0.02f, 0}, {0.56f, 0.1f, 0.52f});
}

void explorer(Figure& f) {
    roundOff(f);
    f.cylinder(hat, {0, 0.29f, 0}, 0.42f, 0.08f, Axis::y, 10).taper(0.8f, 0.8f);
    f.ball(hat, {0, 0.16f, 0}, {0.54f, 0.48f, 0.54f}, 8);
    f.cylinder(accent, {0, 0.36f, 0}, 0.285f, 0.05f, Axis::y, 8);
}

void detective(Figure& f) {
    roundOff(f);
    f.ball(hat, {0, 0.18f, 0}, {0.54f, 0.44f, 0.52f}, 7);
    // The same peak twice, in front and turned to the back.
    for (float yaw : {0.0f, 180.0f})
        f.place({0, 0, 0}, yaw, [&] { f.box(hat, {0, 0.29f, 0.27f}, {0.36f, 0.05f, 0.2f}).turn(0, 16); });
    f.box(accent, {0.2f, 0.4f, 0}, {0.16f, 0.1f, 0.2f}).both();
    f.box(accent, {0, 0.58f, 0}, {0.14f, 0.06f, 0.1f});
}

// `heads::robot` draws this too, so a change here also shows on its head.
void antenna(Figure& f) {
    f.box(metal, {0, 0.44f, 0}, {0.16f, 0.06f, 0.16f});
    f.box(metal, {0, 0.48f, 0}, {0.04f, 0.16f, 0.04f});
    f.ball(accent, {0, 0.6f, 0}, {0.13f, 0.13f, 0.13f}, 6);
}

void crown(Figure& f) {
    dome(f, gold, 0.34f, 0.12f, 0.49f);
    // Six points along the sides, then two in the middle of front and back: eight on the band,
    // whose top at 0.46 is their foot.
    for (float z : {-0.2f, 0.0f, 0.2f})
        for (float x : {-0.21f, 0.21f}) f.box(gold, {x, 0.46f, z - 0.01f}, {0.08f, 0.13f, 0.09f}).taper(0.2f, 0.2f);
    for (float z : {-0.21f, 0.21f}) f.box(gold, {0, 0.46f, z - 0.01f}, {0.1f, 0.15f, 0.08f}).taper(0.2f, 0.2f);
    // Fills the ring, and covers the top of the head within it.
    f.ball(hat, {0, 0.34f, -0.01f}, {0.36f, 0.24f, 0.36f}, 6);
}

void tiara(Figure& f) {
    f.box(gold, {0, 0.4f, 0.08f}, {0.48f, 0.08f, 0.1f});
    for (float x : {-0.16f, 0.0f, 0.16f}) f.box(gold, {x, 0.47f, 0.08f}, {0.09f, 0.12f, 0.07f}).taper(0.2f, 0.4f);
    f.box(accent, {0, 0.43f, 0.13f}, {0.07f, 0.07f, 0.03f});
}

void horned(Figure& f) {
    roundOff(f);
    f.ball(metal, {0, 0.16f, -0.01f}, {0.54f, 0.48f, 0.54f}, 8);
    dome(f, accent, 0.31f, 0.07f, 0.49f);
    f.box(bone, {0.32f, 0.34f, 0}, {0.2f, 0.12f, 0.12f}).turn(0, 0, 20).both();
    f.box(bone, {0.42f, 0.4f, 0}, {0.1f, 0.2f, 0.1f}).taper(0.2f, 0.2f).both();
}

void wizard(Figure& f) {
    brim(f, hat, 0.43f, 0.32f, 9);
    f.cylinder(accent, {0, 0.36f, 0}, 0.28f, 0.07f, Axis::y, 8);
    f.cylinder(hat, {0, 0.42f, 0}, 0.26f, 0.26f, Axis::y, 8).taper(0.45f, 0.45f).lean(0, -0.05f);
    // The tip goes on where the crown ends: that one has shrunk to 0.26 * 0.45 = 0.117 and leans
    // to z -0.05 at y 0.68, and the tip starts with 0.12 at z -0.06 and y 0.67.
    f.cylinder(hat, {0, 0.67f, -0.06f}, 0.12f, 0.2f, Axis::y, 6).taper(0.1f, 0.1f).lean(0.04f, -0.14f);
}

void party(Figure& f) {
    f.cylinder(hat, {0, 0.38f, 0}, 0.29f, 0.42f, Axis::y, 8).taper(0.25f, 0.25f);
    // At y 0.5 the cone has narrowed to about 0.228, so a band of 0.235 just shows around it.
    // Another taper or foot needs another radius here.
    f.cylinder(accent, {0, 0.5f, 0}, 0.235f, 0.08f, Axis::y, 8);
    f.ball(red, {0, 0.75f, 0}, {0.25f, 0.25f, 0.25f}, 7);
}

void fin(Figure& f) {
    f.box(hat, {0, 0.42f, -0.02f}, {0.1f, 0.24f, 0.46f}).taper(0.6f, 0.5f).lean(0, -0.08f);
}

void crash(Figure& f) {
    f.box(hat, {0, 0.3f, -0.02f}, {0.52f, 0.25f, 0.53f}).bevel(0.07f);
    f.box(hat, {0, 0, -0.12f}, {0.52f, 0.32f, 0.32f});
    // The chin guard ends at 0.11 and the shell begins at 0.3; the face looks out between them.
    f.box(hat, {0, 0, 0.03f}, {0.52f, 0.11f, 0.5f});
    f.box(accent, {0.1f, 0.33f, -0.02f}, {0.08f, 0.24f, 0.55f}).both();
}

void pirate(Figure& f) {
    f.box(accent, {0, 0.32f, 0}, {0.74f, 0.07f, 0.52f}).taper(1.04f, 1);
    // The two flaps lean away from each other, and the box after them closes the gap in between.
    f.box(hat, {0, 0.37f, 0.19f}, {0.76f, 0.22f, 0.09f}).taper(0.6f, 1).lean(0, 0.04f);
    f.box(hat, {0, 0.37f, -0.19f}, {0.76f, 0.24f, 0.09f}).taper(0.6f, 1).lean(0, -0.04f);
    f.box(hat, {0, 0.38f, 0}, {0.46f, 0.14f, 0.36f});
    f.box(bone, {0, 0.42f, 0.25f}, {0.12f, 0.1f, 0.04f});
}

void rays(Figure& f) {
    for (int i = 0; i < 7; ++i) {
        // Seven rays from -90 to 90 degrees, 30 apart; the middle one, i = 3, points straight up.
        const float angle = static_cast<float>(i - 3) * 30;
        f.place({0, 0.26f, -0.12f}, 0, [&] {
            const float radians = angle * 0.0174533f;
            // The ray's middle lies on an arc 0.48 wide and 0.42 high; 0.17, half its length, is
            // taken off since y is the foot. It is turned by the same angle, in degrees, whereas
            // sine and cosine need radians.
            f.box(i % 2 ? orange : gold, {0.48f * std::sin(radians), 0.42f * std::cos(radians) - 0.17f, 0},
                  {0.13f, 0.34f, 0.09f})
                .turn(0, 0, -angle)
                .taper(0.5f, 0.7f);
        });
    }
    f.cylinder(hat, {0, 0.36f, 0}, 0.29f, 0.14f, Axis::y, 9).taper(0.85f, 0.85f);
    f.cylinder(accent, {0, 0.49f, 0}, 0.17f, 0.05f, Axis::y, 8);
}

void parachute(Figure& f) {
    constexpr int sides = 8;
    f.cylinder(hat, {0, 0.62f, 0}, 0.52f, 0.24f, Axis::y, sides).taper(0.45f, 0.45f);
    // Closes the canopy, whose top has the radius 0.52 * 0.45 = 0.234.
    f.cylinder(accent, {0, 0.85f, 0}, 0.235f, 0.08f, Axis::y, sides).taper(0.2f, 0.2f);
    for (float z : {-0.2f, 0.2f}) f.box(rope, {0.28f, 0.28f, z}, {0.03f, 0.4f, 0.03f}).turn(0, 0, -18).both();
}

void bandage(Figure& f) {
    dome(f, hat, 0.28f, 0.08f, 0.46f);
    // The middle layer is wider than its neighbours and tilted, so it shows as a separate winding.
    dome(f, cloth, 0.36f, 0.07f, 0.475f).turn(0, 0, 5);
    dome(f, hat, 0.42f, 0.06f, 0.46f);
    f.box(accent, {0.1f, 0.37f, 0.2f}, {0.12f, 0.09f, 0.05f});
    f.patch(accent, {0.08f, 0.48f, -0.02f}, {0.18f, 0.14f});
}

void bomb(Figure& f) {
    // The shell's front is at z 0.19, just behind the face at 0.2. The boxes below and above it
    // come further forward and leave the eyes free from 0.12 to 0.33.
    f.box(hat, {0, 0.02f, -0.05f}, {0.56f, 0.5f, 0.48f}).bevel(0.09f);
    f.box(hat, {0, 0, 0.05f}, {0.54f, 0.12f, 0.46f});
    f.box(hat, {0, 0.33f, 0.03f}, {0.54f, 0.15f, 0.46f}).taper(0.9f, 0.9f);
    f.box(accent, {0.13f, 0.4f, -0.03f}, {0.07f, 0.14f, 0.42f}).both();
}

void boulder(Figure& f) {
    f.ball(rock, {0, 0.42f, -0.04f}, {0.72f, 0.5f, 0.66f}, 6);
    f.ball(rockDark, {0.2f, 0.5f, 0.08f}, {0.34f, 0.3f, 0.34f}, 5);
}

void bearskin(Figure& f) {
    dome(f, hat, 0.3f, 0.44f, 0.5f).bevel(0.1f);
    f.box(accent, {0, 0.27f, 0.25f}, {0.36f, 0.06f, 0.05f});
}

void general(Figure& f) {
    // Widens to 0.648 by 0.6 at the top. Its foot at 0.38 is where the band of the next line ends.
    dome(f, hat, 0.38f, 0.16f, 0.48f).taper(1.35f, 1.25f);
    dome(f, accent, 0.3f, 0.08f, 0.47f);
    f.box(black, {0, 0.28f, 0.29f}, {0.42f, 0.05f, 0.18f}).turn(0, 12);
    f.box(accent, {0, 0.41f, 0.27f}, {0.14f, 0.12f, 0.05f});
}

void gnome(Figure& f) {
    roundOff(f);
    f.cylinder(hat, {0, 0.31f, 0}, 0.36f, 0.22f, Axis::y, 8).taper(0.72f, 0.72f);
    // Starts with the 0.26 to which the lower cone has shrunk, 0.36 * 0.72, so the slope has no
    // step.
    f.cylinder(hat, {0, 0.52f, 0}, 0.26f, 0.42f, Axis::y, 7).taper(0.08f, 0.08f).lean(0, -0.1f);
}

void turban(Figure& f) {
    roundOff(f);
    f.ball(hat, {0, 0.24f, -0.01f}, {0.6f, 0.42f, 0.58f}, 8);
    f.box(accent, {0, 0.38f, 0.26f}, {0.1f, 0.14f, 0.06f});
}

void fruit(Figure& f) {
    dome(f, hat, 0.36f, 0.1f, 0.48f);
    const struct {
        int slot;
        vec3 foot;
    } fruits[] = {{orange, {-0.12f, 0.42f, 0.1f}},
                  {red, {0.12f, 0.42f, 0.08f}},
                  {yellow, {0.02f, 0.44f, -0.12f}},
                  {green, {-0.14f, 0.42f, -0.12f}},
                  {purple, {0.16f, 0.42f, -0.12f}}};
    // The feet are at 0.42 or 0.44, below the tray's top at 0.46, so the fruits sink in and none
    // floats.
    for (const auto& piece : fruits) f.ball(piece.slot, piece.foot, {0.21f, 0.21f, 0.21f}, 6);
}

void police(Figure& f) {
    dome(f, hat, 0.37f, 0.16f, 0.48f).taper(1.3f, 1.25f);
    // The band takes the slot of the trousers and changes colour with them.
    dome(f, trousers, 0.3f, 0.07f, 0.47f);
    f.box(black, {0, 0.28f, 0.28f}, {0.4f, 0.04f, 0.16f}).turn(0, 12);
    f.box(accent, {0, 0.4f, 0.26f}, {0.12f, 0.1f, 0.05f});
}

void striped(Figure& f) {
    f.box(hat, {0, 0.28f, -0.02f}, {0.53f, 0.27f, 0.53f}).bevel(0.07f);
    f.box(hat, {0, 0.06f, -0.14f}, {0.53f, 0.25f, 0.28f});
    // The stripes rise 0.02 above the shell; in front and behind they end inside it.
    f.box(accent, {0.11f, 0.31f, -0.02f}, {0.09f, 0.26f, 0.5f}).both();
}

void soldier(Figure& f) {
    f.box(hat, {0, 0.29f, -0.01f}, {0.55f, 0.26f, 0.56f}).bevel(0.09f);
    f.box(hat, {0, 0.28f, 0}, {0.6f, 0.05f, 0.62f});
}

void crest(Figure& f) {
    f.box(hat, {0, 0.3f, -0.02f}, {0.52f, 0.24f, 0.53f}).bevel(0.07f);
    // The back guard reaches only to z 0.04, so the face stays open down to the chin.
    f.box(hat, {0, 0, -0.12f}, {0.52f, 0.32f, 0.32f});
    f.box(accent, {0, 0.48f, -0.05f}, {0.09f, 0.16f, 0.4f}).taper(1, 0.5f).lean(0, -0.06f);
}

}  // namespace content::hats
