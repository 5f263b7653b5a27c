/// Runs a scene without a window and saves what it shows:
///     picture SCENE SECONDS FILE.png [NAME=NUMBER...] [DEED...]
/// SECONDS may also be "4-8/0.5": a sheet of all moments from 4 to 8 s, each half a second.
/// The numbers are stored before the scene begins.
/// A deed is a key that is held down all the time ("up", "w", "space"), from one second to another ("up@2-5") or
/// pressed shortly ("enter@3"), or something of the mouse, at pixels from the upper left: "click@3:640,360",
/// "drag@3-4:640,360,100,360", or the wheel, notch by notch, "wheel@3-4:640,360,-5". It may also be an operation that
/// something offers, by its tag: "characterSelectGui.unlockAll@1".
/// "taalID=3" speaks the third language. "prize=4,3,7" lets the prize machine bring that: its rarity, 1 to 4, 3 for a
/// character, and his number. "720x1280" sets the size of the screen; "online" puts an online service beside the game.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "collection/prizes/slotManager.h"
#include "content/content.h"
#include "keyNames.h"
#include "platform/device/window.h"
#include "platform/engine.h"
#include "platform/render/renderer.h"
#include "server/memoryHost.h"
#include "sheet.h"

namespace {

struct Deed {
    double from = 0, to = 1e9;
    platform::Key key = platform::Key::other;
    std::string mouse = {};  // click, drag, wheel; none: a key
    std::string tag = {}, operation = {};
    platform::vec2 place{0}, further{0};  // pixels; of the wheel, the notches
    float turned = 0;                     // notches so far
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
    if (name == "click" || name == "drag" || name == "wheel") {
        const size_t colon = text.find(':');
        const int numbers = colon == std::string::npos
                                ? 0
                                : std::sscanf(text.c_str() + colon, ":%f,%f,%f,%f", &deed.place.x, &deed.place.y,
                                              &deed.further.x, &deed.further.y);
        if (numbers != (name == "click" ? 2 : name == "drag" ? 4 : 3)) return {};
        deed.mouse = name;
        return deed;
    }
    if (const size_t dot = name.find('.'); dot != std::string::npos) {
        deed.tag = name.substr(0, dot);
        deed.operation = name.substr(dot + 1);
        return deed;
    }
    auto key = keyNamed(name);
    if (!key) return {};
    deed.key = *key;
    return deed;
}

/// What the mouse does at a moment, `share` of the deed being done.
void moveMouse(Deed& deed, float share, bool wasDown, platform::Engine& engine) {
    const auto onScreen = [&](platform::vec2 place) {
        return platform::vec2(place.x, static_cast<float>(engine.device.screenHeight()) - place.y);
    };
    const bool drags = deed.mouse == "drag";
    const platform::vec2 place = onScreen(drags ? glm::mix(deed.place, deed.further, share) : deed.place);
    if (drags || deed.isDown != wasDown) engine.input.mouseMoved(place);
    if (deed.mouse == "wheel") {
        engine.input.mouseWheel(std::round(share * deed.further.x) - deed.turned);
        deed.turned = std::round(share * deed.further.x);
    } else if (deed.isDown != wasDown) {
        engine.input.mouseButton(false, deed.isDown, place);
    }
}

void perform(std::vector<Deed>& deeds, double time, platform::Engine& engine) {
    for (Deed& deed : deeds) {
        const bool wasDown = std::exchange(deed.isDown, time >= deed.from && time < deed.to);
        if (!wasDown && !deed.isDown) continue;
        if (!deed.mouse.empty()) {
            const double share = std::clamp((time - deed.from) / (deed.to - deed.from), 0.0, 1.0);
            moveMouse(deed, static_cast<float>(share), wasDown, engine);
        } else if (wasDown == deed.isDown) {
            continue;
        } else if (!deed.operation.empty()) {
            platform::SceneObject* object = deed.isDown ? engine.scene.findTagged(deed.tag) : nullptr;
            if (object && !object->call(deed.operation))
                std::fprintf(stderr, "%s offers no %s\n", deed.tag.c_str(), deed.operation.c_str());
        } else if (deed.isDown) {
            engine.input.pressKey(deed.key);
        } else {
            engine.input.releaseKey(deed.key);
        }
    }
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 4) return std::fprintf(stderr, "picture SCENE SECONDS FILE.png [NAME=NUMBER...] [DEED...]\n"), 2;
    MemoryHost host;
    platform::Engine engine;
    std::vector<Deed> deeds;
    int width = 1280, height = 720;
    game::PrizeDraw prize;
    for (int i = 4; i < count; ++i) {
        if (std::sscanf(arguments[i], "prize=%d,%d,%d", &prize.forceRarity, &prize.forceResult, &prize.forceNumber) ==
            3) {
            prize.forceItem = true;
            continue;
        }
        if (const char* sign = std::strchr(arguments[i], '=')) {
            engine.store.set(std::string(arguments[i], static_cast<size_t>(sign - arguments[i])), std::atoi(sign + 1));
            continue;
        }
        if (std::sscanf(arguments[i], "%dx%d", &width, &height) == 2) continue;
        if (std::strcmp(arguments[i], "online") == 0) {
            engine.network.useCarrier(host);
            engine.network.regions = {{"test", "memory"}};
            continue;
        }
        auto deed = deedOf(arguments[i]);
        if (!deed) return std::fprintf(stderr, "%s is no key or click\n", arguments[i]), 2;
        deeds.push_back(*deed);
    }
    double first = 0, last = 0, every = 1e9;  // s: the moments to save
    if (std::sscanf(arguments[2], "%lf-%lf/%lf", &first, &last, &every) < 3) first = last = std::atof(arguments[2]);
    content::addContent(engine);
    auto window =
        platform::Window::open({.width = width, .height = height, .visible = false}, engine.device, engine.log);
    if (!window) return 1;
    engine.device.qualityLevel = 1;
    platform::Renderer renderer(engine.stage);
    engine.texts.select(engine.store.getInt("taalID") - 1);
    engine.scene.load(arguments[1]);
    engine.frame(0);
    auto* machine = engine.scene.find<game::slotManager>("slotManager");
    if (machine && prize.forceItem) machine->draw = prize;
    if (engine.scene.activeName().empty()) return 1;

    constexpr double frameTime = 1.0 / 60;
    Sheet sheet(4, first < last ? 2 : 1);
    for (double time = 0, next = first; next <= last + frameTime / 2; time += frameTime) {
        if (time > next - frameTime / 2) {
            renderer.draw();
            sheet.add(renderer.picture());
            next += every;
        }
        perform(deeds, time, engine);
        host.pass(frameTime);
        engine.frame(frameTime);
    }
    auto [pieces, calls, triangles] = renderer.counts();
    std::printf("%d pieces, %d calls, %ld triangles\n", pieces, calls, triangles);
    if (sheet.save(arguments[3])) return 0;
    std::fprintf(stderr, "%s cannot be written\n", arguments[3]);
    return 1;
}
