#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/game.h"
#include "core/layoutFields.h"
#include "core/translated.h"

namespace game {

/// The activity events (tag "activityEventManager"): zombies, race, tank contract, army tank, fires, clown, plane, duel
/// and bank robbery. One runs at a time, against a timer or a race.
class ActivityEventManager : public Component, public LayoutFields, public Translated {
public:
    bool eventActive = false;  ///< an event runs
    bool zombie = false;       ///< kind: zombie outbreak
    bool circuit = false;      ///< kind: race
    bool contract = false;     ///< kind: tank contract
    bool fire = false;         ///< kind: fire fighting
    bool bank = false;         ///< kind: bank robbery
    int score = 0;             ///< points of the event, paid into the run at its end
    int timeLeft = 0;          ///< s

    std::vector<vec2> targetPoints;            ///< route of the race in cells, from the finish on; from the world map
    std::vector<vec3> firePositionsList;       ///< where it may burn; from the world map
    std::array<Ref<SceneObject>, 6> raceCars;  ///< in the order of the grid; from the traffic
    std::array<Ref<SceneObject>, 6> fireObjects;  ///< the fires of the event
    std::vector<Template> zombieChar{nullptr};    ///< what comes out as zombies; the traffic sets the first
    Ref<SceneObject> sportCopCar;                 ///< the police car that the bank robbery began with

    LayoutField activityGuiObj{this, "activityGuiObj"};        ///< the event's panel
    LayoutField activityScore{this, "activityScore"};          ///< its points
    LayoutField activityTimer{this, "activityTimer"};          ///< its time, place or outcome
    LayoutField activityRightText{this, "activityRightText"};  ///< its progress
    LayoutField copStars{this, "copStars"};                    ///< the wanted stars

    // --- starts, called by the event's vehicle when the player first gets in
    void activateZombieEvent(int i, int j);  ///< the vehicle's cell
    void activateCircuitEvent();
    void activateContractEvent();
    void activateArmyEvent();
    void activateFireEvent(SceneObject& fireTruck);
    void activateClownEvent();
    void activatePlaneEvent();
    void activateCowboyEvent();
    void activateBankEvent();

    // --- progress
    void addScore(int amount);
    void loadZombieChars();        ///< fills the pool of zombies
    void smashZombie();            ///< one was knocked down
    void failZombies();            ///< the vehicle of the outbreak was wrecked
    void blusFire(int fireCount);  ///< a fire is out, the fireCount-th
    void addCopDestroyedByTank();
    void rewardCowboyEvent();

    // --- outcomes
    void succeedMission(std::string missionName, int missionID);  ///< won; the main quest of that number is done
    void failMission();

    void translateStrings() override;
};

}  // namespace game
