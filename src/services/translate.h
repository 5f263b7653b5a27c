#pragma once

#include <string>
#include <string_view>

#include "core/game.h"

namespace game {

/// Replaces `text`, a field of `owner`, by an entry of the string table: at once, or when the answer arrives. Until
/// then, and when the table has no such entry, it keeps what it holds.
void translate(Component& owner, std::string& text, int entryId);

/// For texts that are shown this moment: the entry if it is there at once, else the English default.
std::string translatedNow(const Engine& engine, int entryId, std::string_view englishDefault);
/// The same for a whole sentence, which the table knows by its wording.
std::string translatedNow(const Engine& engine, std::string_view english);

}  // namespace game
