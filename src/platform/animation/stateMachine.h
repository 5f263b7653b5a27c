#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/math.h"
#include "platform/value.h"

namespace platform {

class Animator;

/// How a part differs from its place at rest.
struct PartPose {
    vec3 move{0};     ///< units, in the parent's directions
    vec3 turn{0};     ///< degrees: pitch, yaw, roll
    vec3 grow{1};     ///< factor
    float alpha = 1;  ///< opacity, of widgets only
};

/// What a clip writes: the parts of its machine, by their index in StateMachine::parts.
class Pose {
public:
    Pose(std::vector<PartPose>& parts, const Animator& animator, float time)
        : time(time), parts_(parts), animator_(animator) {}

    const float time;  ///< s since the clip began; a looping clip starts again at its length
    PartPose& operator[](size_t part) { return parts_[part]; }
    float value(std::string_view parameter) const;  ///< of the animator, such as "Speed"

private:
    std::vector<PartPose>& parts_;
    const Animator& animator_;
};

/// Calls an operation at a time of a clip: that of the animated object or, where none of its components offers it, of
/// the nearest object above that does.
struct AnimationEvent {
    float time = 0;  ///< s since the clip began
    std::string operation = {};
    Value argument = {};  ///< none, a whole number, a number or a text
};

struct Clip {
    float length = 1;  ///< s
    bool loops = false;
    std::function<void(Pose&)> pose = {};  ///< may be none: the parts rest
    std::vector<AnimationEvent> events = {};
};

enum class ParameterKind { trigger, flag, number };
struct AnimatorParameter {
    std::string name = {};
    ParameterKind kind = ParameterKind::trigger;
    float initial = 0;
};

/// Asks about one parameter: a trigger or flag that is set, a flag that is not, a number above or below a limit.
struct Condition {
    enum class Test { isSet, isNotSet, above, below };
    std::string parameter = {};
    Test test = Test::isSet;
    float limit = 0;
};

struct Transition {
    std::string from = {};  ///< state; "" is any but the target itself
    std::string to = {};
    std::vector<Condition> when = {};  ///< all must hold; triggers among them are used up
    bool atEnd = false;                ///< only once the clip has run through
    float blend = 0.15f;               ///< s
};

struct AnimationState {
    std::string name = {};
    Clip clip = {};
    std::string speedFrom = {};  ///< a number that multiplies the clip's speed, such as "Speed"; "" is none
};

/// States with their clips, and what leads from one to another. One machine serves all animators of its kind; it is
/// data, so it may be shared and lives as long as anyone uses it.
struct StateMachine {
    std::vector<std::string> parts = {};  ///< names of objects below the animated one; "" is that object itself
    std::vector<AnimatorParameter> parameters = {};
    std::vector<AnimationState> states = {};   ///< the first is where it begins
    std::vector<Transition> transitions = {};  ///< the first that holds is taken
};

}  // namespace platform
