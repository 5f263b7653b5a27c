#pragma once

namespace platform {
class Resources;
}
namespace game {
class moduleBuilderScript;
}

namespace content {

/// Makes known what stands on the map's pieces, as templates "building modules/level...".
void addBuildings(platform::Resources& resources);

/// How each level theme builds in each region, and how many small objects stand about.
void setUpBuildings(game::moduleBuilderScript& builder);

}  // namespace content
