/*
 * Shows one reward in one of three states and hands a tap on to the season pass, with the slot,
 * level and track that setUp() stored. openReward() changes nothing in the slot itself; showing it
 * as claimed takes another setUp().
 */
#include "progression/passRewardBtn.h"

#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/spriteImage.h"
#include "progression/battlePassManager.h"

namespace game {

passRewardBtn::passRewardBtn() {
    offer("openReward", &passRewardBtn::openReward);
}

void passRewardBtn::setUp(int slot, int level, bool ofPro, State state) {
    giftID_ = slot;
    rewardLevel_ = level;
    isPro_ = ofPro;
    const std::string look = "reward." + std::to_string(level);
    auto& button = *present->get<platform::Selectable>();
    platform::setFace(button, look + ".key");
    // With no separate look for the disabled state, a present still ahead keeps its face and is
    // only dimmed by the alpha below.
    button.looks.disabled = nullptr;
    button.interactable = state == State::ready;
    present->findNamed("icon")->get<platform::SpriteImage>()->sprite = engine().interface.sprites.find(look);
    get<platform::CanvasGroup>()->alpha = state == State::ahead ? 0.4f : 1;
    present.show(state != State::claimed);
}

bool passRewardBtn::isReady() const {
    return present.isShown() && present->get<platform::Selectable>()->interactable;
}

void passRewardBtn::openReward() {
    if (auto* pass = find<battlePassManager>("seasonPass")) pass->openReward(rewardLevel_, isPro_, giftID_);
}

}  // namespace game
