#include "collection/selection/carSelector.h"

#include <algorithm>
#include <cmath>

#include "services/translate.h"
#include "vehicles/dressedVehicle.h"
#include "vehicles/vehicleTable.h"

namespace game {

namespace {

constexpr float updateFactor = 0.15f;  // share of a stat that an upgrade adds; the last one adds two
constexpr float allUpgrades = 4;
constexpr float flatter = 0.6f;  // exponent: a few giants would make all others look weak

/// What the bars show of a vehicle, as it is in the table.
constexpr float (*stats[])(const VehicleStats&) = {
    [](const VehicleStats& vehicle) { return vehicle.motorPower; },
    [](const VehicleStats& vehicle) { return vehicle.handling; },
    [](const VehicleStats& vehicle) { return static_cast<float>(vehicle.health); }};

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
    EntryCard card{.name = vehicle.name, .description = translatedNow(engine(), vehicle.trick), .hasStats = true};
    for (size_t i = 0; i < card.stats.size(); ++i) {
        float best = 0;
        for (const auto& row : table)
            for (const VehicleStats& other : row) best = std::max(best, stats[i](other));
        const float base = stats[i](vehicle) / (best * (1 + updateFactor * allUpgrades));
        const auto bar = [&](float steps) { return std::pow(base * (1 + updateFactor * steps), flatter); };
        card.stats[i].value = bar(upgrades);
        if (hasUpgrades(pick)) card.stats[i].extra = bar(allUpgrades) - bar(upgrades);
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
