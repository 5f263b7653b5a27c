#include "platform/engine.h"

namespace platform {

Engine::Engine() = default;
Engine::~Engine() = default;

void Engine::frame(float realSeconds) {
    clock.beginFrame(realSeconds);
    unsteppedTime_ += clock.frameTime();
    while (unsteppedTime_ >= Clock::physicsStep) {
        unsteppedTime_ -= Clock::physicsStep;
        scene.physicsCalls();
        scene.afterPhysicsStep();
    }
    scene.frameCalls();
    scene.lateCalls();
    scene.endFrame();
}

}  // namespace platform
