#pragma once

#include <string_view>

#include "content/models/slots.h"
#include "platform/render/modelBuilder.h"

/// Pieces that many models share, so that they look alike everywhere. Each is added to the builder where it stands.
namespace content {

using platform::ModelBuilder;
using platform::vec2;
using platform::vec3;

/// Four wheels as the parts "wheelFL", "wheelFR", "wheelRL" and "wheelRR", standing on the ground.
/// `track` is half the distance between left and right.
void addWheels(ModelBuilder& m, float track, float frontZ, float rearZ, float radius = 0.36f, float width = 0.26f);

/// Lamps, number plates and bumper of a vehicle's two ends: `front` and `rear` are places on z, `height` the lamps'
/// middle.
void addFrontAndRear(ModelBuilder& m, float front, float rear, float halfWidth, float height);

/// A window with its frame on a wall; `at` is the middle of its underside on the wall, `yaw` where it looks.
void addWindow(ModelBuilder& m, vec3 at, vec2 size, float yaw, int pane = window);
void addDoor(ModelBuilder& m, vec3 at, vec2 size, float yaw, int colour = door);

/// Letters and digits as blocks, `height` high and centred on `at`, read from the side to which `yaw` looks.
/// Without depth they are painted on.
void addLetters(ModelBuilder& m, int colour, std::string_view text, vec3 at, float height, float yaw,
                float depth = 0.08f);

/// With five points that are `reach` from its middle, which stands at the origin; it looks along x.
void addStar(ModelBuilder& m, int colour, float reach, float depth);

void addTree(ModelBuilder& m, vec3 at, float height = 3.2f, int seed = 0);
void addPine(ModelBuilder& m, vec3 at, float height = 3.6f);
void addBush(ModelBuilder& m, vec3 at, float size = 0.9f);
/// A street lamp whose arm reaches towards `yaw`.
void addStreetLamp(ModelBuilder& m, vec3 at, float yaw);

}  // namespace content
