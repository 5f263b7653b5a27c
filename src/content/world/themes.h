#pragma once

#include <memory>

#include "platform/render/material.h"

namespace platform {
class Stage;
}

namespace content {

/// The looks of the islands: their number is the game's level theme.
enum Theme : int { meadowTheme, desertTheme, winterTheme, jungleTheme, canyonTheme, heatherTheme, themeCount };

/// The colours of a theme, shared by all that wear them: the ground with all that stands on it, the lawns of its parks,
/// and the strips by which it reaches into the land between two islands.
std::shared_ptr<platform::Material> themeMaterial(platform::Stage& stage, int theme);
std::shared_ptr<platform::Material> parkMaterial(platform::Stage& stage, int theme);
std::shared_ptr<platform::Material> borderMaterial(platform::Stage& stage, int theme);
std::shared_ptr<platform::Material> waterMaterial(platform::Stage& stage, int theme);
/// What looks the same on every island: beaches, rocks, harbours.
std::shared_ptr<platform::Material> plainMaterial(platform::Stage& stage);

}  // namespace content
