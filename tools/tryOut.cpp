/// Puts the player into a running game with something to try, and saves a sheet of moments:
///     tryOut FILE.png WORLD SECONDS EVERY WHAT... [KEY@FROM-TO...]
/// A world is a number, and EVERY the seconds from one picture to the next. WHAT is any of these:
///     aircraft/heli   the template of something to sit in
///     stars:3         so many stars
///     peace           without any police
///     mortal          the run can end, as it otherwise can't
///     storm           lightning strikes who stands still
///     item:7          a power-up, by its kind: heart, armour, engine, speed, gloves, bull bar, jetpack, turret
///     package:7       the same on its way in a care package
///     area:82         he starts at the first ground with this code
///     at:zombieCar    he starts where the map has a vehicle of this kind
///     ramp            he starts before the nearest ramp, best with fast:20
///     cell:1000,900,90 he starts on this cell (parts count too), facing this way: 0 up the map, 90 to its right
///     ahead:PATH      a thing of this template stands before him
///     fast:28         he starts at this speed
///     take:plane      he sits in the nearest thing with this tag
///     beside:plane    he stands some way beside it
///     foot            the player gets out
///     high            he is thrown up
///     drive           a robot drives, instead of the keys
///     follow          the same, to where the arrow of an event points
///     won:5           the event that runs is won after so many seconds
///     NAME=NUMBER     is stored before the world begins, such as the chosen vehicle
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "../tests/ramps.h"
#include "../tests/robotPlayer.h"
#include "../tests/sitIn.h"
#include "content/content.h"
#include "content/scenes/scenes.h"
#include "keyNames.h"
#include "platform/device/window.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/renderer.h"
#include "police/copsManager.h"
#include "progression/events/ActivityEventManager.h"
#include "progression/pickupManager.h"
#include "run/gameManager.h"
#include "sheet.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleController.h"
#include "world/Grid.h"
#include "world/generation/tilePicker.h"

namespace {

constexpr float frameTime = 1.0f / 60;

/// A key that is held for a while.
struct Deed {
    platform::Key key;
    double from, to;  // s
};

/// A run, and what was asked for that lasts.
struct Trial {
    platform::Engine& engine;
    game::gameManager& run;
    game::RobotPlayer robot{engine};
    std::vector<Deed> deeds = {};
    bool isDriven = false;
    double wonAt = -1;  // s

    template <class T>
    T& find(const char* tag) {
        return *engine.scene.find<T>(tag);
    }
};

void start(platform::Engine& engine, int world) {
    for (const char* known : {"tutCompleted", "bonus-0", "gamesPlayed", "firstMap"}) engine.store.set(known, 1);
    engine.random.reseed(static_cast<uint64_t>(world));
    engine.scene.define("streets", [=](platform::Scene& scene) {
        content::buildGameScene(scene);
        for (game::Grid* grid : scene.all<game::Grid>()) {
            grid->useRandom = false;
            grid->settings.uniqueLevelNumber = world;
        }
    });
    engine.scene.load("streets");
    for (int i = 0; i < 90; ++i) engine.frame(frameTime);
}

void addItem(game::pickupManager& pickups, int kind) {
    if (kind >= 0 && kind < game::pickupManager::itemKinds) return pickups.addItem(kind);
    std::fprintf(stderr, "power-ups are 0 to %d\n", game::pickupManager::itemKinds - 1);
}

/// Comes from near by, so that people live there already.
void approach(platform::Engine& engine, game::gameManager& run, game::vec3 place) {
    constexpr int frames = 400;
    constexpr float way = 100;  // units
    for (int frame = 0; frame <= frames; ++frame) {
        run.carPlayer->setPosition(place + game::vec3(way * static_cast<float>(frames - frame) / frames, 0, 0));
        engine.frame(frameTime);
    }
}

/// Where the map has most ground of a kind around, and waits until that is laid.
void goTo(platform::Engine& engine, game::gameManager& run, int code) {
    const game::Grid& map = *run.find<game::Grid>("gridManager");
    const auto around = [&](int i, int j) {
        int count = 0;
        for (int a = i - 3; a <= i + 3; ++a)
            for (int b = j - 3; b <= j + 3; ++b) count += map.gebied(a, b) == code;
        return count;
    };
    int most = 0;
    game::vec3 place(0);
    for (int i = 0; i < map.gridSizeX; ++i)
        for (int j = 0; j < map.gridSizeY; ++j) {
            if (map.gebied(i, j) != code || around(i, j) <= most) continue;
            most = around(i, j);
            place = {8.0f * static_cast<float>(i), 0.5f, 8.0f * static_cast<float>(j)};
        }
    if (most > 0) return approach(engine, run, place);
    std::fprintf(stderr, "this world has no such ground\n");
}

/// The same for what a cell asks for. Each world has some of these only.
void goToVehicle(platform::Engine& engine, game::gameManager& run, const std::string& type) {
    const game::Grid& map = *run.find<game::Grid>("gridManager");
    platform::Random draws;
    std::set<std::string> others;
    for (int i = 0; i < map.gridSizeX; ++i)
        for (int j = 0; j < map.gridSizeY; ++j)
            if (map.gebied(i, j) >= game::Area::firstSpecial)
                for (const game::TileSpawn& spawn : game::pickTile(map, i, j, {}, draws).spawns) {
                    others.emplace(spawn.type);
                    if (spawn.type != type) continue;
                    run.carPlayer->setPosition({8.0f * i, 0.5f, 8.0f * j - 14});
                    for (int frame = 0; frame < 120; ++frame) engine.frame(frameTime);
                    return;
                }
    std::fprintf(stderr, "this world has no %s, but", type.c_str());
    for (const std::string& other : others) std::fprintf(stderr, " %s", other.c_str());
    std::fprintf(stderr, "\n");
}

/// Holds the player's car on a cell until all around it is laid.
void settle(platform::Engine& engine, game::SceneObject& car, float i, float j, float yaw) {
    for (int frame = 0; frame < 120; ++frame) {
        car.setPose({8 * i, 0.5f, 8 * j}, platform::yawRotation(yaw));
        car.get<platform::RigidBody>()->setVelocity(game::vec3(0));
        engine.frame(frameTime);
    }
    car.get<game::vehicleController>()->steerAlternative(0, false);  // or it still looks for its lane
}

void goToRamp(platform::Engine& engine, game::gameManager& run) {
    const game::Grid& map = *run.find<game::Grid>("gridManager");
    game::SceneObject& car = *run.carPlayer;
    const int i = static_cast<int>(car.position().x / 8), j = static_cast<int>(car.position().z / 8);
    for (int radius = 0; radius < 400; ++radius)
        for (int a = i - radius; a <= i + radius; ++a)
            for (int b = j - radius; b <= j + radius; b += std::abs(a - i) == radius ? 1 : std::max(2 * radius, 1)) {
                const std::optional<float> yaw = game::yawUpRamp(map, {a, b});
                if (!yaw) continue;
                const game::vec3 ahead = platform::yawRotation(*yaw) * game::vec3(0, 0, 1);
                settle(engine, car, static_cast<float>(a) - ahead.x, static_cast<float>(b) - ahead.z, *yaw);
                return;
            }
    std::fprintf(stderr, "there is no ramp\n");
}

game::SceneObject* nearest(const platform::Engine& engine, const game::gameManager& run, const std::string& tag) {
    game::SceneObject* nearest = nullptr;
    const auto distance = [&](const game::SceneObject& one) {
        return glm::distance(one.position(), run.controlled()->position());
    };
    for (game::SceneObject* one : engine.scene.allTagged(tag))
        if (!nearest || distance(*one) < distance(*nearest)) nearest = one;
    if (!nearest) std::fprintf(stderr, "there is no %s\n", tag.c_str());
    return nearest;
}

void take(const platform::Engine& engine, game::gameManager& run, const std::string& tag) {
    game::SceneObject* vehicle = nearest(engine, run, tag);
    if (!vehicle) return;
    run.exitCar();
    run.enterCar(*vehicle);
    run.playerCharacter->setActive(false);
}

/// What one can ask for. After a colon comes a value.
struct Wish {
    std::string_view name;
    void (*grant)(Trial& trial, const std::string& value);
};

constexpr Wish wishes[] = {
    {"stars:",
     [](Trial& trial, const std::string& stars) {
         auto& police = trial.find<game::copsManager>("copsManager");
         while (police.currentLevel < std::atoi(stars.c_str())) police.addStar();
     }},
    {"peace",
     [](Trial& trial, const std::string&) { trial.find<game::copsManager>("copsManager").disableActiveCops(); }},
    {"item:",
     [](Trial& trial, const std::string& kind) {
         addItem(trial.find<game::pickupManager>("pickupManager"), std::atoi(kind.c_str()));
     }},
    {"package:",
     [](Trial& trial, const std::string& kind) {
         auto& packages = trial.find<game::pickupManager>("pickupManager");
         packages.forceItem = true;
         packages.forcedItemId = std::atoi(kind.c_str());
         packages.initiateCarePackage();
     }},
    {"area:", [](Trial& trial, const std::string& code) { goTo(trial.engine, trial.run, std::atoi(code.c_str())); }},
    {"at:", [](Trial& trial, const std::string& type) { goToVehicle(trial.engine, trial.run, type); }},
    {"ramp", [](Trial& trial, const std::string&) { goToRamp(trial.engine, trial.run); }},
    {"cell:",
     [](Trial& trial, const std::string& place) {
         float i = 0, j = 0, yaw = 0;
         std::sscanf(place.c_str(), "%f,%f,%f", &i, &j, &yaw);
         settle(trial.engine, *trial.run.carPlayer, i, j, yaw);
     }},
    {"ahead:",
     [](Trial& trial, const std::string& path) {
         const game::SceneObject& car = *trial.run.carPlayer;
         trial.engine.scene.spawn(trial.engine.resources.load(path), car.position() + car.forward() * 16.0f,
                                  car.rotation());
     }},
    {"fast:",
     [](Trial& trial, const std::string& speed) {
         game::SceneObject& car = *trial.run.carPlayer;
         car.get<platform::RigidBody>()->setVelocity(car.forward() * std::strtof(speed.c_str(), nullptr));
     }},
    {"take:", [](Trial& trial, const std::string& tag) { take(trial.engine, trial.run, tag); }},
    {"beside:",
     [](Trial& trial, const std::string& tag) {
         if (const game::SceneObject* thing = nearest(trial.engine, trial.run, tag))
             trial.run.carPlayer->setPosition(thing->position() + game::vec3(-9, 0.3f, 9));
     }},
    {"foot", [](Trial& trial, const std::string&) { trial.run.exitCar(); }},
    {"high",
     [](Trial& trial, const std::string&) {
         game::SceneObject& player = *trial.run.controlled();
         player.setPosition(player.position() + game::vec3(0, 12, 0));
     }},
    {"drive", [](Trial& trial, const std::string&) { trial.isDriven = true; }},
    {"follow", [](Trial& trial, const std::string&) { trial.isDriven = trial.robot.followsArrow = true; }},
    {"won:", [](Trial& trial, const std::string& after) { trial.wonAt = std::atof(after.c_str()); }},
    {"mortal",
     [](Trial& trial, const std::string&) {
         trial.run.invinsible = trial.run.carPlayer->get<game::healthManager>()->isInvinsible = false;
     }},
    {"storm", [](Trial&, const std::string&) {}},  // it comes unless it is sent away
};

std::optional<Deed> deedOf(const std::string& what) {
    const size_t at = what.find('@');
    Deed deed{platform::Key::other, 0, 0};
    if (at == std::string::npos || std::sscanf(what.c_str() + at, "@%lf-%lf", &deed.from, &deed.to) != 2) return {};
    deed.key = keyNamed(what.substr(0, at)).value_or(platform::Key::other);
    return deed;
}

/// What is no wish by name is the template of something to sit in.
void grant(Trial& trial, const std::string& what) {
    if (const std::optional<Deed> deed = deedOf(what)) return trial.deeds.push_back(*deed);
    const auto* wish = std::ranges::find_if(wishes, [&](const Wish& one) {
        return one.name.ends_with(':') ? what.starts_with(one.name) : what == one.name;
    });
    wish == std::end(wishes) ? sitIn(trial.run, what) : wish->grant(trial, what.substr(wish->name.size()));
}

void playFrame(Trial& trial, double time) {
    platform::Input& input = trial.engine.input;
    if (trial.isDriven) trial.robot.play();
    if (trial.wonAt >= 0 && time >= trial.wonAt)
        trial.find<game::ActivityEventManager>("activityEventManager").succeedMission();
    for (const Deed& deed : trial.deeds) {
        const bool isDown = std::ranges::any_of(trial.deeds, [&](const Deed& other) {
            return other.key == deed.key && time >= other.from && time < other.to;
        });
        if (isDown && !input.isHeld(deed.key)) input.pressKey(deed.key);
        if (!isDown && input.isHeld(deed.key)) input.releaseKey(deed.key);
    }
    trial.engine.frame(frameTime);
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 6) return std::fprintf(stderr, "tryOut FILE.png WORLD SECONDS EVERY WHAT... [KEY@FROM-TO...]\n"), 2;
    platform::Engine engine;
    content::addContent(engine);
    auto window = platform::Window::open({.visible = false}, engine.device, engine.log);
    if (!window) return 1;
    engine.device.qualityLevel = 1;
    platform::Renderer renderer(engine.stage);

    std::vector<std::string> asked;
    for (const std::string& what : std::vector<std::string>(arguments + 5, arguments + count)) {
        const size_t sign = what.find('=');
        if (sign == std::string::npos)
            asked.push_back(what);
        else
            engine.store.set(what.substr(0, sign), std::atoi(what.c_str() + sign + 1));
    }
    start(engine, std::atoi(arguments[2]));
    Trial trial{engine, *engine.scene.find<game::gameManager>("gameManager")};
    trial.run.startGame();
    trial.run.invinsible = true;
    trial.run.carPlayer->get<game::healthManager>()->isInvinsible = true;
    if (!std::ranges::count(asked, "storm")) trial.engine.scene.findTagged("thunder")->destroy();
    for (const std::string& what : asked) grant(trial, what);

    const double every = std::atof(arguments[4]);
    const int pictures = static_cast<int>(std::atof(arguments[3]) / every);
    Sheet sheet(3, 2);
    double time = 0;
    for (int taken = 1; taken <= pictures; ++taken) {
        for (; time < every * taken; time += frameTime) playFrame(trial, time);
        renderer.draw();
        sheet.add(renderer.picture());
    }
    return sheet.save(arguments[1]) ? 0 : 1;
}
