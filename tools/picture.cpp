/// Runs a scene without a window and saves what it shows:
///     picture SCENE SECONDS FILE.png [NAME=NUMBER...] [DEED...]
/// The numbers are stored before the scene begins.
/// A deed is a key that is held down all the time ("up", "w", "space"), from one second to another ("up@2-5") or
/// pressed shortly ("enter@3"), or a click of the mouse at a pixel from the upper left ("click@3:640,360").
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <optional>
#include <string>
#include <vector>

#include "content/content.h"
#include "keyNames.h"
#include "platform/device/window.h"
#include "platform/engine.h"
#include "platform/image/png.h"
#include "platform/render/renderer.h"

namespace {

struct Deed {
    double from = 0, to = 1e9;
    platform::Key key = platform::Key::other;
    std::optional<platform::vec2> click;
    bool isDown = false;
};

std::optional<Deed> deedOf(const std::string& text) {
    Deed deed;
    size_t at = text.find('@');
    std::string name = text.substr(0, at);
    if (at != std::string::npos) {
        int read = std::sscanf(text.c_str() + at, "@%lf-%lf", &deed.from, &deed.to);
        if (read < 2) deed.to = deed.from + 0.1;
    }
    if (name == "click") {
        platform::vec2 place(0);
        size_t colon = text.find(':');
        if (colon == std::string::npos || std::sscanf(text.c_str() + colon, ":%f,%f", &place.x, &place.y) != 2)
            return {};
        deed.click = place;
        return deed;
    }
    auto key = keyNamed(name);
    if (!key) return {};
    deed.key = *key;
    return deed;
}

void perform(std::vector<Deed>& deeds, double time, platform::Engine& engine) {
    for (Deed& deed : deeds) {
        bool isDown = time >= deed.from && time < deed.to;
        if (isDown == deed.isDown) continue;
        deed.isDown = isDown;
        if (deed.click) {
            platform::vec2 place(deed.click->x, static_cast<float>(engine.device.screenHeight()) - deed.click->y);
            engine.input.mouseMoved(place);
            engine.input.mouseButton(false, isDown, place);
        } else if (isDown) {
            engine.input.pressKey(deed.key);
        } else {
            engine.input.releaseKey(deed.key);
        }
    }
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 4) return std::fprintf(stderr, "picture SCENE SECONDS FILE.png [NAME=NUMBER...] [DEED...]\n"), 2;
    platform::Engine engine;
    std::vector<Deed> deeds;
    for (int i = 4; i < count; ++i) {
        if (const char* sign = std::strchr(arguments[i], '=')) {
            engine.store.set(std::string(arguments[i], static_cast<size_t>(sign - arguments[i])), std::atoi(sign + 1));
            continue;
        }
        auto deed = deedOf(arguments[i]);
        if (!deed) return std::fprintf(stderr, "%s is no key or click\n", arguments[i]), 2;
        deeds.push_back(*deed);
    }
    content::addContent(engine);
    auto window = platform::Window::open({.visible = false}, engine.device, engine.log);
    if (!window) return 1;
    engine.device.qualityLevel = 1;
    platform::Renderer renderer(engine.stage);
    engine.scene.load(arguments[1]);
    engine.frame(0);
    if (engine.scene.activeName().empty()) return 1;
    for (double time = 0, end = std::atof(arguments[2]); time < end; time += 1.0 / 60) {
        perform(deeds, time, engine);
        engine.frame(1.0f / 60);
    }
    renderer.draw();
    auto [pieces, calls, triangles] = renderer.counts();
    std::printf("%d pieces, %d calls, %ld triangles\n", pieces, calls, triangles);
    if (platform::writePng(arguments[3], renderer.picture())) return 0;
    std::fprintf(stderr, "%s cannot be written\n", arguments[3]);
    return 1;
}
