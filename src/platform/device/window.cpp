/*
 * Opens an SDL window with an OpenGL 3.3 core context and keeps the device informed of its size in
 * pixels. Window::open does all the work that can fail and hands a finished State to the Window,
 * so show can rely on both the window and the context. The State owns the SDL objects and the
 * video subsystem.
 */
#include "platform/device/window.h"

#include <SDL.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <utility>

#include "platform/device/device.h"
#include "platform/log.h"

namespace platform {

struct Window::State {
    Device& device;
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;

    // The context goes before its window, and both before the subsystem. Either may still be null
    // when open gives up halfway.
    ~State() {
        if (context) SDL_GL_DeleteContext(context);
        if (window) SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
};

/// A window in the shape of most screens, with room for its frame.
static std::pair<int, int> mostOfTheScreen() {
    SDL_Rect free{0, 0, 1280, 720};
    SDL_GetDisplayUsableBounds(0, &free);
    // Whole numbers, rounded down: 1920 x 1040 usable pixels allow a width of 1848, nine tenths of
    // that are 1663, and the height becomes 935.
    const int width = std::min(free.w, free.h * 16 / 9) * 9 / 10;
    return {width, width * 9 / 16};
}

std::unique_ptr<Window> Window::open(const Wish& wish, Device& device, Log& log) {
    SDL_SetMainReady();
    SDL_SetHint(SDL_HINT_VIDEODRIVER, wish.visible ? "" : "offscreen");
    bool hasDesktop = std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY") || std::getenv("SDL_VIDEODRIVER");
    bool isReady = (hasDesktop || !wish.visible) && SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    // The empty text keeps strcmp below from getting a null pointer when SDL did not start.
    const char* driver = isReady ? SDL_GetCurrentVideoDriver() : "";
    // Without a display the library falls back on drivers that show nothing.
    bool showsNothing = !std::strcmp(driver, "offscreen") || !std::strcmp(driver, "dummy");
    if (!isReady || (wish.visible && showsNothing)) {
        log.error("The game needs a display to open its window on, and there is none.");
        // No State exists yet that would shut the subsystem down. From the next step on its
        // destructor does so on every return.
        if (isReady) SDL_QuitSubSystem(SDL_INIT_VIDEO);
        return nullptr;
    }
    auto state = std::make_unique<State>(device);
    // SDL reads these attributes when it creates the window and the context, so they have to be
    // set before both.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | (wish.fullscreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    const auto [wide, high] = wish.width > 0 ? std::pair(wish.width, wish.height) : mostOfTheScreen();
    state->window =
        SDL_CreateWindow(wish.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, wide, high, flags);
    if (state->window) state->context = SDL_GL_CreateContext(state->window);
    if (!state->context) {
        log.error(std::string("The graphics driver offers no OpenGL 3.3, which the game draws with (") +
                  SDL_GetError() + ").");
        return nullptr;
    }
    // Acts on the current context, which SDL_GL_CreateContext has just made this one.
    SDL_GL_SetSwapInterval(wish.visible && wish.waitForScreen ? 1 : 0);
    SDL_DisplayMode monitor{};
    if (wish.visible && !SDL_GetDesktopDisplayMode(SDL_GetWindowDisplayIndex(state->window), &monitor))
        device.setMonitorSide(std::max(monitor.w, monitor.h));
    std::unique_ptr<Window> window(new Window(std::move(state)));
    int width = 0, height = 0;
    // Asks for pixels to draw on, which can outnumber the window's own units on a dense screen.
    SDL_GL_GetDrawableSize(window->state_->window, &width, &height);
    device.setScreenSize(width, height);
    return window;
}

Window::Window(std::unique_ptr<State> state) : state_(std::move(state)) {}
// Stands here because unique_ptr can delete a State only where the type is complete.
Window::~Window() = default;

void Window::show() {
    SDL_GL_SwapWindow(state_->window);
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(state_->window, &width, &height);
    if (width != state_->device.screenWidth() || height != state_->device.screenHeight())
        state_->device.setScreenSize(width, height);
}

}  // namespace platform
