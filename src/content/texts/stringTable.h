#pragma once

#include "platform/texts/texts.h"

namespace content {

/// The game's languages and every text that the rules ask for by number. English is selected.
void addStringTable(platform::Texts& texts);

}  // namespace content
