/*
 * Turns a vehicle into a wreck and can give it its old look back. destroyCar leads: explode
 * settles sirens, quest progress and the blast on the surroundings, then come the visible
 * explosion, the burnt materials and the end of the drive. What happens next differs: an ordinary
 * wreck is switched off after a delay, while a shared one that is ours is also removed from the
 * network. burn keeps the original materials in unburnt_, and unburn needs that list to restore
 * them.
 */
#include <map>

#include "core/activities.h"
#include "core/deeds.h"
#include "core/match.h"
#include "core/moments.h"
#include "core/onlinePart.h"
#include "core/run.h"
#include "platform/audio/audioSource.h"
#include "platform/network/networkView.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "services/translate.h"
#include "vehicles/crashEffects.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleController.h"
#include "weapons/blast.h"

/// The wreck of a vehicle: explosion, burnt look, end of its drive, and the blast around it.
namespace game {

using platform::Material;
using platform::MeshRenderer;

namespace {

constexpr float removedAfter = 5;  // s

/// The same look after a fire: hardly a colour left.
std::shared_ptr<Material> burnt(const Material& look) {
    // Without a texture a single grey pixel stands in, so that such parts darken too: 90 gives 34
    // + 90 / 6 = 49.
    platform::Texture sooty(look.texture ? look.texture->image() : platform::Image(1, 1, {90, 90, 90}));
    for (Colour& pixel : sooty.edit().pixels) {
        // Brightness is squeezed into a narrow dark range: black becomes 34 and white 34 + 255 / 6
        // = 76, with blue 2 higher.
        const int light = (pixel.red + pixel.green + pixel.blue) / 3;
        const auto soot = static_cast<uint8_t>(34 + light / 6);
        pixel = {soot, soot, static_cast<uint8_t>(soot + 2), 255};
    }
    // A copy, since other vehicles may share the original. White colour and no emission keep the
    // old tint and glow from showing through the soot.
    auto result = std::make_shared<Material>(look);
    result->texture = std::make_shared<platform::Texture>(std::move(sooty));
    result->colour = vec4(1);
    result->emission = vec3(0);
    return result;
}

// Pitch sinks by 0.5 a second, so a siren at 1 falls silent after two seconds. The reference is
// tested again each frame because the siren may vanish meanwhile.
Routine fadeSource(Ref<platform::AudioSource> siren) {
    while (siren && siren->pitch > 0) {
        siren->pitch -= 0.5f * siren->engine().clock.frameTime();
        co_await endOfFrame();
    }
}

}  // namespace

void healthManager::destroyCar() {
    explode();
    exp_ = scene().spawn(
        engine().resources.load(tanker || currentMainCar ? "effects/largeExplosion" : "effects/explosion"),
        object().position());
    if (exp_) exp_->destroyAfter(removedAfter);
    if (auto* bits = get<crashEffects>()) bits->fallApart();
    if (currentMainCar && !armyTank && !platform::isShared(object())) leap();
    if (tanker || armyTank) object().setPosition(object().position() + vec3(0, 3, 0));
    if (tanker) {
        // This comes on top of scoreOnDestroy, which endDrive adds: a tanker with 50 there brings
        // 150 in all.
        if (gameManager) gameManager->addScore(100, &object());
        run(rumble());
    }
    burn();
    endDrive();
    if (platform::isShared(object()) && platform::isMine(object())) loseRole();
}

/// Online: whoever sat in it as a wanted player leaves his role there, and the wreck goes everywhere at once.
void healthManager::loseRole() {
    auto* match = onlinePart<Match>(scene());
    const auto* me = engine().network.rooms.me();
    if (match && me && currentMainCar) match->dropWanted(me->userID, object().position());
    constexpr float goesAfter = 7;  // s
    delay(&healthManager::takeAway, goesAfter);
}

// Both conditions are asked again after the delay, because by then the vehicle may be in use again
// or belong to somebody else.
void healthManager::takeAway() {
    if (destroyed && platform::isMine(object())) engine().network.rooms.remove(object());
}

/// The end of a run is its best moment: the wreck turns over in the air while time slows down.
void healthManager::leap() {
    auto* body = get<platform::RigidBody>();
    if (!body) return;
    constexpr float rise = 7, roll = 2.6f;  // units/s, radians/s
    // Most of the speed is lost so that the wreck rises rather than flies on: at 20 units/s it
    // keeps 6 and gains 7 upwards.
    body->setVelocity(body->velocity() * 0.3f + vec3(0, rise, 0));
    body->setAngularVelocity(object().forward() * roll + vec3(0, 1, 0));
}

/// Half a second in the player's hands.
Routine healthManager::rumble() {
    using platform::Haptic;
    // The wait stands in the loop header, so a frame skipped by continue still ends there instead
    // of looping on without a pause.
    for (float time = 0, lastPulse = 0; time < 0.5f; co_await endOfFrame()) {
        time += engine().clock.frameTime();
        if (time - lastPulse <= 0.025f) continue;
        engine().device.haptic(time < 0.1f ? Haptic::heavy : time < 0.2f ? Haptic::medium : Haptic::light);
        // Adding the interval instead of taking the present time keeps the rhythm from drifting:
        // with frames of 20 ms, pulses come at 40, 60 and 80 ms.
        lastPulse += 0.025f;
    }
}

// --- looks

void healthManager::burn() {
    // Parts that share a material also share its burnt copy, so each texture is converted once per
    // wreck.
    std::map<const Material*, std::shared_ptr<Material>> sooty;
    for (MeshRenderer* renderer : object().allInChildren<MeshRenderer>(true)) {
        if (renderer->object().hasTag("particles")) continue;
        const auto& look = renderer->sharedMaterial();
        // Stored before the renderer gets its new material: this keeps the old one alive, both for
        // unburn and as a valid key of the map.
        unburnt_.push_back({renderer, look});
        auto& dark = sooty[look.get()];
        if (!dark) dark = burnt(*look);
        renderer->setSharedMaterial(dark);
    }
    if (policeLights) policeLights->setActive(false);
}

void healthManager::unburn() {
    // An empty list means that nothing is burnt; light bar and sirens are then left as they are.
    if (unburnt_.empty()) return;
    for (const Unburnt& part : unburnt_)
        if (part.renderer) part.renderer->setSharedMaterial(part.look);
    unburnt_.clear();
    if (policeLights) policeLights->setActive(true);
    for (auto* siren : object().allInChildren<platform::AudioSource>(true))
        if (siren->object().hasTag("sirene")) siren->pitch = 1;
}

void healthManager::endDrive() {
    // Goes through all components, as more than one of them can be a vehicleController, and each
    // has to learn of the wreck.
    for (const auto& part : object().components())
        if (auto* driver = dynamic_cast<vehicleController*>(part.get())) driver->wreck();
    if (gameManager && scoreOnDestroy > 0) gameManager->addScore(scoreOnDestroy, &object());
    if (!currentMainCar && !wreckStays) delay(&healthManager::disableObject, removedAfter);
}

/// It returns to its pool, perhaps before the player's eyes.
void healthManager::disableObject() {
    scene().spawn(engine().resources.load("effects/lastSmoke"), object().position());
    object().setActive(false);
}

// --- the blast

void healthManager::explode() {
    checkContractProgress();
    for (auto* siren : object().allInChildren<platform::AudioSource>())
        if (siren->object().hasTag("sirene")) run(fadeSource(siren));

    // The qualifier is needed: within the class, the plain name would find this method and not the
    // function that makes the blast. Police vehicles among the bodies it returns count for the
    // side quest.
    for (const auto& body : game::explode(scene(), object().position(), tanker ? blasts::tanker : blasts::wreck))
        if (body && body->hasTag("copParent")) tellProgress(scene(), sideQuests::policeBlasted, 1);
    // A gotOutTimer of 0 means that there was no exit to reward. Leaving at 100 s earns it for a
    // wreck at 100.5 s, but not at 101 s.
    if (!scene().isMatch && gotOutTimer > 0 && engine().clock.now() - gotOutTimer < 0.8) activateRewardSlowMotion();
    disableEntering = true;
}

void healthManager::checkContractProgress() {
    auto* events = object().hasTag("copParent") ? find<Activities>("activityEventManager") : nullptr;
    if (events) events->addCopDestroyedByTank();
}

void healthManager::activateRewardSlowMotion() {
    // Counted first, so the escape also counts where no camera effect is found.
    tellProgress(scene(), sideQuests::narrowEscapes, 1);
    if (auto* effect = find<Moments>("MainCamera"))
        effect->rotateCamEffect({227, 50, 50}, translatedNow(engine(), "close\ncall"), true, 500);
}

}  // namespace game
