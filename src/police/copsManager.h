#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "core/layoutFields.h"
#include "world/gridListener.h"

namespace game {

class Run;
struct Officer;
struct PoliceUnit;

/// The police as a whole: the wanted level with its stars, the pools of units and officers, and how many of each are
/// out. Found by the tag "copsManager"; `unitPlaces` stands beside it.
class copsManager : public GridListener, public LayoutFields {
public:
    int currentLevel = 0;            ///< stars; 0 before the run, only ever rises during it
    int maxPossibleLevel = 10;       ///< stars; a step from here on is refused
    int maxTotalCopCharsActive = 5;  ///< officers on foot that may be out at once
    bool disableCops = false;        ///< no unit is asked for or placed
    bool canBlink = true;            ///< the row of stars may blink; off during most activity events
    bool starsBlinking = false;      ///< the row blinks after a change of level
    bool isHoover = false;           ///< the chosen vehicle is the hovercraft, which police boats may chase
    float voiceTimer = 0;            ///< s of game time of the last words from a car; all share one voice
    Ref<SceneObject> royaleWanted;   ///< online: the wanted player that this game's police hunt
    Ref<Run> gameManager;

    SceneObject* hunted() const;     ///< whom all of them pursue; none where nobody is near
    SceneObject* underFire() const;  ///< the same, but nobody after the end of a run

    void addStar();      ///< one star more
    void startRoyale();  ///< online: the match begins with two stars
    void nextRoyale();   ///< online: two stars more
    /// Works out which units the level asks for, sends outdated ones away and tops up. Runs every second by itself.
    void setArmyLevel();

    /// The player changed vehicle: officers who walk to the door of the old one give that up.
    void leaveOldVehicle();
    void setNewVehicleTarget(SceneObject* /*newTarget*/) { leaveOldVehicle(); }  ///< its first name
    /// The world jumped at the edge of the map: everyone who is out jumps with it (units).
    void moveAllObjects(float xDir, float zDir);
    /// Everyone vanishes, and nobody comes before `disableCops` is cleared.
    void disableActiveCops();

    // Officers who step out of a vehicle or slide down a rope; the faction is "police", "swat", "tli", "army", "alien"
    // or "rocketMan".
    bool isAvailable(std::string_view typeOfChar) const;
    SceneObject* getCharacter(std::string_view typeOfChar, bool hangOut);  ///< active now; none when all are out

    void onCreate() override;
    void onCarriedRound(const vec3& way) override;

private:
    struct UnitPool {
        const PoliceUnit* unit;
        int activeAmount = 0;  // wanted now
        std::vector<Ref<SceneObject>> units;
    };
    struct OfficerPool {
        const Officer* kind;
        bool isSpare;  // for one who goes after a player on foot, whoever else is out
        std::vector<Ref<SceneObject>> officers;
    };

    void cacheCOPS();
    void cacheCopCharacters();
    void checkCopsLevel();
    void removeUnNeeded();
    bool joinMatch();
    bool shouldUseBoat() const;
    void topUp(const UnitPool& pool);
    void topUp(const OfficerPool& pool);
    void placeOfficer(const OfficerPool& pool, const std::optional<vec3>& place);
    void placeObject(const UnitPool& pool);
    SceneObject* sendOut(const OfficerPool& pool, bool hangOut);
    bool isPlayers(const SceneObject* unit) const;
    bool shouldMakeMainOfficer() const;

    // copsManager_stars.cpp
    bool raiseLevel(int steps);
    void positionStars();
    void blinkStars();
    void blinkOFF();
    void blinkON();
    void stopBlinking() { starsBlinking = false; }
    Routine addVignette();

    std::vector<UnitPool> pools_;
    std::vector<OfficerPool> officerPools_;
    LayoutField stars{this, "stars"};  // the row, a child for each star
};

}  // namespace game
