#pragma once

#include <optional>
#include <vector>

#include "core/prize.h"

namespace game {

/// What a turn of the prize machine brings, without the machine.
struct PrizeDraw {
    int kansCommon = 55, kansRare = 28, kansEpic = 13;        ///< % of the turns; the rest is legendary
    int kansUpgrade = 33, kansVehicle = 33, kansPerson = 33;  ///< all three come while these sum to 99 or less

    // For trials: what every turn brings, whatever is drawn.
    bool forceItem = false;
    int forceRarity = 1;  ///< 1 common .. 4 legendary
    int forceResult = 4;  ///< 1 a card, 2 a vehicle, 3 a character, 4 all of them
    int forceNumber = 0;  ///< which vehicle and which character

    struct Won {
        Prize prize;
        bool isNew = true;  ///< false: the player had it already and got a card for it
    };
    struct Turn {
        int rarity = 0;        ///< 0 common .. 3 legendary
        std::vector<Won> won;  ///< a single thing, or card, vehicle and character; none when a trial forces nonsense
    };

    /// Takes the price and gives the prizes, in one: whoever ends the game now has paid and got them. None, and nothing
    /// happens, for whom the price is too high; a video makes up for what is missing.
    std::optional<Turn> turn(Engine& engine, bool paidByVideo = false) const;

    int drawRarity(Engine& engine) const;  ///< by the chances alone
};

}  // namespace game
