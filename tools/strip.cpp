/// Shows how something moves, as strips of eight moments:
///     strip FILE.png PATH [turn=DEGREES] STATE[@SECONDS][:SPEED]...
/// Each state of the template's first animator is a strip, as long as given (1 s). With a speed, in units/s, it walks
/// on over ground with a line at every unit.
#include <cstdio>
#include <cstdlib>
#include <string>
#include <vector>

#include "content/content.h"
#include "content/models/palette.h"
#include "platform/animation/animator.h"
#include "platform/device/window.h"
#include "platform/engine.h"
#include "platform/image/png.h"
#include "platform/render/camera.h"
#include "platform/render/light.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/renderer.h"

using namespace platform;

namespace {

constexpr int moments = 8;
constexpr float across = 1.7f, down = 3.6f;     // between moments and between strips, on the ground
// A strip's height is the distance between strips as seen from this pitch: down * sin(28°) = 3.6 *
// 0.469 = 1.69 units. If `down` or `pitch` changes, it must be worked out again, or the rows no
// longer fill the picture.
constexpr float pitch = 28, rowHeight = 1.69f;  // of a strip as it is seen

struct Strip {
    std::string state;
    float seconds = 1, speed = 0;
};

// "walk@2:3.5" gives the state walk, 2 s and 3.5 units/s. strtof stops at the first character that
// is no part of a number, so the two may come in either order, and what is left out keeps its
// default.
Strip stripOf(const std::string& text) {
    Strip strip{text.substr(0, text.find_first_of("@:"))};
    if (size_t at = text.find('@'); at != std::string::npos) strip.seconds = std::strtof(&text[at + 1], nullptr);
    if (size_t at = text.find(':'); at != std::string::npos) strip.speed = std::strtof(&text[at + 1], nullptr);
    return strip;
}

void addLines(SceneObject& ground, size_t strips) {
    ModelBuilder m;
    m.box(content::pavementLight, {0, -0.5f, 0}, {200, 0.5f, 200});
    for (int line = 0; line < 24; ++line)
        m.patch(content::pavement, {static_cast<float>(line) - 3, 0, 0},
                {0.06f, static_cast<float>(strips) * down * 4});
    showModel(ground, m.build(), makeMaterial(content::makePalette()));
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 4) return std::fprintf(stderr, "strip FILE.png PATH [turn=DEGREES] STATE[@SECONDS][:SPEED]...\n"), 2;
    Engine engine;
    content::addContent(engine);
    float turn = 90;
    std::vector<Strip> strips;
    for (int i = 3; i < count; ++i) {
        const std::string text = arguments[i];
        if (text.starts_with("turn="))
            turn = std::strtof(&text[5], nullptr);
        else
            strips.push_back(stripOf(text));
    }
    // The longest strip sets how long the scene runs, and the furthest walk widens the view. One
    // strip of 1 s at 3 units/s needs 13.6 + 3 = 16.6 units, so 1200 * 1.69 / 16.6 gives 122
    // pixels of height, at one scale both ways.
    float longest = 0, furthest = 0;
    for (const Strip& strip : strips) {
        longest = std::max(longest, strip.seconds);
        furthest = std::max(furthest, strip.seconds * strip.speed);
    }
    const float width = moments * across + furthest;
    const int height = static_cast<int>(1200 * rowHeight * static_cast<float>(strips.size()) / width);
    engine.device.setScreenSize(1200, height);
    auto window = Window::open({.width = 1200, .height = height, .visible = false}, engine.device, engine.log);
    if (!window) return 1;

    SceneObject& sun = engine.scene.make("sun");
    sun.setRotation(rotationOf(55, 20));
    sun.add<Light>();
    addLines(engine.scene.make("ground"), strips.size());

    constexpr int frames = 60;
    for (size_t row = 0; row < strips.size(); ++row)
        for (int moment = 0; moment < moments; ++moment) {
            const Strip& strip = strips[row];
            // For 1 s these are 0, 0.125 and so on to 0.875. The end is left out, since in a loop
            // it would repeat the first pose.
            const float time = strip.seconds * static_cast<float>(moment) / moments;
            const vec3 place(across * static_cast<float>(moment) + strip.speed * time, 0,
                             -down * static_cast<float>(row));
            SceneObject* shown = engine.scene.spawn(engine.resources.load(arguments[2]), place, yawRotation(turn));
            auto* animator = shown ? shown->getInChildren<Animator>() : nullptr;
            if (!animator) return std::fprintf(stderr, "%s does not move\n", arguments[2]), 1;
            animator->play(strip.state);
            // The speed goes to each number parameter, whatever its name.
            for (const AnimatorParameter& parameter : animator->parameters())
                if (parameter.kind == ParameterKind::number) animator->setFloat(parameter.name, strip.speed);
            // All figures share the same frames, so each animates at its own pace to reach its
            // moment when the run ends. If the longest strip takes 2 s, the moment at 0.5 s plays
            // at 0.25, and the first of a strip stands still at 0.
            animator->speed = time / longest;
        }
    for (int i = 0; i < frames; ++i) engine.frame(longest / frames);

    SceneObject& eye = engine.scene.make("camera");
    Camera& camera = eye.add<Camera>();
    camera.orthographic = true;
    camera.size = 0.5f * rowHeight * static_cast<float>(strips.size());
    eye.setRotation(rotationOf(pitch, 0));
    // The view begins half a gap left of the first figure, at x = -0.85. Later rows lie nearer the
    // eye and so lower in the picture.
    const vec3 middle((width - across) / 2, 0.6f, -down * static_cast<float>(strips.size() - 1) / 2);
    eye.setPosition(middle - eye.forward() * 60.0f);
    Renderer renderer(engine.stage);
    renderer.draw();
    return writePng(arguments[1], renderer.picture()) ? 0 : 1;
}
