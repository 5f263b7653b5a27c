#pragma once

#include <string_view>

#include "core/game.h"

namespace game {

class gameManager;

/// The police as a whole: the wanted level, the pools of units and officers, and how many of each are out.
/// Found by the tag "copsManager".
class copsManager : public Component {
public:
    int currentLevel = 0;            ///< stars; 0 before the run, only ever rises during it
    int maxPossibleLevel = 10;       ///< stars; a step from here on is refused
    int maxTotalCopCharsActive = 5;  ///< officers on foot that may be out at once
    bool disableCops = false;        ///< no unit is asked for or placed
    bool canBlink = false;           ///< the row of stars may blink; off during most activity events
    bool starsBlinking = false;      ///< the row blinks after a change of level
    bool isHoover = false;           ///< the chosen vehicle is the hovercraft, which police boats may chase
    Ref<SceneObject> royaleWanted;   ///< online: the wanted player that this game's police hunt
    Ref<game::gameManager> gameManager;

    void addStar();      ///< one star more
    void startRoyale();  ///< online: the match begins with two stars
    void nextRoyale();   ///< online: two stars more
    /// Works out which units the level asks for, sends outdated ones away and tops up. Runs every second by itself.
    void setArmyLevel();

    /// The player changed vehicle: everyone who is out hunts the new one.
    void setNewVehicleTarget(SceneObject* newTarget);
    /// The world jumped at the edge of the map: everyone who is out jumps with it (units).
    void moveAllObjects(float xDir, float zDir);
    /// Everyone vanishes, and nobody comes before `disableCops` is cleared.
    void disableActiveCops();

    // Officers who step out of a vehicle or slide down a rope; the faction is "police", "swat", "tli", "army", "alien"
    // or "rocketMan".
    bool isAvailable(std::string_view typeOfChar) const;
    SceneObject* getCharacter(std::string_view typeOfChar, bool hangOut);  ///< active now; none when all are out
};

}  // namespace game
