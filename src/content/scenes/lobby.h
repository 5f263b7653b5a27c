#pragma once

#include "online/lobbyPreviews.h"

namespace content {

/// Makes this object the online mode: its rules, screens, and the small stage where players show their vehicles.
void addOnlineMode(platform::SceneObject& canvas);

/// A place on that stage for a vehicle with its driver beside it; both turn a little towards the viewer, whatever the
/// stage's slope.
game::lobbyPreviews::Spot addSpot(platform::SceneObject& stage, const platform::vec3& position, float vehicleScale,
                                  float characterScale);

}  // namespace content
