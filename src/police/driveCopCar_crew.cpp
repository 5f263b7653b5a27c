// The crew of a police car gets out beside whoever is slow.

#include "platform/animation/animator.h"
#include "police/copCharacterInput.h"
#include "police/copsManager.h"
#include "police/driveCopCar.h"
#include "police/footing.h"
#include "police/policeUnits.h"
#include "services/soundManager.h"
#include "vehicles/vehicleBumber.h"
#include "vehicles/vehicleDoor.h"
#include "vehicles/vehiclePhysics.h"

namespace game {

namespace {

constexpr float besideWithin = 8, slowPrey = 10, standing = 2;  // units, units/s, units/s
constexpr float frontDoor = 60, backDoor = 130;                 // degrees

bool getsOut(const PoliceUnit& unit) {
    return unit.copType == "police" || unit.copType == "swat" || unit.copType == "tli";
}

}  // namespace

/// All police cars share one voice, which says nothing for `timer` seconds after its last line.
void driveCopCar::playVoice(std::string_view type, float timer) {
    const auto now = static_cast<float>(engine().clock.now());
    auto* sounds = find<soundManager>("soundManager");
    if (!sounds || !police_ || now - police_->voiceTimer < timer) return;
    police_->voiceTimer = now;
    sounds->playVoice(type, 1, object().position(), 0.6f, 0, 0);
}

/// Is beside somebody slow. Whoever drives on is shouted at.
bool driveCopCar::hasCaught(const Target& seen) {
    if (!seen.prey || seen.distance >= besideWithin) return false;
    const auto* vehicle = seen.prey->get<vehiclePhysics>();
    if (!vehicle || vehicle->speed() < slowPrey) return true;
    playVoice("carChase", static_cast<float>(engine().random.range(7, 14)));
    surroundTimer_ = 0;
    return false;
}

/// Its crew gets out as soon as it stands.
void driveCopCar::surround() {
    if (physics->speed() >= standing) return;
    if (canLeave()) {
        copInCar = false;
        run(instantiateCharacters());
    }
    const auto* kind = get<vehicleBumber>();
    if (kind && kind->vehicleType == "suv") surroundTimer_ += engine().clock.frameTime();
    if (surroundTimer_ <= 2) return;
    surroundTimer_ = 0;
    if (engine().random.range(0, 10) == 0) playVoice("surrounded", 3);
}

/// Who can't let anybody out rolls on slowly.
bool driveCopCar::needToStop() const {
    constexpr float rolling = 5;  // units/s
    return canLeave() || physics->speed() > rolling;
}

bool driveCopCar::canLeave() const {
    return getsOut(*unit) && police_->isAvailable(unit->copType);
}

Routine driveCopCar::instantiateCharacters() {
    co_await endOfFrame();
    for (int i = 0; i < unit->characterAmount; ++i) {
        if (!police_->isAvailable(unit->copType)) continue;
        run(instantiateSingleCharacter());
        co_await seconds(0.6f);
    }
}

/// The officer climbs out beside the door while the car still settles, unless he is knocked down there.
Routine driveCopCar::instantiateSingleCharacter() {
    const SceneObject* exit = object().findTagged("copPosition");
    Ref<SceneObject> officer = exit ? police_->getCharacter(unit->copType, false) : nullptr;
    if (!officer) co_return;
    const vec3 inCar = object().toLocal(exit->position());
    const float yaw = platform::angleBetween(object().angles().y, exit->angles().y);
    if (auto* animator = officer->getInChildren<platform::Animator>())
        animator->setTrigger(unit->characterAmount > 1 ? "jumpOut" : "stepOut");
    const auto isGettingOut = [&] {
        return officer && officer->isActive() && !officer->get<copCharacterInput>()->characterDisabled;
    };
    for (float time = 0; time < 0.8f && isGettingOut(); time += engine().clock.frameTime()) {
        const vec3 door = object().toWorld(inCar);
        officer->setPose(footingAt(object(), door).value_or(door), platform::yawRotation(object().angles().y + yaw));
        co_await endOfFrame();
    }
}

void driveCopCar::openDoors() {
    const auto open = [&](const char* tag, float yaw) {
        SceneObject* door = object().findTagged(tag);
        if (door) vehicleDoor::open(*door, {0, yaw, 0}, 0.3f);
        return door != nullptr;
    };
    if (open("backDoorLeft", backDoor))
        open("backDoorRight", -backDoor);
    else
        open("leftDoor", frontDoor);
}

}  // namespace game
