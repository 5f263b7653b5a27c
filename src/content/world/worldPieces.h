#pragma once

namespace platform {
class Resources;
class SceneObject;
}  // namespace platform
namespace game {
class Grid;
class lightManagerNew;
class moduleBuilderScript;
}  // namespace game

namespace content {

/// Makes the pieces of the map known, as templates "pieces/...".
void addWorldPieces(platform::Resources& resources);

/// Fills the builder's scene values: what there is to build with.
void setUpModuleBuilder(game::moduleBuilderScript& builder);

/// Gives the scene's world object the ground that everything rests on, wherever the map is dry.
void addLand(platform::SceneObject& world, const game::Grid& map);

/// Adds the sea below the world object; the builder colours what this returns.
platform::SceneObject& addSea(platform::SceneObject& world);

}  // namespace content
