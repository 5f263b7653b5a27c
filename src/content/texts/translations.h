#pragma once

#include <array>
#include <vector>

namespace content {

/// A text in every language, in the order of the language screen. It is found by its English wording.
using Translations = std::array<const char*, 12>;

extern const std::vector<Translations> characterIdeas;

}  // namespace content
