/*
 * Computes the poses of the characters' moves. A move is described by a few stances, sets of
 * angles in degrees and offsets in units, which between() mixes and take() writes to the joints.
 * Most clips are either keyed, running through stances at given times, or swaying between two;
 * walking and running instead reckon the legs from where the feet must be. A clip's pose function
 * holds copies of all it needs and depends only on the pose's time, so it can be asked for any
 * moment in any order.
 */
#include "content/characters/moves.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace content::moves {

namespace {

using platform::Pose;
using platform::vec3;

// Degrees in a radian, about 57.3. Stances hold degrees, while the functions of <cmath> work in
// radians.
constexpr float fullTurn = 6.28318531f, degrees = 360 / fullTurn;

// The one place where a stance becomes joints. Relies on each right joint following its left one,
// as `armL + side` reaches both. A negative turn about x swings an arm or a leg forward.
void take(Pose& pose, const Stance& s) {
    pose[whole].move = {0, s.up, s.ahead};
    pose[pelvis].turn.x = s.pelvis;
    pose[chest].turn = {s.chest, s.twist, 0};
    // The head turns back by as much as the chest twists, so that he keeps looking ahead.
    pose[head].turn = {s.head, -s.twist, 0};
    for (int side = 0; side < 2; ++side) {
        // Mirrors the spread, so that a positive one leads either arm away from the body.
        const float out = side ? 1.0f : -1.0f;
        pose[armL + side].turn = {s.arms[side], 0, out * s.spread[side]};
        pose[armL + side].grow.y = s.arm;
        pose[forearmL + side].turn.x = s.elbows[side];
        pose[legL + side].turn.x = s.legs[side];
        pose[shinL + side].turn.x = s.knees[side];
    }
    // At 0 what he carries on his back shrinks to nothing, for moves in which it would be in the
    // way.
    pose[back].grow = vec3(s.luggage);
}

// Mixes in a straight line; a share of 0 gives `a` and 1 gives `b`. Angles are plain numbers and
// don't take the shorter way round: from -170 to 190 is a whole turn. A new field of Stance has to
// be added here too, or it would fall back to its default in every mixed stance.
Stance between(const Stance& a, const Stance& b, float share) {
    const auto mix = [share](const auto& from, const auto& to) { return from + (to - from) * share; };
    return {.pelvis = mix(a.pelvis, b.pelvis),
            .chest = mix(a.chest, b.chest),
            .head = mix(a.head, b.head),
            .arms = mix(a.arms, b.arms),
            .elbows = mix(a.elbows, b.elbows),
            .spread = mix(a.spread, b.spread),
            .legs = mix(a.legs, b.legs),
            .knees = mix(a.knees, b.knees),
            .up = mix(a.up, b.up),
            .ahead = mix(a.ahead, b.ahead),
            .twist = mix(a.twist, b.twist),
            .arm = mix(a.arm, b.arm),
            .luggage = mix(a.luggage, b.luggage)};
}

/// How feet move in a gait, as shares of the hip's height.
struct Gait {
    float stride;  ///< how far a foot reaches to each side of the hip
    float touch;   ///< share of a cycle that it stands on the ground
    float lift;    ///< height of a foot on its way forward
    float crouch;  ///< how much lower the hips are than with straight legs
    float hop;     ///< how far the body rises between two steps
    // While a foot stands, the body passes over it by twice the stride, and this takes only the
    // share `touch` of the cycle. With a hip of 1, walking covers 2 * 0.62 / 0.56 = 2.21 units and
    // running 5.93. Any other length would make the feet slide.
    float way(float hip) const { return 2 * stride * hip / touch; }  ///< units in a cycle
};
// Walking touches for more than half the cycle, so at times both feet are down; running touches
// for less, so at times neither is.
constexpr Gait walking{0.62f, 0.56f, 0.3f, 0.1f, 0.05f}, running{0.8f, 0.27f, 0.62f, 0.14f, 0.16f};

/// Bends hip and knee so that the foot gets to a place `ahead` of the hip and `up` from the ground.
void placeFoot(Stance& stance, int side, float hip, float hipHeight, float ahead, float up) {
    // Thigh, shin and the line from hip to foot form a triangle whose three sides are known, which
    // gives the angles. With a hip of 1 at a height of 0.9 and the foot right below, the knee
    // bends by about 52 degrees and the thigh goes forward by about 28.
    const float thigh = hip * 0.46f, shin = hip * 0.54f, down = hipHeight - up;
    // Keeps the leg a little short of straight. A foot further away than that is not reached, and
    // the leg just points towards it.
    const float reach = std::min(std::hypot(ahead, down), (thigh + shin) * 0.999f);
    const float knee =
        std::acos(std::clamp((reach * reach - thigh * thigh - shin * shin) / (2 * thigh * shin), -1.0f, 1.0f));
    // The direction to the foot plus the angle by which a bent knee stands out before that line.
    const float forward = std::atan2(ahead, down) + std::atan2(shin * std::sin(knee), thigh + shin * std::cos(knee));
    stance.legs[side] = -forward * degrees;
    stance.knees[side] = knee * degrees;
}

/// `phase` 0..1; the left foot touches down at 0, the right one half a cycle later.
Stance onFeet(const Gait& gait, float hip, float phase) {
    Stance stance;
    // Twice the phase, since the body rises and sinks once for each step.
    const float step = std::sin(phase * fullTurn * 2 + 0.4f);
    // Runs from -crouch to hop - crouch: in walking from -0.1 to -0.05 of the hip's height, in
    // running from -0.14 to 0.02.
    stance.up = hip * (gait.hop * (0.5f - 0.5f * step) - gait.crouch);
    for (int side = 0; side < 2; ++side) {
        // Wraps the right foot's phase into 0..1: at 0.7 it is at 1.2, so at 0.2.
        const float own = phase + 0.5f * static_cast<float>(side), part = own - std::floor(own);
        float ahead, up;
        if (part < gait.touch) {  // on the ground: as fast backwards as the body goes forward
            const float share = part / gait.touch;
            ahead = gait.stride * (1 - 2 * share);
            // At the end of the touch this is 0.4 * 0.6 = 0.24 of the lift, just where the way
            // forward begins below. The two must agree, or the foot would jump.
            up = std::max(0.0f, share - 0.6f) * 0.6f * gait.lift;  // the heel leaves first
        } else {
            const float share = (part - gait.touch) / (1 - gait.touch);
            // From one stride behind to one stride ahead, slow at both ends. The height beside it
            // ends at 0, so the foot lands where the next touch begins.
            ahead = gait.stride * -std::cos(share * fullTurn / 2);
            up = gait.lift * (0.24f * (1 - share) + std::sin(share * fullTurn / 2));
        }
        // Gait figures are shares of the hip's height and become units here. The hip's own rise is
        // included, so the legs make up for the bobbing and the standing foot stays put.
        placeFoot(stance, side, hip, hip + stance.up, ahead * hip, up * hip);
    }
    return stance;
}

// The clip's length is a way in units, and so is the pose's time. It therefore belongs in a state
// that takes its pace from the speed. `swing` and `bend` only matter for arms that swing.
Clip onTheWay(const Gait& gait, float hip, Arms arms, float swing, float bend, float lean) {
    const float way = gait.way(hip);
    return {.length = way, .loops = true, .pose = [=](Pose& pose) {
                const float phase = pose.time / way, forth = std::cos(phase * fullTurn);  // 1: the left foot is ahead
                Stance stance = onFeet(gait, hip, phase);
                stance.chest = lean;
                stance.head = -lean * 0.7f;
                switch (arms) {
                    case Arms::swing:
                        // A positive angle leads back, so each arm goes against the leg on its own
                        // side.
                        stance.arms = {forth * swing, -forth * swing};
                        stance.elbows = {-bend, -bend};
                        stance.spread = {8, 8};
                        stance.twist = forth * swing * 0.16f;
                        break;
                    case Arms::aim:
                        stance.arms = {-80, -88};
                        stance.spread = {-24, -16};
                        break;
                    case Arms::reach:
                        stance.arms = {-84 + forth * 8, -92 - forth * 8};
                        stance.head = 8;
                        break;
                    case Arms::box:
                        // Each arm strikes while its own side's leg is ahead. With `forth` at 1
                        // the left arm is at -90 with the elbow almost straight at -5, and the
                        // right one stays drawn at -55 and -95; at -1 it is the other way round.
                        stance.arms = {-55 - std::max(forth, 0.0f) * 35, -55 + std::min(forth, 0.0f) * 35};
                        stance.elbows = {-95 + std::max(forth, 0.0f) * 90, -95 - std::min(forth, 0.0f) * 90};
                        stance.spread = {-12, -12};
                        break;
                }
                take(pose, stance);
                // A stance has no roll for the pelvis, so it is set on the joint itself.
                if (arms == Arms::swing) pose[pelvis].turn.z = forth * 2.5f;
            }};
}

/// A stance that swings to and fro.
Clip swaying(const Stance& from, const Stance& to, float length) {
    // The cosine begins at `from`, reaches `to` at half the length and is back at the end, so the
    // loop closes without a jump and slows at both turns.
    return {.length = length, .loops = true, .pose = [=](Pose& pose) {
                take(pose, between(from, to, 0.5f - 0.5f * std::cos(pose.time / length * fullTurn)));
            }};
}

}  // namespace

// The last key's time is the clip's length. The list must not be empty, and times must rise from
// 0, as neighbours are divided by their distance. In a loop the last stance has to equal the
// first, or it jumps.
Clip keyed(std::initializer_list<Key> list, bool loops) {
    std::vector<Key> keys(list);
    const float length = keys.back().time;
    return {.length = length, .loops = loops, .pose = [keys](Pose& pose) {
                size_t next = 1;
                while (next + 1 < keys.size() && keys[next].time <= pose.time) ++next;
                // With a single key there is no second one to mix with.
                if (keys.size() < 2) return take(pose, keys[0].stance);
                const Key &from = keys[next - 1], &to = keys[next];
                // The clamp holds the last stance when the time runs past the end.
                const float share = std::clamp((pose.time - from.time) / (to.time - from.time), 0.0f, 1.0f);
                // Eases in and out, so that he comes to rest at each key: a quarter of the time
                // gives only 0.16 of the way. Two equal keys in a row therefore make a pause.
                take(pose, between(from.stance, to.stance, share * share * (3 - 2 * share)));
            }};
}

Clip held(const Stance& stance) {
    // The stance doesn't depend on the time, so the length of 1 has no effect on the looks.
    return {.length = 1, .loops = true, .pose = [stance](Pose& pose) { take(pose, stance); }};
}

Clip walk(float hip, Arms arms) {
    return onTheWay(walking, hip, arms, 32, 12, arms == Arms::reach ? 10 : 2);
}

Clip run(float hip, Arms arms) {
    return onTheWay(running, hip, arms, 58, 78, 14);
}

Clip stand() {
    return swaying({.arms = {2, 2}, .spread = {5, 5}}, {.chest = 2, .head = -3, .arms = {-2, -2}, .spread = {8, 8}},
                   2.4f);
}

Clip swim() {
    constexpr float stroke = 0.8f;
    return {.length = stroke, .loops = true, .pose = [](Pose& pose) {
                // Three kicks to one stroke; a whole number, or the legs would jump when the loop
                // starts again.
                const float phase = pose.time / stroke, kick = std::sin(phase * 3 * fullTurn) * 16;
                // The pelvis lays him nearly flat, and the head is bent back by almost as much, so
                // that he looks ahead over the water.
                Stance stance{.pelvis = 74,
                              .head = -58,
                              .legs = {kick, -kick},
                              .knees = {10, 10},
                              .up = -0.1f,
                              .arm = 1.5f,
                              .luggage = 0};
                // Each arm makes a whole turn in a stroke, the right one half a turn ahead. It
                // ends 360 degrees from where it began, which looks the same. Swaying between two
                // stances would only move the arms to and fro.
                stance.arms = vec2(-170 + phase * 360, -170 + (phase + 0.5f) * 360);
                stance.twist = std::sin(phase * fullTurn) * 12;
                take(pose, stance);
            }};
}

Clip treadWater() {
    return swaying(
        {.arms = {-60, -20}, .spread = {60, 40}, .legs = {-40, 10}, .knees = {50, 30}, .up = -0.42f, .luggage = 0},
        {.arms = {-20, -60}, .spread = {40, 60}, .legs = {10, -40}, .knees = {30, 50}, .up = -0.47f, .luggage = 0},
        0.9f);
}

Clip drift() {
    return swaying(
        {.pelvis = 84, .head = -8, .arms = {-120, -60}, .spread = {50, 60}, .legs = {8, -6}, .up = -0.1f, .luggage = 0},
        {.pelvis = 90, .head = -4, .arms = {-105, -72}, .spread = {58, 52}, .legs = {-4, 6}, .up = -0.2f, .luggage = 0},
        3);
}

Clip dive() {
    // Ends stretched out and not on his feet: the dive holds this stance until swimming takes
    // over.
    const Stance stretched{.pelvis = 105, .head = -20, .arms = {-172, -172}, .arm = 1.5f, .luggage = 0};
    Stance leaping = stretched;
    leaping.pelvis = 48;
    leaping.up = 0.3f;
    return keyed({{0, {.chest = 20, .arms = {40, 40}, .legs = {-50, -50}, .knees = {80, 80}, .up = -0.1f}},
                  {0.2f, leaping},
                  {0.45f, stretched}});
}

Clip climb() {
    const Stance left{
        .chest = 8, .arms = {-175, -120}, .legs = {-85, 5}, .knees = {95, 10}, .arm = 1.5f, .luggage = 0.8f};
    const Stance right{
        .chest = 8, .arms = {-120, -175}, .legs = {5, -85}, .knees = {10, 95}, .arm = 1.5f, .luggage = 0.8f};
    // Begins and ends in the plain stance. The hands reach up by turns, and the last quarter of a
    // second before 1.0 brings the legs over the edge.
    return keyed({{0, {}},
                  {0.25f, left},
                  {0.5f, right},
                  {0.75f, left},
                  {1.0f, {.chest = 30, .arms = {-20, -20}, .legs = {-70, -40}, .knees = {90, 60}}},
                  {1.1f, {}}});
}

Clip climbOut() {
    const Stance pulling{.pelvis = 25, .chest = 10, .head = -25, .arms = {-150, -150}, .arm = 1.5f, .luggage = 0};
    return keyed(
        {{0, pulling},
         {0.5f, {.pelvis = 20, .chest = 20, .head = -20, .arms = {-50, -50}, .legs = {-20, 10}, .knees = {40, 10}}},
         {0.95f, {.pelvis = 25, .chest = 25, .arms = {-20, -20}, .legs = {-95, -20}, .knees = {100, 30}}},
         {1.3f, {}}});
}

/// Begins where he has drawn up his legs, whether he lay on his back or on his face.
Clip getUp() {
    const Stance squatting{.pelvis = 30,
                           .chest = 22,
                           .head = -20,
                           .arms = {-60, -60},
                           .spread = {20, 20},
                           .legs = {-115, -100},
                           .knees = {130, 120},
                           .up = -0.2f};
    // The first two keys are equal, so he stays squatting for 0.35. That covers the blend of 0.3
    // into this move, and the rise is seen in full.
    return keyed(
        {{0, squatting},
         {0.35f, squatting},
         {0.6f, {.pelvis = 18, .chest = 20, .arms = {-40, -40}, .legs = {-60, -50}, .knees = {85, 75}, .up = -0.07f}},
         {0.8f, {}}});
}

Clip jump() {
    const Stance flying{.chest = 8, .arms = {-120, -120}, .spread = {25, 25}, .legs = {-50, 20}, .knees = {60, 30}};
    return keyed({{0, {.chest = 20, .legs = {-40, -40}, .knees = {75, 75}, .up = -0.08f}},
                  {0.15f, flying},
                  {0.45f, flying},
                  {0.6f, {}}});
}

Clip stepIn() {
    // Ends bent forward with one leg raised and not upright. The luggage shrinks away from 0.25
    // on, before he is inside.
    return keyed({{0, {}},
                  {0.25f, {.chest = 18, .arms = {-100, -35}, .legs = {-30, 15}, .knees = {30, 5}}},
                  {0.7f,
                   {.pelvis = 20,
                    .chest = 22,
                    .head = -10,
                    .arms = {-80, -70},
                    .legs = {-80, 10},
                    .knees = {70, 10},
                    .luggage = 0}}});
}

// The first key of every way out that starts sitting, so that these all begin alike and can be cut
// to without a blend.
const Stance onSeat{
    .pelvis = 15, .chest = 25, .arms = {-70, -70}, .legs = {-85, -60}, .knees = {60, 60}, .up = -0.12f, .luggage = 0};
const Stance risesFromSeat{.chest = 25, .arms = {-60, -20}, .legs = {-50, 0}, .knees = {40, 10}};

Clip stepOut() {
    return keyed({{0, onSeat}, {0.45f, risesFromSeat}, {1.0f, {}}});
}

Clip hopOut() {
    // Stops while he is still rising. What follows has to bring him upright, as the transition to
    // standing does.
    return keyed({{0, onSeat}, {0.3f, risesFromSeat}});
}

/// Up, round to the door, which he throws shut, and off.
Clip getOut() {
    // The twist makes the throw: from 40 here to -35 in the next stance, while the outstretched
    // arm changes from right to left.
    const Stance reaches{
        .chest = 14, .arms = {-60, -75}, .spread = {10, 30}, .legs = {-25, 18}, .knees = {28, 6}, .twist = 40};
    const Stance throws{
        .chest = 24, .arms = {-85, -30}, .spread = {25, 0}, .legs = {15, -30}, .knees = {6, 34}, .twist = -35};
    const Stance turnsBack{
        .chest = 6, .arms = {20, -40}, .spread = {12, 12}, .legs = {-30, 20}, .knees = {36, 10}, .twist = 10};
    const Stance sets{.chest = 26,
                      .head = -12,
                      .arms = {-45, 35},
                      .elbows = {-60, -60},
                      .legs = {22, -38},
                      .knees = {14, 46},
                      .up = -0.04f};
    return keyed({{0, onSeat},
                  {0.5f, risesFromSeat},
                  {1.0f, reaches},
                  {1.5f, throws},
                  {2.1f, turnsBack},
                  {2.7f, sets},
                  {3, {.chest = 10}}});
}

Clip jumpOut() {
    // The clip itself carries him 1.5 units ahead and ends there, while a standing figure has no
    // such offset. His place must be moved on by as much when the clip ends, or he would seem to
    // slip back.
    return keyed(
        {{0, {.chest = 30, .arms = {-40, -40}, .legs = {-80, -80}, .knees = {100, 100}, .up = 0.1f, .luggage = 0}},
         {0.4f, {.arms = {-110, -110}, .legs = {-40, 15}, .knees = {50, 30}, .up = 0.35f, .ahead = 0.75f}},
         {0.75f,
          {.chest = 30, .arms = {-30, -30}, .legs = {-60, -60}, .knees = {100, 100}, .up = -0.12f, .ahead = 1.5f}},
         {1.0f, {.ahead = 1.5f}}});
}

Clip dodge() {
    const Stance left{.chest = -14, .arms = {-100, -100}, .spread = {30, 30}, .legs = {25, -30}, .knees = {10, 35}};
    const Stance right{.chest = -14, .arms = {-125, -125}, .spread = {45, 45}, .legs = {-30, 25}, .knees = {35, 10}};
    // The two stances mirror each other in the legs and follow every quarter of a second, so he
    // stumbles on the spot with his arms waving.
    return keyed({{0, left}, {0.25f, right}, {0.5f, left}, {0.75f, right}, {1, {}}});
}

Clip leap() {
    const Stance flying{
        .pelvis = 62, .head = -30, .arms = {-168, -168}, .legs = {10, 25}, .knees = {20, 5}, .up = 0.25f, .arm = 1.4f};
    // Ends in the air, stretched out, and holds that until the next state.
    return keyed(
        {{0, {.chest = 25, .legs = {-50, -50}, .knees = {80, 80}, .up = -0.1f}}, {0.1f, flying}, {0.25f, flying}});
}

Clip draw() {
    // Starts from the same arms as faceOff(), so nothing jumps when the duel begins. Only the
    // right arm moves: within 0.12 it goes from 15 to -88, then stays aimed.
    return keyed({{0, {.arms = {0, 15}, .spread = {12, 25}}},
                  {0.12f, {.chest = -4, .arms = {0, -88}, .spread = {12, 0}}},
                  {0.6f, {.arms = {0, -88}, .spread = {12, 0}}}});
}

Clip dropDead() {
    return keyed(
        {{0, {}},
         {0.25f,
          {.chest = -25, .head = -20, .arms = {-60, -60}, .spread = {50, 50}, .legs = {-30, -10}, .knees = {50, 30}}},
         {0.6f, {.pelvis = -88, .arms = {-20, -20}, .spread = {60, 60}, .up = -0.28f, .luggage = 0}}});
}

Clip aim() {
    // The same arms as in a run with Arms::aim, so that they stay on the target when he changes
    // between standing and running. They are up at 0.2, which is when the officers' machine
    // enables shooting.
    const Stance aiming{.arms = {-80, -88}, .spread = {-24, -16}, .legs = {-12, 14}, .knees = {14, 0}};
    return keyed({{0, {}}, {0.2f, aiming}});
}

Clip faceOff() {
    return held({.arms = {0, 15}, .spread = {12, 25}});
}

Clip hang() {
    // The arms are stretched to 1.6 to reach what he hangs from, and the legs kick by turns.
    return swaying({.arms = {-170, -165}, .spread = {-16, -16}, .legs = {-30, 5}, .knees = {50, 20}, .arm = 1.6f},
                   {.arms = {-165, -170}, .spread = {-16, -16}, .legs = {5, -30}, .knees = {20, 50}, .arm = 1.6f},
                   0.9f);
}

Clip glide() {
    return swaying(
        {.arms = {-178, -178}, .spread = {28, 28}, .legs = {-14, 8}, .knees = {16, 8}, .arm = 1.4f, .luggage = 0},
        {.arms = {-178, -178}, .spread = {28, 28}, .legs = {8, -14}, .knees = {8, 16}, .arm = 1.4f, .luggage = 0},
        1.3f);
}

Clip fly() {
    return swaying({.pelvis = 28,
                    .head = -20,
                    .arms = {15, 15},
                    .spread = {25, 25},
                    .legs = {10, 20},
                    .knees = {20, 10},
                    .luggage = 0},
                   {.pelvis = 34,
                    .head = -24,
                    .arms = {25, 25},
                    .spread = {32, 32},
                    .legs = {20, 10},
                    .knees = {10, 20},
                    .luggage = 0},
                   0.5f);
}

Clip sit() {
    // Hips and legs are the same in both stances, so that he stays put on the seat and only chest
    // and arms stir.
    return swaying(
        {.arms = {-62, -62}, .spread = {-6, -6}, .legs = {-85, -85}, .knees = {60, 60}, .up = -0.16f, .luggage = 0},
        {.chest = 2,
         .arms = {-60, -64},
         .spread = {-6, -6},
         .legs = {-85, -85},
         .knees = {60, 60},
         .up = -0.16f,
         .luggage = 0},
        1.1f);
}

Clip wave() {
    // The arm stays up in both stances; only its spread goes from 0 to 45 and back, twice as long
    // as it is seen going one way.
    return swaying({.arms = {0, -165}, .spread = {8, 0}, .arm = 1.4f},
                   {.chest = -3, .arms = {0, -165}, .spread = {8, 45}, .arm = 1.4f}, 0.55f);
}

Clip talk() {
    return keyed(
        {{0, {.arms = {-10, -30}, .elbows = {-20, -60}, .spread = {6, 10}}},
         {0.5f, {.chest = 4, .head = 6, .arms = {-30, -15}, .elbows = {-60, -25}, .spread = {18, 6}, .twist = 8}},
         {1.1f, {.head = -5, .arms = {-45, -50}, .elbows = {-50, -55}, .spread = {26, 26}}},
         {1.6f, {.chest = 3, .arms = {-12, -40}, .elbows = {-25, -70}, .spread = {6, 14}, .twist = -8}},
         {2.2f, {.arms = {-10, -30}, .elbows = {-20, -60}, .spread = {6, 10}}}},
        true);
}

Clip wait() {
    // Shifts his weight, looks at his raised right hand, then looks round to both sides. The first
    // and the last key are the same, for the loop.
    return keyed(
        {{0, {.arms = {4, 4}, .spread = {6, 6}}},
         {1.2f,
          {.head = 4, .arms = {4, -60}, .elbows = {0, -75}, .spread = {6, -6}, .legs = {0, -8}, .knees = {0, 12}}},
         {2.2f,
          {.head = 10, .arms = {4, -62}, .elbows = {0, -78}, .spread = {6, -6}, .legs = {0, -8}, .knees = {0, 12}}},
         {3.2f, {.arms = {4, 4}, .spread = {6, 6}, .legs = {-8, 0}, .knees = {12, 0}, .twist = 22}},
         {4.4f, {.arms = {4, 4}, .spread = {6, 6}, .twist = -22}},
         {5, {.arms = {4, 4}, .spread = {6, 6}}}},
        true);
}

Clip punch(bool isLeft) {
    const int fist = isLeft ? 0 : 1;
    // Turns the twist round for the right fist, so that both punches share their numbers: the left
    // goes from -20 to 32, the right from 20 to -32.
    const float side = isLeft ? 1.0f : -1.0f;
    Stance drawn{.chest = 6, .arms = {-55, -55}, .elbows = {-95, -95}, .legs = {-24, 20}, .knees = {22, 10}};
    Stance landed = drawn;
    drawn.twist = -20 * side;
    landed.twist = 32 * side;
    // Only the striking arm changes, with its elbow straight; the other keeps its guard from
    // `drawn`.
    landed.arms[fist] = -95;
    landed.elbows[fist] = 0;
    landed.chest = 14;
    landed.arm = 1.35f;  // seen from above, a short arm would hide below the head
    // Lands after 0.07 and stays out until 0.2, so that so quick a blow can be seen at all.
    return keyed({{0, drawn}, {0.07f, landed}, {0.2f, landed}, {0.35f, drawn}});
}

Clip dance(int style) {
    constexpr float beat = 0.5f;  // s
    const Stance low{.chest = 6, .legs = {-40, -40}, .knees = {80, 80}, .up = -0.09f};
    // Styles from 4 on start over with the first. A negative one may leave a negative remainder
    // and then gets the default.
    switch (style % 4) {
        case 0: {  // hands up by turns
            Stance left{.arms = {-170, -10},
                        .spread = {25, 20},
                        .legs = {-30, 0},
                        .knees = {50, 0},
                        .up = 0.05f,
                        .twist = 14,
                        .arm = 1.4f};
            Stance right{.arms = {-10, -170},
                         .spread = {20, 25},
                         .legs = {0, -30},
                         .knees = {0, 50},
                         .up = 0.05f,
                         .twist = -14,
                         .arm = 1.4f};
            // Low on every beat and up between them, left and right by turns, so that the dance
            // repeats after two beats.
            return keyed({{0, low}, {beat / 2, left}, {beat, low}, {beat * 1.5f, right}, {beat * 2, low}}, true);
        }
        case 1: {  // disco
            Stance up{.chest = -4,
                      .arms = {10, -150},
                      .spread = {30, 40},
                      .legs = {0, -12},
                      .knees = {0, 16},
                      .twist = 20,
                      .arm = 1.4f};
            Stance down{.chest = 14,
                        .arms = {20, -50},
                        .spread = {30, -30},
                        .legs = {-12, 0},
                        .knees = {24, 0},
                        .up = -0.03f,
                        .twist = -20};
            return keyed({{0, up}, {beat, down}, {beat * 2, up}}, true);
        }
        case 2: {  // star jumps
            Stance open{.arms = {-178, -178}, .spread = {30, 30}, .legs = {-25, 25}, .up = 0.16f, .arm = 1.4f};
            // One beat is a whole jump, so this loop is half as long as the others.
            return keyed({{0, low}, {beat / 2, open}, {beat, low}}, true);
        }
        default: {  // the robot
            Stance left{.arms = {-90, 0}, .elbows = {0, -90}, .twist = 25};
            Stance right{.arms = {0, -90}, .elbows = {-90, 0}, .twist = -25};
            // Holds each stance for 0.4 s and changes within 0.1 s: the doubled keys make the
            // stops, and the short way between them makes the jerk.
            return keyed({{0, left}, {beat * 0.8f, left}, {beat, right}, {beat * 1.8f, right}, {beat * 2, left}}, true);
        }
    }
}

}  // namespace content::moves
