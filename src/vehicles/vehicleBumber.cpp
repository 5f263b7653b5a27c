/*
 * Contacts cause impact sounds, push people aside and knock them down if the blow is hard or fast
 * enough. People who were touched stay listed in pushed_, and each physics step tests them again,
 * because a vehicle may touch somebody slowly and gather speed against him later. The same step
 * records recent velocities, from which a contact with a person restores the speed before the hit.
 * It also rights a tipped vehicle and warns pedestrians ahead.
 */
#include "vehicles/vehicleBumber.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/layers.h"
#include "people/impactReceiver.h"
#include "people/person.h"
#include "platform/network/networkView.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "services/soundManager.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleController.h"
#include "vehicles/vehiclePhysics.h"

namespace game {

void vehicleBumber::onStart() {
    body_ = get<platform::RigidBody>();
    physics_ = get<vehiclePhysics>();
    health_ = get<healthManager>();
    visibleBody_ = object().getInChildren<platform::MeshRenderer>();
    if (isTraffic) {
        COMObject = scene().make("centre of mass", &object());
        COMObject->setLocalPosition({0, 0.35f, 0.1f});
        useCOMBackup = true;
    }
    // The resting place to which the marker returns once leaning ends.
    if (useCOMBackup && COMObject) comBase_ = COMObject->localPosition();
}

bool vehicleBumber::isMainCar() const {
    return health_ && health_->currentMainCar;
}

void vehicleBumber::onPhysicsStep() {
    if (!body_) return;
    if (useCOMBackup && COMObject) recover();
    // Moves the entries back by one and overwrites the oldest with the current velocity, so the
    // front is the newest and the back the oldest.
    std::rotate(frameSpeed_.begin(), frameSpeed_.end() - 1, frameSpeed_.end());
    frameSpeed_[0] = body_->velocity();
    // Clears vanished people first, because the loop below dereferences each entry.
    std::erase_if(pushed_, [this](const Ref<person>& one) { return !one || isOutOfTheWay(*one); });
    for (const Ref<person>& one : pushed_)
        if (isTooFastFor(*one) && isTouching(*one)) knockDown(*one);
    const auto* driver = get<vehicleController>();
    // A vehicle that is out of sight or parked casts no rays. One without a driver component
    // counts as not parked.
    if (visibleBody_ && visibleBody_->isSeen() && (!driver || !driver->isParked)) warnPedestrians();
}

/// A vehicle that lies on its side gets a low centre of mass, so that it rolls back onto its wheels.
void vehicleBumber::recover() {
    float roll = object().angles().z;
    // Angles above 180 become negative, so a roll of 350 degrees counts as a tilt of 10.
    if (roll > 180) roll -= 360;
    const float tilt = std::abs(roll);
    // canSetCOM_ is set at the end of this method, so leaning starts one step after the vehicle
    // has lain long enough.
    if (canSetCOM_ && isMainCar()) {
        leanWithFinger(tilt);
        hasMovedCOM_ = true;
    } else if (hasMovedCOM_) {
        COMObject->setLocalPosition(comBase_);
        hasMovedCOM_ = false;
    }

    const bool wasTipped = isTipped_;
    isTipped_ = tilt > 30 && speed() < 8;
    // The physics of traffic is switched on a change of state alone. Its marker lies low, and the
    // parametric centre returns once the car is upright or moving at 8 units/s or more.
    if (isTraffic && physics_ && isTipped_ != wasTipped) {
        physics_->centreOfMassMode =
            isTipped_ ? vehiclePhysics::CentreOfMass::marker : vehiclePhysics::CentreOfMass::parametric;
        physics_->centreOfMassMarker = COMObject;
    }
    // The time must be unbroken: more than one second on its side before the player may help.
    timer_ = isTipped_ ? timer_ + platform::Clock::physicsStep : 0;
    canSetCOM_ = timer_ > 1;
}

/// The player helps by leaning towards the side that is touched.
void vehicleBumber::leanWithFinger(float tilt) {
    // Set from the base each step, so the sideways shift below does not add up. At a tilt of 90
    // degrees the marker lies 1.8 units below its base.
    COMObject->setLocalPosition({0, comBase_.y - 0.02f * tilt, 0});
    const auto touches = engine().interface.freeFingers();
    if (touches.size() != 1) return;
    const float x = touches[0].position.x, middle = static_cast<float>(engine().device.screenWidth() / 2);
    if (x == middle) return;
    COMObject->setPosition(COMObject->position() + object().right() * (x < middle ? 3.0f : -3.0f));
}

int vehicleBumber::steerDirection() const {
    const float steer = physics_ ? physics_->steerInput : 0;
    return (steer > 0) - (steer < 0);
}

/// Whoever stands in its way for the next half a second sees it come. Fewer looks would leave room for one between
/// them.
void vehicleBumber::warnPedestrians() {
    const vec3 way = platform::level(body_->velocity());
    // A vehicle at rest has no direction in which to cast.
    if (way == vec3(0)) return;
    const float speed = this->speed();
    constexpr float sides[] = {0.5f, 0.17f, -0.17f, -0.5f};  // units beside its middle
    // The four rays reach as far as the vehicle gets in half a second: 10 units at 20 units/s.
    std::array<platform::Physics::Ray, std::size(sides)> rays;
    std::array<platform::RayHit, std::size(sides)> hits;
    for (size_t i = 0; i < rays.size(); ++i)
        rays[i] = {body_->centreOfMass() + object().right() * sides[i], way, 0.5f * speed};
    engine().physics.raycast(rays, hits, platform::layerBit(peasant));
    // Takes the first ray with a hit, in the order of the sides and not by distance, so at most
    // one person is warned per step.
    const auto first = std::ranges::find_if(hits, [](const platform::RayHit& hit) { return bool(hit); });
    if (auto* pedestrian = first != hits.end() ? first->object()->get<person>() : nullptr)
        pedestrian->aboutToGetHit(object().position(), speed, steerDirection());
}

void vehicleBumber::onContact(const Contact& contact) {
    impactForce = contact.impulse;
    soundImpact(contact);
    SceneObject& other = contact.otherObject;
    // Runs before the blow is judged, because it restores the velocity that knockDown turns into
    // the force of the fall.
    if (other.hasTag("policeCharacter") || other.hasTag("peasant")) pushPerson(other);
    auto* touched = other.get<person>();
    if (!touched) return;
    // Removed before it is added again, so repeated contacts leave one entry per person.
    std::erase(pushed_, touched);
    pushed_.emplace_back(touched);
    if (isHardBlow(*touched) || isTooFastFor(*touched)) knockDown(*touched);
}

void vehicleBumber::soundImpact(const Contact& contact) {
    struct Impact {
        std::string_view tag, clip;
        float volume;
    };
    constexpr Impact impacts[] = {
        {"boom", "boomHit", 1},         {"trash", "trashHit", 35},  {"bike", "bikeHit", 35},  {"newp", "newpHit", 1},
        {"solid", "hit0", 1},           {"lp", "lpHit", 10},        {"traffic", "carHit", 1}, {"cop", "carHit", 1},
        {"trafficParent", "carHit", 1}, {"copParent", "carHit", 1},
    };
    auto* sounds = find<soundManager>("soundManager");
    if (!sounds) return;
    // An impulse of 16000 gives a volume of 0.2. The factors in the table scale it, so trash makes
    // it 7.
    const float impulse = glm::length(contact.impulse), volume = impulse / 80000;
    for (const Impact& impact : impacts) {
        // The tag may be on the collider's own object or on the object touched. The first row that
        // matches ends the search, so their order decides when both carry tags.
        if (!contact.other.object().hasTag(impact.tag) && !contact.otherObject.hasTag(impact.tag)) continue;
        // Something solid that has a body of its own sounds ten times as loud as something fixed.
        const bool isLoose = impact.tag == "solid" && contact.other.body();
        const float factor = isLoose ? 10 : impact.volume;
        return sounds->playImpactAtLocation(object().position(), impact.clip, factor * volume);
    }
    // Without a known tag, blows up to 5000 stay silent. An impulse of 8000 plays the weaker clip
    // at 0.1; from 20000 on it is the stronger one.
    if (impulse > 5000) sounds->playImpactAtLocation(object().position(), impulse < 20000 ? "hit0" : "hit1", volume);
}

/// Running a person over does not slow the vehicle.
void vehicleBumber::pushPerson(SceneObject& person) {
    // The oldest recorded velocity is used, since newer ones may already contain the loss from
    // this hit.
    if (body_) body_->setVelocity(frameSpeed_.back());
    if (auto* receiver = person.getInParents<impactReceiver>())
        receiver->addImpact(object().forward(), (physics_ ? physics_->speed() : 0) * 5);
}

float vehicleBumber::speed() const {
    return body_ ? glm::length(body_->velocity()) : 0;
}

/// Players are harder to knock down, but for one another's cars.
bool vehicleBumber::isTooFastFor(const person& touched) const {
    constexpr float drives = 4;  // units/s: the copy of a car that stands is led to its place more slowly
    if (touched.object().hasTag("mainCharacter") && platform::isShared(object())) return speed() > drives;
    // The absolute value makes reversing into somebody count as well. The limit belongs to the
    // person touched.
    return physics_ && std::abs(physics_->speed()) > touched.falls.standsUpTo;
}

/// A player is too light to take much of an impulse: what counts is that of the vehicle.
bool vehicleBumber::isHardBlow(const person& touched) const {
    if (!touched.object().hasTag("mainCharacter")) return false;
    const float impulse = body_ ? speed() * body_->mass() : 0;
    engine().log.information("HIT CHARACTER: " + std::to_string(impulse));
    // Both conditions must hold. A mass of 1500 at 9 units/s gives 13500 but is too slow; at 11 it
    // gives 16500 and knocks him down.
    return impulse > 12000 && speed() > 10;
}

void vehicleBumber::knockDown(person& touched) {
    // Half the vehicle's momentum, stored before hitByVehicle so that the call finds it in place.
    if (body_) touched.impactForce = body_->velocity() * body_->mass() * 0.5f;
    touched.hitByVehicle();
    auto* driver = get<vehicleController>();
    if (driver && touched.object().hasTag("mainCharacter")) driver->hasHitPlayer();
}

/// A short step aside is not enough: if he is touched again at once, that is no new contact.
bool vehicleBumber::isOutOfTheWay(const person& touched) const {
    constexpr float away = 6;  // units
    // Until he is this far off he stays listed, unless he is disabled or inactive.
    return touched.characterDisabled || !touched.object().isActive() ||
           glm::distance(touched.object().position(), object().position()) > away;
}

bool vehicleBumber::isTouching(const person& touched) const {
    constexpr float waist = 0.6f, reach = 0.4f;  // units above his feet, and around him
    // The sphere covers 0.2 to 1 unit above his feet. Hits are compared by the body they belong
    // to, so colliders on child parts of this vehicle count too.
    const auto near = engine().physics.overlapSphere(touched.object().position() + vec3(0, waist, 0), reach);
    return std::ranges::any_of(near, [this](const auto* one) { return &one->bodyObject() == &object(); });
}

}  // namespace game
