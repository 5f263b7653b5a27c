#pragma once

#include <string>
#include <vector>

#include "core/deeds.h"
#include "core/layoutFields.h"
#include "core/translated.h"
#include "world/gridListener.h"

namespace game {

class pijlScript;

/// The quest book (tag "questManager"): whoever sees a deed tells it here. It also has the passengers, the title's
/// letters, and the banner at the top of the screen.
class questManager : public GridListener, public DeedListener, public Translated, public LayoutFields {
public:
    int unclamedAount = 0;            ///< rewards that wait
    bool isOnMainQuests = true;       ///< the tab that is open on the quest screen, or will be
    bool isTransportingTaxi = false;  ///< a passenger is on board
    static constexpr int noLetter = 20;
    int lastAdded = noLetter;            ///< the letter of the title that lies in the world, by its number
    std::vector<Template> titleLetters;  ///< scene value: what they look like
    Ref<pijlScript> taxiArrow;           ///< leads to the passenger's destination

    /// The banner at the top of the screen; with a sound when it is good news.
    void showNotification(std::string notification, bool good) override;

    // --- deeds, by the names in core/quests.h
    void onDeed(int mainQuest) override;  ///< takes it as one or as one of several, as the quest wants it
    /// It takes one deed. Tells of it the first time, or each time; some seconds later if something else comes first.
    void completeMainQuest(int questID, bool tellsEach = false, float tellsAfter = 0);
    /// It takes several: tells when they are enough, and of each one before if wanted.
    void countMainQuest(int questID, bool tellsEach = false);
    void addSideQuestProgress(int questID, int amount) override;

    void checkQuests();        ///< refreshes the progress that follows from other things
    void checkNotification();  ///< counts the rewards that wait
    void resetQuests();        ///< for trials: side quests begin anew

    void setTaxiTarget(SceneObject& taxiObj, int taxiID);  ///< a passenger got in; quest 13 by bus, 17 by taxi
    void addTaxiProgress(int localQuestID);                ///< the passenger has arrived
    void endRide();                                        ///< he is out again, paid for or not

    void addTitleLetter(int i, int j);  ///< puts the letter that is due on a cell
    void onSpawn(const TileSpawn& thing) override;

    // --- rewards, which come as presents
    void questDoneMain(int questID);
    void questDone(int questID);
    void claimLeaderboard(int rank);  ///< of the daily competition; its level, 0 to 4

    questManager();
    void onCreate() override;
    void translateStrings() override;  ///< a new scene, or language, begins with the tab where something waits

private:
    void tellCompleted(int questID);
    Routine tellCompletedAfter(float time, int questID);
    void refreshScreens();  // a reward was taken

    LayoutField questNotyAnimator{this, "questNotyAnimator"};  // the banner
    LayoutField questNotyText{this, "questNotyText"};
};

}  // namespace game
