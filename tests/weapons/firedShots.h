#pragma once

#include <algorithm>
#include <vector>

#include "platform/scene/scene.h"
#include "weapons/shot.h"

/// Counts what is fired, whoever does it. To be asked in each frame.
class FiredShots {
public:
    int countNew(platform::Scene& scene) {
        const auto now = scene.all<game::shot>();
        const auto isNew = [&](const game::shot* one) { return std::ranges::count(flying_, one) == 0; };
        const auto count = std::ranges::count_if(now, isNew);
        flying_.assign(now.begin(), now.end());
        return static_cast<int>(count);
    }

private:
    std::vector<const game::shot*> flying_;
};
