#pragma once

#include "content/models/slots.h"
#include "platform/render/modelBuilder.h"

namespace content {

using platform::Axis;
using platform::Model;
using platform::vec2;
using platform::vec3;

/// How somebody is built, in units. The head is as large on everybody.
struct Build {
    float leg = 0.42f;  ///< height of the waist
    float torso = 0.36f;
    float shoulders = 0.46f;  ///< width of the chest
    float belly = 0;          ///< how far it sticks out
};
inline constexpr Build slim{0.42f, 0.36f, 0.39f}, broad{0.40f, 0.42f, 0.58f}, stout{0.32f, 0.42f, 0.5f, 0.12f},
    giant{0.46f, 0.52f, 0.66f}, child{0.28f, 0.29f, 0.36f};

constexpr float hipHeight(const Build& build) {
    return build.leg - 0.05f;
}

class Figure;
/// Draws a piece of clothing or a thing to carry onto a body.
using Piece = void (*)(Figure&);

/// What somebody wears. Without a head of its own it is a human's, with hair and a face.
struct Outfit {
    Build build = {};
    Piece head = {}, hat = {}, hair = {}, face = {}, top = {}, legs = {}, back = {}, held = {};
};

/// A body of blocks with joints, like everybody's who goes on foot: feet at y 0, facing +z. Its parts are named in
/// `clips.h`. Pieces for the head are drawn with the neck at y 0, all others in the space of the whole body.
class Figure : public platform::ModelBuilder {
public:
    explicit Figure(const Build& body) : body(body) {}

    const Build body;
    static constexpr float headWidth = 0.41f, headHeight = 0.44f, headDepth = 0.4f, chestDepth = 0.28f;
    float waist() const { return body.leg; }
    float neck() const { return body.leg + body.torso; }
    float side() const { return body.shoulders / 2; }            ///< x of the chest's right side
    float front() const { return chestDepth / 2 + body.belly; }  ///< z of the chest's front
    // What covers the hips begins inside the chest and slopes out of it: a step between the two would be a dark line.
    static constexpr float chestBevel = 0.035f, hipTop = 0.14f;  ///< units; the top above the waist
    float hipWidth() const { return body.shoulders - 2 * chestBevel; }
    float hipDepth() const { return chestDepth + body.belly - 0.021f; }    ///< at the top
    vec3 hand() const { return {side() + 0.07f, neck() - 0.34f, 0.02f}; }  ///< middle of the right one

    // What covers the limbs, and how far up the head reaches: clothes change it before these are drawn.
    float headTop = headHeight;
    int upperArm = shirt, forearm = shirt, fist = skin, thigh = trousers, shin = trousers, shoe = shoes;

    void wear(const Outfit& outfit);  ///< draws everything

private:
    void drawHead(const Outfit& outfit);
    void drawArm(float side, Piece held);
    void drawLeg(float side);
};

Model drawPerson(const Outfit& outfit);

}  // namespace content
