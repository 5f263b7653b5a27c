#pragma once

namespace platform {
class Resources;
}
namespace game {
class moduleBuilderScript;
}

namespace content {

/// What keeps drivers out of the water where a road ends at it: a sign, bands on the road, and a barrier that gives way
/// only to who means it.
void addSeaBarriers(platform::Resources& resources);
void setUpSeaBarriers(game::moduleBuilderScript& builder);

}  // namespace content
