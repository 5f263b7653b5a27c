#pragma once

namespace platform {
class Resources;
}
namespace game {
class moduleBuilderScript;
}

namespace content {

/// What is put on beaches, in harbours and on railway platforms; the same on every island.
void addShoreObjects(platform::Resources& resources);
void setUpShoreObjects(game::moduleBuilderScript& builder);

}  // namespace content
