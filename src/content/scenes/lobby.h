#pragma once

namespace platform {
class SceneObject;
}

namespace content {

/// Makes this object the online mode: its rules, screens, and the small stage where players show their vehicles.
void addOnlineMode(platform::SceneObject& canvas);

}  // namespace content
