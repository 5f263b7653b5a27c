#pragma once

#include "world/building/mapCover.h"

namespace content {

/// Where a country road crosses the canal around a town, an arch tells the town's name.
game::mapCover::Look townGateLook();

}  // namespace content
