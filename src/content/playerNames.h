/*
 * Declares the function that supplies the word lists for player names.
 */
#pragma once

#include "ui/playerNames.h"

namespace content {

game::NameWords nameWords();

}  // namespace content
