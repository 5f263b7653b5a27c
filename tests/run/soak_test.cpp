#include <unistd.h>

#include <fstream>

#include "gameFixture.h"
#include "managers/gameGUI.h"
#include "managers/gameManager.h"

namespace {

/// Kilobytes that the process holds.
long memory() {
    long total = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> total >> resident;
    return resident * sysconf(_SC_PAGESIZE) / 1024;
}

class Soak : public GameTest {
protected:
    /// Drives about: turns now and then, backs out where the car is stuck.
    void drive(float time) {
        auto& manager = find<game::gameManager>("gameManager");
        hold(platform::Key::w);
        for (int second = 0; second < time && !manager.isGameOver; ++second) {
            const platform::Key turn = second % 7 < 3 ? platform::Key::a : platform::Key::d;
            hold(turn);
            seconds(0.4f);
            release(turn);
            seconds(0.6f);
        }
        release(platform::Key::w);
    }
};

TEST_F(Soak, FiftyRestartsLeaveNothingBehind) {
    loadMainScreen();
    size_t objects = 0;
    long kilobytes = 0;
    for (int run = 0; run < 50; ++run) {
        auto& manager = find<game::gameManager>("gameManager");
        manager.startGame();
        ASSERT_TRUE(manager.isGameStarted) << "run " << run;
        drive(4);
        manager.gameOver("done");
        seconds(5);
        find<game::gameGUI>("mainGui").restartLevel();
        ASSERT_TRUE(until([&] { return find<game::gameGUI>("mainGui").gamePhase == "waiting"; }, 3)) << "run " << run;
        seconds(1);
        if (run == 9) objects = scene().objectCount(), kilobytes = memory();
    }
    EXPECT_LT(scene().objectCount(), objects * 3 / 2);
    EXPECT_LT(memory() - kilobytes, 60000) << "grows with every run";
}

TEST_F(Soak, TenMinutesOfDrivingStaySound) {
    loadMainScreen();
    auto& manager = find<game::gameManager>("gameManager");
    manager.invinsible = true;
    manager.startGame();
    drive(60);
    const size_t objects = scene().objectCount();
    const long kilobytes = memory();
    drive(540);
    EXPECT_TRUE(manager.carPlayer);
    EXPECT_LT(scene().objectCount(), objects * 2);
    EXPECT_LT(memory() - kilobytes, 100000);
}

}  // namespace
