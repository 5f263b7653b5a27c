#pragma once

#include <coroutine>
#include <exception>
#include <utility>

namespace platform {

/// What a routine waits for.
struct Wait {
    enum class Until { gameTime, realTime, endOfFrame, physicsStep };
    Until until = Until::gameTime;
    float time = 0;  ///< s, for the two kinds of time

    bool await_ready() const noexcept { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> routine) const noexcept {
        routine.promise().wait = *this;
    }
    void await_resume() const noexcept {}
};

inline Wait seconds(float time) {
    return {Wait::Until::gameTime, time};
}
inline Wait realSeconds(float time) {
    return {Wait::Until::realTime, time};
}
inline Wait nextFrame() {
    return {Wait::Until::realTime, 0};
}
inline Wait endOfFrame() {
    return {Wait::Until::endOfFrame};
}
inline Wait nextPhysicsStep() {
    return {Wait::Until::physicsStep};
}

/// A step-wise operation of a component: `Routine burn() { ...; co_await seconds(0.5f); ... }`, started with
/// `run(burn())`. It runs up to its first wait inside that call, and ends when its object is switched off or destroyed.
/// For a condition write `while (...) co_await nextFrame();`. Take arguments by value: references do not outlast the
/// first wait.
class Routine {
public:
    struct promise_type {
        Wait wait;
        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { std::terminate(); }
    };
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, {})) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle_, other.handle_);
        return *this;
    }
    ~Routine() {
        if (handle_) handle_.destroy();
    }

    bool done() const { return !handle_ || handle_.done(); }
    Wait wait() const { return handle_.promise().wait; }
    void resume() { handle_.resume(); }

private:
    explicit Routine(Handle handle) : handle_(handle) {}
    Handle handle_;
};

/// Names a running routine, so that it can be ended or asked after. 0 names none.
using RoutineId = unsigned;

}  // namespace platform
