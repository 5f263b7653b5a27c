/// Lets a robot play runs without a picture, and prints how long the police need for it:
///     chaseTrials STARS FIRST_WORLD WORLDS [beginner|stands|heli|apache|plane|yacht|hovercraft]
/// Who `stands` brakes after a while, and has to be arrested soon. Who sits in one of the others touches no key, but
/// for the hovercraft, which circles. Nobody may last long that way.
/// At 0 stars they rise with the score, as in a real run; else their number is held.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "../tests/robotPlayer.h"
#include "../tests/sitIn.h"
#include "content/content.h"
#include "core/keys.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "police/copsManager.h"
#include "police/driveCopCar.h"
#include "run/gameManager.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleEnterWaterBehaviour.h"
#include "world/Grid.h"
#include "world/cells.h"

namespace {

constexpr float longest = 600;  // s: whoever lasts so long has got away
constexpr float frameTime = 1.0f / 60;
constexpr float brakesAfter = 20;  // s, for who stands
constexpr int looksEvery = 12;     // frames: around for police cars

/// What one sits in without driving it.
struct Seat {
    std::string_view manner;
    const char* path;  ///< template; none: his own vehicle, the hovercraft
    bool isAfloat = false;
};
constexpr Seat seats[] = {
    {"heli", "aircraft/heli"},  {"apache", "aircraft/apache"}, {"plane", "gebieden/airportItems/smallPlane"},
    {"yacht", "boats/1", true}, {"hovercraft", nullptr, true},
};

/// How a run went.
struct Trial {
    float time = 0;  // s
    int stars = 0, score = 0;
    bool sank = false;                          // the robot can't swim to another car, as a person would
    float healthLeft = 0;                       // 0..1
    float chased = 0;                           // s with police within 15 units
    float crowded = 0;                          // s with three police cars within 5 units
    int drowned = 0;                            // police cars that ended in the water
    std::set<const game::SceneObject*> afloat;  // those still there
    float rammed = 0, crashed = 0;              // health lost to police vehicles, and to all others and walls
    float shot = 0;                             // health lost otherwise
};

/// Counts what hits the player's vehicle.
class Bruises : public game::Component {
public:
    float byPolice = 0, byOthers = 0;
    void onContact(const platform::Contact& contact) override {
        const float damage = glm::length(contact.impulse) / 150;
        (contact.otherObject.hasTag("copParent") ? byPolice : byOthers) += std::floor(damage);
    }
};

/// Looks for police cars: the robot flees from them, and the trial tells how they get on.
void lookAround(const platform::Engine& engine, const game::SceneObject& player, game::RobotPlayer& robot,
                Trial& trial) {
    int near = 0, beside = 0;
    robot.hunters.clear();
    for (const auto* driver : engine.scene.all<game::driveCopCar>()) {
        const game::SceneObject& car = driver->object();
        robot.hunters.emplace_back(driver->object());
        const auto* water = car.get<game::vehicleEnterWaterBehaviour>();
        if (!water || !water->isInWater)
            trial.afloat.erase(&car);
        else if (trial.afloat.insert(&car).second)
            ++trial.drowned;
        const float distance = glm::distance(car.position(), player.position());
        if (distance < 5) ++beside;
        if (distance < 15 && driver->copInCar && !driver->driveAway) ++near;
    }
    if (near > 0) trial.chased += looksEvery * frameTime;
    if (beside >= 3) trial.crowded += looksEvery * frameTime;
}

/// Onto the next open sea on the map's left, with his bow away from the land.
void putToSea(game::SceneObject& vehicle) {
    constexpr int width = 7;  // cells
    const auto& map = *vehicle.scene().find<game::Grid>("gridManager");
    auto [i, j] = game::cellAt(vehicle.position());
    const auto isOpen = [&] {
        for (int n = 0; n < width * width; ++n)
            if (!map.isOpenSea(i - n / width, j - width / 2 + n % width)) return false;
        return true;
    };
    while (!isOpen()) --i;
    const float bow = vehicle.hasTag("yacht") ? 90 : -90;  // boats face their stern
    vehicle.setPose(game::middleOf({i - width / 2, j}, 0.5f), platform::yawRotation(bow));
}

Trial play(int world, int stars, const std::string& manner) {
    const auto* seat = std::ranges::find(seats, manner, &Seat::manner);
    const bool isIdle = seat != std::end(seats), stands = manner == "stands";
    platform::Engine engine;
    engine.log.printFrom = platform::Log::Level::error;
    for (const char* known : {"tutCompleted", "bonus-0", "gamesPlayed", "firstMap", "wreckedTut"})
        engine.store.set(known, 1);
    if (isIdle && !seat->path) {
        engine.store.set(game::keys::selectedRarity, int{game::keys::epic});
        engine.store.set(game::keys::selectedNumber, 1);
    }
    engine.random.reseed(static_cast<uint64_t>(world));
    content::addContent(engine);
    const auto& skill = manner == "beginner" ? game::RobotPlayer::beginner : game::RobotPlayer::good;
    game::RobotPlayer robot(engine, skill, static_cast<uint64_t>(world));
    engine.scene.load("gameScene");
    Trial trial;
    game::gameManager* run = nullptr;
    const auto frame = [&] {
        if (stands && trial.time > brakesAfter)
            robot.stop();
        else if (!isIdle || !run || !run->isGameStarted)
            robot.play();
        engine.frame(frameTime);
        run = engine.scene.find<game::gameManager>("gameManager");
    };
    for (int n = 0; n < 1200 && !(run && run->isGameStarted); ++n) frame();
    auto* police = engine.scene.find<game::copsManager>("copsManager");
    if (!run || !run->isGameStarted || !run->carPlayer || !police) return trial;
    if (isIdle) {
        robot.letGo();
        if (seat->path)
            sitIn(*run, seat->path);
        else
            for (const auto key : {platform::Key::upArrow, platform::Key::rightArrow}) engine.input.pressKey(key);
        if (seat->isAfloat) putToSea(*run->carPlayer);
    }
    auto& bruises = run->carPlayer->add<Bruises>();
    for (int n = 0; !run->isGameOver && !trial.sank && trial.time < longest; ++n, trial.time += frameTime) {
        frame();
        trial.sank = !isIdle && run->controlled() != run->carPlayer;
        while (police->currentLevel < stars) police->addStar();
        if (stars > 0) police->maxPossibleLevel = stars;
        if (n % looksEvery == 0) lookAround(engine, *run->carPlayer, robot, trial);
    }
    const auto* health = run->carPlayer->get<game::healthManager>();
    trial.stars = police->currentLevel;
    trial.score = run->score;
    const float full = health ? static_cast<float>(health->maxHealth) : 1;
    trial.healthLeft = health ? std::max(0.0f, static_cast<float>(health->currentHealth)) / full : 0;
    trial.rammed = bruises.byPolice / full;
    trial.crashed = bruises.byOthers / full;
    trial.shot = 1 - trial.healthLeft - trial.rammed - trial.crashed;
    return trial;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 4) return std::fprintf(stderr, "chaseTrials STARS FIRST_WORLD WORLDS [MANNER]\n"), 2;
    const int stars = std::atoi(arguments[1]), first = std::atoi(arguments[2]), worlds = std::atoi(arguments[3]);
    const std::string manner = count > 4 ? arguments[4] : "";
    std::vector<float> times;
    for (int world = first; world < first + worlds; ++world) {
        const Trial trial = play(world, stars, manner);
        const float share = 100 / std::max(trial.time, 1.0f);
        std::printf(
            "%6d  %3.0f s  %2d stars  score %5d  %s  police near %3.0f%%  crowded %2.0f%%  drowned %2d  "
            "lost %3.0f%% rammed %3.0f%% crashed %3.0f%% shot\n",
            world, trial.time, trial.stars, trial.score,
            trial.time >= longest  ? "got away"
            : trial.sank           ? "sank    "
            : trial.healthLeft > 0 ? "arrested"
                                   : "wrecked ",
            share * trial.chased, share * trial.crowded, trial.drowned, 100 * trial.rammed, 100 * trial.crashed,
            100 * trial.shot);
        times.push_back(trial.time);
    }
    std::ranges::sort(times);
    if (!times.empty()) std::printf("median %3.0f s\n", times[times.size() / 2]);
}
