#pragma once

#include "platform/scene/component.h"

namespace platform {

/// The sun, which shines along +z of its object and throws shadows, or a lamp that lights the ground around it.
class Light : public Component {
public:
    enum class Kind { sun, lamp };
    Kind kind = Kind::sun;
    vec3 colour{1, 0.95f, 0.85f};
    float intensity = 1;
    float range = 6;  ///< units, of a lamp

    void onEnable() override;
    void onDisable() override;
};

}  // namespace platform
