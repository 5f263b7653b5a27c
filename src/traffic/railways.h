#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "core/game.h"
#include "world/building/piecePool.h"
#include "world/generation/worldMap.h"

namespace game {

class trainBehaviour;

/// The railways of the world. Two trains run on each that is near the player, one on either track; they are put
/// together from pooled engines and carriages where nobody sees it, and taken apart again.
class railways : public Component {
public:
    /// What one kind of train is made of.
    struct Stock {
        PiecePool front, unit, trainParent;
    };
    std::array<Stock, 2> stock;  ///< scene value: passenger trains and goods trains

    struct train {
        Cell begin, end;    ///< its first and last cells
        int direction = 0;  ///< 0 along z, 1 along x
        bool isActive = false;
        std::vector<Ref<trainBehaviour>> trains;  ///< that run on it now
    };
    std::vector<train> trainList;  ///< the number of a railway is its place here

    void setupTrain(int beginX, int beginY, int endX, int endY, int direction);

    void onCreate() override;
    void onFrame() override;

private:
    const SceneObject* player() const;
    void buildTrains(int railwayID);
    trainBehaviour* generateTrain(int railwayID);
    float pickPlace(const train& railway, int trainLength) const;
    void disableTrain(train& railway);
};

}  // namespace game
