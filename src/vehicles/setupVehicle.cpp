/*
 * On creation the component picks a vehicle by rarity and number, builds its model and copies the
 * table's stats into the physics, driving, health, body and bumper components beside it. The order
 * inside pickVehicle matters, because later steps scale or copy what earlier ones wrote: table
 * values first, then special abilities, upgrade gain, sound and paint. The speed and drive force
 * reached after the upgrade are kept as a base, from which setupVehicleAfterEnter works out police
 * values afresh whenever the occupant changes. Neighbouring components are optional: a step that
 * finds its component missing skips that part.
 */
#include "vehicles/setupVehicle.h"

#include <algorithm>

#include "core/onlinePart.h"
#include "core/ownedEntries.h"
#include "core/runScreen.h"
#include "online/networkManagerRooms.h"
#include "people/characterTable.h"
#include "platform/network/networkView.h"
#include "platform/render/meshRenderer.h"
#include "run/gameManager.h"
#include "services/cameraScript.h"
#include "vehicles/drivingInput.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleBumber.h"
#include "vehicles/vehicleModel.h"
#include "vehicles/vehiclePhysics.h"

namespace game {

namespace {

constexpr float forceOfMotorPower = 12500;
constexpr float frictionOfHandling = 1.45f;
constexpr float mostHandlingBias = 6.5f;

}  // namespace

const VehicleTable& setupVehicle::table() const {
    return engine().tables.get<VehicleTable>();
}

const VehicleStats& setupVehicle::stats() const {
    return table()[raritySet][numberSet];
}

void setupVehicle::onCreate() {
    // Fetched before either branch, because the steps of pickVehicle leave out their physics part
    // while it is null.
    physics_ = get<vehiclePhysics>();
    byTraffic ? setupExtraTraffic() : setupMainVehicle();
}

void setupVehicle::setupMainVehicle() {
    pickVehicle();
    if (auto* driving = get<drivingInput>()) driving->startGame();
    // Vehicles owned by other players are built and started too, but they must not change this
    // player's camera or report his game as ready.
    if (!platform::isMine(object())) return;
    if (auto* camera = stats().can(talents::oldFilm) ? find<cameraScript>("MainCamera") : nullptr)
        camera->showOldFilm(true);
    if (auto* manager = find<gameManager>("gameManager")) manager->gameReady();
}

void setupVehicle::setupExtraTraffic() {
    pickVehicle();
    if (auto* body = get<platform::RigidBody>()) body->setKinematic(false);
    if (auto* driving = get<drivingInput>()) driving->canDeactivate = true;
    if (auto* health = get<healthManager>()) health->currentMainCar = false;
}

// The identity goes into raritySet and numberSet before anything else, because stats() looks the
// vehicle up through these two fields.
void setupVehicle::pickVehicle() {
    CollectionPick identity = pickIdentity();
    raritySet = identity.rarity;
    numberSet = identity.number;
    const bool isPlayers = !byTraffic && platform::isMine(object());
    if (isPlayers) {
        // Stored for each pick by preferences, rolled or selected, so the keys name the vehicle
        // that was really built. A dress from outside leaves them alone.
        if (byPrefs && !dressSet) {
            engine().store.set(keys::lastRandomRar, raritySet);
            engine().store.set(keys::lastRandomNum, numberSet);
        }
        if (auto* gui = find<RunScreen>("mainGui")) {
            gui->usedRarity = raritySet;
            gui->usedNumber = numberSet;
        }
    }
    dress_ = dressSet ? *dressSet : storedVehicle(engine().store, {raritySet, numberSet});
    // Traffic may get the stored dress of the same vehicle, so its level is cleared here. Its
    // paint is replaced later, in checkColor.
    if (byTraffic) dress_.level = 0;
    placeModel();

    const VehicleStats& stats = this->stats();
    applyStats(stats);
    applySpecials(stats);
    applyUpgrade(dress_.level);
    applySound(stats);
    checkColor();
    // Copied after applyUpgrade, so the driving component holds the values with the upgrade gain
    // and the limit for shared vehicles, not those of the bare table.
    if (auto* driving = get<drivingInput>(); driving && physics_) {
        driving->maxSpeedSelf = physics_->maxSpeedForward;
        driving->tireFrictionSet = physics_->tireFriction;
        driving->driveSlipSet = physics_->maxDriveSlip;
    }
    if (!isPlayers || !model_) return;
    auto* manager = find<gameManager>("gameManager");
    if (manager) manager->setupColliders(object());
}

// The sources exclude one another in this order: a dress from outside, traffic, preferences. If
// none applies, the preset fields stand.
CollectionPick setupVehicle::pickIdentity() {
    CollectionPick identity{raritySet, numberSet};
    if (dressSet) {
        identity = {dressSet->rarity, dressSet->number};
    } else if (byTraffic) {
        identity = pickForTraffic();
    } else if (byPrefs) {
        identity = {engine().store.getInt(keys::selectedRarity), engine().store.getInt(keys::selectedNumber)};
        if (identity.number == keys::dice) identity = pickByDice(engine(), vehicleEntries, table().counts());
    }
    // Shortened lists and edited stores must not lead outside the collection.
    return table().has(identity.rarity, identity.number) ? identity : CollectionPick{};
}

CollectionPick setupVehicle::pickForTraffic() const {
    auto& random = engine().random;
    const int draw = random.range(0, 100);
    // Draws below 10 give legendary, 10 to 29 epic, 30 to 59 rare and the rest common, so about
    // 10, 20, 30 and 40 percent. This draw cannot give mystery.
    const int rarity = draw < 10 ? keys::legendary : draw < 30 ? keys::epic : draw < 60 ? keys::rare : keys::common;
    CollectionPick identity{rarity, random.range(0, static_cast<int>(table()[rarity].size()))};
    // The boy who looks for his robot car meets it often.
    if (chosenCan(engine(), knacks::hasLostRobot) && random.range(0, 100) < 50) identity = robotCar();
    return identity;
}

CollectionPick setupVehicle::robotCar() const {
    // The first match wins, lower rarities first. The inner loop ends where find returns null, so
    // numbers within a rarity must run without gaps. Without a match the default pick is returned.
    for (int rarity = 0; rarity < keys::rarities; ++rarity)
        for (int number = 0; const VehicleStats* vehicle = table().find(rarity, number); ++number)
            if (vehicle->can(talents::lostRobot)) return {rarity, number};
    return {};
}

void setupVehicle::placeModel() {
    model_ = makeVehicle(scene(), raritySet, numberSet);
    // Without a model the vehicle still gets its stats, but no upgrade gain, no paint and no call
    // of setupColliders.
    if (!model_) return;
    fitModel(object(), *model_);
    helm = model_->findTagged("Helm", true);
    if (helm) helm->setActive(!byTraffic);
}

void setupVehicle::applyStats(const VehicleStats& stats) {
    // The limit applies to the steering bias and not to the grip. A common vehicle with handling 7
    // reaches 7.1, so its bias is 6.5 while its friction is 7.1 * 1.45, about 10.3.
    const float handling = stats.handling + (raritySet <= keys::rare ? handlingExtra : 0);
    if (physics_) {
        physics_->handlingBias = std::min(handling, mostHandlingBias);
        physics_->maxSpeedForward = stats.maxSpeed;
        physics_->maxDriveSlip = stats.driveSlip;
        // A motor power of 2 gives 2 * 1.05 * 12500 = 26250.
        physics_->maxDriveForce = stats.motorPower * motorMultiplier * forceOfMotorPower;
        // A vehicle with its own grip keeps the friction already set in the component, which
        // applyUpgrade still multiplies.
        if (!stats.can(talents::ownGrip)) physics_->tireFriction = handling * frictionOfHandling;
        physics_->softness = stats.softness;
        physics_->offRoad = stats.offRoad;
        physics_->steeringAssistRatio = stats.steadiness / 2;
    }
    if (auto* driving = get<drivingInput>()) {
        driving->handlingBiasBegin = std::min(handling, mostHandlingBias);
        driving->cornerBraking = stats.cornerBraking;
    }
    if (auto* body = get<platform::RigidBody>()) body->setMass(static_cast<float>(stats.mass));
    if (auto* bumper = get<vehicleBumber>()) bumper->vehicleType = stats.type;
}

/// What single vehicles can do that no other can.
void setupVehicle::applySpecials(const VehicleStats& stats) {
    auto* driving = get<drivingInput>();
    const float power = stats.motorPower * motorMultiplier;
    if (physics_) {
        if (stats.can(talents::trackless)) {
            physics_->tireEffects = false;
            physics_->tireSound.maxSkidVolume = physics_->tireSound.maxOffRoadVolume = 0;
        }
        const bool hovers = stats.can(talents::hovers);
        if (hovers || stats.can(talents::drifts)) {
            // Replaces the friction that applyStats derived from handling, so this has to run
            // after it. With a power of 2.1, hovering gives 1.05 and drifting 0.315; hovering wins
            // if a vehicle has both.
            physics_->tireFriction = power * (hovers ? 0.5f : 0.15f);
            physics_->steeringAssist = false;
            if (driving) driving->isDrift = true;
        }
    }
    extraDamage = stats.can(talents::rams);
    if (stats.can(talents::bursts))
        if (auto* health = get<healthManager>()) health->secondChance = true;
}

/// Each level makes the vehicle a little faster and a good deal sturdier.
void setupVehicle::applyUpgrade(int level) {
    // Level 3 gives a gain of 0.15: speed, force and grip grow by 15 percent, health by 45. The
    // gain stays 0 without a model or when showUpgradeParts returns false, whatever the level.
    const float gain =
        model_ && showUpgradeParts(*model_, level, object().layer()) ? static_cast<float>(level) / 20 : 0;
    if (physics_) {
        physics_->maxSpeedForward *= 1 + gain;
        physics_->maxDriveForce *= 1 + gain;
        physics_->tireFriction *= 1 + gain;
        // Limited before the brake force is derived, so the brakes match the speed that can be
        // reached. The police factor comes later and may exceed the limit: 48 * 1.2 = 57.6.
        if (platform::isShared(object())) physics_->maxSpeedForward = std::min(physics_->maxSpeedForward, 48.0f);
        const float squared = physics_->maxSpeedForward * physics_->maxSpeedForward;
        // The force that stops the mass from top speed within the stopping distance, m * v² / (2 *
        // d). With mass 1000, speed 40 and distance 50 it is 16000.
        physics_->maxBrakeForce = static_cast<float>(stats().mass) * squared / (2 * stats().stopping);
    }
    applyHealth((1 + 3 * gain) * static_cast<float>(stats().health));
}

void setupVehicle::applyHealth(float wanted) {
    // A product such as 100 * 1.15 may fall just short of the whole number that it means.
    auto whole = [](float value) { return static_cast<int>(value + 0.001f); };
    int health = whole(wanted);
    // The limit comes before both factors. A shared vehicle that wants 12000 is cut to 10000 and,
    // with a multiplier of 1, ends at 2250.
    if (platform::isShared(object())) health = std::min(health, 10000);
    float multiplied = static_cast<float>(health) * healthMultiplier;
    health = whole(platform::isShared(object()) ? multiplied * 0.225f : multiplied);
    if (auto* manager = get<healthManager>()) manager->maxHealth = manager->currentHealth = health;
}

void setupVehicle::applySound(const VehicleStats& stats) {
    if (!physics_) return;
    auto& sound = physics_->engineSound;
    // Scales the volume that the component already holds, so running this twice on one vehicle
    // would apply the factor twice.
    const float fullVolume = sound.maxVolume * stats.volume;
    sound.clip = stats.engine;
    sound.gears = stats.gears;
    sound.maxPitch = stats.pitch;
    sound.maxRpm = static_cast<float>(stats.rpm);
    // A mystery vehicle shifts up at three quarters of its top revolutions: at 6000 instead of
    // 8000.
    sound.gearUpRpm = static_cast<float>(stats.rpm) * (raritySet == keys::mystery ? 0.75f : 1);
    sound.wheelToEngineRatio = static_cast<float>(stats.rpmRatio);
    sound.maxVolume = fullVolume;
    sound.idleVolume = fullVolume * 0.25f;
    sound.gearDownRate = sound.gearUpRate;
}

void setupVehicle::checkColor() {
    if (byTraffic) dress_.paint = engine().random.range(0, static_cast<int>(engine().tables.get<Paints>().size()));
    if (physics_) {
        // Taken after the gain and the limit but before the first police factor, so that this
        // factor cannot pile up over several changes of driver.
        baseSpeed_ = physics_->maxSpeedForward;
        baseDriveForce_ = physics_->maxDriveForce;
    }
    setupVehicleAfterEnter(false);
}

void setupVehicle::setupVehicleAfterEnter(bool isCop) {
    // Speed belongs to the owner's copy of a shared vehicle, while lights and paint change on
    // whichever copy this runs.
    if (platform::isShared(object()) && platform::isMine(object())) setCopSpeed(isCop);
    setVisualsCop(isCop);
}

void setupVehicle::setCopSpeed(bool isCop) {
    if (!physics_) return;
    // Worked out from the base: 40 becomes 48 for police and returns to exactly 40 afterwards.
    const float factor = isCop ? extraSpeedFactor : 1;
    physics_->maxSpeedForward = baseSpeed_ * factor;
    physics_->maxDriveForce = baseDriveForce_ * factor;
}

void setupVehicle::setVisualsCop(bool isCop) {
    if (!model_) return;
    showPoliceLights(*model_, policeLights, isCop);
    setMysteryCopTexture(*model_, isCop);
    Paintwork paint = paintwork(engine(), dress_.paint);
    // The room is looked up for police alone. If there is none, the car keeps the owner's paint.
    if (const auto* room = isCop ? onlinePart<networkManagerRooms>(scene()) : nullptr)
        paint = {tint(room->copColor, false), tint(room->copColorDark, false)};
    paintModel(*model_, paint);
}

}  // namespace game
