/*
 * Feeds the character column of the selection screen: names and stats come from the character
 * table, while the store tells which skin each figure wears.
 */
#include "collection/selection/personSelector.h"

#include <algorithm>

#include "avatar/dressedCharacter.h"
#include "people/characterTable.h"
#include "services/translate.h"

namespace game {

namespace {

// In the order of the card's stat bars; describe reads one entry for each stat in EntryCard.
constexpr float (*stats[])(const CharacterStats&) = {
    [](const CharacterStats& character) { return character.maxSpeed; },
    [](const CharacterStats& character) { return character.swimTime; },
    [](const CharacterStats& character) { return static_cast<float>(character.health); }};

}  // namespace

EntryCounts personSelector::counts() const {
    return engine().tables.get<CharacterTable>().counts();
}

EntryCard personSelector::describe(const CollectionPick& pick) const {
    const auto& table = engine().tables.get<CharacterTable>();
    const CharacterStats& character = table[pick.rarity][pick.number];
    EntryCard card{
        .name = character.name, .description = translatedNow(engine(), character.description), .hasStats = true};
    for (size_t i = 0; i < card.stats.size(); ++i) {
        float best = 0;
        for (const auto& row : table)
            for (const CharacterStats& other : row) best = std::max(best, stats[i](other));
        // Bars show a share of the best in the whole table: health 150 against a best of 200 gives
        // 0.75. At least one character needs more than zero.
        card.stats[i].value = stats[i](character) / best;
    }
    return card;
}

// Skins are numbered like the levels that open them, so reaching level 2 puts on skin 2 for both
// sides.
void personSelector::storeGain(const CollectionPick& pick, int level) {
    engine().store.set(keys::robberSkin(pick.rarity, pick.number), level);
    engine().store.set(keys::policeSkin(pick.rarity, pick.number), level);
}

SceneObject* personSelector::make(const CollectionPick& pick) const {
    return makeCharacter(scene(), storedCharacter(engine().store, pick));
}

void personSelector::dress(SceneObject& model, const CollectionPick& pick) const {
    putOn(model, storedCharacter(engine().store, pick));
}

}  // namespace game
