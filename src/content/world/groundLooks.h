#pragma once

#include "world/building/groundCover.h"

namespace content {

/// What the open land of a region looks like at a place. The looks are made as they are first seen, and shared.
std::function<const game::groundCover::Look&(const game::groundCover::Place&)> groundLooks(int region);

}  // namespace content
