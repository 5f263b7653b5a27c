#pragma once

#include <map>
#include <memory>
#include <string_view>

#include "core/game.h"
#include "platform/render/texture.h"

namespace game {

/// The textures of a level theme, by the name of the surface: "landColor", "Road1" and so on.
using SurfaceTextures = std::map<std::string_view, std::shared_ptr<platform::Texture>>;

// These four dress a piece of `resourceLoader` for a level theme: each part gets the texture that its tag asks for,
// and some get another height or size, so that repeated pieces don't look alike.

/// Of land and strips of pavement, whose parts hang directly under the piece.
class landColorManager : public Component {
public:
    bool beach = false;  ///< lies a little lower
    bool haven = false;  ///< for whoever asks; land in a harbour looks like any other

    void changeColor(const std::shared_ptr<platform::Texture>& color);
};

/// Of water, and of long railway crossings over it.
class riverColorManager : public Component {
public:
    bool border = false, beach = false;  ///< the banks lie lower

    void changeColor(const SurfaceTextures& textures);
};

/// Of roads, dirt roads and where they meet a railway.
class roadColorManager : public Component {
public:
    void changeColor(const SurfaceTextures& textures);
};

/// Of railways.
class trainRailColorManager : public Component {
public:
    bool border = false, beach = false;  ///< the land beside the rails lies lower
    bool haven = false;                  ///< for whoever asks

    void changeColor(const SurfaceTextures& textures);
};

}  // namespace game
