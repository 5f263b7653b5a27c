/*
 * Makes a name by chance: a whole name, a bare number, or parts joined in the order prefix,
 * colour, word, number. Whole names, colours and words go into used_, which lasts as long as the
 * object, so later calls avoid them; prefixes and numbers may repeat.
 */
#include "ui/playerNames.h"

namespace game {

// After 50 used words in a row it takes whatever comes, so a used-up list cannot hang it. The list
// must not be empty.
const std::string& PlayerNames::pickFree(const std::vector<std::string>& words) {
    constexpr int patience = 50;
    const auto pick = [&]() -> const std::string& { return words[random_.range(0, static_cast<int>(words.size()))]; };
    for (int tries = 0; tries < patience; ++tries)
        if (const std::string& word = pick(); !used_.contains(word)) return word;
    return pick();
}

/// False when the name would become too long for its row.
bool PlayerNames::append(std::string& name, const std::string& part) {
    constexpr size_t longest = 29;
    // The space added below may make 30 characters, but next() trims it if it stays last.
    if (name.size() + part.size() > longest) return false;
    name += part;
    if (chance(20)) name += ' ';
    return true;
}

std::string PlayerNames::next() {
    std::string name;
    if (chance(10)) {
        name = pickFree(words_.wholeNames);
        used_.insert(name);
        return name;
    }
    if (chance(10)) return std::to_string(random_.range(213322, 4789999));

    const bool hasPrefix = chance(30) && append(name, words_.prefixes[random_.range(0, int(words_.prefixes.size()))]);
    bool hasColour = false;
    if (chance(20)) {
        const std::string& colour = words_.colours[random_.range(0, int(words_.colours.size()))];
        hasColour = !used_.contains(colour) && append(name, colour);
        if (hasColour) used_.insert(colour);
    }
    const std::string& word = pickFree(words_.names);
    if (append(name, word)) used_.insert(word);
    // With neither prefix nor colour a number is tried in 30 % + 70 % * 80 % = 86 % of cases, else
    // in 30 %.
    if (chance(30) || (!hasPrefix && !hasColour && chance(80))) append(name, std::to_string(random_.range(0, 999)));
    while (name.ends_with(' ')) name.pop_back();
    return name;
}

}  // namespace game
