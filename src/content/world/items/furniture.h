#pragma once

#include "content/world/propBuilder.h"

/// Things of the street that several scenes of it share. All are light enough for a car to send them flying.
namespace content {

void addBench(PropBuilder& m, vec3 at, float yaw);
void addBin(PropBuilder& m, vec3 at);
void addLamp(PropBuilder& m, vec3 at, float yaw);                       ///< its arm reaches towards `yaw`
void addSign(PropBuilder& m, vec3 at, float yaw, int board, int mark);  ///< a round or square traffic sign
void addCone(PropBuilder& m, vec3 at);
void addTub(PropBuilder& m, vec3 at, float height);    ///< a plant of the theme in a tub
void addParasol(PropBuilder& m, vec3 at, int colour);  ///< with a table and two chairs
void addBarrel(PropBuilder& m, vec3 at);
void addCrate(PropBuilder& m, vec3 at, int content = -1);  ///< full of something of that colour
void addSnowman(PropBuilder& m, vec3 at);

/// A tree that grows in this theme.
void addStreetTree(PropBuilder& m, vec3 at, float size, int seed = 0);

}  // namespace content
