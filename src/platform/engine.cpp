/*
 * Drives one game frame by frame in a fixed order. The clock goes first because the steps after it
 * use its times; physics then catches up with game time in equal steps, and the rest of the frame
 * follows once.
 */
#include "platform/engine.h"

#include <cmath>

namespace platform {

Engine::Engine(const std::filesystem::path& progress) : store(log, progress) {}
Engine::~Engine() = default;

void Engine::frame(float realSeconds) {
    clock.beginFrame(realSeconds);
    network.receive();
    input.update(realSeconds);
    interface.update();
    unsteppedTime_ += clock.frameTime();
    // With 0.05 s waiting, two steps run and 0.01 s stays, so poses are shown halfway between
    // steps.
    while (unsteppedTime_ >= Clock::physicsStep) {
        unsteppedTime_ -= Clock::physicsStep;
        physics.showTruePoses();
        scene.physicsCalls();
        physics.step();
        scene.afterPhysicsStep();
    }
    physics.showPosesBetween(unsteppedTime_ / Clock::physicsStep);
    scene.frameCalls();
    scene.lateCalls();
    network.send();  // before a change of scene, which takes a while
    scene.endFrame();
    audio.update(clock.realFrameTime());
    const bool isNewSecond = std::floor(clock.realNow()) > std::floor(clock.realNow() - clock.realFrameTime());
    if (isNewSecond && store.losesProgress()) {
        const Store::Group tryAgain(store);
    }
}

}  // namespace platform
