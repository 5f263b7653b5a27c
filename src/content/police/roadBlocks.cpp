/*
 * Registers one resource for each row of a table of road blocks and assembles the block when its
 * callback runs. Each row names a force, two cars and a function that draws its barrier. The build
 * places cars, barriers and officers in the local space of the root and stores references to them
 * in a setupRoadBlock component. Cars and officers are looked up by path during the build, so
 * their resources must be registered by then.
 */
#include "content/police/roadBlocks.h"

#include "content/models/palette.h"
#include "content/police/policeTables.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "police/setupRoadBlock.h"

namespace content {

using namespace platform;

namespace {

// --- barriers, 3 units wide

/// A striped board on two feet with a lamp at each end.
Model board(int colour, int lampColour) {
    ModelBuilder m(ModelBuilder::Stands::onGround);
    // The middles run from -1.12 to 1.12 in steps of the panel width, 0.56, so the panels touch
    // and span 2.8. Odd ones are white, which leaves the given colour at both ends.
    for (int i = 0; i < 5; ++i) m.box(i % 2 ? white : colour, {-1.12f + 0.56f * i, 0.5f, 0}, {0.56f, 0.26f, 0.08f});
    for (float x : {-1.2f, 1.2f}) {
        m.box(black, {x, 0, 0}, {0.1f, 0.78f, 0.5f}).taper(1, 0.2f);
        m.box(lampColour, {x, 0.76f, 0}, {0.18f, 0.16f, 0.14f});
    }
    return m.build();
}
Model policeBarrier() {
    return board(blue, sirenBlue);
}
Model tliBarrier() {
    return board(black, sirenRed);
}

Model spikes() {
    ModelBuilder m(ModelBuilder::Stands::onGround);
    m.box(white, vec3(0), {2.9f, 0.08f, 0.5f});
    // Eight spikes from x -1.26 to 1.26 stay within the 2.9 wide plate; the taper to zero brings
    // each to a point.
    for (int i = 0; i < 8; ++i)
        m.cylinder(darkMetal, {-1.26f + 0.36f * i, 0.06f, 0}, 0.08f, 0.22f, Axis::y, 5).taper(0, 0);
    return m.build();
}

Model sandbags() {
    ModelBuilder m(ModelBuilder::Stands::onGround);
    // Rows hold 4, 3 and 2 bags. Row 0 starts at x -1.08 and row 1 at -0.72, so each bag covers a
    // joint below.
    for (int row = 0; row < 3; ++row)
        for (int i = 0; i < 4 - row; ++i)
            m.box(row % 2 ? sandDark : sand, {(i - (3 - row) / 2.0f) * 0.72f, 0.24f * row, 0}, {0.74f, 0.26f, 0.5f})
                .bevel(0.08f);
    return m.build();
}

struct RoadBlock {
    const char* type;
    const char* force;
    const char* cars[2];
    Model (*barrier)();
};
constexpr RoadBlock roadBlocks[] = {
    {"roadBlockPolice", "police", {"policeSUV", "policeCar"}, policeBarrier},
    {"roadBlockSwat", "swat", {"swatSUV", "swatBus"}, spikes},
    {"roadBlockTli", "tli", {"tliCar", "tliCar"}, tliBarrier},
    {"roadBlockArmy", "army", {"armyJeepOpen", "armyJeep"}, sandbags},
};

// It stands on the left lane of a street of two, 16 units wide, that runs along z.
constexpr float street = 4;  // x of its middle

/// Two cars nose to tail, askew, with gaps at the kerbs that a bold driver fits through.
void build(SceneObject& root, const RoadBlock& row) {
    Engine& engine = root.engine();
    auto& block = root.add<game::setupRoadBlock>();
    // Parents first and poses after, so that place and yaw count from the root of the block.
    auto put = [&](SceneObject* part, vec3 place, float yaw) {
        part->setParent(&root, false);
        part->setLocal(place, yawRotation(yaw));
        return Ref<SceneObject>(part);
    };
    for (int i = 0; i < 2; ++i)
        block.cars.push_back(put(root.scene().spawn(engine.resources.load("police/" + std::string(row.cars[i]))),
                                 {street - 2.9f + 5.8f * i, 0.1f, 0}, i ? 78.0f : 102.0f));
    const auto look = engine.stage.material("police/barriers", [] { return makeMaterial(makePalette()); });
    // Barriers land at x -1.4, 4 and 9.4 with yaws of -10.8, 0 and 10.8 degrees.
    for (float x : {-5.4f, 0.0f, 5.4f}) {
        SceneObject& barrier = root.scene().make("barrier");
        showModel(barrier, *engine.stage.model(std::string("police/") + row.type, row.barrier), look);
        barrier.add<BoxCollider>(vec3(2.9f, 0.8f, 0.4f), vec3(0, 0.4f, 0));
        barrier.add<RigidBody>(40.0f, 0.2f, 0.5f);
        block.blocks.push_back(put(&barrier, {street + x, 0, -3.4f}, x * 2));
    }
    // Two kinds of officer would stand as 0, 1, 0. An empty list skips the loop, which also keeps
    // the modulo from dividing by zero.
    const auto officers = engine.resources.loadAll("officers/" + std::string(row.force));
    for (size_t i = 0; i < 3 && !officers.empty(); ++i)
        block.characters.push_back(
            put(root.scene().spawn(officers[i % officers.size()]), {street - 4.6f + 4.6f * i, 0, -1.8f}, 180));
}

}  // namespace

void addRoadBlocks(Engine& engine) {
    // The callback keeps a reference to its row, so the table must outlive the engine's resources;
    // a local copy would dangle.
    for (const RoadBlock& row : roadBlocks)
        engine.resources.add("police/" + std::string(row.type), [&row](SceneObject& root) { build(root, row); });
}

}  // namespace content
