/*
 * Moves the cloud each frame, either towards targetPos or in a steady diagonal drift that
 * didThunder reverses. Beside this runs a chain of delayed calls begun in onStart, in which doLM
 * starts the flicker while goToTarget holds. The bobbing height is worked out after the move, so
 * it shows in the next frame.
 */
#include "world/building/thunderCloud.h"

#include <algorithm>

#include "platform/audio/audioSource.h"
#include "platform/render/lineRenderer.h"

namespace game {

void thunderCloud::onStart() {
    delay(&thunderCloud::doLM, 0.8f);
}

void thunderCloud::onFrame() {
    const float time = engine().clock.frameTime();
    vec3 place = object().position();
    if (goToTarget) {
        // After 10 s the cloud still aims 10 units aside on both x and z.
        const float aside = 30 - 2 * distanceFloat;  // none left when the lightning strikes
        const vec3 target(targetPos.x + aside, yValue_, targetPos.z + aside);
        // From 40 units or more it jumps straight to the target; nearer by it glides, with the
        // share capped at 1 so that a long frame cannot overshoot.
        const bool isNear = glm::distance(place, target) < 40;
        place = isNear ? platform::lerp(place, target, std::min(1.0f, 3 * time)) : target;
    } else {
        const float drift = (didThunder ? -3 : 3) * time;
        place = vec3(place.x + drift, yValue_, place.z + drift);
    }
    object().setPosition(place);
    threaten(time);

    if (yValue_ >= 7.25f) direction_ = -1;
    if (yValue_ <= 6.75f) direction_ = 1;
    yValue_ += direction_ * time;
}

/// Whoever stands below has to understand what is coming.
void thunderCloud::threaten(float time) {
    // Stays 0 for the first 7.5 s, is 0.5 at 11.25 s and 1 from 15 s.
    const float wanted = goToTarget ? std::clamp((distanceFloat - 7.5f) / 7.5f, 0.0f, 1.0f) : 0;
    closeness_ = platform::lerp(closeness_, wanted, std::min(1.0f, 3 * time));
    if (look) look->setLocalScale(vec3(1 + closeness_));
    if (!rumble) return;
    rumble->volume = 0.3f + 0.7f * closeness_;
    if (rumble->isPlaying() != goToTarget) goToTarget ? rumble->play() : rumble->stop();
}

void thunderCloud::doLM() {
    // Booked before the check, so the chain goes on while the cloud merely drifts. Three bolts of
    // 0.1 s are over well before the next call.
    delay(&thunderCloud::doLM, 0.8f);
    if (goToTarget && lml && !lm.empty()) run(doLMRT());
}

Routine thunderCloud::doLMRT() {
    platform::Random& random = engine().random;
    auto anyDirection = [&] {
        return vec3(random.range(-0.5f, 0.5f), random.range(-0.5f, 0.5f), random.range(-0.5f, 0.5f));
    };
    lml->setActive(true);
    for (int bolt = 0; bolt < 3; ++bolt) {
        const SceneObject* anchor = lm[random.range(0, static_cast<int>(lm.size()))];
        auto* line = lml->get<platform::LineRenderer>();
        if (anchor && line) {
            const vec3 way = platform::normalized(anyDirection()) * 0.25f;
            line->points.assign(4, anchor->position());
            // The points lie 0.25 units apart in a row; only the middle two are then shifted,
            // which bends the line between fixed ends.
            for (int i = 1; i < 4; ++i) line->points[i] += way * static_cast<float>(i);
            line->points[1] += anyDirection();
            line->points[2] += anyDirection();
        }
        co_await seconds(0.1f);
    }
    lml->setActive(false);
}

}  // namespace game
