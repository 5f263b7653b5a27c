/*
 * Declares the one function that builds the quest table, returned by value.
 */
#pragma once

#include "progression/questTable.h"

namespace content {

game::QuestTable questTable();

}  // namespace content
