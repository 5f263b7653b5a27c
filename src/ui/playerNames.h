#pragma once

#include <set>
#include <string>
#include <vector>

#include "core/game.h"
#include "platform/random.h"

namespace game {

/// The words that made-up players are named with, in `engine().tables`.
struct NameWords {
    std::vector<std::string> prefixes, colours, names;
    std::vector<std::string> wholeNames;  ///< stand by themselves
};

/// Makes up names of players. No word comes twice, as long as there are enough.
class PlayerNames {
public:
    PlayerNames(const NameWords& words, platform::Random& random) : words_(words), random_(random) {}

    std::string next();

private:
    const std::string& pickFree(const std::vector<std::string>& words);
    bool append(std::string& name, const std::string& part);
    bool chance(int percent) { return random_.range(0, 100) < percent; }

    const NameWords& words_;
    platform::Random& random_;
    std::set<std::string> used_;
};

}  // namespace game
