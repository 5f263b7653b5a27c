#pragma once

#include <string>

#include "core/collectionTable.h"
#include "core/game.h"

namespace game {

/// What single characters can do and most can't; a row adds them up.
namespace knacks {
enum Knack : unsigned {
    duels = 1 << 0,         ///< is challenged to a duel
    hasLostRobot = 1 << 1,  ///< looks for his robot car
    isClown = 1 << 2,       ///< may drive the clown's car
    doesStunts = 1 << 3,    ///< his parachute opens early and is fast; may leave a car in the air
    sails = 1 << 4,         ///< faster in boats
    isMailed = 1 << 5,      ///< care packages come twice as often
    defuses = 1 << 6,       ///< unharmed by mines
    throwsRocks = 1 << 7,
    fightsTank = 1 << 8,  ///< has a contract to fulfil in the army's tank
};
}  // namespace knacks

/// What one character of the collection is and can do.
struct CharacterStats {
    std::string name;         ///< shown on the selection screen, in no language
    std::string description;  ///< what it is about, in English
    int gender = 0;           ///< its voice: 0 male, else female
    float maxSpeed = 6;       ///< units/s on foot, less 0.5
    float swimTime = 10;      ///< s of breath; who has more swims faster
    int health = 5;           ///< hearts, 10 at most
    unsigned abilities = 0;   ///< its `knacks`
    bool can(knacks::Knack knack) const { return abilities & knack; }
};

/// The characters of the collection, in `engine().tables`: the one list for all who show, count or draw them.
struct CharacterTable : CollectionTable<CharacterStats> {};

/// Whether the character that the player has chosen can do that; whoever lets the dice choose has chosen none.
bool chosenCan(const Engine& engine, knacks::Knack knack);

}  // namespace game
