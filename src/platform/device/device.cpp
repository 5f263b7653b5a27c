/*
 * Holds what the window reports about the screen, and passes on wishes: a checked address goes to
 * `browser`, while the strongest rumble waits until takeHaptic collects it. Values that were not
 * set fall back on the whole window and the system clock.
 */
#include "platform/device/device.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "platform/log.h"

namespace platform {

namespace {

bool startsWithIgnoringCase(std::string_view text, std::string_view start) {
    return text.size() >= start.size() && std::equal(start.begin(), start.end(), text.begin(), [](char a, char b) {
               // `start` has to be given in lower case, because only the text's letter is lowered.
               return a == std::tolower(static_cast<unsigned char>(b));
           });
}

bool isWebAddress(std::string_view address) {
    const bool web = startsWithIgnoringCase(address, "http://") || startsWithIgnoringCase(address, "https://");
    // One space, control character or byte beyond ASCII refuses the whole address.
    return web && std::all_of(address.begin(), address.end(), [](char c) { return c > ' ' && c < 127; });
}

}  // namespace

ScreenArea Device::safeArea() const {
    return safeArea_.value_or(ScreenArea{0, 0, width_, height_});
}

void Device::setScreenSize(int width, int height) {
    width_ = std::max(width, 1);  // a minimised window has no size, but rules divide by it
    height_ = std::max(height, 1);
}

bool Device::hasLargeScreen() const {
    // A 1280 pixel window on a 1920 pixel monitor counts as large.
    return std::max({width_, height_, monitorSide_}) >= 1600;
}

Moment Device::now() const {
    return clock_.value_or(std::chrono::system_clock::now());
}

void Device::openPage(std::string_view address) {
    if (!isWebAddress(address)) {
        log_.warning("Not a web address, not opened: " + std::string(address));
        return;
    }
    log_.information("Opening " + std::string(address));
    if (browser) browser(std::string(address));
}

void Device::haptic(Haptic strength) {
    // Relies on Haptic being declared from weak to strong.
    haptic_ = std::max(haptic_.value_or(strength), strength);
}

std::optional<Haptic> Device::takeHaptic() {
    return std::exchange(haptic_, std::nullopt);
}

}  // namespace platform
