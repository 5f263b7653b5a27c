/*
 * Tests the pieces of the special areas, first in whole generated worlds and then one by one. The
 * parameterised suite loads the landscape for a seed, moves the player from one special cell to
 * the next and reads from the engine's log which kinds were asked for but not cached. The other
 * tests spawn single templates from the "gebieden" resources and probe them with rays, with a
 * pushed body or with a vehicle that drives into them. Where a test makes its own engine, the
 * content is added before anything is loaded from it.
 */
#include "content/world/specialPieces.h"

#include <gtest/gtest.h>

#include <glm/geometric.hpp>
#include <set>

#include "content/content.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/meshRenderer.h"
#include "vehicles/testGround.h"
#include "world/Grid.h"
#include "world/building/fenceTrigger.h"
#include "world/building/moduleBuilderScript.h"
#include "world/building/pieceTable.h"

using namespace game;

namespace {

class SpecialAreas : public testing::TestWithParam<int> {
protected:
    SpecialAreas() {
        content::addContent(engine);
        engine.device.setScreenSize(2400, 1000);  // the largest window of tiles
        // The seed is stored before the scene loads, so that whatever reads it during loading or
        // in the first frames finds the number of this world.
        engine.store.set("seed", GetParam());
        engine.scene.load("landscape");
        engine.frame(0);
        engine.frame(0.02f);
        map = engine.scene.find<Grid>("gridManager");
    }

    /// Drives over all special ground, a few cells at a time.
    template <class Visit>
    void tour(Visit visit) {
        // Only cells whose two indices are multiples of three are visited, which cuts the frames
        // to about a ninth. Pieces in between are reached through the window of tiles around the
        // player.
        constexpr int step = 3;
        for (int i = 0; i < map->gridSizeX; i += step)
            for (int j = 0; j < map->gridSizeY; j += step) {
                // Relies on the order of the enumerators: each area from firstSpecial upward
                // counts as special, so an ordinary one added behind it would be toured as well.
                if (map->gebied(i, j) < Area::firstSpecial) continue;
                map->player()->setPosition(vec3(i * cellSize, 0, j * cellSize));
                // The frame has to pass before the visit, so that the grid can answer the new
                // position and the log holds what it asked for.
                engine.frame(0.02f);
                visit(i, j);
            }
    }

    platform::Engine engine;
    Grid* map = nullptr;
};

}  // namespace

TEST_P(SpecialAreas, GetEveryPieceThatTheyAskFor) {
    // A set, because the same message is found again at later stops and each kind should fail
    // once. It holds views, so the names must outlive the tour.
    std::set<std::string_view> missing;
    int visits = 0;
    tour([&](int, int) {
        ++visits;
        for (const SpecialKind& kind : allSpecialKinds())
            if (engine.log.contains("NOT CACHED: " + std::string(kind.name))) missing.insert(kind.name);
    });
    // Without this a world that has hardly any special ground would pass with an empty set, having
    // tested nothing.
    EXPECT_GT(visits, 10);
    for (std::string_view name : missing) ADD_FAILURE() << name;
}

INSTANTIATE_TEST_SUITE_P(Worlds, SpecialAreas, testing::Values(1, 3, 14, 334867));

/// Streets run through gates and halls, and walls hold.
TEST(SpecialPieces, LetCarsThroughWhereTheyAreOpen) {
    const vec3 north(0, 0, 1), east(1, 0, 0);
    // Each row describes one ray: middle is the point halfway along it, and isOpen tells whether a
    // car may pass there.
    const struct {
        const char* path;
        vec3 middle, direction;
        bool isOpen;
    } ways[] = {
        {"armyItems/armyDoor", {2, 0, 0}, north, true},
        {"armyItems/armyDoor", {-3.4f, 0, 0}, north, false},
        {"armyItems/armyWall", {1, 0, 0}, north, false},
        {"armyItems/armyBigBuildingHalf", {0, 0, 1.5f}, east, true},
        {"armyItems/armyBigBuildingHalf", {0, 0, -3}, east, false},
        {"armyItems/armyLoodsOpen", {1, 0, 0}, north, true},
        {"armyItems/armyLoodsOpen", {0, 0, 1}, east, false},
        {"airportItems/airportHangar", {0, 0, 1}, east, true},
        {"airportItems/airportHangar", {1, 0, 0}, north, false},
        {"airportItems/airportGang", {2, 0, 0}, north, true},
        {"entertainmentParkItems/entDoor", {2, 0, 0}, north, true},
        {"circuitItems/circuitRoadFinish", {0, 0, 0}, east, true},
    };
    platform::Engine engine;
    content::addContent(engine);
    for (const auto& way : ways) {
        SceneObject* piece = engine.scene.spawn(engine.resources.load(std::string("gebieden/") + way.path));
        ASSERT_TRUE(piece) << way.path;
        engine.frame(0.02f);
        for (float height : {0.4f, 1.8f}) {
            // The ray begins 6 units before the middle and is 12 long, so it reaches equally far
            // on both sides. For the armyDoor at x = 2, heading north, it runs from z = -6 to z =
            // 6.
            vec3 start = way.middle + vec3(0, height, 0) - way.direction * 6.0f;
            const auto hit = engine.physics.raycast(start, way.direction, 12);
            // Null on a miss, but also when the struck object has no fenceTrigger; the next line
            // therefore has to ask for the miss separately.
            const auto* barrier = hit ? hit.collider->object().get<fenceTrigger>() : nullptr;
            const bool isOpen = !hit || (barrier && barrier->lightest == 0);  // they break through
            EXPECT_EQ(isOpen, way.isOpen) << way.path << " at " << height;
        }
        // All rows use the same place, so this piece must be gone before the rays of the next one
        // are cast.
        piece->destroy();
    }
}

/// Nobody sinks into the rim of a pool, or stands before one that isn't there. Over a low one he climbs.
TEST(SpecialPieces, EndForBodiesWhereTheyEndForTheEye) {
    platform::Engine engine;
    content::addContent(engine);
    const struct {
        std::string path;
        bool isLow;
    } rims[] = {{"entertainmentParkItems/entWallCorner", false},
                {"entertainmentParkItems/entItems/entItem2", true},
                {"armyItems/armyGuardTower", false}};
    for (const auto& [path, isLow] : rims) {
        SceneObject* piece = engine.scene.spawn(engine.resources.load("gebieden/" + path));
        engine.frame(0.02f);
        for (int yaw = 0; yaw < 360; yaw += 45) {
            const vec3 out = platform::yawDirection(static_cast<float>(yaw));
            // The farthest reach of the visible mesh in this direction, as the largest projection
            // of a vertex on out. Vertices up to 0.1 high are left out, so flat ground does not
            // count as rim. They are read without toWorld, which fits only a piece that stands
            // unturned at the origin.
            float edge = 0;
            for (const auto& vertex : piece->get<platform::MeshRenderer>()->mesh->vertices)
                if (vertex.position.y > 0.1f) edge = std::max(edge, glm::dot(vertex.position, out));
            // Runs inward from 8 units away at a height of 0.2. A hit after 5 units means that the
            // collider begins 3 units from the middle, which is then compared with edge.
            const auto hit = engine.physics.raycast(out * 8.0f + vec3(0, 0.2f, 0), -out, 8);
            EXPECT_NEAR(8 - hit.distance, edge, 0.1f) << path << " at " << yaw;
            EXPECT_EQ(hit.collider->object().hasTag("Jump"), isLow) << path;
        }
        piece->destroy();
    }
}

TEST(SpecialPieces, CatchNoAircraftInTheAir) {
    constexpr float high = 20, lowest = 8.5f;  // units: the wheels of whoever cruises
    platform::Engine engine;
    content::addContent(engine);
    for (const platform::Template& look : engine.resources.loadAll("gebieden")) {
        SceneObject* piece = engine.scene.spawn(look);
        // A raster of rays 0.4 apart, each 11.5 long, so it ends at 8.5 and lower parts are not
        // struck. Something thinner than 0.4 can slip between two rays.
        for (float x = -4; x <= 4; x += 0.4f)
            for (float z = -4; z <= 4; z += 0.4f)
                ASSERT_FALSE(engine.physics.raycast({x, high, z}, {0, -1, 0}, high - lowest)) << piece->name;
        piece->destroy();
    }
}

TEST(SpecialPieces, StandUpAgainWhenTheyAreLaidAnew) {
    platform::Engine engine;
    content::addContent(engine);
    // The box is 2 high with its middle at -1, so its top lies at 0 and the tyres have something
    // to rest on.
    engine.scene.make("ground").add<platform::BoxCollider>(vec3(40, 2, 40), vec3(0, -1, 0));
    SceneObject* corner = engine.scene.spawn(engine.resources.load("gebieden/circuitItems/circuitRoadCorner"));
    SceneObject* tyres = corner->findNamed("tyres");
    const vec3 place = tyres->position();
    for (int n = 0; n < 20; ++n) engine.frame(0.05f);
    EXPECT_LT(glm::distance(tyres->position(), place), 0.1f) << "nobody has touched them yet";
    tyres->get<platform::RigidBody>()->setVelocity(vec3(4, 2, 0));
    for (int n = 0; n < 20; ++n) engine.frame(0.05f);
    // The tyres must really have left their place, or the last check would pass without a reset.
    EXPECT_GT(glm::distance(tyres->position(), place), 1);
    // No frame passes between switching on and the check, so the reset has to happen within the
    // activation itself.
    corner->setActive(false);
    corner->setActive(true);
    EXPECT_LT(glm::distance(tyres->position(), place), 0.1f);
}

/// Whoever wants to take the tank has to come by the gate, and leaves wherever he likes.
TEST(SpecialPieces, TheWallsOfTheArmyBaseHoldWhoeverIsLighterThanItsTank) {
    constexpr const char *tank = "gebieden/armyItems/tank", *family = "building modules/level1/traffic/cat1/1",
                         *fireEngine = "gebieden/industrieItems/fireFightTruck", *police = "police/policeCar";
    const struct {
        const char *vehicle, *piece, *part;
        float x;
        bool breaks;
    } rows[] = {
        {tank, "armyWall", "wallLeft", -2, true},        {tank, "armyWall", "wallRight", 2, true},
        {fireEngine, "armyWall", "wallLeft", -2, false}, {family, "armyWall", "wallLeft", -2, false},
        {police, "armyWall", "wallRight", 2, false},     {tank, "armyDoor", "guardHut", -1.7f, true},
        {family, "armyDoor", "guardHut", -1.7f, true},   {family, "armyDoor", "wing", 2, true},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(testing::Message() << row.vehicle << " into " << row.part);
        // Each row gets fresh ground, so nothing that an earlier vehicle broke or pushed is left
        // over.
        TestGround ground;
        const auto spawn = [&](const std::string& path, const vec3& place) -> SceneObject& {
            return *ground.engine.scene.spawn(ground.engine.resources.load(path), place);
        };
        SceneObject& piece = spawn(std::string("gebieden/armyItems/") + row.piece, {200, 0, 60});
        const SceneObject& part = *piece.findNamed(row.part);
        SceneObject& vehicle = spawn(row.vehicle, {200 + row.x, 0.1f, 50});
        vehicle.get<vehicleController>()->enter();
        ground.run(0.1f);
        // Set directly, so that all vehicles start the run at the same speed. Unhindered, 15 units
        // a second for 1.2 seconds lead from z = 50 to about 68, well past the 61 that is asked
        // for below; a vehicle that is held stays before the piece at 60.
        vehicle.get<platform::RigidBody>()->setVelocity({0, 0, 15});
        ground.run(1.2f);
        EXPECT_EQ(part.isActive(), !row.breaks);
        EXPECT_EQ(vehicle.position().z > 61, row.breaks);
        piece.setActive(false);  // to be laid anew
        piece.setActive(true);
        EXPECT_TRUE(part.isActive());
    }
}
