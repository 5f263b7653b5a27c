#pragma once

#include "platform/render/lamps.h"

namespace content {

/// How what shines in the models lights the streets at night.
const platform::LampLights& lampLights();

}  // namespace content
