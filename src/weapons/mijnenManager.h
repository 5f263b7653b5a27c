#pragma once

#include "core/pool.h"
#include "world/gridListener.h"

namespace game {

/// The mines of the army and of the aliens, in two pools; beside the coins (tag "moneyManager").
class mijnenManager : public GridListener {
public:
    Template armyMine = nullptr;   ///< scene value
    Template alienMine = nullptr;  ///< scene value
    int armyMineAmount = 10;       ///< scene value: size of the pool
    int alienMineAmount = 10;      ///< scene value: size of the pool

    void placeMineAt(float i, float j);       ///< world x and z
    void placeAlienMineAt(float i, float j);  ///< up to 3 units around world x and z

    void onStart() override;
    void onFrame() override;
    void onCell(const Grid& map, Cell cell) override;

private:
    Pool cacheMines(Template mine, int amount);

    Pool armyMineList_, alienMineList_;
};

}  // namespace game
