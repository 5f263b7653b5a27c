#pragma once

#include "platform/render/camera.h"

namespace platform::gl {

/// How a camera, or the sun in its place, sees the land. All that is drawn counts from `eye`, since the map is large.
struct View {
    const Camera* camera = nullptr;
    vec3 eye{0};
    vec3 ahead{0, 0, 1};
    mat4 toScreen{1};
    bool flat = true;      ///< all its rays run alike
    bool flipped = false;  ///< textures count rows from the top, the screen from the bottom
};

}  // namespace platform::gl
