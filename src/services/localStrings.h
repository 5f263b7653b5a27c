#pragma once

#include <string>

#include "core/game.h"

namespace game {

/// The texts of a gameplay scene that several rules share, in the player's language (tag "localStrings"), and the
/// choice of that language at the start of the game.
class localStrings : public Component {
public:
    std::string alienMissionString = "alien invasion";
    std::string completedString = "completed";  ///< follows the name of what was completed
    std::string titleString = "collect all title letters";
    std::string livingString = "living on the edge";
    std::string brString = "bank robbery";
    std::string soakedString = "soaked";
    std::string worldString = "around the world";
    std::string swimString = "swim swim swim";
    std::string defuserString = "the defuser";
    std::string hunterString = "alien hunter";
    std::string garbageString = "garbageman";
    std::string roboString = "look for my robocar";
    std::string stuntString = "perform a stunt";

    /// Asks everything in the scene that holds texts to look them up again.
    void translateStrings();

    void onStart() override;

private:
    Routine setLanguage();
};

}  // namespace game
