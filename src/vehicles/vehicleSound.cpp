/*
 * Plays four loops for a vehicle, engine, skid, soft ground and road, and each frame bends their
 * volume and pitch towards what vehiclePhysics reports. onCreate makes the loops silent; onFrame
 * mutes them in a pause, and otherwise lets the gearbox turn speed and throttle into rpm, and the
 * wheels' slip and ground into tyre noise. The sources themselves hold the state of the fades: a
 * volume is read back, moved part of the way to its target and handed to playAt, which starts or
 * stops the loop.
 */
#include "vehicles/vehicleSound.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/run.h"
#include "vehicles/groundTable.h"
#include "vehicles/healthManager.h"

namespace game {

namespace {

constexpr float idleShare = 0.14f;  ///< of the highest rpm: the engine while it stands
constexpr float idlePitch = 0.45f;
constexpr float othersShare = 0.4f;  ///< of the volume of their engines: many are about, and the player hears his own
constexpr float slipUnheard = 1.5f;  ///< units/s that a tyre may slide in silence
constexpr float slipLoudest = 9;     ///< units/s
constexpr float loudestRoad = 0.3f;  ///< volume of tyres and wind at full speed

// Closes a share of the gap, with the rate given per second times the frame time: at 8 and 0.02 s
// that is 16 %, so 0 moves to 0.048 on the way to 0.3. The cap at 1 makes a long frame land on the
// target instead of beyond it.
void approach(float& value, float target, float rate) {
    value += (target - value) * std::min(1.0f, rate);
}

void playAt(platform::AudioSource& source, float volume) {
    source.volume = volume;
    // A fade comes ever closer to 0 without quite getting there, so a small threshold ends the
    // loop.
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
    road_ = addLoop("roadNoise");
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
    const bool isPaused = frameTime <= 0;
    // Muting leaves volume and place in the loop as they were, so the sound goes on after the
    // pause where it broke off.
    for (platform::AudioSource* source : {engine_.get(), skid_.get(), offRoad_.get(), road_.get()})
        source->mute = isPaused;
    if (!car || !car->isLive() || isPaused) return;
    turnEngine(*car, frameTime);
    hearTires(*car, frameTime);
}

void Gearbox::turn(const vehiclePhysics::EngineSound& engine, float wheelRpm, float load, float seconds) {
    auto rpmIn = [&](int g) { return wheelRpm * engine.wheelToEngineRatio / static_cast<float>(g); };
    const int lastGear = std::max(engine.gears, 1);
    // The settings may change during a run, so the gear is brought back into range first; it also
    // must not be 0, since rpmIn divides by it.
    gear = std::clamp(gear, 1, lastGear);
    // At most one change per call. With the defaults, 20 units/s on wheels of 0.34 would be about
    // 8990 rpm in first gear, so it changes up and second turns at 4490. It goes back only when
    // first would stay below 4500, that is, below 2250 in second.
    if (gear < lastGear && rpmIn(gear) > engine.gearUpRpm)
        ++gear;
    else if (gear > 1 && rpmIn(gear - 1) < 0.75f * engine.gearUpRpm)  // so that it does not change up again at once
        --gear;

    // At a standstill the clutch slips: the engine answers the throttle before the wheels do.
    const float slowest = engine.maxRpm * (idleShare + 0.25f * load);
    // At 7000 rpm at most, the floor is 980 off the throttle and 2730 at full. The upper bound is
    // never let below the floor, because std::clamp needs its bounds in order.
    const float target = std::clamp(rpmIn(gear), slowest, std::max(slowest, engine.maxRpm));
    // Falling rpm take the rate for changes up and rising rpm the one for changes down, as that is
    // the way each change moves them.
    approach(rpm, target, (target < rpm ? 9 * engine.gearUpRate : 5 * engine.gearDownRate) * seconds);
}

void vehicleSound::turnEngine(const vehiclePhysics& car, float frameTime) {
    const auto& sound = car.engineSound;
    const float load = std::min(std::abs(car.throttleInput), 1.0f);
    // Turns per second of the first wheel, which speaks for all four; reverse sounds like forward.
    // The least radius keeps the division from zero.
    const float turns = std::abs(car.speed()) / (2 * std::numbers::pi_v<float> * std::max(car.wheels[0].radius, 0.1f));
    gearbox_.turn(sound, 60 * turns, load, frameTime);
    const float effort = gearbox_.rpm / std::max(sound.maxRpm, 1.0f);

    const auto wanted = static_cast<size_t>(std::max(sound.clip, 0));
    if (wanted != clip_) {
        clip_ = wanted;
        // The loop stops before its clip is swapped; playAt below starts it again if it is loud
        // enough.
        engine_->stop();
        engine_->clip = engine().audio.clip("engineSound", wanted);
    }
    engine_->pitch = idlePitch + (sound.maxPitch - idlePitch) * effort;
    const auto* body = get<platform::RigidBody>();
    const auto* health = get<healthManager>();
    const bool isWreck = health && health->destroyed;
    const bool runs = body && !body->isKinematic() && !isWreck;  // parked vehicles are held in place
    if (!run_) run_ = find<Run>("gameManager");
    const float share = run_ && run_->controlled() != &object() ? othersShare : 1;
    // Throttle or rpm, whichever asks for more: coasting at 4490 of 7000 rpm gives 0.08 + 0.22 *
    // 0.385, about 0.16, and full throttle 0.3.
    const float loud =
        share * (sound.idleVolume + (sound.maxVolume - sound.idleVolume) * std::max(load, 0.6f * effort));
    float volume = engine_->volume;
    approach(volume, runs ? loud : 0, 8 * frameTime);
    playAt(*engine_, volume);
}

void vehicleSound::hearTires(const vehiclePhysics& car, float frameTime) {
    float slip = 0;
    bool soft = false, rolls = false;
    for (const auto& wheel : car.wheels) {
        if (!wheel.isGrounded) continue;
        rolls = true;
        slip = std::max(slip, wheel.slip);
        // One wheel on soft ground is enough to count the whole car as on it.
        soft = soft || !isHard(wheel.surface);
    }
    const float sliding = std::clamp((slip - slipUnheard) / (slipLoudest - slipUnheard), 0.0f, 1.0f);
    const float rolling = std::min(std::abs(car.speed()) / 15.0f, 1.0f);
    const float speed = std::min(std::abs(car.speed()) / 25.0f, 1.0f);
    float squeal = skid_->volume, gravel = offRoad_->volume, asphalt = road_->volume;
    // Soft ground trades squeal and road noise for gravel. In the air no wheel counts, so all
    // three targets are 0 and the loops fade out.
    approach(squeal, soft ? 0 : car.tireSound.maxSkidVolume * sliding, 14 * frameTime);
    approach(gravel, soft ? car.tireSound.maxOffRoadVolume * std::max(rolling, sliding) : 0, 8 * frameTime);
    // Squared, so that it stays low in slow traffic: 0.075 at 12.5 units/s, 0.3 from 25 on.
    approach(asphalt, rolls && !soft ? loudestRoad * speed * speed : 0, 8 * frameTime);
    road_->pitch = 0.7f + 0.5f * speed;
    playAt(*road_, asphalt);
    skid_->pitch = 0.85f + 0.3f * sliding;
    offRoad_->pitch = 0.7f + 0.5f * rolling;
    playAt(*skid_, squeal);
    playAt(*offRoad_, gravel);
}

void vehicleSound::stopTires() {
    for (platform::AudioSource* source : {skid_.get(), offRoad_.get(), road_.get()}) {
        if (!source) continue;
        // hearTires fades from the source's volume, so without this the next frame would start
        // again at the old loudness. While onFrame runs, tyres that still make noise fade in anew.
        source->volume = 0;
        source->stop();
    }
}

}  // namespace game
