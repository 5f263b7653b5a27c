#pragma once

#include <string>
#include <string_view>

#include "core/game.h"

namespace game {

/// Replaces `text` by an entry of the string table. It keeps what it holds when there is no such entry.
void translate(const Component& owner, std::string& text, int entryId);

/// The entry; the English default when there is none.
std::string translatedNow(const Engine& engine, int entryId, std::string_view englishDefault);
/// The same for a whole sentence, which the table knows by its wording.
std::string translatedNow(const Engine& engine, std::string_view english);

}  // namespace game
