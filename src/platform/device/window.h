#pragma once

#include <memory>
#include <string>

namespace platform {

class Device;
class Log;

/// The window that the game shows itself in, with what the renderer draws with.
class Window {
public:
    struct Wish {
        std::string title = "Hubcap Heat";
        int width = 1280, height = 720;  ///< pixels; 0: most of the screen
        bool visible = true;             ///< false: needs no display, for pictures and tests
        bool fullscreen = false;
        bool waitForScreen = true;  ///< hand over pictures at the screen's own pace
    };

    /// None when there is no display or no graphics; the log then says in one sentence what is missing.
    static std::unique_ptr<Window> open(const Wish& wish, Device& device, Log& log);
    ~Window();

    /// Shows what was drawn, and tells the device when the window's size has changed.
    void show();

private:
    struct State;
    explicit Window(std::unique_ptr<State> state);
    std::unique_ptr<State> state_;
};

}  // namespace platform
