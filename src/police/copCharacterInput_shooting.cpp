#include <algorithm>
#include <glm/geometric.hpp>

#include "core/layers.h"
#include "core/run.h"
#include "platform/animation/animator.h"
#include "platform/physics/physics.h"
#include "police/copCharacterInput.h"
#include "police/policeUnits.h"
#include "services/soundManager.h"
#include "weapons/officerWeapon.h"
#include "weapons/shot.h"

/// An officer keeps his distance, and shoots.
namespace game {

namespace {

constexpr float shootsFrom = 6, shootsUntil = 8;  // units; who fires while he runs does not stop so soon
constexpr float givesWayAt = 1.5f;                // units, or a ring of officers would never let anybody out
constexpr float aimsWithin = 8;                   // degrees

}  // namespace

/// With a rifle he fires while he runs, with a pistol he stops.
void copCharacterInput::keepDistance(const SceneObject& prey) {
    const bool hasRifle = kind && !kind->shootPistol, aims = stance != Stance::runs;
    const float distance = glm::distance(prey.position(), object().position());
    if (isCovered(prey)) {
        take(Stance::runs, prey);
        return runTo(prey.position(), targetSpeed);
    }
    if (distance >= (hasRifle && aims ? shootsUntil : shootsFrom)) {
        take(Stance::runs, prey);
        constexpr float farthestBeside = 0.45f;  // of the distance: from farther beside he would take long to aim
        const vec3 beside = platform::moveTowards(vec3(0), spread * 0.25f + prey.forward() * 0.5f, farthestBeside);
        return runTo(prey.position() + beside * distance, targetSpeed + (hasRifle ? 2 : 0));
    }
    const bool runs = hasRifle && distance > standsFrom;
    take(runs ? Stance::aimsAndRuns : Stance::aims, prey);
    runTo(prey.position(), runs ? 3 : distance < givesWayAt ? -3 : 0);
}

/// Somebody on foot hides behind a car: there he has to be fetched. Officers and shots are no cover, or all would press
/// on until nobody can move.
bool copCharacterInput::isCovered(const SceneObject& prey) const {
    const vec3 gun(0, 0.55f, 0), way = prey.position() - object().position();
    if (!prey.hasTag("mainCharacter") || glm::length(way) >= shootsUntil) return false;
    constexpr float bullet = 0.15f;  // units to each side that it needs
    constexpr platform::LayerMask things = platform::seenLayers & ~platform::layerBit(character);
    const auto meets = [&](float side) {
        const auto seen =
            engine().physics.raycast(object().position() + gun + object().right() * side, platform::normalized(way),
                                     glm::length(way), things, platform::Triggers::hidden, &object());
        return seen && !seen.object()->get<shot>();
    };
    return meets(-bullet) || meets(bullet);
}

void copCharacterInput::take(Stance next, const SceneObject& prey) {
    if (next == stance) return;
    const bool begins = stance == Stance::runs;
    stance = next;
    constexpr const char* triggers[] = {"goRun", "runShoot", "shootPistol"};
    for (const char* trigger : triggers) animator()->resetTrigger(trigger);
    animator()->setTrigger(triggers[static_cast<int>(next)]);
    if (next == Stance::runs) isShooting = false;
    if (next == Stance::aimsAndRuns) enableShoot();
    if (!begins || !canShout || gender != 0) return;
    say(prey.hasTag("mainCharacter") ? "runChase" : "openUp", 0.7f);
    canShout = false;
    delay(&copCharacterInput::resetShout, static_cast<float>(engine().random.range(10, 20)));
}

void copCharacterInput::enableShoot() {
    if (neverShoot || isShooting || !kind || stance == Stance::runs) return;
    isShooting = true;
    fireStartTime = engine().clock.now() - kind->fireRate + 0.2;
}

void copCharacterInput::fire() {
    auto* weapon = get<officerWeapon>();
    const double now = engine().clock.now();
    if (!weapon || !weapon->target || now - fireStartTime <= kind->fireRate) return;
    const vec3 way = weapon->target->position() - object().position();
    if (std::abs(platform::angleBetween(object().angles().y, platform::yawOf(way))) > aimsWithin) return;
    fireStartTime = now;
    weapon->shootBullet();
}

void copCharacterInput::say(std::string_view line, float volume) {
    constexpr double pause = 3;  // s between two lines of his
    const double now = engine().clock.now();
    auto* sounds = find<soundManager>("soundManager");
    if (!sounds || now - voiceTimer < pause) return;
    voiceTimer = now;
    sounds->playVoice(line, 1, object().position(), volume, gender, 0);
}

}  // namespace game
