/*
 * Plays the clips of a state machine on the parts of a figure. onFrame follows transitions, lets
 * time pass and fires events, follows transitions again, and then poses: the clip writes offsets
 * from rest into shown_, which are blended with the previous look and put on the objects by show.
 * parts_, shown_ and machine_->parts share one order, as do values_ and the machine's parameters.
 * Events run foreign code that may change state, machine or life, so entries_ counts each entry
 * and lets a running loop notice.
 */
#include "platform/animation/animator.h"

#include <algorithm>
#include <glm/gtc/quaternion.hpp>

#include "platform/engine.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/rectTransform.h"

namespace platform {

namespace {

// parameters and state return references, so what stands for nothing must outlive the call.
const std::string nameless;
const std::vector<AnimatorParameter> noParameters;

PartPose mix(const PartPose& from, const PartPose& to, float share) {
    return {glm::mix(from.move, to.move, share), glm::mix(from.turn, to.turn, share),
            glm::mix(from.grow, to.grow, share), glm::mix(from.alpha, to.alpha, share)};
}

vec3 mixTurns(const vec3& from, const vec3& to, float share) {
    // Mixing angles one by one would turn a limb from -170 to 170 the long way, through 0; slerp
    // passes through 180. The next line brings the angles back to at most 180, so 270 becomes -90.
    const vec3 turn = anglesOf(glm::slerp(rotationOf(from.x, from.y, from.z), rotationOf(to.x, to.y, to.z), share));
    return turn - 360.0f * vec3(glm::greaterThan(turn, vec3(180)));
}

vec3 placeOf(const SceneObject& object, const RectTransform* rect) {
    return rect ? vec3(rect->anchoredPosition(), object.localPosition().z) : object.localPosition();
}

bool differ(const vec3& a, const vec3& b, float tolerance) {
    return glm::any(glm::greaterThan(glm::abs(a - b), vec3(tolerance)));
}

}  // namespace

float Pose::value(std::string_view parameter) const {
    return animator_.value(parameter);
}

// ---- Parameters

void Animator::setMachine(std::shared_ptr<const StateMachine> machine) {
    machine_ = std::move(machine);
    values_.clear();
    parts_.clear();
    shown_.clear();
    state_ = 0;
    time_ = blendLength_ = 0;
    ended_ = false;
    // Tells an event loop that is just running that its state is gone.
    ++entries_;
    if (!machine_) return;
    for (const AnimatorParameter& parameter : machine_->parameters) values_.push_back(parameter.initial);
}

void Animator::set(std::string_view parameter, ParameterKind kind, float value) {
    const auto& all = parameters();
    for (size_t i = 0; i < all.size(); ++i)
        if (all[i].kind == kind && all[i].name == parameter) {
            values_[i] = value;
            return;
        }
    engine().log.once(Log::Level::warning, "the animator of " + object().name + " has no " + std::string(parameter));
}

float Animator::value(std::string_view parameter) const {
    const auto& all = parameters();
    for (size_t i = 0; i < all.size(); ++i)
        if (all[i].name == parameter) return values_[i];
    return 0;
}

const std::vector<AnimatorParameter>& Animator::parameters() const {
    return machine_ ? machine_->parameters : noParameters;
}

const std::string& Animator::state() const {
    return machine_ && !machine_->states.empty() ? machine_->states[state_].name : nameless;
}

void Animator::play(std::string_view state) {
    if (!machine_) return;
    // Without a blend, and from its beginning even if that state is playing already.
    for (size_t i = 0; i < machine_->states.size(); ++i)
        if (machine_->states[i].name == state) return enter(static_cast<int>(i), 0);
    engine().log.once(Log::Level::warning, "the animator of " + object().name + " has no state " + std::string(state));
}

// ---- Life

void Animator::onEnable() {
    if (!machine_ || machine_->states.empty()) return;
    if (parts_.empty()) findParts();
    const float leadsBack = std::exchange(leadsBack_, 0.0f);
    // The animator alone had been switched off, and something else, such as loose limbs, moved the
    // parts.
    if (std::exchange(letGo_, false)) {
        std::vector<PartPose> found;
        for (Part& part : parts_) {
            // Added even for a missing part, or the indices would no longer match shown_.
            found.push_back(poseOf(part));
            if (!part.object) continue;  // whatever happened to it meanwhile is no new place
            part.shownPosition = placeOf(*part.object, part.rect);
            part.shownRotation = part.object->localRotation();
            part.shownScale = part.object->localScale();
        }
        if (leadsBack > 0) {
            blendFrom_ = std::move(found);
            blendTime_ = 0;
            blendLength_ = leadsBack;
            goesShortWay_ = true;
        }
    }
    // Poses at once rather than in the next frame. With a blend its share is 0, so the parts begin
    // exactly where they were found.
    pose(0);
}

void Animator::resume(float seconds) {
    // Set before switching on, since onEnable takes this value and clears it.
    leadsBack_ = seconds;
    switchOn(true);
}

/// How far a part is from its place at rest.
PartPose Animator::poseOf(const Part& part) const {
    if (!part.object) return {};
    PartPose pose;
    pose.move = placeOf(*part.object, part.rect) - part.position;
    // The reverse of what show does: the turn that, put after the rotation at rest, gives the
    // present one. An angle of 350 then becomes -10, so that a blend takes the small turn.
    const vec3 turn = anglesOf(glm::conjugate(part.rotation) * part.object->localRotation());
    for (int i = 0; i < 3; ++i) pose.turn[i] = turn[i] > 180 ? turn[i] - 360 : turn[i];
    return pose;
}

void Animator::onDisable() {
    if (object().isActive()) {
        letGo_ = true;
        return;
    }
    if (!machine_) return;
    // With the whole object off, the parts go back to rest and the machine to its first state,
    // ready for the next use. Parts that were let go stay where they are.
    if (!letGo_)
        for (Part& part : parts_) show(part, {});
    for (size_t i = 0; i < values_.size(); ++i) values_[i] = machine_->parameters[i].initial;
    enter(0, 0);
}

void Animator::findParts() {
    for (const std::string& name : machine_->parts) {
        Part part;
        // An empty name stands for the animator's own object.
        part.object = name.empty() ? &object() : object().findNamed(name);
        if (part.object) {
            part.rect = part.object->get<RectTransform>();
            part.position = part.shownPosition = placeOf(*part.object, part.rect);
            part.rotation = part.shownRotation = part.object->localRotation();
            part.scale = part.shownScale = part.object->localScale();
        } else {
            engine().log.once(Log::Level::warning, object().name + " has no part " + name + " to animate");
        }
        // A missing part keeps its slot, since clips address parts by index.
        parts_.push_back(part);
    }
}

void Animator::onFrame() {
    if (!machine_ || machine_->states.empty()) return;
    const Clock& clock = engine().clock;
    float time = (usesRealTime ? clock.realFrameTime() : clock.frameTime()) * std::max(speed, 0.0f);
    // Triggers set since the last frame take effect before time passes; the second call lets a
    // clip that has just ended move on before it is shown.
    follow();
    advance(time);
    if (!isLive()) return;
    follow();
    pose(time);
}

// ---- States

bool Animator::holds(const Transition& transition) const {
    if (transition.atEnd && !ended_) return false;
    // Every condition must hold; a transition without any holds at once. A value equal to the
    // limit is neither above nor below it.
    for (const Condition& condition : transition.when) {
        float value = this->value(condition.parameter);
        bool holds = condition.test == Condition::Test::isSet      ? value != 0
                     : condition.test == Condition::Test::isNotSet ? value == 0
                     : condition.test == Condition::Test::above    ? value > condition.limit
                                                                   : value < condition.limit;
        if (!holds) return false;
    }
    return true;
}

void Animator::follow() {
    // The first transition that holds wins, so their order is their priority, and one call takes
    // one at most.
    for (const Transition& transition : machine_->transitions) {
        const std::string& from = state();
        // An empty `from` means from any state, except the one it leads to, which would otherwise
        // restart again and again.
        if (transition.from.empty() ? transition.to == from : transition.from != from) continue;
        if (!holds(transition)) continue;
        // Taking the transition uses up its triggers; others stay set until a transition needs
        // them.
        for (const Condition& condition : transition.when)
            for (size_t i = 0; i < values_.size(); ++i)
                if (machine_->parameters[i].kind == ParameterKind::trigger &&
                    machine_->parameters[i].name == condition.parameter)
                    values_[i] = 0;
        for (size_t i = 0; i < machine_->states.size(); ++i)
            if (machine_->states[i].name == transition.to) return enter(static_cast<int>(i), transition.blend);
        engine().log.once(Log::Level::error, "an animation leads to " + transition.to + ", which is no state");
        return;
    }
}

void Animator::enter(int state, float blend) {
    // A blend back from loose limbs that is still under way keeps the short way, because shown_
    // still holds turns from it.
    if (blendTime_ >= blendLength_) goesShortWay_ = false;
    state_ = state;
    time_ = 0;
    ended_ = false;
    ++entries_;
    // Starts from what is on show, perhaps itself half blended, so that nothing jumps.
    blendFrom_ = shown_;
    blendTime_ = 0;
    blendLength_ = blendFrom_.empty() ? 0 : blend;
}

void Animator::advance(float time) {
    const std::shared_ptr<const StateMachine> held = machine_;  // an event may bring another
    const AnimationState& state = held->states[state_];
    if (!state.speedFrom.empty()) time *= std::max(value(state.speedFrom), 0.0f);
    if (time <= 0) return;
    // A looping clip of no length would never use up the time below.
    float length = std::max(state.clip.length, 0.001f);
    // A long frame may pass several rounds. With a length of 0.5, at 0.4 and with 0.7 to go, the
    // steps are 0.1, 0.5 and 0.1, and it ends at 0.1.
    while (time > 0 && !(ended_ && !state.clip.loops)) {
        float from = time_, step = std::min(time, length - time_);
        time -= step;
        unsigned entry = entries_;
        time_ = from + step;
        bool runThrough = time_ >= length - 1e-5f;
        // The end of a step is left out, so at the end of the clip the range is opened wide, or an
        // event right there would never fire.
        if (!fireEvents(from, runThrough ? 1e9f : time_)) return;
        if (entry != entries_) return;
        if (!runThrough) return;
        // Stays set for loops as well, so a transition at the end may leave from the first full
        // round on.
        ended_ = true;
        time_ = state.clip.loops ? 0 : length;
    }
}

bool Animator::fireEvents(float from, float to) {
    const std::vector<AnimationEvent>& events = machine_->states[state_].clip.events;
    unsigned entry = entries_;
    for (size_t i = 0; i < events.size(); ++i) {
        const AnimationEvent& event = events[i];
        // Includes the start and excludes the end: an event on the border of two steps fires once.
        if (event.time < from || event.time >= to) continue;
        SceneObject* listener = &object();
        // Asks this object, then its parents one after another, until one offers the operation.
        while (listener && !listener->call(event.operation, event.argument.index() ? Values{event.argument} : Values{}))
            listener = listener->parent();
        if (!listener)
            engine().log.once(Log::Level::warning, "an animation calls " + event.operation + ", which neither " +
                                                       object().name + " nor what is above it offers");
        // The event led to another state or switched the animator off, so the remaining events are
        // void.
        if (entry != entries_ || !isLive()) return false;
    }
    return true;
}

// ---- Looks

void Animator::pose(float time) {
    // Parts that the clip leaves alone stay at rest.
    shown_.assign(machine_->parts.size(), {});
    const AnimationState& state = machine_->states[state_];
    if (state.clip.pose) {
        Pose pose(shown_, *this, time_);
        state.clip.pose(pose);
    }
    blendTime_ += time;
    // After 0.1 s of a 0.4 s blend, a quarter comes from the new pose. A different number of parts
    // means that there is nothing to blend from.
    if (blendTime_ < blendLength_ && blendFrom_.size() == shown_.size())
        for (size_t i = 0; i < shown_.size(); ++i) {
            const float share = blendTime_ / blendLength_;
            // Worked out before the next line overwrites the turn that it needs.
            const vec3 turn = goesShortWay_ ? mixTurns(blendFrom_[i].turn, shown_[i].turn, share) : vec3(0);
            shown_[i] = mix(blendFrom_[i], shown_[i], share);
            if (goesShortWay_) shown_[i].turn = turn;
        }
    for (size_t i = 0; i < parts_.size(); ++i) show(parts_[i], shown_[i]);
}

void Animator::show(Part& part, const PartPose& pose) {
    SceneObject* object = part.object;
    if (!object) return;
    constexpr float tolerance = 1e-3f;
    vec3 place = placeOf(*object, part.rect);
    // A part that isn't where it was last put was moved by someone else, and that becomes its new
    // rest. At rest at 2 with an offset of 1 it shows at 3; moved to 5, it shows at 6. The
    // tolerance keeps rounding from shifting the rest little by little.
    if (differ(place, part.shownPosition, tolerance)) part.position = place;
    if (differ(object->localScale(), part.shownScale, tolerance)) part.scale = object->localScale();
    // The absolute value counts, because a quaternion and its negative are the same rotation. The
    // limit is about half a degree.
    if (std::abs(glm::dot(object->localRotation(), part.shownRotation)) < 1 - 1e-5f)
        part.rotation = object->localRotation();

    vec3 position = part.position + pose.move, scale = part.scale * pose.grow;
    quat rotation =
        pose.turn == vec3(0) ? part.rotation : part.rotation * rotationOf(pose.turn.x, pose.turn.y, pose.turn.z);
    if (position != part.shownPosition || rotation != part.shownRotation || scale != part.shownScale ||
        position != place || rotation != object->localRotation() || scale != object->localScale()) {
        // For a rect, position is the anchored one, so the local place moves by the difference.
        vec3 local = part.rect ? object->localPosition() + position - place : position;
        object->setLocal(local, rotation, scale);
    }
    part.shownPosition = position;
    part.shownRotation = rotation;
    part.shownScale = scale;

    // No CanvasGroup is added until a part first fades; `fades` then brings one more pass to set
    // alpha back to 1.
    if (pose.alpha == 1 && !part.fades) return;
    auto* group = object->get<CanvasGroup>();
    if (!group) group = &object->add<CanvasGroup>();
    group->alpha = pose.alpha;
    part.fades = pose.alpha != 1;
}

}  // namespace platform
