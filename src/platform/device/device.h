#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "platform/device/moment.h"
#include "platform/version.h"

namespace platform {

class Log;

/// A rectangle of the screen in pixels, origin bottom left.
struct ScreenArea {
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;

    bool operator==(const ScreenArea&) const = default;
};

/// Strength of a short rumble in the player's hands.
enum class Haptic { light, medium, heavy };

/// The machine that the game runs on: screen, speed, clock, web browser, rumble.
class Device {
public:
    explicit Device(Log& log) : log_(log) {}

    int screenWidth() const { return width_; }    ///< pixels
    int screenHeight() const { return height_; }  ///< pixels
    ScreenArea safeArea() const;                  ///< the part that nothing of the case covers
    /// Called by the window when it opens and changes its size.
    void setScreenSize(int width, int height);
    void setSafeArea(ScreenArea area) { safeArea_ = area; }

    /// Has a screen of 1600 pixels or more one way, whatever the size of the window on it: likely a strong machine.
    bool hasLargeScreen() const;
    /// Called by the window with the longer side of the monitor that it opened on.
    void setMonitorSide(int pixels) { monitorSide_ = pixels; }

    int qualityLevel = 0;      ///< 0 plain, 1 fine
    int targetFrameRate = 60;  ///< frames per second: 30, 40 or 60
    std::string version = gameVersion;

    /// The real clock; a test sets it and moves it by hand.
    Moment now() const;
    void setClock(Moment moment) { clock_ = moment; }

    /// Opens a page in the player's browser. Only http and https; anything else is refused and logged.
    void openPage(std::string_view address);
    /// What openPage hands the address to; none without a window.
    std::function<void(const std::string& address)> browser;

    void quit() { quit_ = true; }
    bool quitRequested() const { return quit_; }

    void haptic(Haptic strength);
    /// The strongest wish since the last call, for whoever owns the gamepads.
    std::optional<Haptic> takeHaptic();

private:
    Log& log_;
    int width_ = 1280;
    int height_ = 720;
    int monitorSide_ = 0;  // pixels; 0: not known
    std::optional<ScreenArea> safeArea_;
    std::optional<Moment> clock_;
    std::optional<Haptic> haptic_;
    bool quit_ = false;
};

}  // namespace platform
