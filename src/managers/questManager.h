#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/game.h"
#include "core/layoutFields.h"
#include "core/translated.h"

namespace game {

class pijlScript;

/// The quest book (tag "questManager"): main and side quests, their rewards and gifts, passengers, the title's letters,
/// and the banner at the top of the screen.
///
/// Progress is stored under "mainQuestProgress" and "sideQuestProgress" followed by the quest's number; what counts a
/// main quest writes its progress itself.
class questManager : public Component, public LayoutFields, public Translated {
public:
    struct mainQuest {
        std::string questName;     ///< English name, shown while languageID is -1
        int maxTarget = 1;         ///< progress that fulfils it; 999 and more: still to come
        int rewardLevel = 0;       ///< 0..4: look of its present
        bool isCharacter = false;  ///< the prize is a mystery character
        int unlockIdChar = 0;      ///< its number
        bool isVehicle = false;    ///< the prize is a mystery vehicle
        int unlockIdVeh = 0;       ///< its number
        int languageID = -1;       ///< entry of the name in the texts
    };
    struct sideQuest {
        std::string questName;  ///< English name, shown while languageID is -1
        int stepSize = 1;       ///< first target; each claim doubles it
        int maxTarget = 0;      ///< the quest ends when its target passes this; 0: never
        int rewardLevel = 0;    ///< 0..4: coins and look
        int languageID = -1;    ///< entry of the name in the texts
    };
    std::vector<mainQuest> mainQuests;  ///< scene value, by number
    std::vector<sideQuest> sideQuests;  ///< scene value, by number

    int unclamedAount = 0;            ///< rewards that wait
    bool isTransportingTaxi = false;  ///< a passenger is on board
    static constexpr int noLetter = 20;
    int lastAdded = noLetter;            ///< the letter of the title that lies in the world, by its number
    std::vector<Template> titleLetters;  ///< scene value: what they look like
    Ref<pijlScript> taxiArrow;           ///< leads to the passenger's destination
    std::string taxiString = "taxi driver";
    std::string busSting = "bus driver";

    /// The banner at the top of the screen; with a sound when it is good news.
    void showNotification(std::string notification, bool good);
    /// A main quest that one deed fulfils is done: stores it and tells of it, the first time only.
    void completeMainQuest(int questID, std::string_view name);

    void addSideQuestProgress(int questID, int amount);
    void checkQuests();        ///< refreshes the progress that follows from other things
    void checkNotification();  ///< counts the rewards that wait
    void setNotificationTime(int time);

    void setTaxiTarget(SceneObject& taxiObj, int taxiID);  ///< a passenger got in; quest 13 by bus, 17 by taxi
    void addTaxiProgress(int localQuestID);                ///< the passenger has arrived
    void endRide();                                        ///< he is out again, paid for or not

    void addTitleLetter(int i, int j);  ///< puts the letter that is due on a cell

    // --- screens
    void translateStrings() override;
    void updateReturnButton();
    void disableQuestGift();
    void resetButtonPosition();
    void enableMP();
    void disableMP();
    void questDoneMain(int questID);
    void questDone(int questID);
    void claimLeaderboard(int rank);

private:
    LayoutField questNotyAnimator{this, "questNotyAnimator"};  // the banner
    LayoutField questNotyText{this, "questNotyText"};
};

}  // namespace game
