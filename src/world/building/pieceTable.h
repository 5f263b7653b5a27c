#pragma once

#include <span>
#include <string_view>

namespace game {

/// Which parts of a piece take the colours of the level theme.
enum class Coat {
    none,
    ground,     ///< all but fences (tag "hek")
    boardwalk,  ///< all but planks (tag "vlonder")
    park,       ///< all, in the colours of the theme around the player
    border,     ///< only parts tagged "levelColor"
};

/// A name by which the world asks for a map piece.
struct PieceName {
    std::string_view name;
    std::string_view kind;  ///< the pool; some names share one
    Coat coat = Coat::none;
    bool isDressed = false;  ///< small objects may still stand on it from its last use
};

/// None when there is no such piece.
const PieceName* findPieceName(std::string_view name);

/// Small objects that are put on a piece when it is laid.
struct Dressing {
    enum class Chance {
        always,
        steady,  ///< the same online
        fewer,   ///< less often online
    };
    std::string_view piece;
    std::string_view object;  ///< kind of small object; empty: the "stoep" kinds by a second draw
    Chance chance = Chance::always;
    int percent = 100;
    bool keepsOffHelicopters = false;
    int fromRegion = 0, toRegion = 3;
};

std::span<const Dressing> allDressings();

/// The kinds of pieces that special areas are built of, with the path of their template.
struct SpecialKind {
    enum Owner { everyMap, mission, citySpecial };
    std::string_view name;
    Owner owner = everyMap;
    int area = 0;           ///< MissionArea::Kind or Special::Kind
    std::string_view path;  ///< a folder stands for all templates in it
    int amount = 0;         ///< copies made ahead; 0: one of each template in the folder
};
std::span<const SpecialKind> allSpecialKinds();

}  // namespace game
