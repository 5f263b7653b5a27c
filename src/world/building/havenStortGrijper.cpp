/*
 * Runs a crane as a chain of routines. swing turns the arm to a heap and then starts load or dump,
 * depending on richtingArm; each of these reverses richtingArm and starts swing again. onEnable
 * puts the arm, cable and grab back in their first pose before it starts the chain, but leaves
 * richtingArm as it was.
 */
#include "world/building/havenStortGrijper.h"

#include "platform/physics/physics.h"
#include "platform/render/particleSystem.h"

namespace game {

void havenStortGrijper::onEnable() {
    if (!rotatePivot || !kabel || !grijper || !grijperCube) return;
    grijperCube->setActive(false);
    kabel->setLocal({-0.001f, -1.248f, 0}, kabel->localRotation(), vec3(1));
    grijper->setLocalPosition({0.002f, -3.185f, 0});
    rotatePivot->setLocalRotation(platform::noRotation);
    run(swing());
}

/// The ray asks for triggers, since a heap is one.
bool havenStortGrijper::isAboveHeap() const {
    const auto hit = engine().physics.raycast(grijper->position(), -object().up(), 10, platform::seenLayers,
                                              platform::Triggers::seen, &object());
    return hit.hasTag("stortTrigger");
}

/// On to the next heap, and a little further, so that the heaps grow evenly.
Routine havenStortGrijper::swing() {
    constexpr float leastWay = 75, longestWay = 360;  // degrees; where there is but one heap, it serves for both
    float yaw = platform::anglesOf(rotatePivot->localRotation()).y;
    const auto extra = static_cast<float>(engine().random.range(10, 30));
    const auto turn = [&] {
        // The step is fixed because each turn follows a physics step. The returned part ignores
        // the direction, so that way grows on the way back too.
        const float part = platform::Clock::physicsStep * rotateSpeed;
        yaw += part * static_cast<float>(richtingArm);
        rotatePivot->setLocalRotation(platform::yawRotation(yaw));
        return part;
    };
    // For the first 75 degrees, 1.5 s at 50 degrees/s, a heap does not count, or the arm would
    // stop at the one it is leaving. A full turn ends the search even if none is found.
    for (float way = 0; way < longestWay && !(way > leastWay && isAboveHeap()); way += turn())
        co_await nextPhysicsStep();
    for (float way = 0; way < extra; way += turn()) co_await nextPhysicsStep();
    run(richtingArm > 0 ? load() : dump());
}

Routine havenStortGrijper::load() {
    constexpr float longest = 2.5f;
    // From scale 1 to 2.5 at 2 per second takes about 0.75 s.
    for (; kabel->localScale().y < longest; co_await endOfFrame()) hoist(1);
    grijperCube->setActive(true);
    co_await seconds(1);
    for (; kabel->localScale().y > 1; co_await endOfFrame()) hoist(-1);
    richtingArm = -1;
    run(swing());
}

Routine havenStortGrijper::dump() {
    co_await seconds(1);
    grijperCube->setActive(false);
    if (auto* particles = grijper->getInChildren<platform::ParticleSystem>()) particles->play();
    co_await seconds(1);
    richtingArm = 1;
    run(swing());
}

void havenStortGrijper::hoist(int direction) {
    const float step = engine().clock.frameTime() * takelSpeed * static_cast<float>(direction);
    // A step of 0.1 lowers the cable's middle by 0.1 and the grab by 0.2. For a cable 2 units long
    // at scale 1 this keeps its top in place and the grab at its end.
    kabel->setLocal(kabel->localPosition() - vec3(0, step, 0), kabel->localRotation(),
                    kabel->localScale() + vec3(0, step, 0));
    grijper->setLocalPosition(grijper->localPosition() - vec3(0, 2 * step, 0));
}

}  // namespace game
