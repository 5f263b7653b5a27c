#pragma once

#include "platform/render/model.h"

/// How aircraft look. Their parts "rotor", "tailRotor" and "propeller" turn; "rope" hangs from a carrier, beside
/// "copPosition", and attack helicopters fire from each "rocketPoint".
namespace content {

platform::Model civilHeli(), policeHeli(), swatHeli(), tliHeli(), apache(), armyCarier();
platform::Model supplyHeli();  ///< its hatch is the part "luik", and crates leave it at "cratePosition"
platform::Model smallPlane();
platform::Model parachute(), stuntParachute();  ///< over whose neck the origin is

}  // namespace content
