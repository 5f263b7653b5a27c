// The crew of a police car gets out where somebody has stopped.

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/run.h"
#include "platform/animation/animator.h"
#include "police/chaseWays.h"
#include "police/copCharacterInput.h"
#include "police/copsManager.h"
#include "police/driveCopCar.h"
#include "police/footing.h"
#include "police/policeUnits.h"
#include "services/soundManager.h"
#include "vehicles/vehicleDoor.h"
#include "vehicles/vehicleEnterWaterBehaviour.h"
#include "vehicles/vehiclePhysics.h"

namespace game {

namespace {

constexpr float crewDistance = 12;               // units from which it gets out
constexpr float blocksWithin = 6.5f;             // units within which it stands in his way
constexpr float comesBackBeyond = 17;            // units from which it gets back in
constexpr float frontDoor = 60, backDoor = 130;  // degrees

}  // namespace

/// All police cars share one voice, which says nothing for `timer` seconds after its last line.
void driveCopCar::playVoice(std::string_view type, float timer) {
    const auto now = static_cast<float>(engine().clock.now());
    auto* sounds = find<soundManager>("soundManager");
    if (!sounds || !police || now - police->voiceTimer < timer) return;
    police->voiceTimer = now;
    sounds->playVoice(type, 1, object().position(), 0.6f, 0, 0);
}

/// Only who stands for a while is worth getting out for: one crash beside the police is not the end. But nobody on foot
/// gets away from a car, so they go after him at once.
void driveCopCar::watchPrey(const SceneObject& prey, float speed) {
    const float distance = glm::distance(prey.position(), object().position());
    const bool isOnFoot = prey.hasTag("mainCharacter");
    const bool hasStopped = (isOnFoot || (ways->headway() < 3 && !ways->isNewcomer())) && distance < crewDistance &&
                            std::abs(physics->speed()) < 2;
    if (speed > 10 && distance < crewDistance) playVoice("carChase", static_cast<float>(engine().random.range(7, 14)));
    if (hasStopped && standsFor == 0) playVoice("surrounded", 10);
    const auto* engineOfPrey = prey.get<vehiclePhysics>();
    const float haste = engineOfPrey && engineOfPrey->throttleInput == 0 ? 4 : 1;  // he no longer tries to get away
    standsFor = hasStopped ? standsFor + haste * engine().clock.frameTime() : 0;
    const float patience = isOnFoot ? 0.5f : distance < blocksWithin ? 8 : 3.5f;  // s: first it makes room
    const auto* water = get<vehicleEnterWaterBehaviour>();
    if (standsFor < patience || (water && water->isInWater) || !police->isAvailable(unit->copType) || !findExit())
        return;
    copInCar = false;
    standsFor = 0;
    run(instantiateCharacters());
}

/// On the side of its door, or on the other one when he would get out into a wall or into water.
std::optional<driveCopCar::CrewExit> driveCopCar::findExit() const {
    const SceneObject* door = object().findTagged("copPosition");
    if (!door) return {};
    const vec3 place = object().toLocal(door->position());
    const float yaw = platform::angleBetween(object().angles().y, door->angles().y);
    for (const CrewExit& exit : {CrewExit{place, yaw}, CrewExit{{-place.x, place.y, place.z}, -yaw}})
        if (footingAt(object(), object().toWorld(exit.position))) return exit;
    return {};
}

Routine driveCopCar::instantiateCharacters() {
    for (int i = 0; i < unit->characterAmount; ++i) {
        if (!police->isAvailable(unit->copType)) continue;
        run(instantiateSingleCharacter());
        co_await seconds(0.6f);
    }
}

/// Held at the door until he is out, or knocked down.
Routine driveCopCar::instantiateSingleCharacter() {
    const auto exit = findExit();
    Ref<SceneObject> officer = exit ? police->getCharacter(unit->copType, false) : nullptr;
    if (!officer) co_return;
    crew.emplace_back(officer);
    if (auto* animator = officer->getInChildren<platform::Animator>())
        animator->setTrigger(unit->characterAmount > 1 ? "jumpOut" : "stepOut");
    const auto isGettingOut = [&] {
        return officer && officer->isActive() && !officer->get<copCharacterInput>()->characterDisabled;
    };
    for (float time = 0; time < 0.8f && isGettingOut(); time += engine().clock.frameTime()) {
        const vec3 door = object().toWorld(exit->position);
        officer->setPose(footingAt(object(), door).value_or(door),
                         platform::yawRotation(object().angles().y + exit->yaw));
        co_await endOfFrame();
    }
}

/// They stand open as long as somebody is out.
void driveCopCar::openDoors() {
    constexpr float awhile = 0.3f;  // s
    const auto open = [&](const char* tag, float yaw) {
        SceneObject* door = object().findTagged(tag);
        if (door) vehicleDoor::open(*door, {0, yaw, 0}, awhile);
        return door != nullptr;
    };
    if (open("backDoorLeft", backDoor))
        open("backDoorRight", -backDoor);
    else
        open("leftDoor", frontDoor);
}

/// Who drives off again is hunted again, as soon as all sit in it.
void driveCopCar::watchCrew() {
    std::erase_if(crew, [](const SceneObject* officer) { return !officer || !officer->isActive(); });
    const SceneObject* prey = police ? police->hunted() : nullptr;
    const bool gotAway = prey && glm::distance(prey->position(), object().position()) > comesBackBeyond;
    for (SceneObject* officer : crew)
        if (auto* walker = officer->get<copCharacterInput>()) walker->ride = gotAway ? &object() : nullptr;
    copInCar = crew.empty();
}

void driveCopCar::letCrewGo() {
    for (SceneObject* officer : crew)
        if (auto* walker = officer ? officer->get<copCharacterInput>() : nullptr) walker->ride = nullptr;
    crew.clear();
}

}  // namespace game
