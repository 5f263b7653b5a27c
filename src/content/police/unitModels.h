#pragma once

#include "platform/render/model.h"

/// How the units of the police look. One is told by its outline, its force by colour and mark on the roof, since the
/// player sees them from above. Parts and markers that the rules need are listed in docs/police.md. Helicopters are
/// drawn in `content/air/helicopterModels.cpp`.
namespace content {

platform::Model policeCar(), policeSUV(), swatSUV(), swatBus(), tliCar(), tliBus(), armyJeep(), armyJeepOpen(), tank();
platform::Model policeBoat(), tliBoat(), armyBoat();
platform::Model armyBomber(), alienUfo(), alienMothership();

}  // namespace content
