#pragma once

#include "platform/render/modelBuilder.h"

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

/// Seven units high at scale 1.
void addLighthouse(platform::ModelBuilder& m, platform::vec3 foot, float scale);

}  // namespace content
