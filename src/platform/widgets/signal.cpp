/*
 * Keeps a list of calls and runs them in the order in which they were bound. A call goes to a
 * listener, to a component, or to the object that bears a tag at the moment of sending.
 */
#include "platform/widgets/signal.h"

#include "platform/engine.h"

namespace platform {

void Signal::bind(Component& target, std::string operation, Values arguments) {
    calls_.push_back({target, {}, std::move(operation), std::move(arguments), {}});
}

void Signal::bind(std::string tag, std::string operation, Values arguments) {
    calls_.push_back({{}, std::move(tag), std::move(operation), std::move(arguments), {}});
}

void Signal::listen(std::function<void(const Value&)> listener) {
    calls_.push_back({{}, {}, {}, {}, std::move(listener)});
}

void Signal::send(Component& source, const Value& value) const {
    if (calls_.empty()) return;
    Engine& engine = source.engine();
    // Read before the first call, because the log message below needs the name even when the
    // source is gone by then.
    std::string sender = source.object().name;
    const std::vector<Call> calls = calls_;  // a call may destroy the widget
    for (const Call& call : calls) {
        if (call.listener) {
            call.listener(value);
            continue;
        }
        // Arguments given at binding win over the widget's value. A value left at its default has
        // index 0 and adds no argument.
        const Values arguments = call.arguments.empty() && value.index() ? Values{value} : call.arguments;
        bool done = false;
        // A call bound to a component has no tag, so once that component is gone it is skipped
        // without a log entry.
        if (Component* target = call.target)
            done = target->call(call.operation, arguments);
        else if (SceneObject* object = call.tag.empty() ? nullptr : engine.scene.findTagged(call.tag))
            done = object->call(call.operation, arguments);
        else
            continue;  // who should hear it is gone
        if (!done) engine.log.once(Log::Level::error, sender + " calls " + call.operation + ", which nobody offers");
    }
}

}  // namespace platform
