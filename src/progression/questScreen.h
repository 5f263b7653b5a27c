#pragma once

#include "core/game.h"
#include "core/layoutFields.h"
#include "progression/questBook.h"
#include "progression/setupQuestScript.h"

namespace platform {
class GridLayout;
class Selectable;
}  // namespace platform

namespace game {

class questManager;

/// The screen of the quest book: a tab for main quests, one for side quests and gifts. What is ready stands first.
class questScreen : public Component, public LayoutFields {
public:
    questScreen();
    void goToMainQuests();
    void goToSideQuests();
    void build();  ///< lists everything afresh, and puts the focus on what is ready

    void onEnable() override;
    void onFrame() override;
    void onLateFrame() override;

private:
    void arrangeCards(platform::GridLayout& grid);
    void openTab(bool mainQuests);
    void showTab(const LayoutField& tab, const LayoutField& badge, bool isOpen, int waiting);
    void listMainQuests(const QuestBook& book);
    void listSideQuests(const QuestBook& book);
    void listGifts(bool ready);
    void add(QuestCard card, int id, bool isMain);
    SceneObject* addRow(const std::string& path);
    bool usesKeys() const;
    const LayoutField* wayBack() const;
    void leadKeys();

    LayoutField mainQuestButton{this, "mainQuestButton"};
    LayoutField sideQuestButton{this, "sideQuestButton"};
    LayoutField notyMain{this, "notyMain"};
    LayoutField notySide{this, "notySide"};
    LayoutField questContentHolder{this, "questContentHolder"};  // the cards

    Ref<questManager> quests_;
    Ref<platform::Selectable> firstReady_;
    bool isUpright_ = false;  // the list is arranged for such a screen
    bool usesKeys_ = false;   // keys had the selection in the last frame
};

}  // namespace game
