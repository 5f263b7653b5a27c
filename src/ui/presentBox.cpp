/*
 * Shows either a closed box or what came out of it. close() has to come before slideIn() or
 * swell(), since it switches on the object whose animator they play. Both close() and burst()
 * begin with clear(), so an earlier prize does not stay beside the new one.
 */
#include "ui/presentBox.h"

#include "platform/animation/animator.h"
#include "platform/render/particleSystem.h"
#include "services/sounds.h"
#include "ui/prizeModel.h"

namespace game {

void presentBox::clear() {
    boxes->setActive(false);
    if (prize_) prize_->destroy();
}

void presentBox::close(int level) {
    clear();
    boxes->setActive(true);
    const auto& looks = boxes->children();
    // A level without a child of that index leaves no look active.
    for (size_t look = 0; look < looks.size(); ++look) looks[look]->setActive(static_cast<int>(look) == level);
}

void presentBox::move(std::string_view way, std::string_view sound) {
    boxes->get<platform::Animator>()->play(way);
    playSound(scene(), sound);
}

void presentBox::slideIn() {
    move("slides", "slide");
}

void presentBox::swell() {
    move("swells", "balloon");
}

void presentBox::burst(const std::optional<Prize>& prize) {
    clear();
    playSound(scene(), "balloonPop");
    for (auto* paper : confetti->allInChildren<platform::ParticleSystem>()) paper->play();
    if (prize) prize_ = makePrizeModel(scene(), *prize);
    if (!prize_) return;
    prize_->setPosition(object().position());
    // Starts tiny, and turningPrize grows it to prizeSize.
    prize_->setLocalScale(vec3(0.01f));
    prize_->add<turningPrize>().size = prizeSize;
}

}  // namespace game
