/*
 * Drives cars into street furniture, planted trees and landmarks, and checks what falls, how much
 * speed it costs and what the score gains. Street things are spawned as finished objects with
 * loose parts, while wild trees belong to a piece of land from addLand(), whose mesh is swapped
 * once a car comes near. A thing counts as felled by how far it moved plus how far it leans. The
 * score is read from the game manager, or as a difference where one run goes through several
 * crashes.
 */
#include "content/world/breakables.h"
#include "content/world/plots.h"
#include "content/world/themes.h"
#include "run/runGround.h"
#include "vehicles/testGround.h"

using namespace game;

namespace {

/// A piece of land in the middle of a street.
groundCover& addLand(Scene& scene, const groundCover::Look& plot) {
    SceneObject& piece = scene.make("land");
    piece.setPosition({200, 0, 60});
    piece.add<platform::MeshRenderer>();
    auto& cover = piece.add<groundCover>();
    // Returns the caller's plot by reference, whatever place is asked for, so the plot has to
    // outlive each lay() of this cover; a temporary would leave it dangling.
    cover.look = [&](const groundCover::Place&) -> const groundCover::Look& { return plot; };
    cover.lay({});
    return cover;
}

}  // namespace

/// Whoever drives into a street's furniture goes on, a little slower by its weight, and is paid for the heavy things.
TEST(FurnitureTest, FallsByItsWeightAndPays) {
    const struct {
        const char *what, *item;
        // The number in the name of the loose part that is hit, as in "loose1". Rows that leave
        // out topples get false.
        int part;
        bool pays, topples = false;
    } rows[] = {
        {"lamp", "region0/veg/stoepVB/1", 0, true},       {"bin", "region0/veg/stoepVB/2", 1, false},
        {"tree", "region0/veg/stoepVB/3", 1, true, true}, {"shelter", "region0/veg/stoep/6", 0, true},
        {"tub", "region0/veg/stoepVB/5", 0, true},        {"light", "region0/veg/stoplicht/1", 0, true},
        {"posters", "region0/veg/stoepVB/6", 0, true},    {"kiosk", "region0/veg/stoep/7", 2, true},
        {"stall", "region0/veg/stoep/8", 2, true},
    };
    for (const auto& row : rows) {
        // New for each row, so the score starts afresh and can be compared with exactly 3 or 0.
        TestGround ground(0, 5);
        ground.run(1.2f);  // new vehicles can't be hurt
        SceneObject& thing = *ground.engine.scene.spawn(
            ground.engine.resources.load(std::string("building modules/level1/") + row.item), {200, 0, 60});
        SceneObject& part = *thing.findNamed("loose" + std::to_string(row.part));
        // Switches off the thing's other bodies, so that the lost speed and the points come from
        // this part alone.
        for (const platform::RigidBody* other : thing.allInChildren<platform::RigidBody>())
            if (&other->object() != &part) other->object().setActive(false);
        const vec3 foot = part.position();
        // Slightly off the middle and 6 units before it, which takes less than half of the second
        // at 16.
        ground.place({foot.x + 0.3f, 0.1f, foot.z - 6}, 0, 16);
        ground.press(platform::Key::upArrow);
        float slowest = 16;
        ground.run(1, 60, [&] {
            slowest = std::min(slowest, glm::length(ground.body().velocity()));
            return false;
        });
        EXPECT_GT(slowest, 11) << row.what;
        // An untouched part gives 0 + 1 - 1 = 0, one that fell flat on the spot gives 1. So above
        // 0.5 it has moved away, toppled or done some of both.
        EXPECT_GT(glm::distance(part.position(), foot) + 1 - part.up().y, 0.5f) << row.what << " stands";
        // Below 0.7 it leans by more than about 45 degrees. Rows without topples pass whichever
        // way they fall.
        EXPECT_TRUE(!row.topples || part.up().y < 0.7f) << row.what << " slides away upright";
        EXPECT_EQ(ground.engine.scene.all<gameManager>()[0]->score, row.pays ? 3 : 0) << row.what;
    }
}

class PaidTreesTest : public RunGround {
protected:
    // Shared by all wild rounds. It belongs to the fixture because the land from addLand() keeps
    // referring to it.
    const groundCover::Look orchard = content::drawPlot(3, content::orchard, content::meadowTheme, 0);

    void SetUp() override {
        RunGround::SetUp();
        car.setPosition({196, 0.1f, 30});
        ground.body().freeze();
        makeCharacter();
    }
    /// Lets a vehicle roll into a tree, and puts it back; the points that he gets for it.
    int ram(SceneObject& vehicle, bool isWild) {
        SceneObject& place =
            isWild ? addLand(scene, orchard).object() : *scene.spawn(engine.resources.load(streetTree), {200, 0, 60});
        const vec2 wild = orchard.trees[0].at;
        // A wild tree's place is flat and relative to its land, so its y becomes z and toWorld()
        // does the rest. The street's tree is a loose part with a position of its own.
        const vec3 trunk = isWild ? place.toWorld({wild.x, 0, wild.y}) : place.findNamed("loose1")->position();
        const vec3 parking = vehicle.position();
        auto& body = *vehicle.get<platform::RigidBody>();
        body.release();
        // Nobody steers: the speed set below carries each vehicle into the tree in the same way,
        // whoever owns it.
        vehicle.get<vehicleController>()->switchOn(false);
        vehicle.setPose({trunk.x + 0.3f, 0.1f, trunk.z - 5}, platform::noRotation);
        body.setVelocity({0, 0, 30});
        const int before = run.score;
        seconds(1.2f);
        for (const auto* tree : place.allInChildren<platform::RigidBody>())
            EXPECT_GT(glm::distance(tree->object().position(), trunk) + 1 - tree->object().up().y, 0.5f) << "it stands";
        place.destroy();
        vehicle.setPosition(parking);
        // Frozen again at its parking place, so that it neither rolls off nor gets into the way of
        // the next vehicle. The next ram() releases it.
        body.freeze();
        return run.score - before;
    }

private:
    static constexpr const char* streetTree = "building modules/level1/region0/veg/stoepVB/3";
};

TEST_F(PaidTreesTest, PayOnlyWhatHeFellsHimself) {
    SceneObject& taken = *scene.spawn(engine.resources.load("cars/extraTraffic"), {200, 0.1f, 30});
    SceneObject& police = *scene.spawn(engine.resources.load("police/policeCar"), {204, 0.1f, 30});
    for (const bool isWild : {false, true}) {
        SCOPED_TRACE(isWild ? "in an orchard" : "in a street");
        EXPECT_GE(ram(car, isWild), 3);
        EXPECT_EQ(ram(taken, isWild), 0) << "the traffic's";
        EXPECT_EQ(ram(police, isWild), 0);
        // From here his own car earns nothing, and the taken one pays once he sits in it: the
        // driver counts, not the vehicle. At the end he is back in his own car, as the second
        // round expects.
        run.exitCar();
        EXPECT_EQ(ram(car, isWild), 0) << "he got out of it";
        run.enterCar(taken);
        EXPECT_GE(ram(taken, isWild), 3);
        run.exitCar();
        run.enterCar(car);
    }
}

/// Wild trees are a part of their ground until a car comes: they fall like those of streets, or burst where they are
/// cacti, and stand again when the ground is laid anew.
class WildTreesTest : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Themes, WildTreesTest, testing::Values(content::meadowTheme, content::desertTheme));

TEST_P(WildTreesTest, FallOrBurstAndGrowAgain) {
    TestGround ground(0, 5);
    ground.run(1.2f);  // new vehicles can't be hurt
    const groundCover::Look orchard = content::drawPlot(3, content::orchard, GetParam(), 0);
    groundCover& cover = addLand(ground.engine.scene, orchard);
    const SceneObject& piece = cover.object();
    const auto& renderer = *piece.get<platform::MeshRenderer>();
    ground.run(0.5f);
    EXPECT_EQ(renderer.mesh, orchard.mesh) << "nobody is near";
    for (const auto& tree : orchard.trees) {
        const vec3 trunk = piece.position() + vec3(tree.at.x, 1, tree.at.y);
        // A ray of length 2 crosses the trunk at height 1. It has to hit although the tree is
        // still only part of the land's mesh.
        EXPECT_TRUE(ground.engine.physics.raycast(trunk - vec3(1, 0, 0), {1, 0, 0}, 2).hasTag("boom"))
            << "people walk through it";
    }

    ground.place({202.3f, 0.1f, 50}, 0, 16);
    ground.press(platform::Key::upArrow);
    ground.run(1.5f);
    EXPECT_GT(ground.car->position().z, 66) << "it was stopped";
    // The mesh without trees has taken over; the trees are now bodies of their own below the
    // piece.
    EXPECT_EQ(renderer.mesh, orchard.cleared);
    const auto left = piece.allInChildren<platform::RigidBody>();
    // Counts trees that lean by less than about 37 degrees. Felled ones stay as bodies in the
    // meadow, while burst cacti are gone, which the next check tells by fewer than four.
    EXPECT_EQ(std::ranges::count_if(left, [](const auto* tree) { return tree->object().up().y > 0.8f; }), 2)
        << "of four, those out of its way";
    EXPECT_EQ(left.size() < 4, GetParam() == content::desertTheme) << "only cacti burst";
    EXPECT_GE(ground.engine.scene.all<gameManager>()[0]->score, 3);

    // Laying the ground again has to bring back the full mesh and remove the separate bodies, or
    // each tree would be there twice.
    cover.lay({});
    ground.run(0.1f);
    EXPECT_EQ(renderer.mesh, orchard.mesh);
    EXPECT_TRUE(piece.allInChildren<platform::RigidBody>().empty());
}

/// What stands firm mustn't hold a car for good.
TEST(FurnitureTest, CarsBackAwayFromLandmarks) {
    // Head on and at two offsets, since a car that is caught at its corner may get free
    // differently.
    for (const float offset : {0.0f, 0.6f, 1.2f}) {
        TestGround ground(0, 5);
        const groundCover::Look landmark = content::drawPlot(3, content::landmark, content::meadowTheme, 0);
        addLand(ground.engine.scene, landmark);
        ground.place({200 + offset, 0.1f, 46}, 0, 16);
        ground.run(2);
        const vec3 stopped = ground.car->position();
        ASSERT_LT(stopped.z, 60) << "it went through";
        const auto isFree = [&] { return glm::distance(ground.car->position(), stopped) > 2; };
        // No key is pressed: the car has to back out by itself, more than 2 units within 2.5 s.
        ground.run(2.5f, 60, isFree);
        EXPECT_TRUE(isFree()) << offset;
    }
}
