#pragma once

namespace platform {
class Engine;
}

namespace content {

/// What stands in the columns of the selection screen besides vehicles and characters: "collection/dice" and the like.
void addSelectionThings(platform::Engine& engine);

}  // namespace content
