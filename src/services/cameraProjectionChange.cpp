#include "services/cameraProjectionChange.h"

#include <cmath>

#include "core/activities.h"
#include "core/moments.h"
#include "platform/render/camera.h"
#include "services/cameraScript.h"

namespace game {

void cameraProjectionChange::onStart() {
    alwaysTD = engine().store.getInt("topDown") == 1;
    alwaysAV = engine().store.getInt("angleView") == 1;
    height_ = object().position().y;
    baseAngleX_ = object().angles().x;
}

void cameraProjectionChange::changeView() {
    const auto& store = engine().store;
    const bool isFixed = store.getInt("topDown") != 0 || store.getInt("angleView") != 0;
    const auto* events = find<Activities>("activityEventManager");
    if (!isFixed && !(events && events->runs(Activity::outbreak))) isChanging_ = true;
}

void cameraProjectionChange::onPhysicsStep() {
    auto* camera = get<platform::Camera>();
    if (!camera) return;
    const bool isAngled = camera->orthographic;
    if ((alwaysTD && isAngled) || (alwaysAV && !isAngled)) isChanging_ = true;
    if (isChanging_ && !blend_) blend_ = 0;
    isChanging_ = false;
    if (!blend_) return;
    if (const auto* effect = get<Moments>(); effect && effect->isRotating) return;

    *blend_ += platform::Clock::physicsStep / ProjectionChangeTime;
    const float t = *blend_;
    if (t >= 1) {
        blend_.reset();
        camera->orthographic = !isAngled;
        camera->resetProjection();
        show(isAngled ? 1 : 0);
        return;
    }
    // The matrix moves from where it is to the other kind's, which it all but reaches before the end: a blend between
    // the two would jump in its last step. Only at the end does the camera change its kind.
    const mat4 start = camera->projection();
    camera->orthographic = !isAngled;
    camera->resetProjection();
    const mat4 end = camera->projection();
    camera->orthographic = isAngled;
    const float weight = isAngled ? t * t : std::sqrt(t);
    camera->setProjection(start + (end - start) * weight);
    show(isAngled ? t : 1 - t);
}

/// Pitch, height and distance between the angled view (0) and straight down (1).
void cameraProjectionChange::show(float above) {
    if (auto* follow = get<cameraScript>()) follow->afstandXbegin = follow->afstandZbegin = 1 - above;
    vec3 place = object().position();
    place.y = height_ + (heightAbove - height_) * above;
    object().setPose(place, platform::rotationOf(baseAngleX_ + (90 - baseAngleX_) * above, -45));
}

}  // namespace game
