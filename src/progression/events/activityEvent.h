#pragma once

#include <string>

#include "progression/events/ActivityEventManager.h"

namespace game {

/// One of the games against the clock, beside the `ActivityEventManager`, which begins and ends it.
class activityEvent : public Component {
public:
    /// What tells one game from another. Its texts are English, and known to the string table by their wording.
    struct Rules {
        Activity activity;
        const char* title;
        int quest;  ///< the main quest that a victory fulfils
        const char* won = "mission succeeded";
        int prize = 0;               ///< points for a victory
        const char* song = nullptr;  ///< of its own
        bool callsOffPolice = true;  ///< nobody else is after the player meanwhile
        bool needsVehicle = true;    ///< lost when that has sunk or is wrecked
        bool showsTime = true;       ///< the panel shows the seconds that are left
        float clockStarts = 2;       ///< s after the beginning
    };
    const Rules rules;
    Ref<SceneObject> vehicle;  ///< the one that it began with

    virtual int duration() const = 0;                   ///< s
    virtual bool canBegin() const { return true; }      ///< the streets have all that it needs
    virtual void begin() {}                             ///< the player sits in its vehicle
    virtual void play() {}                              ///< each frame until it is won or lost
    virtual SceneObject* goal() { return nullptr; }     ///< where the arrow points
    virtual bool isWonByTime() const { return false; }  ///< when the clock has run down
    virtual void end() {}                               ///< gives back what it took from the streets

protected:
    explicit activityEvent(const Rules& rules) : rules(rules) {}
    ActivityEventManager& events() const { return *get<ActivityEventManager>(); }
};

}  // namespace game
