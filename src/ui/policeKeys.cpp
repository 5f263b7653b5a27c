/*
 * Works out in each late frame which of the two keys a police player may see, and charges both.
 * respawn() and boost() rely on the isReady stored by that frame and empty the key when they act.
 * The boost then runs on as a routine, which has to cope with the car or its driver vanishing
 * while it waits.
 */
#include "ui/policeKeys.h"

#include <algorithm>

#include "avatar/characterInput.h"
#include "core/onlinePart.h"
#include "online/networkMainData.h"
#include "platform/widgets/graphic.h"
#include "run/gameManager.h"
#include "services/soundManager.h"
#include "services/sounds.h"
#include "vehicles/drivingInput.h"
#include "vehicles/setupVehicle.h"
#include "vehicles/vehiclePhysics.h"

namespace game {

namespace {

// An emptied key is full again after 100 / 10 = 10 s.
constexpr float full = 100, loading = 10;  // per s
constexpr float boostLasts = 2;            // s
constexpr float boostFactor = 2;           // of force and speed
const vec4 ready(1), notReady(0.6f, 0.6f, 0.6f, 0.8f);

}  // namespace

void policeKeys::onLateFrame() {
    const auto* run = find<gameManager>("gameManager");
    const auto* match = onlinePart<networkMainData>(scene());
    const bool isPolice = run && match && match->isPlaying && !run->isGameOver && !match->isCurrentlyWanted();
    const SceneObject* player = run ? run->controlled() : nullptr;
    const bool drives = player && run->isInVehicle() && player->get<vehiclePhysics>();
    const auto* walker = player ? player->get<characterInput>() : nullptr;
    const bool getsIn = walker && walker->selectedCar;
    // Near the wanted player's pickup the key stays visible but cannot be used. Without a match
    // isPolice is already false, so the test for null only guards the call.
    show(spawnCopBtn, spawn_, isPolice && !run->isInVehicle() && !getsIn, !match || !match->isNearWantedPickup());
    show(boostCopBtn, boost_, isPolice && drives, true);
}

void policeKeys::show(const LayoutField& holder, Key& key, bool isShown, bool mayBeReady) const {
    // Charging goes on while the key is hidden, so it may come back full.
    key.charge = std::min(key.charge + loading * engine().clock.frameTime(), full);
    key.isReady = isShown && mayBeReady && key.charge >= full;
    holder.show(isShown);
    if (!isShown) return;
    holder.value(key.charge);
    if (auto* face = holder->child(0)->get<platform::Graphic>()) face->colour = key.isReady ? ready : notReady;
}

void policeKeys::respawn() {
    auto* run = find<gameManager>("gameManager");
    if (!spawn_.isReady || !run || !run->playerCharacter) return;
    // Resets isReady to false as well, so a second press before the next late frame does nothing.
    spawn_ = {0};
    run->respawnRoyale(true, run->playerCharacter);
    if (auto* sounds = find<soundManager>("soundManager")) sounds->switchToSong("sport");
}

void policeKeys::boost() {
    const auto* run = find<gameManager>("gameManager");
    // The charge is spent only once a car is found.
    auto* car = boost_.isReady && run && run->controlled() ? run->controlled()->get<vehiclePhysics>() : nullptr;
    if (!car) return;
    boost_ = {0};
    // The local variable run hides the method of that name, hence the qualified call.
    Component::run(drive(car));
}

Routine policeKeys::drive(Ref<vehiclePhysics> car) {
    playSound(scene(), "copBoostSound");
    SceneObject* flames = scene().spawn(engine().resources.load("effects/boost"));
    if (flames) flames->setParent(&car->object(), false);
    // Held as a Ref, like the driver and the car, because each may be gone when the wait ends.
    const Ref<SceneObject> burning = flames;
    const Ref<drivingInput> driver = car->get<drivingInput>();
    if (driver) driver->isBoosting = true;
    car->maxDriveForce *= boostFactor;
    car->maxSpeedForward *= boostFactor;
    co_await seconds(boostLasts);
    if (burning) burning->destroy();
    if (driver) driver->isBoosting = false;
    // He may have become wanted meanwhile, which has given the car other speeds.
    auto* looks = car ? car->get<setupVehicle>() : nullptr;
    const auto* match = onlinePart<networkMainData>(scene());
    if (looks && match) looks->setupVehicleAfterEnter(!match->isCurrentlyWanted());
}

}  // namespace game
