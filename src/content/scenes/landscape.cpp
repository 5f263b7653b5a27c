/*
 * Registers a scene that shows one part of the world. The build function makes light, camera and
 * grid and hands the grid its references; landscapeView then, at its start, reads the stored cell,
 * moves camera, player and grid there together and has the tiles generated.
 */
#include "content/scenes/landscape.h"

#include "content/scenes/daylight.h"
#include "content/world/worldPieces.h"
#include "platform/engine.h"
#include "platform/render/camera.h"
#include "world/Grid.h"
#include "world/building/lightManagerNew.h"
#include "world/building/moduleBuilderScript.h"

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
        // Each number falls back on its own: with only cellI stored, cellJ stays that of the cell
        // where the grid stands already.
        cell = {store.getInt("cellI", cell.i), store.getInt("cellJ", cell.j)};
        SceneObject& eye = *scene().findTagged("MainCamera");
        vec3 at(cell.i * game::cellSize, 0, cell.j * game::cellSize);
        // Steps back 50 units against the view, so the chosen point lies in the middle of the
        // picture. The camera is orthographic, so this distance does not change the scale.
        eye.setPosition(at - eye.forward() * 50.0f);
        grid->player()->setPosition(at);
        // Both members of each pair get the same value, so comparing them shows no move.
        grid->xPositie = grid->xPositieOud = static_cast<int>(at.x) + grid->extraPositie;
        grid->zPositie = grid->zPositieOud = static_cast<int>(at.z) + grid->extraPositie;
        grid->generateInitial(grid->xPositie / game::cellSize, grid->zPositie / game::cellSize);
        game::lightManagerNew& light = *grid->moduleBuilder->lightManager;
        light.setmpLight();  // noon for good
        light.night = store.getInt("night") == 1;
    }
};

void build(Scene& scene) {
    const Store& store = scene.engine().store;

    game::lightManagerNew& light = addDaylight(scene);

    SceneObject& eye = scene.make("camera");
    eye.setTag("MainCamera");
    eye.setRotation(rotationOf(50, -45));
    Camera& camera = eye.add<Camera>();
    camera.orthographic = true;
    camera.size = static_cast<float>(store.getInt("viewSize", 12));

    game::Grid& grid = addWorld(scene);
    grid.useRandom = false;
    grid.settings.uniqueLevelNumber = store.getInt("seed", 334867);
    grid.mainCamera = eye;
    grid.playerStart = scene.make("player");
    grid.moduleBuilder->lightManager = light;

    scene.make("view").add<landscapeView>();
}

}  // namespace

void addLandscape(Engine& engine) {
    engine.scene.define("landscape", build);
}

}  // namespace content
