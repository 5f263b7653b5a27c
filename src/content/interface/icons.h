#pragma once

#include <functional>
#include <string>
#include <vector>

#include "content/interface/drawing.h"

namespace content {

/// A picture of 100 by 100 units.
struct Icon {
    std::string name;
    std::function<void(Drawing&)> draw;
};

const std::vector<Icon>& icons();

}  // namespace content
