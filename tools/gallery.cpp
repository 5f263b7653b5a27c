/// Shows every widget in every state, and all icons:
///     gallery FILE.png WIDTH HEIGHT [PAGE]
#include "content/interface/gallery.h"

#include <cstdio>
#include <cstdlib>

#include "content/interface/style.h"
#include "platform/device/window.h"
#include "platform/engine.h"
#include "platform/image/png.h"
#include "platform/render/renderer.h"

// Exits with 2 on too few arguments, with 1 when no window opens or the PNG can't be written, and
// with 0 once it is saved.
int main(int count, char** arguments) {
    if (count < 4) return std::fprintf(stderr, "gallery FILE.png WIDTH HEIGHT [PAGE]\n"), 2;
    platform::Engine engine;
    int width = std::atoi(arguments[2]), height = std::atoi(arguments[3]);
    auto window =
        platform::Window::open({.width = width, .height = height, .visible = false}, engine.device, engine.log);
    if (!window) return 1;
    platform::Renderer renderer(engine.stage);
    content::addInterfaceStyle(engine.interface);
    content::addGallery(engine.scene, static_cast<content::GalleryPage>(count > 4 ? std::atoi(arguments[4]) : 0));
    // Forty steps of 1/60 s carry the interface about 0.67 s on before the one picture is drawn
    // and saved.
    for (int i = 0; i < 40; ++i) engine.frame(1.0f / 60);
    renderer.draw();
    return platform::writePng(arguments[1], renderer.picture()) ? 0 : 1;
}
