#pragma once

#include <span>
#include <string_view>

#include "content/sounds/score.h"

namespace content {

/// What a place sounds like to somebody who stands in it: a loop of about a minute.
struct Surroundings {
    std::string_view name;
    float seconds;
    void (*fill)(Score& score);
};
std::span<const Surroundings> surroundings();

Score perform(const Surroundings& place);

}  // namespace content
