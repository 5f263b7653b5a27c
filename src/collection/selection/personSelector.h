#pragma once

#include "collection/selection/modelList.h"

namespace game {

/// The characters of the selection screen, dressed as robbers.
class personSelector : public modelList {
public:
    const EntryKeys& keysOfEntries() const override { return characterEntries; }
    EntryCounts counts() const override;
    EntryCard describe(const CollectionPick& pick) const override;
    void storeGain(const CollectionPick& pick, int level) override;  ///< a skin for each side, which he puts on

protected:
    SceneObject* make(const CollectionPick& pick) const override;
    void dress(SceneObject& model, const CollectionPick& pick) const override;
};

}  // namespace game
