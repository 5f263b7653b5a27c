#pragma once

#include "content/models/slots.h"
#include "platform/render/modelBuilder.h"

namespace content {

/// A tree of the kind that grows wild in a level theme; cheap, since woods are full of them.
void addWildTree(platform::ModelBuilder& m, int theme, platform::vec3 at, float size, int seed);

/// Whether that tree is a cactus, which bursts instead of falling.
bool isCactus(int theme, int seed);

/// A low tuft, bush or stone that wheels roll over.
void addTuft(platform::ModelBuilder& m, int slot, platform::vec3 at, float size);

}  // namespace content
