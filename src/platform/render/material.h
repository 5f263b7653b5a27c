#pragma once

#include <memory>

#include "platform/math.h"
#include "platform/render/texture.h"

namespace platform {

enum class Surface {
    solid,
    transparent,  ///< by the alpha of colour and texture
    glowing,      ///< adds its light to what lies behind
    water,        ///< moving and a little transparent
};

/// How a surface looks. Things that share a material change together.
struct Material {
    std::shared_ptr<Texture> texture;          ///< the main texture: a palette or a picture; none is white
    vec4 colour{1};                            ///< multiplies the texture; channels may be negative or above 1
    vec3 emission{0};                          ///< light of its own
    std::shared_ptr<Texture> emissionTexture;  ///< where it shines; none is everywhere
    vec2 textureScale{1}, textureOffset{0};
    Surface surface = Surface::solid;
    bool lit = true;       ///< false: shows its colour as it is, whatever the light
    bool inFront = false;  ///< nothing solid hides it
};

}  // namespace platform
