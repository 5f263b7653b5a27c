#pragma once

#include "platform/scene/scene.h"

namespace content {

/// Those who live in the streets of a scene with a run.
void addPassersBy(platform::Scene& scene);

}  // namespace content
