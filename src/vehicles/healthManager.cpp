/*
 * Keeps a vehicle's health, from the knocks and blasts that lower it to smoke, fire and the wreck.
 * Damage goes through doDamage, which may refuse or lessen it, and on to setHealth, which chooses
 * between second chance and wreck, then refreshes the smoke and tells the match. Fallen out of the
 * world, the player's car goes to wreck directly. Switching the vehicle on fills its health again,
 * so one object can serve several times.
 */
#include "vehicles/healthManager.h"

#include <algorithm>

#include "core/activities.h"
#include "core/match.h"
#include "core/onlinePart.h"
#include "core/run.h"
#include "core/runScreen.h"
#include "platform/network/networkView.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "progression/pickupManager.h"
#include "vehicles/Boombus.h"
#include "vehicles/setupVehicle.h"
#include "vehicles/vehicleController.h"
#include "weapons/bullBar.h"
#include "world/building/groundCover.h"
#include "world/building/thunderCloud.h"

namespace game {

using platform::Fade;
using platform::ParticleSystem;

namespace {

constexpr float smokesBelow = 0.8f, burnsBelow = 0.3f;  // parts of the full health

// What the two kinds of particles look like from birth to end, at the begin of each stage. All end by shrinking.
constexpr Fade lightSmoke[] = {
    {vec4(0.93f, 0.91f, 0.88f, 1), vec4(0.87f, 0.85f, 0.82f, 1), vec4(0.8f, 0.78f, 0.75f, 0)},
    {vec4(0.87f, 0.85f, 0.82f, 1), vec4(0.8f, 0.78f, 0.75f, 1), vec4(0.74f, 0.72f, 0.7f, 0)}};
constexpr Fade darkSmoke[] = {
    {vec4(0.42f, 0.36f, 0.32f, 1), vec4(0.37f, 0.34f, 0.32f, 1), vec4(0.47f, 0.44f, 0.42f, 0)},
    {vec4(0.36f, 0.32f, 0.29f, 1), vec4(0.31f, 0.29f, 0.28f, 1), vec4(0.4f, 0.38f, 0.37f, 0)}};
constexpr Fade flames[] = {{vec4(1.2f, 1.1f, 0.75f, 1), vec4(1.1f, 0.6f, 0.18f, 1), vec4(0.42f, 0.17f, 0.12f, 0)},
                           {vec4(1.2f, 0.9f, 0.4f, 1), vec4(1, 0.42f, 0.12f, 1), vec4(0.35f, 0.15f, 0.12f, 0)}};

// With partOfA at 1 it gives a, at 0 it gives b, and each of the three colours is blended by
// itself.
Fade mix(const Fade& a, const Fade& b, float partOfA) {
    const auto between = [&](const vec4& from, const vec4& to) { return from + (to - from) * partOfA; };
    return {between(b.from, a.from), between(b.half, a.half), between(b.to, a.to)};
}

ParticleSystem& makeSmoke(SceneObject& vehicle) {
    SceneObject& object = vehicle.scene().make("smoke", &vehicle);
    object.setTag("particles");
    object.setLocal(vec3(0, 0.8f, 0.9f), platform::rotationOf(-90, 0));
    auto& smoke = object.add<ParticleSystem>();
    smoke.shape = ParticleSystem::Shape::ball;
    smoke.lifetime = {0.7f, 1.4f};
    smoke.speed = {1, 2.2f};
    smoke.size = {0.25f, 0.5f};
    smoke.endSize = 2.2f;
    smoke.area = vec3(0.6f, 0.4f, 0.1f);
    smoke.spread = 18;
    smoke.gravity = -1.5f;
    return smoke;
}

}  // namespace

void healthManager::onStart() {
    gameManager = find<Run>("gameManager");
    lightning_ = find<thunderCloud>("thunder");
}

void healthManager::onEnable() {
    canTakeDamage_ = disableEntering = destroyed = false;
    delayedDamage_ = 0;
    // The tripled maximum goes back first, else the next life would start with a driver's health.
    if (std::exchange(hasDriversHealth_, false)) maxHealth /= 3;
    currentHealth = maxHealth;
    if (rook1) rook1->emitting = false;
    if (rook2) rook2->emitting = false;
    unburn();
    // Until then collisions cost nothing, though doDamage itself still works for others that call
    // it.
    delay(&healthManager::enableDamage, 1);
}

void healthManager::onDisable() {
    if (!platform::isShared(object())) cancelDelayed();  // else a wreck that has sunk would stay in the match
}

bool healthManager::isSeen() const {
    // One without a mesh counts as seen, so it can still be damaged.
    const auto* shown = object().getInChildren<platform::MeshRenderer>();
    return !shown || shown->isSeen();
}

// --- damage

void healthManager::doDamage(int amount) {
    if (isInvinsible || heliAvoidDmg || !isSeen()) return;
    if (scene().isMatch && !sharesDamage(amount)) return;
    if (currentMainCar && gameManager) {
        if (!gameManager->isGameStarted) return;
        if (const auto* held = find<pickupManager>("pickupManager"); held && held->hasArmor) {
            const float full = static_cast<float>(amount);
            // A third gets through however strong the armour is: with armorAmount 2, 30 becomes 10
            // + 10 = 20.
            amount = static_cast<int>(full / (held->armorAmount + 1) + full / 3);
        }
    }
    setHealth(currentHealth - amount);
}

/// In a match each game hurts only what its own player drives. Police cars bear more; who has just become wanted is
/// spared for a moment. What no other game has is as in any run.
bool healthManager::sharesDamage(int& amount) const {
    const auto* match = onlinePart<Match>(scene());
    if (!platform::isShared(object()) || !match) return true;
    if (!currentMainCar || !platform::isMine(object())) return false;
    if (match->isCurrentlyWanted()) return !match->isSpared();
    // Whole numbers: of 40 a police car takes 10, and of less than 4 nothing.
    amount /= 4;
    return true;
}

void healthManager::doDamageDelayed(int amount) {
    if (currentMainCar) return;
    // A second blast within the half second replaces the first: 40 and then 60 cost 60 together,
    // as takeBlast empties the store.
    delayedDamage_ = amount;
    delay(&healthManager::takeBlast, 0.5f);
}

void healthManager::takeBlast() {
    doDamage(std::exchange(delayedDamage_, 0));
}

void healthManager::setDriversHealth() {
    // Tripling both keeps the share: 50 of 100 becomes 150 of 300. The flag stops a second call
    // from tripling again until onEnable has undone it.
    if (std::exchange(hasDriversHealth_, true)) return;
    maxHealth *= 3;
    currentHealth *= 3;
}

void healthManager::enterWaterDesroy() {
    setHealth(0);
}
void healthManager::disableInstap() {
    const auto* view = get<platform::NetworkView>();
    auto* match = view && view->isMine() ? onlinePart<Match>(scene()) : nullptr;
    if (match) match->disableInstap(view->id);
}

void healthManager::setHealth(int healthToSetTo) {
    currentHealth = healthToSetTo;
    // A shared vehicle is wrecked at 0 already, one that is not shared only below it.
    const bool wrecked = platform::isShared(object()) ? currentHealth <= 0 : currentHealth < 0;
    if (wrecked && !destroyed) {
        // The second chance has set the new health by a nested call, which also did the steps
        // below.
        if (useSecondChance()) return;
        wreck();
    } else if (currentMainCar && !platform::isShared(object()) && currentHealth >= 1 &&
               currentHealth < maxHealth / 10 && gameManager && !gameManager->isGameOver &&
               engine().store.getInt("wreckedTut") == 0) {
        auto* gui = find<RunScreen>("mainGui");
        if (gui && !gui->classicMode) gui->almostWrecked();
    }
    showSmoke();
    // A car wrecked just now is reported with 0, since wreck has levelled out what went below.
    const auto* view = get<platform::NetworkView>();
    auto* match = view && view->isMine() ? onlinePart<Match>(scene()) : nullptr;
    if (match) match->setMyHealth(currentHealth, view->id);
}

bool healthManager::useSecondChance() {
    if (!secondChance || !currentMainCar || !gameManager || gameManager->hasUsedBB || scene().isMatch) return false;
    if (lightning_ && lightning_->didThunder) return false;
    SceneObject* bus = object().findTagged("boomBus");
    if (!bus) return false;
    if (auto* blast = bus->get<Boombus>()) blast->explodeBus();
    // Marked as used only here, so a car without a bus does not spend the chance.
    gameManager->hasUsedBB = true;
    setHealth(maxHealth / 2);
    return true;
}

void healthManager::wreck() {
    // Set first: setHealth and stopFall ask for it, so whatever the steps below set off does not
    // make them wreck the car twice.
    destroyed = true;
    if (currentMainCar) endRun();
    currentHealth = 0;
    destroyCar();
}

void healthManager::endRun() {
    if (!gameManager) return;
    if (auto* events = find<Activities>("activityEventManager")) events->failZombies();
    gameManager->gameOver(RunEnd::wrecked);
}

// --- collisions

void healthManager::onContact(const platform::Contact& contact) {
    SceneObject& other = contact.otherObject;
    float impact = glm::length(contact.impulse);
    const bool isRoadVehicle = other.hasTag("mainCar") || other.hasTag("copParent") || other.hasTag("eventVehicle") ||
                               other.hasTag("trafficParent");
    // Asked before canTakeDamage_, so the bar can go off even in the first second.
    if (hasBullBar && bullBar && isRoadVehicle && impact > 3000) bullBar->explode();

    if (canTakeDamage_) {
        const auto* rammer = other.get<setupVehicle>();
        // An impulse of 6000 costs 40 health, and 80 from a rammer with extraDamage. The doubled
        // value also counts for the score and ram limits below.
        if (rammer && rammer->extraDamage) impact *= 2;
        doDamage(static_cast<int>(impact / 150));
    }
    if (!gameManager) return;
    if (&other == gameManager->carPlayer) {
        // Here this vehicle is the one struck: 4500 pays 4 points, as the rest is cut off.
        if (impact > 3000) gameManager->addScore(static_cast<int>(impact / 1000), &object());
        auto* driver = get<vehicleController>();
        // Behind the main screen nobody would drive his car on past those that it has stopped.
        const bool isRammed = impact > 5000 && gameManager->isGameStarted;
        if (isRammed && !currentMainCar && driver) driver->hitByPlayer();
    }
    const SceneObject* place = contact.other.object().parent();
    // The collider's parent tells what was hit; a piece of groundCover counts only if its collider
    // has a body.
    const bool isFurniture = place && place->hasTag("smallObject");
    const bool isWildTree = place && place->get<groundCover>() && contact.other.body();
    if (currentMainCar && (isFurniture || isWildTree) && impact > 2400) gameManager->addScore(3, &object());
}

// --- smoke and fire

void healthManager::showSmoke() {
    if (currentHealth >= maxHealth * smokesBelow) {
        if (rook1) rook1->emitting = false;
        if (rook2) rook2->emitting = false;
        return;
    }
    if (!rook1) rook1 = makeSmoke(object());
    if (!rook2) rook2 = makeSmoke(object());
    // This is 0.85 of the maximum, a little above where smoke begins, so it starts thinly and not
    // from nothing: with 100 in full, 79 gives a rate of about 3.5 and 0 gives 50.
    const float full = maxHealth * (smokesBelow + (1 - smokesBelow) * 0.25f);
    for (ParticleSystem* smoke : {rook1.get(), rook2.get()}) {
        smoke->rate = (1 - std::max(currentHealth, 0) / full) * 50;
        smoke->emitting = true;
    }
    setParticleColors();
}

void healthManager::setParticleColors() {
    // Both mixtures meet in plain dark smoke at 0.3 of the maximum. With 100 in full, 15 is half
    // dark smoke and half flame, 0 is all flame, and just below 80 it is about nine tenths light
    // smoke.
    const float health = std::max(currentHealth, 0), burns = maxHealth * burnsBelow;
    Fade colours[2];
    for (int i = 0; i < 2; ++i)
        colours[i] = burns > health
                         ? mix(darkSmoke[i], flames[i], health / burns)
                         : mix(lightSmoke[i], darkSmoke[i], (health - burns) / (maxHealth - burns) / smokesBelow);
    for (ParticleSystem* smoke : {rook1.get(), rook2.get()}) {
        smoke->colourA = colours[0];
        smoke->colourB = colours[1];
        smoke->glows = burns > health ? 1 : 0.2f;
    }
}

// --- after each frame

void healthManager::onLateFrame() {
    if (exp_) exp_->setPosition(object().position());
    if (currentMainCar && platform::isMine(object())) stopFall();
}

void healthManager::stopFall() {
    auto* body = get<platform::RigidBody>();
    if (!body) return;
    const float height = object().position().y;
    // So deep there is no second chance, because setHealth is passed over.
    if (height < -15 && !destroyed && gameManager && gameManager->isGameStarted) {
        wreck();
        return;
    }
    constexpr float fastest = -12;  // units/s; a faster fall would carry it through the ground
    const vec3 velocity = body->velocity();
    // Only below height 5, so a fall from high up keeps its speed until then; there -20 becomes
    // -12 and the sideways speed stays.
    if (velocity.y < fastest && height < 5) body->setVelocity(vec3(velocity.x, fastest, velocity.z));
}

}  // namespace game
