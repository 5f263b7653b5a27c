#include "collection/selection/carSelector.h"

#include "vehicles/dressedVehicle.h"
#include "vehicles/vehicleTable.h"

namespace game {

namespace {

constexpr float updateFactor = 0.15f;  // share of a stat that an upgrade adds; the last one adds two
constexpr float allUpgrades = 4;

// What fills the bars. A few giants have more: beside them all others would look weak.
constexpr float mostPower = 5, mostHandling = 1.8f, mostHealth = 5000;

}  // namespace

/// Paints that were never stored, or lost, begin as what the vehicle is known for.
void carSelector::onStart() {
    auto& store = engine().store;
    const platform::Store::Group together(store);
    const auto& table = engine().tables.get<VehicleTable>();
    for (int rarity = 0; rarity < keys::rarities; ++rarity)
        for (int number = 0; number < std::ssize(table[rarity]); ++number)
            if (const std::string key = keys::paint(rarity, number); store.getInt(key) < 1)
                store.set(key, table[rarity][number].paint + 1);
    modelList::onStart();
}

EntryCounts carSelector::counts() const {
    return engine().tables.get<VehicleTable>().counts();
}

EntryCard carSelector::describe(const CollectionPick& pick) const {
    const auto& table = engine().tables.get<VehicleTable>();
    const VehicleStats& vehicle = table[pick.rarity][pick.number];
    const int level = storedVehicle(engine().store, pick).level;
    const float upgrades = level > 2 ? allUpgrades : static_cast<float>(level);
    EntryCard card{.name = vehicle.name, .hasStats = true};
    const float bases[] = {vehicle.motorPower / mostPower, vehicle.handling / mostHandling,
                           static_cast<float>(vehicle.health) / mostHealth};
    for (size_t i = 0; i < card.stats.size(); ++i) {
        card.stats[i].value = bases[i] * (1 + updateFactor * upgrades);
        if (hasUpgrades(pick)) card.stats[i].extra = bases[i] * updateFactor * (allUpgrades - upgrades);
    }
    return card;
}

bool carSelector::hasUpgrades(const CollectionPick& pick) const {
    return modelList::hasUpgrades(pick) && pick.rarity != keys::mystery;
}

SceneObject* carSelector::make(const CollectionPick& pick) const {
    return makeVehicle(scene(), storedVehicle(engine().store, pick));
}

void carSelector::dress(SceneObject& model, const CollectionPick& pick) const {
    dressVehicle(model, storedVehicle(engine().store, pick));
}

}  // namespace game
