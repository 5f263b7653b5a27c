#include "progression/pickups/titleLetterTrigger.h"

#include <glm/geometric.hpp>

#include "managers/cameraScript.h"
#include "managers/gameManager.h"
#include "managers/questManager.h"
#include "services/localStrings.h"
#include "services/soundManager.h"

namespace game {

/// Left behind, it may lie somewhere else.
void titleLetterTrigger::onFrame() {
    constexpr float seen = 50;  // units
    const auto* camera = find<cameraScript>("MainCamera");
    const SceneObject* player = camera ? camera->mainCar.get() : nullptr;
    if (!player || glm::distance(player->position(), object().position()) <= seen) return;
    if (auto* quests = find<questManager>("questManager")) quests->lastAdded = questManager::noLetter;
    object().destroy();
}

void titleLetterTrigger::onTrigger(Collider& collider) {
    const auto* run = find<gameManager>("gameManager");
    auto* quests = find<questManager>("questManager");
    if (!run || !quests || object().isDestroyed() || !run->isPlayer(collider)) return;
    constexpr std::string_view key = "mainQuestProgress0";
    const size_t collected = engine().store.getInt(key) + 1;
    engine().store.set(key, static_cast<int>(collected));

    std::string news;
    const auto* texts = find<localStrings>("localStrings");
    if (collected >= titleLetters.size() && texts) news = texts->titleString + " " + texts->completedString;
    if (collected < titleLetters.size())
        for (size_t i = 0; i < collected; ++i) {
            constexpr size_t firstWord = 6;
            news += titleLetters[i];
            news += i + 1 == firstWord ? "    " : " ";
        }
    quests->showNotification(news, true);
    if (auto* sounds = find<soundManager>("soundManager")) sounds->playSingle("titleLetter", 1);
    object().destroy();
}

}  // namespace game
