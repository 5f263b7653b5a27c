/// Runs a scene without a window and saves what it shows:
///     picture SCENE SECONDS FILE.png [NAME=NUMBER...] [KEY...]
/// Each KEY (a letter, or "up", "space" ...) is held down all the time; the numbers are stored before the scene begins.
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <string>

#include "content/content.h"
#include "platform/device/window.h"
#include "platform/engine.h"
#include "platform/image/png.h"
#include "platform/render/renderer.h"

int main(int count, char** arguments) {
    if (count < 4) return std::fprintf(stderr, "picture SCENE SECONDS FILE.png [NAME=NUMBER...] [KEY...]\n"), 2;
    platform::Engine engine;
    content::addContent(engine);
    auto window = platform::Window::open({.visible = false}, engine.device, engine.log);
    if (!window) return 1;
    engine.device.qualityLevel = 1;
    platform::Renderer renderer(engine.stage);
    for (int i = 4; i < count; ++i)
        if (char* sign = std::strchr(arguments[i], '='))
            engine.store.set(std::string(arguments[i], sign), std::atoi(sign + 1));
    engine.scene.load(arguments[1]);
    engine.frame(0);
    for (double time = std::atof(arguments[2]); time > 0; time -= 1.0 / 60) engine.frame(1.0f / 60);
    engine.interface.draw();
    renderer.draw();
    auto [pieces, calls, triangles] = renderer.counts();
    std::printf("%d pieces, %d calls, %ld triangles\n", pieces, calls, triangles);
    if (platform::writePng(arguments[3], renderer.picture())) return 0;
    std::fprintf(stderr, "%s cannot be written\n", arguments[3]);
    return 1;
}
