/*
 * Moves the player from place to place in a loaded world and checks what follows from the map
 * there: the music, the kind of camera view, an island's material and light, and the passage over
 * the map's edge. goWhere looks up a fitting cell and hands it to goTo, which sets the position
 * and lets two frames pass. The tests then compare the sound manager, camera, builder, light or
 * quest store with the map at that cell.
 */
#include <functional>

#include "core/quests.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/camera.h"
#include "platform/render/light.h"
#include "platform/render/meshRenderer.h"
#include "services/soundManager.h"
#include "vehicles/drivingInput.h"
#include "world/building/lightManagerNew.h"
#include "world/building/moduleBuilderScript.h"
#include "world/cells.h"
#include "world/generation/worldMap.h"
#include "worldFixture.h"

using namespace game;

namespace {

/// What the world tells about the place where the player is.
class GridTracking : public WorldTest {
protected:
    void SetUp() override {
        loadWorld(4);
        car().get<drivingInput>()->switchOn(false);
        // Kinematic, so that forces don't push the car away from the cell where goTo has put it.
        car().get<platform::RigidBody>()->setKinematic(true);
    }
    /// To a cell with as many cells around that are like it.
    void goWhere(int around, const std::function<bool(int i, int j)>& isLike) {
        // The square is 2 * around + 1 cells wide: 2 asks for 25 like cells, 0 only for the cell
        // itself.
        const auto allAround = [&](int i, int j) {
            for (int di = -around; di <= around; ++di)
                for (int dj = -around; dj <= around; ++dj)
                    if (!isLike(i + di, j + dj)) return false;
            return true;
        };
        // The margin of 50 keeps the square on the map and the player away from the edge, where he
        // would be carried over. The scan has a fixed order, so the same wish leads to the same
        // cell each time.
        for (int i = 50; i < world->gridSizeX - 50; ++i)
            for (int j = 50; j < world->gridSizeY - 50; ++j)
                if (allAround(i, j)) return goTo({i, j});
        // FAIL leaves only this function; the test that called it goes on with the player where he
        // was.
        FAIL() << "there is no such place";
    }
    void goTo(Cell cell) {
        manager->controlled()->setPosition(middleOf(cell, 0.5f));
        frames(2);
    }
};

TEST_F(GridTracking, TheMusicFollowsHisSurroundings) {
    auto& sounds = find<soundManager>("soundManager");
    const auto inTown = [&](int i, int j) {
        return world->region(i, j) == Region::town && world->gebied(i, j) != Area::beach &&
               world->gebied(i, j) < Area::firstSpecial;
    };
    const auto isBeach = [&](int i, int j) { return world->gebied(i, j) == Area::beach; };
    const auto isPark = [&](int i, int j) {
        return world->gebied(i, j) >= Area::firstAmusementPark && world->gebied(i, j) <= Area::lastAmusementPark;
    };
    manager->exitCar();
    goWhere(2, inTown);
    EXPECT_FALSE(sounds.atBeach || sounds.atPretPark);
    EXPECT_EQ(sounds.currentRegion, Region::town);
    // The exact comparison below needs a songTime that stands still while a song goes on, and
    // rises when another begins.
    const double begins = sounds.songTime;
    const auto [i, j] = cellAt(manager->controlled()->position());
    // goWhere(2, ...) has made sure that these neighbours are town too, so nothing but the cell
    // changes.
    for (const Cell next : {Cell{i + 1, j}, {i + 1, j + 1}, {i, j}}) goTo(next);
    EXPECT_EQ(sounds.songTime, begins) << "it begins anew in each cell";
    goWhere(0, isBeach);
    EXPECT_TRUE(sounds.atBeach && !sounds.atPretPark);
    EXPECT_GT(sounds.songTime, begins);
    goWhere(2, inTown);
    EXPECT_FALSE(sounds.atBeach || sounds.atPretPark);
    goWhere(1, isPark);
    EXPECT_TRUE(!sounds.atBeach && sounds.atPretPark);
}

TEST_F(GridTracking, DeepInTheCityTheViewLooksStraightDown) {
    const auto& view = *scene().findTagged("MainCamera")->get<platform::Camera>();
    store().set("angleView", 0);  // he hasn't chosen one view for good
    const auto inCity = [&](int i, int j) {
        return world->cityZoneMatrix(i, j) && world->gebied(i, j) < Area::firstSpecial;
    };
    const auto outside = [&](int i, int j) { return !world->cityZoneMatrix(i, j) && !world->waterMatrix(i, j); };
    // The second round comes into the city just after the view has become orthographic: on the way
    // in, the change must not be held back.
    for (int n = 0; n < 2; ++n) {
        goWhere(5, inCity);
        EXPECT_TRUE(until([&] { return !view.orthographic; }, 2));
        goWhere(5, outside);
        // Here until has to run out: the view has only just changed, and stepping outside must not
        // turn it back within 2 seconds. After the 5 seconds in the city below, the same step
        // must.
        EXPECT_FALSE(until([&] { return view.orthographic; }, 2)) << "it changes at each corner";
        goWhere(5, inCity);
        seconds(5);
        goWhere(5, outside);
        EXPECT_TRUE(until([&] { return view.orthographic; }, 2));
    }
}

TEST_F(GridTracking, EveryIslandHasItsOwnColoursLightAndMusic) {
    const auto& sounds = find<soundManager>("soundManager");
    const auto& builder = *world->moduleBuilder;
    const int home = world->activeLevelInt;
    const auto isAbroad = [&](int i, int j) {
        const int level = world->continentNumber(i, j);
        return level != home && level != oceanLevel && !world->gebied(i, j);
    };
    const auto wears = [&](int level) {
        const auto all = scene().all<platform::MeshRenderer>();
        return std::ranges::count_if(all, [&](const auto* one) {
            return one->isLive() && one->sharedMaterial() == builder.levelMainMaterial[static_cast<size_t>(level)];
        });
    };
    // Counted before he leaves, as the measure for how much of the home material has gone
    // afterwards.
    const auto atHome = wears(home);
    EXPECT_GT(atHome, 20);
    goWhere(6, isAbroad);
    const Cell here = cellAt(manager->controlled()->position());
    const int level = world->continentNumber(here.i, here.j);
    EXPECT_EQ(sounds.activeLevelNumber, level);
    EXPECT_EQ(builder.activeLevel, level);
    EXPECT_GT(wears(level), 20);
    EXPECT_LT(wears(home), atHome / 2) << "of before";
    // Music and builder must have changed within the two frames of goTo; the light gets 20 seconds
    // to come within 0.05 of its level's intensity.
    seconds(20);
    const auto& light = find<lightManagerNew>("lightPivot");
    EXPECT_NEAR(light.mainLight->intensity, light.lightIntensityLevel[level], 0.05f);
}

/// He comes in on the other side, on the same way; a quest counts it once he is past his start again.
TEST_F(GridTracking, TheWorldIsRound) {
    auto& driver = *car().get<drivingInput>();
    const std::string quest = keys::mainQuestProgress(mainQuests::aroundTheWorld);
    const auto [i, j] = cellAt(car().position());
    // Gives the column where the car really ends up, which differs from the one asked for once it
    // is carried over the edge.
    const auto drive = [&](int to) {
        goTo({to, j});
        return cellAt(car().position()).i;
    };
    // The target lies one column beyond the place where the car is carried over, so it has to be
    // carried along or it would be a whole world away.
    driver.headFor({{world->gridSizeX - 3, j}, {90}});
    const int carried = drive(world->gridSizeX - 4);
    EXPECT_LT(carried, 30);
    EXPECT_LT(glm::distance(driver.currentTarget, car().position()), 12) << "it would turn back";
    EXPECT_EQ(driver.currentTarget, middleOf({driver.xPos, driver.yPos}));
    EXPECT_EQ(store().getInt(quest), 0);

    EXPECT_GT(drive(4), world->gridSizeX - 30) << "and back over the same edge";
    // The way back over the edge has undone the first crossing, so passing the start now counts
    // for nothing.
    drive(i + 4);
    EXPECT_EQ(store().getInt(quest), 0);
    drive(world->gridSizeX - 4);
    // Over the edge again, but still 4 columns short of the start; only the next drive, to 4
    // beyond it, completes the round.
    drive(i - 4);
    EXPECT_EQ(store().getInt(quest), 0);
    drive(i + 4);
    EXPECT_EQ(store().getInt(quest), 1);
}

}  // namespace
