/*
 * Builds a standing person out of blocks hung on named joints. `drawPerson` makes a `Figure` from
 * the outfit's build and calls `wear`, which nests pelvis, chest, head, arms and legs, so that a
 * joint carries what is drawn inside its part. Clothes run before the limbs and the hat before the
 * head, because those pieces may change the slots and `headTop` that the later boxes read.
 */
#include "content/characters/figure.h"

#include <algorithm>

#include "content/characters/wardrobe.h"

namespace content {

namespace {

/// So much narrower is the lower half of a limb that the step between the two is a line, and no row of dots.
constexpr float thinner = 0.03f;

// An empty place in an outfit is a null pointer and draws nothing.
void draw(Piece piece, Figure& figure) {
    if (piece) piece(figure);
}

}  // namespace

void Figure::wear(const Outfit& outfit) {
    part("pelvis", {0, waist() - 0.02f, 0}, [&] {
        // Default build: 0.259 + 0.046 gives 0.305 at the foot, and the taper of 0.849 brings the
        // top back to 0.259, inside the chest.
        const float depth = hipDepth() + 0.046f;
        draw(outfit.legs, *this);
        box(trousers, {0, waist() - 0.09f, body.belly / 2}, {hipWidth(), 0.09f + hipTop, depth})
            .taper(1, hipDepth() / depth);
        part("chest", {0, waist(), 0}, [&] {
            box(shirt, {0, waist(), body.belly / 2}, {body.shoulders, body.torso, chestDepth + body.belly})
                .bevel(chestBevel);
            draw(outfit.top, *this);
            drawHead(outfit);
            for (float side : {-1.0f, 1.0f}) drawArm(side, side > 0 ? outfit.held : nullptr);
            part("back", {0, neck() - 0.1f, -chestDepth / 2}, [&] { draw(outfit.back, *this); });
            marker("rug", {0, neck() - 0.14f, -chestDepth / 2});
            marker("parachuteLocation", {0, neck(), 0});
        });
        for (float side : {-1.0f, 1.0f}) drawLeg(side);
    });
}

void Figure::drawHead(const Outfit& outfit) {
    part("head", {0, neck(), 0}, [&] {
        place({0, neck(), 0}, 0, [&] {
            draw(outfit.hat, *this);
            // A head of its own ends the drawing here: the hat stays, hair, box and face are left
            // out.
            if (outfit.head) return outfit.head(*this);
            draw(outfit.hair, *this);
            box(skin, {0, 0, 0}, {headWidth, headTop, headDepth}).bevel(0.04f);
            outfit.face ? outfit.face(*this) : faces::plain(*this);
        });
    });
}

void Figure::drawArm(float side, Piece held) {
    // `this->` is needed, as the parameter hides the method `side()`.
    const float x = side * (this->side() + 0.065f), shoulder = neck() - 0.09f, elbow = shoulder - 0.1f;
    constexpr float width = 0.14f;
    part(side < 0 ? "armL" : "armR", {x, shoulder, 0}, [&] {
        box(upperArm, {x, elbow - 0.02f, 0}, {width, 0.17f, 0.17f});
        part(side < 0 ? "forearmL" : "forearmR", {x, elbow, 0}, [&] {
            box(forearm, {x, elbow - 0.1f, 0}, {width - thinner, 0.12f, 0.15f});
            box(fist, {x, elbow - 0.2f, 0.01f}, {width, 0.12f, 0.15f});
            marker(side < 0 ? "handL" : "handR", {x, elbow - 0.14f, 0.02f});
            draw(held, *this);
        });
    });
}

void Figure::drawLeg(float side) {
    constexpr float shoeHeight = 0.1f;
    const float hip = hipHeight(body), knee = hip * 0.54f, width = 0.18f + (body.shoulders - 0.46f) * 0.3f;
    // A child's knee is at 0.124, so the hem would be 0.094, inside the shoe; the shoe's 0.1 wins.
    const float hem = std::max(knee - 0.03f, shoeHeight);  // children have short legs
    const float x = side * (width / 2 + 0.02f);
    part(side < 0 ? "legL" : "legR", {x, hip, 0}, [&] {
        box(thigh, {x, hem, 0}, {width, hip + 0.02f - hem, 0.2f});
        part(side < 0 ? "shinL" : "shinR", {x, knee, 0}, [&] {
            box(shin, {x, 0.08f, 0}, {width - thinner, knee - 0.08f, 0.18f});
            box(shoe, {x, 0, 0.035f}, {width, shoeHeight, 0.27f});
        });
    });
}

Model drawPerson(const Outfit& outfit) {
    Figure figure(outfit.build);
    figure.wear(outfit);
    return figure.build();
}

}  // namespace content
