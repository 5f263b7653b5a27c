#pragma once

#include <functional>
#include <memory>

namespace platform {

class Device;
class Input;

/// Carries the window system's events to Input and Device, and rumbles the gamepads. Create it after the window.
class SdlEvents {
public:
    SdlEvents(Input& input, Device& device);
    ~SdlEvents();

    /// Once a frame, before Input::update().
    void pump();

    /// Told when the window is put away, and when it returns.
    std::function<void(bool isAway)> onAway;

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace platform
