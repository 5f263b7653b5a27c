/*
 * Builds the police, TLI and army boats. boat() takes the measurements and a function that fits
 * out the BoatKit, and returns the finished model. Fittings take their height from b.deck, so they
 * follow the deck when a hull changes.
 */
#include "content/police/unitModels.h"
#include "content/vehicles/boatKit.h"

namespace content {

using platform::Axis;
using platform::Model;
using platform::vec3;

// Their decks are painted, so that nobody takes them for one of the boats that lie at the quays.
Model policeBoat() {
    return boat(5, 2, 0.6f, [](BoatKit& b) {
        b.hull(paintSecond, paintSecond);
        b.cabin(0.2f, 1.4f, 0.9f, paint);
        b.lights({0, b.deck + 0.9f, 0.2f}, 0.9f);
        b.engines({-0.4f, 0.4f});
    });
}

Model tliBoat() {
    return boat(5.4f, 1.8f, 0.5f, [](BoatKit& b) {
        b.hull(paintSecond, paintSecond);
        for (float x : {-0.3f, 0.0f, 0.3f}) b.box(stripe, {x, b.deck + 0.02f, 1.1f}, {0.16f, 0.07f, 0.9f});
        b.box(glassLight, {0, b.deck, 0.25f}, {1.1f, 0.4f, 0.05f}).lean(0, -0.2f);
        for (float x : {-0.3f, 0.3f}) b.box(seat, {x, b.deck, -0.5f}, {0.4f, 0.4f, 0.4f}).bevel(0.05f);
        b.box(trim, {0.7f, b.deck, -1.5f}, {0.08f, 0.8f, 0.2f}).both();
        // The posts stand at 0.7 to either side and are 0.8 high, so lights 1.4 wide at that
        // height rest on both.
        b.lights({0, b.deck + 0.8f, -1.5f}, 1.4f);
        b.engines({-0.5f, 0, 0.5f});
    });
}

Model armyBoat() {
    return boat(5.8f, 2.2f, 0.7f, [](BoatKit& b) {
        b.hull(paintSecond, paint);
        b.cabin(-0.3f, 1.5f, 0.9f, paint);
        b.cylinder(stripe, {0, b.deck + 0.9f, -0.3f}, 0.38f, 0.04f, Axis::y, 14);
        b.cylinder(paint, {0, b.deck + 0.92f, -0.3f}, 0.19f, 0.04f, Axis::y, 5);
        const vec3 foot(0, b.deck, 1.3f);
        // Pieces inside a part keep model coordinates, hence foot in every place. Post and shield
        // belong to the outer part; barrels and muzzle lie in "gun", so recoil leaves the mount
        // still.
        b.part("gunPivot", foot, [&] {
            b.cylinder(darkMetal, foot, 0.08f, 0.4f, Axis::y, 6);
            b.box(paintSecond, foot + vec3(0, 0.2f, 0.2f), {0.66f, 0.42f, 0.06f});
            b.part("gun", foot, [&] {  // recoils
                for (float x : {-0.08f, 0.08f})
                    b.cylinder(darkMetal, foot + vec3(x, 0.36f, 0.55f), 0.04f, 0.8f, Axis::z, 6);
                b.marker("muzzle", foot + vec3(0, 0.4f, 1));
            });
        });
        b.engines({-0.6f, 0, 0.6f});
    });
}

}  // namespace content
