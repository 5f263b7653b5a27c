/*
 * Builds the state machines that decide which clip a character plays and what leads from one to
 * the next. A builder makes a Script, whose constructor already supplies standing, walking and
 * running, may add states and the triggers, flags and speed limits between them, and ends with
 * finish(), which hands over a machine that can be shared and no longer changed. The order of
 * transitions counts, so the Script gathers them in three lists and joins them at the end. States
 * must be there before event() or footsteps() names them, since these only search what has been
 * added.
 */
#include "content/characters/moveSets.h"

#include <algorithm>
#include <utility>

#include "content/characters/moves.h"

namespace content {

namespace {

using namespace platform;
using Test = Condition::Test;

/// Everybody stands, walks and runs as fast as the number named `speed` says. What else he does begins with a trigger
/// and ends on his feet.
class Script {
public:
    // Each pair of limits leaves a gap, so that a speed near the limit doesn't make him flicker
    // between gaits: at 3.4 he goes on running if he ran and walking if he walked. The body must
    // read `speed_`, as `speed` has been moved from.
    Script(float hip, std::string speed, moves::Arms arms = moves::Arms::swing) : speed_(std::move(speed)) {
        machine_.parts.assign(moves::jointNames.begin(), moves::jointNames.end());
        machine_.parameters.push_back({speed_, ParameterKind::number});
        state("stand", moves::stand());
        atSpeed("walk", moves::walk(hip, arms));
        atSpeed("run", moves::run(hip, arms));
        bySpeed("stand", "walk", Test::above, 0.15f);
        bySpeed("walk", "stand", Test::below, 0.1f);
        bySpeed("walk", "run", Test::above, 3.6f);
        bySpeed("run", "walk", Test::below, 3.2f);
    }

    void flags(std::initializer_list<const char*> names) {
        for (const char* name : names) declare(name, ParameterKind::flag);
    }
    // The events given here replace those the clip brought along. Names are not checked for
    // duplicates.
    void state(std::string name, Clip clip, std::vector<AnimationEvent> events = {}) {
        clip.events = std::move(events);
        machine_.states.push_back({std::move(name), std::move(clip)});
    }
    // For clips whose length is a way in units instead of a time: the state takes its pace from
    // the speed, so that the feet keep up with the ground.
    void atSpeed(std::string name, Clip clip, std::vector<AnimationEvent> events = {}) {
        state(std::move(name), std::move(clip), std::move(events));
        machine_.states.back().speedFrom = speed_;
    }
    /// A trigger leads to a state from anywhere, or only from some.
    void on(const char* trigger, const char* to, std::vector<std::string> from = {""}, float blend = 0.12f) {
        declare(trigger, ParameterKind::trigger);
        // An empty name in `from` stands for anywhere. The list is a copy, so its strings may be
        // moved out.
        for (std::string& state : from)
            machine_.transitions.push_back({.from = std::move(state), .to = to, .when = {{trigger}}, .blend = blend});
    }
    /// A trigger ends whatever he does. Set while he is on his feet it is used up too, or it would end what comes
    /// later.
    void ends(const char* trigger) {
        declare(trigger, ParameterKind::trigger);
        for (const char* state : {"", "stand"})
            endings_.push_back({.from = state, .to = "stand", .when = {{trigger}}, .blend = 0.12f});
    }
    void thenStands(std::initializer_list<const char*> states) {
        for (const char* state : states) machine_.transitions.push_back({.from = state, .to = "stand", .atEnd = true});
    }
    // Kept apart in `pace_`, so that triggers and flags are considered first. With a flag, the
    // transition has two conditions.
    void bySpeed(const char* from, const char* to, Test test, float limit, const char* flag = nullptr) {
        Transition transition{.from = from, .to = to, .when = {{speed_, test, limit}}};
        if (flag) transition.when.push_back({flag});
        pace_.push_back(std::move(transition));
    }
    void byFlag(const char* from, const char* to, const char* flag, Test test = Test::isSet) {
        machine_.transitions.push_back({.from = from, .to = to, .when = {{flag, test}}});
    }
    // A name that no state has is passed over in silence.
    void event(const char* state, const char* operation) {
        for (AnimationState& known : machine_.states)
            if (known.name == state) known.clip.events.push_back({0, operation});
    }
    /// Each foot tells when it touches the ground.
    void footsteps(std::initializer_list<const char*> gaits) {
        for (AnimationState& state : machine_.states)
            if (std::find(gaits.begin(), gaits.end(), state.name) != gaits.end()) {
                // The gaits put the left foot down at 0 and the right one half a cycle later; the
                // last number tells which foot, 0 or 1. As the length is a way, half of it is a
                // way too.
                state.clip.events.push_back({0, "footStepParticle", 0});
                state.clip.events.push_back({state.clip.length / 2, "footStepParticle", 1});
            }
    }
    /// What ends a move comes first, so that it never ends one that begins at the same time; changes of pace come last.
    MoveSet finish() {
        // Within each list the order of the calls remains. The machine is moved out at the end, so
        // a Script can be finished only once.
        auto& all = machine_.transitions;
        all.insert(all.begin(), endings_.begin(), endings_.end());
        all.insert(all.end(), pace_.begin(), pace_.end());
        return std::make_shared<const StateMachine>(std::move(machine_));
    }

private:
    // The first declaration of a name wins, so several transitions may share a trigger without
    // declaring it twice.
    void declare(const char* name, ParameterKind kind) {
        auto& all = machine_.parameters;
        if (std::none_of(all.begin(), all.end(), [&](const auto& known) { return known.name == name; }))
            all.push_back({name, kind});
    }

    StateMachine machine_;
    std::vector<Transition> endings_, pace_;
    std::string speed_;
};

/// Those who swim and climb.
void addWaterAndWalls(Script& s) {
    // The event comes 0.01 before the clip ends at 0.8, so it is told while the move still runs.
    // `climbEnded` and the events of stepping out are timed in the same way.
    s.state("getUp", moves::getUp(), {{0.79f, "getMoving"}});
    s.state("dive", moves::dive());
    s.state("swim", moves::swim(), {{0.2f, "playSound", std::string("water")}});
    s.state("climbOut", moves::climbOut());
    s.state("climb", moves::climb(), {{1.05f, "climbEnded"}});
    s.state("jump", moves::jump());
    // Names "getUp" besides anywhere, so that the trigger is also answered while he is getting up.
    s.on("standUp", "getUp", {"", "getUp"}, 0.3f);
    s.on("waterEntered", "swim");
    s.on("jumpToSwim", "dive");
    s.on("exitWater", "climbOut");
    s.on("climb", "climb");
    s.on("jump", "jump");
    // Diving and swimming are missing here on purpose: they last until a trigger such as
    // `waterEntered` or `exitWater` leads on.
    s.thenStands({"getUp", "climbOut", "climb", "jump"});
}

}  // namespace

MoveSet playerMoves(float hip) {
    Script s(hip, "Speed");
    s.flags({"EnteringRight", "entering", "isRoyale"});
    addWaterAndWalls(s);
    s.state("stepIn", moves::stepIn());
    s.state("stepOut", moves::hopOut());
    s.state("glide", moves::glide());
    s.state("fly", moves::fly());
    s.ends("swimErrorCancel");
    s.ends("land");
    s.on("stapIn", "stepIn");
    s.on("stapInStrange", "stepIn");
    // No blend: he is at once on the seat, where the clip begins, instead of sliding into it from
    // his last stance.
    s.on("carExit", "stepOut", {""}, 0);
    s.on("openParachute", "glide");
    s.on("goJetPack", "fly");
    s.thenStands({"stepOut"});

    // Online police slow down to just below 6 beside a wanted player, and shoot.
    const Clip shooting = moves::run(hip, moves::Arms::aim);
    s.atSpeed("hunt", shooting, {{shooting.length / 2, "shootMP"}});
    // Below 3.2 this holds as well as the constructor's change from running to walking. That one
    // was added earlier and so stands first.
    s.bySpeed("run", "hunt", Test::below, 6, "isRoyale");
    s.bySpeed("hunt", "run", Test::above, 6);
    s.bySpeed("hunt", "walk", Test::below, 3.2f);

    s.state("faceOff", moves::faceOff());
    s.state("draw", moves::draw());
    s.on("idleCowboy", "faceOff");
    s.on("shootCowboy", "draw");
    s.ends("continueCowboy");

    s.state("drift", moves::drift());
    s.on("drown", "drift", {""}, 0.6f);

    // With boxing gloves he strikes all the way.
    s.flags({"boxes"});
    s.atSpeed("boxAndRun", moves::run(hip, moves::Arms::box));
    s.byFlag("run", "boxAndRun", "boxes");
    s.byFlag("boxAndRun", "run", "boxes", Test::isNotSet);
    s.bySpeed("boxAndRun", "walk", Test::below, 3.2f);
    // No transition leads to the punches, nor to sitting, waving, talking, waiting or dancing:
    // they have to be played by name.
    s.state("punchLeft", moves::punch(true));
    s.state("punchRight", moves::punch(false));
    s.thenStands({"punchLeft", "punchRight"});

    s.state("sit", moves::sit());
    s.state("wave", moves::wave());
    s.state("talk", moves::talk());
    s.state("wait", moves::wait());
    // Setting off ends these four. Sitting and dancing have no such way out and go on whatever the
    // speed is.
    for (const char* state : {"drift", "wave", "talk", "wait"}) s.bySpeed(state, "walk", Test::above, 0.15f);
    for (int style = 0; style < 4; ++style) s.state("dance" + std::to_string(style), moves::dance(style));
    s.footsteps({"walk", "run", "hunt", "boxAndRun"});
    return s.finish();
}

MoveSet officerMoves(float hip) {
    Script s(hip, "Speed");
    s.flags({"canArrest", "EnteringRight", "rocketMan"});
    s.state("fly", moves::fly());
    addWaterAndWalls(s);
    s.state("hang", moves::hang());
    s.state("stepOut", moves::getOut(), {{2.99f, "correctPosition"}});
    s.state("jumpOut", moves::jumpOut(), {{0.99f, "correctPosition"}});
    s.state("stepIn", moves::stepIn());
    s.state("aim", moves::aim(), {{0.2f, "enableShoot"}});
    s.atSpeed("aimAndRun", moves::run(hip, moves::Arms::aim));
    s.footsteps({"walk", "run", "aimAndRun"});

    // What he is told again and again while he runs or shoots must not end the rest.
    const std::vector<std::string> onFeet = {"stand", "walk", "run", "aim", "aimAndRun", "hang"};
    s.on("goRun", "run", onFeet);
    s.on("runShoot", "aimAndRun", onFeet);
    s.on("shootPistol", "aim", onFeet);
    for (const char* trigger : {"goRagdoll", "instantiated", "hitGround", "swimErrorCancel"}) s.ends(trigger);
    s.on("hangOut", "hang", {""}, 0);
    s.on("stepOut", "stepOut", {""}, 0);
    s.on("jumpOut", "jumpOut", {""}, 0);
    s.on("stapIn", "stepIn");
    s.thenStands({"stepOut", "jumpOut", "stepIn"});
    // Only leads off the ground. Clearing the flag doesn't bring him down again; a trigger that
    // works from anywhere does, such as `hitGround`.
    s.byFlag("stand", "fly", "rocketMan");
    return s.finish();
}

MoveSet pedestrianMoves(float hip) {
    // The parameter is spelled small here and for zombies, but with a capital for the others.
    // Names are compared exactly, so the rules must set the right one.
    Script s(hip, "speed");
    s.flags({"taxiPeasant", "inWater"});
    s.state("getUp", moves::getUp(), {{0.79f, "getMoving"}});
    s.state("stepOut", moves::stepOut(), {{0.99f, "goRun"}});
    s.state("wave", moves::wave());
    s.state("dodge", moves::dodge());
    s.state("leap", moves::leap());
    s.state("float", moves::treadWater());
    s.on("standUp", "getUp", {"", "getUp"}, 0.3f);
    s.on("exitCar", "stepOut", {""}, 0);
    s.on("dodge", "dodge");
    s.on("jumpAway", "leap");
    s.thenStands({"getUp", "stepOut", "dodge", "leap"});

    // A car that comes near must not keep him from getting up: what follows then lets him go.
    const std::vector<std::string> onFeet = {"stand", "walk", "run", "wave"};
    s.on("goRun", "run", onFeet);
    s.on("goWalk", "walk", onFeet);
    s.on("taxiTrigger", "wave", {"stand", "walk", "run"});
    // Leaves the wave as soon as the flag is not set, so the flag has to be set along with
    // `taxiTrigger` or the wave ends at once.
    s.byFlag("wave", "stand", "taxiPeasant", Test::isNotSet);
    s.byFlag("", "float", "inWater");
    s.byFlag("float", "stand", "inWater", Test::isNotSet);
    s.event("walk", "fluit");
    return s.finish();
}

MoveSet zombieMoves(float hip) {
    return Script(hip, "speed", moves::Arms::reach).finish();
}

MoveSet duellistMoves(float hip) {
    Script s(hip, "Speed");
    s.state("faceOff", moves::faceOff());
    s.state("draw", moves::draw());
    s.state("dropDead", moves::dropDead());
    // Standing is only passed through: at rest he goes on to face his opponent, and above 0.15 he
    // walks.
    s.bySpeed("stand", "faceOff", Test::below, 0.1f);
    s.bySpeed("faceOff", "walk", Test::above, 0.15f);
    s.on("shootCowboy", "draw");
    // Neither drawing nor dying has a transition at its end, so the last stance is held.
    s.on("die", "dropDead");
    return s.finish();
}

}  // namespace content
