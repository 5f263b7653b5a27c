#pragma once

#include "platform/render/model.h"
#include "platform/scene/sceneObject.h"

namespace content {

/// A stretch of fence, 2 units long along z.
struct FenceLook {
    const char* name;
    platform::Model (*build)();
};
platform::Model wireFence();

/// A length of fence along z at a place of its parent, in parts that break when a car runs into them and stand again
/// when the parent is laid anew.
void addFence(platform::SceneObject& parent, const platform::vec3& at, float yaw, float length,
              const FenceLook& look = {"wireFence", wireFence});

/// A light thing that cars knock about, until its parent is laid anew. Its colliders are the caller's.
platform::SceneObject& addLoose(platform::SceneObject& parent, const char* name, const platform::vec3& at, float mass,
                                platform::Model (*build)());

/// Lets cars send a part flying, until its parent is laid anew. The box that they touch stands on its foot.
void letFall(platform::SceneObject& part, float mass, const platform::vec3& size);
void letTreeFall(platform::SceneObject& tree);
void letCactusBurst(platform::SceneObject& cactus);

/// People climb over fences and walls that end between their knees and their chest.
bool isClimbable(float top);
/// What bears the collider of a wall that ends at this height: a part of its own if people climb over it.
platform::SceneObject& addWall(platform::SceneObject& piece, float top);

/// Makes an object break when a car runs into it. Its parent sets it up again with `resetFence`.
void makeBreakable(platform::SceneObject& object, const platform::vec3& size, const platform::vec4& splinterColour);

/// A low fence along a cell's side at +x. Its look is the caller's.
platform::SceneObject& addRoadsideFence(platform::SceneObject& piece);

}  // namespace content
