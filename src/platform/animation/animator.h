#pragma once

#include <memory>

#include "platform/animation/stateMachine.h"
#include "platform/scene/component.h"

namespace platform {

/// Moves the parts of an object or a widget by a state machine, and calls its events, with or without a picture.
///
/// It begins anew whenever its object is switched on. Switched off by itself it leaves the parts to others (a fall, a
/// swim) and, switched on again, takes all of them back at once. Unknown parameters are logged and change nothing.
class Animator : public Component {
public:
    explicit Animator(std::shared_ptr<const StateMachine> machine = {}) : machine_(std::move(machine)) {}

    float speed = 1;            ///< playback speed
    bool usesRealTime = false;  ///< goes on while game time stands still, as menus do

    void setMachine(std::shared_ptr<const StateMachine> machine);

    /// A trigger stays set until a transition uses it up, it is reset, or the object is switched off.
    void setTrigger(std::string_view trigger);
    void resetTrigger(std::string_view trigger);
    void setBool(std::string_view flag, bool on);
    void setFloat(std::string_view number, float value);
    bool isSet(std::string_view triggerOrFlag) const { return value(triggerOrFlag) != 0; }
    float value(std::string_view parameter) const;

    /// All parameters with their kinds, and their values by index, for those who send them to other players.
    const std::vector<AnimatorParameter>& parameters() const;
    float valueAt(size_t index) const { return index < values_.size() ? values_[index] : 0; }
    void setValueAt(size_t index, float value);

    const std::string& state() const;   ///< name of the present state
    void play(std::string_view state);  ///< goes there at once

    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    void onFrame() override;

private:
    struct Part {
        Ref<SceneObject> object;
        vec3 position, scale;
        quat rotation;
    };

    int indexOf(std::string_view parameter, ParameterKind kind) const;
    void restart();
    bool follow();  // takes a transition, if one holds
    bool holds(const Transition& transition) const;
    void enter(int state, float blend);
    void advance(float time);
    void fireEvents(float from, float to);
    void pose();

    std::shared_ptr<const StateMachine> machine_;
    std::vector<float> values_;  // by parameter
    std::vector<Part> parts_;
    std::vector<PartPose> blendFrom_, shown_;
    int state_ = 0;
    float time_ = 0;  // s in the present clip
    float blendTime_ = 0, blendLength_ = 0;
    unsigned entries_ = 0;  // counts the states entered, so that an event may lead elsewhere
    bool mustRestart_ = true;
};

}  // namespace platform
