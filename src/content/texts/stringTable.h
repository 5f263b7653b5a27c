#pragma once

#include "platform/texts/texts.h"

namespace content {

/// The game's languages, every text that the rules ask for by number, and the labels of the interface, which are found
/// by their English text ("settings"). English is selected.
void addStringTable(platform::Texts& texts);

}  // namespace content
