#pragma once

namespace platform {
class Engine;
}

namespace content {

/// The boats that one can take, as "boats/0" to "boats/3"; the last is the one that lies at the edge of harbours.
void addBoats(platform::Engine& engine);

}  // namespace content
