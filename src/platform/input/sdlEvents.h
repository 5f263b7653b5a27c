#pragma once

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

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace platform
