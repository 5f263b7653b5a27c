/*
 * Lays out the frame around a clip: bars above and below, a key to close it, a countdown ring with
 * its seconds, a warning and the line for the reward. The clip component owns the canvas, so
 * "stop" must be one of its operations, and it can find the named elements below.
 */
#include "content/interface/style.h"
#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/screens.h"
#include "ui/besideText.h"
#include "ui/gameClip.h"

namespace content {

void addClipScreen(platform::SceneObject& root, game::gameClip& clip) {
    const vec4 bar = vectorOf(ink::dark, 0.94f);
    Element warning =
        hidden(label("clipWarning", edge(top, {0, -72}, {640, 40}), 26, "no reward if you leave now", gold));
    warning.setUp = popIn();
    // Starts as a full ring and shares its place with "clipSeconds", so the number stands inside
    // it; move both together.
    Element ring{.kind = ElementKind::image,
                 .name = "clipRing",
                 .place = edge(topRight, {-14, -8}, {46, 46}),
                 .sprite = "ring",
                 .radial = true,
                 .value = 1};
    ring.colour = gold;
    Element pays = label("clipPays", edge(bottom, {20, 10}, {400, 42}), 28, "", gold);
    Element icon = picture("clipPayIcon", edge(bottom, {0, 0}, {42, 42}), "icon.gift");
    icon.setUp = [](platform::SceneObject& object) { object.add<game::besideText>().gap = 12; };
    pays.children = {std::move(icon)};
    // The first element is invisible but touchable and fills the screen, so touches beside the
    // keys end there. It has to stay first, or it would lie over the close key.
    addScreen(root, "clipScreen", 95,
              {{.kind = ElementKind::image, .place = fill(), .colour = vec4(0), .touchable = true},
               {.kind = ElementKind::image, .place = {{0, 1}, {1, 1}, {0.5f, 1}, {0, 0}, {800, 62}}, .colour = bar},
               {.kind = ElementKind::image, .place = {{0, 0}, {1, 0}, {0.5f, 0}, {0, 0}, {800, 62}}, .colour = bar},
               reaching(iconButton("clipClose", edge(topLeft, {14, -7}, {48, 48}), "icon.close", "stop"), vec2(16)),
               label("", edge(top, {0, -12}, {520, 38}), 26, "a look at Hubcap Heat"),
               std::move(ring),
               label("clipSeconds", edge(topRight, {-14, -8}, {46, 46}), 20, ""),
               std::move(warning),
               std::move(pays)},
              clip);
}

}  // namespace content
