/*
 * Looks up the character whose rarity and number the store holds; when the table has no such row,
 * the answer is no.
 */
#include "people/characterTable.h"

namespace game {

bool chosenCan(const Engine& engine, knacks::Knack knack) {
    const auto& store = engine.store;
    const CharacterStats* chosen = engine.tables.get<CharacterTable>().find(store.getInt(keys::selectedRarityPerson),
                                                                            store.getInt(keys::selectedNumberPerson));
    return chosen && chosen->can(knack);
}

}  // namespace game
