#pragma once

#include <memory>

#include "platform/animation/stateMachine.h"
#include "platform/scene/component.h"

namespace platform {

class RectTransform;

/// Moves the parts of an object or a widget by a state machine, and calls its events, with or without a picture.
///
/// It begins anew whenever its object is switched on. Switched off by itself it leaves the parts to others (a fall, a
/// swim) and, switched on again, takes all of them back at once. Rules may place an animated part; what they move step
/// by step should be the parent of it. Unknown parameters are logged and change nothing.
class Animator : public Component {
public:
    explicit Animator(std::shared_ptr<const StateMachine> machine = {}) { setMachine(std::move(machine)); }

    float speed = 1;            ///< playback speed
    bool usesRealTime = false;  ///< goes on while game time stands still, as menus do

    void setMachine(std::shared_ptr<const StateMachine> machine);

    /// A trigger stays set until a transition uses it up, it is reset, or the object is switched off.
    void setTrigger(std::string_view trigger) { set(trigger, ParameterKind::trigger, 1); }
    void resetTrigger(std::string_view trigger) { set(trigger, ParameterKind::trigger, 0); }
    void setBool(std::string_view flag, bool on) { set(flag, ParameterKind::flag, on); }
    void setFloat(std::string_view number, float value) { set(number, ParameterKind::number, value); }
    bool isSet(std::string_view triggerOrFlag) const { return value(triggerOrFlag) != 0; }
    float value(std::string_view parameter) const;

    const std::vector<AnimatorParameter>& parameters() const;

    const std::string& state() const;   ///< name of the present state
    void play(std::string_view state);  ///< goes there at once
    /// Switches itself on and leads the parts back from where others left them, instead of taking them back at once.
    void resume(float seconds);

    void onEnable() override;
    void onDisable() override;
    void onFrame() override;

private:
    /// A moved object: its place at rest, and what was written last. Whoever moves it meanwhile sets a new place.
    struct Part {
        Ref<SceneObject> object;
        RectTransform* rect = nullptr;  // of a widget
        vec3 position{0}, scale{1}, shownPosition{0}, shownScale{1};
        quat rotation = noRotation, shownRotation = noRotation;
        bool fades = false;
    };

    void set(std::string_view parameter, ParameterKind kind, float value);
    void findParts();
    bool holds(const Transition& transition) const;
    void follow();
    void enter(int state, float blend);
    void advance(float time);
    bool fireEvents(float from, float to);  // false when an event led elsewhere
    void pose(float time);
    void show(Part& part, const PartPose& pose);
    PartPose poseOf(const Part& part) const;

    std::shared_ptr<const StateMachine> machine_;
    std::vector<float> values_;  // by parameter
    std::vector<Part> parts_;
    std::vector<PartPose> blendFrom_, shown_;
    int state_ = 0;
    float time_ = 0;  // s in the present clip
    bool ended_ = false;
    float blendTime_ = 0, blendLength_ = 0;
    unsigned entries_ = 0;       // counts the states entered
    bool letGo_ = false;         // others have the parts
    bool goesShortWay_ = false;  // the blend turns parts from wherever they were found
    float leadsBack_ = 0;        // s that it takes to get them back
};

}  // namespace platform
