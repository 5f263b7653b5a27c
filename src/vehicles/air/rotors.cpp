/*
 * Leads one speed towards a goal and hands it to the props and to the pitch of the sound. spinUp()
 * and runDown() set only the goal, which onFrame() approaches; setSpeed() sets both and so jumps.
 */
#include "vehicles/air/rotors.h"

#include "platform/audio/audioSource.h"
#include "vehicles/air/propScript.h"

namespace game {

void rotors::onCreate() {
    for (propScript* prop : object().allInChildren<propScript>(true)) props_.emplace_back(prop);
    if (props_.empty()) engine().log.warning("this aircraft has no rotor");
}

void rotors::onEnable() {
    show();
}

void rotors::setSpeed(float speed) {
    speed_ = goal_ = speed;
    show();
}

void rotors::onFrame() {
    if (speed_ == goal_) return;
    constexpr float spinsUp = 80;
    // By default, 0 to 50 takes 0.625 s, and back 2.5 s.
    speed_ = platform::moveTowards(speed_, goal_, (goal_ > speed_ ? spinsUp : runsDown) * engine().clock.frameTime());
    show();
}

void rotors::show() {
    for (propScript* prop : props_)
        if (prop) prop->snelheid = speed_;
    if (!propSound) return;
    propSound->pitch = share();
    if (speed_ > 0 && !propSound->isPlaying()) propSound->play();
    if (speed_ == 0) propSound->stop();
}

}  // namespace game
