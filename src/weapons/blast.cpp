/*
 * Turns one row of blast values into pushes and damage around a point. explode() first gathers the
 * bodies within reach, then asks for each one whether the row spares it, separately for pushing
 * and for damage, so a thing can be thrown and yet stay whole. Damage can wreck a vehicle whose
 * own blast calls explode() again before the first call is through. The work therefore runs on a
 * list made beforehand and keeps nothing between calls.
 */
#include "weapons/blast.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/run.h"
#include "platform/physics/physics.h"
#include "services/cameraScript.h"
#include "services/sounds.h"
#include "weapons/damageable.h"

namespace game {

namespace {

constexpr float nearest = 0.1f;  ///< units: damage does not grow without end towards the centre
constexpr float stepsReach = 7;  ///< units

// Refs and not plain pointers, since an earlier entry's wreck can destroy a later entry before its
// turn comes.
struct Reached {
    Ref<platform::Collider> collider;
    Ref<SceneObject> object;
};

// Compares the row's bits with what is true of the struck thing; one match is enough to spare it.
// Some tags are looked for on the object itself and others on its root, so a tag on the wrong
// level has no effect. The "but" bits work the other way round: butPolice holds for whatever lacks
// "copParent", so cannonBall damages police vehicles alone.
bool isSpared(unsigned who, const platform::Collider& collider, const SceneObject* driven) {
    SceneObject& object = collider.object();
    SceneObject& root = object.root();
    const auto* health = object.get<Damageable>();
    const bool isPolice = object.hasTag("copParent"), isHelicopter = root.hasTag("helicopter");
    const std::pair<unsigned, bool> kinds[] = {
        {spared::walker, root.hasTag("mainCharacter")},
        {spared::driver, &root == driven},
        {spared::tanks, health && health->armyTank},
        {spared::parked, isHelicopter && root.findTagged("selectCollider")},
        {spared::marked, object.hasTag("noHit")},
        {spared::shots, object.hasTag("rocket")},
        {spared::collection, object.hasTag("mainCar")},
        {spared::events, object.hasTag("eventVehicle")},
        {spared::officers, root.hasTag("policeCharacter")},
        {spared::butPolice, !isPolice},
        {spared::butPoliceAndAircraft, !isPolice && !isHelicopter},
        {spared::butEvents, !object.hasTag("eventVehicle")},
    };
    return std::any_of(std::begin(kinds), std::end(kinds),
                       [&](const auto& kind) { return who & kind.first && kind.second; });
}

/// Who lies there, and what stands in the street, flies like the lightest vehicle, or it would be gone in a blink.
void push(SceneObject& object, const Blast& blast, const vec3& centre) {
    constexpr float lightestVehicle = 500;  // kg
    auto& body = *object.get<platform::RigidBody>();
    const float force = object.root().hasTag("helicopter") ? blast.helicopterForce : blast.force;
    // Below 500 kg the force shrinks with the mass: a body of 100 kg gets a fifth. From 500 kg on
    // it is the full force.
    body.addExplosionForce(force * std::min(body.mass() / lightestVehicle, 1.0f), centre - vec3(0, blast.lowered, 0),
                           blast.fadesWithin, blast.upward);
}

void damage(Damageable& health, const Blast& blast, float distance) {
    // The helicopter's share comes off before the distance counts, in whole numbers: 500 with a
    // share of 12 is 41, and 10 at 4 units.
    int amount = health.object().root().hasTag("helicopter") ? blast.damage / blast.helicopterShare : blast.damage;
    if (blast.law == Blast::byDistance)
        amount = static_cast<int>(static_cast<float>(amount) / std::max(distance, nearest));
    // A wreck's 700 less 100 per unit leaves 400 at 3.6 units, as the fraction is dropped. The cut
    // at 7 matters for rows that fall slowly: a jetpack still does 108 at 6.9 units and nothing at
    // 7.
    if (blast.law == Blast::inSteps)
        amount = distance < stepsReach ? amount - static_cast<int>(distance) * blast.lessPerUnit : 0;
    if (amount <= 0) return;
    blast.law == Blast::inSteps ? health.doDamageDelayed(amount) : health.doDamage(amount);
}

/// Whoever sits or stands near feels it.
void shakeView(const SceneObject& player, const vec3& centre) {
    constexpr float feltWithin = 12;  // units
    constexpr int most = 6;           // times
    // 1 at the centre and 0 at 12 units, beyond which nothing shakes. At 6 units it is 0.5, which
    // makes 1 + 3 = 4 shakes.
    const float nearness = 1 - glm::distance(player.position(), centre) / feltWithin;
    auto* camera = nearness > 0 ? player.scene().find<cameraScript>("MainCamera") : nullptr;
    if (camera) camera->shakeCam(1 + static_cast<int>(nearness * most));
}

}  // namespace

Blast Blast::times(float factor) const {
    Blast changed = *this;
    changed.force *= factor;
    changed.helicopterForce *= factor;
    changed.damage = static_cast<int>(static_cast<float>(damage) * factor);
    // Scaled along with the damage so that it fades over the same distance: half a wreck is 350
    // less 50 per unit. Reach, lift and the spared kinds stay as they are.
    changed.lessPerUnit = static_cast<int>(static_cast<float>(lessPerUnit) * factor);
    return changed;
}

std::vector<Ref<SceneObject>> explode(Scene& scene, const vec3& centre, const Blast& blast) {
    if (!blast.sound.empty()) playSoundAt(scene, centre, blast.sound);
    auto* manager = scene.find<Run>("gameManager");
    const SceneObject* driven = manager ? manager->controlled() : nullptr;
    // Rows without a sound do not shake the view either.
    if (driven && !blast.sound.empty()) shakeView(*driven, centre);

    std::vector<Reached> reached;
    for (platform::Collider* collider : scene.engine().physics.overlapSphere(centre, blast.reach, platform::allLayers))
        if (collider->object().get<platform::RigidBody>()) reached.push_back({*collider, collider->object()});

    std::vector<Ref<SceneObject>> bodies;
    for (const auto& [collider, object] : reached) {
        // Added before the check below, so the returned list can hold empty refs; callers must
        // test each one.
        bodies.push_back(object);
        if (!collider) continue;  // gone in the wreck of another
        // The push comes before the damage, which may wreck the object.
        if (!isSpared(blast.notPushed, *collider, driven) && blast.force > 0) push(*object, blast, centre);
        auto* health = object->get<Damageable>();
        if (health && !isSpared(blast.notDamaged, *collider, driven))
            damage(*health, blast, glm::distance(object->position(), centre));
    }
    return bodies;
}

}  // namespace game
