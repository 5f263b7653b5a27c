#pragma once

#include <span>

namespace platform {
class SceneObject;
}

namespace content {

/// The panels where cards make the selected vehicle or character better, and where it is painted or dressed. They lie
/// on their half of the selection screen. `gains` are icons of what the next level makes better.
void addWorkshop(platform::SceneObject& half, bool isForPeople, std::span<const char* const> gains);

}  // namespace content
