/*
 * Answers from the stored rarity and number what the chosen vehicle can do; without a matching
 * row, it can't.
 */
#include "vehicles/vehicleTable.h"

namespace game {

bool chosenCan(const Engine& engine, talents::Talent talent) {
    const auto& store = engine.store;
    const VehicleStats* chosen =
        engine.tables.get<VehicleTable>().find(store.getInt(keys::selectedRarity), store.getInt(keys::selectedNumber));
    return chosen && chosen->can(talent);
}

}  // namespace game
