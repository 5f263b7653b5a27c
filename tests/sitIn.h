#pragma once

#include <string>

#include "platform/engine.h"
#include "run/gameManager.h"

/// Puts the player into something of this template, beside his car, which is left.
inline void sitIn(game::gameManager& run, const std::string& path) {
    const game::SceneObject& car = *run.carPlayer;
    platform::Engine& engine = run.engine();
    game::SceneObject* vehicle = engine.scene.spawn(
        engine.resources.load(path), car.position() + car.forward() * 7.0f + game::vec3(0, 1.2f, 0), car.rotation());
    if (!vehicle) return;  // the log has told why
    run.exitCar();
    run.enterCar(*vehicle);
    run.playerCharacter->setActive(false);
}
