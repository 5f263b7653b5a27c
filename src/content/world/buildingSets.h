#pragma once

namespace game {
class moduleBuilderScript;
}

namespace content {

/// How each level theme builds in each region, and how many small objects stand about.
void setUpBuildings(game::moduleBuilderScript& builder);

}  // namespace content
