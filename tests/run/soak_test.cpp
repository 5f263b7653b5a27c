#include <malloc.h>

#include <cmath>
#include <set>

#include "gameFixture.h"
#include "run/gameManager.h"
#include "vehicles/healthManager.h"
#include "world/Grid.h"

using game::RobotPlayer;

namespace {

/// Kilobytes on the heap.
size_t memory() {
    const auto heap = mallinfo2();
    return (heap.uordblks + heap.hblkhd) / 1024;
}

class Soak : public GameTest {
protected:
    /// The main screen in a world of its own for each number.
    void loadWorld(int number) {
        store().set("firstMap", 1);  // else it would be the one that everybody sees first
        engine.random.reseed(static_cast<uint64_t>(number));
        loadMainScreen();
    }
    game::gameManager& run() { return find<game::gameManager>("gameManager"); }
    bool isRunning() { return run().isGameStarted && !run().isGameOver; }
};

/// What is made once and kept grows by some 15 MB meanwhile.
TEST_F(Soak, RestartsLeaveNothingBehind) {
    loadWorld(1);
    RobotPlayer robot(engine);
    size_t objects = 0, kilobytes = 0;
    for (int number = 0; number < 20; ++number) {
        ASSERT_TRUE(until([&] { return robot.play(), isRunning(); }, 15)) << "run " << number;
        play(robot, 4);
        run().gameOver(game::RunEnd::done);
        if (number == 4) objects = scene().objectCount(), kilobytes = memory();
    }
    EXPECT_LT(scene().objectCount(), objects * 11 / 10);
    EXPECT_LT(memory(), kilobytes + 30000) << "grows with every run";
}

/// What a drive has seen.
struct Tour {
    float way = 0;                            // units
    std::set<std::pair<int, int>> crossings;  // squares of the lattice on which streets meet
};

class SoakInWorld : public Soak, public testing::WithParamInterface<int> {
protected:
    RobotPlayer robot{engine};

    /// A drive that wreck and storm don't end; who loses his car all the same, in the water, begins anew.
    void drive(float time, Tour& tour) {
        constexpr int lattice = 6 * game::cellSize;  // units
        for (int second = 0; second < time; ++second) {
            if (run().carPlayer) run().carPlayer->get<game::healthManager>()->isInvinsible = true;
            const bool wasRunning = isRunning();
            const platform::vec3 before = wasRunning ? run().controlled()->position() : platform::vec3(0);
            play(robot, 1);
            if (!wasRunning || !isRunning()) continue;
            if (!run().isInVehicle()) run().gameOver(game::RunEnd::done);
            const platform::vec3 place = run().controlled()->position();
            tour.way += glm::distance(before, place);
            tour.crossings.emplace(std::lround(place.x / lattice), std::lround(place.z / lattice));
        }
    }
};
INSTANTIATE_TEST_SUITE_P(Worlds, SoakInWorld, testing::Values(3, 14, 15));

TEST_P(SoakInWorld, TenMinutesOfDrivingStaySound) {
    loadWorld(GetParam());
    Tour tour;
    drive(60, tour);
    const size_t objects = scene().objectCount();
    const size_t kilobytes = memory();
    drive(540, tour);
    EXPECT_GT(tour.way, 5000);
    EXPECT_GT(tour.crossings.size(), 25u);
    EXPECT_LT(scene().objectCount(), objects * 2);
    EXPECT_LT(memory(), kilobytes + 100000);
}

}  // namespace
