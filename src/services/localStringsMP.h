/*
 * Holds the texts of the online mode as plain strings that other code can read directly. They
 * start out in English and are replaced through the same call that every other holder of texts
 * answers, so a change of language needs no special case for this class.
 */
#pragma once

#include <string>

#include "core/game.h"
#include "core/translated.h"

namespace game {

/// The texts of the online mode in the player's language (tag "gameSettings", kept across scenes).
class localStringsMP : public Component, public Translated {
public:
    std::string creditsString = "credits";
    std::string yourIDString = "your id";
    // A whole phrase, with its own entry 185; the single word for the status further down has
    // entry 205.
    std::string invitedString = "invited you to play a game";
    std::string startingInString = "starting in";
    std::string gameStartingInString = "game starting in";
    std::string secondsString = "seconds";
    std::string meString = "me";
    std::string unlimitedString = "unlimited";
    std::string waitingForString = "waiting for players";
    std::string inviteString = "invite";
    std::string ingameString = "in game";
    std::string offlineString = "offline";
    std::string invitedStatusString = "invited";
    std::string timeUpString = "time is up";
    std::string gameAlreadyStarted = "game already started";
    std::string partyFullString = "party is full";
    std::string bronze = "bronze";
    std::string silver = "silver";
    std::string gold = "gold";
    std::string platinum = "platinum";
    std::string diamond = "diamond";

    void translateStrings() override;
};

}  // namespace game
