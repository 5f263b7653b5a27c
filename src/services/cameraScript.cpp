#include "services/cameraScript.h"

#include <algorithm>
#include <cmath>

#include "core/deeds.h"
#include "core/run.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/camera.h"

namespace game {

using platform::lerp;

namespace {

constexpr float followGain = 30;    ///< the follow rate grows by this per second after a change of target
constexpr float softFollow = 100;   ///< 1/s, the end of the glide
constexpr float rigidFollow = 400;  ///< 1/s: from then on the camera sits on its target in every frame
constexpr float sizePerSpeed = 1 / 1.5f;
constexpr float helicopterSize = 3;  ///< added to the size, whatever the speed
constexpr float sizeInCar = 9.5f, sizeOnFoot = 6;
constexpr int walkingProgress = 6;  ///< for each second on foot

}  // namespace

void cameraScript::onStart() {
    camera_ = get<platform::Camera>();
    gameManager_ = find<Run>("gameManager");
    targetFOV_ = targetFOVSet;
    if (mainScene && !scene().isMatch && !mainCar) mainCar = scene().findTagged("mainCar");
    const float pitch = object().angles().x * platform::degreesToRadians;
    distance_ = std::sin(pitch) != 0 ? std::cos(pitch) / std::sin(pitch) * object().position().y : 0;
    checkQuestProgress();
}

/// The player drives, sails or walks for his quests.
void cameraScript::checkQuestProgress() {
    delay(&cameraScript::checkQuestProgress, 1);
    if (!mainCar) return;
    if (mainCar->hasTag("mainCharacter")) return tellProgress(scene(), sideQuests::distanceWalked, walkingProgress);
    tellProgress(scene(), mainCar->hasTag("yacht") ? sideQuests::distanceSailed : sideQuests::distanceDriven,
                 static_cast<int>(followedSpeed()));
}

float cameraScript::followedSpeed() const {
    const auto* body = mainCar ? mainCar->get<platform::RigidBody>() : nullptr;
    return body ? glm::length(body->velocity()) : 0;
}

void cameraScript::onLateFrame() {
    if (!mainCar || !useThisScript || !mainScene || !camera_) return;
    camera_->subject = boarded ? boarded.get() : gameManager_ ? gameManager_->controlled() : mainCar.get();
    const float time = engine().clock.frameTime();
    followRate_ = followRate_ <= softFollow ? followRate_ + followGain * time : rigidFollow;
    ground_ = lerp(ground_, groundPoint(), time * followRate_);
    stand();
    if (audioListener) audioListener->setPosition(mainCar->position());
    zoom(time);
}

/// The point at height 0 that shows where the followed object is, seen from this angle.
vec3 cameraScript::groundPoint() const {
    const vec3 place = mainCar->position();
    const vec3 view = platform::yawDirection(object().angles().y);
    return {place.x + place.y * afstandXbegin * view.x, 0, place.z + place.y * afstandZbegin * view.z};
}

void cameraScript::stand() {
    const vec3 view = platform::yawDirection(object().angles().y);
    object().setPosition({ground_.x - distance_ * view.x * afstandXbegin + shakeX_, object().position().y,
                          ground_.z - distance_ * view.z * afstandZbegin});
}

/// The faster, the more of the way ahead.
void cameraScript::zoom(float time) {
    const float more = useFixedCamSize_ ? helicopterSize : followedSpeed() * sizePerSpeed;
    camera_->fieldOfView = lerp(camera_->fieldOfView, targetFOV_, time * zoomSpeed);
    camera_->size = lerp(camera_->size, std::min(targetSize + more, maxZoomSize), time * zoomSpeed);
}

void cameraScript::setPosition(SceneObject&) {
    engine().log.information("SET INITIAL CAM POS");
    if (!mainCar) return;
    ground_ = groundPoint();
    stand();
}

void cameraScript::changeCamToCar(SceneObject& carToEnter) {
    follow(&carToEnter, sizeInCar, targetFOVSet);
    useFixedCamSize_ = carToEnter.hasTag("helicopter");
}

void cameraScript::changeCamToPlayer() {
    SceneObject* player =
        scene().isMatch && gameManager_ ? gameManager_->playerCharacter.get() : scene().findTagged("mainCharacter");
    follow(player, sizeOnFoot, targetFOVSetWalk);
}

/// Glides over to another object.
void cameraScript::follow(SceneObject* target, float size, float fieldOfView) {
    mainCar = target;
    useFixedCamSize_ = false;
    followRate_ = 0;
    targetSize = size;
    targetFOV_ = fieldOfView;
}

void cameraScript::changeTime() {
    showOldFilm(presentTime_);
    presentTime_ = !presentTime_;
}

void cameraScript::showOldFilm(bool on) {
    if (auto* camera = get<platform::Camera>()) camera->effects.oldFilm.on = on;
}

void cameraScript::shakeCam(int shakeAmount) {
    run(shake(shakeAmount));
}

Routine cameraScript::shake(int count) {
    for (int i = 0; i < count; ++i) {
        co_await seconds(0.05f);
        shakeX_ = static_cast<float>(i % 2 ? -count : count) / 10;
    }
    shakeX_ = 0;
}

}  // namespace game
