#pragma once

#include "world/Grid.h"

namespace game {

class networkManagerRooms;

/// The world of a match: the same for all its players, who begin near one another. Each brings a vehicle and a
/// character that the others see.
class matchGrid : public Grid {
public:
    int royaleHeliAmount = 3;  ///< scene value: helicopters that stand about

    /// A new vehicle, where an object stands or at a new start.
    void respawn(bool atTransform, SceneObject* location);

    void onCreate() override;
    void onStart() override;

private:
    int drawSeed() override;
    Cell chooseStart() override;
    std::optional<Cell> startAmongOthers() const;
    bool isFree(Cell start) const;
    SceneObject* bringVehicle();
    void appearAt(SceneObject& vehicle, SceneObject& location);
    void placeHeli();
    networkManagerRooms* room() const;

    int failHeliCounter_ = 0;  // places refused so far, for all helicopters together
};

}  // namespace game
