#pragma once

namespace platform {
class Resources;
class Scene;
class SceneObject;
}  // namespace platform
namespace game {
class Grid;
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

/// All of the above in one: the map, the builder, the ground and the sea of a gameplay scene. The caller sets who
/// drives, who films and who else takes part.
game::Grid& addWorld(platform::Scene& scene);

}  // namespace content
