/*
 * Fills one card of the quest book and passes the press of its key on to the questManager.
 * setupQuest() must come first, because claimQuest() knows the quest just by the number and kind
 * stored there.
 */
#include "progression/setupQuestScript.h"

#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/spriteImage.h"
#include "progression/questManager.h"

namespace game {

namespace {

// A missing picture, or one without a sprite, is passed over.
void show(SceneObject* picture, std::string_view sprite) {
    if (auto* image = picture ? picture->get<platform::SpriteImage>() : nullptr)
        image->sprite = image->engine().interface.sprites.find(sprite);
}

}  // namespace

setupQuestScript::setupQuestScript() {
    offer("claimQuest", &setupQuestScript::claimQuest);
}

void setupQuestScript::setupQuest(const QuestCard& card) {
    questID_ = card.id;
    claimMain_ = card.isMain;
    const bool isReady = card.look == QuestCard::ready;
    const std::string reward = "reward." + std::to_string(card.rewardLevel);

    questName.write(card.name);
    questSlider.value(card.share);
    sliderProgressText.write(card.progress);
    show(sliderFill, reward + ".bar");
    show(&object(), isReady ? "card.mine" : "card");
    // Secret cards are the faintest and claimed ones a little dimmed, while ready and counting
    // ones are fully visible.
    get<platform::CanvasGroup>()->alpha = card.look == QuestCard::secret    ? 0.4f
                                          : card.look == QuestCard::claimed ? 0.7f
                                                                            : 1;

    // Exactly one of the two keys is shown, and both are set each time, so a card can be filled
    // anew.
    canClaimButton.show(isReady);
    cantClaimButtons.show(!isReady);
    platform::setFace(*canClaimButton->get<platform::Selectable>(), reward + ".key");
    show(canClaimButton->findNamed("icon"), reward);
    SceneObject* present = cantClaimButtons->findNamed("icon");
    // A claimed card bears a mark in full strength in place of the present. On others the present
    // is pale, as it can't be opened.
    show(present, card.look == QuestCard::claimed ? "toggle.mark" : reward);
    present->get<platform::SpriteImage>()->colour.a = card.look == QuestCard::claimed ? 1 : 0.45f;
}

void setupQuestScript::claimQuest() {
    auto* quests = find<questManager>("questManager");
    if (!quests) return;
    // Main and side quests are both numbered from 0, so the number alone doesn't say which is
    // meant. Timed gifts go the way of side quests with their negative numbers.
    claimMain_ ? quests->questDoneMain(questID_) : quests->questDone(questID_);
}

}  // namespace game
