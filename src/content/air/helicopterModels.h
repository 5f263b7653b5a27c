#pragma once

#include "platform/render/model.h"

/// How helicopters look. Their parts "rotor" and "tailRotor" turn; "rope" hangs from a carrier, beside "copPosition",
/// and attack helicopters fire from each "rocketPoint".
namespace content {

platform::Model civilHeli(), policeHeli(), swatHeli(), tliHeli(), apache(), armyCarier();

}  // namespace content
