/*
 * Plays a staged scene for a fixed time and reports through a callback whether it was watched to
 * the end. The provider spawns the screen and hands the callback to begin(); from then on
 * onFrame() runs the clock, the display and the staging. Running out of time, leaving early and
 * removal of the object all lead to end(), which reports once.
 */
#include "ui/gameClip.h"

#include <cmath>

#include "platform/input/backKey.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/spriteImage.h"
#include "services/inputReminder.h"

namespace game {

using platform::lerp;

void clipProvider::show(const VideoPay& pay, std::function<void(bool earned)> closed) {
    SceneObject* film = scene().spawn(engine().resources.load("screens/gameClip"));
    // Without the screen the caller still gets his answer, as not earned.
    if (!film) return closed(false);
    film->get<gameClip>()->begin(pay, std::move(closed));
}

gameClip::gameClip() {
    offer("stop", &gameClip::stop);
}

void gameClip::begin(const VideoPay& pay, std::function<void(bool earned)> closed) {
    closed_ = std::move(closed);
    clipPays.write(pay.text);
    clipPayIcon->get<platform::SpriteImage>()->sprite = engine().interface.sprites.find(pay.icon);
    cover_.put(*clipScreen->get<platform::Canvas>());
}

void gameClip::onFrame() {
    time_ += engine().clock.realFrameTime();
    // Checked before the back key, so a press in the last frame still pays.
    if (time_ >= length) return end(true);
    if (platform::wentBack(engine().input)) return stop();
    if (const auto* hands = find<inputReminder>("inputReminder"); hands && hands->lsaInput) clipClose.select();
    // Rounded up, so the display reads 1 until the end and not 0 for the last second.
    clipSeconds.write(std::to_string(static_cast<int>(std::ceil(length - time_))));
    if (auto* ring = clipRing->get<platform::SpriteImage>()) ring->fillAmount = 1 - time_ / length;
    film();
}

void gameClip::film() {
    const float way = speed * engine().clock.realFrameTime();
    for (SceneObject* piece : land->children()) {
        vec3 place = piece->localPosition();
        place.z -= way;
        // Adding the whole length, instead of setting a fixed place, keeps the distances between
        // the pieces: at length 48, -24.3 becomes 23.7.
        if (place.z < -landLength / 2) place.z += landLength;
        piece->setLocalPosition(place);
    }
    float number = 0;
    for (SceneObject* car : cars->children()) {  // each drives a line of its own
        const float phase = time_ * (0.9f + 0.13f * number) + 2 * number;
        const vec3 place = car->localPosition();
        car->setLocalPosition({1.1f * std::sin(phase) + (number - 1) * 0.9f, place.y, place.z});
        // The cosine follows the slope of the sine above, so a car points to the side it is
        // drifting to.
        car->setLocalRotation(platform::yawRotation(9 * std::cos(phase)));
        ++number;
    }
    // The whole part picks the shot and the fraction the way along it: with four shots in 12 s,
    // 7.5 s gives 2.5, halfway through shots[2].
    const float part = time_ / length * static_cast<float>(shots.size());
    const Shot& shot = shots[std::min(static_cast<size_t>(part), shots.size() - 1)];
    const vec3 from = lerp(shot.from, shot.to, part - std::floor(part));
    eye->setLocal(from, platform::lookRotation(shot.lookAt - from));
}

void gameClip::stop() {
    constexpr float reading = 0.35f;  // s
    if (!clipWarning.isShown()) warnedAt_ = time_;
    clipWarning.show(true);
    // The call that brings up the warning can't end the film, as warnedAt_ is then the current
    // time. Warned at 3.0 s, a press at 3.2 s is ignored and one at 3.4 s leaves.
    if (time_ > warnedAt_ + reading) end(false);
}

void gameClip::end(bool earned) {
    // Taking the callback out first makes any further call do nothing, such as the one from
    // onRemove() when the object goes. It is called last, from a local, so it doesn't depend on
    // this object any more.
    const auto closed = std::exchange(closed_, {});
    if (!closed) return;
    cover_.lift();
    engine().interface.selection.clear();
    object().destroy();
    closed(earned);
}

}  // namespace game
