/*
 * Lets an animal hop about in quarter turns, flee when the player comes near and lie flat for a
 * while when a vehicle hits it. resetAnimal starts the jumps. A calm animal takes the next one
 * from a timer, a running one from stopMove as soon as it has landed. jump only sets start and
 * goal; onFrame moves and turns the animal.
 */
#include "traffic/animalBehaviour.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/run.h"
#include "services/sounds.h"
#include "vehicles/vehiclePhysics.h"
#include "world/Grid.h"
#include "world/building/dryLand.h"

namespace game {

Routine animalBehaviour::resetAnimal() {
    // A jump still waiting from before would otherwise start a second chain beside the new one.
    cancelDelayed();
    co_await endOfFrame();  // its piece is switched on before it is laid
    manager_ = find<Run>("gameManager");
    map_ = find<Grid>("gridManager");
    object().setLocalPosition(vec3(0));
    to_ = object().position();
    direction_ = engine().random.range(0, 4);
    targetRotation_ = 180 + 90.0f * static_cast<float>(direction_);
    isFlat = running = isMoving_ = false;
    speed = 1;
    if (figure) figure->setLocal(vec3(0), figure->localRotation(), vec3(1));
    jump();
}

// Keeps direction and angle in step. Adding 4 avoids a negative remainder: from 0, one quarter
// back gives (0 - 1 + 4) % 4 = 3.
void animalBehaviour::turn(int quarters) {
    direction_ = (direction_ + quarters + 4) % 4;
    targetRotation_ += 90.0f * static_cast<float>(quarters);
}

void animalBehaviour::jump() {
    constexpr vec3 ways[] = {{1, 0, 0}, {0, 0, -1}, {-1, 0, 0}, {0, 0, 1}};
    constexpr float distance = 0.8f;  // units that it keeps from water and rocks
    auto& random = engine().random;
    if (!running) delay(&animalBehaviour::jump, 1 / speed);
    if (isFlat) return;
    if (random.range(0, 100) < 50) turn(random.range(0, 100) <= 49 ? 1 : -1);
    from_ = object().position();
    const auto isMeadow = [&] {
        // Looks beyond the landing point, by the distance to be kept. Without a grid every cell
        // will do.
        const Cell next = cellAt(from_ + ways[direction_] * (jumpDistance + distance));
        return !map_ || (isDryLand(*map_, next.i, next.j) && map_->gebied(next.i, next.j) != Area::rock);
    };
    // Three quarter turns reach the three other ways.
    for (int turns = 0; turns < 3 && !isMeadow(); ++turns) turn(1);
    to_ = from_ + ways[direction_] * jumpDistance;
    sinceStart_ = 0;
    isMoving_ = true;
}

void animalBehaviour::onFrame() {
    constexpr float fright = 10;  // units
    const SceneObject* player = manager_ ? manager_->controlled() : nullptr;
    if (!player) return;
    if (!running && !isFlat && glm::distance(player->position(), object().position()) < fright) beStressy();
    if (isMoving_) move();
    const float part = engine().clock.frameTime() * 10 * speed;
    object().setRotation(platform::yawRotation(platform::lerpAngle(object().angles().y, targetRotation_, part)));
}

/// Through the air, then a moment on the ground.
void animalBehaviour::move() {
    constexpr float flight = 0.25f, landing = 0.12f, height = 0.35f;  // s, s, units
    sinceStart_ += engine().clock.frameTime() * speed;
    const float part = std::min(sinceStart_ / flight, 1.0f);
    object().setPosition(platform::lerp(from_, to_, part));
    if (figure) {
        // The squeeze is 0.15 on touching the ground and shrinks to 0 within the landing time.
        const float squeeze = part < 1 ? 0 : 0.15f * std::max(0.0f, 1 - (sinceStart_ - flight) / landing);
        // 4 * part * (1 - part) is a parabola: 0 at both ends and 1 halfway, where the figure is
        // 0.35 up.
        figure->setLocal({0, height * 4 * part * (1 - part), 0}, figure->localRotation(), {1, 1 - squeeze, 1});
    }
    if (sinceStart_ >= flight + landing) stopMove();
}

void animalBehaviour::stopMove() {
    isMoving_ = false;
    if (running) jump();
}

// Leaves the timer of the last calm jump alone, since that is what sets a standing animal running.
void animalBehaviour::beStressy() {
    playSoundAt(object(), animalType);
    running = true;
    speed = 1.5f;
}

void animalBehaviour::onTrigger(Collider& other) {
    if (isFlat || other.object().hasTag("selectCollider") || !other.object().root().get<vehiclePhysics>()) return;
    // Must come before recover is scheduled, or it would cancel that too.
    cancelDelayed();
    isFlat = true;
    isMoving_ = false;
    if (figure) figure->setLocal(vec3(0), figure->localRotation(), {1.25f, 0.12f, 1.25f});
    playSoundAt(object(), "hitChar");
    delay(&animalBehaviour::recover, 2);
}

void animalBehaviour::recover() {
    if (figure) figure->setLocal(vec3(0), figure->localRotation(), vec3(1));
    isFlat = false;
    beStressy();
    // The hit cancelled the timer, so the chain of jumps has to be started again here.
    jump();
}

}  // namespace game
