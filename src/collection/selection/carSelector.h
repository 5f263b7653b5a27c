/*
 * Fits vehicles into the list that modelList runs, by overriding what differs for them: keys,
 * counts, cards, upgrades and models.
 */
#pragma once

#include "collection/selection/modelList.h"

namespace game {

/// The vehicles of the selection screen.
class carSelector : public modelList {
public:
    const EntryKeys& keysOfEntries() const override { return vehicleEntries; }
    EntryCounts counts() const override;
    EntryCard describe(const CollectionPick& pick) const override;
    bool hasUpgrades(const CollectionPick& pick) const override;

    // Fills in missing paints first, then runs the start of modelList.
    void onStart() override;

protected:
    SceneObject* make(const CollectionPick& pick) const override;
    void dress(SceneObject& model, const CollectionPick& pick) const override;
};

}  // namespace game
