/*
 * Lets the player collect a title letter, or removes it when he is more than 50 units away.
 * Collecting raises the stored quest progress, which also decides the letter that questManager
 * spawns next.
 */
#include "progression/pickups/titleLetterTrigger.h"

#include <glm/geometric.hpp>

#include "core/quests.h"
#include "core/run.h"
#include "progression/questManager.h"
#include "services/cameraScript.h"
#include "services/sounds.h"

namespace game {

/// Left behind, it may lie somewhere else.
void titleLetterTrigger::onFrame() {
    constexpr float seen = 50;  // units
    const auto* camera = find<cameraScript>("MainCamera");
    const SceneObject* player = camera ? camera->mainCar.get() : nullptr;
    if (!player || glm::distance(player->position(), object().position()) <= seen) return;
    // Without this reset addTitleLetter would take the same letter for already placed and not
    // spawn it again.
    if (auto* quests = find<questManager>("questManager")) quests->lastAdded = questManager::noLetter;
    object().destroy();
}

void titleLetterTrigger::onTrigger(Collider& collider) {
    const auto* run = find<Run>("gameManager");
    auto* quests = find<questManager>("questManager");
    // A vehicle may touch with several colliders; the isDestroyed check keeps one letter from
    // counting twice.
    if (!run || !quests || object().isDestroyed() || !run->isPlayer(collider)) return;
    quests->countMainQuest(mainQuests::titleLetters);
    // Read after counting, so the new letter is included: 7 gives "H U B C A P", a wider gap, then
    // "H".
    if (const size_t collected = engine().store.getInt(keys::mainQuestProgress(mainQuests::titleLetters));
        collected < titleLetters.size()) {
        constexpr size_t firstWord = 6;
        std::string news;
        for (size_t i = 0; i < collected; ++i) {
            news += titleLetters[i];
            news += i + 1 == firstWord ? "    " : " ";
        }
        quests->showNotification(news, true);
    }
    playSound(scene(), "titleLetter");
    object().destroy();
}

}  // namespace game
