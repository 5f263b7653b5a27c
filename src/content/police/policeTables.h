/*
 * Hands the police content read-only references to the tables of units and officers.
 */
#pragma once

#include "police/policeUnits.h"

namespace content {

const game::PoliceUnits& policeUnits();
const game::Officers& officers();

}  // namespace content
