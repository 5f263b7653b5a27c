#include "vehicles/vehicleSound.h"

#include <algorithm>
#include <cmath>

#include "platform/physics/collider.h"
#include "vehicles/vehiclePhysics.h"
#include "world/building/ColorHolder.h"

namespace game {

namespace {

constexpr float idleShare = 0.14f;  ///< of the highest rpm: the engine while it stands
constexpr float idlePitch = 0.45f;
constexpr float slipUnheard = 1.5f;  ///< units/s that a tyre may slide in silence
constexpr float slipLoudest = 9;     ///< units/s

void approach(float& value, float target, float rate) {
    value += (target - value) * std::min(1.0f, rate);
}

void playAt(platform::AudioSource& source, float volume) {
    source.volume = volume;
    if (volume < 0.004f)
        source.stop();
    else if (!source.isPlaying())
        source.play();
}

}  // namespace

void vehicleSound::onCreate() {
    engine_ = addLoop("engineSound");
    skid_ = addLoop("skid");
    offRoad_ = addLoop("offRoad");
}

platform::AudioSource& vehicleSound::addLoop(const char* clip) {
    // On a child of their own: rules that ask the vehicle for its source mean its siren or its pump.
    auto& source = scene().make(clip, &object()).add<platform::AudioSource>();
    source.clip = engine().audio.clip(clip);
    source.loop = true;
    source.volume = 0;
    source.spatialBlend = 0.9f;
    return source;
}

void vehicleSound::onFrame() {
    const auto* car = get<vehiclePhysics>();
    const float frameTime = engine().clock.frameTime();
    if (!car || !car->isLive() || frameTime <= 0) return;
    turnEngine(*car, frameTime);
    hearTires(*car, frameTime);
}

void vehicleSound::turnEngine(const vehiclePhysics& car, float frameTime) {
    const auto& sound = car.engineSound;
    const auto* body = get<platform::RigidBody>();
    const bool runs = body && !body->isKinematic();  // parked vehicles are held in place
    const float load = std::min(std::abs(car.throttleInput), 1.0f);

    const float wheelRpm = std::abs(car.speed()) * 60 / (2 * 3.14159f * std::max(car.wheels[0].radius, 0.1f));
    auto rpmIn = [&](int gear) { return wheelRpm * sound.wheelToEngineRatio / static_cast<float>(gear); };
    const int lastGear = std::max(sound.gears, 1);
    gear_ = std::clamp(gear_, 1, lastGear);
    if (gear_ < lastGear && rpmIn(gear_) > sound.gearUpRpm)
        ++gear_;
    else if (gear_ > 1 && rpmIn(gear_ - 1) < 0.75f * sound.gearUpRpm)  // so that it does not change up again at once
        --gear_;

    // At a standstill the clutch slips: the engine answers the throttle before the wheels do.
    const float slowest = sound.maxRpm * (idleShare + 0.25f * load);
    const float target = runs ? std::clamp(rpmIn(gear_), slowest, sound.maxRpm) : 0.0f;
    approach(rpm_, target, (target < rpm_ ? 9 * sound.gearUpRate : 5 * sound.gearDownRate) * frameTime);

    const auto wanted = static_cast<size_t>(std::max(sound.clip, 0));
    if (wanted != clip_ || !engine_->clip) {
        clip_ = wanted;
        engine_->stop();
        engine_->clip = engine().audio.clip("engineSound", wanted);
    }
    engine_->pitch = idlePitch + (sound.maxPitch - idlePitch) * rpm_ / std::max(sound.maxRpm, 1.0f);
    float volume = engine_->volume;
    approach(volume,
             runs ? sound.idleVolume + (sound.maxVolume - sound.idleVolume) *
                                           std::max(load, 0.6f * rpm_ / std::max(sound.maxRpm, 1.0f))
                  : 0.0f,
             8 * frameTime);
    playAt(*engine_, volume);
}

void vehicleSound::hearTires(const vehiclePhysics& car, float frameTime) {
    float slip = 0;
    bool soft = false;
    for (const auto& wheel : car.wheels) {
        if (!wheel.isGrounded) continue;
        slip = std::max(slip, wheel.slip);
        const platform::Collider* ground = wheel.ground;
        soft = soft || (ground && ground->object().get<ColorHolder>());
    }
    const float sliding = std::clamp((slip - slipUnheard) / (slipLoudest - slipUnheard), 0.0f, 1.0f);
    const float rolling = std::min(std::abs(car.speed()) / 15.0f, 1.0f);
    float squeal = skid_->volume, gravel = offRoad_->volume;
    approach(squeal, soft ? 0 : car.tireSound.maxSkidVolume * sliding, 14 * frameTime);
    approach(gravel, soft ? car.tireSound.maxOffRoadVolume * std::max(rolling, sliding) : 0, 8 * frameTime);
    skid_->pitch = 0.85f + 0.3f * sliding;
    offRoad_->pitch = 0.7f + 0.5f * rolling;
    playAt(*skid_, squeal);
    playAt(*offRoad_, gravel);
}

void vehicleSound::stopTires() {
    for (platform::AudioSource* source : {skid_.get(), offRoad_.get()}) {
        if (!source) continue;
        source->volume = 0;
        source->stop();
    }
}

}  // namespace game
