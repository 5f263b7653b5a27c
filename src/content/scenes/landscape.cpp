#include "content/scenes/landscape.h"

#include "content/world/themes.h"
#include "content/world/worldPieces.h"
#include "platform/engine.h"
#include "platform/render/camera.h"
#include "platform/render/light.h"
#include "world/building/moduleBuilderScript.h"
#include "world/generation/Grid.h"

namespace content {

using namespace platform;

namespace {

/// Takes the window of tiles to the stored cell once the world stands.
class landscapeView : public Component {
public:
    int startPriority() const override { return 200; }

    void onStart() override {
        const Store& store = engine().store;
        auto* grid = find<game::Grid>("gridManager");
        game::Cell cell{grid->xPositie / game::cellSize, grid->zPositie / game::cellSize};
        cell = {store.getInt("cellI", cell.i), store.getInt("cellJ", cell.j)};
        SceneObject& eye = *scene().findTagged("MainCamera");
        vec3 at(cell.i * game::cellSize, 0, cell.j * game::cellSize);
        eye.setPosition(at - eye.forward() * 50.0f);
        grid->player->setPosition(at);
        grid->xPositie = grid->xPositieOud = static_cast<int>(at.x);
        grid->zPositie = grid->zPositieOud = static_cast<int>(at.z);
        grid->generateInitial(cell.i, cell.j);
    }
};

void build(Scene& scene) {
    const Store& store = scene.engine().store;

    SceneObject& sun = scene.make("sun");
    sun.setRotation(rotationOf(48, 12));
    sun.add<Light>();

    SceneObject& eye = scene.make("camera");
    eye.setTag("MainCamera");
    eye.setRotation(rotationOf(50, -45));
    Camera& camera = eye.add<Camera>();
    camera.orthographic = true;
    camera.size = static_cast<float>(store.getInt("viewSize", 12));

    SceneObject& world = scene.make("world");
    SceneObject& sea = addSea(world);

    SceneObject& workshop = scene.make("moduleBuilder");
    workshop.setTag("moduleBuilder");
    auto& builder = workshop.add<game::moduleBuilderScript>();
    setUpModuleBuilder(builder);
    builder.waterPlane = sea;

    world.setTag("gridManager");
    auto& grid = world.add<game::Grid>();
    grid.useRandom = false;
    grid.settings.uniqueLevelNumber = store.getInt("seed", 334867);
    grid.moduleBuilder = builder;
    grid.mainCamera = eye;
    grid.playerStart = scene.make("player");
    addLand(world, grid);

    scene.make("view").add<landscapeView>();
}

}  // namespace

void addLandscape(Engine& engine) {
    engine.scene.define("landscape", build);
}

}  // namespace content
