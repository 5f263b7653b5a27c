#include <map>

#include "avatar/helicopterBehaviour.h"
#include "avatar/helicopterHandler.h"
#include "avatar/planeHandler.h"
#include "core/keys.h"
#include "managers/ActivityEventManager.h"
#include "managers/cameraMovementEffect.h"
#include "managers/cameraScript.h"
#include "managers/gameManager.h"
#include "managers/questManager.h"
#include "platform/audio/audioSource.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "police/boatInputCop.h"
#include "police/driveCopCar.h"
#include "services/soundManager.h"
#include "services/translate.h"
#include "traffic/driveTrafficCar.h"
#include "vehicles/boatInput.h"
#include "vehicles/drivingInput.h"
#include "vehicles/eventVehicleInput.h"
#include "vehicles/healthManager.h"
#include "vehicles/heftruckInput.h"

/// The wreck of a vehicle: explosion, burnt look, end of its drive, and the blast around it.
namespace game {

using platform::Material;
using platform::MeshRenderer;

namespace {

constexpr float wreckStays = 5;  // s

/// The same look after a fire: hardly a colour left.
std::shared_ptr<Material> burnt(const Material& look) {
    platform::Texture sooty(look.texture ? look.texture->image() : platform::Image(1, 1, {90, 90, 90}));
    for (Colour& pixel : sooty.edit().pixels) {
        const int light = (pixel.red + pixel.green + pixel.blue) / 3;
        const auto soot = static_cast<uint8_t>(22 + light / 8);
        pixel = {soot, soot, static_cast<uint8_t>(soot + 2), 255};
    }
    auto result = std::make_shared<Material>(look);
    result->texture = std::make_shared<platform::Texture>(std::move(sooty));
    result->colour = vec4(1);
    result->emission = vec3(0);
    result->emissionTexture = nullptr;
    return result;
}

Routine fadeSource(Ref<platform::AudioSource> siren) {
    while (siren && siren->pitch > 0) {
        siren->pitch -= 0.5f * siren->engine().clock.frameTime();
        co_await endOfFrame();
    }
}

}  // namespace

void healthManager::destroyCar() {
    explode();
    exp = scene().spawn(engine().resources.load("effects/explosion"), object().position());
    if (exp) exp->destroyAfter(wreckStays);
    auto* sounds = find<soundManager>("soundManager");
    if (sounds) sounds->playClipAtLocation(object().position(), tanker ? "tankerExplode" : "explode");
    if (tanker) {
        object().setPosition(object().position() + vec3(0, 3, 0));
        if (gameManager) {
            gameManager->addScore(100, &object());
            gameManager->bigExplosionVibrate();
        }
    }
    burn();
    stopDriving();
}

// --- looks

void healthManager::burn() {
    std::map<const Material*, std::shared_ptr<Material>> sooty;
    for (MeshRenderer* renderer : object().allInChildren<MeshRenderer>(true)) {
        if (renderer->object().hasTag("particles")) continue;
        const auto& look = renderer->sharedMaterial();
        unburnt.push_back({renderer, look});
        auto& dark = sooty[look.get()];
        if (!dark) dark = burnt(*look);
        renderer->setSharedMaterial(dark);
    }
    if (policeLights) policeLights->setActive(false);
}

void healthManager::unburn() {
    if (unburnt.empty()) return;
    for (const Unburnt& part : unburnt)
        if (part.renderer) part.renderer->setSharedMaterial(part.look);
    unburnt.clear();
    if (policeLights) policeLights->setActive(true);
    for (auto* siren : object().allInChildren<platform::AudioSource>(true))
        if (siren->object().hasTag("sirene")) siren->pitch = 1;
}

// --- the end of its drive, by kind

void healthManager::stopDriving() {
    const std::string& kind = object().tag();
    auto pay = [this](int points) {
        if (gameManager && points > 0) gameManager->addScore(points, &object());
    };
    auto liftAndPay = [&](int points) {  // heavy ones are thrown up
        object().setPosition(object().position() + vec3(0, 3, 0));
        pay(points);
    };
    bool isRemoved = !currentMainCar;

    if (kind == "mainCar") {
        if (auto* driving = get<drivingInput>()) driving->stopTheCar = true, driving->canSteer = false;
        isRemoved = false;
    } else if (kind == "copParent") {
        auto* driving = get<driveCopCar>();
        if (driving) driving->stopTheCar = true, driving->canSteer = false;
        driving && driving->armyTank ? liftAndPay(200) : pay(scoreOnDestroy);
    } else if (kind == "helicopter") {
        const auto* pilot = get<helicopterBehaviour>();
        const bool isPolice = pilot && pilot->isCop && !currentMainCar;
        if (auto* handler = get<helicopterHandler>()) {
            handler->run(handler->stopWieken());
            handler->switchOn(false);
        }
        if (auto* behaviour = get<helicopterBehaviour>()) {
            behaviour->switchOn(false);
            if (behaviour->selectCollider) behaviour->selectCollider->setActive(false);
        }
        if (isPolice) liftAndPay(200);
        isRemoved = isPolice;
    } else if (kind == "plane") {
        if (auto* handler = get<planeHandler>()) {
            handler->enabled = false;
            if (handler->selectCollider) handler->selectCollider->setActive(false);
        }
        pay(scoreOnDestroy);
    } else if (kind == "eventVehicle") {
        if (auto* driving = get<eventVehicleInput>()) driving->stopTheCar = true;
    } else if (kind == "yacht") {
        if (auto* boat = get<boatInput>()) boat->characterInBoat = boat->isPirate = false, boat->stopTheBoat = true;
        pay(scoreOnDestroy);
    } else if (kind == "copBoat") {
        if (auto* boat = get<boatInputCop>()) boat->stopSailing = true;
        pay(scoreOnDestroy);
    } else if (kind == "industrialVehicle") {
        if (auto* driving = get<heftruckInput>())
            driving->characterInCar = driving->canSteer = false, driving->stopTheCar = true;
        pay(scoreOnDestroy);
    } else if (auto* driving = get<driveTrafficCar>()) {
        driving->characterInCar = driving->canSteer = false;
        driving->stopTheCar = true;
        ActivityEventManager* events = gameManager ? gameManager->activityEventManager : nullptr;
        if (driving->isVluchtAuto && !currentMainCar && events && events->eventActive && events->bank)
            events->succeedMission(translatedNow(engine(), 28, "bank robbery"), 4);
    }
    if (isRemoved) delay(&healthManager::disableObject, wreckStays);
}

// --- the blast

void healthManager::explode() {
    checkContractProgress();
    for (auto* siren : object().allInChildren<platform::AudioSource>())
        if (siren->object().hasTag("sirene")) run(fadeSource(siren));

    const int strength = tanker ? 4 : 1;
    auto* quests = find<questManager>("questManager");
    for (platform::Collider* collider : engine().physics.overlapSphere(object().position(), 10)) {
        SceneObject& other = collider->object();
        if (!other.get<platform::RigidBody>()) continue;  // each body counts once, by its root's own collider
        push(other, other.root(), strength);
        if (other.hasTag("copParent") && quests) quests->addSideQuestProgress(0, 1);
    }
    if (gotOutTimer > 0 && engine().clock.now() - gotOutTimer < 0.8) activateRewardSlowMotion();
    disableEntering = true;
}

void healthManager::push(SceneObject& other, SceneObject& root, int strength) {
    const auto* camera = gameManager ? gameManager->cameraPlayer.get() : nullptr;
    const bool isFollowed = camera && &root == camera->mainCar;
    if ((isFollowed && !tanker) || root.hasTag("mainCharacter")) return;

    const auto* police = root.get<driveCopCar>();
    if (!police || !police->armyTank) {
        const float force = 300000.0f * strength;
        other.get<platform::RigidBody>()->addExplosionForce(force, object().position(), force, 10.0f * strength);
    }
    const int distance = static_cast<int>(glm::distance(other.position(), object().position()));
    if (auto* health = root.get<healthManager>(); health && distance < 7)
        health->doDamageDelayed(100 * strength * (7 - distance));
}

void healthManager::checkContractProgress() {
    if (!object().hasTag("copParent") || !gameManager || !gameManager->activityEventManager) return;
    const auto* police = get<driveCopCar>();
    const SceneObject* hunted = police ? police->objectToReferTo1.get() : nullptr;
    const auto* tank = hunted ? hunted->get<eventVehicleInput>() : nullptr;
    const auto& store = engine().store;
    if (tank && tank->army && store.getInt(keys::selectedRarityPerson) == keys::mystery &&
        store.getInt(keys::selectedNumberPerson) == 2)
        gameManager->activityEventManager->addCopDestroyedByTank();
}

void healthManager::activateRewardSlowMotion() {
    if (auto* quests = find<questManager>("questManager")) quests->addSideQuestProgress(11, 1);
    if (auto* effect = find<cameraMovementEffect>("MainCamera"))
        effect->rotateCamEffect({227, 50, 50}, "close\ncall", true, 500);
}

}  // namespace game
