#pragma once

#include "platform/scene/scene.h"

/// The scenes that the game goes through, one source each.
namespace content {

void buildSceneBeforeBoot(platform::Scene& scene);
void buildSplashScene(platform::Scene& scene);
void buildGameScene(platform::Scene& scene);
void buildWinVehicle(platform::Scene& scene);
void buildSelectionScene(platform::Scene& scene);

}  // namespace content
