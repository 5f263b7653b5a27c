#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

namespace platform {

/// What a service answers to a question: there at once, or later. Copies share one state.
/// A routine waits with `while (!answer.ready()) co_await nextFrame();`. A callback may outlive the object that
/// asked, so it holds a Ref to it and does nothing once that reads "none".
template <class T>
class Answer {
public:
    Answer() : state_(std::make_shared<State>()) {}
    Answer(T value) : Answer() { give(std::move(value)); }

    bool ready() const { return state_->value.has_value(); }
    const T& value() const { return *state_->value; }  ///< only once ready()

    /// Calls back with the value: at once when it is there, else from give().
    void then(std::function<void(const T&)> callback) const {
        if (ready())
            callback(value());
        else
            state_->callbacks.push_back(std::move(callback));
    }

    /// For the service that answers; only the first value counts.
    void give(T value) const {
        if (ready()) return;
        const std::shared_ptr<State> state = state_;  // a callback may drop the last other copy
        state->value = std::move(value);
        for (auto& callback : std::exchange(state->callbacks, {})) callback(*state->value);
    }

private:
    struct State {
        std::optional<T> value;
        std::vector<std::function<void(const T&)>> callbacks;
    };
    std::shared_ptr<State> state_;
};

}  // namespace platform
