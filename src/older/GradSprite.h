#pragma once

#include "core/game.h"
#include "platform/render/gradient.h"

namespace game {

/// Shows a gradient, from left to right, on the picture that it sits on.
class GradSprite : public Component {
public:
    platform::Gradient gradient;             ///< scene value
    std::shared_ptr<platform::Texture> tex;  ///< 64 by 1 pixels, made from it

    void onStart() override;
};

}  // namespace game
