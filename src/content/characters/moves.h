#pragma once

#include <array>
#include <initializer_list>
#include <string>

#include "platform/animation/stateMachine.h"

/// How people move: clips for the body that `figure.h` draws.
namespace content::moves {

using platform::Clip;
using platform::vec2;

enum Joint { whole, pelvis, chest, head, armL, armR, forearmL, forearmR, legL, legR, shinL, shinR, back, joints };
inline constexpr std::array<const char*, joints> jointNames = {
    "", "pelvis", "chest", "head", "armL", "armR", "forearmL", "forearmR", "legL", "legR", "shinL", "shinR", "back"};

/// How a body holds itself, in degrees from standing upright with hanging arms: forwards is positive for the trunk and
/// negative for limbs. Pairs are left and right.
struct Stance {
    float pelvis = 0, chest = 0, head = 0;
    vec2 arms{0}, elbows{0}, spread{0};  ///< spread: to the side
    vec2 legs{0}, knees{0};
    float up = 0, ahead = 0;  ///< units
    float twist = 0;          ///< of the chest to the right
    float arm = 1;            ///< length of the arms: short ones don't reach over the large head
    float luggage = 1;        ///< size of what hangs on the back, in whose way it may be
};

struct Key {
    float time;  ///< s
    Stance stance;
};
/// Through several stances, one after the other.
Clip keyed(std::initializer_list<Key> keys, bool loops = false);
Clip held(const Stance& stance);

/// What the hands do while the legs walk or run.
enum class Arms { swing, aim, reach, box };

/// On feet that stay where they touch the ground. The time of these clips is the way walked, in units: they play at the
/// walker's speed. `hip` is the height of his hips.
Clip walk(float hip, Arms arms = Arms::swing);
Clip run(float hip, Arms arms = Arms::swing);

Clip stand();
Clip swim();  ///< a stroke in 0.8 s
Clip treadWater();
Clip drift();  ///< face down, and breathes no more

// Once
Clip dive();
Clip climb();
Clip climbOut();  ///< of the water
Clip getUp();
Clip aim();  ///< and stays so
Clip jump();
Clip stepIn();
Clip stepOut();
Clip hopOut();  ///< the player runs at once, and straightens on the way
Clip getOut();  ///< of a car, as officers do in 3 s
Clip jumpOut();
Clip dodge();
Clip leap();  ///< aside
Clip draw();  ///< a pistol, quickly
Clip dropDead();

// For as long as it takes
Clip faceOff();  ///< before a duel
Clip hang();     ///< on a rope
Clip glide();    ///< under a parachute
Clip fly();      ///< with a jetpack
Clip sit();      ///< at the wheel
Clip wave();
Clip talk();
Clip wait();
Clip punch(bool isLeft);  ///< with one fist, straight ahead
Clip dance(int style);    ///< 0 to 3

}  // namespace content::moves
