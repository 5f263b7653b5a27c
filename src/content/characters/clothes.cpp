/*
 * Dresses a figure, with one function for each garment. A garment does two things: it changes the
 * colour slots of limbs, so that a bare forearm is just one in the slot skin, and it lays thin
 * boxes over the torso and legs. Measures come from the figure's own body, so the clothes fit
 * broad and narrow people alike. Slots are overwritten, not mixed: where a top and a leg garment
 * set the same one, the later call wins.
 */
#include "content/characters/wardrobe.h"

namespace content {

namespace {

/// On the front of the chest: `x` and `foot` of its middle, `height` as shares of the torso.
platform::ModelBuilder::Shape& onChest(Figure& f, int slot, float x, float foot, float width, float height,
                                       float depth = 0.03f) {
    // x and width are in units, but foot and height are shares of the torso above the waist: 0.4
    // and 0.58 end at 0.98. The box is centred on the chest's surface, so of two that overlap the
    // deeper one shows.
    return f.box(slot, {x, f.waist() + foot * f.body.torso, f.front()}, {width, height * f.body.torso, depth});
}

/// Round the whole chest.
platform::ModelBuilder::Shape& aroundChest(Figure& f, int slot, float foot, float height, float wider = 0.02f) {
    // A belly adds depth at the front only: moving the box by half of it leaves the back where it
    // was.
    return f.box(slot, {0, f.waist() + foot * f.body.torso, f.body.belly / 2},
                 {f.body.shoulders + wider, height * f.body.torso, Figure::chestDepth + f.body.belly + wider});
}

void belted(Figure& f, int slot = belt) {
    aroundChest(f, slot, -0.04f, 0.13f);
}

/// A tube of cloth round the legs.
platform::ModelBuilder::Shape& aroundLegs(Figure& f, int slot, float foot, float height, float width) {
    // Unlike on the chest, foot and height are plain units from the ground here.
    return f.box(slot, {0, foot, f.body.belly / 2}, {width, height, width * 0.72f + f.body.belly});
}

/// The same, but just around the hips where it begins, and wider at its foot.
void belowChest(Figure& f, int slot, float foot, float width, float depth) {
    // Reaches 0.06 above the waist, so that no gap shows there. The taper is the hips' size over
    // that of the hem: hips of 0.3 above a hem of 0.6 give 0.5. The foot has to stay below the
    // waist, or the height turns negative.
    f.box(slot, {0, foot, f.body.belly / 2}, {width, f.waist() + 0.06f - foot, depth + f.body.belly})
        .taper(f.hipWidth() / width, (f.hipDepth() + 0.015f) / (depth + f.body.belly));
}

}  // namespace

namespace tops {

void shortSleeves(Figure& f) {
    f.forearm = skin;
    belted(f);
}

void vest(Figure& f) {
    f.upperArm = f.forearm = skin;
    onChest(f, skin, 0, 0.78f, 0.2f, 0.2f);
}

// The shirt front starts at 0.09, exactly where the belt ends (-0.04 + 0.13).
void jacket(Figure& f) {
    onChest(f, cloth, 0, 0.09f, 0.15f, 0.89f);
    onChest(f, shirtDark, 0.1f, 0.5f, 0.06f, 0.48f, 0.05f).both();
    belted(f);
}

void suit(Figure& f) {
    onChest(f, cloth, 0, 0.4f, 0.17f, 0.58f);
    // Deeper than the shirt front, 0.05 against 0.03, or the tie would vanish in it.
    onChest(f, accent, 0, 0.42f, 0.06f, 0.52f, 0.05f);
    onChest(f, shirtDark, 0.11f, 0.42f, 0.06f, 0.56f, 0.05f).both();
}

void apron(Figure& f) {
    f.forearm = skin;
    onChest(f, cloth, 0, 0, f.body.shoulders * 0.72f, 0.8f, 0.05f);
    // Hangs from 0.2 below the waist to 0.02 above it, and so overlaps the bib.
    f.box(cloth, {0, f.waist() - 0.2f, f.front()}, {f.body.shoulders * 0.8f, 0.22f, 0.06f});
    f.box(accent, {0, f.waist() + 0.02f, f.front() + 0.02f}, {f.body.shoulders * 0.4f, 0.08f, 0.05f});
}

void dungarees(Figure& f) {
    onChest(f, trousers, 0, 0, f.body.shoulders * 0.68f, 0.6f, 0.05f);
    aroundChest(f, trousers, 0, 0.28f);
    onChest(f, trousers, f.body.shoulders * 0.26f, 0.55f, 0.07f, 0.46f, 0.05f).both();
    // Lies over the shoulder and joins the front of the strap to the back; it grows with the belly
    // as the chest does.
    f.box(trousers, {f.body.shoulders * 0.26f, f.neck() - 0.03f, f.body.belly / 2},
          {0.07f, 0.05f, Figure::chestDepth + f.body.belly + 0.04f})
        .both();
    onChest(f, accent, f.body.shoulders * 0.24f, 0.48f, 0.05f, 0.12f, 0.08f).both();
}

void striped(Figure& f) {
    // Bands of 0.14 begin every 0.37, which leaves 0.23 of shirt between them.
    for (float foot : {0.0f, 0.37f, 0.74f}) aroundChest(f, cloth, foot, 0.14f);
}

void reflecting(Figure& f) {
    aroundChest(f, cloth, 0.3f, 0.16f);
    onChest(f, cloth, f.body.shoulders * 0.28f, 0.3f, 0.06f, 0.68f, 0.04f).both();
    f.upperArm = f.forearm = shirtDark;
}

void coat(Figure& f) {
    // Ends 0.04 above the waist, where the band further down hides the seam.
    aroundLegs(f, shirt, f.waist() - 0.22f, 0.26f, f.body.shoulders + 0.06f).taper(0.9f, 0.9f);
    onChest(f, accent, 0, 0.05f, 0.05f, 0.85f, 0.04f);
    aroundChest(f, shirtDark, 0.02f, 0.14f, 0.05f);
}

void winter(Figure& f) {
    // Builds on the coat, so a change there shows here as well.
    coat(f);
    f.fist = accent;
    f.box(accent, {0, f.neck() - 0.07f, f.body.belly / 2}, {0.48f, 0.13f, 0.47f}).bevel(0.03f);
    f.box(accent, {0.12f, f.neck() - 0.3f, f.front() + 0.03f}, {0.12f, 0.28f, 0.1f});
}

void robe(Figure& f) {
    aroundLegs(f, shirt, 0.07f, f.waist() - 0.03f, f.body.shoulders + 0.1f).taper(0.84f, 0.84f);
    onChest(f, cloth, 0, 0, 0.16f, 1, 0.04f);
    aroundChest(f, accent, 0, 0.12f);
}

void sash(Figure& f) {
    // Turned by 42 degrees, a length of 1.1 covers only about 0.82 of the torso's height, which is
    // why it may be longer than the torso.
    onChest(f, accent, 0, 0.06f, 0.1f, 1.1f, 0.03f).turn(0, 0, 42);
    aroundChest(f, accent, 0, 0.1f);
}

void armour(Figure& f) {
    f.upperArm = f.forearm = f.fist = metal;
    // This top sets the legs too, and so competes with whatever is worn below.
    f.thigh = f.shin = f.shoe = metal;
    for (float side : {-1.0f, 1.0f})
        f.box(metal, {side * (f.side() + 0.05f), f.neck() - 0.08f, 0}, {0.2f, 0.1f, 0.24f});
    belted(f);
}

void buttons(Figure& f) {
    onChest(f, accent, 0.09f, 0.25f, 0.05f, 0.12f, 0.03f).both();
    onChest(f, accent, 0.09f, 0.6f, 0.05f, 0.12f, 0.03f).both();
    f.box(accent, {f.side() + 0.02f, f.neck() - 0.03f, 0}, {0.16f, 0.05f, 0.2f}).both();
    belted(f);
}

void uniform(Figure& f) {
    f.forearm = skin;
    onChest(f, accent, 0.11f, 0.55f, 0.08f, 0.2f, 0.03f);
    onChest(f, cloth, 0, 0.45f, 0.06f, 0.5f, 0.03f);
    belted(f, black);
}

void straps(Figure& f) {
    onChest(f, cloth, f.body.shoulders * 0.26f, 0.05f, 0.08f, 0.95f, 0.04f).both();
    aroundChest(f, cloth, 0, 0.14f);
    onChest(f, cloth, 0, 0.4f, f.body.shoulders * 0.5f, 0.12f, 0.04f);
}

void boxer(Figure& f) {
    f.upperArm = f.forearm = skin;
    f.fist = accent;
    aroundChest(f, accent, -0.04f, 0.2f);
}

void bones(Figure& f) {
    for (float foot : {0.1f, 0.38f, 0.66f}) onChest(f, skin, 0, foot, f.body.shoulders * 0.75f, 0.13f, 0.03f);
    // The spine is a little deeper than the ribs, so it stays visible where they cross.
    onChest(f, skin, 0, 0, 0.06f, 0.95f, 0.04f);
    f.forearm = skin;
    f.shin = skin;
}

}  // namespace tops

namespace legs {

void shorts(Figure& f) {
    f.shin = skin;
}

void skirt(Figure& f) {
    // The hem is 0.24 below the waist. With the 0.06 above it the cloth is 0.3 high, however tall
    // the figure.
    belowChest(f, trousers, f.waist() - 0.24f, f.body.shoulders * 1.22f, 0.34f);
    f.thigh = f.shin = skin;
}

void dress(Figure& f) {
    // Measured from the ground, so it is floor-length on everybody; the legs keep their colours,
    // as they are hidden.
    belowChest(f, cloth, 0.04f, f.body.shoulders * 1.4f, 0.46f);
}

void kilt(Figure& f) {
    skirt(f);
    // Set 0.06 ahead of the front, because the skirt flares out and would swallow it.
    f.box(accent, {0, f.waist() - 0.17f, f.front() + 0.06f}, {0.1f, 0.12f, 0.05f});
}

void tutu(Figure& f) {
    f.cylinder(cloth, {0, f.waist() - 0.08f, 0}, 0.42f, 0.08f, Axis::y, 10).taper(0.6f, 0.6f);
    f.thigh = f.shin = skin;
    f.shoe = cloth;
}

void boots(Figure& f) {
    f.shin = f.shoe = cloth;
}

void bare(Figure& f) {
    f.thigh = f.shin = f.shoe = skin;
}

}  // namespace legs

}  // namespace content
