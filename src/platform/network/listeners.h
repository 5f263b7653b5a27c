#pragma once

#include <algorithm>
#include <vector>

#include "platform/scene/component.h"

namespace platform {

/// The components that want to hear of events, in the order in which they came. `Events` is a class of virtual calls
/// from which they derive.
template <class Events>
class Listeners {
public:
    template <class Listener>
    void add(Listener& listener) {
        all_.push_back({listener, &listener});
    }

    template <class... P, class... A>
    void tell(void (Events::*call)(P...), const A&... arguments) {
        std::erase_if(all_, [](const Listener& listener) { return !listener.component; });
        const std::vector<Listener> all = all_;  // a call may bring new ones
        for (const Listener& listener : all)
            if (listener.component) (listener.events->*call)(arguments...);
    }

private:
    struct Listener {
        Ref<Component> component;
        Events* events;
    };
    std::vector<Listener> all_;
};

}  // namespace platform
