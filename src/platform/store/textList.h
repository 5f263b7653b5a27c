#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// A list of texts as one: a header that tells their lengths, "|", and the texts.
std::optional<std::string> joinTexts(const std::vector<std::string>& texts);  ///< none: one has 256 characters or more
std::optional<std::vector<std::string>> splitTexts(std::string_view joined);  ///< none: it is corrupt

}  // namespace platform
