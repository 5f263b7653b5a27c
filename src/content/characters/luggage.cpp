/*
 * Puts things to carry on a Figure, on its back or in its right hand, each built from a few
 * coloured boxes, cylinders and balls. Places are reckoned from the body's own waist, neck, side
 * or hand, so that one thing fits bodies of different build; only what reaches down to the ground
 * uses fixed heights. Boxes and cylinders are placed by the middle of their width and depth but by
 * their lower edge in height, and the sums of heights rely on that. The functions keep nothing
 * between calls.
 */
#include "content/characters/wardrobe.h"

namespace content {

namespace {

// Depth of the back's surface; z grows towards the front. A part placed at `behind` less half its
// own depth just touches the back: the schoolbag is 0.22 deep and sits at behind - 0.11. With less
// than that it sinks into the chest.
constexpr float behind = -Figure::chestDepth / 2;

}  // namespace

// What hangs on the back sticks out to the sides or above the head: else nobody sees it from the front.
namespace backs {

void satchel(Figure& f) {
    f.box(cloth, {f.side() + 0.14f, f.waist() - 0.14f, -0.1f}, {0.13f, 0.24f, 0.3f});
    // The strap is centred on the front of the chest, so only half of its 0.036 stands out. The
    // roll leads it slantwise across.
    f.box(cloth, {0, f.waist() + 0.06f, f.front()}, {0.06f, 0.44f, 0.036f}).turn(0, 0, -48);
}

void parcels(Figure& f) {
    const struct {
        int slot;
        float aside, height, width;
    } pile[] = {{cloth, 0, 0.42f, 0.56f},
                {wood, 0.08f, 0.36f, 0.44f},
                {beige, -0.06f, 0.32f, 0.5f},
                {red, 0.05f, 0.24f, 0.32f}};
    // Height at which the next parcel begins. Each one adds its own height, so the pile must be
    // listed from the bottom up: the second stands at waist - 0.06 + 0.42 = waist + 0.36, and the
    // top ends at waist + 1.28, above the head's lower parts.
    float foot = f.waist() - 0.06f;
    for (const auto& parcel : pile) {
        f.box(parcel.slot, {parcel.aside, foot, behind - 0.22f}, {parcel.width, parcel.height, 0.36f});
        foot += parcel.height;
    }
}

void schoolbag(Figure& f) {
    f.box(cloth, {0, f.waist() + 0.02f, behind - 0.11f}, {0.46f, 0.34f, 0.22f});
    f.box(accent, {0, f.waist() + 0.06f, behind - 0.22f}, {0.3f, 0.16f, 0.05f});
}

void rucksack(Figure& f) {
    f.box(cloth, {0, f.waist(), behind - 0.16f}, {0.5f, 0.66f, 0.3f});
    f.cylinder(accent, {0, f.neck() + 0.3f, behind - 0.16f}, 0.11f, 0.66f, Axis::x, 7);
}

void bottle(Figure& f) {
    f.cylinder(accent, {0, f.waist() + 0.02f, behind - 0.12f}, 0.13f, 0.42f, Axis::y, 7);
}

void tanks(Figure& f) {
    f.cylinder(accent, {0.13f, f.waist() + 0.02f, behind - 0.12f}, 0.12f, 0.46f, Axis::y, 7).both();
    f.box(metal, {0, f.neck() + 0.04f, behind - 0.12f}, {0.3f, 0.06f, 0.08f});
}

void board(Figure& f) {
    f.box(accent, {0.05f, f.waist() - 0.1f, behind - 0.08f}, {0.24f, 1.0f, 0.05f}).turn(0, 0, 24);
    f.box(cloth, {0.05f, f.waist() + 0.15f, behind - 0.12f}, {0.08f, 0.5f, 0.05f}).turn(0, 0, 24);
}

void surfboard(Figure& f) {
    f.box(accent, {0.1f, f.waist() - 0.32f, behind - 0.09f}, {0.36f, 1.5f, 0.06f}).turn(0, 0, 14).taper(0.6f, 1);
    // The stripe is as thick as the board but lies 0.01 further back, so that its outer face shows
    // instead of flickering in the same plane.
    f.box(cloth, {0.1f, f.waist() - 0.3f, behind - 0.1f}, {0.07f, 1.46f, 0.06f}).turn(0, 0, 14);
}

void skis(Figure& f) {
    // The two skis cross, so they differ in depth by 0.02: at equal depth their faces would
    // coincide where they overlap.
    for (float roll : {18.0f, -18.0f})
        f.box(roll > 0 ? accent : cloth, {0, f.waist() - 0.28f, behind - (roll > 0 ? 0.08f : 0.1f)},
              {0.1f, 1.45f, 0.05f})
            .turn(0, 0, roll);
}

void wings(Figure& f) {
    f.box(cloth, {0.32f, f.waist() + 0.1f, behind - 0.06f}, {0.44f, 0.36f, 0.04f})
        .turn(20, 0, 22)
        .taper(1.2f, 1)
        .both();
}

void guitar(Figure& f) {
    // The three parts are not joined: each is rolled by the same 38 degrees, and their places must
    // lie on that slope. From the middle of the body (-0.16, waist + 0.06) to that of the neck
    // (0.18, waist + 0.5) it is 0.34 across and 0.44 up, which is about 38 degrees. Whoever
    // changes the roll must move the parts too.
    f.box(accent, {-0.16f, f.waist() - 0.12f, behind - 0.08f}, {0.4f, 0.36f, 0.1f}).turn(0, 0, -38);
    f.box(brown, {0.18f, f.waist() + 0.12f, behind - 0.08f}, {0.08f, 0.76f, 0.07f}).turn(0, 0, -38);
    f.box(cloth, {0.43f, f.waist() + 0.66f, behind - 0.08f}, {0.14f, 0.18f, 0.08f}).turn(0, 0, -38);
}

void cape(Figure& f) {
    // The height is chosen so that the hem stays at 0.12 and the upper edge at neck - 0.02,
    // however tall the body is.
    f.box(cloth, {0, 0.12f, behind - 0.1f}, {f.body.shoulders + 0.34f, f.neck() - 0.14f, 0.06f})
        .taper(0.72f, 1)
        .lean(0, 0.08f);
    f.box(cloth, {f.side() - 0.04f, f.neck() - 0.06f, behind + 0.04f}, {0.16f, 0.22f, 0.16f}).turn(0, 0, -14).both();
}

void shield(Figure& f) {
    // Both discs share a centre at waist + 0.24: -0.12 + 0.36 for the large one, 0.12 + 0.12 for
    // the small one. A change of radius needs a change of height.
    f.cylinder(accent, {0, f.waist() - 0.12f, behind - 0.07f}, 0.36f, 0.07f, Axis::z, 9);
    f.cylinder(metal, {0, f.waist() + 0.12f, behind - 0.11f}, 0.12f, 0.07f, Axis::z, 7);
}

void key(Figure& f) {
    f.cylinder(gold, {0, f.waist() + 0.12f, behind - 0.12f}, 0.05f, 0.24f, Axis::z, 6);
    f.box(gold, {0.16f, f.waist() + 0.02f, behind - 0.24f}, {0.26f, 0.28f, 0.06f}).both();
    // These are no real holes: boxes in the shirt's colour, 0.01 thicker than the gold ones, so
    // that they show on both faces.
    f.box(shirt, {0.17f, f.waist() + 0.1f, behind - 0.24f}, {0.12f, 0.12f, 0.07f}).both();
}

void brushes(Figure& f) {
    f.box(wood, {0.1f, f.waist(), behind - 0.06f}, {0.05f, 0.95f, 0.05f}).turn(0, 0, -16);
    f.cylinder(black, {0.2f, f.neck() + 0.44f, behind - 0.06f}, 0.22f, 0.16f, Axis::y, 8);
}

void tail(Figure& f) {
    f.box(skin, {0, f.waist() - 0.12f, behind - 0.12f}, {0.12f, 0.14f, 0.26f}).turn(0, 18);
    f.box(skin, {0, f.waist() - 0.08f, behind - 0.28f}, {0.07f, 0.36f, 0.14f}).lean(0, -0.12f);
}

void rocket(Figure& f) {
    f.cylinder(cloth, {0.14f, f.waist() - 0.04f, behind - 0.13f}, 0.13f, 0.44f, Axis::y, 7).both();
    // The tube reaches from the waist up to waist + 0.4, while the cap is placed from the neck.
    // They meet as long as the neck is no more than 0.36 above the waist.
    f.cylinder(accent, {0.14f, f.neck() + 0.04f, behind - 0.13f}, 0.13f, 0.16f, Axis::y, 7).taper(0.2f, 0.2f).both();
    f.cylinder(orange, {0.14f, f.waist() - 0.16f, behind - 0.13f}, 0.08f, 0.13f, Axis::y, 6).taper(1.5f, 1.5f).both();
}

void radio(Figure& f) {
    f.box(cloth, {0, f.waist() + 0.02f, behind - 0.1f}, {0.42f, 0.34f, 0.2f});
    f.box(black, {0.17f, f.waist() + 0.3f, behind - 0.12f}, {0.03f, 0.7f, 0.03f});
}

void parrot(Figure& f) {
    f.box(green, {f.side() + 0.08f, f.neck() - 0.02f, 0}, {0.15f, 0.24f, 0.16f}).taper(0.8f, 0.8f);
    f.box(red, {f.side() + 0.08f, f.neck() + 0.18f, 0.03f}, {0.14f, 0.12f, 0.14f});
    f.box(yellow, {f.side() + 0.08f, f.neck() + 0.2f, 0.13f}, {0.05f, 0.06f, 0.08f});
}

void quiver(Figure& f) {
    f.box(cloth, {0.05f, f.waist(), behind - 0.08f}, {0.18f, 0.5f, 0.16f}).turn(0, 0, -20);
}

void bananas(Figure& f) {
    // The lean grows with x, -0.078, 0 and 0.078, so that the bunch fans out.
    for (float x : {-0.13f, 0.0f, 0.13f})
        f.box(yellow, {x, f.waist(), behind - 0.1f}, {0.11f, 0.4f, 0.12f}).lean(x * 0.6f, -0.08f);
}

void swimRing(Figure& f) {
    // Must be even, or the first and the last part, which are neighbours, would have the same
    // colour.
    constexpr int parts = 8;
    for (int n = 0; n < parts; ++n)
        f.place({0, f.waist() - 0.02f, f.body.belly / 2}, 360.0f * static_cast<float>(n) / parts, [&] {
            // Drawn in a frame turned by 45 degrees more for each part, 0.4 out from the middle of
            // the belly. Eight parts at that distance need a width of about 0.33 to close the
            // ring; 0.36 lets them overlap a little. The lambda refers to `n`, so it has to run
            // before the loop goes on.
            f.box(n % 2 ? white : accent, {0, 0, 0.4f}, {0.36f, 0.18f, 0.18f}).bevel(0.04f);
        });
}

}  // namespace backs

// Held in the right hand. Weapons point down along the arm: they aim where a raised arm aims.
namespace hands {

void hammer(Figure& f) {
    const vec3 hand = f.hand();
    // The offset is subtracted, so a negative z moves the part forward. The shaft reaches from
    // 0.24 below the hand to 0.12 above it.
    f.box(wood, hand - vec3(0, 0.24f, -0.02f), {0.05f, 0.36f, 0.05f});
    f.box(metal, hand - vec3(0, 0.3f, -0.04f), {0.12f, 0.12f, 0.26f});
}

void spanner(Figure& f) {
    const vec3 hand = f.hand();
    f.box(metal, hand - vec3(0, 0.26f, -0.02f), {0.06f, 0.4f, 0.05f});
    f.box(metal, hand - vec3(0, 0.32f, -0.02f), {0.17f, 0.1f, 0.06f});
}

void mop(Figure& f) {
    const vec3 hand = f.hand();
    // Only x and z come from the hand. The heights are fixed, so that the mop stands on the ground
    // whatever the length of the arm.
    f.box(wood, {hand.x, 0.12f, hand.z + 0.06f}, {0.045f, 1.05f, 0.045f});
    f.box(cloth, {hand.x, 0, hand.z + 0.08f}, {0.24f, 0.14f, 0.24f}).taper(0.6f, 0.6f);
}

void flowers(Figure& f) {
    const vec3 hand = f.hand() + vec3(0, 0, 0.1f);
    f.box(green, hand, {0.09f, 0.16f, 0.09f}).taper(1.8f, 1.8f);
    f.ball(accent, hand + vec3(0.05f, 0.14f, 0), {0.15f, 0.15f, 0.15f}, 6);
    f.ball(yellow, hand + vec3(-0.06f, 0.13f, 0.05f), {0.13f, 0.13f, 0.13f}, 6);
}

void mug(Figure& f) {
    f.cylinder(accent, f.hand() + vec3(0, -0.04f, 0.12f), 0.08f, 0.15f, Axis::y, 7);
}

void briefcase(Figure& f) {
    f.box(cloth, f.hand() - vec3(0, 0.26f, 0), {0.11f, 0.22f, 0.34f});
    f.box(accent, f.hand() - vec3(0, 0.14f, -0.08f), {0.12f, 0.04f, 0.05f});
}

void brush(Figure& f) {
    const vec3 hand = f.hand();
    f.box(wood, hand + vec3(0, -0.1f, 0.1f), {0.045f, 0.3f, 0.045f});
    f.cylinder(accent, hand + vec3(0, 0.17f, 0.1f), 0.08f, 0.28f, Axis::x, 7);
}

void megaphone(Figure& f) {
    f.cylinder(cloth, f.hand() + vec3(0, -0.12f, 0.16f), 0.15f, 0.3f, Axis::z, 7).taper(0.4f, 0.4f);
    f.cylinder(accent, f.hand() + vec3(0, -0.12f, 0.02f), 0.155f, 0.04f, Axis::z, 7);
}

void book(Figure& f) {
    f.box(accent, f.hand() + vec3(0, -0.1f, 0.1f), {0.08f, 0.26f, 0.22f});
    // The pages are narrower and lower than the cover but lie 0.01 further forward, so they show
    // at the front edge only.
    f.box(white, f.hand() + vec3(0, -0.085f, 0.11f), {0.05f, 0.24f, 0.22f});
}

void ball(Figure& f) {
    f.ball(cloth, f.hand() + vec3(0.06f, -0.16f, 0.06f), {0.28f, 0.28f, 0.28f}, 7);
}

void bags(Figure& f) {
    // One bag ends up 0.05 behind the hand and the other 0.12 before it, as the offsets are
    // subtracted; so they hardly overlap.
    f.box(accent, f.hand() - vec3(-0.02f, 0.32f, 0.05f), {0.16f, 0.27f, 0.24f});
    f.box(cloth, f.hand() - vec3(-0.08f, 0.28f, -0.12f), {0.12f, 0.22f, 0.2f});
}

void pistol(Figure& f) {
    // Reaches from 0.22 below the hand to 0.02 above it, in line with the hanging arm. When a move
    // lifts the arm by nearly 90 degrees, the barrel points ahead.
    f.box(black, f.hand() + vec3(0, -0.22f, 0.03f), {0.06f, 0.24f, 0.08f});
}

void rifle(Figure& f) {
    f.box(black, f.hand() + vec3(0, -0.34f, 0.04f), {0.07f, 0.56f, 0.09f});
    f.box(black, f.hand() + vec3(0, -0.06f, 0.12f), {0.06f, 0.1f, 0.14f});
}

void rayGun(Figure& f) {
    f.box(cloth, f.hand() + vec3(0, -0.2f, 0.03f), {0.08f, 0.2f, 0.1f});
    f.ball(accent, f.hand() + vec3(0, -0.32f, 0.03f), {0.15f, 0.15f, 0.15f}, 6);
}

void sword(Figure& f) {
    f.box(gold, f.hand() + vec3(0, -0.1f, 0.02f), {0.06f, 0.05f, 0.22f});
    f.box(metal, f.hand() + vec3(0, -0.66f, 0.02f), {0.04f, 0.58f, 0.09f}).turn(0, -24);
}

void staff(Figure& f) {
    const vec3 hand = f.hand();
    f.box(wood, {hand.x, 0.05f, hand.z + 0.07f}, {0.05f, 1.1f, 0.05f});
    // Begins 0.05 below the staff's upper end at 1.15, so that no gap shows.
    f.ball(accent, {hand.x, 1.1f, hand.z + 0.07f}, {0.17f, 0.17f, 0.17f}, 6);
}

void meter(Figure& f) {
    const vec3 hand = f.hand() + vec3(0.08f, 0, 0.09f);
    f.box(metal, {hand.x, 0.02f, hand.z}, {0.07f, 1.1f, 0.07f});
    f.box(darkMetal, {hand.x, 1.1f, hand.z}, {0.3f, 0.28f, 0.2f});
    // Housing and dial share a centre at 1.37, which is 1.22 + 0.15 and 1.27 + 0.1. The dial and
    // the red plate lie 0.01 further forward, or the housing would cover them.
    f.cylinder(darkMetal, {hand.x, 1.22f, hand.z}, 0.15f, 0.2f, Axis::z, 10);
    f.cylinder(white, {hand.x, 1.27f, hand.z + 0.01f}, 0.1f, 0.2f, Axis::z, 8);
    f.box(red, {hand.x, 1.14f, hand.z + 0.01f}, {0.16f, 0.07f, 0.2f});
}

void baton(Figure& f) {
    f.box(white, f.hand() + vec3(0, -0.06f, 0.16f), {0.035f, 0.035f, 0.4f}).turn(0, -25);
}

void lens(Figure& f) {
    const vec3 hand = f.hand() + vec3(0, 0, 0.1f);
    f.box(wood, hand - vec3(0, 0.06f, 0), {0.04f, 0.16f, 0.04f});
    f.cylinder(gold, hand + vec3(0, 0.08f, 0), 0.13f, 0.05f, Axis::z, 8);
    // Has its centre where the rim has it, 0.21 above the hand, and is 0.02 thicker, so the glass
    // shows on both sides of the gold.
    f.cylinder(glassLight, hand + vec3(0, 0.105f, 0), 0.105f, 0.07f, Axis::z, 8);
}

void cutters(Figure& f) {
    f.box(red, f.hand() + vec3(0, -0.2f, 0.02f), {0.06f, 0.22f, 0.12f});
    f.box(metal, f.hand() + vec3(0, -0.32f, 0.02f), {0.05f, 0.14f, 0.16f}).taper(1, 0.4f);
}

void broom(Figure& f) {
    const vec3 hand = f.hand();
    f.box(wood, {hand.x, 0.2f, hand.z + 0.06f}, {0.045f, 0.95f, 0.045f});
    // The bristles reach up to 0.24 and the stick begins at 0.2, which hides the joint.
    f.box(yellow, {hand.x, 0, hand.z + 0.06f}, {0.26f, 0.24f, 0.12f}).taper(0.4f, 0.7f);
}

void coins(Figure& f) {
    f.ball(gold, f.hand() + vec3(0.02f, -0.24f, 0.02f), {0.24f, 0.24f, 0.24f}, 6);
    f.box(gold, f.hand() + vec3(0.02f, -0.05f, 0.02f), {0.08f, 0.08f, 0.08f});
}

}  // namespace hands

}  // namespace content
