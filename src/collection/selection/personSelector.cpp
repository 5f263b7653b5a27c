#include "collection/selection/personSelector.h"

#include <algorithm>
#include <iterator>

#include "avatar/dressedCharacter.h"
#include "people/characterTable.h"
#include "services/translate.h"

namespace game {

namespace {

constexpr float (*stats[])(const CharacterStats&) = {
    [](const CharacterStats& character) { return character.maxSpeed; },
    [](const CharacterStats& character) { return character.swimTime; },
    [](const CharacterStats& character) { return static_cast<float>(character.health); }};

/// Ideas that tell what a character can do exist in every language.
struct Idea {
    CollectionPick of;
    int text;  // in the string table
};
constexpr Idea ideas[] = {{{keys::rare, 1}, 36},       {{keys::rare, 11}, 41},      {{keys::epic, 7}, 33},
                          {{keys::legendary, 0}, 149}, {{keys::legendary, 1}, 150}, {{keys::legendary, 2}, 151},
                          {{keys::legendary, 3}, 152}, {{keys::legendary, 4}, 34},  {{keys::legendary, 5}, 153},
                          {{keys::mystery, 2}, 37}};

}  // namespace

EntryCounts personSelector::counts() const {
    return engine().tables.get<CharacterTable>().counts();
}

EntryCard personSelector::describe(const CollectionPick& pick) const {
    const auto& table = engine().tables.get<CharacterTable>();
    const CharacterStats& character = table[pick.rarity][pick.number];
    EntryCard card{.name = character.name, .description = character.description, .hasStats = true};
    if (const auto* idea = std::ranges::find(ideas, pick, &Idea::of); idea != std::end(ideas))
        card.description = translatedNow(engine(), idea->text, character.description);
    for (size_t i = 0; i < card.stats.size(); ++i) {
        float best = 0;
        for (const auto& row : table)
            for (const CharacterStats& other : row) best = std::max(best, stats[i](other));
        card.stats[i].value = stats[i](character) / best;
    }
    return card;
}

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
