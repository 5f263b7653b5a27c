#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/scene/component.h"

namespace platform {

/// What happens when a widget is used: operations that components offer, called by name.
class Signal {
public:
    /// Without arguments of its own, the operation gets the widget's value (of a slider, a list, a text field).
    void bind(Component& target, std::string operation, Values arguments = {});
    /// The target is the component that offers the operation on the active object with this tag, at the time of use.
    void bind(std::string tag, std::string operation, Values arguments = {});
    void listen(std::function<void(const Value&)> listener);
    void clear() { calls_.clear(); }

    void send(Component& source, const Value& value = {}) const;

private:
    struct Call {
        Ref<Component> target;
        std::string tag, operation;
        Values arguments;
        std::function<void(const Value&)> listener;
    };
    std::vector<Call> calls_;
};

}  // namespace platform
