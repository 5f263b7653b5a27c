#pragma once

#include <memory>
#include <vector>

#include "platform/render/texture.h"
#include "platform/scene/component.h"

namespace platform {

/// A band through several points that always shows its flat side to the camera.
class LineRenderer : public Component {
public:
    std::vector<vec3> points;
    bool inWorld = true;  ///< the points are places in the world, not seen from the object
    vec4 startColour{1}, endColour{1};
    float startWidth = 0.1f, endWidth = 0.1f;  ///< units
    std::shared_ptr<Texture> texture;          ///< runs along the line; none is plain
    float textureScale = 1;                    ///< repetitions per unit

    void onEnable() override;
    void onDisable() override;
};

}  // namespace platform
