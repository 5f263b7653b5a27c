#pragma once

#include "world/gridListener.h"

namespace game {

/// The garbage that the garbage truck collects, beside the coins (tag "moneyManager"): one heap at a time, and only for
/// who begins his run in the truck.
class trashManager : public GridListener {
public:
    Template trashPrefab = nullptr;      ///< scene value
    Ref<SceneObject> instantiatedTrash;  ///< the heap; none for other vehicles

    void placeTrash(float i, float j);  ///< world x and z

    void onStart() override;
    void onFrame() override;
    void onSpawn(const TileSpawn& thing) override;

private:
    SceneObject* driven() const;
    int collected() const;  // heaps, in all runs

    Ref<SceneObject> savedCar_;  // the truck that the run began in
};

}  // namespace game
