/*
 * Checks in each frame what may end the player's run or pay him, using the object he controls at
 * that moment. Each watch adds up its own time in a field and clears it when its condition no
 * longer holds, except for zoneCounter_, which keeps its sum. Height and lightning end in
 * wreckPlayer in a vehicle and in loseAll on foot. A wreck made that way is then noticed by
 * watchWreck, which ends the run. onStart has to come before the first frame, as the watches rely
 * on run_.
 */
#include "run/runWatch.h"

#include "core/deeds.h"
#include "platform/render/lineRenderer.h"
#include "run/gameManager.h"
#include "run/playerHearts.h"
#include "services/sounds.h"
#include "vehicles/healthManager.h"
#include "world/building/lightManagerNew.h"
#include "world/building/thunderCloud.h"

namespace game {

void runWatch::onStart() {
    run_ = get<gameManager>();
}

void runWatch::onFrame() {
    SceneObject* player = run_->controlled();
    if (!player) return;
    watchHeight(*player);
    watchStandstill(*player);
    watchTanker(*player);
    if (run_->isInVehicle()) watchWreck(*player);
}

// --- heights

void runWatch::watchHeight(const SceneObject& player) {
    const float limit = run_->isInVehicle() ? 2.5f : 3.0f;
    // Online, the wanted may not fly where the police can't follow. Their grace is for the whole match.
    if (run_->inRestrictedZoneRoyale) return warn(zoneCounter_, 2);
    if (player.position().y > limit && !run_->isFlying()) return warn(restrictedCounter_, 4);
    restrictedPanel.show(false);
    restrictedCounter_ = 0;
    // The next warning counts from 10 s again, or from 5 s in a vehicle once some time in the zone
    // has been used up.
    countDown_ = zoneCounter_ > 0 && run_->isInVehicle() ? 5 : 10;
}

void runWatch::warn(float& counter, float grace) {
    if (run_->isGameOver) return;
    counter += engine().clock.frameTime();
    // The grace passes silently, then the countdown runs: too high for 4 s, then 10 s with the
    // panel, makes about 14 s in all.
    if (counter < grace) return;

    restrictedPanel.show(true);
    // Rounded up for the display: 4.3 s left reads 5, and the last second reads 1.
    restrictedCounterObj.write(std::to_string(static_cast<int>(countDown_) + 1));
    countDown_ -= engine().clock.frameTime();
    if (countDown_ >= 0) return;

    restrictedPanel.show(false);
    run_->isInVehicle() ? wreckPlayer() : get<playerHearts>()->loseAll();
}

void runWatch::wreckPlayer() {
    if (auto* health = run_->carPlayer ? run_->carPlayer->get<healthManager>() : nullptr) {
        health->currentHealth = 0;
        health->doDamage(100);
    }
}

// --- standing still draws a storm

void runWatch::watchStandstill(const SceneObject& player) {
    auto* light = find<lightManagerNew>("lightPivot");
    auto* storm = find<thunderCloud>("thunder");
    if (scene().isMatch || !storm || !light) return;
    // Measured from the spot where the count began, not from the last frame, so circling within 5
    // units still counts as standing.
    const bool isMoving = glm::distance(player.position(), stuckPosition_) > 5;
    if (isMoving || run_->isGameOver || !run_->isGameStarted) {
        stuckPosition_ = player.position();
        stuckCounter_ = 0;
        light->lerpToLightning = storm->goToTarget = false;
        return;
    }
    constexpr float stormBegins = 7.5f, strikes = 15;  // s
    stuckCounter_ += engine().clock.frameTime();
    if (stuckCounter_ > stormBegins) {
        light->lerpToLightning = storm->goToTarget = true;
        // Grows from 0 at 7.5 s through 0.5 at 11.25 s to 1 at 15 s.
        light->lightningColorFloat = (stuckCounter_ - stormBegins) / (strikes - stormBegins);
        storm->targetPos = stuckPosition_;
        storm->distanceFloat = stuckCounter_;
    }
    // The exchange sets the flag as it reads it, so later frames past 15 s start no second stroke;
    // nothing here clears it again.
    if (stuckCounter_ > strikes && !std::exchange(didLightning_, true)) run(lightningStrike());
}

Routine runWatch::lightningStrike() {
    find<thunderCloud>("thunder")->didThunder = run_->electrified = true;
    playSound(scene(), "thunder");

    vec3& ambient = engine().stage.ambient;
    // Copied, because `ambient` refers to the stage's own value, which each flash overwrites.
    const vec3 usualAmbient = ambient;
    for (int flash = 0; flash < 3; ++flash) {
        // Laid anew for each flash, so the bolt follows a moving player and its jitter differs.
        layBolt();
        ambient = vec3(1);
        co_await seconds(0.1f);
        ambient = usualAmbient;
        co_await seconds(0.1f);
    }
    if (lightning) lightning->destroy();
    run_->isInVehicle() ? wreckPlayer() : get<playerHearts>()->loseAll();
}

/// From the cloud to the player, in a ragged line.
void runWatch::layBolt() {
    const SceneObject *target = run_->controlled(), *cloud = scene().findTagged("thunder");
    auto* bolt = lightning && target && cloud ? lightning->get<platform::LineRenderer>() : nullptr;
    if (!bolt) return;
    constexpr int points = 8;
    const vec3 from = cloud->position() + vec3(1, 0, -1);
    const vec3 way = target->position() - from;
    bolt->points.resize(points);
    for (int i = 0; i < points; ++i) {
        bolt->points[i] = from + way * (static_cast<float>(i) / points);
        if (i == 0 || i == points - 1) continue;
        for (int axis = 0; axis < 3; ++axis) bolt->points[i][axis] += engine().random.range(-0.5f, 0.5f);
    }
    lightning->setActive(true);
}

// --- the fuel tanker

/// Half a minute at the wheel of one pays.
void runWatch::watchTanker(SceneObject& vehicle) {
    constexpr float target = 30;  // s
    const auto* health = vehicle.get<healthManager>();
    if (!health || !health->tanker || run_->isGameOver) {
        tankerTime_ = 0;
        tankerSlider.show(false);
        return;
    }
    // The time stays at 30 or more until the tanker is left or the run ends, so one ride pays once
    // and a new one can pay again.
    if (tankerTime_ >= target) return;  // paid
    tankerTime_ += engine().clock.frameTime();
    tankerSlider.value(tankerTime_);
    tankerSlider.show(tankerTime_ < target);
    if (tankerTime_ < target) return;

    run_->addScore(500, &vehicle);
    tellDeed(scene(), mainQuests::livingOnTheEdge);
}

// --- the wreck

void runWatch::watchWreck(const SceneObject& vehicle) {
    const auto* health = vehicle.get<healthManager>();
    const double now = engine().clock.now();
    // The first frame with health below 1 only notes the time. Seen at 20 s, the wreck ends the
    // run in the first frame after 20.5 s, unless the health recovers before then.
    if (!health || health->currentHealth >= 1 || run_->isGameOver)
        wreckedSince_ = -1;
    else if (wreckedSince_ < 0)
        wreckedSince_ = now;
    else if (now - wreckedSince_ > 0.5)
        run_->gameOver(RunEnd::wrecked);
}

}  // namespace game
