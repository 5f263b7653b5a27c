#pragma once

#include <string>

#include "core/game.h"
#include "core/quests.h"

/// Whoever sees a deed tells it here, and need not know who counts it. Where nobody does, nothing happens.
namespace game {

void tellDeed(const Scene& scene, int mainQuest);  ///< one of the `mainQuests`
void tellProgress(const Scene& scene, int sideQuest, int amount);
void tellNews(const Scene& scene, std::string text, bool isGood);  ///< the banner at the top of the screen

/// Who listens (tag "questManager").
class DeedListener {
public:
    virtual ~DeedListener() = default;

    virtual void onDeed(int mainQuest) = 0;
    virtual void addSideQuestProgress(int questID, int amount) = 0;
    virtual void showNotification(std::string notification, bool good) = 0;
};

}  // namespace game
