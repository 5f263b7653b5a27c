#include <cmath>
#include <glm/geometric.hpp>
#include <map>

#include "managers/ActivityEventManager.h"
#include "managers/copsManager.h"
#include "managers/gameGUI.h"
#include "managers/thunderCloud.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/camera.h"
#include "services/soundManager.h"
#include "ui/pijlScript.h"
#include "vehicles/eventVehicleInput.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleEnterWaterBehaviour.h"
#include "world/generation/tilePicker.h"
#include "worldFixture.h"

using namespace game;

namespace {

class ActivityEventsTest : public WorldTest {
protected:
    ActivityEventManager* events = nullptr;

    /// A run in a world that has this vehicle, and the player beside it.
    eventVehicleInput& visit(int seed, std::string_view type) {
        loadWorld(seed);
        manager->startGame();
        manager->thunderCloud->object().destroy();
        events = manager->activityEventManager;
        const Cell cell = placeOf(type);
        car().setPosition(vec3(8 * cell.i, 0.4f, 8 * cell.j) + vec3(0, 0, 12));
        until([&] { return vehicle(); }, 3);
        if (!vehicle()) throw std::runtime_error("nobody has brought the " + std::string(type));
        return *vehicle();
    }
    void getIn(eventVehicleInput& vehicle) {
        manager->exitCar();
        manager->enterCar(vehicle.object());
        manager->playerCharacter->setActive(false);
    }

    /// What a game must leave as it was.
    struct Streets {
        bool policeComes, starsShow, starsBlink, itemsShow, panelShows, arrowPoints;
        float timeScale, cameraYaw;
        bool operator==(const Streets&) const = default;
    };
    Streets streets() {
        const auto& police = *manager->copManager;
        return {!police.disableCops,       isShown("copStars"),
                police.canBlink,           isShown("itemObjectsGUI"),
                isShown("activityGuiObj"), bool(manager->arrow->lookatTarget),
                engine.clock.scale(),      std::round(scene().findTagged("MainCamera")->angles().y)};
    }

private:
    eventVehicleInput* vehicle() {
        for (auto* one : scene().all<eventVehicleInput>())
            if (one->object().isActive()) return one;
        return nullptr;
    }
    Cell placeOf(std::string_view type) {
        platform::Random draws;
        for (int i = 0; i < world->gridSizeX; ++i)
            for (int j = 0; j < world->gridSizeY; ++j)
                if (world->gebied(i, j) >= Area::firstSpecial)
                    for (const TileSpawn& spawn : pickTile(*world, i, j, {}, draws).spawns)
                        if (spawn.type == type) return {i, j};
        return {};
    }
};

struct Game {
    const char* name;
    int seed;  ///< of a world that has it
    const char* vehicle;
    Activity activity;
    void (*win)(ActivityEventManager&);  ///< does at once what takes the player a minute
    std::map<std::string, int> stored = {};
};

void wreckTen(ActivityEventManager& events) {
    for (int i = 0; i < 10; ++i) events.addCopDestroyedByTank();
}

const Game games[] = {{"tank contract",
                       1,
                       "tank",
                       Activity::contract,
                       wreckTen,
                       {{"selectedRarityPerson", 4}, {"selectedNumberPerson", 2}}}};

void (*const ends[])(const Game&, ActivityEventManager&, gameManager&) = {
    [](const Game& game, ActivityEventManager& events, gameManager&) { game.win(events); },
    [](const Game&, ActivityEventManager& events, gameManager&) { events.timeLeft = 0; },
    [](const Game&, ActivityEventManager&, gameManager& run) { run.exitCar(); },
    [](const Game&, ActivityEventManager&, gameManager& run) {
        run.carPlayer->get<vehicleEnterWaterBehaviour>()->enteredWater();
    },
    [](const Game&, ActivityEventManager&, gameManager& run) { run.carPlayer->get<healthManager>()->setHealth(-1); },
};
constexpr const char* endNames[] = {"won", "out of time", "left half way", "in the sea", "wrecked"};

}  // namespace

TEST_F(ActivityEventsTest, AfterEachEndOfEachGameAllIsAsBefore) {
    for (const Game& game : games)
        for (size_t end = 0; end < std::size(ends); ++end) {
            SCOPED_TRACE(std::string(game.name) + ", " + endNames[end]);
            for (const auto& [key, value] : game.stored) store().set(key, value);
            eventVehicleInput& vehicle = visit(game.seed, game.vehicle);
            const Streets before = streets();
            getIn(vehicle);
            ASSERT_TRUE(events->runs(game.activity));
            ASSERT_TRUE(until([&] { return isShown("activityGuiObj"); }, 20));
            EXPECT_EQ(engine.clock.scale(), 1);

            const int score = manager->score, left = events->timeLeft;
            find<gameGUI>("mainGui").togglePause();
            seconds(4);
            EXPECT_GE(events->timeLeft, left - 1) << "the clock runs while the player looks at the map";
            find<gameGUI>("mainGui").togglePause();
            ASSERT_TRUE(until([&] { return events->timeLeft < left - 1; }, 10)) << "it does not go on";

            ends[end](game, *events, *manager);
            EXPECT_TRUE(until([&] { return !events->eventActive; }, 15));
            seconds(4);
            if (end == 0) {
                EXPECT_GT(manager->score, score + 100);
            }
            if (manager->isGameOver) {
                EXPECT_FALSE(isShown("activityGuiObj"));
                visit(game.seed, game.vehicle);
            }
            EXPECT_EQ(streets(), before);
        }
}
