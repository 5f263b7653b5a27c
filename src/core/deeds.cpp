/*
 * Passes each report on to the scene's `DeedListener`, which is looked up anew at every call, so
 * no pointer is kept here.
 */
#include "core/deeds.h"

namespace game {

namespace {
DeedListener* listener(const Scene& scene) {
    return scene.find<DeedListener>("questManager");
}
}  // namespace

void tellDeed(const Scene& scene, int mainQuest) {
    if (auto* quests = listener(scene)) quests->onDeed(mainQuest);
}
void tellProgress(const Scene& scene, int sideQuest, int amount) {
    if (auto* quests = listener(scene)) quests->addSideQuestProgress(sideQuest, amount);
}
void tellNews(const Scene& scene, std::string text, bool isGood) {
    // The text is moved from only when there is a listener.
    if (auto* quests = listener(scene)) quests->showNotification(std::move(text), isGood);
}

}  // namespace game
