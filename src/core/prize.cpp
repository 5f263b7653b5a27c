/*
 * Books a won prize in the store: cards add up by rarity, while a vehicle or character is entered
 * once.
 */
#include "core/prize.h"

namespace game {

bool collect(Engine& engine, const Prize& prize) {
    platform::Store& store = engine.store;
    if (prize.kind == Prize::Kind::card) {
        store.add(keys::cards(prize.rarity), 1);
        return true;
    }
    const EntryKeys& entries = prize.kind == Prize::Kind::vehicle ? vehicleEntries : characterEntries;
    // Leaves before any write, so a duplicate isn't marked as new again.
    if (store.getInt(entries.owned(prize.rarity, prize.number))) return false;
    const platform::Store::Group together(store);
    store.set(entries.isNew(prize.rarity, prize.number), 1);
    store.set(entries.owned(prize.rarity, prize.number), 1);
    return true;
}

}  // namespace game
