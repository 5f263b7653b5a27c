/*
 * Builds looping and triggered movements as small state machines and wraps each into a set-up step
 * for screen elements. A builder lists its parts, states and transitions; `animated` then gives
 * the object an Animator that plays them. Pose functions work out everything from `pose.time` and
 * captured constants, so they keep nothing between frames. `pose[i]` belongs to the i-th entry of
 * `parts`, which is why builders for several parts capture the count. Transitions without a
 * condition follow the end of a state's length.
 */
#include "content/screens/animations.h"

#include <algorithm>
#include <cmath>
#include <memory>

#include "platform/animation/animator.h"
#include "platform/widgets/canvasGroup.h"

namespace content {

using platform::ParameterKind;
using platform::Pose;
using platform::StateMachine;

namespace {

// One set-up step may dress several objects: each gets its own Animator, but all share this one
// const machine, so nothing that belongs to a single object may be kept in it.
SetUp animated(StateMachine machine) {
    auto shared = std::make_shared<const StateMachine>(std::move(machine));
    return [shared](platform::SceneObject& object) { object.add<platform::Animator>(shared).usesRealTime = true; };
}

/// 0 to 1 with a little too much on the way.
float bounce(float t) {
    // Starts at exactly 0 and ends at exactly 1, because the factor (1 - t) removes the swing. The
    // cosine turns negative at about t = 0.33, and from there the result lies above 1: at t = 0.5
    // it is about 1.05. Thanks to the clamp, callers may pass times beyond the end.
    t = std::clamp(t, 0.0f, 1.0f);
    return 1 - std::cos(t * 4.7f) * std::exp(-4 * t) * (1 - t);
}

}  // namespace

SetUp cover() {
    constexpr float clears = 0.5f, covers = 0.4f;  // s
    auto alpha = [](float value) { return [value](Pose& pose) { pose[0].alpha = value; }; };
    // No trigger leads out of "clearing" or "covering", so a fade that has begun runs to its end.
    // Each fade ends at the alpha of the state after it, which avoids a jump.
    return animated({
        .parts = {""},
        .parameters = {{"fadeOut"}, {"fadeIn"}},
        .states =
            {{"covered", {.pose = alpha(1)}},
             {"clearing",
              {.length = clears, .pose = [](Pose& pose) { pose[0].alpha = std::max(0.0f, 1 - pose.time / clears); }}},
             {"clear", {.pose = alpha(0)}},
             {"covering",
              {.length = covers, .pose = [](Pose& pose) { pose[0].alpha = std::min(1.0f, pose.time / covers); }}}},
        .transitions = {{"covered", "clearing", {{"fadeOut"}}, false, 0},
                        {"clearing", "clear", {}, true, 0},
                        {"clear", "covering", {{"fadeIn"}}, false, 0},
                        {"covering", "covered", {}, true, 0}},
    });
}

SetUp sway() {
    return animated({.parts = {""}, .states = {{"sways", {.length = 6, .loops = true, .pose = [](Pose& pose) {
                                                              // 1.0472 * 6 s is a whole circle, so the loop closes
                                                              // without a jerk. Change length and factor together.
                                                              pose[0].turn.z = 1.5f * std::sin(pose.time * 1.0472f);
                                                          }}}}});
}

SetUp spin() {
    return animated({.parts = {""}, .states = {{"turns", {.length = 1.2f, .loops = true, .pose = [](Pose& pose) {
                                                              // In degrees: -300 * 1.2 s is one full turn, so the
                                                              // end of the loop looks like its start.
                                                              pose[0].turn.z = -300 * pose.time;
                                                          }}}}});
}

SetUp turnSlowly() {
    return animated({.parts = {""}, .states = {{"turns", {.length = 60, .loops = true, .pose = [](Pose& pose) {
                                                              // 6 * 60 s is again 360 degrees, the other way round
                                                              // than `spin`.
                                                              pose[0].turn.z = 6 * pose.time;
                                                          }}}}});
}

SetUp breathe() {
    return animated({.parts = {""}, .states = {{"breathes", {.length = 1.4f, .loops = true, .pose = [](Pose& pose) {
                                                                 // 4.488 * 1.4 s is a whole circle, too; the size
                                                                 // swings between 0.95 and 1.05.
                                                                 pose[0].grow = platform::vec3(
                                                                     1 + 0.05f * std::sin(pose.time * 4.488f));
                                                             }}}}});
}

SetUp popIn(float delay) {
    return animated({.parts = {""},
                     .states = {{"comes",
                                 {.length = delay + 0.6f,
                                  .pose =
                                      [delay](Pose& pose) {
                                          // With a delay of 0.3 the state lasts 0.9 s: tiny until
                                          // 0.3, about 1.05 times the size at 0.6, and exactly 1
                                          // at the end, where "stays" takes over.
                                          const float grown =
                                              pose.time < delay ? 0 : bounce((pose.time - delay) / 0.6f);
                                          // A scale of 0 can't be inverted, so the size stops just
                                          // above it.
                                          pose[0].grow = platform::vec3(std::max(grown, 0.001f));
                                      }}},
                                {"stays", {}}},
                     .transitions = {{"comes", "stays", {}, true, 0}}});
}

SetUp appearOn(std::vector<std::string> triggers, float stays) {
    StateMachine machine{.parts = {""}};
    machine.states = {{"gone", {.pose = [](Pose& pose) { pose[0].alpha = 0; }}},
                      {"shown", {.length = stays, .pose = [stays](Pose& pose) {
                                     pose[0].grow = platform::vec3(std::max(bounce(pose.time / 0.5f), 0.001f));
                                     // Opaque until the last third of a second, then it fades:
                                     // with `stays` = 2, alpha is 1 up to about 1.67 s and 0.3 at
                                     // 1.9 s. If `stays` is below a third of a second, it starts
                                     // out partly transparent.
                                     pose[0].alpha = std::clamp((stays - pose.time) * 3, 0.0f, 1.0f);
                                 }}}};
    // Each trigger adds one parameter and two transitions, so two triggers make four ways into
    // "shown".
    for (const std::string& trigger : triggers) {
        machine.parameters.push_back({trigger});
        for (const char* from : {"gone", "shown"})  // what comes while it shows is new, and has its whole time
            machine.transitions.push_back({from, "shown", {{trigger}}, false, 0});
    }
    machine.transitions.push_back({"shown", "gone", {}, true, 0});
    return animated(std::move(machine));
}

SetUp waveWhile(std::string flag) {
    const auto wave = [](Pose& pose) {
        // The shaking dies down within 0.7 s, and the rest of the 2.2 s loop is a pause. At 0.35 s
        // the strength is 0.5: up to 8 degrees of turn and 1.06 times the size.
        const float strength = std::max(0.0f, 1 - pose.time / 0.7f);
        pose[0].turn.z = 16 * strength * std::sin(pose.time * 24);
        pose[0].grow = platform::vec3(1 + 0.12f * strength);
    };
    // A flag, not a trigger, because both ways need it: set starts the waving, not set ends it.
    return animated({.parts = {""},
                     .parameters = {{flag, ParameterKind::flag}},
                     .states = {{"rests"}, {"waves", {.length = 2.2f, .loops = true, .pose = wave}}},
                     .transitions = {{"rests", "waves", {{flag}}},
                                     {"waves", "rests", {{flag, platform::Condition::Test::isNotSet}}}}});
}

SetUp popOn(std::string trigger) {
    return animated(
        {.parts = {""},
         .parameters = {{trigger}},
         .states = {{"rests"},
                    {"jumps",
                     {.length = 0.6f,
                      .pose =
                          [](Pose& pose) { pose[0].grow = platform::vec3(0.8f + 0.2f * bounce(pose.time / 0.6f)); }}}},
         .transitions = {{"", "jumps", {{trigger}}, false, 0}, {"jumps", "rests", {}, true, 0}}});
}

SetUp makeWayOn(std::string trigger, std::string old, std::string next) {
    constexpr float changes = 1.2f, away = 450;  // s, units
    // `way` runs from 0, the old part in place, to 1, the new one in place. The two stay 450 units
    // apart, so the new one follows from below as the old one leaves.
    const auto stand = [](Pose& pose, float way) {
        pose[0].move.y = away * way;
        pose[0].alpha = 1 - way;
        pose[1].move.y = away * (way - 1);
        pose[1].alpha = way;
    };
    const auto change = [stand](Pose& pose) {
        // Eased at both ends: after 0.3 s `way` is 0.25, which becomes about 0.16, or 70 units; at
        // half time it is 0.5.
        const float way = std::min(pose.time / changes, 1.0f);
        stand(pose, way * way * (3 - 2 * way));
    };
    // Nothing leads out of "new", so the change happens once, and later triggers have no effect.
    return animated({.parts = {std::move(old), std::move(next)},
                     .parameters = {{trigger}},
                     .states = {{"old", {.pose = [stand](Pose& pose) { stand(pose, 0); }}},
                                {"changes", {.length = changes, .pose = change}},
                                {"new", {.pose = [stand](Pose& pose) { stand(pose, 1); }}}},
                     .transitions = {{"old", "changes", {{trigger}}, false, 0}, {"changes", "new", {}, true, 0}}});
}

SetUp burstOn(std::string trigger, const std::vector<std::string>& parts) {
    constexpr float lasts = 1.4f;  // s
    const auto gone = [count = parts.size()](Pose& pose) {
        for (size_t i = 0; i < count; ++i) pose[i].alpha = 0;
    };
    const auto fly = [count = parts.size()](Pose& pose) {
        // Steps of 2.4 radians, about 137 degrees, spread neighbours widely, and i % 5 varies the
        // reach from 200 to 440 units, so the parts don't form a ring.
        constexpr float turn = 2.4f, falls = 130;  // radians from one to the next, units/s²
        const float left = std::max(0.0f, 1 - pose.time / lasts);
        for (size_t i = 0; i < count; ++i) {
            const float angle = turn * static_cast<float>(i), reach = 200 + 60 * static_cast<float>(i % 5);
            // Fast at first, then slower: at 0.7 s `left` is 0.5 and 87.5 % of the reach is behind
            // them. Up to then they are opaque; afterwards they fade to nothing at 1.4 s.
            const float way = reach * (1 - left * left * left);
            pose[i].move = {way * std::cos(angle), way * std::sin(angle) - falls * pose.time * pose.time, 0};
            pose[i].turn.z = 300 * pose.time;
            pose[i].alpha = std::min(1.0f, 2 * left);
        }
    };
    return animated({.parts = parts,
                     .parameters = {{trigger}},
                     .states = {{"gone", {.pose = gone}}, {"flies", {.length = lasts, .pose = fly}}},
                     .transitions = {{"", "flies", {{trigger}}, false, 0}, {"flies", "gone", {}, true, 0}}});
}

SetUp sparkle(const std::vector<std::string>& parts) {
    constexpr float lasts = 0.6f, reach = 26;  // s; units
    const auto rise = [count = parts.size()](Pose& pose) {
        for (size_t i = 0; i < count; ++i) {
            // Each part is shifted by an equal share of the loop, so there is always one on its
            // way: of three, at 0.3 s, they stand at 0.5, 0.83 and 0.17. A part jumps back to the
            // start just when its alpha reaches 0. With no parts the loop body doesn't run, so
            // nothing is divided by 0.
            const float part = std::fmod(pose.time / lasts + static_cast<float>(i) / static_cast<float>(count), 1.0f);
            const float side = std::sin(2.4f * static_cast<float>(i));
            pose[i].move = {reach * part * side, reach * part, 0};
            pose[i].alpha = 1 - part;
        }
    };
    return animated({.parts = parts, .states = {{"rises", {.length = lasts, .loops = true, .pose = rise}}}});
}

SetUp brightAfter(std::string on, std::string off) {
    auto dim = [](Pose& pose) {
        pose[0].grow = platform::vec3(0.85f);
        pose[0].alpha = 0.55f;
    };
    // "bright" has no pose of its own; the whole difference lies in what "dim" sets.
    return animated({.parts = {""},
                     .parameters = {{on}, {off}},
                     .states = {{"dim", {.pose = dim}}, {"bright"}},
                     .transitions = {{"dim", "bright", {{on}}}, {"bright", "dim", {{off}}}}});
}

}  // namespace content
