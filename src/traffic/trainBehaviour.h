#pragma once

#include "core/game.h"
#include "world/generation/worldMap.h"

namespace game {

/// Runs a train along its railway, from the platform at one end to that at the other and back. It hangs together below
/// this object: an engine at either end, the rear one here.
class trainBehaviour : public Component {
public:
    static constexpr float carriage = cellSize;  ///< units from one to the next

    int direction = 0;    ///< of the railway: 0 along z, 1 along x
    Cell begin, end;      ///< the railway's first and last cells
    int trainLength = 0;  ///< carriages between the two engines
    int side = 1;         ///< 1 or -1: on which of the two tracks
    int moveDir = 1;      ///< 1 or -1: ahead or back
    float maxSpeed = 40;  ///< units/s
    float trainSpeed = 0;
    bool switchingDirection = false;  ///< stands at a platform

    /// Puts it on its track, `along` units from the map's edge, at full speed.
    void depart(float along);
    float velocity() const { return trainSpeed * static_cast<float>(moveDir); }  ///< units/s along its forward axis

    void onEnable() override;
    void onFrame() override;

private:
    float remaining() const;  ///< units to the end of the line
    Routine switchDirection();
    void stand();

    float along_ = 0;
};

}  // namespace game
