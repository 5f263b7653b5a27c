#pragma once

#include "content/scenes/scenes.h"
#include "gameFixture.h"
#include "run/gameManager.h"
#include "world/Grid.h"

/// The game in a world that is the same each time, with all that stands and drives there.
class WorldTest : public GameTest {
protected:
    game::Grid* world = nullptr;
    game::gameManager* manager = nullptr;

    void loadWorld(int seed) {
        scene().define("streets", [=](platform::Scene& scene) {
            content::buildGameScene(scene);
            for (game::Grid* grid : scene.all<game::Grid>()) {
                grid->useRandom = false;
                grid->settings.uniqueLevelNumber = seed;
            }
        });
        engine.random.reseed(seed);
        load("streets");
        frames(1);
        world = &find<game::Grid>("gridManager");
        manager = &find<game::gameManager>("gameManager");
    }
    /// A run that has begun. No storm comes up, which strikes whoever stays in a place.
    void startRun(int seed) {
        loadWorld(seed);
        seconds(1);
        manager->startGame();
        scene().findTagged("thunder")->destroy();
    }
    platform::SceneObject& car() { return *manager->carPlayer; }
    void step() { engine.frame(platform::Clock::physicsStep); }
};
