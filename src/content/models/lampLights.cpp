/*
 * Lists the light that glowing slots of the models cast, as one table indexed by slot, with a
 * separate entry for the player.
 */
#include "content/models/lampLights.h"

#include "content/models/slots.h"

namespace content {

const platform::LampLights& lampLights() {
    // Built at the first call and kept until the program ends, so the returned reference stays
    // valid.
    static const auto lights = [] {
        constexpr float groundFloor = 3.2f;
        platform::LampLights all;
        all[headlight] = {.colour = {1.1f, 0.95f, 0.64f}, .reach = 10, .beamWidth = 8};
        all[tailLight] = {.colour = {0.45f, 0.03f, 0.02f}, .reach = 1.5f};
        all[lamp] = {.colour = {1, 0.6f, 0.22f}, .reach = 5.5f};
        all[windowLit] = {.colour = {0.3f, 0.17f, 0.06f}, .reach = 2.6f, .highest = groundFloor};
        // Equal in all channels, so it adds no tint of its own to the paint.
        all[neon] = {.colour = platform::vec3(0.24f), .reach = 3.4f, .takesPaint = true};
        // Weak enough that white police cars don't turn pink.
        all[sirenRed] = {.colour = {0.32f, 0.02f, 0.02f}, .reach = 4.8f};
        all[sirenBlue] = {.colour = {0.02f, 0.08f, 0.45f}, .reach = 4.8f};
        all.player = {.colour = {0.4f, 0.39f, 0.36f}, .reach = 3.2f};
        return all;
    }();
    return lights;
}

}  // namespace content
