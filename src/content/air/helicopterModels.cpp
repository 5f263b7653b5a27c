/*
 * Models the helicopters out of boxes, cylinders and side outlines, with z running ahead, y up
 * from the ground and x to the sides. The class gathers the pieces that several of them share;
 * each function below picks the sizes, adds its own bands or weapons and ends with build. Parts
 * are pieces that can move on their own about a given pivot, and markers are bare places. Their
 * names are looked up elsewhere, as "luik" is for the care package, so renaming one breaks its
 * users.
 */
#include "content/air/aircraftModels.h"
#include "content/models/slots.h"
#include "platform/render/modelBuilder.h"

namespace content {

using platform::Axis;
using platform::Model;
using platform::ModelBuilder;
using platform::vec3;

namespace {

class Helicopter : public ModelBuilder {
public:
    // One box spans the whole diameter and so makes two arms. That is why the angles divide 180
    // degrees and not 360: two blades lie at 0 and 90 and show four arms, three lie at 0, 60 and
    // 120 and show six. The pivot is on the mast, so the part spins in place.
    void rotor(vec3 foot, float radius, int blades = 2) {
        part("rotor", foot, [&] {
            cylinder(darkMetal, foot, 0.09f, 0.2f, Axis::y, 6);
            for (int i = 0; i < blades; ++i)
                box(darkMetal, foot + vec3(0, 0.14f, 0), {radius * 2, 0.04f, 0.16f}).turn(180.0f * i / blades);
        });
    }

    // Two bars cross at the middle, each starting 0.5 below it and 1 long. They are thin along x,
    // so the disc stands upright beside the fin.
    void tailRotor(vec3 middle) {
        part("tailRotor", middle, [&] {
            for (float pitch : {0.0f, 90.0f})
                box(darkMetal, middle - vec3(0, 0.5f, 0), {0.04f, 1, 0.12f}).turn(0, pitch);
        });
    }

    /// A cabin with a glass nose, from the side, and a tail that carries a fin.
    void body(float nose, float rear, float top, float width, float tail) {
        // The points are pairs of z and height. The roof runs from rear + 0.2 to nose - 1.1, so a
        // cabin has to be longer than 1.3 or the outline crosses itself.
        profile(paint,
                {{rear, 0.75f},
                 {rear + 0.2f, top},
                 {nose - 1.1f, top},
                 {nose - 0.1f, 0.85f},
                 {nose, 0.55f},
                 {nose - 0.5f, 0.35f},
                 {rear + 0.6f, 0.35f}},
                width)
            .bevel(0.08f);
        // Wider than the cabin by 0.03, so that the glass stands 0.015 out of the paint on either
        // side.
        profile(glass, {{nose - 1.08f, top - 0.04f}, {nose - 0.1f, 0.9f}, {nose - 0.06f, 0.66f}, {nose - 1.2f, 0.66f}},
                width + 0.03f);
        // The extra 0.4 sinks the boom into the cabin: with rear -1.1 and tail -3.4 it is 2.7 long
        // about -2.25, and ends at -0.9, 0.2 inside.
        const float middle = (rear + tail) / 2, length = rear - tail + 0.4f;
        box(paint, {0, top - 0.55f, middle}, {0.3f, 0.32f, length}).bevel(0.04f);
        profile(paintSecond,
                {{tail, top - 0.4f}, {tail - 0.5f, top + 0.5f}, {tail - 0.1f, top + 0.5f}, {tail + 0.5f, top - 0.3f}},
                0.1f);
        box(paintSecond, {0, top - 0.4f, tail + 0.3f}, {1.3f, 0.06f, 0.36f});
        tailRotor({0.2f, top + 0.05f, tail - 0.1f});
        // For a nose at 1.9 and a rear at -1.1 the mast is at z 0 and the blades reach back to
        // -2.3. The tail rotor, 0.5 in radius about -3.5, begins at -3.0; a much shorter tail
        // would let the two meet.
        rotor({0, top, (nose + rear) / 2 - 0.4f}, 2.3f);
    }

    void skids(float from, float to, float x = 0.62f) {
        cylinder(trim, {x, -0.02f, (from + to) / 2}, 0.05f, to - from, Axis::z, 6).both();
        // The struts stand in from the ends of the skid: from -1 to 1.6 gives -0.6 and 1.1.
        for (float z : {from + 0.4f, to - 0.5f})
            box(trim, {x - 0.06f, 0, z}, {0.06f, 0.42f, 0.08f}).lean(-0.14f, 0).both();
    }

    /// Where officers come down, with the rope that is let out for them.
    void rope(vec3 door) {
        marker("copPosition", door, -90);
        // The pivot is at the upper end, so stretching the part lengthens the rope downwards only.
        // Inside this method a plain "rope" would mean the method itself, hence the namespace
        // before the colour.
        part("rope", door, [&] { cylinder(content::rope, door - vec3(0, 1.7f, 0), 0.035f, 1.7f, Axis::y, 5); });
    }

    void doors() {
        for (float out : {-1.0f, 1.0f}) {
            const std::string side = out < 0 ? "left" : "right";
            marker(side + "Door", {out * 0.75f, 0.6f, 0.4f});
            // On the ground beside the door. Left gets a turn of 90 and right one of -90, so the
            // two face opposite ways.
            marker(side + "DoorPoint", {out * 1.2f, 0, 0.4f}, out * -90);
        }
        marker("NoDoor", {0, 0.6f, 0.4f});
    }

    void armyDisc(vec3 foot, float radius) {
        cylinder(stripe, foot, radius, 0.05f, Axis::y, 14);
        // Laid 0.02 higher than the disc of equal thickness below it, or its top would be lost in
        // that one.
        cylinder(paint, foot + vec3(0, 0.02f, 0), radius * 0.5f, 0.05f, Axis::y, 5);
    }
};

/// The helicopter of police and special units: bars on the roof say which.
Model patrolHelicopter(int bars) {
    Helicopter h;
    h.body(1.9f, -1.1f, 1.75f, 1.5f, -3.4f);
    h.skids(-1, 1.6f);
    h.box(paintSecond, {0, 0.5f, -0.1f}, {1.54f, 0.2f, 1.6f});
    // Bands at z -0.2, -0.5 and -0.8. A fourth, at -1.1, would stick out behind the cabin, so
    // three is the most that fits.
    for (int i = 0; i < bars; ++i) h.box(stripe, {0, 0.72f, -0.2f - 0.3f * i}, {1.56f, 0.5f, 0.14f});
    for (int i = 0; i < bars; ++i) h.box(stripe, {0, 1.73f, 0.45f - 0.42f * i}, {1.3f, 0.05f, 0.22f});
    h.part("redLight", [&] { h.box(sirenRed, {-0.4f, 0.26f, 0.9f}, {0.3f, 0.12f, 0.3f}); });
    h.part("blueLight", [&] { h.box(sirenBlue, {0.4f, 0.26f, 0.9f}, {0.3f, 0.12f, 0.3f}); });
    h.doors();
    // The cabin ends at x -0.75, so the rope hangs 0.15 clear of it.
    h.rope({-0.9f, 0.4f, -0.2f});
    return h.build();
}

}  // namespace

/// Anybody's: round and friendly, in colours that no force wears.
Model civilHeli() {
    Helicopter h;
    h.body(1.9f, -1.1f, 1.75f, 1.5f, -3.4f);
    h.skids(-1, 1.6f);
    h.box(stripe, {0, 0.62f, -0.1f}, {1.54f, 0.12f, 1.9f});
    h.box(stripe, {0, 1.73f, 0.1f}, {0.5f, 0.05f, 0.8f});
    h.doors();
    return h.build();
}

/// A flying van.
Model supplyHeli() {
    Helicopter h;
    h.body(1.9f, -1.3f, 1.8f, 1.7f, -3.4f);
    // Set wider than the usual 0.62, because this cabin is 1.7 wide instead of 1.5.
    h.skids(-1, 1.6f, 0.78f);
    h.box(paintSecond, {0, 0.62f, -0.3f}, {1.74f, 0.7f, 1.5f});
    h.box(stripe, {0, 0.86f, -0.3f}, {1.76f, 0.22f, 1.5f});
    h.box(stripe, {0, 1.79f, -0.1f}, {0.9f, 0.05f, 0.9f});
    h.box(paintSecond, {0, 1.8f, -0.1f}, {0.2f, 0.06f, 0.92f});
    // The hatch reaches from z -0.3 to 0.9, and the pivot lies on its front edge, which makes that
    // the hinge.
    h.part("luik", {0, 0.36f, 0.9f}, [&] { h.box(paintSecond, {0, 0.3f, 0.3f}, {1.1f, 0.07f, 1.2f}); });
    h.marker("cratePosition", {0, -0.4f, 0.4f}, 180);  // they fly on ahead
    return h.build();
}

Model policeHeli() {
    return patrolHelicopter(1);
}
Model swatHeli() {
    return patrolHelicopter(2);
}
Model tliHeli() {
    return patrolHelicopter(3);
}

Model apache() {
    Helicopter h;
    h.body(2.5f, -1.2f, 1.8f, 1.1f, -3.8f);
    // No skids here: wheels carry it, and each stub wing starts 0.1 inside the cabin so that no
    // gap shows.
    for (float out : {-1.0f, 1.0f}) {
        h.box(paintSecond, {out * 1.1f, 0.75f, 0}, {1.3f, 0.12f, 0.8f});
        h.cylinder(darkMetal, {out * 1.45f, 0.4f, 0.1f}, 0.18f, 1.1f, Axis::z, 8).ends(black);
        h.cylinder(darkMetal, {out * 0.95f, 0.44f, 0.1f}, 0.12f, 1.3f, Axis::z, 8).ends(orange);
        h.cylinder(tyre, {out * 0.7f, 0, 0.6f}, 0.22f, 0.16f, Axis::x, 10);
        h.box(trim, {out * 0.6f, 0.2f, 0.6f}, {0.1f, 0.4f, 0.1f});
    }
    // One marker before each pod, all of the same name: the pods end at z 0.65 and 0.75. Whoever
    // moves a pod has to move its marker too.
    for (float x : {-1.45f, 1.45f, -0.95f, 0.95f}) h.marker("rocketPoint", {x, 0.5f, 0.9f});
    h.cylinder(darkMetal, {0, 0.2f, 2.1f}, 0.06f, 0.8f, Axis::z, 6);
    h.armyDisc({0, 1.78f, -0.7f}, 0.36f);
    h.doors();
    return h.build();
}

Model armyCarier() {
    Helicopter h;
    h.profile(paint, {{-3.2f, 0.9f}, {-3, 2.0f}, {2, 2.0f}, {3.2f, 1.2f}, {3.2f, 0.7f}, {2.7f, 0.35f}, {-2.4f, 0.35f}},
              1.9f)
        .bevel(0.1f);
    h.profile(glass, {{2.1f, 1.96f}, {3.1f, 1.28f}, {3.1f, 0.95f}, {1.9f, 0.95f}}, 1.93f);
    for (float z : {-1.8f, -0.7f, 0.4f}) h.box(glass, {0, 1.15f, z}, {1.93f, 0.36f, 0.5f});
    // Each pass makes a pylon, its rotor and a pair of wheels. The mast starts at 2.5, just inside
    // the pylon, which ends at 2.55; the wheels stand further in, at z -2.08 and 1.6.
    for (float z : {-2.6f, 2.0f}) {
        h.box(paintSecond, {0, 1.95f, z}, {0.8f, 0.6f, 1.1f}).taper(0.7f, 0.6f).bevel(0.05f);
        h.rotor({0, 2.5f, z}, 2.4f, 3);
        h.cylinder(tyre, {0.85f, 0, z * 0.8f}, 0.25f, 0.2f, Axis::x, 10).both();
    }
    h.armyDisc({0, 1.98f, -0.3f}, 0.55f);
    h.doors();
    h.rope({-1.1f, 0.4f, -0.4f});
    return h.build();
}

}  // namespace content
