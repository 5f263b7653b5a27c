/*
 * Charges a bull bar over time, shows the charge as a ring that closes, and spends it in one
 * blast. onLateFrame() adds the charge and moves the bar whenever activeObject has changed, so
 * other code just sets that field. explode() scales blast, volume and pitch by the charge, then
 * starts again from zero with a short lock.
 */
#include "weapons/bullBar.h"

#include <algorithm>

#include "platform/audio/audioSource.h"
#include "platform/physics/physics.h"
#include "platform/render/lineRenderer.h"
#include "platform/render/particleSystem.h"
#include "weapons/blast.h"

namespace game {

void bullBar::onLateFrame() {
    if (!isActivated) return;
    powerValue_ = std::min(powerValue_ + engine().clock.frameTime() / reloadTime, 1.0f);
    if (activeObject != mountedOn_) mount();
    // The comparison with 1 is exact because the charge is capped at 1 above.
    glow->emitting = activeObject && powerValue_ == 1;
    bullBarImage->object().setActive(activeObject);
    if (activeObject) drawRing();
}

/// In front of the vehicle, as wide as it is.
void bullBar::mount() {
    mountedOn_ = activeObject;
    bar->setActive(activeObject);
    bar->setParent(activeObject, false);
    if (!activeObject) return;
    // Used as they are for a vehicle without a box collider.
    vec3 front(0, 0.55f, 1.9f), size(1.6f, 1, 1);
    for (const auto& part : activeObject->components())
        if (const auto* box = dynamic_cast<const platform::BoxCollider*>(part.get())) {
            // Half the box's length plus the offset of its middle: a box 4 long whose middle lies
            // 0.2 ahead puts the bar at 2.2.
            front.z = box->size().z / 2 + activeObject->toLocal(box->centre()).z;
            size.x = box->size().x;
            break;
        }
    bar->setLocal(front, platform::noRotation, size);
}

void bullBar::drawRing() {
    constexpr int corners = 32;
    constexpr float radius = 2.4f, above = 0.3f;
    const vec3 place = activeObject->position();
    // Half a charge gives 17 points, an arc of 180 degrees; a full one gives 33, the last falling
    // on the first to close the ring. Two is the least that makes a line.
    const int count = std::max(2, static_cast<int>(corners * powerValue_) + 1);
    bullBarImage->points.resize(count);
    for (int i = 0; i < count; ++i)
        bullBarImage->points[i] = vec3(place.x, above, place.z) +
                                  platform::yawDirection(activeObject->angles().y + 360.0f * i / corners) * radius;
    bullBarImage->startColour = bullBarImage->endColour = {1, 0.75f, 0.11f, 0.3f + 0.7f * powerValue_};
    glow->object().setPosition(place);
}

void bullBar::explode() {
    if (!canExplode_ || !activeObject) return;
    const vec3 place = activeObject->position();
    explosionParticles->object().setPosition(place);
    explosionParticles->play();
    bullBarSound->object().setPosition(place);
    bullBarSound->volume = powerValue_;
    bullBarSound->pitch = 1.5f - 0.5f * powerValue_;
    bullBarSound->play();
    // Taken before the reset, which sets the charge to zero.
    const Blast blast = blasts::bullBar.times(powerValue_);
    resetBullBar();  // first, since a wreck may hit again
    game::explode(scene(), place, blast);
}

void bullBar::resetBullBar() {
    powerValue_ = 0;
    canExplode_ = false;
    // With the usual 10 s, hits do nothing for 3.3 s; by then a bar in use is a third charged and
    // would do 66 of its 200 damage.
    delay(&bullBar::resetExplode, reloadTime / 3);
}

}  // namespace game
