/// Lets a robot play in some worlds, and saves a sheet of pictures of each, to be read like a page:
///     playRuns FOLDER FIRST_WORLD WORLDS SECONDS EVERY [beginner] [stars=NUMBER]
/// A world is a number, and EVERY the seconds from one picture to the next. The stars are those that a run begins with.
/// What came of it is printed.
#include <cstdio>
#include <cstdlib>
#include <string>

#include "../tests/robotPlayer.h"
#include "content/content.h"
#include "core/purse.h"
#include "knownPlayer.h"
#include "platform/device/window.h"
#include "platform/render/renderer.h"
#include "police/copsManager.h"
#include "run/gameManager.h"
#include "sheet.h"

namespace {

/// What the arguments after the first five ask for.
struct Wishes {
    game::RobotPlayer::Skill skill = game::RobotPlayer::good;
    int stars = 0;
};

void raiseStars(const platform::Engine& engine, int stars) {
    const auto* run = engine.scene.find<game::gameManager>("gameManager");
    auto* police = engine.scene.find<game::copsManager>("copsManager");
    if (!run || !run->isGameStarted || !police) return;
    while (police->currentLevel < stars) police->addStar();
}

bool playIn(int world, int pictures, float every, const Wishes& wishes, const std::string& file) {
    platform::Engine engine;
    letHimKnowTheGame(engine.store);
    engine.random.reseed(static_cast<uint64_t>(world));
    content::addContent(engine);
    auto window = platform::Window::open({.visible = false}, engine.device, engine.log);
    if (!window) return false;
    engine.device.qualityLevel = 1;
    platform::Renderer renderer(engine.stage);
    game::RobotPlayer robot(engine, wishes.skill);
    engine.scene.load("gameScene");

    Sheet sheet(3, 2);
    for (int taken = 0; taken < pictures; ++taken) {
        constexpr float frameTime = 1.0f / 60;
        for (float time = 0; time < every; time += frameTime) {
            robot.play();
            engine.frame(frameTime);
            raiseStars(engine, wishes.stars);
        }
        renderer.draw();
        sheet.add(renderer.picture());
    }
    const auto* run = engine.scene.find<game::gameManager>("gameManager");
    std::printf("%6d  score %5d  best %5d  coins %4d\n", world, run ? run->score : 0, engine.store.getInt("bestScore"),
                game::coins(engine));
    return sheet.save(file);
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 6)
        return std::fprintf(stderr, "playRuns FOLDER FIRST_WORLD WORLDS SECONDS EVERY [beginner] [stars=NUMBER]\n"), 2;
    const int first = std::atoi(arguments[2]), worlds = std::atoi(arguments[3]);
    const double time = std::atof(arguments[4]), every = std::max(std::atof(arguments[5]), 0.1);
    Wishes wishes;
    for (int i = 6; i < count; ++i) {
        if (std::string_view(arguments[i]) == "beginner") wishes.skill = game::RobotPlayer::beginner;
        std::sscanf(arguments[i], "stars=%d", &wishes.stars);
    }
    bool saved = true;
    for (int world = first; world < first + worlds; ++world)
        saved &= playIn(world, static_cast<int>(time / every), static_cast<float>(every), wishes,
                        std::string(arguments[1]) + "/" + std::to_string(world) + ".png");
    return saved ? 0 : 1;
}
